/**
 * Prepares the tables at the end of a playtest: a comparison of the variants, then statistics on fights and resources
 * for every ten days.
 */
import type { DayLog } from './diary';
import type { Playthrough } from './run';

const DECADE = 10;
/** If the hero's health fell below this fraction on a won day, the day counts as a narrow escape. */
const NARROW_ESCAPE_BELOW = 1 / 3;
/** The resources in the second table, with their names in the game. */
const ITEM_NAMES = {
  gold: '金钱',
  material: '材料',
  food: '食物',
  bullets: '子弹',
  bandages: '绷带',
  gems: '钻石',
} as const;

const sum = <T>(all: readonly T[], value: (one: T) => number): number =>
  all.reduce((total, one) => total + value(one), 0);
const mean = (days: readonly DayLog[], value: (day: DayLog) => number): number =>
  sum(days, value) / Math.max(1, days.length);
const percent = (share: number): string => `${(100 * share || 0).toFixed(1)}%`;
const shortNumber = (n: number): string => (n >= 10_000 ? `${(n / 1000).toFixed(n < 100_000 ? 1 : 0)}K` : n.toFixed(0));

/**
 * Aligns the columns of a table and returns its lines. The first column is left-aligned, and all others are
 * right-aligned.
 */
function table(rows: readonly (readonly string[])[]): string[] {
  const widths = rows[0].map((_, i) => Math.max(...rows.map((row) => row[i].length)));
  return rows.map(
    (row) => `  ${row.map((cell, i) => (i ? cell.padStart(widths[i]) : cell.padEnd(widths[i]))).join('  ')}`,
  );
}

/** Returns all days of these playthroughs, including days on which a player got stuck. */
const daysOf = (playthroughs: readonly Playthrough[]): DayLog[] =>
  playthroughs.flatMap(({ days, isStuck, unfinishedDay }) => (isStuck ? [...days, unfinishedDay] : days));

/** `purse` is only filled when the player wins the day. */
const isWon = ({ purse }: DayLog): boolean => ITEM_NAMES.gold in purse;

/**
 * `danger` is the fraction of health that was missing at the lowest point, averaged over all tries. A lost try counts
 * as 1.
 */
function fightStats(days: readonly DayLog[]): { tries: number; lost: number; escapes: number; danger: number } {
  const lost = sum(days, (day) => day.lost);
  const won = days.filter(isWon);
  const tries = won.length + lost;
  const escapes = won.filter(({ lowestHealth }) => lowestHealth < NARROW_ESCAPE_BELOW).length;
  const danger = (lost + sum(won, ({ lowestHealth }) => 1 - lowestHealth)) / Math.max(1, tries);
  return { tries, lost, escapes, danger };
}

function compareVariants(groups: readonly Group[]): string[] {
  const rows = groups.map(({ name, playthroughs }) => {
    const days = daysOf(playthroughs);
    const { tries, lost, escapes, danger } = fightStats(days);
    const nights = days.filter(({ nightTime }) => nightTime);
    // The variation between playthroughs shows how reliable their mean is.
    const lostRatios = playthroughs
      .map((playthrough) => fightStats(daysOf([playthrough])))
      .map((one) => one.lost / Math.max(1, one.tries));
    const average = sum(lostRatios, (ratio) => ratio) / lostRatios.length;
    const standardError = Math.sqrt(
      sum(lostRatios, (ratio) => (ratio - average) ** 2) / Math.max(1, lostRatios.length - 1) / lostRatios.length,
    );
    return [
      name,
      `${playthroughs.length}`,
      `${playthroughs.filter(({ isStuck }) => isStuck).length}`,
      `${tries}`,
      percent(lost / Math.max(1, tries)),
      playthroughs.length > 1 ? (100 * standardError).toFixed(1) : '',
      percent(escapes / Math.max(1, tries)),
      (100 * danger).toFixed(0),
      (sum(days, (day) => day.bullets) / Math.max(1, tries)).toFixed(0),
      percent(mean(nights, ({ isNightLost }) => Number(isNightLost))),
      `${Math.max(0, ...days.map((day) => day.lost))}`,
    ];
  });
  return table([
    [
      'variant',
      'playthroughs',
      'stuck',
      'tries',
      'lost',
      '±',
      'narrow escapes',
      'danger',
      'bullets per try',
      'nights lost',
      'most lost in a day',
    ],
    ...rows,
  ]);
}

/** Returns the number of players without a lost try or a narrow escape in these ten days. */
const calmPlayers = (playthroughs: readonly Playthrough[], decade: number): number =>
  playthroughs.filter((playthrough) => {
    const days = daysOf([playthrough]).filter(({ day }) => Math.floor((day - 1) / DECADE) === decade);
    const { lost, escapes } = fightStats(days);
    return days.length && !lost && !escapes;
  }).length;

function describeDecades({ name, playthroughs }: Group): string[] {
  const days = daysOf(playthroughs);
  const decades = [...new Set(days.map(({ day }) => Math.floor((day - 1) / DECADE)))].sort((a, b) => a - b);
  const rows = decades.map((decade) => {
    const own = days.filter(({ day }) => Math.floor((day - 1) / DECADE) === decade);
    const { tries, lost, escapes, danger } = fightStats(own);
    const nights = own.filter(({ nightTime }) => nightTime);
    const held = nights.filter(({ isNightLost }) => !isNightLost);
    const amounts = Object.values(ITEM_NAMES).map(
      (item) =>
        `${shortNumber(mean(own.filter(isWon), ({ purse }) => purse[item] ?? 0))} +${shortNumber(mean(own.filter(isWon), ({ earned }) => earned[item] ?? 0))}`,
    );
    return [
      `${decade * DECADE + 1}-${(decade + 1) * DECADE}`,
      `${lost}/${tries}`,
      `${escapes}`,
      `${calmPlayers(playthroughs, decade)}`,
      (100 * danger).toFixed(0),
      ...amounts,
      `${nights.length - held.length}/${nights.length}`,
      `${mean(held, ({ nightTime }) => nightTime).toFixed(0)} s`,
      percent(
        sum(held, ({ nightGold }) => nightGold) /
          Math.max(
            1,
            sum(held, ({ earned }) => earned[ITEM_NAMES.gold] ?? 0),
          ),
      ),
    ];
  });
  const head = [
    'days',
    'lost',
    'narrow escapes',
    'calm players',
    'danger',
    ...Object.keys(ITEM_NAMES),
    'nights lost',
    'night length',
    'gold from nights',
  ];
  return [`${name}, balance in the evening and daily income:`, ...table([head, ...rows])];
}

interface Group {
  name: string;
  playthroughs: readonly Playthrough[];
}

export function playthroughStatistics(playthroughs: readonly Playthrough[]): string[] {
  const names = [...new Set(playthroughs.map(({ habit, variant }) => `${habit}, ${variant}`))];
  const groups = names.map((name) => ({
    name,
    playthroughs: playthroughs.filter((playthrough) => `${playthrough.habit}, ${playthrough.variant}` === name),
  }));
  return [...compareVariants(groups), ...groups.flatMap(describeDecades)];
}
