import type { GameMode } from '../../../src/configs';

/** One run of a mode beside the main line. */
export interface ModeRun {
  mode: GameMode;
  name: string;
  day: number;
  /** Of the hard mode or the cataclysm, else 0. */
  level: number;
  tactic: string;
  teamSize: number;
  seconds: number;
  /** Part of the health at its worst. */
  lowestHealth: number;
  /** Kills, waves or points; in modes with levels 1 for a win and 0 for a defeat. */
  score: number;
  /** Ids of the skills that were bought, and the food that they cost. */
  skills: number[];
  food: number;
  rewards: string[];
}

export const describeRun = ({
  day,
  level,
  name,
  tactic,
  teamSize,
  seconds,
  lowestHealth,
  score,
  skills,
  rewards,
}: ModeRun): string =>
  `day ${day}, ${name}${level ? ` ${level}` : ''} with ${teamSize}${tactic === 'any' ? '' : `, ${tactic}`}: ${Math.round(seconds)} s, ` +
  `health ${Math.round(100 * lowestHealth)} % at worst, score ${score}, ${skills.length} skills, got ${rewards.join(' ')}`;

/** Compares the tactics by mode and day or level, the best first. Of a player's runs in a row the best one counts, but every try at a level. */
export function compareRuns(series: readonly (readonly ModeRun[])[]): string[] {
  const groups = new Map<string, (readonly ModeRun[])[]>();
  for (const runs of series) {
    const [{ name, day, level, tactic }] = runs;
    const key = `${name}, ${level ? `level ${level}` : `day ${day}`}`.padEnd(24) + tactic;
    groups.set(key, [...(groups.get(key) ?? []), runs]);
  }
  const rows = [...groups].map(([key, all]) => {
    const scores = all.flatMap((runs) => {
      const each = runs.map(({ score }) => score);
      return runs[0].level ? each : Math.max(...each);
    });
    const mean = scores.reduce((sum, one) => sum + one, 0) / scores.length;
    const food = all.flat().reduce((sum, one) => sum + one.food, 0) / all.flat().length;
    // The first of several runs begins far too easy, so its time is left out.
    const settled = all.flatMap((runs) => runs.slice(Math.min(1, runs.length - 1)));
    const times = settled.map(({ seconds }) => seconds).sort((a, b) => a - b);
    const [short, usual, long] = [0.1, 0.5, 0.9].map((part) => times[Math.floor(part * times.length)].toFixed(0));
    return {
      ...{ modeAndDay: key.slice(0, 24), mean },
      line: `${key.padEnd(34)} ${mean.toFixed(1).padStart(9)} (${scores.join(' ')}), ${usual} s (${short} to ${long}), food ${food.toFixed(0)}`,
    };
  });
  return rows.sort((a, b) => a.modeAndDay.localeCompare(b.modeAndDay) || b.mean - a.mean).map(({ line }) => line);
}
