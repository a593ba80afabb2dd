/**
 * `npm run playtest -- --days 30 --habit usual --seed 1`: a player without a browser plays the real game, one line a day.
 * `--habit careful,usual,careless --way all,swap,alone --seed 1-10` lets many play, `--at-once 6` so many side by side. Every tenth morning is
 * kept: `--days 41-60` goes on from there. `--record` writes what they met to content/levels/played.json.
 * `--mode 1,3 --days 51,91` plays modes beside the main line out of these mornings instead, and `--taste any,sniper,axe`
 * in different ways (scripts/lib/playtest/tastes.ts).
 */
import { spawn, type ChildProcess } from 'node:child_process';
import { cpSync, existsSync, mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { join } from 'node:path';
import { build } from 'vite';
import { collectTables } from '../content';
import { CACHE } from '../art/build/cache';
import { tableAssets, tableFolders } from '../content/build/assets';
import type { BundleIndex } from '../src/engine/bundle-index';
import { headless } from '../tests/one-piece';
import { compare } from './lib/playtest/compare';
import { HABITS } from './lib/playtest/habits';
import { compareRuns, type ModeRun } from './lib/playtest/modeRuns';
import type { Life } from './lib/playtest/run';
import { sumUp, tell } from './lib/playtest/summary';
import { VARIANTS } from './lib/playtest/variants';
import { root } from './lib/setup.mjs';

const option = (name: string, fallback: string): string => {
  const at = process.argv.indexOf(`--${name}`);
  return at < 0 ? fallback : (process.argv[at + 1] ?? fallback);
};
const span = (text: string): [string, string] => {
  const [a, b] = text.split('-');
  return b ? [a, b] : ['1', a];
};
const [from, to] = span(option('days', '10'));
const habits = option('habit', 'usual').split(',');
const ways = option('way', 'all').split(',');
for (const [known, names] of [[HABITS, habits] as const, [VARIANTS, ways] as const]) {
  const wrong = names.find((name) => !(name in known));
  if (wrong) throw new Error(`no ${wrong}; there are ${Object.keys(known).join(', ')}`);
}
const [first, last = first] = option('seed', '1').split('-').map(Number);
/** Runs beside the main line, each out of a kept morning. */
const modes = process.argv.includes('--mode') ? option('mode', '1').split(',') : [];
const tastes = option('taste', 'any').split(',');
const atOnce = Number(option('at-once', String(Math.max(1, availableParallelism() >> 1))));

const ASSETS = 'generated/public/assets';
const MORNINGS = join(root, CACHE, 'mornings');
const players = new Set<ChildProcess>();
mkdirSync(MORNINGS, { recursive: true });
// From there the ladder's database is found.
const folder = mkdtempSync(join(root, CACHE, 'playtest-'));
process.on('exit', () => {
  for (const player of players) player.kill();
  rmSync(folder, { recursive: true, force: true });
});
for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => process.exit(1));
// Somebody may be at work on the assets meanwhile.
cpSync(join(root, ASSETS), join(folder, ASSETS), { recursive: true, filter: (path) => !/\.(webp|png)$/.test(path) });
// Numbers count as they stand in content/, built or not.
const index = JSON.parse(readFileSync(join(folder, ASSETS, 'async/index.json'), 'utf8')) as BundleIndex;
for (const [name, part] of Object.entries(tableFolders(await collectTables()))) {
  for (const [table, rows] of Object.entries(tableAssets(part))) {
    const file = index.json[`${name}/${table}`];
    if (file) writeFileSync(join(folder, ASSETS, 'async', file), JSON.stringify(rows));
  }
}
await build({
  ...headless,
  ssr: { ...headless.ssr, external: ['libsql'] },
  build: {
    ssr: 'scripts/lib/playtest/run.ts',
    outDir: folder,
    emptyOutDir: false,
    target: 'node20',
    rolldownOptions: { output: { entryFileNames: 'run.mjs', codeSplitting: false, keepNames: true } },
  },
});

const outings = to
  .split(',')
  .flatMap((day) => modes.flatMap((mode) => tastes.map((taste) => [day, day, MORNINGS, mode, taste])));
const seeds = Array.from({ length: last - first + 1 }, (_, i) => first + i);
const runs = (modes.length ? outings : [[to, from, MORNINGS]]).flatMap((what) =>
  habits.flatMap((habit) => ways.flatMap((way) => seeds.map((seed) => ({ habit, way, seed, what })))),
);
const isAlone = runs.length === 1;
const lives: Life[] = [];
let failed = 0;

/** Plays one to the end. Of many only the last line is told, and what went wrong. */
const play = ({ habit, way, seed, what }: (typeof runs)[number]): Promise<void> =>
  new Promise((done) => {
    const player = spawn(
      process.execPath,
      ['--enable-source-maps', join(folder, 'run.mjs'), habit, way, String(seed), ...what],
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
      const story = join(folder, `${habit}-${way}-${seed}.json`);
      if (existsSync(story)) lives.push(JSON.parse(readFileSync(story, 'utf8')) as Life);
      done();
    });
  });

await Promise.all(
  Array.from({ length: atOnce }, async () => {
    for (let next = runs.shift(); next; next = runs.shift()) await play(next);
  }),
);
const found = readdirSync(folder).filter((name) => name.endsWith('.outing'));
if (found.length > 1) {
  const all = found.map((name) => JSON.parse(readFileSync(join(folder, name), 'utf8')) as ModeRun[]);
  console.log(`\n${compareRuns(all).join('\n')}`);
}
/** What days are like is told of those who use everything. */
const plain = modes.length ? [] : lives.filter(({ way }) => way === 'all');
if (plain.length) console.log(`\n${tell(plain).join('\n')}`);
if (lives.length && !modes.length) console.log(`\n${compare(lives).join('\n')}`);
if (process.argv.includes('--record'))
  writeFileSync(join(root, 'content/levels/played.json'), `${JSON.stringify(sumUp(plain))}\n`);
process.exitCode = failed ? 1 : 0;
