/** One player's whole story, in a process of his own: `node run.mjs HABIT SEED DAYS`. */
import { Diary, type Day } from './diary';
import { Player, Trouble } from './player';

const [habit, seed, days] = process.argv.slice(2);
const told: Day[] = [];
const player = new Player(habit, Number(seed), (day) => {
  told.push(day);
  console.log(Diary.tell(day));
});
let trouble: Trouble | null = null;
try {
  await player.play(Number(days));
} catch (error) {
  trouble = error instanceof Trouble ? error : new Trouble('error', (error as Error).stack ?? String(error));
  console.log(`${trouble.kind}: ${trouble.message}\n  ${player.situation()}`);
}
const lost = told.reduce((sum, day) => sum + day.lost, 0);
console.log(
  `playtest ${habit}: ${told.length} days, ${lost} lost, ${trouble?.kind === 'stuck' ? 1 : 0} stuck, ` +
    `${trouble?.kind === 'error' ? 1 : 0} errors`,
);
process.exit(trouble ? 1 : 0);
