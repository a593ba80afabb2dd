// Everything that must hold: types, linter, assets, tests, build, and the game in a real browser.
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { browser, install, root, run } from './lib/setup.mjs';

install();
const CHROMIUM = await browser();
const reports = join(root, 'node_modules', '.cache', 'test-reports');
rmSync(reports, { recursive: true, force: true });
mkdirSync(reports, { recursive: true });

let passed = 0;
let failed = 0;
async function step(name, command, args, env) {
  const from = Date.now();
  console.log(`\n== ${name}`);
  const code = await run(command, args, { env: { CHROMIUM, ...env } });
  console.log(`== ${name}: ${code ? 'FAILED' : 'ok'} (${((Date.now() - from) / 1000).toFixed(0)} s)`);
  if (code) failed++;
  return !code;
}
async function tests(...projects) {
  const report = join(reports, 'tests.json');
  const ok = await step('tests', 'vitest', [
    'run',
    ...projects.map((project) => `--project=${project}`),
    '--reporter=default',
    '--reporter=json',
    `--outputFile.json=${report}`,
  ]);
  try {
    const result = JSON.parse(readFileSync(report, 'utf8'));
    passed += result.numPassedTests;
    // The step itself counts as one.
    if (!ok) failed += Math.max(0, result.numFailedTests - 1);
  } catch {
    console.error('no test ran');
    if (ok) failed++;
  }
}

const check = step('types, linter, format', 'node', ['scripts/check.mjs']);
if (await step('assets', 'tsx', ['scripts/assets.ts'])) {
  const isBuilt = await step('build', 'vite', ['build', '--logLevel', 'warn']);
  await (isBuilt ? tests() : tests('unit'));
}
await check;
console.log(`\n${passed} passed, ${failed} failed`);
process.exit(failed ? 1 : 0);
