import type { GameMode } from '../../../src/configs';

export interface ModeRun {
  mode: GameMode;
  name: string;
  day: number;
  /** Level of the hard mode or the cataclysm, otherwise 0. */
  level: number;
  tactic: string;
  teamSize: number;
  seconds: number;
  /** Lowest health during the run, as a fraction. */
  lowestHealth: number;
  /** Number of kills, waves or points. In modes with levels, 1 for a win and 0 for a defeat. */
  score: number;
  /** Ids of the purchased skills, and the amount of food spent on them. */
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
  `day ${day}, ${name}${level ? ` ${level}` : ''} (companions: ${teamSize}${tactic === 'any' ? '' : `, ${tactic}`}): ${Math.round(seconds)} s, ` +
  `health ${Math.round(100 * lowestHealth)}% at worst, score ${score}, bought skills: ${skills.length}, got ${rewards.join(' ')}`;

/**
 * Compares the tactics for each mode and day or level, the best one first. In modes with levels, every run counts. In
 * all other modes, only the best of a player's consecutive runs does.
 */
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
    // The first of several runs starts with waves that are far too easy, so its duration is excluded.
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
