import { enums } from '../../configs';
import { Label, Sprite, tween, type Node } from '../../engine';
import type { MaterialTipInfo } from '../../libs/payloads';
import { getBigNumString } from '../../libs/tool/values';
import { image, label, row } from '../../ui';
import { BaseView } from '../host/baseView';

const RISE = 70;
const ICON = 44;

/** What was picked up rises from where it lay: its name, "+5" and its picture. */
export class pre_getTip extends BaseView {
  static readonly prefab = row(
    'pre_getTip',
    [label('lbl_num', '', { style: 'count' }), image('img_tip', null, { w: ICON, h: ICON })],
    { gap: 4 },
  );

  private readonly lbl_num = this.find('lbl_num', Label);
  private readonly img_tip = this.find('img_tip', Sprite);

  show(num: number, name = ''): void {
    this.lbl_num.text = `${name}+${getBigNumString(num)}`;
    this.img_tip.node.active = false;
    this.node.opacity = 255;
    tween(this.node)
      .by(0.4, { y: RISE })
      .to(0.3, { opacity: 0 })
      .call(() => this.gd.mgr_pool.delGetTipToPool(this.node))
      .start();
  }

  addImg(type: number, picture: number): void {
    this.img_tip.frame = null;
    this.img_tip.fixed = true;
    this.img_tip.node.setSize(ICON, ICON);
    this.img_tip.node.active = true;
    this.gd.gameTool.showRewardIcon(type, picture, this.img_tip);
  }
}

/** How a map tells of it: `this.on('onShowGetMaterial', (info) => info.mapType === mine && showPickUp(this, info))`. */
export function showPickUp({ gd, node }: { gd: BaseView['gd']; node: Node }, info: MaterialTipInfo): void {
  const tip = gd.mgr_pool.createN_getTip();
  const { x, y } = node.toLocal(info.pos.x, info.pos.y);
  tip.setPosition(x, y);
  node.addChild(tip, enums.gameZIndex.materialTip);
  const [picture, , name] = gd.gameTool.getCommonDtImgId(info.type, info.ID);
  const view = tip.getComponent(pre_getTip)!;
  view.show(info.num, name);
  view.addImg(info.type, picture);
}
