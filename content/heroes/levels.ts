/**
 * Stats of heroes by level. The main hero follows the curve of the baseline player. Companions follow it with a delay.
 */
import { heroAttack, dayOfLevel, heroDefence, heroHealth, STAT_SHARES } from '../curve';

/** Level cap before the first breakthrough. Each of the thirty breakthroughs adds five. */
export const FIRST_CAP = 5;
export const LEVELS = FIRST_CAP + 150;

/** Levels above this one cost little gold but many breakthrough badges, so they add less than the curve suggests. */
const LAST_CURVE_LEVEL = 98;
/**
 * The day of the curve that determines the stats of each level. Days can be fractions, so that every level adds
 * something.
 */
const DAY_OF_LEVEL = Array.from({ length: LEVELS }, (_, i) => {
  const level = i + 1;
  return dayOfLevel(Math.min(level, LAST_CURVE_LEVEL)) + Math.max(0, level - LAST_CURVE_LEVEL) * 12;
});

/**
 * The factor by which stars usually increase a hero's stats on a given day. Stars are applied separately, so the values
 * here are divided by this factor.
 */
const starFactor = (day: number): number => 1 + 0.9 * (1 - Math.exp(-day / 300));

/** Extra health, which matters only in the first fights. */
const EXTRA_HEALTH = 70;

/**
 * The day of the curve for each level of a companion. Companions get only the gold that the main hero doesn't need.
 * They therefore reach each level later than he does, but gain more from it. Much of their strength comes from their
 * gear.
 */
const COMPANION_DAY_OF_LEVEL = Array.from({ length: LEVELS }, (_, i) => 1 + (i / 0.72) ** 1.55);
const COMPANION_SHARE = 0.342;

/** Levels between these two are expensive, so each adds slightly more. */
const EXPENSIVE_FROM = 28;
const EXPENSIVE_UNTIL = 48;
const expensiveLevelBonus = (level: number): number =>
  1 + 0.011 * (Math.min(Math.max(level, EXPENSIVE_FROM), EXPENSIVE_UNTIL) - EXPENSIVE_FROM);

/**
 * Factors for the stats at late levels. Players reach these levels after half a year. By then they gain a level or two
 * every evening, and their gear is at its last levels. So each level has to make a visible difference.
 */
const mainHeroBonus = (level: number): number =>
  Math.max(1.022 ** (Math.min(Math.max(level, 65), 100) - 65), 1 + 0.045 * (level - 90));
const companionBonus = (level: number): number =>
  (1 + 0.075 * Math.max(0, level - 45)) * 1.012 ** (Math.min(Math.max(level, 75), 100) - 75);

/**
 * Differences from the main hero. Health, attacks, defence, work and speed are factors. Crit, critical damage and dodge
 * are added.
 */
export interface StatModifiers {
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

export interface LevelValues {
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
  (days: readonly number[], ratio: number, lateBonus: (level: number) => number): Growth =>
  (f, factor = 1) =>
    days.map((day, i) =>
      Math.round((f(day) * ratio * factor * expensiveLevelBonus(i + 1) * lateBonus(i + 1)) / starFactor(day)),
    );
const mainHeroGrowth = byDay(DAY_OF_LEVEL, STAT_SHARES.hero, mainHeroBonus);
const companionGrowth = byDay(COMPANION_DAY_OF_LEVEL, COMPANION_SHARE, companionBonus);
const linear = (from: number, to: number, digits = 1): number[] =>
  Array.from({ length: LEVELS }, (_, i) => Number((from + ((to - from) * i) / (LEVELS - 1)).toFixed(digits)));

const buildLevels = (grow: Growth, b: StatModifiers): LevelValues => ({
  hp: grow((day) => heroHealth(day) + EXTRA_HEALTH, b.hp),
  atk1: grow(heroAttack, b.melee),
  atk2: grow(heroAttack, b.ranged),
  def: grow(heroDefence, b.def),
  work: linear(30 * (b.work ?? 1), 390 * (b.work ?? 1), 0),
  speed: linear(2.4 * (b.speed ?? 1), 2.4 * (b.speed ?? 1), 2),
  crit: linear(3 + (b.crit ?? 0), 12 + (b.crit ?? 0)),
  critDamage: linear(1.5 + (b.critDamage ?? 0), 1.8 + (b.critDamage ?? 0), 2),
  dodge: linear(2 + (b.dodge ?? 0), 8 + (b.dodge ?? 0)),
});

export const valuesByLevel = (b: StatModifiers, isMain: boolean): LevelValues =>
  buildLevels(isMain ? mainHeroGrowth : companionGrowth, b);
