/** The types of days with their zombies, doors and waves, and how their difficulty grows. */
import { CHAPTER_DAYS, chapterOf, zombieLevel } from '../curve';
import type { ZombieMix } from './spawn-sets';
import type { SkyName } from '../world/chapters';
import type { DayTemplateName } from './story';

export interface DayTemplate {
  /** The fraction of spawn points that have a zombie, in the street and in the rooms, before `density` is applied. */
  street: number;
  rooms: number;
  mix: ZombieMix;
  /** Types of zombies with a common theme, and their percentages. They replace `mix`. */
  themeZombies?: readonly (readonly [monster: number, ratio: number])[];
  /** Light and weather on days of this type. */
  sky?: SkyName;
  /** Minimum number of buildings that can be entered, if the street has that many. */
  doors: number;
  /** Number of elites, which are placed at distant spawn points. */
  elites?: number;
  /** Number of zombies that wait outside when the party leaves its first room, before `waveFactor` is applied. */
  ambush?: number;
  /** Whether runners lead the ambush and the waves. */
  isRush?: true;
  /** Whether a rush attacks from both ends of the street at once. In the first chapter, it always uses one end. */
  isPincer?: true;
  /** Seconds after which each wave arrives, and the number of zombies per wave, before `waveFactor` is applied. */
  waves?: readonly [seconds: readonly number[], each: number];
}

/** A day whose zombies have a common theme, such as `elders` or `clinic`. */
const themed = (themeZombies: DayTemplate['themeZombies'], more: Partial<DayTemplate> = {}): DayTemplate => ({
  ...{ street: 0.7, rooms: 0.5, doors: 3, mix: {}, themeZombies, waves: [[45], 4] },
  ...more,
});

export const DAY_TEMPLATES: Record<DayTemplateName, DayTemplate> = {
  easiest: { street: 0.55, rooms: 0.5, doors: 4, mix: { plain: 100 } },
  easy: { street: 0.75, rooms: 0.8, doors: 4, mix: { plain: 80, fast: 5, ranged: 15 }, waves: [[60], 3] },
  mixed: { street: 0.78, rooms: 0.6, doors: 3, mix: { plain: 65, fast: 10, ranged: 15, elite: 10 }, waves: [[50], 4] },
  fast: {
    street: 0.62,
    rooms: 0.6,
    doors: 3,
    mix: { plain: 68, fast: 32 },
    waves: [[45], 3],
    isRush: true,
    isPincer: true,
  },
  shots: { street: 0.75, rooms: 0.5, doors: 3, mix: { plain: 52, ranged: 43, elite: 5 }, waves: [[55], 4] },
  crowd: {
    street: 0.66,
    rooms: 0.4,
    doors: 1,
    mix: { plain: 92, fast: 8 },
    waves: [[30, 70], 3],
    isRush: true,
    isPincer: true,
  },
  rooms: { street: 0.7, rooms: 1, doors: 5, mix: { plain: 85, fast: 15 }, waves: [[70], 3] },
  ambush: {
    street: 0.65,
    rooms: 0.6,
    doors: 3,
    mix: { plain: 72, fast: 10, ranged: 13, elite: 5 },
    ambush: 8,
    isRush: true,
    isPincer: true,
  },
  waves: {
    street: 0.45,
    rooms: 0.3,
    doors: 1,
    mix: { plain: 75, fast: 15, ranged: 10 },
    waves: [[25, 60, 95], 1.9],
    isRush: true,
  },
  elites: { street: 0.7, rooms: 0.5, doors: 2, mix: { plain: 85, ranged: 15 }, elites: 3 },
  // Used from the third chapter on. Most zombies run (`pack`) or throw things (`barrage`). There are fewer of them to
  // compensate.
  pack: {
    street: 0.4,
    rooms: 0.4,
    doors: 2,
    mix: { plain: 40, fast: 60 },
    waves: [[35, 70], 1.7],
    isRush: true,
    isPincer: true,
  },
  barrage: { street: 0.45, rooms: 0.6, doors: 4, mix: { plain: 20, ranged: 80 }, waves: [[60], 3] },
  bossEve: {
    street: 0.75,
    rooms: 0.5,
    doors: 3,
    mix: { plain: 57, fast: 20, ranged: 18, elite: 5 },
    waves: [[35, 75], 2.5],
    isRush: true,
  },
  // The boss of the previous chapter returns.
  rematch: { street: 0.6, rooms: 0.4, doors: 2, mix: { plain: 85, fast: 15 } },
  boss: { street: 0.5, rooms: 0.3, doors: 1, mix: { plain: 70, fast: 15, ranged: 15 } },
  elders: themed([
    [6, 55],
    [2, 35],
    [20, 10],
  ]),
  clinic: themed(
    [
      [10, 45],
      [9, 25],
      [42, 25],
      [43, 5],
    ],
    { street: 0.6 },
  ),
  neighbours: themed(
    [
      [1, 40],
      [2, 30],
      [3, 15],
      [4, 15],
    ],
    { street: 1, waves: [[30, 70], 5] },
  ),
  touts: themed([
    [1, 60],
    [42, 35],
    [23, 5],
  ]),
  zoo: themed(
    [
      [39, 35],
      [15, 30],
      [44, 20],
      [47, 10],
      [36, 5],
    ],
    { street: 0.5 },
  ),
  dolls: themed([[49, 100]], { street: 1, sky: 'fog' }),
  bangs: themed(
    [
      [13, 45],
      [7, 40],
      [38, 15],
    ],
    { street: 0.55 },
  ),
  umbrellas: themed(
    [
      [37, 70],
      [51, 20],
      [17, 10],
    ],
    { sky: 'rain' },
  ),
  fans: themed([
    [13, 75],
    [40, 15],
    [14, 10],
  ]),
  parents: themed([
    [37, 40],
    [8, 35],
    [5, 15],
    [7, 10],
  ]),
  couriers: themed([
    [3, 45],
    [10, 40],
    [25, 10],
    [52, 5],
  ]),
  whistles: themed([
    [5, 65],
    [50, 35],
  ]),
  fires: themed(
    [
      [2, 45],
      [54, 35],
      [18, 20],
    ],
    { sky: 'dusk' },
  ),
  feast: themed([
    [2, 50],
    [6, 40],
    [24, 5],
    [11, 5],
  ]),
};

/** The progress within a chapter: 0 on its first day, 1 on the day of its boss. */
function chapterProgress(day: number): number {
  const [first, last] = CHAPTER_DAYS[chapterOf(day) - 1];
  return (day - first) / (last - first);
}
/** Interpolates between the values for the first and the last day of a chapter. The last row applies to later chapters. */
function byProgress(rows: readonly (readonly [first: number, last: number])[], day: number): number {
  const [first, last] = rows[Math.min(chapterOf(day), rows.length) - 1];
  return first + (last - first) * chapterProgress(day);
}

/**
 * The difficulty of each chapter on its first day and on the day of its boss. The last row also applies to all later
 * chapters. From the third chapter on, players get stronger faster than the zombies, especially when the whole party
 * wears gold gear. From the fifth chapter on, fewer types of zombies are new, so even the first days can be harder.
 */
const PRESSURE: readonly (readonly [first: number, last: number])[] = [
  [-0.1, 0.9],
  [0.3, 1.4],
  [0.9, 2.4],
  [1.1, 2.9],
  [2.1, 5.1],
  [3.9, 6.9],
];
const pressure = (day: number): number => byProgress(PRESSURE, day);

/**
 * Factor for the number of zombies in a street. It is low on the first three days and rises over the first weeks. It
 * drops again at the start of each of the next three chapters, because their zombies are new and tougher. From the
 * fifth chapter on, it is constant.
 */
export const density = (day: number): number =>
  chapterOf(day) === 1
    ? Math.min(1, 0.35 + 0.65 * (Math.max(0, day - 3) / 17) ** 1.3)
    : 0.85 + 0.4 * Math.min(1.5, pressure(day));
/** Factor for the size of waves. Early waves have only two or three zombies. */
export const waveFactor = (day: number): number =>
  chapterOf(day) === 1
    ? 1.4 * Math.min(1, 0.3 + 0.7 * (Math.max(0, day - 3) / 20) ** 3)
    : 1.3 + 0.3 * Math.min(4, pressure(day));

/**
 * Level of a wave by chapter, as a multiple of the day's zombie level. The chapter's difficulty increases it further.
 */
const BASE_WAVE_LEVELS = [1, 1.12, 1.46, 1.38];
/** Level of a day's waves. It rises until the day of the chapter's boss. */
export const waveLevel = (day: number): number => {
  const chapter = chapterOf(day);
  const rise = chapter === 1 ? 0.9 * chapterProgress(day) ** 3 : 0.23 * pressure(day);
  return Math.round(zombieLevel(day) * ((BASE_WAVE_LEVELS[chapter - 1] ?? 1.45) + rise));
};

/**
 * Factors for the number and the level of runners on single days. Runners are weaker on days that simulated players lost
 * several times in a row. There are more of them on days that weren't dangerous to anybody.
 */
const RUSHES_BY_DAY: Readonly<Record<number, readonly [size: number, level: number]>> = {
  19: [1.15, 0.8],
  21: [1.25, 0.95],
  23: [1.35, 1.08],
  28: [1, 0.8],
  31: [1, 0.88],
  32: [1, 0.87],
  35: [0.95, 0.86],
  41: [1, 0.85],
  42: [1, 0.97],
  46: [1, 0.92],
  51: [1.3, 0.97],
  52: [1, 0.97],
  54: [1.1, 0.88],
  59: [0.9, 0.95],
  62: [1.2, 1.05],
  67: [1.8, 1.05],
  69: [1.25, 0.87],
  70: [1, 0.84],
  72: [1.5, 0.9],
  78: [1.4, 0.9],
  79: [1, 1],
  81: [1.5, 0.95],
  88: [1, 0.97],
  90: [1.3, 0.9],
  92: [1, 1],
  95: [1, 0.95],
  98: [1.2, 0.97],
  100: [1.9, 1.03],
  104: [1.05, 0.98],
  105: [1.3, 0.96],
  107: [1.2, 0.98],
  108: [1.8, 1.08],
  115: [1.7, 1],
  116: [2.1, 0.95],
  119: [1.05, 0.92],
  124: [1.3, 0.97],
  125: [2, 0.95],
  128: [1.5, 0.9],
  130: [1.15, 0.95],
  131: [1, 0.9],
};

/**
 * Level of a rush by chapter, as a multiple of the day's zombie level, on the first day and on the day of the boss.
 * Rushes are small and have zombies from later chapters, so their level starts low. It rises quickly, because players
 * outgrow runners faster than other zombies.
 */
const RUSH_LEVELS: readonly (readonly [first: number, last: number])[] = [
  [1.12, 0.98],
  [1.4, 1.75],
  [2, 3.35],
  [2.6, 3.7],
  [2.6, 3.3],
  [7, 10.5],
  [9.5, 21],
  [25, 38],
];
export const rushLevel = (day: number): number =>
  Math.round(zombieLevel(day) * byProgress(RUSH_LEVELS, day) * (RUSHES_BY_DAY[day]?.[1] ?? 1));

/** Factor for the number of zombies in a rush by chapter, on the first day and on the day of the boss. */
const RUSH_SIZES: readonly (readonly [first: number, last: number])[] = [
  [1, 1],
  [1.5, 1.6],
  [1, 1.95],
  [1.6, 1.4],
  [1.4, 1.4],
];
export const rushSize = (day: number): number => byProgress(RUSH_SIZES, day) * (RUSHES_BY_DAY[day]?.[0] ?? 1);

/**
 * The progress within a chapter from which days with one wave get a second one. In the first three chapters, this
 * happens shortly before the boss. Later it happens much earlier, because all players have companions.
 */
const secondWaveFrom = (day: number): number => (chapterOf(day) < 4 ? 0.8 : 0.15);
const SECOND_WAVE_AFTER = 35;
export const waveTimes = (seconds: readonly number[], day: number): readonly number[] =>
  seconds.length === 1 && chapterProgress(day) > secondWaveFrom(day)
    ? [seconds[0], seconds[0] + SECOND_WAVE_AFTER]
    : seconds;
