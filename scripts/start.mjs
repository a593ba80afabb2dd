// From a fresh copy to a playable address.
import { exitWhenNpmExits, installIfNeeded, run } from './lib/setup.mjs';

exitWhenNpmExits();
installIfNeeded();
// The server runs in this process, so that it ends with it.
const { register } = await import('tsx/esm/api');
register();
const { startServer } = await import('../services/server.ts');
await startServer(async () => {
  const code = (await run('tsx', ['scripts/assets.ts'])) || (await run('vite', ['build', '--logLevel', 'warn']));
  if (code) process.exit(code);
});
