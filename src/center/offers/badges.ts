/*
 * Works out whether each offer has something to claim or something new to show, and hands the
 * answer to `updateBadge` together with the name of a flag and an event. The answers come from the
 * save in `netData`, from `mgr_game` and from the fund and pass methods of `gd`. Nothing is
 * remembered here, so a badge method has to run again after a claim, a purchase or a change of
 * day.
 */
import { defines } from '../../configs';
import { GEAR_DISCOUNT_BADGE_DAY, FUND_STEPS, SPECIAL_FUND } from './funds';
import { passKind, type PassKind } from '../hub/passes';
import { rewardState, type MonthCardState } from '../record';
import type { TrackStep } from '../rewardTracks';
import { toolMixin } from '../gameTool/mixin';

/**
 * Funds whose milestones light the shared badge. A fund that isn't listed can't light it with a
 * waiting reward.
 */
const FUNDS = [1, 2, 3, SPECIAL_FUND];

const isUnclaimed = ({ getState, isGet }: MonthCardState): boolean => getState && !isGet;

/**
 * Badges on offers, which show that something can be claimed, or that there is a new offer the player hasn't viewed
 * yet.
 */
export const offerBadges = toolMixin({
  isHaveRed_monthCard(): void {
    const { normalMonthCard, superMonthCard, eternityCard } = this.gd.netData;
    const event = 'onUpdateAllCanMonthCardReward_cb';
    this.updateBadge('isweekCardRed', isUnclaimed(normalMonthCard), event);
    this.updateBadge('isMonthCardRed', isUnclaimed(superMonthCard), event);
    this.updateBadge('isEntrnalCardRed', isUnclaimed(eternityCard), event);
  },

  // Each of the two discounts has its own first day and its own seen flag. After the first has
  // been seen, the badge can therefore come back on the day the second unlocks.
  isHaveDiscountRed_point(): void {
    const { curDay } = this.gd.mgr_game;
    const [isGearSeen, isChipSeen] = this.gd.netData.isShowWeaponSlugRedPoint;
    const isNew =
      (curDay >= GEAR_DISCOUNT_BADGE_DAY && !isGearSeen) || (curDay >= defines.discount3GiftUnLockDay && !isChipSeen);
    this.updateBadge('isCanShowWeaponSlugGift', isNew, 'onUpdateDiscountRedpoint');
  },

  // Growth funds

  isHaveGrowthFundRed_point(): void {
    const { growthHighRed, growthGetTarget, isSpecialFundBuy } = this.gd.netData;
    const isNextOnSale = !growthHighRed && this.gd.mgr_game.curDay >= defines.grow2UnLockDay;
    // `every` is also true for an empty object, so this holds when no fund has an entry.
    const isAllClaimed = Object.values(growthGetTarget).every((claimed) => claimed.length >= FUND_STEPS);
    const isSpecialNew = !isSpecialFundBuy.isShow && isAllClaimed;
    const isWaiting = FUNDS.some((fund) => this.isHaveGrowthFundRed_point_inWindow(fund));
    this.updateBadge('isCanGetGrowtnFund', isWaiting || isNextOnSale || isSpecialNew, 'onUpdateGrowthFundRedpoint');
  },
  /** Updates the badge of all funds, because they share one button. */
  isHaveSpecialFundRed_point(): void {
    this.isHaveGrowthFundRed_point();
  },
  isHaveGrowthFundRed_point_inWindow(fund: number): boolean {
    return this.getGrowthFundNum(fund) > 0;
  },
  /** Position of the first claimable milestone, starting at 1, or 0 if there is none. */
  getGrowthFundNum(fund: number): number {
    const isWaiting = ({ free, paid }: TrackStep): boolean =>
      [...free, ...paid].some(({ state }) => state === rewardState.claimable);
    // `findIndex` returns -1 if nothing is claimable, which becomes 0. If the third step is the
    // first with a claimable reward, index 2 becomes 3.
    return this.gd.fundSteps(fund).findIndex(isWaiting) + 1;
  },

  // Gifts

  isHaveThreeDayGiftRed(): void {
    const isWaiting = this.gd.netData.threeDayGift.canGetNum.some((claims) => claims > 0);
    this.updateBadge('isShowThreeDayRed', isWaiting, 'onUpdateThreeDayGiftRed', true);
  },

  isHaveSnakeGiftRed(): void {
    const { snakeGiftActiveDt, snakeReward } = this.gd.mgr_game;
    const { getNum, buyGiftIdList } = this.gd.netData.snakeGiftInfo;
    // `getNum` is the index of the next step. Past the last one there is no step, which turns the
    // badge off. A step with a price also has to be bought first.
    const step = snakeReward[getNum];
    const isWaiting = snakeGiftActiveDt.isInTime && !!step && (!step.price || buyGiftIdList.includes(step.id));
    this.updateBadge('isShowSnakeGiftRed', isWaiting, 'onUpdateSnakeGiftRed', true);
  },

  isHaveDailyDealGiftRed(): void {
    const { isBuyAll, getOverReward, buyGiftList } = this.gd.netData.dailyDealInfo;
    // Buying everything makes the number of claims decide. Otherwise deal 0 counts without a
    // purchase: with deal 2 bought and only 0 claimed, 2 is still waiting.
    const isWaiting = isBuyAll
      ? getOverReward.length < defines.dailyDealGiftList.length
      : [0, ...buyGiftList].some((deal) => !getOverReward.includes(deal));
    this.updateBadge(
      'isShowDailyDealGiftRed',
      isWaiting && this.gd.isFeatureOpen('dailyDeal'),
      'onUpdateDailyDealRed',
      true,
    );
  },

  // Small passes

  isPassWaiting(kind: PassKind): boolean {
    return this.gd.isPassOpen(kind) && this.gd.passLevelToClaim(kind) > 0;
  },
  isHaveCardPassRed(): void {
    this.updateBadge('isShowCardPassCheckRed', this.isPassWaiting(passKind.zombCard), 'onUpdateCardPassCheckRed');
  },
  isHaveRoleBreakPassRed(): void {
    this.updateBadge(
      'isShowRoleBreakPassCheckRed',
      this.isPassWaiting(passKind.heroBreakthrough),
      'onUpdateBreakRedPoint',
    );
  },
  isHaveMaterialPassRed(): void {
    const isWaiting = this.isPassWaiting(passKind.material);
    this.updateBadge('isShowMatertalPassCheckRed', isWaiting, 'onUpdateAllCanGetPassCheckReward');
  },
  isHavePropPassRed(): void {
    const isWaiting = this.isPassWaiting(passKind.prop);
    // The second event is sent only if the flag has changed, so repeated checks don't trigger it.
    const hasChanged = this.updateBadge('isShowPropPassCheckRed', isWaiting, 'onUpdatePropPassCheckRed');
    if (hasChanged) this.emit('onUpdateAllCanGetPropPassCheck');
  },
});
