import { enums } from '../../configs';
import { component, Label, Skeleton, Sprite, type Node } from '../../engine';
import { getBigNumString } from '../../libs/tool/values';
import { cell, node, showName, showNameBelow } from '../../ui';
import { BaseView } from '../host/baseView';
import { Shine } from './shine';

const { item, propSP } = enums.commonType;

/** A reward drawn from a crate. The light behind it depends on its quality. */
export class pre_happyGetEquip extends BaseView {
  static readonly prefab = cell('pre_happyGetEquip', {
    frame: 'img_bg',
    icon: 'img_eIcon',
    reinforcedMark: 'img_stub',
    count: 'lbl_num',
    title: 'lbl_name',
    children: [node('sp_shine', { zIndex: -1 }, [], [component(Skeleton)])],
  });

  private readonly img_bg = this.find('img_bg', Sprite);
  private readonly img_eIcon = this.find('img_eIcon', Sprite);
  private readonly img_stub = this.find('img_stub');
  private readonly lbl_num = this.find('lbl_num', Label);
  private readonly lbl_name = this.find('lbl_name', Label);
  private readonly shine = new Shine(this.find('sp_shine', Skeleton));

  /**
   * `isSingle` means that the cell is shown alone on a dark background. `count` is visible only for items and for
   * shards of props.
   */
  show(kind: number, id: number, isSingle = false, count = 1): void {
    const { gd } = this;
    const info = gd.gameTool.getRewardInfo(kind, id);
    gd.gameTool.showRewardImg(kind, info, this.img_eIcon, this.img_bg);
    this.img_stub.opacity = info.firmLevel > 1 ? 255 : 0;
    this.lbl_num.text = kind === item || kind === propSP ? `x${getBigNumString(count)}` : '';
    // A single cell has no neighbours, so its name can be wider than the cell.
    this.lbl_name.fit = isSingle ? 'grow' : 'wrap';
    if (isSingle) showName(this.lbl_name, info.name, info.nameColorQuality, 'onDark');
    else showNameBelow(this.lbl_name, info.name, info.nameColorQuality);
    this.shine.load(gd, info.nameColorQuality, isSingle);
  }

  /** Moves the light to `parent`, and shows it after the list has placed the cell. */
  setShineParent(parent: Node): void {
    this.shine.moveTo(parent);
    this.scheduleOnce(this.setShowShine, 0.2);
  }
  private setShowShine(): void {
    this.shine.show();
  }
  /** Currently unused. */
  resetParent(): void {
    this.unschedule(this.setShowShine);
    this.shine.returnToCell();
  }

  /** Resets the cell and returns it to the pool. */
  closeMySelf(): void {
    const { node, gd } = this;
    this.unschedule(this.setShowShine);
    this.shine.clear();
    node.scale = 1;
    node.opacity = 255;
    this.img_eIcon.frame = null;
    this.lbl_name.text = '';
    gd.mgr_pool.delHappyGetEquipToPool(node);
  }
}
