/** The odds that the hero draw really has once its promises are counted in, as its catalogue shows them. */
import { defines } from '../../src/configs';
import { roleGachaInfo } from '../heroes/heroes';

/** The draw that would be the `every`-th without a tier of `resetBy` brings `tier` for certain. */
interface Promised {
  every: number;
  tier: number;
  resetBy: number[];
}

const DRAWS = 1800;

/**
 * Percent of each tier over many draws. Follows how likely every state of the counters is from draw to draw; of two
 * promises due at once the first one listed is kept.
 */
export function odds(weights: number[], promises: Promised[]): number[] {
  const whole = weights.reduce((a, b) => a + b, 0);
  const states = promises.reduce((n, p) => n * p.every, 1);
  const drawn = weights.map(() => 0);
  let now = new Float64Array(states);
  now[0] = 1;
  for (let draw = 0; draw < DRAWS; draw++) {
    const next = new Float64Array(states);
    for (let state = 0; state < states; state++) {
      if (!now[state]) continue;
      const counters: number[] = [];
      promises.reduce((rest, p) => (counters.push(rest % p.every), Math.floor(rest / p.every)), state);
      const due = promises.find((p, i) => counters[i] === p.every - 1);
      weights.forEach((weight, tier) => {
        const chance = now[state] * (due ? Number(tier === due.tier) : weight / whole);
        if (!chance) return;
        let to = 0;
        for (let i = promises.length - 1; i >= 0; i--) {
          const p = promises[i];
          const kept = p === due || p.resetBy.includes(tier);
          to = to * p.every + (kept ? 0 : Math.min(counters[i] + 1, p.every - 1));
        }
        next[to] += chance;
        drawn[tier] += chance;
      });
    }
    now = next;
  }
  return inPercent(drawn.map((part) => part / DRAWS));
}

/** With one digit each, and a hundred together: what rounding has lost goes where it shows least. */
export function inPercent(shares: readonly number[]): number[] {
  const tenths = shares.map((ratio) => Math.round(ratio * 1000));
  tenths[tenths.indexOf(Math.max(...tenths))] += 1000 - tenths.reduce((a, b) => a + b, 0);
  return tenths.map((n) => n / 10);
}

/** Weights are those of heroes of quality 1, 2, 3; the other pools are empty. */
export const heroOdds = (): number[] =>
  odds(roleGachaInfo.rows[1].probability, [
    { every: defines.roleGachaMaxReward, tier: 2, resetBy: [2] },
    { every: defines.roleGachaMaxReward2, tier: 1, resetBy: [1, 2] },
  ]);
