import { enums } from '../../configs';
import type { CommonGetDt } from '../../libs/payloads';
import type { GD } from '../GD';
import { parseReward } from '../gameTool/rewards';
import { bestOf, SIDE_MODES, type Run, type SideMode, type Verdict } from './modes';
import { gather, payRewards, type Pay } from './tiers';

const { commonType: kind, gameMode, mapType, topValueType: item } = enums;

/** How a run ended, for whoever shows it. */
export interface RunEnd extends Run, Pay {
  verdict: Verdict;
  /** Further than ever before. */
  isBest: boolean;
  /** All that it has brought, found or paid: of every thing one entry. */
  loot: CommonGetDt[];
}

/** Tokens are the player's as soon as they fall. */
export const isToken = ({ cType, cId }: CommonGetDt): boolean => cType === kind.item && cId === item.partKillReward;

/** All that was found on the way. */
export function found(gd: GD): CommonGetDt[] {
  return Object.entries(gd.mgr_game.goOutItemList_hard).flatMap(([cType, counts]) =>
    Object.entries(counts).map(([cId, cNum]) => ({ cType: Number(cType), cId: Number(cId), cNum })),
  );
}

function keepBest(gd: GD, { best }: SideMode, { mode, score }: Run): boolean {
  if (!best || score <= bestOf(gd, mode)) return false;
  Object.assign(gd.netData[best[0]], { [best[1]]: score });
  // The record of a boss belongs to his round.
  if (mode === gameMode.bossTest) gd.netData.bossTestDt.lastWaveNum = gd.mgr_game.curBossTestWaveNum;
  return true;
}

/**
 * The end of every run but the main line's: measures, pays, records, counts, and lets the record be saved again. `shown`
 * hears what came of it: at once, or when a service has answered. What waits for a service is paid when it is accepted,
 * however late, and never when it isn't; then the try comes back.
 */
export function endRun(gd: GD, isWon: boolean, shown: (end: RunEnd) => void): Run {
  const { mgr_game } = gd;
  const { gameModeType } = mgr_game;
  const mode = SIDE_MODES[gameModeType]!;
  const run: Run = { mode: gameModeType, isWon, level: mgr_game.curLoadMapId, score: mode.score?.(gd) ?? 0 };
  const onTheWay = found(gd);
  const mine = mode.isHeld ? onTheWay.filter(isToken) : onTheWay;
  const held = mode.isHeld && isWon ? onTheWay.filter((one) => !isToken(one)) : [];
  const rewards = [...held, ...mode.pays(gd, run).map(parseReward)];
  const extra = mode.extra?.(gd);

  const settle = (verdict: Verdict): void => {
    let pay: Pay = { named: [], received: [] };
    let isBest = false;
    if (verdict === 'taken' && (run.score || !mode.needsScore)) {
      pay = payRewards(gd, rewards, extra);
      isBest = keepBest(gd, mode, run);
      mode.counts?.(gd, run);
    } else mode.tries?.use(gd, -1);
    gd.sendNetData();
    shown({ ...run, ...pay, verdict, isBest, loot: gather([...mine, ...pay.received]) });
  };
  if (mode.returns) mgr_game[mode.returns] = true;
  if (mode.report) mode.report(gd, run, settle);
  else settle('taken');
  gd.keepResult();
  return run;
}

/** The player has seen it: the streets are cleared, and whatever belonged to the run goes with them. */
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
