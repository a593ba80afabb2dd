/** Kinds of days. Each asks for something else: to look, to run, to hold a corner, to pick the right one first. */
import { CHAPTER_DAYS, chapterOf, zombieLevel } from '../curve';
import type { Mix } from './spawn-sets';
import type { SkyName } from '../world/chapters';
import type { DayTemplateName } from './story';

export interface DayTemplate {
  /** Parts of the places in the street and behind the doors where somebody stands. */
  street: number;
  rooms: number;
  mix: Mix;
  /** Or these alone, by how many of a hundred. */
  spawnSet?: readonly (readonly [monster: number, ratio: number])[];
  /** Light and weather that belong to it. */
  sky?: SkyName;
  /** Doors that open, if the houses allow it. */
  doors: number;
  /** Strong ones, in the far corner. */
  elites?: number;
  /** How many wait outside when the party comes back from its first room. */
  ambush?: number;
  /** Seconds after which more come, and how many each time. */
  waves?: readonly [seconds: readonly number[], each: number];
}

/** A day on which one sort of people has the streets to itself. */
const themed = (spawnSet: DayTemplate['spawnSet'], more: Partial<DayTemplate> = {}): DayTemplate => ({
  ...{ street: 0.7, rooms: 0.5, doors: 3, mix: {}, spawnSet, waves: [[45], 4] },
  ...more,
});

export const DAY_TEMPLATES: Record<DayTemplateName, DayTemplate> = {
  rest: { street: 0.55, rooms: 0.5, doors: 4, mix: { plain: 100 } },
  calm: { street: 0.75, rooms: 0.8, doors: 4, mix: { plain: 80, fast: 5, ranged: 15 }, waves: [[60], 3] },
  street: { street: 0.78, rooms: 0.6, doors: 3, mix: { plain: 65, fast: 10, ranged: 15, elite: 10 }, waves: [[50], 4] },
  fast: { street: 0.62, rooms: 0.6, doors: 3, mix: { plain: 68, fast: 32 }, waves: [[45], 3] },
  shots: { street: 0.75, rooms: 0.5, doors: 3, mix: { plain: 52, ranged: 43, elite: 5 }, waves: [[55], 4] },
  crowd: { street: 0.66, rooms: 0.4, doors: 1, mix: { plain: 92, fast: 8 }, waves: [[30, 70], 3] },
  rooms: { street: 0.7, rooms: 1, doors: 5, mix: { plain: 85, fast: 15 }, waves: [[70], 3] },
  ambush: { street: 0.65, rooms: 0.6, doors: 3, mix: { plain: 72, fast: 10, ranged: 13, elite: 5 }, ambush: 8 },
  siege: { street: 0.45, rooms: 0.3, doors: 1, mix: { plain: 75, fast: 15, ranged: 10 }, waves: [[25, 60, 95], 3] },
  hunt: { street: 0.7, rooms: 0.5, doors: 2, mix: { plain: 85, ranged: 15 }, elites: 3 },
  // From the third chapter on: everybody runs, or everybody throws. Few enough for whoever brings the right weapon.
  pack: { street: 0.4, rooms: 0.4, doors: 2, mix: { plain: 15, fast: 85 }, waves: [[35, 70], 4] },
  barrage: { street: 0.45, rooms: 0.6, doors: 4, mix: { plain: 20, ranged: 80 }, waves: [[60], 3] },
  eve: { street: 0.75, rooms: 0.5, doors: 3, mix: { plain: 57, fast: 20, ranged: 18, elite: 5 }, waves: [[35, 75], 5] },
  return: { street: 0.6, rooms: 0.4, doors: 2, mix: { plain: 85, fast: 15 } },
  boss: { street: 0.5, rooms: 0.3, doors: 1, mix: { plain: 70, fast: 15, ranged: 15 } },
  elders: themed([
    [6, 55],
    [2, 35],
    [20, 10],
  ]),
  clinic: themed([
    [10, 45],
    [9, 25],
    [42, 25],
    [43, 5],
  ]),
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
  zoo: themed([
    [39, 35],
    [15, 30],
    [44, 20],
    [47, 10],
    [36, 5],
  ]),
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

/** How far a chapter has come: 0 on its first day, 1 on its boss's. */
function chapterProgress(day: number): number {
  const [first, last] = CHAPTER_DAYS[chapterOf(day) - 1];
  return (day - first) / (last - first);
}
/**
 * How much a chapter tightens while it lasts. Whoever plays outgrows the third, and those after it even more, when all his
 * company wears gold.
 */
const PRESSURE = [1, 1.1, 1.55, 3];
/** From the fifth chapter on hardly anybody is new: more of them come, and tougher ones, from its first day on. */
const LATE_PRESSURE = [2.2, 4];
const pressure = (day: number): number =>
  chapterProgress(day) * (PRESSURE[chapterOf(day) - 1] ?? 3) -
  0.1 +
  (LATE_PRESSURE[Math.min(chapterOf(day) - PRESSURE.length, LATE_PRESSURE.length) - 1] ?? 0);

/**
 * Three gentle days, nearly alone; then there is company, and the streets fill up over the first weeks. Later chapters begin
 * with emptier streets, too: their people are tougher than the last ones, and one has to get to know them.
 */
export const density = (day: number): number =>
  chapterOf(day) === 1
    ? Math.min(1, 0.35 + 0.65 * (Math.max(0, day - 3) / 17) ** 1.3)
    : 0.85 + 0.4 * Math.min(1.5, pressure(day));
/** Whoever comes later comes by twos and threes at first, and in larger numbers after some weeks. */
export const waveFactor = (day: number): number =>
  chapterOf(day) === 1
    ? 1.4 * Math.min(1, 0.3 + 0.7 * (Math.max(0, day - 3) / 20) ** 3)
    : 1.3 + 0.3 * Math.min(4, pressure(day));

/** How tough those are who come later, beside the street's own, when a chapter begins. The fourth sends twice as many. */
const FIRST_WAVES = [1, 1.12, 1.46, 1.38];
/** Whoever comes later is the tougher, the more so the nearer the chapter's boss: the level of a day's waves. */
export const waveLevel = (day: number): number => {
  const chapter = chapterOf(day);
  const rise = chapter === 1 ? 0.9 * chapterProgress(day) ** 3 : 0.23 * pressure(day);
  return Math.round(zombieLevel(day) * ((FIRST_WAVES[chapter - 1] ?? 1.45) + rise));
};

/**
 * The part of a chapter from which on they come twice on quiet days, too, so many seconds apart: when the boss is near, and from
 * the fourth chapter on, when everybody has his company, soon after it has begun.
 */
const secondWaveFrom = (day: number): number => (chapterOf(day) < 4 ? 0.8 : 0.15);
const SECOND_WAVE_AFTER = 35;
export const waveTimes = (seconds: readonly number[], day: number): readonly number[] =>
  seconds.length === 1 && chapterProgress(day) > secondWaveFrom(day)
    ? [seconds[0], seconds[0] + SECOND_WAVE_AFTER]
    : seconds;
