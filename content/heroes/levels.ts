/** What a hero is worth by level. The main hero follows the curve of the baseline player; others are drawn from him. */
import { attack, dayOfLevel, defence, health, STAT_SHARES } from '../curve';

/** Levels before the first breakthrough; each of thirty adds five. */
export const FIRST_CAP = 5;
export const LEVELS = FIRST_CAP + 150;

/** Where the baseline player ends. What lies beyond is cheap in gold and dear in breakthroughs, so it brings less. */
const BASELINE_TOP_LEVEL = 98;
/** When a baseline player's hero reaches each level, in parts of a day: every level is to bring something. */
const DAY = Array.from({ length: LEVELS }, (_, i) => {
  const level = i + 1;
  return dayOfLevel(Math.min(level, BASELINE_TOP_LEVEL)) + Math.max(0, level - BASELINE_TOP_LEVEL) * 12;
});

/** Stars come with the days too, and bring their part. */
const STARS = (day: number): number => 1 + 0.9 * (1 - Math.exp(-day / 300));

/** Nobody falls from his very first bites. */
const HEAD_START = 70;

/**
 * Companions share what gold the main hero leaves, so each of their levels comes later and is worth as much more. Half of
 * what they can do is what they wear: whoever sends them out in rags soon walks alone.
 */
const COMPANION_DAY = Array.from({ length: LEVELS }, (_, i) => 1 + (i / 0.72) ** 1.55);
const COMPANION_SHARE = 0.342;

/** A level that costs a whole day's gold is to be felt in the next sortie: from here on each brings a little more. */
const EXPENSIVE_FROM = 28;
const EXPENSIVE_UNTIL = 48;
const expensiveLevelBonus = (level: number): number =>
  1 + 0.011 * (Math.min(Math.max(level, EXPENSIVE_FROM), EXPENSIVE_UNTIL) - EXPENSIVE_FROM);

/** How somebody differs from the main hero; 1 where nothing is said. */
export interface Build {
  hp?: number;
  melee?: number;
  ranged?: number;
  def?: number;
  work?: number;
  speed?: number;
  crit?: number;
  critDamage?: number;
  dodge?: number;
}

export interface Levels {
  hp: number[];
  atk1: number[];
  atk2: number[];
  def: number[];
  work: number[];
  speed: number[];
  crit: number[];
  critDamage: number[];
  dodge: number[];
}

type Growth = (f: (day: number) => number, factor?: number) => number[];
const byDay =
  (days: readonly number[], ratio: number): Growth =>
  (f, factor = 1) =>
    days.map((day, i) => Math.round((f(day) * ratio * factor * expensiveLevelBonus(i + 1)) / STARS(day)));
const main = byDay(DAY, STAT_SHARES.hero);
const companion = byDay(COMPANION_DAY, COMPANION_SHARE);
const linear = (from: number, to: number, digits = 1): number[] =>
  Array.from({ length: LEVELS }, (_, i) => Number((from + ((to - from) * i) / (LEVELS - 1)).toFixed(digits)));

const numbers = (grow: Growth, b: Build): Levels => ({
  hp: grow((day) => health(day) + HEAD_START, b.hp),
  atk1: grow(attack, b.melee),
  atk2: grow(attack, b.ranged),
  def: grow(defence, b.def),
  work: linear(30 * (b.work ?? 1), 390 * (b.work ?? 1), 0),
  speed: linear(2.4 * (b.speed ?? 1), 2.4 * (b.speed ?? 1), 2),
  crit: linear(3 + (b.crit ?? 0), 12 + (b.crit ?? 0)),
  critDamage: linear(1.5 + (b.critDamage ?? 0), 1.8 + (b.critDamage ?? 0), 2),
  dodge: linear(2 + (b.dodge ?? 0), 8 + (b.dodge ?? 0)),
});

export const levels = (b: Build, isMain: boolean): Levels => numbers(isMain ? main : companion, b);
