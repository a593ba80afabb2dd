/** `npx tsx scripts/odds.ts` draws a million heroes and sets what came beside what the game's catalogue says. */
import { tableAssets } from '../content/build/assets';
import { tables as economy } from '../content/economy';
import { tables as gear } from '../content/gear';
import { tables as heroes } from '../content/heroes';
import { GD } from '../src/center/GD';
import { env, memoryStore } from '../src/engine';

const DRAWS = 1_000_000;
/** Percent points that chance may make of it. */
const NEAR = 0.2;

env.storage = memoryStore();
env.log = () => {};
const gd = GD.instance;
const files = Object.entries(tableAssets([economy, gear, heroes].flat())).map(([name, json]) => ({ name, json }));
gd.mgr_table.loadAll(files, () => {});
// The one who comes with the first purchase is there to be drawn.
gd.netData.firsGiftReward = 1;

const rows = gd.mgr_table.getT_roleConfig();
const stated = gd.mgr_table.getT_otherConfig()[4].data.map(Number);
const came = stated.map(() => 0);
for (let i = 0; i < DRAWS; i++) came[rows[gd.drawHero()].quality - 1]++;

stated.forEach((odds, i) => {
  if (!odds && !came[i]) return;
  const drawn = (came[i] / DRAWS) * 100;
  const isRight = Math.abs(drawn - odds) < NEAR;
  if (!isRight) process.exitCode = 1;
  console.log(
    `${['R', 'SR', 'SSR'][i] ?? i + 1}: stated ${odds}%, drawn ${drawn.toFixed(2)}%${isRight ? '' : '  WRONG'}`,
  );
});
