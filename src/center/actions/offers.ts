import { defines, enums, otherRow } from '../../configs';
import type { CommonGetDt } from '../../libs/payloads';
import type { GD } from '../GD';
import { parseReward } from '../gameTool/rewards';
import { NO_OPEN_REWARD } from '../offers/claims';
import { GEAR_DISCOUNT_BADGE_DAY } from '../offers/funds';
import { gems, OFFERS } from '../offers/table';
import { rewardState } from '../record';
import { mergeItems, trackKind, claimableRewards, type TrackPlace, type TrackStep } from '../rewardTracks';
import { claim } from './claims';
import { failure, type ActionResult } from './result';

const { commonType, tipStr } = enums;

/** Claims an offer's rewards, whether bought or free, and updates buttons and badges. */
function claimOffer(
  gd: GD,
  rewards: readonly CommonGetDt[],
  isClaimable: () => boolean,
  markClaimed: () => void,
  done?: () => void,
): ActionResult {
  const markAndRefresh = (): void => {
    markClaimed();
    gd.updateOfferBadges();
    gd.emit('onPurchasesChange');
  };
  return claim(gd, { rewards, isClaimable, markClaimed: markAndRefresh, done });
}

/**
 * Claims today's gems of a month card. `index` is 0 for the 7-day card, 1 for the 30-day card and 2 for the permanent
 * card.
 */
export function claimMonthCard(gd: GD, index: number, done?: () => void): ActionResult {
  const card = gd.monthCards()[index];
  const isClaimable = (): boolean => card.getState && !card.isGet;
  return claimOffer(gd, [gems(defines.monthCardRewardList[index][1])], isClaimable, () => gd.claimCard(card), done);
}

/** Claims all claimable rewards at the given places of the reward tracks. */
function claimTrackPlaces(
  gd: GD,
  steps: () => readonly TrackStep[],
  places: readonly TrackPlace[],
  markClaimed: (place: TrackPlace) => void,
  done?: () => void,
): ActionResult {
  const claimable = (): CommonGetDt[] => {
    const now = steps();
    return places.flatMap(({ track, goal }) => claimableRewards(now, track, goal));
  };
  const rewards = claimable();
  const isClaimable = (): boolean => rewards.length > 0 && claimable().length === rewards.length;
  return claimOffer(gd, mergeItems(rewards), isClaimable, () => places.forEach(markClaimed), done);
}

/** Claims milestone rewards of a fund. `fund` is 1 to 4. */
export function claimFund(gd: GD, fund: number, places: readonly TrackPlace[], done?: () => void): ActionResult {
  const markClaimed = ({ track, goal }: TrackPlace): void =>
    gd.getGrowthLevel(track === trackKind.free ? 2 * fund - 1 : 2 * fund, goal);
  return claimTrackPlaces(gd, () => gd.fundSteps(fund), places, markClaimed, done);
}

/**
 * Claims level rewards of the battle pass. Each place is the free reward of a level, or the rewards of both paid
 * tracks.
 */
export function claimBattlePass(gd: GD, places: readonly TrackPlace[], done?: () => void): ActionResult {
  const markClaimed = ({ track, goal }: TrackPlace): void => {
    for (const number of track === trackKind.free ? [1] : [2, 3]) {
      const cell = gd.netData.passCheckInfo!.passList[number].reward[goal];
      if (cell.status === rewardState.claimable) gd.getPassCheckReward(number, goal);
    }
    gd.emit('upDatePassCheckRed');
  };
  return claimTrackPlaces(gd, () => gd.battlePassLevels(), places, markClaimed, done);
}

// The first gift has seven tiers. The player must buy and claim each tier before the next one is offered.

interface FirstGift {
  tier: number;
  product: string;
  rewards: CommonGetDt[];
  /** Whether the tier is bought but not claimed yet. */
  isBought: boolean;
}

/** The next tier to buy or claim. Null if all tiers are claimed. */
export function firstGift(gd: GD): FirstGift | null {
  const { firsGiftGet, firsGiftReward } = gd.netData;
  const product = defines.firstGiftIDList[firsGiftReward];
  if (!gd.productIdToReward[product]) return null;
  const isBought = firsGiftGet > firsGiftReward;
  return { tier: firsGiftReward, product, rewards: gd.readProduct(product), isBought };
}

/** Claims the next tier. `done` gets the heroes that the player didn't own before. */
export function claimFirstGift(gd: GD, done: (heroes: number[]) => void): ActionResult {
  const gift = firstGift(gd);
  if (!gift?.isBought) return failure();
  const { tier, rewards } = gift;
  const newcomers = rewards
    .filter(({ cType, cId }) => cType === commonType.role && !gd.gameTool.isHaveRoleInMyself(cId))
    .map(({ cId }) => cId);
  let isClaimed = false;
  const markClaimed = (): void => {
    isClaimed = true;
    gd.setFirsGiftReward(tier + 1);
    gd.isTodayFirstGiftRedTime();
    gd.emit('upDateFirstBtnShow');
  };
  const isClaimable = (): boolean => gd.netData.firsGiftReward === tier;
  return claimOffer(gd, rewards, isClaimable, markClaimed, () => done(isClaimed ? newcomers : []));
}

// Three-day gift

/** Rewards by tier and day. */
export const threeDayRewards = (gd: GD): CommonGetDt[][][] =>
  gd.mgr_table.getT_otherConfig()[otherRow.threeDayGift].data.map((days) => days.map((day) => day.map(parseReward)));

export function claimThreeDayGift(gd: GD, tier: number, done?: () => void): ActionResult {
  const { canGetNum, overGetNum } = gd.netData.threeDayGift;
  const day = overGetNum[tier];
  return claimOffer(
    gd,
    threeDayRewards(gd)[tier][day] ?? [],
    () => canGetNum[tier] > 0 && overGetNum[tier] === day,
    () => gd.getThreeDayGift(tier),
    done,
  );
}

/** Claims the next step of the daily gift chain if it is free or bought. */
export function claimGiftChainStep(gd: GD, done?: () => void): ActionResult {
  const { getNum: at, lastLoginTime: day } = gd.netData.snakeGiftInfo;
  const step = gd.mgr_game.snakeReward[at];
  const isClaimable = (): boolean => {
    const { getNum, buyGiftIdList, lastLoginTime } = gd.netData.snakeGiftInfo;
    return !!step && getNum === at && lastLoginTime === day && (!step.price || buyGiftIdList.includes(step.id));
  };
  return claimOffer(gd, step?.reward.map(parseReward) ?? [], isClaimable, () => gd.getSnakeReward(), done);
}

// Daily deals, the first of which is free

export const dailyDealRewards = (gd: GD, deal: number): CommonGetDt[] =>
  deal
    ? gd.readProduct(defines.dailyDealGiftList[deal])
    : gd.mgr_table.getT_otherConfig()[otherRow.freeDailyDeal].data.map(parseReward);

export const isDailyDealUnlocked = ({ netData: { dailyDealInfo: info } }: GD, deal: number): boolean =>
  !deal || info.isBuyAll || info.buyGiftList.includes(deal);

export function claimDailyDeal(gd: GD, deal: number, done?: () => void): ActionResult {
  const isClaimable = (): boolean =>
    isDailyDealUnlocked(gd, deal) && !gd.netData.dailyDealInfo.getOverReward.includes(deal);
  if (!isClaimable()) return failure(tipStr.getOver);
  return claimOffer(gd, dailyDealRewards(gd, deal), isClaimable, () => gd.getDailyDealGift(deal), done);
}

// Badges that disappear after the player has viewed an offer

/** Hides the badge of the first gift until the next day, unless there is something to claim. */
export function markFirstGiftSeen(gd: GD): void {
  if (gd.isHaveFirstGift() !== NO_OPEN_REWARD || !gd.mgr_game.isFirstGiftRed) return;
  gd.setIsFirstGiftRedTime();
  gd.isTodayFirstGiftRedTime();
  gd.emit('onUpdateRedPoint', enums.uiWindowType.camp);
}

/** Marks new funds as viewed, which hides their badge. */
export function markFundsSeen(gd: GD, isSecondOpen: boolean, isSpecialOpen: boolean): void {
  if (isSecondOpen) gd.getGrowRed();
  if (isSpecialOpen) gd.setShowSpecialFund();
}

export function markDiscountsSeen(gd: GD): void {
  const { isShowWeaponSlugRedPoint: seen } = gd.netData;
  const { curDay } = gd.mgr_game;
  if (curDay >= GEAR_DISCOUNT_BADGE_DAY) seen[0] = true;
  if (curDay >= defines.discount3GiftUnLockDay) seen[1] = true;
  gd.sendNetData();
}

/** Saves which hero the player has chosen for the hero gift. */
export const chooseHero = (gd: GD, hero: number): void => gd.setSelfChooseRoleID(hero);
/** Ends the offer of the hero gift if its time is up. Returns whether it has ended. */
export function endHeroOfferIfDue(gd: GD): boolean {
  const isOver = gd.heroOfferTimeLeft() === null;
  if (isOver) gd.changeSelfChooseGiftState();
  return isOver;
}

/** Returns the product id of the gem pack for players who run out of gems, and records that it was offered. */
export function offerGemPack(gd: GD): string {
  const product = OFFERS.moreGems.products[gd.netData.newPlayerGiftGet.giftGrade];
  gd.upGiftCode(product);
  return product;
}
