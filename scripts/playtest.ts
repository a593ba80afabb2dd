/**
 * `npm run playtest -- --days 30 --habit usual --seed 1`: a player without a browser plays the real game, one line a day.
 * `--habit careful,usual,careless --seed 1-10` lets many play side by side.
 */
import { spawn, type ChildProcess } from 'node:child_process';
import { cpSync, mkdtempSync, rmSync } from 'node:fs';
import { availableParallelism, tmpdir } from 'node:os';
import { join } from 'node:path';
import { build } from 'vite';
import { root } from './lib/setup.mjs';

const option = (name: string, usual: string): string => {
  const at = process.argv.indexOf(`--${name}`);
  return at < 0 ? usual : (process.argv[at + 1] ?? usual);
};
const days = option('days', '10');
const habits = option('habit', 'usual').split(',');
const [first, last = first] = option('seed', '1').split('-').map(Number);

const ASSETS = 'generated/public/assets';
const players = new Set<ChildProcess>();
const folder = mkdtempSync(join(tmpdir(), 'playtest-'));
process.on('exit', () => {
  for (const player of players) player.kill();
  rmSync(folder, { recursive: true, force: true });
});
for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => process.exit(1));
// Somebody may be at work on the tables meanwhile.
cpSync(join(root, ASSETS), join(folder, ASSETS), { recursive: true, filter: (path) => !/\.(webp|png)$/.test(path) });
await build({
  configFile: false,
  root,
  logLevel: 'error',
  publicDir: false,
  ssr: { noExternal: true },
  build: {
    ssr: 'scripts/lib/playtest/run.ts',
    outDir: folder,
    emptyOutDir: false,
    target: 'node20',
    rolldownOptions: { output: { entryFileNames: 'run.mjs', codeSplitting: false, keepNames: true } },
  },
});

const runs = habits.flatMap((habit) =>
  Array.from({ length: last - first + 1 }, (_, i) => ({ habit, seed: first + i })),
);
const isAlone = runs.length === 1;
let failed = 0;

/** Plays one to the end. Of many only the last line is told, and what went wrong. */
const play = ({ habit, seed }: (typeof runs)[number]): Promise<void> =>
  new Promise((done) => {
    const player = spawn(
      process.execPath,
      ['--enable-source-maps', join(folder, 'run.mjs'), habit, String(seed), days],
      {
        cwd: folder,
        stdio: ['ignore', isAlone ? 'inherit' : 'pipe', 'inherit'],
      },
    );
    players.add(player);
    const lines: string[] = [];
    player.stdout?.on('data', (text) => lines.push(String(text)));
    player.on('exit', (code) => {
      players.delete(player);
      if (code) failed++;
      if (!isAlone) {
        const told = lines.join('').trimEnd().split('\n');
        const from = told.findIndex((line) => /^(stuck|error|lost|playtest)/.test(line));
        console.log(`seed ${seed}, ${told.slice(Math.max(from, 0)).join('\n')}`);
      }
      done();
    });
  });

await Promise.all(
  Array.from({ length: Math.max(1, availableParallelism() >> 1) }, async () => {
    for (let next = runs.shift(); next; next = runs.shift()) await play(next);
  }),
);
process.exitCode = failed ? 1 : 0;
