// Common setup for all commands. This file only uses Node.js itself, because it runs before any package is installed.
import { spawn, spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { availableParallelism, setPriority } from 'node:os';
import { delimiter, dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { updatePackages } from './packages.mjs';

export const root = join(dirname(fileURLToPath(import.meta.url)), '..', '..');

/** Installs the packages if they don't match the lock file. Exits if that fails. */
export function installIfNeeded() {
  const fault = updatePackages();
  if (!fault) return;
  console.error(`The packages can't be installed: ${fault}`);
  process.exit(1);
}

/**
 * Exits when npm exits. If npm is killed, it can't forward the signal, so this watches for a change of the parent
 * processes.
 */
export function exitWhenNpmExits() {
  if (!process.env.npm_lifecycle_event) return;
  const above = () => {
    const stat = `/proc/${process.ppid}/stat`;
    const shell = existsSync(stat) ? /\((?:ba|da)?sh\) \S (\d+)/.exec(readFileSync(stat, 'utf8')) : null;
    return `${process.ppid} ${shell?.[1]}`;
  };
  const parents = above();
  setInterval(() => above() === parents || process.exit(1), 500).unref();
}

/**
 * Runs a program from node_modules and returns its exit code. With a `priority` above 0, other programs get the
 * processor first.
 */
export function run(command, args, { priority = 0, ...options } = {}) {
  const path = `${join(root, 'node_modules', '.bin')}${delimiter}${process.env.PATH}`;
  // Pictures are drawn in the thread pool. Its default size is 4, and can only be changed before a program starts.
  const threads = { UV_THREADPOOL_SIZE: String(Math.max(4, availableParallelism())) };
  return new Promise((resolve) => {
    const child = spawn(command, args, {
      cwd: root,
      stdio: 'inherit',
      shell: process.platform === 'win32',
      ...options,
      env: { ...threads, ...process.env, PATH: path, ...options.env },
    });
    if (priority && child.pid) setPriority(child.pid, priority);
    child.on('error', (error) => {
      console.error(`${command}: ${error.message}`);
      resolve(1);
    });
    child.on('exit', (code) => resolve(code ?? 1));
  });
}

const BROWSERS = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];
const onPath = () => {
  for (const dir of (process.env.PATH ?? '').split(delimiter)) {
    for (const name of BROWSERS) if (dir && existsSync(join(dir, name))) return join(dir, name);
  }
  return null;
};

/**
 * Returns the path of a Chromium browser. Uses the environment variable CHROMIUM, then searches PATH, then installs the
 * browser.
 */
export async function findBrowser() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  const found = onPath();
  if (found) return found;
  if (process.getuid?.() === 0 && spawnSync('apt-get', ['--version']).status === 0) {
    console.log('Installing Chromium …');
    const quiet = {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    };
    spawnSync('apt-get', ['update', '-qq'], quiet);
    spawnSync('apt-get', ['install', '-y', '-qq', 'chromium', 'fonts-noto-cjk'], quiet);
    const now = onPath();
    if (now) return now;
  }
  const { chromium } = await import('playwright-core');
  if (!existsSync(chromium.executablePath())) await run('playwright-core', ['install', 'chromium']);
  if (existsSync(chromium.executablePath())) return chromium.executablePath();
  throw new Error('Chromium not found. Install it, or set the environment variable CHROMIUM to its path.');
}
