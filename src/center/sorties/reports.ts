import { enums, type GameMode } from '../../configs';
import { callResult } from '../../libs/network/http';
import type { CommonGetDt } from '../../libs/payloads';
import type { GD } from '../GD';
import { parseReward } from '../gameTool/rewards';
import type { RunContext, RunResult, PendingReport } from '../record';
import { bestScore, SIDE_MODES } from './sideModes';
import { grantRewards, type Payout } from './tiers';

const { gameMode } = enums;

/** Told since the game was started: their answers are still on their way. */
const inFlight = new WeakSet<PendingReport>();

const openReports = ({ netData }: GD, mode: GameMode): PendingReport[] =>
  netData.sent.filter(({ run }) => run.mode === mode);

/** Somebody's duel or run is still to be heard of, so that the next one may not begin. */
export const hasOpenReport = (gd: GD, mode: GameMode): boolean =>
  openReports(gd, mode).some(({ facts }) => !('isSwept' in facts));

function sendReport(gd: GD, report: PendingReport, isFirst: boolean, done: (result: number) => void): void {
  inFlight.add(report);
  SIDE_MODES[report.run.mode]!.service!.report(gd, report, isFirst, (result) => {
    inFlight.delete(report);
    // Whoever starts all over has another record.
    const { sent: open } = gd.netData;
    if (result !== callResult.noAnswer && open.includes(report)) open.splice(open.indexOf(report), 1);
    done(result);
  });
}

/**
 * Tells a service of a run, or of a sweep, whose try is taken. Without an answer it stays in the save: the player may
 * close the game now.
 */
export function reportRun(
  gd: GD,
  run: RunResult,
  facts: RunContext,
  pays: readonly string[],
  done: (result: number) => void,
): void {
  const report: PendingReport = { run, facts, pays, at: Math.floor(gd.serverTime) };
  gd.netData.sent.push(report);
  gd.sendNetData();
  sendReport(gd, report, true, done);
}

/**
 * What nobody has answered is told once more, in case it was never heard, and paid. Also when the service refuses: what it
 * has heard of is new to it no more, and a season may be over by now. `done` when nothing more can be settled.
 */
export function settleRuns(gd: GD, mode: GameMode, done: () => void): void {
  const next = openReports(gd, mode).find((report) => !inFlight.has(report));
  if (!next) return done();
  sendReport(gd, next, false, (result) => {
    if (result === callResult.noAnswer) return done();
    const rewards = next.pays.map(parseReward);
    const { granted } =
      result === callResult.success ? grantRunRewards(gd, next.run, rewards) : grantRewards(gd, rewards);
    gd.emit('autoServerDt');
    gd.gameTool.showRewards(granted);
    settleRuns(gd, mode, done);
  });
}

/** A run counts: all that it brings. */
export function grantRunRewards(
  gd: GD,
  run: RunResult,
  rewards: readonly CommonGetDt[],
  extra?: readonly CommonGetDt[],
): Payout & { isBest: boolean } {
  const pay = grantRewards(gd, rewards, extra);
  const isBest = updateBest(gd, run);
  SIDE_MODES[run.mode]!.onCounted?.(gd, run);
  return { ...pay, isBest };
}

function updateBest(gd: GD, { mode, score }: RunResult): boolean {
  const { bestField } = SIDE_MODES[mode]!;
  if (!bestField || score <= bestScore(gd, mode)) return false;
  Object.assign(gd.netData[bestField[0]], { [bestField[1]]: score });
  // The record of a boss belongs to his round.
  if (mode === gameMode.bossTest) gd.netData.bossTestDt.lastWaveNum = gd.mgr_game.curBossTestWaveNum;
  return true;
}
