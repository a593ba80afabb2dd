// Runs all checks: types, linter, assets, tests, build, and the game in a real browser.
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { findBrowser, installIfNeeded, root, run } from './lib/setup.mjs';

installIfNeeded();
const CHROMIUM = await findBrowser();
const reports = join(root, 'node_modules', '.cache', 'test-reports');
rmSync(reports, { recursive: true, force: true });
mkdirSync(reports, { recursive: true });

let passed = 0;
let failed = 0;
async function step(name, command, args, options) {
  const from = Date.now();
  console.log(`\n== ${name}`);
  const code = await run(command, args, { env: { CHROMIUM }, ...options });
  console.log(`== ${name}: ${code ? 'FAILED' : 'ok'} (${((Date.now() - from) / 1000).toFixed(0)} s)`);
  if (code) failed++;
  return !code;
}
async function tests(project, options) {
  const report = join(reports, `${project}.json`);
  const args = ['run', `--project=${project}`, '--reporter=default', '--reporter=json', `--outputFile.json=${report}`];
  const ok = await step(`tests: ${project}`, 'vitest', args, options);
  try {
    const result = JSON.parse(readFileSync(report, 'utf8'));
    passed += result.numPassedTests;
    // `step` has already counted one failure.
    if (!ok) failed += Math.max(0, result.numFailedTests - 1);
  } catch {
    console.error('no tests ran');
    if (ok) failed++;
  }
}

// The browser tests take longest, and they need the assets and the build. All other steps run with a lower priority.
const lowPriority = { priority: 10 };
const rest = [step('types, linter, format', 'node', ['scripts/check.mjs'], lowPriority)];
if (await step('assets', 'tsx', ['scripts/assets.ts'])) {
  rest.push(tests('unit', lowPriority));
  if (await step('build', 'vite', ['build', '--logLevel', 'warn'])) await tests('browser');
}
await Promise.all(rest);
console.log(`\n${passed} passed, ${failed} failed`);
process.exit(failed ? 1 : 0);
