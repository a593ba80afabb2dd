/*
 * Exercises the update and fallback functions of the packages module in a throwaway project
 * folder, where each test decides whether an install succeeds. Every test begins with a copy of
 * the module and with a lock file and installed packages that agree on version 1. It then rewrites
 * the lock file and the npm script, calls the module in a child process, and reads the installed
 * version back from the lock file inside node_modules.
 */
import { execFileSync, spawnSync } from 'node:child_process';
import { chmodSync, cpSync, existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { delimiter, join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';

/** The folder of a small test project, in which npm is a shell script. */
let root: string;
const write = (file: string, text: string): void => {
  mkdirSync(join(root, file, '..'), { recursive: true });
  writeFileSync(join(root, file), text);
};
/**
 * The optional package is absent from what installed() lists. With both at version 1 and a failing
 * npm, an update must still return null, so this difference must not count as outdated.
 */
const lock = (version: string): string =>
  JSON.stringify({
    packages: { '': {}, 'node_modules/a': { version }, 'node_modules/elsewhere': { version, optional: true } },
  });
const installed = (version: string): string => JSON.stringify({ packages: { 'node_modules/a': { version } } });
const installedVersion = (): string =>
  JSON.parse(readFileSync(join(root, 'node_modules/.package-lock.json'), 'utf8')).packages['node_modules/a'].version;

function setNpm(script: string): void {
  write('bin/npm', `#!/bin/sh\n${script}\n`);
  chmodSync(join(root, 'bin/npm'), 0o755);
}
/** Calls a function of the packages module in a separate process, and returns its result. */
function call<Result>(name: string): Result {
  // The result travels on stderr, so parsing fails if anything else is printed there. The function
  // isn't awaited: a promise would arrive as {}.
  const code = `import('./scripts/lib/packages.mjs').then((m) => console.error(JSON.stringify(m.${name}())))`;
  // The test's bin folder comes first, so its npm is found before a real one.
  const env = { ...process.env, PATH: `${join(root, 'bin')}${delimiter}${process.env.PATH}` };
  return JSON.parse(spawnSync(process.execPath, ['-e', code], { cwd: root, env, encoding: 'utf8' }).stderr);
}
const git = (...args: string[]): Buffer =>
  execFileSync('git', ['-c', 'user.name=a', '-c', 'user.email=a@example.com', ...args], { cwd: root });

beforeEach(() => {
  root = mkdtempSync(join(tmpdir(), 'night-camp-'));
  cpSync(join(import.meta.dirname, '../../scripts/lib/packages.mjs'), join(root, 'scripts/lib/packages.mjs'));
  write('node_modules/.package-lock.json', installed('1'));
  write('package.json', '{}');
  write('package-lock.json', lock('1'));
});
afterEach(() => rmSync(root, { recursive: true }));

it('an update keeps the previous packages, so that going back needs no network', () => {
  setNpm('exit 1');
  expect(call('updatePackages')).toBe(null);
  write('package-lock.json', lock('2'));
  // Without -p, mkdir fails if node_modules still exists, so this install works only after the old
  // folder has been moved away.
  setNpm(`mkdir node_modules && echo '${installed('2')}' > node_modules/.package-lock.json`);
  expect([call('updatePackages'), installedVersion()]).toEqual([null, '2']);
  // From here on npm fails, so both version 1 and the return to version 2 must come from kept
  // packages.
  setNpm('exit 1');
  for (const version of ['1', '2']) {
    write('package-lock.json', lock(version));
    expect([call('updatePackages'), installedVersion()]).toEqual([null, version]);
  }
});

it('without a network, the packages stay unchanged and the previous version can run', () => {
  write('services/server.ts', 'old');
  write('services/content/operator.json', '{}');
  // Since dist is ignored, the old commit doesn't contain it, and versionBefore has to provide it
  // in another way.
  write('.gitignore', 'node_modules\ndist\nbin');
  write('dist/index.html', 'old');
  git('init', '-q');
  git('add', '.');
  git('commit', '-qm', 'Old');
  write('services/server.ts', 'new');
  write('package-lock.json', lock('2'));
  git('commit', '-qam', 'New');
  // Simulate an operator who has edited the content file.
  write('services/content/operator.json', '{"notice":1}');

  // This npm deletes the installed packages before it fails, so finding version 1 afterwards
  // proves that they were preserved.
  setNpm('rm -rf node_modules; echo "npm error request to https://example.com failed" >&2; exit 1');
  expect([call('updatePackages'), installedVersion()]).toEqual(['request to https://example.com failed', '1']);
  const before = call<{ folder: string; name: string }>('versionBefore');
  expect(before.name).toContain('Old');
  const read = (file: string): string => readFileSync(join(before.folder, file), 'utf8');
  expect(['services/server.ts', 'services/content/operator.json', 'dist/index.html'].map(read)).toEqual([
    'old',
    '{"notice":1}',
    'old',
  ]);
  expect(existsSync(join(root, 'node_modules/.next'))).toBe(false);
});
