/*
 * Decides which offer entries get a red dot, reading the player's save, the current game day and
 * the config tables. Each method reduces its rule to one boolean and hands it to lightDot with the
 * dot's name and an event name. For funds, tracksOf picks the purchase flags and claim lists,
 * waitingIn turns them into places in the milestone table, and both the dot and the list position
 * are derived from those places.
 */
import { defines } from '../../configs';
import { FUND_STEPS } from './funds';
import { passKind, type PassKind } from '../hub/passes';
import { gate } from '../hub/windows';
import type { MonthCardState } from '../record';
import type { GameTool } from '../gameTool/GameTool';
import { toolPart } from '../gameTool/part';

/**
 * The day itself counts, because the check below uses >=.
 */
const DISCOUNT_DAY = 25;

/** Funds 1 to 3 pay by days, the fourth by sorties. */
const FUNDS = [1, 2, 3, 4];
const SPECIAL = 4;

/** The two tracks of a fund: whether it was bought, and which milestones were claimed. */
function tracksOf({ gd }: GameTool, fund: number): [isBought: boolean, claimed: readonly number[]][] {
  const { isGrowthFundBuy, growthGetTarget, isSpecialFundBuy, specialFundGetTarget } = gd.netData;
  if (fund === SPECIAL) {
    return [
      [isSpecialFundBuy.normal, specialFundGetTarget.normal],
      [isSpecialFundBuy.high, specialFundGetTarget.high],
    ];
  }
  // Fund 1 has no number in its save keys, so fund 2 reads normalGrowthFund2 but fund 1 reads
  // normalGrowthFund.
  const n = (['', 2, 3] as const)[fund - 1];
  return [
    [isGrowthFundBuy[`normalGrowthFund${n}`], growthGetTarget[`normalGrowthLevel${n}`]],
    [isGrowthFundBuy[`highGrowthFund${n}`], growthGetTarget[`highGrowthLevel${n}`]],
  ];
}

/** By track the place of the first milestone that is reached and not claimed, -1 for none. */
function waitingIn(tool: GameTool, fund: number): number[] {
  // The fourth entry of a reward row is its milestone. Both tracks take it from the normal row,
  // just as fundSteps does.
  const reward = `normalReward${(['', 2, 3, 4] as const)[fund - 1]}` as const;
  const milestones = Object.values(tool.gd.mgr_table.getT_growthRewardConfig()).map((row) => row[reward][3]);
  const reached = fund === SPECIAL ? tool.gd.netData.specialFundOil : tool.gd.mgr_game.curDay;
  // Claim lists hold milestones, not places. With milestones 1, 3 and 5, day 4 and 1 already
  // claimed, a bought track yields place 1. An unbought track yields -1 however far the player has
  // come.
  return tracksOf(tool, fund).map(([isBought, claimed]) =>
    isBought ? milestones.findIndex((milestone) => milestone <= reached && !claimed.includes(milestone)) : -1,
  );
}

const isUnclaimed = ({ getState, isGet }: MonthCardState): boolean => getState && !isGet;

/** What was bought and waits to be claimed, and offers that nobody has looked at yet. */
export const offerDots = toolPart({
  isHaveRed_monthCard(): void {
    const { normalMonthCard, superMonthCard, eternityCard } = this.gd.netData;
    const event = 'onUpdateAllCanMonthCardReward_cb';
    this.lightDot('isweekCardRed', isUnclaimed(normalMonthCard), event);
    this.lightDot('isMonthCardRed', isUnclaimed(superMonthCard), event);
    this.lightDot('isEntrnalCardRed', isUnclaimed(eternityCard), event);
  },

  isHaveDiscountRed_point(): void {
    const { curDay } = this.gd.mgr_game;
    // Gear and chips have separate seen flags, so viewing one doesn't clear the dot for the other.
    const [isGearSeen, isChipSeen] = this.gd.netData.isShowWeaponSlugRedPoint;
    const isNew = (curDay >= DISCOUNT_DAY && !isGearSeen) || (curDay >= defines.discount3GiftUnLockDay && !isChipSeen);
    this.lightDot('isCanShowWeaponSlugGift', isNew, 'onUpdateDiscountRedpoint');
  },

  // Growth funds

  isHaveGrowthFundRed_point(): void {
    const { growthHighRed, growthGetTarget, isSpecialFundBuy } = this.gd.netData;
    const isNextOnSale = !growthHighRed && this.gd.mgr_game.curDay >= defines.grow2UnLockDay;
    // An unbought track has nothing claimed, so the special fund is announced only after each list
    // in growthGetTarget holds at least 20 milestones.
    const isAllClaimed = Object.values(growthGetTarget).every((claimed) => claimed.length >= FUND_STEPS);
    const isSpecialNew = !isSpecialFundBuy.isShow && isAllClaimed;
    const waits = FUNDS.some((fund) => this.isHaveGrowthFundRed_point_inWindow(fund));
    this.lightDot('isCanGetGrowtnFund', waits || isNextOnSale || isSpecialNew, 'onUpdateGrowthFundRedpoint');
  },
  /** A sortie counts for the special fund; the button speaks for all funds. */
  isHaveSpecialFundRed_point(): void {
    this.isHaveGrowthFundRed_point();
  },
  isHaveGrowthFundRed_point_inWindow(fund: number): boolean {
    return waitingIn(this, fund).some((place) => place >= 0);
  },
  /** Where the fund's list begins to show: the first place to claim, and half a row; 0 for none. */
  getGrowthFundNum(fund: number): number {
    // The -1 entries must go first, or Math.min would pick them. Places 4 and 7 give 4.5, and
    // place 0 gives 0.5, which keeps it distinct from 0 for none.
    const places = waitingIn(this, fund).filter((place) => place >= 0);
    return places.length ? Math.min(...places) + 0.5 : 0;
  },

  // Gifts

  isHaveThreeDayGiftRed(): void {
    const waits = this.gd.netData.threeDayGift.canGetNum.some((claims) => claims > 0);
    this.lightDot('isShowThreeDayRed', waits, 'onUpdateThreeDayGiftRed', true);
  },

  isHaveSnakeGiftRed(): void {
    const { snakeGiftActiveDt, snakeReward } = this.gd.mgr_game;
    const { getNum, buyGiftIdList } = this.gd.netData.snakeGiftInfo;
    // The number of claimed steps is also the index of the next one: after two claims, this reads
    // snakeReward[2]. Past the last step it is undefined and the dot stays off.
    const step = snakeReward[getNum];
    // A step without a price waits as soon as it is next. A bought step further along doesn't
    // count until the steps before it are claimed.
    const waits = snakeGiftActiveDt.isInTime && !!step && (!step.price || buyGiftIdList.includes(step.id));
    this.lightDot('isShowSnakeGiftRed', waits, 'onUpdateSnakeGiftRed', true);
  },

  isHaveDailyDealGiftRed(): void {
    const { isBuyAll, getOverReward, buyGiftList } = this.gd.netData.dailyDealInfo;
    // Card 0 waits each time without a purchase. With buyGiftList [2] and only card 0 claimed,
    // card 2 keeps the dot on. With the bundle, as many claims are needed as the product list has
    // entries.
    const waits = isBuyAll
      ? getOverReward.length < defines.dailyDealGiftList.length
      : [0, ...buyGiftList].some((card) => !getOverReward.includes(card));
    this.lightDot('isShowDailyDealGiftRed', waits && this.gd.isGateOpen(gate.dailyDeal), 'onUpdateDailyDealRed', true);
  },

  // Small passes

  isPassWaiting(kind: PassKind): boolean {
    // A level of 0 means that nothing can be claimed.
    return this.gd.isPassOpen(kind) && this.gd.passLevelToClaim(kind) > 0;
  },
  isHaveCardPassRed(): void {
    this.lightDot('isShowCardPassCheckRed', this.isPassWaiting(passKind.zombCard), 'onUpdateCardPassCheckRed');
  },
  isHaveRoleBreakPassRed(): void {
    this.lightDot('isShowRoleBreakPassCheckRed', this.isPassWaiting(passKind.heroBreak), 'onUpdateBreakRedPoint');
  },
  isHaveMaterialPassRed(): void {
    const waits = this.isPassWaiting(passKind.material);
    this.lightDot('isShowMatertalPassCheckRed', waits, 'onUpdateAllCanGetPassCheckReward');
  },
  isHavePropPassRed(): void {
    const waits = this.isPassWaiting(passKind.prop);
    // The second event is sent only if lightDot returns a truthy value.
    if (!this.lightDot('isShowPropPassCheckRed', waits, 'onUpdatePropPassCheckRed')) return;
    this.emit('onUpdateAllCanGetPropPassCheck');
  },
});
