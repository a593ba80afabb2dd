import type { GameMode } from '../../../src/configs';

/** One run beside the main line. */
export interface ModeRun {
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

export const describeRun = ({ day, name, taste, company, seconds, least, score, skills, paid }: ModeRun): string =>
  `day ${day}, ${name} with ${company}${taste === 'any' ? '' : `, ${taste}`}: ${Math.round(seconds)} s, ` +
  `health ${Math.round(100 * least)} % at worst, score ${score}, ${skills.length} skills, got ${paid.join(' ')}`;

/** Which way of playing gets how far, the best first. Whoever went out several times counts with his best. */
export function compareRuns(series: readonly (readonly ModeRun[])[]): string[] {
  const groups = new Map<string, (readonly ModeRun[])[]>();
  for (const outings of series) {
    const [{ name, day, taste }] = outings;
    const key = `${name}, day ${day}`.padEnd(24) + taste;
    groups.set(key, [...(groups.get(key) ?? []), outings]);
  }
  const rows = [...groups].map(([key, all]) => {
    const scores = all.map((outings) => Math.max(...outings.map(({ score }) => score)));
    const mean = scores.reduce((sum, one) => sum + one, 0) / all.length;
    const food = all.flat().reduce((sum, one) => sum + one.food, 0) / all.flat().length;
    // The first of several only finds out where he stands.
    const settled = all.flatMap((outings) => outings.slice(Math.min(1, outings.length - 1)));
    const times = settled.map(({ seconds }) => seconds).sort((a, b) => a - b);
    const [short, usual, long] = [0.1, 0.5, 0.9].map((part) => times[Math.floor(part * times.length)].toFixed(0));
    return {
      ...{ place: key.slice(0, 24), mean },
      line: `${key.padEnd(34)} ${mean.toFixed(1).padStart(9)} (${scores.join(' ')}), ${usual} s (${short} to ${long}), food ${food.toFixed(0)}`,
    };
  });
  return rows.sort((a, b) => a.place.localeCompare(b.place) || b.mean - a.mean).map(({ line }) => line);
}
