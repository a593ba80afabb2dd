/*
 * Runs FrameJobs on a hand-driven clock to check its order, its time limit per frame and its
 * handling of errors.
 */
import { expect, it } from 'vitest';
import { env } from '../../src/engine';
import { FrameJobs } from '../../src/views/world/frameJobs';

it("jobs run in order over several frames, and a job that fails is reported and doesn't stop the others", () => {
  const errors: unknown[][] = [];
  let now = 0;
  Object.assign(env, { perfNow: () => now, error: (...words: unknown[]) => void errors.push(words) });
  const done: number[] = [];
  const frameJobs = new FrameJobs();
  for (let i = 0; i < 7; i++) {
    frameJobs.add(() => {
      now += 1.5;
      if (i === 3) throw new Error('no picture');
      done.push(i);
      if (i === 6) frameJobs.add(() => done.push(7));
    });
  }
  const frames = [0, 0, 0, 0].map(() => {
    frameJobs.run();
    now += 12;
    return done.length;
  });
  // Each job takes 1.5, and a frame stops after three, at 4.5. The second frame runs jobs 3 to 5,
  // but 3 fails, so the count rises by two.
  expect(frames).toEqual([3, 5, 7, 7]);
  expect(done).toEqual([0, 1, 2, 4, 5, 6, 7]);
  expect(errors).toHaveLength(1);
});
