/**
 * Plots how difficult each day was in playtests: `npx tsx content/levels/curve-plot.ts` reads played.json and writes
 * curve.png beside it. `npm run playtest -- --days 100 --habit careful,usual,careless --seed 101-110 --record` updates
 * played.json.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { Resvg } from '@resvg/resvg-js';
import { ratioToCurve, type Played, type PlayedDay } from '../../scripts/lib/playtest/summary';
import { CHAPTER_DAYS } from '../curve';
import { CHAPTERS } from '../world/chapters';
import { DAYS } from './story';

/**
 * The path is resolved against the module, so the script works from any working directory. The
 * cast checks nothing at run time: the code below relies on one list of day entries per habit.
 */
const played = JSON.parse(readFileSync(new URL('played.json', import.meta.url), 'utf8')) as Played;
const COLOUR: Record<string, string> = { careful: '#3c8fe0', usual: '#f59a23', careless: '#e2492f' };
/** The target range for the fraction of lost attempts, by habit. */
const LOSS_GOAL: Record<string, string> = { careful: '1 to 5 %', usual: '5 to 12 %', careless: '20 to 45 %' };
/**
 * Keeps the order of `COLOUR` and drops habits without a recording. A habit that is in the JSON
 * but has no colour here isn't drawn.
 */
const habits = Object.keys(COLOUR).filter((habit) => played[habit]);
const last = Math.max(...habits.flatMap((habit) => played[habit].map(({ day }) => day)));

const INK = '#4a5763';
const SOFT = '#8d8672';
const [WIDTH, LEFT, RIGHT] = [1500, 150, 40];
/**
 * The drawing area is 1310 pixels wide and shared equally by all days up to the last one that any
 * habit reached. With 100 days, each gets 13.1 pixels.
 */
const DAY_WIDTH = (WIDTH - LEFT - RIGHT) / last;
/**
 * The left edge of a day's column, counting from day 1. Lines and labels add half of `DAY_WIDTH`
 * to reach the centre, and `x(last + 1)` is the right edge of the plot.
 */
const x = (day: number): number => LEFT + (day - 1) * DAY_WIDTH;

/**
 * The height is kept at 0 or more, because SVG doesn't allow a negative one.
 */
const rect = (x: number, y: number, w: number, h: number, fill: string, attributes = ''): string =>
  `<rect x="${x.toFixed(1)}" y="${y.toFixed(1)}" width="${w.toFixed(1)}" height="${Math.max(0, h).toFixed(1)}" fill="${fill}" ${attributes}/>`;
/**
 * `y` is the baseline of the text, not its top. The words go into the SVG unescaped, so they must
 * not contain `&` or `<`.
 */
const text = (x: number, y: number, words: string, attributes = '', size = 17, fill = INK): string =>
  `<text x="${x.toFixed(1)}" y="${y.toFixed(1)}" font-size="${size}" fill="${fill}" ${attributes}>${words}</text>`;
const ALIGN_END = 'text-anchor="end"';
const BOLD = 'font-weight="bold"';

/** Returns a colour for a ratio, from pale green (0) through amber to deep red (1). */
function heatColour(ratio: number): string {
  const steps = [
    [233, 240, 214],
    [255, 210, 94],
    [242, 128, 60],
    [190, 40, 45],
  ];
  // Stretches the ratio over the three gaps between the four colours. The limit of 0.999 keeps a
  // ratio of 1 in the last gap, since there is no fifth colour to blend towards. A ratio of 0.5
  // gives 1.5, halfway from the second colour to the third: rgb(249,169,77).
  const at = Math.min(ratio, 0.999) * (steps.length - 1);
  const [from, to] = [steps[Math.floor(at)], steps[Math.floor(at) + 1]];
  return `rgb(${from.map((c, i) => Math.round(c + (to[i] - c) * (at % 1))).join(',')})`;
}

/**
 * The title baseline of the next panel. Each call of `panel` moves it down, so the order of the
 * calls is the order on the page, and the total height can only be computed after the last one.
 */
let top = 96;
const parts: string[] = [];
/** Adds a panel below the previous one, with a title, an explanation and a drawing. */
function panel(title: string, hint: string, height: number, draw: (y0: number) => string): void {
  parts.push(text(LEFT, top, title, BOLD, 20), text(WIDTH - RIGHT, top, hint, ALIGN_END, 16, SOFT));
  parts.push(draw(top + 14));
  // `height` must match what `draw` really uses, because nothing clips the drawing. The 58 pixels
  // cover the 14 above the drawing and leave 44 between its end and the next title.
  top += height + 58;
}
/** Draws a line and a label for each tick, and a green band for the target range. */
function scale(y0: number, height: number, max: number, ticks: [number, string][], zone?: [number, number]): string {
  const y = (v: number): number => y0 + height * (1 - v / max);
  // `y` grows downwards, so the upper end of the range gives the top edge of the band. For 90 to
  // 300 of 360 at a height of 170, the band starts 28.3 pixels below `y0` and is 99.2 high.
  const band = zone
    ? rect(LEFT, y(zone[1]), WIDTH - LEFT - RIGHT, y(zone[0]) - y(zone[1]), '#9fe066', 'opacity=".25"')
    : '';
  return (
    band +
    ticks
      .map(
        ([v, name]) =>
          `<path d="M${LEFT} ${y(v)}H${WIDTH - RIGHT}" stroke="#d8cfba"/>${text(LEFT - 10, y(v) + 6, name, ALIGN_END, 15, SOFT)}`,
      )
      .join('')
  );
}
const bars = (days: PlayedDay[], of: (day: PlayedDay) => string): string => days.map(of).join('');
/**
 * Panels that show a single habit use the usual players, or the first recorded habit if there are
 * none.
 */
const [mainHabit] = ['usual', ...habits].filter((habit) => played[habit]);
const mainDays = played[mainHabit];

const ROW_HEIGHT = 42;
panel('Lost attempts', 'one cell per day, from pale (none) to red (nearly all)', ROW_HEIGHT * habits.length, (y0) =>
  habits
    .map((habit, row) => {
      const days = played[habit];
      const sum = (of: (day: PlayedDay) => number): number => days.reduce((total, day) => total + of(day), 0);
      const y = y0 + row * ROW_HEIGHT;
      // Divides the totals instead of averaging the daily ratios, so days with many tries weigh
      // more. One loss in 2 tries and one in 8 make 20 %, not 31 %.
      const lost = Math.round((100 * sum((d) => d.lost)) / sum((d) => d.tries));
      return (
        text(LEFT - 10, y + 16, habit, `${ALIGN_END} ${BOLD}`, 17, COLOUR[habit]) +
        text(LEFT - 10, y + 33, `${lost} %, goal ${LOSS_GOAL[habit]}`, ALIGN_END, 13, SOFT) +
        bars(days, (d) => rect(x(d.day) + 1, y, DAY_WIDTH - 2, ROW_HEIGHT - 8, heatColour(d.lost / d.tries), 'rx="3"'))
      );
    })
    .join(''),
);

const SORTIE_HEIGHT = 170;
panel('Length of a sortie', 'red: fighting, blue: exploring, green band: target range', SORTIE_HEIGHT, (y0) => {
  const max = 360;
  // Longer sorties stop at the top edge instead of running into the panel above. `scale` has its
  // own conversion, so both need the same `max` and height.
  const y = (v: number): number => y0 + SORTIE_HEIGHT * (1 - Math.min(v, max) / max);
  const ticks: [number, string][] = [0, 90, 180, 300].map((v) => [v, v ? `${v / 60} min` : '0']);
  return (
    scale(y0, SORTIE_HEIGHT, max, ticks, [90, 300]) +
    bars(mainDays, (d) => {
      // The fighting bar is painted over the bar for the whole sortie, and both start at the
      // bottom. The blue that stays visible is therefore the time spent exploring.
      const fight = d.time * d.fightRatio;
      return (
        rect(x(d.day) + 1.5, y(d.time), DAY_WIDTH - 3, y(0) - y(d.time), '#8fb4cf', 'rx="2"') +
        rect(x(d.day) + 1.5, y(fight), DAY_WIDTH - 3, y(0) - y(fight), '#e2735a', 'rx="2"')
      );
    })
  );
});

const HEALTH_HEIGHT = 150;
panel('Lowest health', 'in the attempt that was won', HEALTH_HEIGHT, (y0) => {
  const y = (v: number): number => y0 + HEALTH_HEIGHT * (1 - v);
  // Averages a day with its neighbours in the list, which evens out single outliers. The first and
  // last entries have just one neighbour, hence the division by `near.length`.
  const smooth = (days: PlayedDay[], i: number): number => {
    const near = days.slice(Math.max(0, i - 1), i + 2);
    return near.reduce((sum, { lowestHealth }) => sum + lowestHealth, 0) / near.length;
  };
  const ticks: [number, string][] = [0, 0.5, 1].map((v) => [v, `${v * 100} %`]);
  return (
    scale(y0, HEALTH_HEIGHT, 1, ticks) +
    habits
      .map((habit) => {
        const points = played[habit].map(
          (d, i) => `${(x(d.day) + DAY_WIDTH / 2).toFixed(1)} ${y(smooth(played[habit], i)).toFixed(1)}`,
        );
        return `<path d="M${points.join('L')}" fill="none" stroke="${COLOUR[habit]}" stroke-width="${habit === mainHabit ? 3.5 : 2}" stroke-linejoin="round"/>`;
      })
      .join('')
  );
});

const STRENGTH_HEIGHT = 90;
panel(
  'Strength',
  "usual players' attack (amber) and health (green); 100 % is the value on the balance curve",
  STRENGTH_HEIGHT,
  (y0) => {
    const max = 2.5;
    const y = (v: number): number => y0 + STRENGTH_HEIGHT * (1 - Math.min(v, max) / max);
    const line = (colour: string, of: (day: PlayedDay) => number): string => {
      const points = mainDays.map((d) => `${(x(d.day) + DAY_WIDTH / 2).toFixed(1)} ${y(of(d)).toFixed(1)}`);
      return `<path d="M${points.join('L')}" fill="none" stroke="${colour}" stroke-width="3" stroke-linejoin="round"/>`;
    };
    const ticks: [number, string][] = [0, 1, 2].map((v) => [v, `${v * 100} %`]);
    return (
      scale(y0, STRENGTH_HEIGHT, max, ticks) +
      line('#f2b33d', (d) => ratioToCurve(d).attack) +
      line('#6bbf4b', (d) => ratioToCurve(d).health)
    );
  },
);

const GAIN_HEIGHT = 110;
panel('Gained in the evening', 'attack (amber) and effective health (green); +20 % is good', GAIN_HEIGHT, (y0) => {
  const max = 0.6;
  const y = (v: number): number => y0 + GAIN_HEIGHT * (1 - Math.min(Math.max(v, 0), max) / max);
  const ticks: [number, string][] = [0, 0.2, 0.4].map((v) => [v, `+${Math.round(v * 100)} %`]);
  return (
    scale(y0, GAIN_HEIGHT, max, ticks) +
    bars(mainDays, (d) => {
      const half = DAY_WIDTH / 2 - 1.5;
      // The factors include the starting value, so 1.2 becomes 0.2, or +20 %. A loss is clamped to
      // 0 by `y` and gives a bar without height.
      const [attack, effectiveHealth] = [d.attackGrowthFactor - 1, d.effectiveHealthGrowthFactor - 1];
      return (
        rect(x(d.day) + 1.5, y(attack), half, y(0) - y(attack), '#f2b33d', 'rx="1.5"') +
        rect(x(d.day) + 1.5 + half, y(effectiveHealth), half, y(0) - y(effectiveHealth), '#6bbf4b', 'rx="1.5"')
      );
    })
  );
});

const NIGHT_HEIGHT = 90;
panel('Nights', 'how long the fence held; the redder the bar, the more nights were lost', NIGHT_HEIGHT, (y0) => {
  const max = 120;
  const y = (v: number): number => y0 + NIGHT_HEIGHT * (1 - Math.min(v, max) / max);
  const ticks: [number, string][] = [0, 60, 120].map((v) => [v, v ? `${v / 60} min` : '0']);
  const all = habits.flatMap((habit) => played[habit]);
  return (
    scale(y0, NIGHT_HEIGHT, max, ticks) +
    bars(
      mainDays.filter(({ nightTime }) => nightTime > 0),
      (d) => {
        const same = all.filter(({ day }) => day === d.day);
        // The bar's height comes from the main habit, but its colour from all habits together.
        // With 5 nights lost in 30 playthroughs, the ratio is 0.17 and the heat 0.42. Starting at
        // 0.3 keeps even rare losses distinct from the slate of days without any.
        const lost =
          same.reduce((n, { nightsLost }) => n + nightsLost, 0) /
          same.reduce((n, { playthroughs }) => n + playthroughs, 0);
        return rect(
          x(d.day) + 1.5,
          y(d.nightTime),
          DAY_WIDTH - 3,
          y(0) - y(d.nightTime),
          lost ? heatColour(0.3 + 0.7 * lost) : '#4b6273',
          'rx="2"',
        );
      },
    )
  );
});

const NEWS_HEIGHT = 74;
panel(
  'Something new',
  'a dot for each new thing that most players met that day; chapter bosses in red',
  NEWS_HEIGHT,
  (y0) =>
    bars(mainDays, (d) => {
      const boss = DAYS[d.day - 1].template === 'boss';
      // Dots are stacked upwards, 11 pixels apart. The sixth is centred 11 pixels below the top of
      // the panel, and a seventh would stick out of it.
      const dots = d.news
        .slice(0, 6)
        .map(
          (_, i) =>
            `<circle cx="${x(d.day) + DAY_WIDTH / 2}" cy="${y0 + NEWS_HEIGHT - 8 - i * 11}" r="4" fill="#9550dd"/>`,
        );
      return (
        dots.join('') +
        (boss ? rect(x(d.day) + 1, y0, DAY_WIDTH - 2, NEWS_HEIGHT, '#e2492f', 'rx="3" opacity=".35"') : '')
      );
    }),
);

const totalHeight = top + 14;
/**
 * `i` also selects the chapter's name, which works because the filter only cuts chapters off the
 * end, as long as they are sorted by day.
 */
const chapters = CHAPTER_DAYS.filter(([first]) => first <= last).map(([first, until], i) => {
  // The end is the left edge of the day after, so that the chapter's last day is fully covered. A
  // chapter that was only partly played ends at `last`.
  const [from, to] = [x(first), x(Math.min(until, last) + 1)];
  const shade = i % 2 ? '' : rect(from, 62, to - from, totalHeight - 106, '#efe2c2', 'opacity=".55"');
  // Narrow chapters show only their number, as the name wouldn't fit. At 13.1 pixels per day, ten
  // days (131 pixels) get a name and nine (118) don't.
  const name = to - from > 120 ? `${i + 1} · ${CHAPTERS[i].name}` : `${i + 1}`;
  return shade + text((from + to) / 2, totalHeight - 20, name, `text-anchor="middle" ${BOLD}`, 17);
});
const days = Array.from({ length: Math.floor(last / 10) }, (_, i) =>
  text(x((i + 1) * 10) + DAY_WIDTH / 2, totalHeight - 42, `${(i + 1) * 10}`, 'text-anchor="middle"', 14, SOFT),
);
const playthroughs = habits.map((habit) => `${played[habit][0].playthroughs} ${habit}`).join(', ');
/**
 * Later elements cover earlier ones, so the chapter shading has to come before the panels.
 */
const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${totalHeight}" font-family="Noto Sans CJK SC, DejaVu Sans, sans-serif">
<rect width="100%" height="100%" fill="#fbf1dc"/>${chapters.join('')}${text(LEFT, 40, `The first ${last} days as they were played`, BOLD, 27)}${text(WIDTH - RIGHT, 40, `playthroughs: ${playthroughs}`, ALIGN_END, 17, SOFT)}${parts.join('')}${days.join('')}</svg>`;
writeFileSync(
  new URL('curve.png', import.meta.url),
  new Resvg(svg, { font: { loadSystemFonts: true } }).render().asPng(),
);
