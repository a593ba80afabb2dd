// `npm start`: installs and builds the game, then serves it. Works in a fresh clone.
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { updatePackages, versionBefore } from './lib/packages.mjs';
import { exitWhenNpmExits, root, run } from './lib/setup.mjs';

exitWhenNpmExits();
const fault = updatePackages();
const before = fault ? versionBefore() : null;
if (fault) {
  console.error(`The packages of this version can't be installed: ${fault}`);
  console.error('Fix the problem, then run "npm start" again.');
  if (!before) process.exit(1);
  console.error(`Starting the previous version instead: ${before.name}`);
  process.env.DATA ??= join(root, 'data');
}
// Run the server in this process, so that it ends when this process ends.
const { register } = await import('tsx/esm/api');
register();
const { startServer } = await import(pathToFileURL(join(before?.folder ?? root, 'services', 'server.ts')).href);
await startServer(async () => {
  // The previous version uses the page that is already built.
  if (before) return;
  const code = (await run('tsx', ['scripts/assets.ts'])) || (await run('vite', ['build', '--logLevel', 'warn']));
  if (!code) return;
  if (!existsSync(join(root, 'dist', 'index.html'))) process.exit(code);
  console.error("This version's page can't be built, so players get the previous one.");
});
