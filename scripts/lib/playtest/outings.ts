import type { GameMode } from '../../../src/configs';

/** One run beside the main line. */
export interface Outing {
  mode: GameMode;
  name: string;
  day: number;
  taste: string;
  company: number;
  seconds: number;
  /** The least health there was. */
  least: number;
  /** Kills, waves or points; 1 for a level that was won. */
  score: number;
  /** Skills that were bought, and the food that they took. */
  skills: number[];
  food: number;
  paid: string[];
}

export const tellOuting = ({ day, name, taste, company, seconds, least, score, skills, paid }: Outing): string =>
  `day ${day}, ${name} with ${company}${taste === 'any' ? '' : `, ${taste}`}: ${Math.round(seconds)} s, ` +
  `health ${Math.round(100 * least)} % at worst, score ${score}, ${skills.length} skills, got ${paid.join(' ')}`;

const middle = (of: number[]): number => of.sort((a, b) => a - b)[of.length >> 1];

/** Which way of playing gets how far, the best first. */
export function compareOutings(outings: readonly Outing[]): string[] {
  const groups = new Map<string, Outing[]>();
  for (const one of outings) {
    const key = `${one.name}, day ${one.day}`.padEnd(24) + one.taste;
    groups.set(key, [...(groups.get(key) ?? []), one]);
  }
  const rows = [...groups].map(([key, all]) => {
    const scores = all.map(({ score }) => score);
    const mean = scores.reduce((sum, one) => sum + one, 0) / all.length;
    const food = all.reduce((sum, one) => sum + one.food, 0) / all.length;
    const time = middle(all.map(({ seconds }) => seconds));
    return {
      ...{ place: key.slice(0, 24), mean },
      line: `${key.padEnd(34)} ${mean.toFixed(1).padStart(9)} (${scores.join(' ')}), ${time.toFixed(0)} s, food ${food.toFixed(0)}`,
    };
  });
  return rows.sort((a, b) => a.place.localeCompare(b.place) || b.mean - a.mean).map(({ line }) => line);
}
