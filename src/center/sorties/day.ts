import { enums, type TopValueType } from '../../configs';
import type { CommonGetDt } from '../../libs/payloads';
import { countForTasks } from '../actions/result';
import type { GD } from '../GD';
import { parseItem } from '../gameTool/rewards';
import { NO_OPEN_REWARD } from '../offers/claims';
import { collectedLoot, isPaperCutting } from './end';

const { commonType: kind, dayTaskType, sixDayTaskType, task } = enums;

/**
 * How a day ended. `WON`: the player returned through the exit. `LOST`: the player died or gave up. `NIGHT_LOST`: the
 * camp was lost at night.
 */
export const WON = 1;
export const LOST = 2;
export const NIGHT_LOST = 3;
export type DayEnd = typeof WON | typeof LOST | typeof NIGHT_LOST;

/** The screen of the growth funds opens automatically after this day, but only with `isDebug`. */
const FUND_SCREEN_DAY = 14;

export interface DayResult {
  /** Rewards for completing the day. */
  rewards: CommonGetDt[];
  /** Items found during the day. */
  loot: CommonGetDt[];
}

/** Ends a day or a lost night. After a won day, credits the rewards and starts the night or the next day. */
export function endDay(gd: GD, end: DayEnd): DayResult {
  const loot = end === NIGHT_LOST ? [] : lootOf(gd, end === WON);
  const rewards = end === WON ? grantDayRewards(gd) : [];
  gd.resumeSaving();
  return { loot, rewards };
}

/** Loot of the day. Items dropped by bosses are only included if the player has won the day. */
function lootOf(gd: GD, isWon: boolean): CommonGetDt[] {
  const { bossRewardItemList: held } = gd.mgr_game;
  const ownLoot = collectedLoot(gd).map((one) =>
    isWon || one.cType !== kind.item ? one : { ...one, cNum: one.cNum - (held[one.cId] ?? 0) },
  );
  // Paper cuttings are listed first.
  return ownLoot.filter(({ cNum }) => cNum > 0).sort((a, b) => Number(isPaperCutting(b)) - Number(isPaperCutting(a)));
}

function grantDayRewards(gd: GD): CommonGetDt[] {
  const { mgr_game } = gd;
  const { curDay } = mgr_game;
  mgr_game.grantBossRewards();
  if (gd.netData.taskRecord.type === task.stageClear) gd.addTaskRecordNum(curDay);
  countForTasks(gd, { day: dayTaskType.pass, sixDay: sixDayTaskType.pass });
  const rewards = (gd.mgr_table.getT_mapLoadConfig()[curDay]?.dayReward ?? []).map(parseItem);
  for (const { cId, cNum } of rewards) gd.addTopValue(cNum, cId as TopValueType);
  prepareOffers(gd, curDay);
  mgr_game.startNightOrMorning();
  return rewards;
}

/**
 * Marks the offers whose screens open after the next day has begun. Each screen opens only once. The last two open only
 * with `isDebug`.
 */
function prepareOffers(gd: GD, day: number): void {
  const { mgr_game, netData } = gd;
  const { openShouDay, showThreeDayGift, opencharacterday } = gd.ad.disanfang.headInfo;
  if (gd.isHaveFirstGift() === NO_OPEN_REWARD && day >= openShouDay && !netData.isShowFirstGift) {
    mgr_game.isShowFirstGiftUi = true;
  }
  if (!netData.threeDayGiftGet && day >= showThreeDayGift && !netData.isShowThreeDayGift) {
    mgr_game.isShowThreeDayGiftUi = true;
  }
  const { getState, isShow } = netData.selfChooseRoleGift;
  if (!getState && day >= opencharacterday && !isShow) mgr_game.isShowSelfChooseGiftUi = true;
  if (day === FUND_SCREEN_DAY) mgr_game.isShowGrowthFundUi = true;
}
