/**
 * Runs one simulated player in its own process:
 * `node run.mjs HABIT VARIANT SEED LAST FIRST MORNINGS [MODE TACTIC [LEVEL]]`. If FIRST isn't 1, he resumes from a snapshot in the
 * folder MORNINGS. A variant without snapshots takes those of the variant "all". The results are written to
 * `HABIT-VARIANT-SEED.json`, those of side modes to a file `.runs`, those of single nights to a file `.nights`,
 * those at the broken bridge to a file `.bridge`, and its count of fights to a file `.fights`.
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

/** One simulated player from his first day to his last. */
export interface Playthrough {
  habit: string;
  variant: string;
  seed: string;
  /** Sorties for which he has time on one date; null when he plays round the clock. */
  sortiesPerDate: number | null;
  isStuck: boolean;
  /** Also when he got stuck. */
  hasError: boolean;
  days: DayLog[];
  /** The day on which the run ended or got stuck. */
  unfinishedDay: DayLog;
}

/** `SORTIES=3` before the command sets another limit, `SORTIES=Infinity` removes it. */
const sortiesPerDate = Number(process.env.SORTIES ?? SORTIES_PER_DATE);

const [habit, variant, seed, last, firstDay, mornings, mode, tactic, level] = process.argv.slice(2);
const morningFile = (day: number | string, of = variant): string =>
  join(mornings, `${of === 'all' ? habit : `${habit}-${of}`}-${seed}-${day}.json`);
const first = level && mode !== 'bridge' ? lastMorningBefore(Number(level)) : firstDay;
let from = existsSync(morningFile(first)) ? morningFile(first) : morningFile(first, 'all');
// With `--mode` the newest morning before that day will do: the player is raised to it.
for (let day = Number(first); mode && day > 0 && !existsSync(from); day--) from = morningFile(day, 'all');
if (first !== '1' && !existsSync(from)) {
  console.log(
    `There is no snapshot of day ${first} for habit "${habit}" and seed ${seed}. This makes it: npm run playtest -- --days 1-${Number(first) - 1} --habit ${habit} --seed ${seed}`,
  );
  process.exit(1);
}
/** The last kept day on which that level of the cataclysm wasn't won yet. */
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
/** Each team that he sends to the arena: `tests/play/ladderSeasons` fights whole seasons with them. */
const lineupsFile = join(mornings, `lineups-${habit}-${seed}-${sortiesPerDate}.jsonl`);
if (first === '1') rmSync(lineupsFile, { force: true });
const finishedDays: DayLog[] = [];
const isNight = mode === 'night';
const startMorning = first === '1' ? undefined : (JSON.parse(readFileSync(from, 'utf8')) as Morning);
/** How often each night is fought, and each level of the cataclysm. */
const RUNS_PER_MORNING = 4;

/** Whoever has started the game more often has other luck. */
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

/** Defeats after which he waits until another morning, when he is stronger. */
const DEFEATS_PER_MORNING = 2;
/** How often he plays each level that is to be measured. */
const TRIES_PER_LEVEL = 4;

/** Climbs the broken bridge from its first level on, as far as he gets on each kept morning. */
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

/** Plays the mode, a level of the cataclysm several times, with other luck. */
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
    const options = `--days ${first}-${last} --habit ${habit} --variant ${variant} --seed ${seed}`;
    console.log(`again: npm run playtest -- ${options}${mode ? ` --mode ${mode} --tactic ${tactic}` : ''}`);
  }
  const defeats = finishedDays
    .filter((day) => day.lost)
    .map(({ day, lost, defeats: how }) => `day ${day} ${lost} times (${how.join(', ')})`);
  if (defeats.length) console.log(`lost: ${defeats.join(', ')}`);
  const lost = finishedDays.reduce((sum, day) => sum + day.lost, 0);
  console.log(
    `playtest ${habit}, ${variant}: ${finishedDays.length} days, ${lost} lost, ${isStuck ? 1 : 0} stuck, ${error && !isStuck ? 1 : 0} errors`,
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

// What answers late throws outside of every call.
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
