/**
 * Runs one simulated player in a separate process:
 * `node run.mjs HABIT VARIANT SEED LAST FIRST MORNINGS [MODE TACTIC [LEVEL]]`. If FIRST isn't 1, the player resumes
 * from a snapshot in the folder MORNINGS. Variants without snapshots use those of the variant "all". The playthrough is
 * written to `HABIT-VARIANT-SEED.json`. Other results are written to files with their own extensions: `.runs` for side
 * modes, `.nights` for single nights, `.bridge` for the broken bridge, and `.fights` for fight counts.
 */
import { appendFileSync, existsSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { GameMode } from '../../../src/configs';
import { describeBridge, type BridgeRun } from './bridgeRoutine';
import { Diary, type DayLog } from './diary';
import { describeRun, type ModeRun } from './modeRuns';
import { describeNights, type NightRun } from './nightRoutine';
import { Player, PlaytestError, SORTIES_PER_DATE, type Morning } from './player';
import { isMelee, tacticOf } from './tactics';

/** One simulated player's game, from the first day to the last. */
export interface Playthrough {
  habit: string;
  variant: string;
  seed: string;
  /** Maximum number of sorties per date. Null means unlimited. */
  sortiesPerDate: number | null;
  isStuck: boolean;
  /** Also true if the player got stuck. */
  hasError: boolean;
  days: DayLog[];
  /** The day that wasn't finished when the run ended or the player got stuck. */
  unfinishedDay: DayLog;
}

/** `SORTIES=3` before the command sets another limit, and `SORTIES=Infinity` removes it. */
const sortiesPerDate = Number(process.env.SORTIES ?? SORTIES_PER_DATE);

const [habit, variant, seed, last, firstDay, mornings, mode, tactic, level] = process.argv.slice(2);
const morningFile = (day: number | string, of = variant): string =>
  join(mornings, `${of === 'all' ? habit : `${habit}-${of}`}-${seed}-${day}.json`);
const first = level && mode !== 'bridge' ? lastMorningBefore(Number(level)) : firstDay;
let from = existsSync(morningFile(first)) ? morningFile(first) : morningFile(first, 'all');
// With `--mode`, fall back to the latest earlier snapshot. `skipToDay` then makes the player as strong as he would be
// on the requested day.
for (let day = Number(first); mode && day > 0 && !existsSync(from); day--) from = morningFile(day, 'all');
if (first !== '1' && !existsSync(from)) {
  const who = `for habit "${habit}" and seed ${seed}`;
  console.log(
    first === '0'
      ? `There is no snapshot ${who} from before level ${level} was won.`
      : `There is no snapshot of day ${first} ${who}. To create it, run: npm run playtest -- --days 1-${Number(first) - 1} --habit ${habit} --seed ${seed}`,
  );
  process.exit(1);
}
/** Returns the last day whose snapshot was taken before the player won this level of the cataclysm. */
function lastMorningBefore(cataclysmLevel: number): string {
  const days = readdirSync(mornings)
    .filter((name) => name.startsWith(`${habit}-${seed}-`))
    .map((name) => Number(name.split('-')[2].split('.')[0]))
    .sort((a, b) => b - a);
  const wonLevels = (day: number): number => {
    const { kept } = JSON.parse(readFileSync(morningFile(day, 'all'), 'utf8')) as Morning;
    const save = kept.map(([, text]) => /"gameModeCataclysmDt":\{[^}]*"curLevelId":(\d+)/.exec(text)).find(Boolean);
    return Number(save?.[1] ?? 0);
  };
  return String(days.find((day) => wonLevels(day) < cataclysmLevel) ?? 0);
}
/**
 * This file stores each team that the player uploads to the ladder. `tests/play/ladderSeasons` uses them to simulate
 * whole seasons.
 */
const lineupsFile = join(mornings, `lineups-${habit}-${seed}-${sortiesPerDate}.jsonl`);
if (first === '1') rmSync(lineupsFile, { force: true });
const finishedDays: DayLog[] = [];
const isNight = mode === 'night';
const startMorning = first === '1' ? undefined : (JSON.parse(readFileSync(from, 'utf8')) as Morning);
/** Number of runs for each night and each level of the cataclysm. */
const RUNS_PER_MORNING = 4;

/** The random numbers depend on the number of launches. `moreLaunches` changes them, so that repeated runs differ. */
const createPlayer = (moreLaunches = 0, morning = startMorning): Player =>
  new Player(
    habit,
    tactic && !isNight && isMelee(tacticOf(tactic)) ? 'blades' : variant,
    Number(seed),
    (day) => {
      finishedDays.push(day);
      console.log(Diary.describe(day));
    },
    (morning) => writeFileSync(morningFile(morning.day), JSON.stringify(morning)),
    morning && { ...morning, launches: morning.launches + moreLaunches },
    sortiesPerDate,
    (lineup) => appendFileSync(lineupsFile, `${JSON.stringify(lineup)}\n`),
  );
let player = createPlayer();
const fights = [player.fights];
process.on('exit', () =>
  writeFileSync(`${[habit, variant, seed, last, mode, tactic, level].join('-')}.fights`, JSON.stringify(fights)),
);

async function playNights(): Promise<void> {
  const nights: NightRun[] = [];
  for (let i = 0; i < RUNS_PER_MORNING; i++) {
    player = createPlayer(i);
    fights.push(player.fights);
    nights.push(await player.playNight(Number(first), tactic));
  }
  console.log(describeNights(nights).join('\n'));
  writeFileSync(`${[habit, variant, seed, first, tactic].join('-')}.nights`, JSON.stringify(nights));
  process.exit(0);
}

/** After this many defeats, the player continues with a later snapshot, in which he is stronger. */
const DEFEATS_PER_MORNING = 2;
/** Number of times that the player plays each of the measured levels. */
const TRIES_PER_LEVEL = 4;

/** Climbs the broken bridge from its first level. With each snapshot, the player gets as far as he can. */
async function climbBridge(measuredLevels: readonly string[]): Promise<void> {
  const runs: BridgeRun[] = [];
  let next = 1;
  for (let day = Number(first); day <= Number(last); day++) {
    if (!existsSync(morningFile(day))) continue;
    const morning = JSON.parse(readFileSync(morningFile(day), 'utf8')) as Morning;
    for (let lost = 0; lost < DEFEATS_PER_MORNING;) {
      player = createPlayer(runs.length, morning);
      const run = await player.playBridge(next);
      if (!run) break;
      runs.push(run);
      const tries = runs.filter(({ level: one }) => one === next).length;
      if (measuredLevels.includes(String(next)) && tries < TRIES_PER_LEVEL) continue;
      if (runs.some(({ level: one, isWon }) => one === next && isWon)) next++;
      else lost++;
    }
  }
  console.log(describeBridge(runs).join('\n'));
  writeFileSync(`${[habit, variant, seed].join('-')}.bridge`, JSON.stringify(runs));
  process.exit(0);
}

/** Plays a side mode. Levels of the cataclysm are played several times with different random numbers. */
async function playModes(): Promise<ModeRun[]> {
  const runs: ModeRun[] = [];
  for (let i = 0; i < (level ? RUNS_PER_MORNING : 1); i++) {
    player = createPlayer(i);
    runs.push(...(await player.playMode(Number(mode) as GameMode, Number(first), tactic, Number(level ?? 0))));
  }
  return runs;
}

function finish(error?: unknown): never {
  const isStuck = error instanceof PlaytestError && error.kind === 'stuck';
  if (error) {
    const what = error instanceof PlaytestError ? error.message : ((error as Error).stack ?? String(error));
    console.log(`${isStuck ? 'stuck' : 'error'}: ${what}\n  ${player.describeState()}`);
    const options = { days: last && `${first}-${last}`, habit, variant, seed, mode, tactic, level };
    const set = Object.entries(options).filter(([, value]) => value);
    console.log(`to repeat: npm run playtest -- ${set.map(([name, value]) => `--${name} ${value}`).join(' ')}`);
  }
  const defeats = finishedDays
    .filter((day) => day.lost)
    .map(({ day, lost, defeats: how }) => `${lost} on day ${day} (${how.join(', ')})`);
  if (defeats.length) console.log(`lost: ${defeats.join(', ')}`);
  const lost = finishedDays.reduce((sum, day) => sum + day.lost, 0);
  console.log(
    `playtest ${habit}, ${variant}: days ${finishedDays.length}, lost ${lost}, stuck ${isStuck ? 1 : 0}, errors ${error && !isStuck ? 1 : 0}`,
  );
  writeFileSync(
    `${habit}-${variant}-${seed}.json`,
    JSON.stringify({
      habit,
      variant,
      seed,
      sortiesPerDate,
      isStuck,
      hasError: !!error,
      days: finishedDays,
      unfinishedDay: player.day,
    } satisfies Playthrough),
  );
  process.exit(error ? 1 : 0);
}

// Also handle errors that are thrown outside the calls below, for example by a late response.
process.on('uncaughtException', finish);
process.on('unhandledRejection', finish);
if (isNight) playNights().catch(finish);
else if (mode === 'bridge') climbBridge(level?.split(',') ?? []).catch(finish);
else if (mode)
  playModes().then((runs) => {
    console.log(runs.map(describeRun).join('\n'));
    writeFileSync(`${[habit, variant, seed, first, mode, tactic, level].join('-')}.runs`, JSON.stringify(runs));
    process.exit(0);
  }, finish);
else player.play(Number(last)).then(() => finish(), finish);
