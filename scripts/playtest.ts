/**
 * `npm run playtest -- --days 30`: simulates a player of the real game without a browser, and prints a line for each
 * day. docs/simulations.md explains the options. `--record` writes the days of the variant "all" to
 * content/levels/played.json.
 */
import { spawn, type ChildProcess } from 'node:child_process';
import { cpSync, existsSync, mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { build } from 'vite';
import { collectTables } from '../content';
import { CACHE } from '../art/build/cache';
import { tableAssets, tableFolders } from '../content/build/assets';
import type { BundleIndex } from '../src/engine/bundle-index';
import { headlessBuild } from '../headless/bundled-game';
import { describeBridge, type BridgeRun } from './lib/playtest/bridgeRoutine';
import { playthroughStatistics } from './lib/playtest/playthroughStatistics';
import { HABITS } from './lib/playtest/habits';
import { compareRuns, type ModeRun } from './lib/playtest/modeRuns';
import { describeFights, type FightCounts } from './lib/playtest/fightWatch';
import { describeNights, type NightRun } from './lib/playtest/nightRoutine';
import type { Playthrough } from './lib/playtest/run';
import { summarizeDays, describePlaythroughs } from './lib/playtest/summary';
import { VARIANTS } from './lib/playtest/variants';
import { root } from './lib/setup.mjs';

const { values: options } = parseArgs({
  options: {
    days: { type: 'string', default: '10' },
    habit: { type: 'string', default: 'usual' },
    variant: { type: 'string', default: 'all' },
    seed: { type: 'string', default: '1' },
    mode: { type: 'string' },
    tactic: { type: 'string', default: 'any' },
    level: { type: 'string' },
    'at-once': { type: 'string', default: String(Math.max(1, availableParallelism() >> 1)) },
    record: { type: 'boolean' },
  },
});
const span = (text: string): [string, string] => {
  const [a, b] = text.split('-');
  return b ? [a, b] : ['1', a];
};
const [from, to] = span(options.days);
const habits = options.habit.split(',');
const variants = options.variant.split(',');
for (const [known, names] of [[HABITS, habits] as const, [VARIANTS, variants] as const]) {
  const wrong = names.find((name) => !(name in known));
  if (wrong) throw new Error(`unknown name "${wrong}", available: ${Object.keys(known).join(', ')}`);
}
const [first, last = first] = options.seed.split('-').map(Number);
/** The side modes to play. Each run starts from a snapshot of an earlier playthrough. */
const modes = options.mode?.split(',') ?? [];
const tactics = options.tactic.split(',');
const atOnce = Number(options['at-once']);

const ASSETS = 'generated/public/assets';
const MORNINGS = join(root, CACHE, 'mornings');
const players = new Set<ChildProcess>();
mkdirSync(MORNINGS, { recursive: true });
// This folder must be inside the project. Otherwise, the ladder's services can't find their database driver.
const folder = mkdtempSync(join(root, CACHE, 'playtest-'));
process.on('exit', () => {
  for (const player of players) player.kill();
  rmSync(folder, { recursive: true, force: true });
});
for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => process.exit(1));
// Use a copy of the assets, because a build may change the originals while the players run.
cpSync(join(root, ASSETS), join(folder, ASSETS), { recursive: true, filter: (path) => !/\.(webp|png)$/.test(path) });
// Take the tables directly from content/, so that changes can be tested without a build.
const index = JSON.parse(readFileSync(join(folder, ASSETS, 'async/index.json'), 'utf8')) as BundleIndex;
for (const [name, part] of Object.entries(tableFolders(await collectTables()))) {
  for (const [table, rows] of Object.entries(tableAssets(part))) {
    const file = index.json[`${name}/${table}`];
    if (file) writeFileSync(join(folder, ASSETS, 'async', file), JSON.stringify(rows));
  }
}
await build({
  ...headlessBuild,
  ssr: { ...headlessBuild.ssr, external: ['libsql'] },
  build: {
    ssr: 'scripts/lib/playtest/run.ts',
    outDir: folder,
    emptyOutDir: false,
    target: 'node20',
    rolldownOptions: { output: { entryFileNames: 'run.mjs', codeSplitting: false, keepNames: true } },
  },
});

const isBridge = options.mode === 'bridge';
/** Arguments for run.ts after HABIT, VARIANT and SEED: LAST, FIRST, MORNINGS, MODE, TACTIC and LEVEL. */
const modeRunArgs = isBridge
  ? [[to, from, MORNINGS, 'bridge', '', options.level ?? '']]
  : (options.level ?? to)
      .split(',')
      .flatMap((one) =>
        modes.flatMap((mode) =>
          tactics.map((tactic) =>
            options.level ? ['', '', MORNINGS, mode, tactic, one] : [one, one, MORNINGS, mode, tactic],
          ),
        ),
      );
const seeds = Array.from({ length: last - first + 1 }, (_, i) => first + i);
const runs = (modes.length ? modeRunArgs : [[to, from, MORNINGS]]).flatMap((runArgs) =>
  habits.flatMap((habit) => variants.flatMap((variant) => seeds.map((seed) => ({ habit, variant, seed, runArgs })))),
);
const isAlone = runs.length === 1;
const playthroughs: Playthrough[] = [];
let failed = 0;

/** Runs one player to the end. If there are several players, only prints the summary and errors of each. */
const play = ({ habit, variant, seed, runArgs }: (typeof runs)[number]): Promise<void> =>
  new Promise((done) => {
    const player = spawn(
      process.execPath,
      ['--enable-source-maps', join(folder, 'run.mjs'), habit, variant, String(seed), ...runArgs],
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
      const playthroughFile = join(folder, `${habit}-${variant}-${seed}.json`);
      if (existsSync(playthroughFile))
        playthroughs.push(JSON.parse(readFileSync(playthroughFile, 'utf8')) as Playthrough);
      done();
    });
  });

await Promise.all(
  Array.from({ length: atOnce }, async () => {
    for (let next = runs.shift(); next; next = runs.shift()) await play(next);
  }),
);
const readRuns = <Run>(ending: string): Run[][] =>
  readdirSync(folder)
    .filter((name) => name.endsWith(ending))
    .map((name) => JSON.parse(readFileSync(join(folder, name), 'utf8')) as Run[]);
const modeRuns = readRuns<ModeRun>('.runs');
if (modeRuns.length > 1) console.log(`\n${compareRuns(modeRuns).join('\n')}`);
const nights = readRuns<NightRun>('.nights');
if (nights.length > 1) console.log(`\n${describeNights(nights.flat()).join('\n')}`);
const bridgeRuns = readRuns<BridgeRun>('.bridge').flat();
if (isBridge) console.log(`\n${describeBridge(bridgeRuns, options.level?.split(',').map(Number)).join('\n')}`);
/** The summary of days covers only players who use every feature. */
const plain = modes.length ? [] : playthroughs.filter(({ variant }) => variant === 'all');
if (plain.length) console.log(`\n${describePlaythroughs(plain).join('\n')}`);
if (playthroughs.length && !modes.length) console.log(`\n${playthroughStatistics(playthroughs).join('\n')}`);
const fights = describeFights(readRuns<FightCounts>('.fights').flat());
if (fights.length) console.log(`\n${fights.join('\n')}`);
if (options.record && plain.length)
  writeFileSync(join(root, 'content/levels/played.json'), `${JSON.stringify(summarizeDays(plain))}\n`);
process.exitCode = failed ? 1 : 0;
