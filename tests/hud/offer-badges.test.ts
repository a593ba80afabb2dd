/*
 * Compares the red dots that the game shows for its offers with a second calculation, over 1000
 * random saves. One game object is reused for all of them: randomizeSave overwrites the parts of
 * the save that matter for the badges, the game refreshes its flags, and expectedBadges works out
 * from the same save what they should be. The order matters, because the flags in mgr_game are
 * read only after the refresh. At the end, the test makes sure that the random saves have produced
 * both states of each badge.
 */
import { expect, it } from 'vitest';
import { randomGenerator } from '../../content/world/random';
import type { GD } from '../../src/center/GD';
import { defines } from '../../src/configs';
import { FakeDevice } from '../center/fakeDevice';
import { loadTables } from '../center/tables';

const SAVES = 1000;
const DAY = 86_400_000;
const STEPS = Array.from({ length: 20 }, (_, i) => i + 1);
/**
 * Each row describes a track of a fund: the field that stores whether it was bought, the field for claimed rewards, and
 * the game day of milestone i.
 */
const FUNDS = [
  ['normalGrowthFund', 'normalGrowthLevel', (i: number) => 5 * i],
  ['highGrowthFund', 'highGrowthLevel', (i: number) => 5 * i],
  ['normalGrowthFund2', 'normalGrowthLevel2', (i: number) => 100 + 5 * i],
  ['highGrowthFund2', 'highGrowthLevel2', (i: number) => 100 + 5 * i],
  ['normalGrowthFund3', 'normalGrowthLevel3', (i: number) => 200 + 12 * i],
  ['highGrowthFund3', 'highGrowthLevel3', (i: number) => 200 + 12 * i],
] as const;

function randomizeSave(gd: GD, random: () => number): void {
  const { netData, mgr_game } = gd;
  const randomBoolean = (chance = 0.5): boolean => random() < chance;
  const randomUpTo = (n: number): number => Math.floor(random() * (n + 1));
  // Half of the saves stay within days 1 to 41, the others spread over days 1 to 451. This covers
  // the day limits 25, 61 and 101 and the last milestone, day 200 + 12 * 20 = 440.
  netData.surviveDay = 1 + randomUpTo(randomBoolean() ? 40 : 450);
  mgr_game.updateDay();
  for (const card of gd.monthCards()) Object.assign(card, { getState: randomBoolean(), isGet: randomBoolean() });
  for (const { status, reward } of Object.values(netData.passCheckInfo!.passList)) {
    // Status 2 is the one that expectedBadges counts as claimable. It is rare, because a single
    // such cell among all rows lights the badge, and the badge must also be dark in some saves.
    for (const cell of Object.values(reward)) cell.status = status ? (randomBoolean(0.01) ? 2 : 3) : 0;
  }
  netData.firsGiftGet = randomUpTo(7);
  netData.firsGiftReward = randomBoolean() ? netData.firsGiftGet : randomUpTo(netData.firsGiftGet);
  netData.isFirstGiftRedTime = gd.serverTime - randomUpTo(1) * DAY;
  // One reason for a badge needs all six tracks to be claimed. Independent draws would give that
  // in only 0.7 ** 6, or about 12% of the saves, so a fifth of the saves force it.
  const areAllClaimed = randomBoolean(0.2);
  for (const [bought, claimed, at] of FUNDS) {
    netData.isGrowthFundBuy[bought] = areAllClaimed || randomBoolean(0.3);
    const isDone = areAllClaimed || randomBoolean(0.7);
    netData.growthGetTarget[claimed] = isDone ? STEPS.map(at) : [];
  }
  netData.isSpecialFundBuy = { normal: randomBoolean(0.3), high: false, isShow: randomBoolean() };
  netData.specialFundGetTarget.normal = randomBoolean() ? STEPS.map((i) => 50 * i) : [];
  // At most 120 reaches the milestones 50 and 100, but none of the later ones up to 1000.
  netData.specialFundOil = randomUpTo(120);
  netData.growthHighRed = randomBoolean(0.8);
  netData.isShowWeaponSlugRedPoint = [randomBoolean(), randomBoolean()];
  netData.threeDayGift.canGetNum = [0, 0, 0].map(() => (randomBoolean(0.2) ? 1 : 0));
  Object.assign(netData.snakeGiftInfo, {
    getNum: randomUpTo(25),
    buyGiftIdList: [0, 1, 2, 3, 4, 5, 6, 7, 8].filter((row) => !row || randomBoolean()),
  });
  const deal = netData.dailyDealInfo;
  deal.isBuyAll = randomBoolean(0.3);
  deal.buyGiftList = [1, 2, 3].filter(() => randomBoolean(0.4));
  deal.getOverReward = [0, 1, 2, 3].filter(() => randomBoolean(0.7));
}

/** Calculates from the save which badges should be visible, independently of the game's code. */
function expectedBadges(gd: GD): Record<string, boolean> {
  const { netData, mgr_game } = gd;
  const { curDay } = mgr_game;
  const [week, month, ever] = gd.monthCards().map(({ getState, isGet }) => getState && !isGet);
  const { firsGiftGet, firsGiftReward, isFirstGiftRedTime } = netData;
  const wasSeen = gd.mgr_tool.isToday(isFirstGiftRedTime, gd.serverTime);
  // The claimed list holds days, not milestone numbers. For normalGrowthFund2 on day 112, the days
  // 105 and 110 are due and 115 isn't, so a bought track with an empty list has a reward.
  const hasFundReward = FUNDS.some(
    ([bought, claimed, at]) =>
      netData.isGrowthFundBuy[bought] &&
      STEPS.some((i) => at(i) <= curDay && !netData.growthGetTarget[claimed].includes(at(i))),
  );
  const hasSpecialFundReward = STEPS.some(
    (i) =>
      netData.isSpecialFundBuy.normal &&
      50 * i <= netData.specialFundOil &&
      !netData.specialFundGetTarget.normal.includes(50 * i),
  );
  const areAllClaimed = FUNDS.every(([, claimed]) => netData.growthGetTarget[claimed].length >= 20);
  const isNew = (!netData.growthHighRed && curDay >= 101) || (areAllClaimed && !netData.isSpecialFundBuy.isShow);
  const [gear, chips] = netData.isShowWeaponSlugRedPoint;
  // An index past the end of the list gives undefined, which keeps the badge dark.
  const step = mgr_game.snakeReward[netData.snakeGiftInfo.getNum];
  const { isBuyAll, buyGiftList, getOverReward } = netData.dailyDealInfo;
  // Card 0 is open without a purchase. With buyGiftList [2] and getOverReward [0], card 2 is still
  // unclaimed, so the badge is lit.
  const open = isBuyAll ? [0, 1, 2, 3] : [0, ...buyGiftList];
  // The keys repeat the field names of mgr_game letter for letter, because the test reads the
  // shown values with them.
  return {
    isweekCardRed: week,
    isMonthCardRed: month,
    isEntrnalCardRed: ever,
    isCanGetPassCheckReward: Object.values(netData.passCheckInfo!.passList).some(({ reward }) =>
      Object.values(reward).some(({ status }) => status === 2),
    ),
    isFirstGiftRed: firsGiftGet > firsGiftReward || (firsGiftGet < defines.firstGiftIDList.length && !wasSeen),
    isCanGetGrowtnFund: hasFundReward || hasSpecialFundReward || isNew,
    isCanShowWeaponSlugGift: (curDay >= 25 && !gear) || (curDay >= 61 && !chips),
    isShowThreeDayRed: netData.threeDayGift.canGetNum.some((n) => n > 0),
    isShowSnakeGiftRed: !!step && (!step.price || netData.snakeGiftInfo.buyGiftIdList.includes(step.id)),
    isShowDailyDealGiftRed: open.some((card) => !getOverReward.includes(card)),
  };
}

it('an offer has a red dot if and only if it is new or has something to claim', () => {
  const gd = loadTables(new FakeDevice().hubBeforeInit());
  gd.showShopProducts();
  gd.mgr_game.initSnakeReward();
  gd.upDatePassCheck();
  gd.activationPassCheck(2);
  const random = randomGenerator(5);
  const seen = new Map<string, Set<boolean>>();
  for (let save = 0; save < SAVES; save++) {
    randomizeSave(gd, random);
    gd.updateOfferBadges();
    gd.isTodayFirstGiftRedTime();
    gd.isCanGetPassCheck();
    const due = expectedBadges(gd);
    const shown = Object.fromEntries(Object.keys(due).map((dot) => [dot, gd.mgr_game[dot as 'isFirstGiftRed']]));
    // The number of the save is compared too, just so that a failure tells which save caused it.
    expect([save, shown]).toEqual([save, due]);
    for (const [dot, isLit] of Object.entries(due)) seen.set(dot, (seen.get(dot) ?? new Set()).add(isLit));
  }
  // Each badge must have been both visible and hidden.
  expect([...seen].filter(([, ways]) => ways.size < 2)).toEqual([]);
});
