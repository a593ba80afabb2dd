/** Stats of gear by level, and the prices of its levels. Both follow the curve. */
import { heroAttack, heroDefence, plannedGold, heroHealth, QUALITY_DAY } from '../curve';
import { table } from '../table';

const QUALITIES = [1, 2, 3, 4, 5, 6, 7] as const;

/** Highest level of a piece, by quality. */
export const MAX_LEVEL = [0, 10, 20, 30, 40, 55, 70, 85] as const;

/**
 * Each level of a piece stands for a hero's attack on some day. A new piece is only half as good again with every quality, so
 * that an early lucky draw isn't too strong; at its last level it fits the day on which the next quality takes over.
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
 * The growth columns of the table, each with the share of the hero's value that it adds. A piece uses several columns that add up
 * to its share, like paying with coins, the largest first.
 */
const GROWTH_COLUMNS = {
  atk: { of: 'attack', heroShares: { atk_z: 0.7, atk: 0.35, atk_zs: 0.175, atk_s: 0.0875 } },
  mAtk: { of: 'attack', heroShares: { mAtk: 0.03, mAtk_s: 0.01 } },
  lrAtk: { of: 'attack', heroShares: { lrAtk: 0.03, lrAtk_s: 0.01 } },
  hp: { of: 'life', heroShares: { hp_zs: 0.3, hp_z: 0.1, hp: 0.03, hp_s: 0.01 } },
  def: { of: 'defence', heroShares: { def: 0.2, def_s: 0.04 } },
} as const satisfies Record<string, { of: CurveValue; heroShares: Record<string, number> }>;

export type CurveStat = keyof typeof GROWTH_COLUMNS;

/** The growth keys for this share of the hero's value, out of those that the table knows, and the value of a fresh piece. */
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
    check.assert(row.maxLevel >= 1 && row.maxLevel <= 99, 'a level cap lies between 1 and 99');
    check.assert(quality === 1 || row.maxLevel >= MAX_LEVEL[quality - 1], 'a better piece may not have a lower cap');
  },
);

/**
 * Part of a baseline player's gold that goes into one piece of gear, by quality: less from purple on, when heroes become dear.
 * From there on it falls a little with each quality, so that gold spent on a better piece always buys more.
 */
const GOLD_PART_PER_PIECE = [0, 0.1, 0.1, 0.1, 0.06, 0.05, 0.04, 0.034];
export const goldPartPerPiece = (quality: number): number => GOLD_PART_PER_PIECE[quality];
/**
 * Gold for each material in a level's price. Merging pays both back, and they must be enough to level the merged piece as well.
 */
const goldPerMaterial = (quality: number): number => (quality < 4 ? 180 : 150);

/** The curve's gold up to a day: the sum of `plannedGold` as a closed form. */
const totalGold = (day: number): number => (plannedGold(day) * 4 * (1 + day / 4)) / 2.15;

/**
 * Levels from this day of the curve on cost half the gold, which heroes need by then. Up to the second day, when golden gear is
 * at its last levels and red gear isn't due, they cost twice the material, which would be left over.
 */
const LATE_LEVELS = [200, 280] as const;

/**
 * The price of a level follows the attack that it adds, whatever the quality. So merging, which pays back all levels, never makes
 * a player weaker.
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
  /** By quality - 1. */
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
      'prices are whole and above 0',
    );
  },
);
