/** The stats of gear by level, and the prices of its levels. Both follow the curve. */
import { heroAttack, heroDefence, plannedGold, heroHealth, QUALITY_DAY } from '../curve';
import { table } from '../table';

const QUALITIES = [1, 2, 3, 4, 5, 6, 7] as const;

/** Highest level of a piece, by quality. */
export const MAX_LEVEL = [0, 10, 20, 30, 40, 55, 70, 85] as const;

/**
 * Every level of a piece corresponds to a hero's attack on a certain day. At level 1, each quality is only 1.5 times as
 * strong as the previous one, so that a lucky early draw isn't too strong. For the last level, it is the day from which
 * players usually wear the next quality.
 */
const attackWhenNew = (quality: number): number => heroAttack(1) * 1.5 ** (quality - 1);
const attackAtTopLevel = (quality: number): number => heroAttack(QUALITY_DAY[quality + 1]);
const attackAt = (quality: number, level: number): number =>
  attackWhenNew(quality) +
  ((attackAtTopLevel(quality) - attackWhenNew(quality)) * (level - 1)) / (MAX_LEVEL[quality] - 1);

/** The day on which a baseline player has this attack. */
const dayOf = (a: number): number => 1 + 6 * ((a / heroAttack(1)) ** 0.8 - 1);

const STAT_FROM_ATTACK = {
  attack: (a: number): number => a,
  life: (a: number): number => heroHealth(dayOf(a)),
  defence: (a: number): number => heroDefence(dayOf(a)),
};

type CurveValue = keyof typeof STAT_FROM_ATTACK;

/**
 * The table's growth columns, with the fraction of a hero's stat that each adds. A piece combines several columns to
 * reach its share, starting with the largest.
 */
const GROWTH_COLUMNS = {
  atk: { of: 'attack', heroShares: { atk_z: 0.7, atk: 0.35, atk_zs: 0.175, atk_s: 0.0875 } },
  mAtk: { of: 'attack', heroShares: { mAtk: 0.03, mAtk_s: 0.01 } },
  lrAtk: { of: 'attack', heroShares: { lrAtk: 0.03, lrAtk_s: 0.01 } },
  hp: { of: 'life', heroShares: { hp_zs: 0.3, hp_z: 0.1, hp: 0.03, hp_s: 0.01 } },
  def: { of: 'defence', heroShares: { def: 0.2, def_s: 0.04 } },
} as const satisfies Record<string, { of: CurveValue; heroShares: Record<string, number> }>;

export type CurveStat = keyof typeof GROWTH_COLUMNS;

/**
 * Returns the growth keys that add up to `share` of a hero's stat, and the initial value of the piece. If `knownKeys`
 * is given, only these keys are used.
 */
export function growthColumns(
  stat: CurveStat,
  share: number,
  quality: number,
  knownKeys?: readonly string[],
): { keys: string[]; value: number } {
  const { of, heroShares } = GROWTH_COLUMNS[stat];
  const list = Object.entries(heroShares)
    .filter(([key]) => !knownKeys || knownKeys.includes(key))
    .sort((a, b) => b[1] - a[1]);
  const min = list[list.length - 1][1];
  const keys: string[] = [];
  let left = share;
  for (const [key, weight] of list) {
    while (left >= weight - min / 2) {
      keys.push(key);
      left -= weight;
    }
  }
  return { keys, value: Math.max(1, Math.round((share - left) * STAT_FROM_ATTACK[of](attackWhenNew(quality)))) };
}

/** Growth per level of the stats that don't follow the curve. */
const FIXED_GROWTH = {
  crit: 0.05,
  critDamage: 0.004,
  dodge: 0.05,
  moveSpeed: 0.002,
  atkRange: 1,
  workBuff: 1,
  subCost: 0,
};

export type EquipLevelRow = { maxLevel: number } & Record<string, number>;

const round = (n: number, digits = 2): number => Number(n.toFixed(digits));

export const equipLevelInfo = table<EquipLevelRow>(
  'gameCfg_equipLevelInfo',
  Object.fromEntries(
    QUALITIES.map((q) => {
      const perLevel = (of: CurveValue): number =>
        (STAT_FROM_ATTACK[of](attackAtTopLevel(q)) - STAT_FROM_ATTACK[of](attackWhenNew(q))) / (MAX_LEVEL[q] - 1);
      const grown = Object.values(GROWTH_COLUMNS).flatMap(({ of, heroShares }) =>
        Object.entries(heroShares).map(([key, share]) => [key, round(share * perLevel(of))] as const),
      );
      return [
        q,
        {
          maxLevel: MAX_LEVEL[q],
          ...FIXED_GROWTH,
          mAtk_z: 0,
          mAtk_zs: 0,
          lrAtk_z: 0,
          lrAtk_zs: 0,
          ...Object.fromEntries(grown),
        },
      ];
    }),
  ),
  (row, check, quality) => {
    check.assert(row.maxLevel >= 1 && row.maxLevel <= 99, 'the maximum level must be from 1 to 99');
    check.assert(
      quality === 1 || row.maxLevel >= MAX_LEVEL[quality - 1],
      'the maximum level must not be lower than for the previous quality',
    );
  },
);

/**
 * The fraction of a baseline player's gold that is spent on one piece of gear, by quality. It drops at purple, because
 * heroes become expensive by then. It also drops slightly with each further quality, so that gold always has more
 * effect on a better piece.
 */
const GOLD_PART_PER_PIECE = [0, 0.1, 0.1, 0.1, 0.06, 0.05, 0.04, 0.034];
export const goldPartPerPiece = (quality: number): number => GOLD_PART_PER_PIECE[quality];
/**
 * Gold per unit of material in the price of a level. Merging refunds both, and the refund must be enough to level up
 * the merged piece.
 */
const goldPerMaterial = (quality: number): number => (quality < 4 ? 180 : 150);

/** The total gold that the curve plans up to a day. This is the integral of `plannedGold`. */
const totalGold = (day: number): number => (plannedGold(day) * 4 * (1 + day / 4)) / 2.15;

/**
 * Two days of the curve on which level prices change. From the first one on, levels cost half the gold, because heroes
 * need it more. Between the two days, they also cost twice the material. Players would otherwise have too much of it,
 * because gold gear is at its last levels and red gear isn't available yet.
 */
const LATE_LEVELS = [200, 280] as const;

/**
 * The price of a level depends on the attack that it adds. Merging refunds all levels, so it never makes a player
 * weaker.
 */
function levelPrice(quality: number, level: number): [gold: number, material: number] {
  const price =
    goldPartPerPiece(quality) *
    (totalGold(dayOf(attackAt(quality, level + 1))) - totalGold(dayOf(attackAt(quality, level))));
  const day = dayOf(attackAt(quality, level));
  const [late, later] = LATE_LEVELS;
  const gold = day < late ? price : price / 2;
  const material = (price / goldPerMaterial(quality)) * (day < late || day >= later ? 1 : 2);
  const unit = 10 ** Math.max(1, Math.floor(Math.log10(gold)) - 1);
  return [Math.max(unit, Math.round(gold / unit) * unit), Math.max(1, Math.round(material))];
}

export interface EquipLevelUpCostRow {
  /** Ids of the items that make up the price, indexed by quality - 1. */
  costItem: [gold: 4, material: 2][];
  costNum: [gold: number, material: number][];
}

export const equipLevelUpCostInfo = table<EquipLevelUpCostRow>(
  'gameCfg_equipLevelUpCostInfo',
  Object.fromEntries(
    Array.from({ length: Math.max(...MAX_LEVEL) - 1 }, (_, i) => [
      i + 1,
      { costItem: QUALITIES.map(() => [4, 2]), costNum: QUALITIES.map((q) => levelPrice(q, i + 1)) },
    ]),
  ),
  (row, check) => {
    check.length(row.costItem, QUALITIES.length, 'costItem');
    check.length(row.costNum, QUALITIES.length, 'costNum');
    check.assert(
      row.costNum.flat().every((n) => Number.isInteger(n) && n > 0),
      'prices must be integers above 0',
    );
  },
);
