/**
 * The progression curve behind all numbers of the game: the strength, by game day, of a baseline player who plays every
 * day and never pays. Heroes, gear and rewards are designed to keep players on the curve, and zombies are designed so
 * that the baseline player can beat them.
 */
import { defines } from '../src/configs';

/** Level of the main hero. Reaching it costs about two fifths of the total `plannedGold` up to this day. */
export const heroLevel = (day: number): number => Math.min(100, Math.round(1 + 2.1 * (day - 1) ** 0.575));
/** The day on which the main hero reaches a level. This is the inverse of `heroLevel`, without rounding. */
export const dayOfLevel = (level: number): number => 1 + ((level - 1) / 2.1) ** (1 / 0.575);

/** Damage of one hit by the main hero, before the target's defence is applied. It is the same for guns and blades. */
export const heroAttack = (day: number): number => 30 * (1 + (day - 1) / 6) ** 1.25;

export const heroHealth = (day: number): number => 10 * heroAttack(day);

export const heroDefence = (day: number): number => defines.halvingDefence * (1 - Math.exp(-day / 400));

/**
 * The fractions of a hero's attack and health that come from the hero himself, from his weapon or armour, and from
 * everything else.
 */
export const STAT_SHARES = { hero: 0.4, weaponOrArmour: 0.35, rest: 0.25 } as const;

/**
 * The day from which players usually wear gear of each quality, indexed by quality. The last entry determines how
 * strong gear of quality 7 is at its last level.
 */
export const QUALITY_DAY = [1, 1, 4, 14, 48, 130, 280, 460, 600] as const;

/** The attack of the whole party as a multiple of the hero's. Companions catch up over the first three months. */
export const partyFactor = (day: number): number => 1 + 3.3 * (1 - Math.exp(-((day / 60) ** 1.5)));

/** How many times the whole party must shoot to kill a common zombie of the day. */
export const SHOTS_PER_ZOMBIE = 7.9;

/**
 * Number of hits that a common zombie needs to kill the main hero. Few zombies get close enough, because his companions
 * shoot them and he can step aside.
 */
export const HITS_TO_DIE = 2.9;

/**
 * The gold that the curve plans for a day. Each source of gold pays a share of it. For a day's actual income, see
 * `dayGold`.
 */
export const plannedGold = (day: number): number => 1500 * (1 + day / 4) ** 1.15;

/** First and last day of each chapter. The first chapter has 24 days, and the others have 36. */
export const CHAPTER_DAYS: readonly (readonly [first: number, last: number])[] = Array.from({ length: 19 }, (_, i) =>
  i === 0 ? ([1, 24] as const) : ([25 + (i - 1) * 36, 24 + i * 36] as const),
);

/**
 * Zombies gain `levels` levels every `days` days, up to the day `last`. At first, they gain one level a day. The later
 * steps follow the pace at which players get stronger in playtests.
 */
const LEVEL_STEPS: readonly (readonly [days: number, levels: number, last: number])[] = [
  [1, 1, 12],
  [3, 4, 24],
  [1, 1, 60],
  [1, 2, 75],
  [7, 11, 96],
  [1, 4, 112],
  [1, 3, 132],
  [8, 1, 162],
  [1, 6, 202],
  [1, 6, 240],
  [1, 5, 256],
  [1, 3, 272],
  [2, 1, 600],
  [1, 3, CHAPTER_DAYS[CHAPTER_DAYS.length - 1][1]],
];
/** `LEVEL_STEPS` in the game's format, "days_levels_lastDay". The extra first step keeps day 1 at level 1. */
export const ZOMBIE_LEVEL_GROWTH = [[2, 1, 1], ...LEVEL_STEPS].map((step) => step.join('_'));
export const zombieLevel = (day: number): number =>
  LEVEL_STEPS.reduce((level, [days, levels, last], i) => {
    const from = i ? LEVEL_STEPS[i - 1][2] : 1;
    return level + Math.floor(Math.max(0, Math.min(day, last) - from) / days) * levels;
  }, 1);

export const chapterOf = (day: number): number => CHAPTER_DAYS.findIndex(([, last]) => day <= last) + 1;

/** Interpolates between the listed points. Outside them, returns the value of the nearest one. */
export function valueAt(points: readonly (readonly [at: number, value: number])[], at: number): number {
  const next = points.findIndex(([point]) => point > at);
  if (next <= 0) return points.at(next)![1];
  const [[from, low], [to, high]] = points.slice(next - 1, next + 1);
  return low + ((high - low) * (at - from)) / (to - from);
}
