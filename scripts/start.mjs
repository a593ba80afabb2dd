// From a fresh copy to a playable address.
import { install, run } from './lib/setup.mjs';

install();
const build = [
  ['tsx', ['scripts/assets.ts']],
  ['vite', ['build', '--logLevel', 'warn']],
];
for (const [command, args] of build) {
  const code = await run(command, args);
  if (code) process.exit(code);
}
process.exit(await run('tsx', ['services/server.ts', ...process.argv.slice(2)]));
