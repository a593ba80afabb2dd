/**
 * `npx tsx scripts/bench/spikes.ts [SECONDS]`: frames that a cheap phone doesn't manage in a full street, where zombies fall
 * and others come, and in a night of the camp. The same fight is fought several times, and of each frame the quickest
 * counts: what is left is the game's own.
 */
import { openFilm } from '../lib/film';
import { SCREEN } from './fight';
import { startTrace, type Task } from './trace';

const seconds = Number(process.argv[2] ?? 20);
const ROUNDS = 3;
/** Milliseconds that a frame may take on a phone. */
const LONG = 16;

/** What the page did in each frame. */
async function fight(name: string): Promise<Task[]> {
  const film = await openFilm({ save: 'middle', day: 20, built: 'scripts/bench/game.html', ...SCREEN });
  const { page } = film;
  await page.evaluate(`fights.${name}()`);
  const stop = await startTrace(page.context().browser()!, page);
  await page.evaluate(`performance.mark('from'); film.run(${seconds * 60})`);
  const trace = await stop();
  await film.close();
  const from = trace.marks.get('from')!;
  return trace.frames.filter((at) => at >= from).map((at) => trace.tasks.filter((task) => task.at <= at).at(-1)!);
}

for (const name of process.argv[3]?.split(',') ?? ['street', 'night']) {
  const rounds: Task[][] = [];
  for (let round = 0; round < ROUNDS; round++) rounds.push(await fight(name));
  const frames = rounds[0].map((_, i) => rounds.map((tasks) => tasks[i]).filter(Boolean));
  const best = frames.map((tasks, frame) => ({
    frame,
    time: Math.min(...tasks.map(({ time }) => time)),
    why: tasks.map(({ why }) => why.split(', ').slice(0, 4).join(', ')).join(' | '),
  }));
  best.sort((a, b) => b.time - a.time);
  const long = best.filter(({ time }) => time > LONG);
  console.log(
    `${name}: median ${best[best.length >> 1].time.toFixed(1)} ms, ${long.length} of ${best.length} frames above ${LONG} ms`,
  );
  for (const { frame, time, why } of long.slice(0, 20)) {
    console.log(`${time.toFixed(0).padStart(6)} ms ${(frame / 60).toFixed(1).padStart(5)} s  ${why}`);
  }
}
