/**
 * `npx tsx scripts/bench/screens.ts [NAME…]`: measures how long a cheap phone takes to open each screen for the first
 * and the second time, the longest frame, and how smoothly long lists scroll. `--cold` opens screens before their code
 * is loaded. `--lists` only measures lists, `--screens` only measures opening.
 */
import { readdirSync } from 'node:fs';
import { basename } from 'node:path';
import { openGamePage } from '../lib/game-page';
import { PHONE_SLOWDOWN, startTrace, type Task, type Trace } from './trace';

const args = process.argv.slice(2);
/** Views that aren't measured: parts of the scene, and screens that the player can't open with a tap. */
const SKIPPED =
  /^(ui_(res|tip|audio|gameTop|bossHpList|guide|dayRun)|layer_(commonGet|uis|storage|game|loading|ban|crossStage|airFly|agreement|moreLoadTip|updateNotice))$/;
const given = args.filter((arg) => !arg.startsWith('--'));
const names = given.length
  ? given
  : readdirSync('src/views', { recursive: true, encoding: 'utf8' })
      .map((path) => basename(path, '.ts'))
      .filter((name) => /^(ui|layer)_/.test(name) && !SKIPPED.test(name));
const FRAME = 1000 / 60;
/**
 * In milliseconds. Players notice tasks longer than `LONG_TASK` while a list scrolls, and tasks longer than
 * `NOTICEABLE_TASK` while a screen opens.
 */
const LONG_TASK = 16;
const NOTICEABLE_TASK = 50;

const gamePage = await openGamePage({ save: 'rich', day: 30, seed: 2, builtPage: 'scripts/bench/game.html' });
const browser = gamePage.page.context().browser()!;
await gamePage.run(`game.fillBags()`);
// Speed up the clock. Jobs with a time limit per frame then get as much done as on a phone.
await gamePage.page.evaluate(
  `{ const now = performance.now.bind(performance); performance.now = () => now() * ${PHONE_SLOWDOWN}; }`,
);

async function traced<T>(code: string): Promise<{ trace: Trace; answer: T }> {
  const stop = await startTrace(browser, gamePage.page);
  const answer = await gamePage.run<T>(code);
  return { trace: await stop(), answer };
}
const tasksOf = (trace: Trace, from: string, to: string): Task[] =>
  trace.between(trace.marks.get(from)!, trace.marks.get(to)!);
const printLongest = (tasks: Trace['tasks'], count: number): void => {
  for (const { time, why } of [...tasks].sort((a, b) => b.time - a.time).slice(0, count)) {
    if (time > LONG_TASK) console.log(`   ${time.toFixed(0).padStart(5)} ms  ${why}`);
  }
};

if (!args.includes('--cold')) {
  const { trace } = await traced(`game.finishPreloading()`);
  const seconds = (trace.tasks.at(-1)!.at - trace.tasks[0].at).toFixed(0);
  console.log(`all screens preloaded in ${seconds} s; the longest of ${trace.tasks.length} tasks:`);
  printLongest(trace.tasks, 12);
}

if (!args.includes('--lists')) {
  const { trace, answer } = await traced<Record<string, { shownFrames: number; completeFrames: number }>>(
    `game.openAll(${JSON.stringify(names)})`,
  );
  console.log(
    `ms on a phone that is ${PHONE_SLOWDOWN} times slower: until the screen appears, until it is complete, longest frame`,
  );
  const timeOf = (what: string, until: string, frames: number): number => {
    const long = tasksOf(trace, `tap ${what}`, `${until} ${what}`).filter(({ time }) => time > FRAME);
    return long.reduce((sum, { time }) => sum + time, 0) + Math.max(0, frames - long.length) * FRAME;
  };
  const rows = Object.entries(answer).map(([what, { shownFrames, completeFrames }]) => ({
    what,
    shown: timeOf(what, 'shown', shownFrames),
    complete: timeOf(what, 'complete', completeFrames),
    longest: Math.max(...tasksOf(trace, `tap ${what}`, `complete ${what}`).map(({ time }) => time)),
  }));
  for (const { what, shown, complete, longest } of rows.sort((a, b) => b.longest - a.longest)) {
    console.log([shown, complete, longest].map((time) => time.toFixed(0).padStart(5)).join(' '), what);
    if (longest > NOTICEABLE_TASK) printLongest(tasksOf(trace, `tap ${what}`, `complete ${what}`), 2);
  }
  console.log(
    `${rows.filter(({ longest }) => longest > NOTICEABLE_TASK).length} of ${rows.length} openings had a frame above ${NOTICEABLE_TASK} ms`,
  );
}

if (!args.includes('--screens')) {
  const { trace, answer } = await traced<string[]>(`game.scrollAll(${JSON.stringify(names)})`);
  console.log(`frame times while lists scroll, and fraction above ${LONG_TASK} ms; then the same without scrolling`);
  const timesOf = (from: string, to: string): number[] =>
    tasksOf(trace, from, to)
      .map(({ time }) => time)
      .filter((time) => time > 1)
      .sort((a, b) => b - a);
  const summarize = (times: number[]): string => {
    const long = times.filter((time) => time > LONG_TASK).length / times.length;
    return `longest ${times[0].toFixed(0)}, median ${times[times.length >> 1].toFixed(1)}, ${(long * 100).toFixed(0)}%`;
  };
  for (const what of answer) {
    console.log(
      `${what}: ${summarize(timesOf(`scroll ${what}`, `rest ${what}`))}; ${summarize(timesOf(`still ${what}`, `scroll ${what}`))}`,
    );
    printLongest(tasksOf(trace, `scroll ${what}`, `rest ${what}`), 3);
  }
}
await gamePage.close();
