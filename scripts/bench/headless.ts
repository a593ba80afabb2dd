/*
 * Measures how fast the crowd runs without drawing, and how the heap changes, by moving and
 * stepping it in a plain loop.
 */
import { director } from '../../src/engine';
import { buildCrowd } from './crowd';

const FRAMES = 36_000;
const DT = 1 / 60;

// The benchmark's crowd, without rendering.
const move = await buildCrowd(null);
const play = (frames: number): void => {
  for (let i = 0; i < frames; i++) {
    move();
    director.step(DT);
  }
};
const heap = (): number => {
  globalThis.gc?.();
  return process.memoryUsage().heapUsed / 1e6;
};

// Warm up first, so that start-up work counts in neither the time nor the first heap value.
play(2000);
const before = heap();
const from = performance.now();
play(FRAMES);
const seconds = (performance.now() - from) / 1000;
console.log(
  `without rendering: ${((FRAMES * DT) / seconds).toFixed(0)} times as fast as real time, ` +
    `heap ${before.toFixed(1)} MB, after ten minutes ${heap().toFixed(1)} MB`,
);
