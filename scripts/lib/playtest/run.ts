/**
 * One player's whole story, in a process of his own: `node run.mjs HABIT WAY SEED LAST FIRST MORNINGS [MODE TASTE]`. He goes on
 * from a morning that was kept in that folder, if need be from one of somebody who uses everything; on the first day he
 * begins anew. His days end up in `HABIT-WAY-SEED.json`.
 */
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { GameMode } from '../../../src/configs';
import { Diary, type Day } from './diary';
import { describeRun } from './modeRuns';
import { Player, StuckError, type Morning } from './player';
import { isBladed, tasteOf } from './tastes';

/** What became of him. */
export interface Life {
  habit: string;
  way: string;
  seed: string;
  isStuck: boolean;
  hasFailed: boolean;
  days: Day[];
  /** The day that he has begun, or got stuck on. */
  open: Day;
}

const [habit, way, seed, last, first, mornings, mode, taste] = process.argv.slice(2);
const morningOf = (day: number | string, who = way): string =>
  join(mornings, `${who === 'all' ? habit : `${habit}-${who}`}-${seed}-${day}.json`);
let from = existsSync(morningOf(first)) ? morningOf(first) : morningOf(first, 'all');
// Nobody has come that far: he plays as he will be then.
for (let day = Number(first); mode && day > 0 && !existsSync(from); day--) from = morningOf(day, 'all');
if (first !== '1' && !existsSync(from)) {
  console.log(
    `playtest ${habit}: seed ${seed} has no kept morning of day ${first}; \`--days ${first}\` keeps every tenth`,
  );
  process.exit(1);
}
const told: Day[] = [];
const player = new Player(
  habit,
  taste && isBladed(tasteOf(taste)) ? 'blades' : way,
  Number(seed),
  (day) => {
    told.push(day);
    console.log(Diary.tell(day));
  },
  (morning) => writeFileSync(morningOf(morning.day), JSON.stringify(morning)),
  first === '1' ? undefined : (JSON.parse(readFileSync(from, 'utf8')) as Morning),
  Number(process.env.SORTIES ?? Infinity),
);

function end(error?: unknown): never {
  const isStuck = error instanceof StuckError && error.kind === 'stuck';
  if (error) {
    const what = error instanceof StuckError ? error.message : ((error as Error).stack ?? String(error));
    console.log(`${isStuck ? 'stuck' : 'error'}: ${what}\n  ${player.situation()}`);
    console.log(`again: npm run playtest -- --days ${first}-${last} --habit ${habit} --way ${way} --seed ${seed}`);
  }
  const defeats = told
    .filter((day) => day.lost)
    .map(({ day, lost, defeats: how }) => `day ${day} ${lost} times (${how.join(', ')})`);
  if (defeats.length) console.log(`lost: ${defeats.join(', ')}`);
  const lost = told.reduce((sum, day) => sum + day.lost, 0);
  console.log(
    `playtest ${habit}, ${way}: ${told.length} days, ${lost} lost, ${isStuck ? 1 : 0} stuck, ${error && !isStuck ? 1 : 0} errors`,
  );
  writeFileSync(
    `${habit}-${way}-${seed}.json`,
    JSON.stringify({ habit, way, seed, isStuck, hasFailed: !!error, days: told, open: player.day } satisfies Life),
  );
  process.exit(error ? 1 : 0);
}

// What answers late throws outside of every call.
process.on('uncaughtException', end);
process.on('unhandledRejection', end);
if (mode)
  player.playMode(Number(mode) as GameMode, Number(first), taste).then((outings) => {
    console.log(outings.map(describeRun).join('\n'));
    writeFileSync(`${[habit, way, seed, first, mode, taste].join('-')}.outing`, JSON.stringify(outings));
    process.exit(0);
  }, end);
else player.play(Number(last)).then(() => end(), end);
