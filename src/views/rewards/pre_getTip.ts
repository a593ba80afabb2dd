import { enums, type AudioType } from '../../configs';
import { Label, Sprite, type Node, type Point } from '../../engine';
import type { MaterialTipInfo } from '../../libs/payloads';
import { getBigNumString } from '../../libs/tool/values';
import { image, label, row } from '../../ui';
import { BaseView } from '../host/baseView';

const { audioType, gameZIndex, mapType } = enums;

/** Loot is announced in small text during a sortie, and in larger text in the camp. */
const FIGHT_STYLE = { fontSize: 18, edge: 2, icon: 28 };
const CAMP_STYLE = { fontSize: 26, edge: 3, icon: 44 };
/** Height of the rise in design units, and its duration in seconds. */
const RISE_HEIGHT = 40;
const RISE_TIME = 0.25;
/** Duration of the flight to the hero in seconds, and the height above his feet at which it ends. */
const FLIGHT_TIME = 0.25;
const TORSO_HEIGHT = 40;
/** If the player picks up more of the same loot within this many seconds, it is added to the existing text. */
const MERGE_TIME = 0.4;
/** Played when the picture reaches the hero. */
const PICKUP_SOUND: readonly [type: AudioType, isStop: boolean, volume: number, pitch: number] = [
  audioType.jinbis,
  false,
  0.25,
  1.15,
];

/**
 * Loot that was picked up. Its name, count and picture rise from the ground, and then the picture flies to the hero.
 */
export class pre_getTip extends BaseView {
  static readonly prefab = row(
    'pre_getTip',
    [label('lbl_num', '', { style: 'outlined' }), image('img_tip', null, { w: CAMP_STYLE.icon, h: CAMP_STYLE.icon })],
    { gap: 4 },
  );

  private readonly lbl_num = this.find('lbl_num', Label);
  private readonly img_tip = this.find('img_tip', Sprite);

  private name = '';
  private num = 0;
  /** Seconds since the loot appeared, and since its flight began. */
  private elapsed = 0;
  private flightTime = 0;
  /** Height at which the rise began, and the position from which the picture took off. */
  private startY = 0;
  private readonly from: Point = { x: 0, y: 0 };
  private readonly to: Point = { x: 0, y: 0 };

  show(num: number, name = '', isInCamp = false): void {
    const { node, lbl_num, img_tip } = this;
    const { fontSize, edge, icon } = isInCamp ? CAMP_STYLE : FIGHT_STYLE;
    lbl_num.size = fontSize;
    lbl_num.outline = edge;
    img_tip.node.active = false;
    img_tip.node.setSize(icon, icon);
    this.name = name;
    this.num = this.elapsed = this.flightTime = 0;
    this.startY = node.y;
    this.add(num);
  }

  /** Whether this text shows the same loot and has only just appeared. */
  canMerge(name: string): boolean {
    return this.elapsed < MERGE_TIME && this.name === name;
  }

  /** Adds loot to this text. If the picture is already flying, its flight starts again. */
  add(num: number): void {
    const { lbl_num, node } = this;
    this.num += num;
    lbl_num.text = `${this.name}+${getBigNumString(this.num)}`;
    node.opacity = lbl_num.node.opacity = 255;
    if (this.flightTime) this.resetPicture();
  }

  private resetPicture(): void {
    const { node } = this.img_tip;
    node.setPosition(this.from.x, this.from.y);
    node.scale = 1;
    this.flightTime = 0;
  }

  override update(dt: number): void {
    this.elapsed += dt;
    this.node.y = this.startY + RISE_HEIGHT * Math.min(this.elapsed / RISE_TIME, 1);
    if (this.elapsed >= RISE_TIME) this.fly(dt);
  }

  /** Moves the loot to the hero, who may be walking. Without a hero, the loot just fades out. */
  private fly(dt: number): void {
    const { from, to, node, img_tip, lbl_num, gd } = this;
    if (!this.flightTime) {
      from.x = img_tip.node.x;
      from.y = img_tip.node.y;
    }
    this.flightTime += dt;
    const remaining = Math.max(1 - this.flightTime / FLIGHT_TIME, 0);
    const hero = gd.mgr_game.playerTs?.node;
    (hero?.valid ? lbl_num.node : node).opacity = 255 * remaining;
    if (hero?.valid) {
      node.toLocal(hero.worldX, hero.worldY + TORSO_HEIGHT, to);
      const progress = (1 - remaining) ** 2;
      img_tip.node.setPosition(from.x + (to.x - from.x) * progress, from.y + (to.y - from.y) * progress);
      img_tip.node.scale = 1 - progress / 2;
    }
    if (remaining) return;
    if (hero?.valid) gd.mgr_game.playAudio(...PICKUP_SOUND);
    this.resetPicture();
    gd.mgr_pool.delGetTipToPool(node);
  }

  addImg(type: number, picture: number): void {
    const { img_tip, gd } = this;
    img_tip.frame = null;
    img_tip.keepsSize = true;
    img_tip.node.active = true;
    gd.gameTool.showRewardIcon(type, picture, img_tip);
  }
}

/**
 * Shows loot that was picked up. Each map calls this function for its own loot:
 * `this.on('onShowGetMaterial', (info) => info.mapType === mine && showPickUp(this, info))`.
 */
export function showPickUp({ gd, node }: { gd: BaseView['gd']; node: Node }, info: MaterialTipInfo): void {
  const [picture, , name] = gd.gameTool.getCommonDtImgId(info.type, info.ID);
  for (const child of node.children) {
    const existing = child.getComponent(pre_getTip);
    if (!existing?.canMerge(name)) continue;
    existing.add(info.num);
    return;
  }
  const tip = gd.mgr_pool.createN_getTip();
  const { x, y } = node.toLocal(info.pos.x, info.pos.y);
  tip.setPosition(x, y);
  node.addChild(tip, gameZIndex.materialTip);
  const view = tip.getComponent(pre_getTip)!;
  view.show(info.num, name, info.mapType === mapType.camp);
  view.addImg(info.type, picture);
}
