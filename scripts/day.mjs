// `npm run day -- 60` starts the game on day 60. It also works in a fresh clone.
import { exitWhenNpmExits, installIfNeeded, run } from './lib/setup.mjs';

exitWhenNpmExits();
installIfNeeded();
const code = await run('tsx', ['scripts/assets.ts']);
if (code) process.exit(code);
const { register } = await import('tsx/esm/api');
register();
await import('./lib/day/serve.ts');
