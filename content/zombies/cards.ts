/** The table of zombie cards, with their bonuses at each level. */
import { heroAttack, heroDefence, heroHealth } from '../curve';
import { CARDS, type Card, type CarriedStat } from './deck';

export interface CardRow {
  id: number;
  name: string;
  info: string;
  /** Number of the card's picture. It must equal the id, because some screens use the id instead. */
  icon: number;
  /** From 0 to 4. */
  quality: number;
  sort: number;
  /** Bonus for owning the card, in the format "stat_amount". */
  getAdd: string;
  /** Bonus while the card is carried: the stat, and its values by level. */
  selfAdd: [CarriedStat, number[]];
  /** The card's skills, each with the level that unlocks it. Only the last unlocked skill is active. */
  skill: [number, string][];
  /** Shards and DNA needed for each upgrade. */
  upLevelDt: [number[], number[]];
}

/**
 * By card quality: the day by which players usually own such a card, the maximum level, and the levels that unlock and
 * improve the skill.
 */
export const CARD_DAY = [10, 25, 45, 130, 300];
const MAX_LEVEL = [10, 15, 20, 25, 30];
const UNLOCK = [
  [5, 10],
  [5, 10, 15],
  [5, 12, 20],
  [5, 15, 25],
  [5, 15, 30],
];
/**
 * Shards and DNA needed for the first upgrade, by quality. The upgrade from level n costs n times as much. A duplicate
 * card gives 10, 15, 25, 45 or 50 shards.
 */
const SHARDS = [3, 4, 5, 7, 9];
const DNA = [15, 21, 30, 39, 48];

/**
 * Bonuses at level 1, by quality. At the maximum level, they are three times as high. All other bonuses are based on
 * the baseline player's stats.
 */
const VALUE_BY_QUALITY: Partial<Record<CarriedStat, number[]>> = {
  mAtkB: [2.4, 2.9, 3.5, 4.3, 5.3],
  lrAtkB: [2.4, 2.9, 3.5, 4.3, 5.3],
  defB: [2.4, 2.9, 3.5, 4.3, 5.3],
  hpB: [2.4, 2.9, 3.5, 4.3, 5.3],
  crit: [0.6, 0.9, 1.2, 1.7, 2.4],
  dodge: [0.4, 0.6, 0.9, 1.2, 1.6],
  critDamage: [0.02, 0.03, 0.04, 0.06, 0.08],
};
/** The flat bonuses of a card are this fraction of the baseline player's stats on the card's `CARD_DAY`. */
const WEIGHT = 0.025;
const curve = { mAtk: heroAttack, lrAtk: heroAttack, hp: heroHealth, def: heroDefence };
type FlatStat = keyof typeof curve;

const roundNicely = (n: number): number => (n < 10 ? Math.max(1, Math.round(n)) : Math.round(n / 5) * 5);

function byLevel(stat: CarriedStat, quality: number): number[] {
  const part = VALUE_BY_QUALITY[stat]?.[quality];
  const start = part ?? WEIGHT * curve[stat as FlatStat](CARD_DAY[quality]);
  const places = stat === 'critDamage' ? 1000 : part ? 10 : 1;
  return Array.from({ length: MAX_LEVEL[quality] }, (_, i) => {
    const value = start * (1 + (2 * i) / (MAX_LEVEL[quality] - 1));
    return Math.max(1, Math.round(value * places)) / places;
  });
}

function row(card: Card, id: number): CardRow {
  const { name, info, quality, ownedStat, carriedStat, skill } = card;
  const steps = Array.from({ length: MAX_LEVEL[quality] - 1 }, (_, i) => i + 1);
  return {
    id,
    name,
    info,
    icon: id,
    quality,
    // Cards are sorted by quality, best first, then by id.
    sort: (4 - quality) * 100 + id,
    getAdd: `${ownedStat}_${roundNicely(WEIGHT * curve[ownedStat](CARD_DAY[quality]))}`,
    selfAdd: [carriedStat, byLevel(carriedStat, quality)],
    skill: UNLOCK[quality].map((level, i) => [level, skill(i + 1)]),
    upLevelDt: [steps.map((level) => level * SHARDS[quality]), steps.map((level) => level * DNA[quality])],
  };
}

export const cards: Record<number, CardRow> = Object.fromEntries(
  Object.entries(CARDS).map(([id, card]) => [id, row(card, +id)]),
);
