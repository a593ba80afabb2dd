import { claimGiftChainStep } from '../../center/actions/offers';
import type { SnakeGiftStep } from '../../center/gameMgr/offers';
import { enums } from '../../configs';
import { instantiate, Label, tween, type Node } from '../../engine';
import { countdown, image, node, popup, roundButton } from '../../ui';
import { BaseView } from '../host/baseView';
import { startCountdown } from '../host/countdown';
import { openRewardTip } from '../rewards/pre_rewardShow';
import { pre_snakeGift } from './pre_snakeGift';
import { ClaimGuard } from './claimGuard';
import { Checkout } from './checkout';

const { getLastReward } = enums.tipStr;
const VISIBLE_STEPS = 6;
/**
 * Positions of the visible steps along a winding path. The next step enters from the last position, which is outside
 * the pop-up.
 */
const PLACES = [
  [-158, 258],
  [158, 258],
  [158, 0],
  [-158, 0],
  [-158, -258],
  [158, -258],
  [480, -258],
] as const;
/** Arrows between the positions: x, y and angle. */
const ARROWS = [
  [0, 258, 0],
  [158, 130, -90],
  [0, 0, 180],
  [-158, -128, -90],
  [0, -258, 0],
] as const;
const MOVE_TIME = 0.3;
const STAGGER_TIME = 0.1;

/** A daily chain of gifts. The player claims them one after another, and must pay for some of them. */
export class layer_snakeGift extends BaseView {
  static readonly prefab = popup({ name: 'layer_snakeGift', w: 692, title: '神秘宝藏' }, [
    node('n_top', { w: 620, h: 64 }, [
      countdown('lab_dayTime', '', { x: -306, align: 'left' }),
      roundButton('btn_help', 'help', { x: 276, w: 64, h: 64 }),
    ]),
    node('n_reward', { w: 620, h: 756 }, [
      ...ARROWS.map(([x, y, angle]) =>
        image('img_way', 'arrow', { x, y, angle, color: 0xb5976b, zIndex: 2, scale: 0.7 }),
      ),
    ]),
  ]);

  private readonly checkout = new Checkout(this);
  private cards: pre_snakeGift[] = [];
  private isMoving = false;
  private readonly claims = new ClaimGuard(this);
  /** Start time of the chain that is currently shown. */
  private day = 0;

  override onLoad(): void {
    this.on('showGiftRewardDesc', (tip) => openRewardTip(this, tip));
    this.on('onPurchasesChange', this.refresh);
    this.bindBtn(this.find('btn_help'), () => this.gd.open('layer_activeHelp'));
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  override start(): void {
    const { gd } = this;
    gd.updateOffersForToday();
    startCountdown(this.find('lab_dayTime', Label), () => `刷新倒计时：${gd.mgr_tool.getNextDayTime(gd.serverTime)}`);
    this.layoutCards();
  }

  private get steps(): readonly SnakeGiftStep[] {
    return this.gd.mgr_game.snakeReward;
  }

  private layoutCards(): void {
    const { getNum, lastLoginTime } = this.gd.netData.snakeGiftInfo;
    this.day = lastLoginTime;
    for (const card of this.cards.splice(0)) this.removeCard(card);
    // `getNum` is the number of claimed steps.
    const first = Math.min(getNum, this.steps.length - VISIBLE_STEPS);
    this.cards = this.steps.slice(first, first + VISIBLE_STEPS).map((step, index) => this.addCard(step, index));
  }

  private addCard(step: SnakeGiftStep, index: number): pre_snakeGift {
    const node = instantiate(pre_snakeGift.prefab, pre_snakeGift);
    this.find('n_reward').addChild(node);
    const [x, y] = PLACES[index];
    node.setPosition(x, y);
    const card = node.getComponent(pre_snakeGift)!;
    card.show(step, () => this.buyOrClaim(step));
    return card;
  }

  private removeCard(card: pre_snakeGift): void {
    card.clear();
    card.node.destroy();
  }

  private refresh(): void {
    // At midnight, a new chain replaces the old one.
    if (this.day !== this.gd.netData.snakeGiftInfo.lastLoginTime) this.layoutCards();
    else for (const card of this.cards) card.refresh();
  }

  private buyOrClaim({ num, price, id, proId }: SnakeGiftStep): void {
    if (this.isMoving || this.claims.isBusy) return;
    const { getNum, buyGiftIdList } = this.gd.netData.snakeGiftInfo;
    if (getNum + 1 !== num) this.showTip(getLastReward);
    else if (price && !buyGiftIdList.includes(id)) this.checkout.pay(proId);
    else
      this.claims.run(
        (done) => claimGiftChainStep(this.gd, done),
        () => this.advance(),
      );
  }

  /** Moves each step to the previous position, and adds the next step at the end. */
  private advance(): void {
    const next = this.steps[this.gd.netData.snakeGiftInfo.getNum + VISIBLE_STEPS - 1];
    const [first, ...others] = this.cards;
    // Don't move if there are no further steps, or if the first visible step is still unclaimed.
    if (!next || this.gd.netData.snakeGiftInfo.getNum < first.step.num) return;
    this.isMoving = true;
    tween(first.node).to(MOVE_TIME, { scale: 0.1 }).start();
    others.forEach((card, index) => this.move(card.node, index, index * STAGGER_TIME));
    const last = this.addCard(next, VISIBLE_STEPS);
    last.node.scale = 0.1;
    tween(last.node)
      .delay((VISIBLE_STEPS - 1) * STAGGER_TIME)
      .to(MOVE_TIME, { scale: 1 })
      .start();
    this.move(last.node, VISIBLE_STEPS - 1, (VISIBLE_STEPS - 1) * STAGGER_TIME);
    this.cards = [...others, last];
    this.scheduleOnce(() => this.removeCard(first), MOVE_TIME);
    this.scheduleOnce(() => (this.isMoving = false), (VISIBLE_STEPS - 1) * STAGGER_TIME + MOVE_TIME);
  }

  private move(card: Node, index: number, delay: number): void {
    const [x, y] = PLACES[index];
    tween(card).delay(delay).to(MOVE_TIME, { x, y }).start();
  }

  private btn_close_cb(): void {
    if (this.isMoving) return;
    for (const card of this.cards) card.clear();
    this.gd.gameTool.isHaveSnakeGiftRed();
    this.closeSelf();
  }
}
