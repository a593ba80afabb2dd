/**
 * Prints the daily income and expenses of a player who never pays, by source: `npx tsx content/economy/daily-balance.ts
 * [day …]`. The player plays every day, completes the tasks and wins every fight.
 */
import { plannedGold, heroLevel, QUALITY_DAY } from '../curve';
import { goldPartPerPiece } from '../gear/growth';
import { collectTables } from '../index';
import { dropFactor } from '../zombies/monsters';
import { heroLevelPrice } from '../levels/baseline-player';
import { goldOf } from './budget';
import type { Income } from './income';
import {
  CAMP_HOURS,
  countIn,
  toIncome,
  campGoldPerHour,
  goldIn,
  itemRewards,
  incomeBySource,
  valueWithoutGold,
} from './income';
import type { Item } from './items';

const tables = await collectTables();
const rowsOf = <Row>(key: string): Record<number, Row> =>
  (tables.find((t) => t.key === key)?.rows ?? {}) as Record<number, Row>;

/** Gold from the day's reward, its zombies and the camp. */
const fixedGold = (day: number): Record<string, number> => {
  const won = rowsOf<{ dayReward: string[] }>('gameCfg_mapLoad')[day]?.dayReward;
  return {
    'day reward': won ? goldIn(toIncome(itemRewards(won), 1), day) : goldOf('day', day),
    zombies: goldOf('zombies', day) * dropFactor(day),
    camp: campGoldPerHour(day) * CAMP_HOURS,
  };
};

/** Gold spent per day on the main hero's levels, averaged over the sixteen days around `day`. */
const heroSpends = (day: number): number => {
  const from = Math.max(1, day - 8);
  let spent = 0;
  for (let level = heroLevel(from); level < heroLevel(from + 16); level++) spent += heroLevelPrice(level).gold;
  return spent / 16;
};

/** Gold spent per day on upgrading six pieces of gear. */
const gearSpends = (day: number): number => {
  const quality = QUALITY_DAY.slice(0, -1).filter((from) => from <= day).length - 1;
  return plannedGold(day) * 6 * goldPartPerPiece(quality);
};

const SHOWN_ITEMS: Item[] = [
  'gem',
  'talkPhone',
  'blueKey',
  'purpleKey',
  'goldKey',
  'material',
  'instituteCore',
  'breakItem',
  'breakUpLevelItem',
  'propPurpleKey',
  'refineItem',
];

const givenDays = process.argv.slice(2).map(Number).filter(Boolean);
const days = givenDays.length ? givenDays : [1, 10, 50, 100, 300, 600];

/** Prints one row per name and one column per day. */
function print(title: string, of: (day: number) => Record<string, number>): void {
  const columns = days.map(of);
  console.log(`\n${title.padEnd(20)}${days.map((day) => `day ${day}`.padStart(10)).join('')}`);
  for (const name of Object.keys(columns[0])) {
    const cells = columns.map((column) =>
      column[name] < 10 ? column[name].toFixed(1) : Math.round(column[name]).toString(),
    );
    console.log(`  ${name.padEnd(18)}${cells.map((cell) => cell.padStart(10)).join('')}`);
  }
}

const total = (column: Record<string, number>): Record<string, number> => ({
  ...column,
  total: Object.values(column).reduce((a, b) => a + b),
});
const bySource = (day: number, measure: (income: Income) => number): Record<string, number> =>
  Object.fromEntries(Object.entries(incomeBySource(day)).map(([name, income]) => [name, measure(income)]));

const earned = (day: number): Record<string, number> =>
  total({ ...fixedGold(day), ...bySource(day, (income) => goldIn(income, day)) });

print('Gold earned', earned);
print('Gold spent', (day) => ({
  'main hero': heroSpends(day),
  gear: gearSpends(day),
  'left over': earned(day).total - heroSpends(day) - gearSpends(day),
  'planned income': plannedGold(day),
}));
print('Other income, in gems', (day) => total(bySource(day, valueWithoutGold)));
print('Items received', (day) =>
  Object.fromEntries(SHOWN_ITEMS.map((name) => [name, countIn(Object.values(incomeBySource(day)).flat(), name)])),
);
