/** How ways to play fare beside each other, and what ten days after the other bring, cost and leave in the purse. */
import type { Day } from './diary';
import type { Life } from './run';

const DECADE = 10;
/** What has a price or can run short, by its name in the game. */
const PURSE = {
  gold: '金钱',
  material: '材料',
  food: '食物',
  bullets: '子弹',
  bandages: '绷带',
  gems: '钻石',
} as const;

const sum = <T>(all: readonly T[], value: (one: T) => number): number =>
  all.reduce((total, one) => total + value(one), 0);
const mean = (days: readonly Day[], value: (day: Day) => number): number => sum(days, value) / Math.max(1, days.length);
const percent = (share: number): string => `${(100 * share || 0).toFixed(1)}%`;
const short = (n: number): string => (n >= 10_000 ? `${(n / 1000).toFixed(n < 100_000 ? 1 : 0)}K` : n.toFixed(0));

/** Below each other; the first column to the left, numbers to the right. */
function table(rows: readonly (readonly string[])[]): string[] {
  const widths = rows[0].map((_, i) => Math.max(...rows.map((row) => row[i].length)));
  return rows.map(
    (row) => `  ${row.map((cell, i) => (i ? cell.padStart(widths[i]) : cell.padEnd(widths[i]))).join('  ')}`,
  );
}

/** Whoever is stuck has lived that day, too. */
const daysOf = (lives: readonly Life[]): Day[] =>
  lives.flatMap(({ days, isStuck, open }) => (isStuck ? [...days, open] : days));

/** He has seen its evening. */
const isWon = ({ kept }: Day): boolean => PURSE.gold in kept;

/** Lost tries, and what was missing of the health at its worst: a lost one counts as all of it. */
function fight(days: readonly Day[]): { tries: number; lost: number; danger: number } {
  const lost = sum(days, (day) => day.lost);
  const won = days.filter(isWon);
  const tries = won.length + lost;
  return { tries, lost, danger: (lost + sum(won, ({ least }) => 1 - least)) / Math.max(1, tries) };
}

function compareWays(groups: readonly Group[]): string[] {
  const rows = groups.map(({ name, lives }) => {
    const days = daysOf(lives);
    const { tries, lost, danger } = fight(days);
    const nights = days.filter(({ night }) => night);
    // How much one life differs from the next tells how far to trust the mean.
    const shares = lives.map((life) => fight(daysOf([life]))).map((one) => one.lost / Math.max(1, one.tries));
    const middle = sum(shares, (ratio) => ratio) / shares.length;
    const spread = Math.sqrt(
      sum(shares, (ratio) => (ratio - middle) ** 2) / Math.max(1, shares.length - 1) / shares.length,
    );
    return [
      name,
      `${lives.length}`,
      `${lives.filter(({ isStuck }) => isStuck).length}`,
      `${tries}`,
      percent(lost / Math.max(1, tries)),
      lives.length > 1 ? (100 * spread).toFixed(1) : '',
      (100 * danger).toFixed(0),
      (sum(days, (day) => day.bullets) / Math.max(1, tries)).toFixed(0),
      percent(mean(nights, ({ isNightLost }) => Number(isNightLost))),
      `${Math.max(0, ...days.map((day) => day.lost))}`,
    ];
  });
  return table([
    ['way', 'lives', 'stuck', 'tries', 'lost', '±', 'danger', 'bullets a try', 'nights lost', 'most a day'],
    ...rows,
  ]);
}

function tellDecades({ name, lives }: Group): string[] {
  const days = daysOf(lives);
  const decades = [...new Set(days.map(({ day }) => Math.floor((day - 1) / DECADE)))].sort((a, b) => a - b);
  const rows = decades.map((decade) => {
    const own = days.filter(({ day }) => Math.floor((day - 1) / DECADE) === decade);
    const { tries, lost, danger } = fight(own);
    const nights = own.filter(({ night }) => night);
    const held = nights.filter(({ isNightLost }) => !isNightLost);
    const purse = Object.values(PURSE).map(
      (item) =>
        `${short(mean(own.filter(isWon), ({ kept }) => kept[item] ?? 0))} +${short(mean(own.filter(isWon), ({ earned }) => earned[item] ?? 0))}`,
    );
    return [
      `${decade * DECADE + 1}-${(decade + 1) * DECADE}`,
      `${lost}/${tries}`,
      (100 * danger).toFixed(0),
      ...purse,
      `${nights.length - held.length}/${nights.length}`,
      `${mean(held, ({ night }) => night).toFixed(0)} s`,
      percent(
        sum(held, ({ nightGold }) => nightGold) /
          Math.max(
            1,
            sum(held, ({ earned }) => earned[PURSE.gold] ?? 0),
          ),
      ),
    ];
  });
  const head = ['days', 'lost', 'danger', ...Object.keys(PURSE), 'nights lost', 'held for', "of the day's gold"];
  return [`${name}, kept in the evening and earned a day:`, ...table([head, ...rows])];
}

interface Group {
  name: string;
  lives: readonly Life[];
}

export function compare(lives: readonly Life[]): string[] {
  const names = [...new Set(lives.map(({ habit, way }) => `${habit}, ${way}`))];
  const groups = names.map((name) => ({ name, lives: lives.filter((life) => `${life.habit}, ${life.way}` === name) }));
  return [...compareWays(groups), ...groups.flatMap(tellDecades)];
}
