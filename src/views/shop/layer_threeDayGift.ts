/*
 * Shows one of three gifts at a time, with a row of rewards for each day and buttons to buy or
 * claim. `tier` is the index of the selected gift and also the index into the arrays of
 * `gd.netData.threeDayGift`. `pick` changes it and fills the reward rows, then `refresh` derives
 * ticks, buttons, prices and badges from the saved state. `refresh` also runs by itself after
 * purchases, when the rewards shown stay the same.
 */
import { claimThreeDayGift, threeDayRewards } from '../../center/actions/offers';
import { OFFERS } from '../../center/offers/table';
import { Label, type NodeSpec } from '../../engine';
import { button, card, CELL, COLOR, image, label, node, selectTab, popup, row, setButtonText, tabs } from '../../ui';
import { BaseView } from '../host/baseView';
import { showButtonBadge } from '../hud/top/badges';
import { CellRow } from '../rewards/cellRow';
import { openRewardTip } from '../rewards/pre_rewardShow';
import { ClaimGuard } from './claimGuard';
import { priceOf, Checkout } from './checkout';

const DAYS = ['第一天', '第二天', '第三天'];
const TIERS = [0, 1, 2];

/**
 * The index becomes part of the node names, so the first day is `n_day0` with `n_rewards0`. The
 * class finds the rows by these names.
 */
const day = (text: string, i: number): NodeSpec =>
  card(`n_day${i}`, { w: 600, h: 150 }, [
    label('lab_day', text, { style: 'heading', x: -268, align: 'left' }),
    row(`n_rewards${i}`, [], { h: CELL, gap: 14, x: 40 }),
    image('img_get', 'img/ui/img_dagou', { x: 262, scale: 1.4 }),
  ]);

/**
 * Sells three gifts, each of which is paid out over three days. Players who have none of them can buy all three at
 * once.
 */
export class layer_threeDayGift extends BaseView {
  static readonly prefab = popup({ name: 'layer_threeDayGift', w: 656, title: '三日礼包' }, [
    tabs(
      'n_tabs',
      TIERS.map((tier) => [`btn_tier${tier}`, ''] as const),
      { w: 600, badge: true },
    ),
    ...DAYS.map(day),
    label('lbl_note', '购买当天领第一份，之后每天一份，不领也会留着', { style: 'note', w: 600 }),
    node('n_buttons', { w: 600, h: 104 }, [
      button('btn_buy', '', { w: 280, h: 100, price: { text: '', name: 'lab_price' } }),
      button('btn_get', '领取', { w: 280, h: 100, badge: true }),
      button('btn_buyAll', '三份全要', { w: 280, h: 100, x: 150, price: { text: '', name: 'lab_all' } }),
    ]),
  ]);

  /**
   * The tabs are in the order of `TIERS`, so a tab's position is its tier.
   */
  private readonly tabs = this.find('n_tabs').children;
  private readonly days = DAYS.map((_, i) => new CellRow(this, this.find(`n_rewards${i}`)));
  private readonly checkout = new Checkout(this);
  private tier = 0;
  private readonly claims = new ClaimGuard(this);

  override onLoad(): void {
    this.on('showGiftRewardDesc', (tip) => openRewardTip(this, tip));
    this.on('onPurchasesChange', this.refresh);
    this.tabs.forEach((tab, tier) => this.bindBtn(tab, () => this.pick(tier)));
    this.bindBtn(this.find('btn_buy'), () => this.checkout.pay(this.products[this.tier]));
    this.bindBtn(this.find('btn_buyAll'), () => this.checkout.pay(OFFERS.threeDays.products[0]));
    this.bindBtn(this.find('btn_get'), this.btn_get_cb);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  override start(): void {
    const { gd, products } = this;
    gd.updateOffersForToday();
    this.tabs.forEach((tab, tier) => {
      tab.findDeep('lbl')!.getComponent(Label)!.text = gd.productIdToReward[products[tier]]?.productName ?? '';
    });
    // Opens the first gift that has something to claim: `canGetNum` of [0, 2, 0] gives tier 1. If
    // there is none, `findIndex` gives -1 and the first gift is opened.
    const claimableTier = gd.netData.threeDayGift.canGetNum.findIndex((claims) => claims > 0);
    this.pick(Math.max(claimableTier, 0));
  }

  /** The products of the three gifts. The first product of the offer is left out, because it contains all three. */
  private get products(): readonly string[] {
    // Tier 0 is therefore product 1 of the offer, and tier 2 is product 3.
    return OFFERS.threeDays.products.slice(1);
  }

  private pick(tier: number): void {
    this.tier = tier;
    selectTab(this.tabs, tier);
    // Each gift has one list of rewards per day, and there is one row for each entry of `DAYS`.
    threeDayRewards(this.gd)[tier].forEach((rewards, day) => this.days[day].show(rewards));
    this.refresh();
  }

  private refresh(): void {
    const { gd, tier } = this;
    const { giftFlag, canGetNum, overGetNum } = gd.netData.threeDayGift;
    const isBought = giftFlag[tier] > 0;
    const hasNoGift = !giftFlag.includes(1);
    DAYS.forEach((_, day) => {
      // `overGetNum` counts the days already claimed: with 2, days 0 and 1 are ticked and day 2 is
      // not.
      const isTaken = overGetNum[tier] > day;
      this.find(`n_day${day}`).color = isTaken ? COLOR.muted : COLOR.card;
      this.find(`n_day${day}`).getChildByName('img_get')!.active = isTaken;
    });
    const [buy, get] = [this.find('btn_buy'), this.find('btn_get')];
    buy.active = !isBought;
    // Makes room for the button that buys everything, which stays at x 150. Both are 280 wide, so
    // they leave a gap of 20; alone, this button is centred.
    buy.x = hasNoGift ? -150 : 0;
    this.find('btn_buyAll').active = hasNoGift;
    this.find('lab_price', Label).text = priceOf(gd, this.products[tier]);
    this.find('lab_all', Label).text = priceOf(gd, OFFERS.threeDays.products[0]);
    const isClaimable = canGetNum[tier] > 0;
    get.active = isBought;
    // A gift with nothing to claim now is either waiting for another day, if fewer than three days
    // were claimed, or finished.
    setButtonText(get, isClaimable ? '领取' : overGetNum[tier] < DAYS.length ? '明天再来' : '已领取', 'grey');
    this.setBtnCanClick(get, isClaimable, false);
    showButtonBadge(get, isClaimable);
    // All tabs get their badge here, not just the selected one, so claims waiting in other gifts
    // stay visible.
    this.tabs.forEach((tab, i) => showButtonBadge(tab, canGetNum[i] > 0));
  }

  private btn_get_cb(): void {
    // The guard gets no follow-up callback here, so this handler doesn't redraw anything itself.
    this.claims.run((done) => claimThreeDayGift(this.gd, this.tier, done));
  }

  /** Closing this pop-up may open the offer for a new chapter's pack. */
  private btn_close_cb(): void {
    // Kept in a local variable because it is still used after the pop-up has closed.
    const { gd } = this;
    for (const row of this.days) row.clear();
    gd.gameTool.isHaveThreeDayGiftRed();
    this.closeSelf();
    gd.mgr_game.isShowChapterGift();
  }
}
