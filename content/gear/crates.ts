import { defines } from '../../src/configs';
import { rewardText } from '../economy/items';
import { inPercent } from '../economy/odds';
import type { Check } from '../table';
import { table } from '../table';
import { rewardOfGearRef, gearRefs } from './gear-refs';
import { propsOf } from './props';

/** Tiers from lowest to highest. `otherUp` is the pool for the tutorial's draw and has no weight. */
const TIERS = ['normal', 'well', 'super', 'epic', 'legend', 'myth', 'otherUp'] as const;
type Tier = (typeof TIERS)[number];

export type GachaRow = { probability: number[]; otherUp2?: string[] } & Partial<Record<Tier, string[]>>;

const white = gearRefs(1, 0);
const green = gearRefs(2, 0);
const blue = gearRefs(3, 0);
const purple = gearRefs(4, 0);
const topPurple = gearRefs(4, 1);
const gold = gearRefs(5, 0);

/** Parts for levelling up battle props. */
const parts = (n: number): string => rewardText('propUpLevelItem', n);
const propRewards = (quality: number): string[] => propsOf(quality).map((id) => `16_${id}_1`);

/** The tutorial's draw always gives a knife. The player's second draw from the first crate always gives a gun. */
const FIRST_DRAW = ['w_1'];
const SECOND_DRAW = ['w_12'];

const rows: Record<number, GachaRow> = {
  1: {
    probability: [72, 25, 3],
    normal: white,
    well: green,
    super: blue,
    epic: [],
    legend: [],
    myth: [],
    otherUp: FIRST_DRAW,
    otherUp2: SECOND_DRAW,
  },
  2: {
    probability: [20, 56, 21, 3],
    normal: white,
    well: green,
    super: blue,
    epic: purple,
    legend: [],
    myth: [],
    otherUp: FIRST_DRAW,
  },
  // Crates 3 and 4 need the same key. Crate 3 has the most purple gear, and crate 4 the most gold gear and
  // masterpieces.
  3: {
    probability: [0, 0, 610, 380, 5, 5],
    normal: [],
    well: [],
    super: blue,
    epic: purple,
    legend: topPurple,
    myth: gold,
    otherUp: FIRST_DRAW,
  },
  4: {
    probability: [0, 0, 720, 210, 35, 35],
    normal: [],
    well: [],
    super: blue,
    epic: purple,
    legend: topPurple,
    myth: gold,
    otherUp: FIRST_DRAW,
  },
  5: {
    probability: [80, 0, 0, 0, 18, 2],
    epic: [...propRewards(1), parts(20), parts(30), parts(50)],
    legend: propRewards(2),
    myth: propRewards(3),
    normal: [],
  },
  6: {
    probability: [60, 0, 0, 0, 33, 7],
    epic: [...propRewards(1), parts(80), parts(120)],
    legend: propRewards(2),
    myth: propRewards(3),
    normal: [],
  },
};

/**
 * The guarantee of each crate. If `gachaMaxReward` - 1 draws in a row give no tier of `resets`, the next draw gives
 * `tier`.
 */
const GUARANTEES: Record<number, { tier: number; resets: number[] }> = {
  1: { tier: 1, resets: [1] },
  2: { tier: 2, resets: [2] },
  3: { tier: 3, resets: [3, 4, 5] },
  4: { tier: 3, resets: [3, 5] },
};
/** The fourth crate has a second guarantee. */
const LONG_GUARANTEE = { crate: 4, draws: defines.gachaPerfectMaxReward, tier: 4 };

/** Odds of the first six tiers in percent, including guaranteed draws, as shown in the catalogue. */
export function crateOdds(crate: number): number[] {
  const weights = Array.from({ length: 6 }, (_, i) => rows[crate].probability[i] ?? 0);
  const total = weights.reduce((a, b) => a + b, 0);
  const odds = weights.map((w) => w / total);
  const force = (tier: number, ratio: number): void =>
    odds.forEach((o, i) => (odds[i] = o * (1 - ratio) + (i === tier ? ratio : 0)));
  const { tier, resets } = GUARANTEES[crate];
  const draws = defines.gachaMaxReward[crate - 1];
  const resetChance = resets.reduce((sum, t) => sum + odds[t], 0);
  // The counter restarts after a tier of `resets`, or after the guaranteed draw.
  force(tier, ((1 - resetChance) ** (draws - 1) * resetChance) / (1 - (1 - resetChance) ** draws));
  if (crate === LONG_GUARANTEE.crate) {
    const l = odds[LONG_GUARANTEE.tier];
    force(LONG_GUARANTEE.tier, ((1 - l) ** (LONG_GUARANTEE.draws - 1) * l) / (1 - (1 - l) ** LONG_GUARANTEE.draws));
  }
  return inPercent(odds);
}

/**
 * Pools that mustn't be empty, even if their weight is 0. Guarantees, random boxes and the tutorial also draw from
 * them.
 */
const NEEDED_POOLS: Record<number, Tier[]> = {
  1: ['normal', 'well', 'otherUp'],
  2: ['super', 'otherUp'],
  3: ['epic', 'otherUp'],
  4: ['super', 'epic', 'legend', 'otherUp'],
  5: ['epic'],
  6: ['myth'],
};

export const gachaInfo = table<GachaRow>('gameCfg_gachaInfo', rows, (row, check: Check, crate) => {
  const needed = new Set(NEEDED_POOLS[crate]);
  row.probability.forEach((weight, i) => {
    check.assert(Number.isInteger(weight), 'weights must be integers');
    // In prop draws, the first four tiers share a pool.
    if (weight) needed.add(crate > 4 && i < 4 ? 'epic' : TIERS[i]);
  });
  for (const tier of needed) check.assert((row[tier] ?? []).length > 0, `pool ${tier} is empty`);
  for (const drawn of [...TIERS.flatMap((t) => row[t] ?? []), ...(row.otherUp2 ?? [])]) {
    check.reward(crate > 4 ? drawn : rewardOfGearRef(drawn));
  }
});
