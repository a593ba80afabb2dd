// From a fresh copy to a playable address.
import { endWithNpm, install, run } from './lib/setup.mjs';

endWithNpm();
install();
const { register } = await import('tsx/esm/api');
const build = [
  ['tsx', ['scripts/assets.ts']],
  ['vite', ['build', '--logLevel', 'warn']],
];
for (const [command, args] of build) {
  const code = await run(command, args);
  if (code) process.exit(code);
}
// In this process: whatever ends it ends the server.
register();
await import('../services/server.ts');
