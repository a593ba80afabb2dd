// Manages the packages in node_modules. New packages are installed into a separate folder, and replace the old ones
// when they are complete.
import { execFileSync, spawnSync } from 'node:child_process';
import {
  copyFileSync,
  cpSync,
  existsSync,
  mkdirSync,
  readFileSync,
  renameSync,
  rmSync,
  symlinkSync,
  utimesSync,
} from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = join(dirname(fileURLToPath(import.meta.url)), '..', '..');
const current = join(root, 'node_modules');
/** The packages of the previous version, kept so that you can return to it without a network connection. */
const previous = join(current, '.previous');
const next = join(current, '.next');
/** Temporary folders for the packages while they are swapped. */
const leaving = join(root, 'node_modules.old');
const coming = join(root, 'node_modules.new');

const readJson = (file) => (existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : null);

/** Whether a folder contains all packages that a lock file requires. Packages for other systems are optional. */
function holds(folder, lock) {
  const installed = readJson(join(folder, '.package-lock.json'))?.packages ?? {};
  return Object.entries(lock.packages).every(([path, { version, integrity, optional }]) => {
    if (!path) return true;
    const found = installed[path];
    return found ? found.version === version && found.integrity === integrity : optional;
  });
}

/**
 * Versions of the game up to January 2027 delete and reinstall the packages if package-lock.json is newer than the list
 * of installed packages. Without a network connection, that would fail. The list therefore gets a date in the far
 * future.
 */
function keepFromOldVersions() {
  const list = join(current, '.package-lock.json');
  const later = new Date('2100-01-01');
  if (existsSync(list)) utimesSync(list, later, later);
}

function exchange(folder) {
  rmSync(leaving, { recursive: true, force: true });
  rmSync(coming, { recursive: true, force: true });
  renameSync(folder, coming);
  if (existsSync(current)) renameSync(current, leaving);
  renameSync(coming, current);
  keepFromOldVersions();
  if (!existsSync(leaving)) return;
  for (const name of ['.previous', '.next']) rmSync(join(leaving, name), { recursive: true, force: true });
  renameSync(leaving, previous);
}

/**
 * Makes node_modules match the lock file. Returns null on success. After a failure, returns the reason and leaves the
 * packages unchanged.
 */
export function updatePackages() {
  try {
    return install();
  } catch (error) {
    // For example, the folder isn't writable.
    return error.message;
  }
}

function install() {
  // This happens if an earlier run was killed between the two renames.
  if (!existsSync(current) && existsSync(leaving)) renameSync(leaving, current);
  const lock = readJson(join(root, 'package-lock.json'));
  if (holds(current, lock)) return null;
  if (holds(previous, lock)) {
    exchange(previous);
    return null;
  }
  console.log('Installing packages …');
  keepFromOldVersions();
  rmSync(next, { recursive: true, force: true });
  mkdirSync(next, { recursive: true });
  for (const name of ['package.json', 'package-lock.json', '.npmrc'])
    if (existsSync(join(root, name))) copyFileSync(join(root, name), join(next, name));
  // If the registry is unreachable, npm only retries once, because the server may be waiting to start.
  const args =
    'ci --include=dev --loglevel=error --fetch-retries=1 --fetch-retry-mintimeout=1000 --fetch-timeout=30000';
  const isWindows = process.platform === 'win32';
  const options = { cwd: next, encoding: 'utf8', stdio: ['ignore', 'ignore', 'pipe'], shell: isWindows };
  const { status, stderr, error } = spawnSync(isWindows ? 'npm.cmd' : 'npm', args.split(' '), options);
  if (status !== 0) {
    rmSync(next, { recursive: true, force: true });
    const reasons = (stderr ?? '').split('\n').map((line) => line.replace(/^npm error\s*/, ''));
    return error?.message ?? reasons.find((line) => /\w+: |failed/.test(line)) ?? reasons.join('\n');
  }
  exchange(join(next, 'node_modules'));
  return null;
}

/**
 * Finds the most recent version on this machine that works with the installed packages. Extracts it into a separate
 * folder, with the last built page and the operator's texts. Returns null if there is no such version.
 */
export function versionBefore() {
  const git = (...args) => execFileSync('git', args, { cwd: root, encoding: 'utf8', stdio: 'pipe', maxBuffer: 1e8 });
  const folder = join(current, '.before');
  try {
    const commits = new Set(git('reflog', '-n', '100', '--format=%H').split('\n').filter(Boolean));
    const commit = [...commits].find((one) => holds(current, JSON.parse(git('show', `${one}:package-lock.json`))));
    if (!commit || !existsSync(join(root, 'dist', 'index.html'))) return null;
    rmSync(folder, { recursive: true, force: true });
    mkdirSync(folder);
    git('archive', '--output', join(folder, 'all.tar'), commit);
    execFileSync('tar', ['-xf', 'all.tar'], { cwd: folder });
    const operator = join('services', 'content', 'operator.json');
    cpSync(join(root, operator), join(folder, operator));
    symlinkSync(join(root, 'dist'), join(folder, 'dist'), 'junction');
    return { folder, name: git('log', '-1', '--format=%h of %cs: %s', commit).trim() };
  } catch {
    // For example, this folder isn't a git clone.
    return null;
  }
}
