/**
 * The curve everything is measured against: what a baseline player, who plays every day and pays nothing, has on a game
 * day. Heroes and gear are written to reach it, zombies to be beaten by it, rewards to feed it.
 */
import { defines } from '../src/configs';

/** Level of the main hero: what a third of all gold earned so far pays for. */
export const heroLevel = (day: number): number => Math.min(100, Math.round(1 + 2.1 * (day - 1) ** 0.575));
/** The same the other way round, without steps. */
export const dayOfLevel = (level: number): number => 1 + ((level - 1) / 2.1) ** (1 / 0.575);

/** One hit of the main hero, gun or blade, before the target's defence. */
export const attack = (day: number): number => 30 * (1 + (day - 1) / 6) ** 1.25;

/** Hit points of the main hero. */
export const health = (day: number): number => 10 * attack(day);

/** Defence of the main hero. */
export const defence = (day: number): number => defines.halvingDefence * (1 - Math.exp(-day / 400));

/** Where a hero's attack and life come from: itself, the weapon (or armour) in use, everything else worn or collected. */
export const SHARE = { hero: 0.4, main: 0.35, rest: 0.25 } as const;

/** The day from which a piece of this quality is the usual thing to wear (index = quality). */
export const QUALITY_DAY = [1, 1, 4, 14, 48, 130, 280, 460, 600] as const;

/** The attack of a whole party beside its hero's alone: companions grow up over the first three months. */
export const partyFactor = (day: number): number => 1 + 3.3 * (1 - Math.exp(-((day / 60) ** 1.5)));

/** Shots that a common zombie of the day takes. The party fires at it together. */
export const SHOTS_PER_ZOMBIE = 8.3;

/** Hits of a common zombie that kill the main hero. Company keeps most of them off, and he sees them coming. */
export const HITS_TO_DIE = 2.9;

/** Gold that one day of play brings in, all sources together. */
export const gold = (day: number): number => 1500 * (1 + day / 4) ** 1.15;

/** First and last day of each chapter: 24 days, then 36 each. */
export const CHAPTER_DAYS: readonly (readonly [first: number, last: number])[] = Array.from({ length: 19 }, (_, i) =>
  i === 0 ? ([1, 24] as const) : ([25 + (i - 1) * 36, 24 + i * 36] as const),
);

/**
 * Zombies rise by a level a day. Towards the boss of a chapter they rise faster, since whoever plays outgrows them, and the
 * next one begins with those whom he knows by now: "so many levels every so many days, up to this day".
 */
const LEVEL_STEPS: readonly (readonly [days: number, levels: number, last: number])[] = [
  [1, 1, 24],
  [4, 5, 48],
  [1, 1, 60],
  [6, 9, 78],
  [1, 2, 96],
  [1, 3, 114],
  [1, 4, 132],
  [8, 1, 162],
  [1, 4, 202],
  [1, 3, 240],
  [1, 4, 256],
  [1, 2, 280],
  [4, 1, 600],
  [1, 1, CHAPTER_DAYS[CHAPTER_DAYS.length - 1][1]],
];
/** The first step spends day 1 without a level, or every day would be one ahead: "days_levels_lastDay". */
export const ZOMBIE_LEVELS = [[2, 1, 1], ...LEVEL_STEPS].map((step) => step.join('_'));
/** Level of a day's zombies. */
export const zombieLevel = (day: number): number =>
  LEVEL_STEPS.reduce((level, [days, levels, last], i) => {
    const from = i ? LEVEL_STEPS[i - 1][2] : 1;
    return level + Math.floor(Math.max(0, Math.min(day, last) - from) / days) * levels;
  }, 1);

export const chapterOf = (day: number): number => CHAPTER_DAYS.findIndex(([, last]) => day <= last) + 1;
