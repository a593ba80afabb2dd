/** Draws the difficulty curve as a plain player meets it: `npx tsx content/levels/curve-plot.ts`, to curve.png beside it. */
import { writeFileSync } from 'node:fs';
import { Resvg } from '@resvg/resvg-js';
import { CHAPTERS } from '../curve';
import { simulate, type Moment } from './plain-player';

/** How many days of the main line somebody plays on a day of play. The first evening is a long one. */
const HABITS = {
  unhurried: () => 1,
  plain: (play: number) => [8, 6, 5, 4][play - 1] ?? 3,
  eager: () => 12,
};
/** Lives with different luck; the curve is the one in the middle. */
const LIVES = 9;

type Habit = keyof typeof HABITS;
type Value = (m: Moment) => number | undefined;
const lives = Object.fromEntries(
  Object.entries(HABITS).map(([name, pace]) => [name, Array.from({ length: LIVES }, (_, i) => simulate(pace, i + 1))]),
) as Record<Habit, Moment[][]>;

/** The middle life's value on each day. */
function middle(habit: Habit, of: Value): [day: number, value: number][] {
  return lives[habit][0].flatMap(({ day }) => {
    const values = lives[habit]
      .flatMap((life) => (life[day - 1] ? [of(life[day - 1])] : []))
      .filter((v) => v !== undefined);
    return values.length ? [[day, values.sort((a, b) => a - b)[values.length >> 1]] as [number, number]] : [];
  });
}

const [WIDE, HIGH, LEFT, GAP] = [1240, 236, 92, 62];
const LAST = CHAPTERS[CHAPTERS.length - 1][1];
const x = (day: number): number => LEFT + ((day - 1) / (LAST - 1)) * (WIDE - LEFT - 30);
const text = (px: number, py: number, words: string, more = '', size = 17): string =>
  `<text x="${px}" y="${py}" font-size="${size}" fill="#4a5763" ${more}>${words}</text>`;

interface Line {
  points: [number, number][];
  colour: string;
  name: string;
  faint?: boolean;
  dots?: boolean;
}
interface Panel {
  title: string;
  lines: Line[];
  top: number;
  /** Where the values belong. */
  zone?: [number, number];
  ticks: number[];
  /** Values over many powers of ten. */
  log?: boolean;
}

function draw({ title, lines, top, zone, ticks, log }: Panel, row: number): string {
  const y0 = 54 + row * (HIGH + GAP);
  const low = log ? ticks[0] : 0;
  const part = (v: number): number => (log ? Math.log(Math.max(v, low) / low) / Math.log(top / low) : v / top);
  const y = (v: number): number => y0 + HIGH * (1 - Math.min(1, part(v)));
  const grid = ticks
    .map(
      (t) =>
        `<path d="M${LEFT} ${y(t)}H${WIDE - 30}" stroke="#d8cfba"/>${text(LEFT - 10, y(t) + 6, t >= 1e6 ? `${t / 1e6}M` : t >= 1e3 ? `${t / 1e3}k` : `${t}`, 'text-anchor="end"')}`,
    )
    .join('');
  const chapters = CHAPTERS.map(
    ([first], i) =>
      `<path d="M${x(first)} ${y0}v${HIGH}" stroke="#d8cfba" stroke-dasharray="2 5"/>${text(x(first) + 5, y0 + HIGH + 20, `${i + 1}`)}`,
  ).join('');
  const band = zone
    ? `<rect x="${LEFT}" y="${y(zone[1])}" width="${WIDE - LEFT - 30}" height="${y(zone[0]) - y(zone[1])}" fill="#9fe066" opacity=".28"/>`
    : '';
  const curves = lines
    .map(({ points, colour, faint, dots }) =>
      dots
        ? points.map(([day, v]) => `<circle cx="${x(day)}" cy="${y(v)}" r="5.5" fill="${colour}"/>`).join('')
        : `<path d="M${points.map(([day, v]) => `${x(day).toFixed(1)} ${y(v).toFixed(1)}`).join('L')}" fill="none" stroke="${colour}" stroke-width="${faint ? 1.5 : 2.6}" opacity="${faint ? 0.6 : 1}" stroke-linejoin="round"/>`,
    )
    .join('');
  let at = WIDE - 30;
  const key = [...lines]
    .reverse()
    .map(({ name, colour }) => {
      at -= name.length * 9 + 34;
      return `<rect x="${at}" y="${y0 - 24}" width="16" height="10" rx="3" fill="${colour}"/>${text(at + 21, y0 - 14, name)}`;
    })
    .join('');
  return `${band}${grid}${chapters}${curves}${text(LEFT, y0 - 13, title, 'font-weight="bold"', 19)}${key}`;
}

const COLOUR: Record<Habit, string> = { unhurried: '#3c8fe0', plain: '#e04632', eager: '#9550dd' };
const byHabit = (of: Value, dots = false): Line[] =>
  (Object.keys(HABITS) as Habit[])
    .sort((a) => (a === 'plain' ? 1 : -1))
    .map((name) => ({ name, colour: COLOUR[name], points: middle(name, of), faint: name !== 'plain', dots }));
const flow = (what: keyof Moment['earned'], colours: [string, string]): Line[] => [
  { name: `${what} earned`, colour: colours[0], points: middle('plain', (m) => m.earned[what]) },
  { name: 'spent', colour: colours[1], points: middle('plain', (m) => m.spent[what]) },
];

const panels: Panel[] = [
  { title: 'Shots for a common zombie', lines: byHabit((m) => m.shots), top: 8, zone: [2, 6], ticks: [0, 2, 4, 6, 8] },
  {
    title: 'Bites until the hero falls',
    lines: byHabit((m) => m.hits),
    top: 40,
    zone: [8, 30],
    ticks: [0, 10, 20, 30, 40],
  },
  {
    title: 'Seconds of fire for the day’s boss',
    lines: byHabit((m) => m.boss, true),
    top: 90,
    zone: [20, 60],
    ticks: [0, 20, 40, 60, 80],
  },
  {
    title: 'Plain player, all together so far',
    lines: [
      ...flow('gold', ['#f59a23', '#8a5a10']),
      ...flow('material', ['#4fae2c', '#23581a']),
      ...flow('bullets', ['#9aa3b2', '#4b5263']),
    ],
    top: 2e8,
    ticks: [100, 1e4, 1e6, 1e8],
    log: true,
  },
];

const tall = 54 + panels.length * (HIGH + GAP) + 6;
const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDE}" height="${tall}" font-family="DejaVu Sans, sans-serif">
<rect width="100%" height="100%" fill="#fbf1dc"/>${panels.map(draw).join('')}${text(LEFT - 10, tall - 8, 'chapter', 'text-anchor="end"', 14)}</svg>`;
writeFileSync(
  new URL('curve.png', import.meta.url),
  new Resvg(svg, { font: { loadSystemFonts: true } }).render().asPng(),
);

for (const habit of Object.keys(HABITS) as Habit[]) {
  const range = (of: Value): string => {
    const values = middle(habit, of).map(([, v]) => v);
    return `${Math.min(...values).toFixed(1)} to ${Math.max(...values).toFixed(1)}`;
  };
  const plays = Math.max(...lives[habit].map((life) => life[life.length - 1].play));
  const wait = Math.max(...lives[habit].flatMap((life) => life.slice(1).map((m, i) => m.play - life[i].play)));
  console.log(
    `${habit}: ${plays} days of play, waits ${wait} at most; shots ${range((m) => m.shots)}, bites ${range((m) => m.hits)}, boss ${range((m) => m.boss)} s`,
  );
}
