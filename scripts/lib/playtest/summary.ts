/** What many lives have in common, day by day, and where it isn't what a day should be. */
import { attack, health } from '../../../content/curve';
import { CHESTS } from '../../../src/center/events/taskLists';
import type { Day } from './diary';
import { HABITS } from './habits';
import type { Life } from './run';

type Dates = Day['dates'];

/** What a day should be: seconds of a sortie, the part of it that is fighting, tries, and days without anything new. */
const LENGTH = [90, 300] as const;
const FIGHT = 1 / 3;
const TRIES = 4;
const OLD = 3;
/** From here on a day is full. */
const FULL = 3;
/** What an evening adds is felt from so much on, and two of three should be. */
const FELT = 0.02;
const DECADE = 10;

/** One day as all lives of a habit have met it; shares are of one, times in seconds. */
export interface PlayedDay {
  day: number;
  lives: number;
  tries: number;
  lost: number;
  /** Of the life that had most trouble. */
  mostTries: number;
  /** The middle life's. */
  time: number;
  fight: number;
  least: number;
  kills: number;
  boss: number;
  night: number;
  nightsLost: number;
  /** What the hero sets out with: health, and damage a second. */
  life: number;
  attack: number;
  grownAttack: number;
  grownLife: number;
  /** What most lives met for the first time. */
  news: string[];
}

/** By habit. */
export type Played = Record<string, PlayedDay[]>;

const middle = (values: number[]): number => values.sort((a, b) => a - b)[values.length >> 1] ?? 0;
const round = (value: number, digits = 3): number => Number(value.toFixed(digits));

function newsOf(lists: readonly (readonly string[])[]): string[] {
  const all = lists.flat();
  return [...new Set(all)].filter((what) => all.filter((other) => other === what).length * 2 > lists.length);
}

export function sumUp(lives: readonly Life[]): Played {
  const habits = Object.keys(HABITS).filter((habit) => lives.some((life) => life.habit === habit));
  return Object.fromEntries(
    habits.map((habit) => {
      const own = lives.filter((life) => life.habit === habit);
      const last = Math.max(...own.flatMap(({ days }) => days.map(({ day }) => day)));
      const played = Array.from({ length: last }, (_, i): PlayedDay | null => {
        const won = own.flatMap(({ days }) => days.filter(({ day }) => day === i + 1));
        // Whoever is stuck has tried, too.
        const failed = own.flatMap(({ isStuck, open }) => (isStuck && open.day === i + 1 ? [open] : []));
        const all = [...won, ...failed];
        if (!all.length) return null;
        const of = (value: (day: (typeof all)[number]) => number): number => round(middle(all.map(value)));
        const tries = all.map(({ lost }) => lost + 1);
        return {
          day: i + 1,
          lives: all.length,
          tries: tries.reduce((a, b) => a + b) - failed.length,
          lost: all.reduce((sum, { lost }) => sum + lost, 0),
          mostTries: Math.max(...tries),
          time: of(({ time }) => time),
          fight: of(({ fight, time }) => fight / Math.max(time, 1)),
          least: of(({ least }) => least),
          kills: of(({ kills }) => kills),
          boss: of(({ boss }) => boss),
          night: of(({ night }) => night),
          nightsLost: all.filter(({ isNightLost }) => isNightLost).length,
          life: of(({ life }) => life),
          attack: of(({ attack }) => attack),
          grownAttack: of(({ grownAttack }) => grownAttack),
          grownLife: of(({ grownLife }) => grownLife),
          news: newsOf(won.map(({ fresh }) => fresh)),
        };
      });
      return [habit, played.filter((day) => day !== null)];
    }),
  );
}

/** Shots a second that the curve's attack stands for. */
const SHOTS = 2;
/** What he really has of the curve's life and attack. */
export const besideCurve = (day: PlayedDay): { life: number; attack: number } => ({
  life: day.life / health(day.day),
  attack: day.attack / attack(day.day) / SHOTS,
});

const percent = (ratio: number): string => `${Math.round(100 * ratio)}%`;
const clock = (seconds: number): string =>
  `${Math.floor(seconds / 60)}:${String(Math.floor(seconds % 60)).padStart(2, '0')}`;
/** "3, 5 to 8" */
function ranges(days: readonly number[]): string {
  const runs: [number, number][] = [];
  for (const day of days) {
    const run = runs.at(-1);
    if (run && run[1] === day - 1) run[1] = day;
    else runs.push([day, day]);
  }
  return runs.map(([a, b]) => (a === b ? `${a}` : `${a} to ${b}`)).join(', ') || 'none';
}

/** How many evenings are felt in the next sortie, ten days after the other. */
function growth(lives: readonly Life[]): string {
  const days = lives.flatMap((life) => life.days);
  const last = Math.max(...days.map(({ day }) => day));
  const shares = Array.from({ length: Math.ceil(last / DECADE) }, (_, i) => {
    const own = days.filter(({ day }) => Math.ceil(day / DECADE) === i + 1);
    const felt = own.filter((day) => Math.max(day.grownAttack, day.grownLife) >= 1 + FELT);
    return own.length ? [`${i * DECADE + 1}-${(i + 1) * DECADE} ${percent(felt.length / own.length)}`] : [];
  });
  return `  evenings that raise attack or life by ${percent(FELT)}, of which two of three should: days ${shares.flat().join(', ')}`;
}

/** The last that he has seen of each date's tasks: how many days filled all chests, and what is left most often. */
function dailyTasks(lives: readonly Life[]): string {
  const dates = lives.flatMap(({ days }) => Object.values(Object.assign({}, ...days.map((day) => day.dates)) as Dates));
  const ratio = (test: (date: Dates[string]) => boolean): string =>
    percent(dates.filter(test).length / Math.max(1, dates.length));
  const left = [...new Set(dates.flatMap((date) => date.left))].map(
    (task) => `${task} ${ratio((date) => date.left.includes(task))}`,
  );
  const isFull = ({ chests }: Dates[string]): boolean => chests >= CHESTS.daily.goals.length;
  const sorties = middle(dates.filter(isFull).map((date) => date.sorties));
  return `  all chests of the day on ${ratio(isFull)} of ${dates.length} dates, after ${sorties} sorties; left: ${left.join(', ') || '-'}`;
}

/** Main tasks of which nothing came for more than so many days. */
const STUCK_DAYS = 2;
function waits(lives: readonly Life[]): string {
  const found = new Map<string, string>();
  for (const { seed, days } of lives) {
    for (const { day, stalledTask } of days) {
      if (!stalledTask || day - stalledTask.since <= STUCK_DAYS) continue;
      found.set(
        `${seed} ${stalledTask.since}`,
        `${stalledTask.task}, days ${stalledTask.since} to ${day} of seed ${seed}`,
      );
    }
  }
  return `  main tasks that stood still for more than ${STUCK_DAYS} days: ${[...found.values()].join('; ') || 'none'}`;
}

/** What is new, day by day, and stretches without anything. */
function news(lives: readonly Life[]): string[] {
  const days = new Map<number, string[][]>();
  for (const life of lives) for (const { day, fresh } of life.days) days.set(day, [...(days.get(day) ?? []), fresh]);
  const fresh = [...days].sort(([a], [b]) => a - b).map(([day, lists]) => [day, newsOf(lists)] as const);
  const old = fresh.flatMap(([day, list], i) => {
    const from = Math.max(0, i - OLD + 1);
    return list.length || i < OLD - 1 || fresh.slice(from, i).some(([, before]) => before.length) ? [] : [day];
  });
  return [
    `new: ${fresh.flatMap(([day, list]) => (list.length ? [`${day} ${list.join(' ')}`] : [])).join(', ')}`,
    `nothing new for ${OLD} days or more: ${ranges(old)}`,
  ];
}

export function tell(lives: readonly Life[]): string[] {
  const played = sumUp(lives);
  const lines = Object.entries(played).flatMap(([habit, days]) => {
    const own = lives.filter((life) => life.habit === habit);
    const sum = (value: (day: PlayedDay) => number): number => days.reduce((total, day) => total + value(day), 0);
    const nights = days.filter(({ night }) => night > 0);
    const which = (test: (day: PlayedDay) => boolean): string =>
      ranges(days.flatMap((day) => (test(day) ? [day.day] : [])));
    const strength = days
      .filter(({ day }) => day % 10 === 0)
      .map((day) => [day.day, besideCurve(day)] as const)
      .map(([day, { life, attack }]) => `${day} ${percent(life)} ${percent(attack)}`);
    return [
      `${habit}: ${own.length} lives, ${own.filter(({ isStuck }) => isStuck).length} stuck, ${own.filter((life) => life.hasFailed && !life.isStuck).length} errors; lost ${percent(sum((d) => d.lost) / sum((d) => d.tries))} of ${sum((d) => d.tries)} tries, ${percent(
        nights.reduce((n, d) => n + d.nightsLost, 0) /
          Math.max(
            1,
            nights.reduce((n, d) => n + d.lives, 0),
          ),
      )} of the nights`,
      `  a sortie takes ${clock(middle(days.map((d) => d.time)))}, ${percent(middle(days.map((d) => d.fight)))} of it fighting, and leaves ${percent(middle(days.map((d) => d.least)))} of the health at its worst`,
      `  more than ${TRIES} tries: ${which((d) => d.mostTries > TRIES)}`,
      `  shorter than ${clock(LENGTH[0])}: ${which((d) => d.time < LENGTH[0])}; longer than ${clock(LENGTH[1])}: ${which((d) => d.time > LENGTH[1])}`,
      `  less than a third fighting: ${which((d) => d.day >= FULL && d.fight < FIGHT)}`,
      growth(own),
      dailyTasks(own),
      waits(own),
      `  life and attack of the curve's: day ${strength.join(', ')}`,
    ];
  });
  return [...lines, ...news(lives)];
}
