import { component, Label, Skeleton, Sprite, stopTweens, type Node } from '../../engine';
import type { HeroDrawResult } from '../../libs/payloads';
import { CELL, image, label, node, showName } from '../../ui';
import { BaseView } from '../host/baseView';
import { Shine } from './shine';

/**
 * Difference between the quality numbers of heroes and those of other rewards. Blue is 1 for heroes, but 3 for other
 * rewards.
 */
const QUALITY_OFFSET = 2;
const SHARDS_TYPE = 2;

/** A recruited hero, or shards of one. The name and the light appear when the card has landed. */
export class pre_happyGetRole extends BaseView {
  static readonly prefab = node('pre_happyGetRole', { w: CELL, h: CELL }, [
    node('sp_shine', { zIndex: -1 }, [], [component(Skeleton)]),
    image('img_bg', 'img/ui_roleHead/roleHead_1'),
    image('img_head', null, { y: 2 }),
    image('img_quaIcon', 'img/ui_roleHead/img_rwbiao_1', { x: -30, y: 44, scale: 0.7 }),
    label('lbl_num', '', { style: 'outlined', x: 50, y: -39, align: 'right' }),
    label('lbl_name', '', { style: 'name', y: -76, w: 120, opacity: 0 }),
  ]);

  private readonly img_bg = this.find('img_bg', Sprite);
  private readonly img_head = this.find('img_head', Sprite);
  private readonly img_quaIcon = this.find('img_quaIcon', Sprite);
  private readonly lbl_num = this.find('lbl_num', Label);
  private readonly lbl_name = this.find('lbl_name', Label);
  private readonly shine = new Shine(this.find('sp_shine', Skeleton));

  show({ rType, rId, rNum = 0 }: HeroDrawResult, isSingle = false): void {
    const { gd } = this;
    const { gameTool } = gd;
    const { quality, name } = gd.mgr_table.getT_roleConfig()[rId];
    const isShards = rType === SHARDS_TYPE;
    gameTool.getRoleHeadBgImg(quality, this.img_bg);
    if (isShards) gameTool.getRoleSuiPianImg(rId, this.img_head);
    else gameTool.getRoleHeadImg(rId, this.img_head);
    gameTool.getRoleQuaIconImg(quality, this.img_quaIcon);
    this.lbl_num.text = isShards ? `x${rNum}` : '';
    showName(this.lbl_name, name, quality + QUALITY_OFFSET, 'onDark');
    this.lbl_name.node.opacity = 0;
    this.shine.load(gd, quality + QUALITY_OFFSET, isSingle);
    this.find('sp_shine').active = false;
  }

  /** Called when the card has landed. */
  setShowEffect(): void {
    this.lbl_name.node.opacity = 255;
    this.shine.show();
  }

  /** Moves the light to `parent`, behind all cards. */
  setShineParent(parent: Node): void {
    this.shine.moveTo(parent);
    this.shine.show();
  }
  /** Currently unused. */
  resetParent(): void {
    this.shine.returnToCell();
  }

  /** Resets the card and returns it to the pool. */
  closeMySelf(): void {
    this.shine.clear();
    stopTweens(this.node);
    this.node.scale = 1;
    this.node.angle = 0;
    this.gd.mgr_pool.delHappyGetRoleToPool(this.node);
  }
}
