import { expect, it } from 'vitest';
import { randomNumbers } from '../../content/world/random';
import type { GD } from '../../src/center/GD';
import { defines } from '../../src/configs';
import { FakeDevice } from '../center/fakeDevice';
import { loadTables } from '../center/tables';

const SAVES = 1000;
const DAY = 86_400_000;
const STEPS = Array.from({ length: 20 }, (_, i) => i + 1);
/** Milestones by fund, as players read them; the last one counts how often oil was spent. */
const FUNDS = [
  ['normalGrowthFund', 'normalGrowthLevel', (i: number) => 5 * i],
  ['highGrowthFund', 'highGrowthLevel', (i: number) => 5 * i],
  ['normalGrowthFund2', 'normalGrowthLevel2', (i: number) => 100 + 5 * i],
  ['highGrowthFund2', 'highGrowthLevel2', (i: number) => 100 + 5 * i],
  ['normalGrowthFund3', 'normalGrowthLevel3', (i: number) => 200 + 12 * i],
  ['highGrowthFund3', 'highGrowthLevel3', (i: number) => 200 + 12 * i],
] as const;

function shuffle(gd: GD, roll: () => number): void {
  const { netData, mgr_game } = gd;
  const some = (chance = 0.5): boolean => roll() < chance;
  const upTo = (n: number): number => Math.floor(roll() * (n + 1));
  netData.surviveDay = 1 + upTo(some() ? 40 : 450);
  mgr_game.updateDay();
  for (const card of gd.monthCards()) Object.assign(card, { getState: some(), isGet: some() });
  for (const { status, reward } of Object.values(netData.passCheckInfo!.passList)) {
    for (const cell of Object.values(reward)) cell.status = status ? (some(0.01) ? 2 : 3) : 0;
  }
  netData.firsGiftGet = upTo(7);
  netData.firsGiftReward = some() ? netData.firsGiftGet : upTo(netData.firsGiftGet);
  netData.isFirstGiftRedTime = gd.serverTime - upTo(1) * DAY;
  const areAllClaimed = some(0.2);
  for (const [bought, claimed, at] of FUNDS) {
    netData.isGrowthFundBuy[bought] = areAllClaimed || some(0.3);
    const isDone = areAllClaimed || some(0.7);
    netData.growthGetTarget[claimed] = isDone ? STEPS.map(at) : [];
  }
  netData.isSpecialFundBuy = { normal: some(0.3), high: false, isShow: some() };
  netData.specialFundGetTarget.normal = some() ? STEPS.map((i) => 50 * i) : [];
  netData.specialFundOil = upTo(120);
  netData.growthHighRed = some(0.8);
  netData.isShowWeaponSlugRedPoint = [some(), some()];
  netData.threeDayGift.canGetNum = [0, 0, 0].map(() => (some(0.2) ? 1 : 0));
  Object.assign(netData.snakeGiftInfo, {
    getNum: upTo(25),
    buyGiftIdList: [0, 1, 2, 3, 4, 5, 6, 7, 8].filter((row) => !row || some()),
  });
  const deal = netData.dailyDealInfo;
  deal.isBuyAll = some(0.3);
  deal.buyGiftList = [1, 2, 3].filter(() => some(0.4));
  deal.getOverReward = [0, 1, 2, 3].filter(() => some(0.7));
}

/** What waits for the player, as he would count it himself. */
function waiting(gd: GD): Record<string, boolean> {
  const { netData, mgr_game } = gd;
  const { curDay } = mgr_game;
  const [week, month, ever] = gd.monthCards().map(({ getState, isGet }) => getState && !isGet);
  const { firsGiftGet, firsGiftReward, isFirstGiftRedTime } = netData;
  const wasSeen = gd.mgr_tool.isToday(isFirstGiftRedTime, gd.serverTime);
  const parts = FUNDS.some(
    ([bought, claimed, at]) =>
      netData.isGrowthFundBuy[bought] &&
      STEPS.some((i) => at(i) <= curDay && !netData.growthGetTarget[claimed].includes(at(i))),
  );
  const special = STEPS.some(
    (i) =>
      netData.isSpecialFundBuy.normal &&
      50 * i <= netData.specialFundOil &&
      !netData.specialFundGetTarget.normal.includes(50 * i),
  );
  const areAllClaimed = FUNDS.every(([, claimed]) => netData.growthGetTarget[claimed].length >= 20);
  const isNew = (!netData.growthHighRed && curDay >= 101) || (areAllClaimed && !netData.isSpecialFundBuy.isShow);
  const [gear, chips] = netData.isShowWeaponSlugRedPoint;
  const step = mgr_game.snakeReward[netData.snakeGiftInfo.getNum];
  const { isBuyAll, buyGiftList, getOverReward } = netData.dailyDealInfo;
  const open = isBuyAll ? [0, 1, 2, 3] : [0, ...buyGiftList];
  return {
    isweekCardRed: week,
    isMonthCardRed: month,
    isEntrnalCardRed: ever,
    isCanGetPassCheckReward: Object.values(netData.passCheckInfo!.passList).some(({ reward }) =>
      Object.values(reward).some(({ status }) => status === 2),
    ),
    isFirstGiftRed: firsGiftGet > firsGiftReward || (firsGiftGet < defines.firstGiftIDList.length && !wasSeen),
    isCanGetGrowtnFund: parts || special || isNew,
    isCanShowWeaponSlugGift: (curDay >= 25 && !gear) || (curDay >= 61 && !chips),
    isShowThreeDayRed: netData.threeDayGift.canGetNum.some((n) => n > 0),
    isShowSnakeGiftRed: !!step && (!step.price || netData.snakeGiftInfo.buyGiftIdList.includes(step.id)),
    isShowDailyDealGiftRed: open.some((card) => !getOverReward.includes(card)),
  };
}

it('a dot is lit when something of an offer waits, and only then', () => {
  const gd = loadTables(new FakeDevice().open());
  gd.showShopProducts();
  gd.mgr_game.initSnakeReward();
  gd.upDatePassCheck();
  gd.activationPassCheck(2);
  const roll = randomNumbers(5);
  const seen = new Map<string, Set<boolean>>();
  for (let save = 0; save < SAVES; save++) {
    shuffle(gd, roll);
    gd.updateOfferBadges();
    gd.isTodayFirstGiftRedTime();
    gd.isCanGetPassCheck();
    const due = waiting(gd);
    const shown = Object.fromEntries(Object.keys(due).map((dot) => [dot, gd.mgr_game[dot as 'isFirstGiftRed']]));
    expect([save, shown]).toEqual([save, due]);
    for (const [dot, isLit] of Object.entries(due)) seen.set(dot, (seen.get(dot) ?? new Set()).add(isLit));
  }
  // Each was seen both ways.
  expect([...seen].filter(([, ways]) => ways.size < 2)).toEqual([]);
});
