/**
 * `npx tsx scripts/bench/spikes.ts [SECONDS [street,night]]`: lists the frames that take too long on a cheap phone,
 * during a fight in a crowded street and during a night at the camp. The second argument selects the fights. Each fight
 * runs several times, and only the fastest run of each frame counts. This excludes delays caused by other programs.
 */
import { openGamePage } from '../lib/game-page';
import { SCREEN } from './fight';
import { startTrace, type Task } from './trace';

const seconds = Number(process.argv[2] ?? 20);
const ROUNDS = 3;
/** Frames that take longer than this are listed, in milliseconds. */
const LONG_FRAME = 16;

/** Runs a fight and returns the main thread's task in each frame. */
async function measureFight(name: string): Promise<Task[]> {
  const gamePage = await openGamePage({ save: 'middle', day: 20, builtPage: 'scripts/bench/game.html', ...SCREEN });
  const { page } = gamePage;
  await page.evaluate(`fights.${name}()`);
  const stop = await startTrace(page.context().browser()!, page);
  await page.evaluate(`performance.mark('from'); game.runFrames(${seconds * 60})`);
  const trace = await stop();
  await gamePage.close();
  const from = trace.marks.get('from')!;
  return trace.frames.filter((at) => at >= from).map((at) => trace.tasks.filter((task) => task.at <= at).at(-1)!);
}

for (const name of process.argv[3]?.split(',') ?? ['street', 'night']) {
  const rounds: Task[][] = [];
  for (let round = 0; round < ROUNDS; round++) rounds.push(await measureFight(name));
  const frames = rounds[0].map((_, i) => rounds.map((tasks) => tasks[i]).filter(Boolean));
  const best = frames.map((tasks, frame) => ({
    frame,
    time: Math.min(...tasks.map(({ time }) => time)),
    why: tasks.map(({ why }) => why.split(', ').slice(0, 4).join(', ')).join(' | '),
  }));
  best.sort((a, b) => b.time - a.time);
  const long = best.filter(({ time }) => time > LONG_FRAME);
  console.log(
    `${name}: median ${best[best.length >> 1].time.toFixed(1)} ms, ${long.length} of ${best.length} frames above ${LONG_FRAME} ms`,
  );
  for (const { frame, time, why } of long.slice(0, 20)) {
    console.log(`${time.toFixed(0).padStart(6)} ms ${(frame / 60).toFixed(1).padStart(5)} s  ${why}`);
  }
}
