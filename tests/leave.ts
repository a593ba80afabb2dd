import { afterAll, vi } from 'vitest';
import { settings } from '../src/configs';
import { app, assets, env, memoryStore, scenes, viewport, type TimerHandle } from '../src/engine';
import { forget, settled } from './harness';

const usual = [env, app, scenes, settings, viewport].map((one) => [one, { ...one }] as const);
/** Timers of whoever plays without a clock of its own: somebody may still wait for an answer that never comes. */
const timers = new Set<TimerHandle>();
const { setInterval, setTimeout, clearTimer } = env;
const track = (start: typeof setInterval) => (fn: () => void, ms: number) => {
  const timer = start(fn, ms);
  timers.add(timer);
  return timer;
};
Object.assign(env, { setInterval: track(setInterval), setTimeout: track(setTimeout) });
const prefabs = [...assets._prefabs].map(([bundle, all]) => [bundle, new Map(all)] as const);

/**
 * Files of tests take turns with one loaded game: loading it for each would take longer than most of them play. So each
 * leaves everything as it was.
 */
afterAll(async () => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  vi.unstubAllEnvs();
  await settled();
  forget();
  timers.forEach(clearTimer);
  assets._prefabs.clear();
  for (const [bundle, all] of prefabs) assets._prefabs.set(bundle, new Map(all));
  for (const [one, as] of usual) Object.assign(one, as);
  env.storage = memoryStore(new Map());
  // What belongs to the tests themselves is loaded anew.
  vi.resetModules();
});
