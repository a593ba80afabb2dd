/** Starts the game in this page with the save that `npm run day` serves. The save stays in this browser tab. */
import { env } from '../../../src/engine';

/** Storage key for the id of the `npm run day` process that provided this tab's save. */
const RUN_KEY = 'dayRun';

const { key: run, storage } = (await (await fetch('/day.json')).json()) as { key: string; storage: [string, string][] };
if (sessionStorage.getItem(RUN_KEY) !== run) {
  sessionStorage.clear();
  for (const [key, text] of [[RUN_KEY, run], ...storage]) sessionStorage.setItem(key, text);
}
env.storage = {
  get: (key) => sessionStorage.getItem(key),
  set: (key, text) => sessionStorage.setItem(key, text),
  remove: (key) => sessionStorage.removeItem(key),
};
await import('../../../src/main');
