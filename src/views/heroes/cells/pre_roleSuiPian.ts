import { defines, type TopValueType } from '../../../configs';
import { Label, Sprite } from '../../../engine';
import { PLAYER_HERO_ID } from '../../../center/gameTool/lineupUploads';
import { getBigNumString } from '../../../libs/tool/values';
import { CELL, image, label, node, sprite } from '../../../ui';
import { BaseView } from '../../host/baseView';

/** Added to the sort number of items, so that they come before all shards. */
const ITEM_SORT = 1e9;
/** Subtracted from an item's quality to get the quality of heroes with the same colour. */
const ITEM_QUALITY_OFFSET = 2;

/** A list cell for the shards of a hero, or for an item that upgrades heroes. */
export class pre_roleSuiPian extends BaseView {
  static readonly prefab = node(
    'pre_roleSuiPian',
    { w: CELL, h: CELL },
    [
      image('img_head', null, { y: 4 }),
      label('lbl_num', '', { style: 'outlined', x: 50, y: -39, align: 'right', w: 100 }),
      label('lbl_name', '', { style: 'name', y: -76, w: 124 }),
    ],
    [sprite('img/ui_roleHead/roleHead_1')],
  );

  private readonly img_head = this.find('img_head', Sprite);
  private readonly img_bg = this.getComponent(Sprite)!;
  /** Row of the hero table; 0 for an item. */
  curRoleId = 0;
  sortNum = 0;

  show(hero: number): void {
    const { gameTool, netData, mgr_table } = this.gd;
    const { name, quality } = mgr_table.getT_roleConfig()[hero];
    this.curRoleId = hero;
    this.sortNum = gameTool.getSortNumByRole(quality, 1, hero, hero === PLAYER_HERO_ID ? defines.roleSortNum[2] : 0);
    gameTool.getRoleSuiPianImg(hero, this.img_head);
    this.setCount(name, netData.roleSuiPianBag[hero] ?? 0, quality);
  }

  initItem(type: TopValueType): void {
    const { name, quality } = this.gd.mgr_table.getT_itemConfig()[type];
    this.curRoleId = 0;
    this.sortNum = ITEM_SORT + type;
    this.gd.gameTool.getImgByMaterial(type, this.img_head);
    this.setCount(name, this.gd.getTopValueNumByType(type), quality - ITEM_QUALITY_OFFSET);
  }

  private setCount(name: string, count: number, quality: number): void {
    this.find('lbl_name', Label).text = name;
    this.find('lbl_num', Label).text = `x${getBigNumString(count)}`;
    this.gd.gameTool.getRoleHeadBgImg(quality, this.img_bg);
  }
}
