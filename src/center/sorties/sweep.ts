import { enums, type GameMode } from '../../configs';
import { failure } from '../actions/result';
import { callResult } from '../../libs/network/http';
import type { GD } from '../GD';
import { parseReward } from '../gameTool/rewards';
import { spendCost, whyNotAffordable, type RunRefusal } from './cost';
import { SIDE_MODES, reportStatusOf, type RunResult, type ReportStatus } from './sideModes';
import { grantRewards, type Payout } from './rewards';
import { reportRun } from './reports';

const { tipStr } = enums;

export interface SweepResult extends Payout {
  reportStatus: ReportStatus;
}

function runOf(gd: GD, mode: GameMode, level: number): { run: RunResult; rewards: readonly string[] } {
  const { rewards, sweep: sweepRules } = SIDE_MODES[mode]!;
  const run: RunResult = { mode, isWon: true, level, score: sweepRules?.score?.(gd) ?? 0 };
  return { run, rewards: sweepRules ? (sweepRules.rewards ?? rewards)(gd, run) : [] };
}

/**
 * Whether the player has unlocked sweeping and would get rewards for it. Ignores the price and the remaining attempts.
 */
export const canSweep = (gd: GD, mode: GameMode): boolean =>
  !SIDE_MODES[mode]!.sweep?.whyLocked?.(gd) && runOf(gd, mode, 0).rewards.length > 0;

/**
 * Sweeps a mode: the player gets the rewards of a run without playing it. The player's best result doesn't change. The
 * attempt is used immediately, and given back if the service rejects the sweep. `done` gets the rewards, either
 * immediately or after a service has responded.
 */
export function sweep(
  gd: GD,
  mode: GameMode,
  done: (swept: SweepResult) => void = () => {},
  level = 0,
): { ok: true } | RunRefusal {
  const sideMode = SIDE_MODES[mode]!;
  const {
    whyLocked,
    cost,
    noAttemptsTip,
    attempts = sideMode.attempts,
    countRunForTasks = sideMode.countRunForTasks,
  } = sideMode.sweep!;
  const why = whyLocked?.(gd);
  if (why) return failure(why);
  if (attempts && !attempts.left(gd)) return failure(noAttemptsTip);
  const { run, rewards } = runOf(gd, mode, level);
  if (!rewards.length && !sideMode.service) return failure(tipStr.curWaveTooMin);
  const missing = whyNotAffordable(gd, cost);
  if (missing) return missing;
  spendCost(gd, cost);
  attempts?.use(gd, 1);
  const finish = (result: number): void => {
    const reportStatus = reportStatusOf(result);
    if (reportStatus === 'rejected') attempts?.use(gd, -1);
    if (reportStatus === 'accepted') countRunForTasks?.(gd);
    const payout =
      reportStatus === 'accepted' ? grantRewards(gd, rewards.map(parseReward)) : { listedRewards: [], granted: [] };
    done({ reportStatus, ...payout });
  };
  if (sideMode.service) reportRun(gd, run, sideMode.service.reportDetails(gd), rewards, finish);
  else finish(callResult.success);
  return { ok: true };
}
