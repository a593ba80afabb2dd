/** The real odds of drawing heroes, with guaranteed draws counted in, as the catalogue shows them. */
import { defines } from '../../src/configs';
import { roleGachaInfo } from '../heroes/heroes';

/** The `every`-th draw in a row without a tier of `resetBy` brings `tier` for certain. */
interface Guarantee {
  every: number;
  tier: number;
  resetBy: number[];
}

const DRAWS = 1800;

/**
 * Percent of each tier over many draws. It follows the probability of every state of the counters from draw to draw. When two
 * guarantees are due at once, the first one listed counts.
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

/** Percentages with one decimal that add up to 100: the largest one takes up what rounding has lost. */
export function inPercent(shares: readonly number[]): number[] {
  const tenths = shares.map((ratio) => Math.round(ratio * 1000));
  tenths[tenths.indexOf(Math.max(...tenths))] += 1000 - tenths.reduce((a, b) => a + b, 0);
  return tenths.map((n) => n / 10);
}

/** The first weights are those of heroes of quality 1, 2 and 3; the others have nobody to draw. */
export const heroOdds = (): number[] =>
  oddsWithGuarantees(roleGachaInfo.rows[1].probability, [
    { every: defines.roleGachaMaxReward, tier: 2, resetBy: [2] },
    { every: defines.roleGachaMaxReward2, tier: 1, resetBy: [1, 2] },
  ]);
