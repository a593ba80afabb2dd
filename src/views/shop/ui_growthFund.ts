/*
 * Shows one fund at a time as a list with a normal and a high track, and sells each track through
 * its own button. The number in `fund`, which counts from 1, is the state that the methods share:
 * `pick` sets it, and `refresh`, `products` and `claim` read it. `start` chooses between the tabs
 * and the special fund and then calls `pick`. Payments run through `Checkout`, and the purchase
 * event leads back to `refresh`. Claims, whether for one reward or for many, go through `claim`.
 */
import { claimFund, markFundsSeen } from '../../center/actions/offers';
import { FUND_STEPS, SPECIAL_FUND } from '../../center/offers/funds';
import { OFFERS } from '../../center/offers/table';
import { claimablePlaces, type TrackKind, type TrackPlace } from '../../center/rewardTracks';
import { defines, enums } from '../../configs';
import { Label } from '../../engine';
import { button, footer, HEADER, showFirstTabs, label, selectTab, screen, tabs } from '../../ui';
import { labelVariants } from '../../ui/picture-variants';
import { BaseView } from '../host/baseView';
import { showButtonBadge } from '../hud/top/badges';
import { TRACK_X, TrackList, trackList } from '../rewards/track';
import { ClaimGuard } from './claimGuard';
import { showPrice, Checkout } from './checkout';

const { tipStr } = enums;
const { img_titleList: TITLES, img_tipList: TIPS } = labelVariants.ui_growthFund;
const FOOTER_HEIGHT = 150;
const TOP = HEADER + 92;
/**
 * Funds count from 1, so arrays and tabs are indexed with `fund - 1`. The special fund isn't
 * listed because it has no tab.
 */
const FUNDS = [1, 2, 3];
/**
 * The order matters: index 0 is the normal track and index 1 the high track, as in `products` and
 * in the rows of `NOT_BOUGHT_TIPS`.
 */
const BUTTONS = ['btn_normal', 'btn_high'];

/** Messages for taps on a track that the player hasn't bought, indexed by fund and track. */
const NOT_BOUGHT_TIPS = [
  [tipStr.noBuyNormalGrowth, tipStr.noBuyHighGrowth],
  [tipStr.noBuyNormalGrowth2, tipStr.noBuyHighGrowth2],
  [tipStr.noBuyNormalGrowth2, tipStr.noBuyHighGrowth2],
  [tipStr.noBuyNormalSpecialFund, tipStr.noBuyHighSpecialFund],
];

/**
 * Sells funds. The player pays once and gets the rewards in twenty parts as the game days pass. Players who have
 * claimed everything from the three normal funds see a fourth fund instead, which counts sorties and sweeps instead of
 * days.
 */
export class ui_growthFund extends BaseView {
  static readonly prefab = screen({ name: 'ui_growthFund', title: '', titleName: 'img_title' }, [
    tabs(
      'n_tabs',
      FUNDS.map((fund) => [`btn_showGrow${fund}`, ['成长', '豪华', '豪华·续'][fund - 1]] as const),
      { top: HEADER + 14, w: 620, badge: true },
    ),
    label('lbl_hint', '购买后，已到天数的奖励可立即领取', { top: HEADER + 34, style: 'heading', size: 28 }),
    label('lbl_normal', '普通基金', { style: 'heading', size: 28, x: TRACK_X.free, top: TOP }),
    label('img_target', '', { style: 'note', x: TRACK_X.step + 14, top: TOP + 4 }),
    label('lbl_high', '高级基金', { style: 'heading', size: 28, x: TRACK_X.paid, top: TOP }),
    button('btn_getAll', '一键领取', { size: 'small', w: 164, h: 68, right: 16, top: 50, zIndex: 1, active: false }),
    trackList('n_levels', { top: TOP + 40, bottom: FOOTER_HEIGHT }),
    footer(
      'n_down',
      FOOTER_HEIGHT,
      BUTTONS.map((name, i) =>
        button(name, i ? '高级基金' : '普通基金', { x: i ? 172 : -172, w: 320, h: 104, price: { text: '' } }),
      ),
    ),
  ]);

  private readonly tabs = this.find('n_tabs').children;
  private readonly levels = this.find('n_levels', TrackList);
  private readonly checkout = new Checkout(this);
  private fund = 1;
  private readonly claims = new ClaimGuard(this);

  override onLoad(): void {
    this.on('onPurchasesChange', this.refresh);
    this.tabs.forEach((tab, i) => this.bindBtn(tab, () => this.pick(i + 1)));
    // `products` is read when the button is tapped, so the payment is for the fund that is shown
    // at that moment.
    BUTTONS.forEach((name, i) => this.bindBtn(this.find(name), () => this.checkout.pay(this.products[i])));
    this.bindBtn(this.find('btn_getAll'), () => this.claim(claimablePlaces(this.gd.fundSteps(this.fund))));
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  override start(): void {
    const { gd } = this;
    const { curDay } = gd.mgr_game;
    // One list with fewer than `FUND_STEPS` claimed entries is enough to keep the normal funds on
    // screen.
    const isSpecial = Object.values(gd.netData.growthGetTarget).every((claimed) => claimed.length >= FUND_STEPS);
    // The array holds the first day of each fund. Fund 1 has 0 and is open from the start, and the
    // others open on their unlock day itself.
    const open = FUNDS.filter((fund) => curDay >= [0, defines.grow2UnLockDay, defines.grow3UnLockDay][fund - 1]);
    markFundsSeen(gd, open.length > 1, isSpecial);
    // The tabs and the hint take up the same place below the header. The two conditions are
    // opposites, so exactly one of them is visible.
    this.find('n_tabs').active = !isSpecial && open.length > 1;
    this.find('lbl_hint').active = isSpecial || open.length < 2;
    // The text in the prefab talks about days, which doesn't fit a fund that counts fuel use.
    if (isSpecial) this.find('lbl_hint', Label).text = '每次消耗燃料都算一次，买前的也算';
    if (open.length < FUNDS.length) showFirstTabs(this.find('n_tabs'), open.length);
    // Open the last fund with unclaimed rewards.
    const claimable = open.filter((fund) => gd.gameTool.isHaveGrowthFundRed_point_inWindow(fund));
    // `open` is in rising order, so the last entry is the highest fund. Without unclaimed rewards,
    // fund 1 opens.
    this.pick(isSpecial ? SPECIAL_FUND : (claimable.at(-1) ?? 1));
  }

  private get products(): readonly string[] {
    // Each fund has two neighbouring products. Fund 1 takes indexes 0 and 1, fund 3 takes 4 and 5,
    // and the special fund takes the pair after those.
    return OFFERS.funds.products.slice(2 * this.fund - 2, 2 * this.fund);
  }

  /**
   * `fund` must be set before `refresh`, which reads it. Scrolling comes last because `refresh`
   * first has to put the steps of the new fund into the list.
   */
  private pick(fund: number): void {
    this.fund = fund;
    selectTab(this.tabs, fund - 1);
    this.find('img_title', Label).text = TITLES[fund - 1];
    this.find('img_target', Label).text = TIPS[fund === SPECIAL_FUND ? 1 : 0];
    this.refresh();
    this.levels.scrollToStep(this.gd.gameTool.getGrowthFundNum(fund));
  }

  private refresh(): void {
    const { gd, fund } = this;
    // `track` serves as the column index. Funds 2 and 3 share their messages.
    const explainLocked = (track: TrackKind): void => this.showTip(NOT_BOUGHT_TIPS[fund - 1][track]);
    const steps = gd.fundSteps(fund);
    // Players who buy a fund late can claim the rewards of many days at once.
    this.find('btn_getAll').active = claimablePlaces(steps).length > 1;
    const lockedTip = fund === SPECIAL_FUND ? tipStr.noCostOil : tipStr.noCompleteLevel;
    this.levels.show(steps, (track, goal) => this.claim([{ track, goal }]), 0, explainLocked, lockedTip);
    // Updates the badges of all three tabs, not just the selected one, because a claim or purchase
    // can change them while another fund has rewards waiting.
    this.tabs.forEach((tab, i) => showButtonBadge(tab, gd.gameTool.isHaveGrowthFundRed_point_inWindow(i + 1)));
    this.products.forEach((product, i) => {
      // Bought tracks are numbered from 1 across all funds: fund 1 has 1 and 2, fund 3 has 5 and
      // 6. The number is one higher than the product's index in the table.
      showPrice(this, this.find(BUTTONS[i]), product, gd.isFundTrackBought(2 * fund - 1 + i));
    });
  }

  private claim(places: readonly TrackPlace[]): void {
    this.claims.run((done) => claimFund(this.gd, this.fund, places, done));
  }

  private btn_close_cb(): void {
    this.gd.gameTool.isHaveGrowthFundRed_point();
    this.closeSelf();
  }
}
