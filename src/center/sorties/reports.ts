import { enums, type GameMode } from '../../configs';
import { callResult } from '../../libs/network/http';
import type { CommonGetDt } from '../../libs/payloads';
import type { GD } from '../GD';
import { parseReward } from '../gameTool/rewards';
import type { ReportDetails, RunResult, PendingReport } from '../record';
import { bestScore, SIDE_MODES } from './sideModes';
import { grantRewards, type Payout } from './rewards';

const { gameMode } = enums;

/** Reports that have been sent but not answered yet. */
const inFlight = new WeakSet<PendingReport>();

const openReports = ({ netData }: GD, mode: GameMode): PendingReport[] =>
  netData.sent.filter(({ run }) => run.mode === mode);

/** Whether the result of a duel is still unconfirmed. The next duel can't begin until the service has responded. */
export const hasOpenReport = (gd: GD, mode: GameMode): boolean =>
  openReports(gd, mode).some(({ facts }) => !('isSwept' in facts));

function sendReport(gd: GD, report: PendingReport, isFirstTry: boolean, done: (result: number) => void): void {
  inFlight.add(report);
  SIDE_MODES[report.run.mode]!.service!.report(gd, report, isFirstTry, (result) => {
    inFlight.delete(report);
    // If the player has reset the game in the meantime, the save has a new list.
    const { sent: open } = gd.netData;
    if (result !== callResult.noAnswer && open.includes(report)) open.splice(open.indexOf(report), 1);
    done(result);
  });
}

/**
 * Reports a run or sweep to its service. The report stays in the save until the service responds, so the player can
 * close the game.
 */
export function reportRun(
  gd: GD,
  run: RunResult,
  details: ReportDetails,
  pays: readonly string[],
  done: (result: number) => void,
): void {
  const report: PendingReport = { run, facts: details, pays, at: Math.floor(gd.serverTime) };
  gd.netData.sent.push(report);
  gd.sendNetData();
  sendReport(gd, report, true, done);
}

/**
 * Sends all unanswered reports again, and credits their rewards when the service responds. Rejected reports are also
 * paid, because the service may have accepted them the first time, or the season may have ended since then. `done` is
 * called when no report is left to send, or when the service doesn't respond.
 */
export function resendRunResults(gd: GD, mode: GameMode, done: () => void): void {
  const next = openReports(gd, mode).find((report) => !inFlight.has(report));
  if (!next) return done();
  sendReport(gd, next, false, (result) => {
    if (result === callResult.noAnswer) return done();
    const rewards = next.pays.map(parseReward);
    const { granted } =
      result === callResult.success ? grantRunRewards(gd, next.run, rewards) : grantRewards(gd, rewards);
    gd.emit('autoServerDt');
    gd.gameTool.showRewards(granted);
    resendRunResults(gd, mode, done);
  });
}

/** Credits the rewards of an accepted run and updates the best result. */
export function grantRunRewards(
  gd: GD,
  run: RunResult,
  rewards: readonly CommonGetDt[],
  extrasPerGearBox?: readonly CommonGetDt[],
): Payout & { isBest: boolean } {
  const pay = grantRewards(gd, rewards, extrasPerGearBox);
  const isBest = updateBest(gd, run);
  SIDE_MODES[run.mode]!.onCounted?.(gd, run);
  return { ...pay, isBest };
}

function updateBest(gd: GD, { mode, score }: RunResult): boolean {
  const { bestField } = SIDE_MODES[mode]!;
  if (!bestField || score <= bestScore(gd, mode)) return false;
  Object.assign(gd.netData[bestField[0]], { [bestField[1]]: score });
  // The best result against a boss is valid only for the current round.
  if (mode === gameMode.bossTest) gd.netData.bossTestDt.lastWaveNum = gd.mgr_game.curBossTestWaveNum;
  return true;
}
