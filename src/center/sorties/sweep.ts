import { enums, type GameMode } from '../../configs';
import { refuse } from '../actions/outcome';
import type { GD } from '../GD';
import { parseReward } from '../gameTool/rewards';
import { charge, shortage, type Shortage } from './cost';
import { SIDE_MODES } from './modes';
import { payRewards, type Pay } from './tiers';

const { tipStr } = enums;

/** Pays for a run without playing it, as a run pays that has come as far. No record changes, and nobody leaves the camp. */
export function sweep(gd: GD, which: GameMode): ({ ok: true } & Pay) | Shortage {
  const mode = SIDE_MODES[which]!;
  const { locked, score, cost, noTries } = mode.sweep!;
  const why = locked?.(gd);
  if (why) return refuse(why);
  if (mode.tries && !mode.tries.left(gd)) return refuse(noTries);
  const rewards = mode.pays(gd, { mode: which, isWon: true, level: 0, score: score(gd) });
  if (!rewards.length) return refuse(tipStr.curWaveTooMin);
  const missing = shortage(gd, cost);
  if (missing) return missing;
  charge(gd, cost);
  mode.tries?.use(gd, 1);
  mode.tasks?.(gd);
  return { ok: true, ...payRewards(gd, rewards.map(parseReward)) };
}
