import { afterAll, vi } from 'vitest';
import { settings } from '../src/configs';
import { app, assets, env, memoryStore, scenes, viewport, type TimerHandle } from '../src/engine';
import { resetGame, waitForAnswers } from '../headless/harness';

const initialValues = [env, app, scenes, settings, viewport].map((one) => [one, { ...one }] as const);
/** Real timers that tests have started. Some may still be running. */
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
 * All test files of a worker share one loaded game, because loading it takes longer than most tests. This hook resets
 * everything after each file.
 */
afterAll(async () => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  vi.unstubAllEnvs();
  await waitForAnswers();
  resetGame();
  timers.forEach(clearTimer);
  assets._prefabs.clear();
  for (const [bundle, all] of prefabs) assets._prefabs.set(bundle, new Map(all));
  for (const [one, as] of initialValues) Object.assign(one, as);
  env.storage = memoryStore(new Map());
  // Unloads only the modules of the tests. The game stays loaded.
  vi.resetModules();
});
