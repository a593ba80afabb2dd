// Checks types, linter rules and formatting in parallel.
import { installIfNeeded, run } from './lib/setup.mjs';

installIfNeeded();
/**
 * Each run yields an exit code, so a check that reports problems doesn't keep the others from
 * finishing.
 */
const codes = await Promise.all([
  run('tsc', ['-p', '.']),
  run('eslint', ['.', '--cache', '--cache-location', 'node_modules/.cache/eslint']),
  run('prettier', [
    '--check',
    '--log-level',
    'warn',
    '--cache',
    '--cache-location',
    'node_modules/.cache/prettier/.prettier-cache',
    '.',
  ]),
]);
// One nonzero code is enough: [0, 1, 0] exits with 1.
process.exit(codes.some(Boolean) ? 1 : 0);
