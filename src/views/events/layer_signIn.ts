/*
 * Shows seven day cards and lets the player claim a day by tapping its card. A tap only calls
 * `claimSignIn`; the cards are redrawn by `refresh`, which runs on start and on every
 * `onUpdateSignIn`. The game is paused while the popup is open.
 */
import { claimSignIn } from '../../center/actions/tasks';
import { signInDays } from '../../center/events/signIn';
import { rewardState } from '../../center/record';
import { component, stopTweens, tween, type Node, type NodeSpec } from '../../engine';
import { card, COLOR, image, label, popup, redDot } from '../../ui';
import { BaseView } from '../host/baseView';
import { showButtonBadge } from '../hud/top/badges';
import { cellMode, pre_commonGet } from '../rewards/pre_commonGet';

const DAY_SIZE = { w: 194, h: 204 };
const GAP = 16;
/**
 * 3 * 194 + 2 * 16 = 614, so the last day's card is as wide as a row of three.
 */
const ROW_WIDTH = 3 * DAY_SIZE.w + 2 * GAP;
/** Number of rewards on the last day. The other days have one. */
const LAST_DAY_REWARDS = 4;
const SPACING = 140;

/**
 * Creates the card of day `i`, counted from 0. `refresh` finds the cells and the tick by name, so
 * the names have to match there. Four cells are centred at x = -210, -70, 70 and 210.
 */
const dayCard = (i: number, cells = 1): NodeSpec => {
  const w = cells > 1 ? ROW_WIDTH : DAY_SIZE.w;
  return card(`btn_day${i}`, { ...DAY_SIZE, w }, [
    label('lbl_day', `第${i + 1}天`, { style: 'heading', size: 28, y: 70 }),
    ...Array.from({ length: cells }, (_, k) => ({
      ...pre_commonGet.prefab,
      name: `n_reward${k}`,
      x: (k - (cells - 1) / 2) * SPACING,
      y: -18,
      components: [component(pre_commonGet)],
    })),
    image('img_tick', 'img/ui/img_dagou', { x: w / 2 - 34, y: 72, scale: 1.1, active: false }),
    redDot({ x: w / 2 - 12, y: DAY_SIZE.h / 2 - 12 }),
  ]);
};

/** Daily check-in rewards, which start over after seven days. */
export class layer_signIn extends BaseView {
  static readonly prefab = popup({ name: 'layer_signIn', w: 672, title: '每日签到', gap: GAP }, [
    [dayCard(0), dayCard(1), dayCard(2)],
    [dayCard(3), dayCard(4), dayCard(5)],
    dayCard(6, LAST_DAY_REWARDS),
  ]);

  private readonly days = Array.from({ length: 7 }, (_, i) => this.find(`btn_day${i}`));

  override onLoad(): void {
    // `btn_close_cb` has the matching `resumeGame`. Another way of closing the popup would have to
    // resume the game too.
    this.gd.mgr_game.pauseGame();
    this.on('onUpdateSignIn', this.refresh);
    this.days.forEach((node, i) => this.bindBtn(node, () => claimSignIn(this.gd, i)));
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  override start(): void {
    this.refresh();
  }

  private refresh(): void {
    signInDays(this.gd).forEach(({ state, contents }, i) => {
      const node = this.days[i];
      const isClaimable = state === rewardState.claimable;
      const isClaimed = state === rewardState.claimed;
      // Limits the rewards to the cells that `dayCard` created. A further reward would find no
      // `n_reward` node and fail.
      contents.slice(0, i === 6 ? LAST_DAY_REWARDS : 1).forEach((reward, k) => {
        const cell = node.getChildByName(`n_reward${k}`)!;
        cell.getComponent(pre_commonGet)!.show({ ...reward }, cellMode.plain);
        this.setNodeIsGray(cell, isClaimed);
      });
      node.color = isClaimable ? COLOR.sunny : isClaimed ? COLOR.muted : COLOR.card;
      node.getChildByName('img_tick')!.active = isClaimed;
      this.setBtnCanClick(node, isClaimable, false);
      showButtonBadge(node, isClaimable);
      // Only the first reward pulses, even on the last day.
      animateClaimable(node.getChildByName('n_reward0')!, isClaimable);
    });
  }

  private btn_close_cb(): void {
    this.gd.mgr_game.resumeGame();
    this.closeSelf();
  }
}

/** Makes a reward pulse if it can be claimed. */
function animateClaimable(node: Node, isClaimable: boolean): void {
  // `refresh` can run many times, so the old endless tween has to stop before a new one starts. It
  // may stop in mid-pulse, which is why the scale is reset.
  stopTweens(node);
  node.scale = 1;
  if (isClaimable) tween(node).to(0.12, { scale: 1.1 }).to(0.16, { scale: 1 }).delay(0.9).repeat().start();
}
