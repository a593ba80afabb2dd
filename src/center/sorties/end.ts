import { enums } from '../../configs';
import { callResult } from '../../libs/network/http';
import type { CommonGetDt } from '../../libs/payloads';
import type { GD } from '../GD';
import { parseReward } from '../gameTool/rewards';
import { SIDE_MODES, reportStatusOf, type RunResult, type ReportStatus } from './sideModes';
import { mergeRewards, type Payout } from './rewards';
import { grantRunRewards, reportRun } from './reports';

const { commonType: kind, gameMode, mapType, topValueType: item } = enums;

/** Result of a run, for the result screen. */
export interface RunEnd extends RunResult, Payout {
  reportStatus: ReportStatus;
  /** Whether this is a new best result. */
  isBest: boolean;
  /** All items from the run: loot and rewards. Amounts of the same item are added up. */
  foundAndGranted: CommonGetDt[];
}

/**
 * Whether the item is a paper cutting, which zombies drop during the kill-drop event. Paper cuttings are credited
 * immediately.
 */
export const isPaperCutting = ({ cType, cId }: CommonGetDt): boolean =>
  cType === kind.item && cId === item.partKillReward;

/** All items found during the run. In a cataclysm, these are only the items dropped by zombies. */
export function collectedLoot(gd: GD): CommonGetDt[] {
  return Object.entries(gd.mgr_game.goOutItemList_hard).flatMap(([cType, counts]) =>
    Object.entries(counts).map(([cId, cNum]) => ({ cType: Number(cType), cId: Number(cId), cNum })),
  );
}

/**
 * Ends a run of any side mode: determines the score, credits the rewards, updates the best result and saves. In some
 * modes, the rewards are credited only after a service has accepted the run. If the service rejects the run, the player
 * gets the attempt back. `onSettled` gets the result, either immediately or after the service has responded.
 */
export function endRun(gd: GD, isWon: boolean, onSettled: (end: RunEnd) => void): RunResult {
  const { mgr_game } = gd;
  const { gameModeType } = mgr_game;
  const sideMode = SIDE_MODES[gameModeType]!;
  const run: RunResult = { mode: gameModeType, isWon, level: mgr_game.curLoadMapId, score: sideMode.score?.(gd) ?? 0 };
  const onTheWay = collectedLoot(gd);
  const creditedLoot = sideMode.isLootHeldBack
    ? [...onTheWay.filter(isPaperCutting), ...mgr_game.cataclysmFinds]
    : onTheWay;
  const heldLoot = sideMode.isLootHeldBack && isWon ? onTheWay.filter((one) => !isPaperCutting(one)) : [];
  const rewards = sideMode.rewards(gd, run);
  const extrasPerGearBox = sideMode.extrasPerGearBox?.(gd);

  const finish = (result: number): void => {
    const reportStatus = reportStatusOf(result);
    const isPaid = reportStatus === 'accepted' && (run.score || !sideMode.isScoredInPoints);
    if (!isPaid && reportStatus !== 'noResponse') sideMode.attempts?.use(gd, -1);
    const payout = isPaid
      ? grantRunRewards(gd, run, [...heldLoot, ...rewards.map(parseReward)], extrasPerGearBox)
      : { listedRewards: [], granted: [], isBest: false };
    gd.sendNetData();
    gd.emit('autoServerDt');
    const all = [...creditedLoot, ...payout.granted].map((one) => gd.gameTool.withOpenGoldPack(one));
    onSettled({ ...run, ...payout, reportStatus, foundAndGranted: mergeRewards(all) });
  };
  if (sideMode.reopenArenaFlag) mgr_game[sideMode.reopenArenaFlag] = true;
  if (sideMode.service && (run.score || !sideMode.isScoredInPoints))
    reportRun(gd, run, sideMode.service.reportDetails(gd), rewards, finish);
  else finish(callResult.success);
  gd.resumeSaving();
  return run;
}

/** Returns the player to the camp after the result screen and resets the state of the run. */
export function comeHome(gd: GD): void {
  const { mgr_game } = gd;
  if (mgr_game.gameModeType === gameMode.cataclysm) gd.emit('onShowResLimitNum', false);
  mgr_game.resetGameMode1Num();
  mgr_game.resetGameRankNum();
  mgr_game.resetGoOutItem();
  mgr_game.resetBossRewardItemList();
  mgr_game.resetGameModeTimeNum();
  mgr_game.setCurWeatherType(0);
  mgr_game.setCurResLimit(0, 0);
  mgr_game.resetBossAtkBuffNum();
  mgr_game.resetPvPAtkBuffNum();
  mgr_game.curLoadMapId = 0;
  mgr_game.toTomorrow(false);
  gd.emit('onInitShowMap', { targeMapId: 0, fromId: mapType.outMap });
  mgr_game.resumeGame();
}
