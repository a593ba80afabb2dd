/** The actual odds of hero draws, including guaranteed draws, as shown in the catalogue. */
import { defines } from '../../src/configs';
import { roleGachaInfo } from '../heroes/heroes';

/** After `every` - 1 draws without a tier of `resetBy`, the next draw is guaranteed to give `tier`. */
interface Guarantee {
  every: number;
  tier: number;
  resetBy: number[];
}

const DRAWS = 1800;

/**
 * Returns the percentage of each tier over many draws. The calculation tracks the probability of every combination of
 * counters from draw to draw. If two guarantees are due at once, the first one in the list applies.
 */
export function oddsWithGuarantees(weights: number[], guarantees: Guarantee[]): number[] {
  const totalWeight = weights.reduce((a, b) => a + b, 0);
  const states = guarantees.reduce((n, p) => n * p.every, 1);
  const drawn = weights.map(() => 0);
  let chances = new Float64Array(states);
  chances[0] = 1;
  for (let draw = 0; draw < DRAWS; draw++) {
    const next = new Float64Array(states);
    for (let state = 0; state < states; state++) {
      if (!chances[state]) continue;
      const counters: number[] = [];
      guarantees.reduce((rest, p) => (counters.push(rest % p.every), Math.floor(rest / p.every)), state);
      const due = guarantees.find((p, i) => counters[i] === p.every - 1);
      weights.forEach((weight, tier) => {
        const chance = chances[state] * (due ? Number(tier === due.tier) : weight / totalWeight);
        if (!chance) return;
        let to = 0;
        for (let i = guarantees.length - 1; i >= 0; i--) {
          const p = guarantees[i];
          const isReset = p === due || p.resetBy.includes(tier);
          to = to * p.every + (isReset ? 0 : Math.min(counters[i] + 1, p.every - 1));
        }
        next[to] += chance;
        drawn[tier] += chance;
      });
    }
    chances = next;
  }
  return inPercent(drawn.map((part) => part / DRAWS));
}

/** Percentages with one decimal that add up to 100. The largest one absorbs the rounding error. */
export function inPercent(shares: readonly number[]): number[] {
  const tenths = shares.map((ratio) => Math.round(ratio * 1000));
  tenths[tenths.indexOf(Math.max(...tenths))] += 1000 - tenths.reduce((a, b) => a + b, 0);
  return tenths.map((n) => n / 10);
}

/** Odds of hero draws. The first three values are for heroes of quality 1, 2 and 3. The others are 0. */
export const heroOdds = (): number[] =>
  oddsWithGuarantees(roleGachaInfo.rows[1].probability, [
    { every: defines.roleGachaMaxReward, tier: 2, resetBy: [2] },
    { every: defines.roleGachaMaxReward2, tier: 1, resetBy: [1, 2] },
  ]);
