/**
 * `npx tsx scripts/odds.ts`: draws a million heroes, crates and event rewards, and compares the results with the odds
 * that the game displays.
 */
import { tableAssets } from '../content/build/assets';
import { tables as economy } from '../content/economy';
import { tables as gear } from '../content/gear';
import { tables as heroes } from '../content/heroes';
import { GD } from '../src/center/GD';
import { env, memoryStore } from '../src/engine';
import { wrongOdds } from './lib/eventOdds';

const DRAWS = 1_000_000;
/** Maximum difference in percentage points. */
const TOLERANCE = 0.2;

env.storage = memoryStore();
env.log = () => {};
const gd = GD.instance;
const files = Object.entries(tableAssets([economy, gear, heroes].flat())).map(([name, json]) => ({ name, json }));
gd.mgr_table.loadAll(files, () => {});
// Mark the first-purchase gift as claimed, because one hero can only be drawn after that.
gd.netData.firsGiftReward = 1;

/** Rows of `getT_otherConfig` that contain the displayed odds. */
const HEROES = 4 as const;
const CRATES = [1, 2, 3, 17] as const;
const TIERS = ['normal', 'well', 'super', 'epic', 'legend', 'myth'];

function compareOdds(
  what: string,
  row: (typeof CRATES)[number] | typeof HEROES,
  names: readonly string[],
  draw: () => number,
): void {
  const stated = gd.mgr_table.getT_otherConfig()[row].data.map(Number);
  const counts = stated.map(() => 0);
  for (let i = 0; i < DRAWS; i++) counts[draw()]++;
  stated.forEach((odds, i) => {
    if (!odds && !counts[i]) return;
    const drawn = (counts[i] / DRAWS) * 100;
    const isRight = Math.abs(drawn - odds) < TOLERANCE;
    if (!isRight) process.exitCode = 1;
    console.log(`${what} ${names[i]}: stated ${odds}%, drawn ${drawn.toFixed(2)}%${isRight ? '' : '  WRONG'}`);
  });
}

const rows = gd.mgr_table.getT_roleConfig();
compareOdds('hero', HEROES, ['R', 'SR', 'SSR'], () => rows[gd.drawHero()].quality - 1);
CRATES.forEach((row, i) => {
  // Skip the first draws, because their results are fixed.
  gd.netData.isSecendGacha = 3;
  compareOdds(`crate ${i + 1}`, row, TIERS, () => TIERS.indexOf(gd.gameTool.drawTier(i + 1)));
});

for (const [event, wrong] of Object.entries(wrongOdds(gd, DRAWS))) {
  if (wrong.length) process.exitCode = 1;
  console.log(`${event}: ${wrong.length ? `WRONG\n  ${wrong.join('\n  ')}` : 'all rewards match their weights'}`);
}
