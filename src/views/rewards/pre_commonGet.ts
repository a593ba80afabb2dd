import { component, Label, Skeleton, Sprite, type Component, type Node } from '../../engine';
import { claimCelebrationLine } from '../../center/actions/draws';
import { enums } from '../../configs';
import type { CommonGetDt } from '../../libs/payloads';
import { getBigNumString } from '../../libs/tool/values';
import { CELL, showNameBelow, node, picturePath, rewardCell } from '../../ui';
import { BaseView } from '../host/baseView';
import { showBadge } from '../hud/top/badges';
import { tipPosition } from './tipPosition';

/**
 * How a reward is shown: with its name on a panel (`named`), with its name on a dark background (`onDark`), or without
 * a name (`plain`). `greyedWhenTaken` greys out rewards that the player has claimed or already owns.
 */
export const cellMode = { named: 0, onDark: 1, plain: 2, greyedWhenTaken: 3 } as const;
type CellMode = (typeof cellMode)[keyof typeof cellMode];

/** States of a check-in day. Lower numbers mean that the day is still locked. */
const signInState = { claimable: 2, claimed: 3 };
/** States of a line on the celebration board. */
const lineState = { locked: 0, claimable: 1 };
const LOCKED_OPACITY = 170;
/** Rewards of this quality or better have a light behind them. */
const GOLD_QUALITY = 5;

interface CrystalTile extends Component {
  show(tile: { attribute: number }): void;
  clearSelf(): void;
}

/** Minimum scale of a count, so that it stays readable on small cells. */
const MIN_COUNT_SCALE = 0.85;

/**
 * A reward in a frame, as shown in most lists of rewards. The cells come from a pool, to which `closeMySelf` returns
 * them.
 */
export class pre_commonGet extends BaseView {
  static readonly prefab = rewardCell('pre_commonGet', {
    // The light is small enough not to cover the neighbouring cells.
    children: [node('sp_spine', { zIndex: -1, scale: 0.68 }, [], [component(Skeleton)])],
  });

  private readonly lbl_name = this.find('lbl_name', Label);
  private readonly lbl_num = this.find('lbl_num', Label);
  private readonly img_bg = this.find('img_bg', Sprite);
  private readonly img_icon = this.find('img_icon', Sprite);
  /** Marks reinforced gear. */
  private readonly img_stub = this.find('img_stub');
  private readonly img_lock = this.find('img_lock');
  private readonly img_mask = this.find('img_mask', Sprite);
  private readonly img_random = this.find('img_random');
  readonly img_select = this.find('img_select');
  readonly n_redPoint = this.find('n_redPoint');
  private readonly sp_shine = this.find('sp_spine', Skeleton);

  commonGetDt: CommonGetDt | null = null;
  /** Quality from 1 (grey) to 7 (cyan), which determines the colour of the name. */
  quality = 0;
  /** Source of the reward. Currently unused. */
  rewardType = 0;
  private tiles: CrystalTile[] = [];
  private screen?: string;

  show(reward: CommonGetDt, mode: CellMode = cellMode.named, isLocked = false, isTaken = false): void {
    const { gameTool } = this.gd;
    const { cType, cId, cNum } = reward;
    this.commonGetDt = reward;
    const info = gameTool.getRewardInfo(cType, cId);
    this.quality = info.nameColorQuality;

    gameTool.showRewardImg(cType, info, this.img_icon, this.img_bg);
    this.img_stub.opacity = info.firmLevel > 1 ? 255 : 0;
    if (cType === enums.commonType.crystal) this.showCrystal(cId);

    this.lbl_num.text = `x${getBigNumString(cNum)}`;
    const isNamed = mode === cellMode.named || mode === cellMode.onDark;
    this.initShowName(info.nameColorQuality, isNamed ? info.name : '', mode === cellMode.onDark);
    this.img_lock.opacity = isLocked ? 255 : 0;
    this.img_random.opacity = 0;
    if (mode === cellMode.greyedWhenTaken && isTaken) this.img_mask.picture = picturePath('img/ui_frame/frame_0');
  }

  /** Whether the picture is loaded. Crystals don't have one, because they consist of tiles. */
  get isIconLoaded(): boolean {
    return this.img_icon.frame !== null || this.commonGetDt?.cType === enums.commonType.crystal;
  }

  initShowName(quality: number, name: string, isOnDark = false): void {
    showNameBelow(this.lbl_name, name, quality, isOnDark ? 'onDark' : 'onLight');
  }

  private showCrystal(key: number): void {
    this.clearCrystal();
    for (const tile of this.gd.netData.crystalDt[key]?.crystalDt ?? []) {
      const piece = this.gd.mgr_pool.createN_crystal();
      piece.scale = 0.3;
      piece.anchorX = tile.x;
      piece.anchorY = tile.y;
      this.node.addChild(piece);
      const view = piece.getComponent<CrystalTile>('pre_crystal')!;
      view.show(tile);
      this.tiles.push(view);
    }
  }

  private clearCrystal(): void {
    for (const tile of this.tiles) tile.clearSelf();
    this.tiles = [];
  }

  /**
   * Shows the reward of a check-in day. `status` is 2 if the reward can be claimed, 3 if it has been claimed, and lower
   * if the day is locked. Currently unused.
   */
  initShowCelebrateSignReward(status: number, reward: CommonGetDt, source = 1): void {
    this.rewardType = source;
    this.show(reward, cellMode.greyedWhenTaken, status < signInState.claimable, status === signInState.claimed);
  }

  /**
   * Shows a reward on the celebration board. `kind` is 0 for a cell, which may still be covered, and 1 for the reward
   * of a line.
   */
  initShowCelebrate(kind: 0 | 1, index: number): void {
    const { unLockCommonId, allSuperReward, superRewardList } = this.gd.netData.celebrationInfo;
    const storedReward = kind ? allSuperReward[index] : unLockCommonId[index];
    const status = kind ? (superRewardList[index]?.status ?? lineState.locked) : lineState.claimable;
    this.clearBindBtn(this.node);
    showBadge(this.n_redPoint, kind === 1 && status === lineState.claimable);
    if (!storedReward) {
      this.img_bg.picture = 'img/ui_frame/frame_1';
      this.img_random.opacity = 255;
      this.lbl_num.text = '';
      return;
    }
    const reward = { cType: storedReward.type, cId: storedReward.id, cNum: storedReward.num };
    this.show(reward, cellMode.greyedWhenTaken, status === lineState.locked, status > lineState.claimable);
    if (status === lineState.locked) this.node.opacity = LOCKED_OPACITY;
    if (kind && status === lineState.claimable)
      this.bindBtn(this.node, () => void claimCelebrationLine(this.gd, index));
    else this.needBindShowReward();
  }

  /** Shows a light behind rewards of gold quality or better. */
  shine(): void {
    const { commonGetDt: reward, quality } = this;
    if (quality < GOLD_QUALITY) return;
    this.gd.gameTool.getSpineByHappyGet_cb(quality, (light) => {
      if (!light || !this.node.valid || this.commonGetDt !== reward) return;
      this.sp_shine.data = light;
      this.sp_shine.play('animation', true);
    });
  }

  // Description of a tapped reward

  initShowRewardInfo(reward: CommonGetDt, mode?: CellMode): void {
    this.needBindShowReward();
    this.show(reward, mode);
  }

  /** Lets a tap open the description of the reward. If `screen` is set, only that screen shows it. */
  needBindShowReward(screen?: string): void {
    this.screen = screen;
    this.bindBtn(this.node, this.showReward);
  }

  /** Asks the surrounding screen to describe the reward. */
  showReward(): void {
    const { node, commonGetDt } = this;
    if (!commonGetDt || !node.parent) return;
    this.emit('showGiftRewardDesc', [tipPosition(node), commonGetDt.cType, commonGetDt.cId, this.screen]);
  }

  /** Scales the cell, but keeps its count readable. `parentScale` is the scale of the parent node. */
  setScale(scale: number, parentScale = 1): void {
    this.node.scale = scale;
    this.lbl_num.node.scale = Math.max(1, MIN_COUNT_SCALE / scale / parentScale);
  }

  /** Resets the cell and returns it to the pool. */
  closeMySelf(): void {
    const { node, gd } = this;
    this.clearCrystal();
    this.clearBindBtn(node);
    this.commonGetDt = null;
    this.rewardType = 0;
    for (const sprite of [this.img_mask, this.img_icon, this.img_bg]) sprite.frame = null;
    this.n_redPoint.active = false;
    this.lbl_name.text = '';
    for (const mark of [this.img_lock, this.img_stub, this.img_select, this.img_random]) mark.opacity = 0;
    this.sp_shine.data = null;
    this.setNodeIsGray(node, false);
    resetPlace(node);
    this.lbl_num.node.scale = 1;
    gd.mgr_pool.delCommonGetToPool(node);
  }
}

function resetPlace(node: Node): void {
  node.scale = 1;
  node.angle = 0;
  node.opacity = 255;
  node.zIndex = 0;
  node.setPosition(0, 0);
  node.setSize(CELL, CELL);
}
