/**
 * The curve that all numbers of the game follow: what a baseline player, who plays every day and pays nothing, has on a game
 * day. Heroes, gear and rewards are made to reach it, and zombies to be beaten with it.
 */
import { defines } from '../src/configs';

/** Level of the main hero: what some two fifths of all `plannedGold` so far pay for. */
export const heroLevel = (day: number): number => Math.min(100, Math.round(1 + 2.1 * (day - 1) ** 0.575));
/** The day of a level: the inverse, without rounding. */
export const dayOfLevel = (level: number): number => 1 + ((level - 1) / 2.1) ** (1 / 0.575);

/** One hit of the main hero, gun or blade, before the target's defence. */
export const heroAttack = (day: number): number => 30 * (1 + (day - 1) / 6) ** 1.25;

/** Hit points of the main hero. */
export const heroHealth = (day: number): number => 10 * heroAttack(day);

/** Defence of the main hero. */
export const heroDefence = (day: number): number => defines.halvingDefence * (1 - Math.exp(-day / 400));

/** Parts of a hero's attack and health that come from himself, from his weapon (or armour), and from all other gear and collections. */
export const STAT_SHARES = { hero: 0.4, weaponOrArmour: 0.35, rest: 0.25 } as const;

/** The day from which a piece of this quality is usually worn (index = quality), and the end of quality 7. */
export const QUALITY_DAY = [1, 1, 4, 14, 48, 130, 280, 460, 600] as const;

/** The attack of a whole party as a multiple of its hero's: companions catch up over the first three months. */
export const partyFactor = (day: number): number => 1 + 3.3 * (1 - Math.exp(-((day / 60) ** 1.5)));

/** Shots that a common zombie of the day takes. The party fires at it together. */
export const SHOTS_PER_ZOMBIE = 7.9;

/** Hits of a common zombie that kill the main hero. Few get through: his companions shoot, and he can step aside. */
export const HITS_TO_DIE = 2.9;

/** The gold that the curve plans for a day, of which each source pays a part. What a day really brings is `dayGold`. */
export const plannedGold = (day: number): number => 1500 * (1 + day / 4) ** 1.15;

/** First and last day of each chapter: 24 days, then 36 each. */
export const CHAPTER_DAYS: readonly (readonly [first: number, last: number])[] = Array.from({ length: 19 }, (_, i) =>
  i === 0 ? ([1, 24] as const) : ([25 + (i - 1) * 36, 24 + i * 36] as const),
);

/**
 * Zombies rise by so many levels every so many days, up to the last day of each step: by one a day at first, later as
 * fast as the players of the playtests get stronger.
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
  [4, 1, 600],
  [1, 1, CHAPTER_DAYS[CHAPTER_DAYS.length - 1][1]],
];
/** The steps as the game reads them, "days_levels_lastDay". An extra first one keeps day 1 at level 1. */
export const ZOMBIE_LEVEL_GROWTH = [[2, 1, 1], ...LEVEL_STEPS].map((step) => step.join('_'));
/** Level of a day's zombies. */
export const zombieLevel = (day: number): number =>
  LEVEL_STEPS.reduce((level, [days, levels, last], i) => {
    const from = i ? LEVEL_STEPS[i - 1][2] : 1;
    return level + Math.floor(Math.max(0, Math.min(day, last) - from) / days) * levels;
  }, 1);

export const chapterOf = (day: number): number => CHAPTER_DAYS.findIndex(([, last]) => day <= last) + 1;
