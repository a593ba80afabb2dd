import { enums, type GameMode } from '../../configs';
import { refuse } from '../actions/outcome';
import type { GD } from '../GD';
import { parseReward } from '../gameTool/rewards';
import { charge, shortage, type Shortage } from './cost';
import { SIDE_MODES } from './modes';
import { payRewards, type Pay } from './tiers';

const { tipStr } = enums;

const rewardsOf = (gd: GD, which: GameMode): readonly string[] => {
  const { pays, sweep: quick } = SIDE_MODES[which]!;
  return quick ? pays(gd, { mode: which, isWon: true, level: 0, score: quick.score(gd) }) : [];
};

/** He has come far enough for it, whatever it costs. */
export const canSweep = (gd: GD, which: GameMode): boolean =>
  !SIDE_MODES[which]!.sweep?.locked?.(gd) && rewardsOf(gd, which).length > 0;

/** Pays for a run without playing it, as a run pays that has come as far. No record changes, and nobody leaves the camp. */
export function sweep(gd: GD, which: GameMode): ({ ok: true } & Pay) | Shortage {
  const mode = SIDE_MODES[which]!;
  const { locked, cost, noTries } = mode.sweep!;
  const why = locked?.(gd);
  if (why) return refuse(why);
  if (mode.tries && !mode.tries.left(gd)) return refuse(noTries);
  const rewards = rewardsOf(gd, which);
  if (!rewards.length) return refuse(tipStr.curWaveTooMin);
  const missing = shortage(gd, cost);
  if (missing) return missing;
  charge(gd, cost);
  mode.tries?.use(gd, 1);
  mode.tasks?.(gd);
  return { ok: true, ...payRewards(gd, rewards.map(parseReward)) };
}
