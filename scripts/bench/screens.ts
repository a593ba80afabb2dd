/**
 * `npx tsx scripts/bench/screens.ts [NAME…]`: how long a cheap phone takes from the tap to a whole screen, the first time
 * and once more, and the longest frame on the way; and which frames of long lists hitch under a thumb. `--cold` taps before
 * the screens' code has come, `--lists` and `--screens` leave out the other half.
 */
import { readdirSync } from 'node:fs';
import { basename } from 'node:path';
import { openFilm } from '../lib/film';
import { SLOW, startTrace, type Task, type Trace } from './trace';

const args = process.argv.slice(2);
/** Part of the scene, or no screen that one taps to: what a chest holds comes down one after the other. */
const OTHERS =
  /^(ui_(res|tip|audio|gameTop|bossHpList|guide|dayRun)|layer_(commonGet|uis|storage|game|loading|ban|crossStage|airFly|agreement|moreLoadTip|updateNotice))$/;
const given = args.filter((arg) => !arg.startsWith('--'));
const names = given.length
  ? given
  : readdirSync('src/views', { recursive: true, encoding: 'utf8' })
      .map((path) => basename(path, '.ts'))
      .filter((name) => /^(ui|layer)_/.test(name) && !OTHERS.test(name));
const FRAME = 1000 / 60;
/** What hitches in a list that rolls, and what is felt when a screen opens. */
const LONG = 16;
const FELT = 50;

const film = await openFilm({ save: 'rich', day: 30, seed: 2, built: 'scripts/bench/game.html' });
const browser = film.page.context().browser()!;
await film.run(`film.crowd()`);
// Whoever takes a share of a frame gets as much done in it as on a phone.
await film.page.evaluate(`{ const now = performance.now.bind(performance); performance.now = () => now() * ${SLOW}; }`);

async function traced<T>(code: string): Promise<{ trace: Trace; answer: T }> {
  const stop = await startTrace(browser, film.page);
  const answer = await film.run<T>(code);
  return { trace: await stop(), answer };
}
const tasksOf = (trace: Trace, from: string, to: string): Task[] =>
  trace.between(trace.marks.get(from)!, trace.marks.get(to)!);
const tell = (tasks: Trace['tasks'], count: number): void => {
  for (const { time, why } of [...tasks].sort((a, b) => b.time - a.time).slice(0, count)) {
    if (time > LONG) console.log(`   ${time.toFixed(0).padStart(5)} ms  ${why}`);
  }
};

if (!args.includes('--cold')) {
  const { trace } = await traced(`film.makeReady()`);
  const seconds = (trace.tasks.at(-1)!.at - trace.tasks[0].at).toFixed(0);
  console.log(`all screens made ready in ${seconds} s; the longest of ${trace.tasks.length} tasks:`);
  tell(trace.tasks, 12);
}

if (!args.includes('--lists')) {
  const { trace, answer } = await traced<Record<string, { stands: number; whole: number }>>(
    `film.openAll(${JSON.stringify(names)})`,
  );
  console.log(
    `ms on a phone ${SLOW} times slower until a screen stands, until its last picture has come, longest frame`,
  );
  const timeOf = (what: string, until: string, frames: number): number => {
    const long = tasksOf(trace, `tap ${what}`, `${until} ${what}`).filter(({ time }) => time > FRAME);
    return long.reduce((sum, { time }) => sum + time, 0) + Math.max(0, frames - long.length) * FRAME;
  };
  const rows = Object.entries(answer).map(([what, { stands, whole }]) => ({
    what,
    stands: timeOf(what, 'stands', stands),
    whole: timeOf(what, 'whole', whole),
    longest: Math.max(...tasksOf(trace, `tap ${what}`, `whole ${what}`).map(({ time }) => time)),
  }));
  for (const { what, stands, whole, longest } of rows.sort((a, b) => b.longest - a.longest)) {
    console.log([stands, whole, longest].map((time) => time.toFixed(0).padStart(5)).join(' '), what);
    if (longest > FELT) tell(tasksOf(trace, `tap ${what}`, `whole ${what}`), 2);
  }
  console.log(`${rows.filter(({ longest }) => longest > FELT).length} of ${rows.length} with a frame above ${FELT} ms`);
}

if (!args.includes('--screens')) {
  const { trace, answer } = await traced<string[]>(`film.scrollAll(${JSON.stringify(names)})`);
  console.log(`frames of lists that roll, and share of those above ${LONG} ms; the same of lists that stand`);
  const timesOf = (from: string, to: string): number[] =>
    tasksOf(trace, from, to)
      .map(({ time }) => time)
      .filter((time) => time > 1)
      .sort((a, b) => b - a);
  const sum = (times: number[]): string => {
    const long = times.filter((time) => time > LONG).length / times.length;
    return `longest ${times[0].toFixed(0)}, median ${times[times.length >> 1].toFixed(1)}, ${(long * 100).toFixed(0)} %`;
  };
  for (const what of answer) {
    console.log(
      `${what}: ${sum(timesOf(`roll ${what}`, `rest ${what}`))}; ${sum(timesOf(`still ${what}`, `roll ${what}`))}`,
    );
    tell(tasksOf(trace, `roll ${what}`, `rest ${what}`), 3);
  }
}
await film.close();
