/** One player's whole story, in a process of his own: `node run.mjs HABIT SEED DAYS`. */
import { Diary, type Day } from './diary';
import { Player, Trouble } from './player';

const [habit, seed, days] = process.argv.slice(2);
const told: Day[] = [];
const player = new Player(habit, Number(seed), (day) => {
  told.push(day);
  console.log(Diary.tell(day));
});

function end(error?: unknown): never {
  const isStuck = error instanceof Trouble && error.kind === 'stuck';
  if (error) {
    const what = error instanceof Trouble ? error.message : ((error as Error).stack ?? String(error));
    console.log(`${isStuck ? 'stuck' : 'error'}: ${what}\n  ${player.situation()}`);
    console.log(`again: npm run playtest -- --days ${days} --habit ${habit} --seed ${seed}`);
  }
  const defeats = told.filter((day) => day.lost).map(({ day, lost }) => `day ${day} ${lost} times`);
  if (defeats.length) console.log(`lost: ${defeats.join(', ')}`);
  const lost = told.reduce((sum, day) => sum + day.lost, 0);
  console.log(
    `playtest ${habit}: ${told.length} days, ${lost} lost, ${isStuck ? 1 : 0} stuck, ${error && !isStuck ? 1 : 0} errors`,
  );
  process.exit(error ? 1 : 0);
}

// What answers late throws outside of every call.
process.on('uncaughtException', end);
process.on('unhandledRejection', end);
player.play(Number(days)).then(() => end(), end);
