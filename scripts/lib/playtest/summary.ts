/** Summarizes the days of many players and lists the days that miss their targets. */
import { heroAttack, heroHealth } from '../../../content/curve';
import { CHESTS } from '../../../src/center/events/taskLists';
import type { DayLog } from './diary';
import { HABITS } from './habits';
import type { Playthrough } from './run';

type TasksByDate = DayLog['tasksByDate'];

/**
 * Targets for a day: minimum and maximum duration of a sortie in seconds, minimum fraction of this time spent fighting,
 * and maximum number of tries.
 */
const SORTIE_TIME = [90, 300] as const;
const MIN_FIGHT_PART = 1 / 3;
const MAX_TRIES = 4;
/** This many consecutive days without anything new are reported. */
const DAYS_WITHOUT_NEWS = 3;
/** The fraction of time spent fighting is only checked from this day on. */
const FIRST_FULL_DAY = 3;
/** Target: on two of three evenings, upgrades raise attack or health by at least this fraction. */
const NOTICEABLE_GAIN = 0.02;
const DECADE = 10;

/**
 * One day, summarized over all players with the same habit. Values are medians unless a comment says otherwise. Times
 * are in seconds.
 */
export interface PlayedDay {
  day: number;
  /** Totals over all players. */
  playthroughs: number;
  tries: number;
  lost: number;
  /** Maximum over all players. */
  mostTries: number;
  /** Duration of a sortie. */
  time: number;
  fightRatio: number;
  lowestHealth: number;
  kills: number;
  bossTime: number;
  nightTime: number;
  /** Total over all players. */
  nightsLost: number;
  /** The hero's health and damage per second at the start of a sortie. */
  maxHealth: number;
  attack: number;
  attackGrowthFactor: number;
  effectiveHealthGrowthFactor: number;
  /** Things that more than half of the players encountered for the first time. */
  news: string[];
}

/** Days by habit, in the format of played.json. */
export type Played = Record<string, PlayedDay[]>;

const median = (values: number[]): number => values.sort((a, b) => a - b)[values.length >> 1] ?? 0;
const round = (value: number, digits = 3): number => Number(value.toFixed(digits));

function commonNews(lists: readonly (readonly string[])[]): string[] {
  const all = lists.flat();
  return [...new Set(all)].filter((what) => all.filter((other) => other === what).length * 2 > lists.length);
}

export function summarizeDays(playthroughs: readonly Playthrough[]): Played {
  const habits = Object.keys(HABITS).filter((habit) => playthroughs.some((playthrough) => playthrough.habit === habit));
  return Object.fromEntries(
    habits.map((habit) => {
      const own = playthroughs.filter((playthrough) => playthrough.habit === habit);
      const last = Math.max(...own.flatMap(({ days }) => days.map(({ day }) => day)));
      const played = Array.from({ length: last }, (_, i): PlayedDay | null => {
        const won = own.flatMap(({ days }) => days.filter(({ day }) => day === i + 1));
        // Include the day on which a player got stuck.
        const failed = own.flatMap(({ isStuck, unfinishedDay }) =>
          isStuck && unfinishedDay.day === i + 1 ? [unfinishedDay] : [],
        );
        const all = [...won, ...failed];
        if (!all.length) return null;
        const medianOf = (value: (day: (typeof all)[number]) => number): number => round(median(all.map(value)));
        const tries = all.map(({ lost }) => lost + 1);
        return {
          day: i + 1,
          playthroughs: all.length,
          tries: tries.reduce((a, b) => a + b) - failed.length,
          lost: all.reduce((sum, { lost }) => sum + lost, 0),
          mostTries: Math.max(...tries),
          time: medianOf(({ time }) => time),
          fightRatio: medianOf(({ fightTime, time }) => fightTime / Math.max(time, 1)),
          lowestHealth: medianOf(({ lowestHealth }) => lowestHealth),
          kills: medianOf(({ kills }) => kills),
          bossTime: medianOf(({ bossTime }) => bossTime),
          nightTime: medianOf(({ nightTime }) => nightTime),
          nightsLost: all.filter(({ isNightLost }) => isNightLost).length,
          maxHealth: medianOf(({ maxHealth }) => maxHealth),
          attack: medianOf(({ attack }) => attack),
          attackGrowthFactor: medianOf(({ attackGrowthFactor }) => attackGrowthFactor),
          effectiveHealthGrowthFactor: medianOf(({ effectiveHealthGrowthFactor }) => effectiveHealthGrowthFactor),
          news: commonNews(won.map(({ news }) => news)),
        };
      });
      return [habit, played.filter((day) => day !== null)];
    }),
  );
}

/** Shots per second of a typical gun. The curve's attack is per shot, but the measured attack is per second. */
const SHOTS_PER_SECOND = 2;
/** Returns the measured health and attack as fractions of the values on the balance curve. */
export const ratioToCurve = (day: PlayedDay): { health: number; attack: number } => ({
  health: day.maxHealth / heroHealth(day.day),
  attack: day.attack / heroAttack(day.day) / SHOTS_PER_SECOND,
});

const percent = (ratio: number): string => `${Math.round(100 * ratio)}%`;
const clock = (seconds: number): string =>
  `${Math.floor(seconds / 60)}:${String(Math.floor(seconds % 60)).padStart(2, '0')}`;
/** Formats days as "3, 5 to 8". */
function ranges(days: readonly number[]): string {
  const runs: [number, number][] = [];
  for (const day of days) {
    const run = runs.at(-1);
    if (run && run[1] === day - 1) run[1] = day;
    else runs.push([day, day]);
  }
  return runs.map(([a, b]) => (a === b ? `${a}` : `${a} to ${b}`)).join(', ') || 'none';
}

/** Returns the fraction of evenings on which the party got noticeably stronger, for every ten days. */
function describeGrowth(playthroughs: readonly Playthrough[]): string {
  const days = playthroughs.flatMap((playthrough) => playthrough.days);
  const last = Math.max(...days.map(({ day }) => day));
  const shares = Array.from({ length: Math.ceil(last / DECADE) }, (_, i) => {
    const own = days.filter(({ day }) => Math.ceil(day / DECADE) === i + 1);
    const felt = own.filter(
      (day) => Math.max(day.attackGrowthFactor, day.effectiveHealthGrowthFactor) >= 1 + NOTICEABLE_GAIN,
    );
    return own.length ? [`${i * DECADE + 1}-${(i + 1) * DECADE} ${percent(felt.length / own.length)}`] : [];
  });
  return `  evenings that raise attack or effective health by ${percent(NOTICEABLE_GAIN)}, target two of three: days ${shares.flat().join(', ')}`;
}

/**
 * Returns the fraction of dates on which the player opened all chests of the daily tasks, and the tasks that were left
 * unfinished.
 */
function describeDailyTasks(playthroughs: readonly Playthrough[]): string {
  const dates = playthroughs.flatMap(({ days }) =>
    Object.values(Object.assign({}, ...days.map((day) => day.tasksByDate)) as TasksByDate),
  );
  const ratio = (test: (date: TasksByDate[string]) => boolean): string =>
    percent(dates.filter(test).length / Math.max(1, dates.length));
  const left = [...new Set(dates.flatMap((date) => date.left))].map(
    (task) => `${task} ${ratio((date) => date.left.includes(task))}`,
  );
  const isFull = ({ chests }: TasksByDate[string]): boolean => chests >= CHESTS.daily.goals.length;
  const sorties = median(dates.filter(isFull).map((date) => date.sorties));
  return `  all daily chests opened on ${ratio(isFull)} of ${dates.length} dates, after ${sorties} sorties; unfinished tasks: ${left.join(', ') || '-'}`;
}

/** A main task is reported if it makes no progress for more than this many days. */
const STUCK_DAYS = 2;
function describeStalledTasks(playthroughs: readonly Playthrough[]): string {
  const found = new Map<string, string>();
  for (const { seed, days } of playthroughs) {
    for (const { day, stalledTask } of days) {
      if (!stalledTask || day - stalledTask.since <= STUCK_DAYS) continue;
      found.set(
        `${seed} ${stalledTask.since}`,
        `${stalledTask.task}, days ${stalledTask.since} to ${day} of seed ${seed}`,
      );
    }
  }
  return `  main tasks without progress for more than ${STUCK_DAYS} days: ${[...found.values()].join('; ') || 'none'}`;
}

/** Lists what is new on each day, and the days on which there hasn't been anything new for a while. */
function describeNews(playthroughs: readonly Playthrough[]): string[] {
  const days = new Map<number, string[][]>();
  for (const playthrough of playthroughs)
    for (const { day, news } of playthrough.days) days.set(day, [...(days.get(day) ?? []), news]);
  const newsByDay = [...days].sort(([a], [b]) => a - b).map(([day, lists]) => [day, commonNews(lists)] as const);
  const daysWithoutNews = newsByDay.flatMap(([day, list], i) => {
    const from = Math.max(0, i - DAYS_WITHOUT_NEWS + 1);
    return list.length || i < DAYS_WITHOUT_NEWS - 1 || newsByDay.slice(from, i).some(([, before]) => before.length)
      ? []
      : [day];
  });
  return [
    `new: ${newsByDay.flatMap(([day, list]) => (list.length ? [`${day} ${list.join(' ')}`] : [])).join(', ')}`,
    `nothing new for ${DAYS_WITHOUT_NEWS} days or more: ${ranges(daysWithoutNews)}`,
  ];
}

export function describePlaythroughs(playthroughs: readonly Playthrough[]): string[] {
  const played = summarizeDays(playthroughs);
  const lines = Object.entries(played).flatMap(([habit, days]) => {
    const own = playthroughs.filter((playthrough) => playthrough.habit === habit);
    const sum = (value: (day: PlayedDay) => number): number => days.reduce((total, day) => total + value(day), 0);
    const nights = days.filter(({ nightTime }) => nightTime > 0);
    const which = (test: (day: PlayedDay) => boolean): string =>
      ranges(days.flatMap((day) => (test(day) ? [day.day] : [])));
    const strength = days
      .filter(({ day }) => day % 10 === 0)
      .map((day) => [day.day, ratioToCurve(day)] as const)
      .map(([day, { health: ownHealth, attack: ownAttack }]) => `${day} ${percent(ownHealth)} ${percent(ownAttack)}`);
    return [
      `${habit} (sorties per date: ${own[0].sortiesPerDate ?? 'unlimited'}): playthroughs ${own.length}, stuck ${own.filter(({ isStuck }) => isStuck).length}, errors ${own.filter((playthrough) => playthrough.hasError && !playthrough.isStuck).length}; lost ${percent(sum((d) => d.lost) / sum((d) => d.tries))} of ${sum((d) => d.tries)} tries, ${percent(
        nights.reduce((n, d) => n + d.nightsLost, 0) /
          Math.max(
            1,
            nights.reduce((n, d) => n + d.playthroughs, 0),
          ),
      )} of the nights`,
      `  a sortie takes ${clock(median(days.map((d) => d.time)))}, ${percent(median(days.map((d) => d.fightRatio)))} of it fighting; lowest health ${percent(median(days.map((d) => d.lowestHealth)))}`,
      `  more than ${MAX_TRIES} tries: ${which((d) => d.mostTries > MAX_TRIES)}`,
      `  shorter than ${clock(SORTIE_TIME[0])}: ${which((d) => d.time < SORTIE_TIME[0])}; longer than ${clock(SORTIE_TIME[1])}: ${which((d) => d.time > SORTIE_TIME[1])}`,
      `  less than a third of the time spent fighting: ${which((d) => d.day >= FIRST_FULL_DAY && d.fightRatio < MIN_FIGHT_PART)}`,
      describeGrowth(own),
      describeDailyTasks(own),
      describeStalledTasks(own),
      `  health and attack relative to the curve: day ${strength.join(', ')}`,
    ];
  });
  return [...lines, ...describeNews(playthroughs)];
}
