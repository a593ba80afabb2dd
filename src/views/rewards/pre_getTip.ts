import { enums } from '../../configs';
import { Label, Sprite, tween, type Node, type Point } from '../../engine';
import type { MaterialTipInfo } from '../../libs/payloads';
import { getBigNumString } from '../../libs/tool/values';
import { image, label, row } from '../../ui';
import { BaseView } from '../host/baseView';

const RISE = 70;
const ICON = 44;
/** Seconds in which what was found flies to the hero, and how high above his feet it reaches him. */
const FLIGHT = 0.3;
const CHEST = 40;

/** What was picked up rises from where it lay, its name, "+5" and its picture, and flies to the hero. */
export class pre_getTip extends BaseView {
  static readonly prefab = row(
    'pre_getTip',
    [label('lbl_num', '', { style: 'count' }), image('img_tip', null, { w: ICON, h: ICON })],
    { gap: 4 },
  );

  private readonly lbl_num = this.find('lbl_num', Label);
  private readonly img_tip = this.find('img_tip', Sprite);

  /** Seconds of its flight that are left, and where it began. */
  private flight = 0;
  private readonly from: Point = { x: 0, y: 0 };
  private readonly to: Point = { x: 0, y: 0 };

  show(num: number, name = ''): void {
    this.lbl_num.text = `${name}+${getBigNumString(num)}`;
    this.img_tip.node.active = false;
    this.node.opacity = this.lbl_num.node.opacity = 255;
    this.flight = 0;
    tween(this.node)
      .by(0.4, { y: RISE })
      .call(() => this.takeOff())
      .delay(FLIGHT)
      .call(() => this.leave())
      .start();
  }

  private takeOff(): void {
    const { x, y } = this.img_tip.node;
    this.from.x = x;
    this.from.y = y;
    this.flight = FLIGHT;
  }

  /** The hero may be on his way. Where there is none it just fades. */
  override update(dt: number): void {
    if (this.flight <= 0) return;
    this.flight = Math.max(this.flight - dt, 0);
    const { from, to, node, img_tip, lbl_num } = this;
    const left = this.flight / FLIGHT;
    const hero = this.gd.mgr_game.playerTs?.node;
    (hero?.valid ? lbl_num.node : node).opacity = 255 * left;
    if (!hero?.valid) return;
    node.toLocal(hero.worldX, hero.worldY + CHEST, to);
    const share = (1 - left) ** 2;
    img_tip.node.setPosition(from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share);
    img_tip.node.scale = 1 - share / 2;
  }

  private leave(): void {
    const { node } = this.img_tip;
    node.setPosition(this.from.x, this.from.y);
    node.scale = 1;
    this.flight = 0;
    this.gd.mgr_pool.delGetTipToPool(this.node);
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
