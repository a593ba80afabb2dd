// The packages in node_modules: installed beside the old ones, and exchanged for them when they are complete.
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
/** The packages of the version before: going back to it needs no network. */
const previous = join(current, '.previous');
const next = join(current, '.next');
/** Where the packages lie while they are exchanged. */
const leaving = join(root, 'node_modules.old');
const coming = join(root, 'node_modules.new');

const readJson = (file) => (existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : null);

/** Whether a folder holds all that a lock file asks for. Packages for other systems are optional. */
function holds(folder, lock) {
  const installed = readJson(join(folder, '.package-lock.json'))?.packages ?? {};
  return Object.entries(lock.packages).every(([path, { version, integrity, optional }]) => {
    if (!path) return true;
    const found = installed[path];
    return found ? found.version === version && found.integrity === integrity : optional;
  });
}

/**
 * Versions up to January 2027 delete the packages and install them anew when the lock file is younger. Whoever goes back to one
 * may be without a network.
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

/** Makes node_modules fit the lock file. Returns why that failed; then they are as they were. */
export function updatePackages() {
  try {
    return install();
  } catch (error) {
    // The folder can't be written to, for instance.
    return error.message;
  }
}

function install() {
  // It was killed between two renames.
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
  // A registry that is out of reach is asked twice, not for minutes: the server may be waiting.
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
 * The last version on this machine that the installed packages fit, in a folder of its own, with the page that was built last
 * and the operator's texts. Null when there is none.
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
    // Not a clone.
    return null;
  }
}
