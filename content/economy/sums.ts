/**
 * What a free player earns and spends on a day, source by source: `npx tsx content/economy/sums.ts [day …]`.
 * One who plays every day, does the tasks, loses nothing, pays nothing.
 */
import { attack, gold, heroLevel } from '../curve';
import { battlePassTable } from './battle-pass';
import { GOLD_SHARE } from './budget';
import { freeCard } from './daily-gifts';
import { chestsOfDay, chestsOfWeek } from './daily-tasks';
import { firstSignIn, laterSignIn } from './first-days';
import type { Item } from './items';
import { ITEM, KIND, text } from './items';
import { tables } from './index';
import type { MainTaskRow } from './main-tasks';
import type { ModeRewardRow } from './mode-rewards';
import { otherRows } from './other';
import type { SmallPassRow } from './small-passes';
import { trialTiers } from './trials';
import { worthOf } from './worth';

const rowsOf = <Row>(key: string): Row[] => Object.values(tables.find((t) => t.key === key)!.rows) as Row[];

/** A day's habits. */
const OIL_SPENT = 90;
const SERUM_SPENT = 110;
const FIGHTS = 10;
const KILLS = (day: number): number => (day < 15 ? 250 : 1200);
/** Part of a card's five hundred kills that the day's camp reaches, by the day on which it gets there. */
const reach = (day: number, opens: number, full: number): number =>
  day < opens ? 0 : Math.min(1, 0.3 + (0.7 * (day - opens)) / (full - opens));

/** Rewards with how often they come on a day. */
type Source = [reward: string, times: number][];
const each = (rewards: string[], times: number): Source => rewards.map((reward) => [reward, times]);
const items = (stock: string[]): string[] => stock.map((entry) => `${KIND.item}_${entry}`);

const challenge = (mode: number, part: number): Source => {
  const [row] = rowsOf<ModeRewardRow>('gameCfg_gameModeRewardInfo').filter(
    (_, i) => [1, 2, 3, 5, 9, 10, 11, 16, 17][i] === mode,
  );
  const steps = row.killReward.filter(([step]) => step <= part * row.killReward[row.killReward.length - 1][0]);
  return part > 0 && steps.length ? each(steps[steps.length - 1].slice(1) as string[], 2) : [];
};

const smallPass = (row: number, points: number): Source => {
  const { point, commonReward } = rowsOf<SmallPassRow>('gameCfg_cardPassCheck')[row - 1];
  return each(commonReward, points / point.reduce((a, b) => a + b));
};

const mainTasks = (day: number): Source => {
  const rows = rowsOf<MainTaskRow>('gameCfg_taskInfo');
  const days = rows.filter((row) => row.type === 11).map((row) => row.taskTarget);
  const next = days.find((d) => d >= day) ?? days[days.length - 1];
  const before = days[days.indexOf(next) - 1] ?? 0;
  const from = rows.findIndex((row) => row.type === 11 && row.taskTarget === before) + 1;
  const to = rows.findIndex((row) => row.type === 11 && row.taskTarget === next);
  return each(
    rows.slice(from, to + 1).map((row) => `${KIND.item}_${row.rewardId}_${row.num}`),
    1 / (next - before),
  );
};

/** Boxes of battle-pass kinds: 1 is an item, 2 a weapon. */
const battlePass = (): Source => {
  const { integral, reward_1_1 } = battlePassTable.rows[1];
  const times = OIL_SPENT / integral.reduce((a, b) => a + b);
  return reward_1_1.map((reward) => {
    const [kind, id, n] = reward.split('_');
    return [`${kind === '1' ? KIND.item : KIND.gun}_${id}_${n}`, times];
  });
};

const event = (day: number): Source => {
  if (day < 5) return [];
  return [
    [text('gem', 55), 1],
    [text('wheelCoin', 4), 1],
  ];
};

const sources = (day: number): Record<string, Source> => ({
  'daily chests': each(items(chestsOfDay.flat()), 1),
  'weekly chests': each(items(chestsOfWeek.flat()), 1 / 7),
  'sign-in': each(items((day <= 7 ? firstSignIn : laterSignIn).flat()), 1 / 7),
  'first six days':
    day <= 6
      ? [
          [text('gem', 110), 0.8],
          [text('phone', 1), 1],
          [text('goldKey', 1), 0.5],
        ]
      : [],
  'shop, chain, card': [[text('gem', otherRows[11].data), 1], [text('gem', 20), 1], ...each(freeCard, 1)],
  'battle pass': battlePass(),
  'main tasks': mainTasks(day),
  'challenge 1, 2': [...challenge(1, reach(day, 15, 60)), ...challenge(2, reach(day, 60, 150))],
  'challenge 3 to 5': [
    ...challenge(5, reach(day, 130, 240)),
    ...challenge(11, reach(day, 240, 360)),
    ...challenge(17, reach(day, 340, 500)),
  ],
  endless: challenge(3, reach(day, 20, 120)),
  'boss trial': day < 50 ? [] : each(trialTiers(1)[Math.min(10, 2 + Math.floor(day / 80))].slice(1) as string[], 5 / 3),
  arena: day < 20 ? [] : [[text('pvpPoint', 10), FIGHTS]],
  'small passes': [
    ...(day < 12 ? [] : smallPass(1, SERUM_SPENT)),
    ...(day < 50 ? [] : smallPass(2, 50 / 3)),
    ...(day < 96 ? [] : [...smallPass(3, KILLS(day)), ...smallPass(4, 3)]),
  ],
  'passing event': event(day),
});

const PURSES = [ITEM.purseS, ITEM.purseM, ITEM.purseL] as const;
const purse = (id: number, day: number): number =>
  (Math.floor(day / 10) + 1) * 1000 * otherRows[14].data[PURSES.indexOf(id as (typeof PURSES)[number])];

function earned(day: number): {
  gold: Record<string, number>;
  gems: Record<string, number>;
  stock: Map<number, number>;
} {
  const goldBy: Record<string, number> = {};
  const gemsBy: Record<string, number> = {};
  const stock = new Map<number, number>();
  for (const [name, source] of Object.entries(sources(day))) {
    goldBy[name] = gemsBy[name] = 0;
    for (const [reward, times] of source) {
      const [kind, id, n] = reward.split('_').map(Number);
      if (kind === KIND.item && id === ITEM.gold) goldBy[name] += n * times;
      else if (kind === KIND.item && PURSES.includes(id as never)) goldBy[name] += purse(id, day) * n * times;
      else gemsBy[name] += worthOf(reward) * times;
      if (kind === KIND.item) stock.set(id, (stock.get(id) ?? 0) + n * times);
    }
  }
  return { gold: goldBy, gems: gemsBy, stock };
}

/** Gold for a hero's next level. */
const RATIO = [1.2, 2, 6, 12, 18, 20, 28, 38, 40, 43];
const levelCost = (level: number): number => Math.ceil(level * RATIO[Math.floor(level / 10)] * 500);
const heroCost = (level: number): number => {
  let sum = 0;
  for (let l = 1; l < level; l++) sum += levelCost(l);
  return sum;
};
/** A day's levels of the main hero, over the days around it. */
const heroPerDay = (day: number): number => {
  const [from, to] = [Math.max(1, day - 8), Math.max(1, day - 8) + 16];
  return (heroCost(heroLevel(to)) - heroCost(heroLevel(from))) / (to - from);
};
const GEAR_PART = 0.3;

const days = process.argv.slice(2).map(Number).filter(Boolean);
const big = (n: number): string => (n >= 1000 ? `${(n / 1000).toFixed(n < 10000 ? 1 : 0)}k` : String(Math.round(n)));

for (const day of days.length ? days : [1, 10, 50, 100, 300, 600]) {
  const { gold: goldBy, gems, stock } = earned(day);
  const others = ['day', 'zombies', 'camp'] as const;
  const mine = Object.values(goldBy).reduce((a, b) => a + b);
  const theirs = others.reduce((sum, source) => sum + GOLD_SHARE[source] * gold(day), 0);
  console.log(
    `\nDay ${day}: hero ${heroLevel(day)}, a hit ${Math.round(attack(day))}, gold ${big(gold(day))} by the curve`,
  );
  console.log(
    `  gold earned ${big(mine + theirs)} = ${others.map((s) => `${s} ${big(GOLD_SHARE[s] * gold(day))}`).join(', ')}`,
  );
  console.log(
    `    ${Object.entries(goldBy)
      .filter(([, n]) => n >= 1)
      .map(([s, n]) => `${s} ${big(n)}`)
      .join(', ')}`,
  );
  const gear = gold(day) * GEAR_PART;
  console.log(
    `  gold spent: main hero ${big(heroPerDay(day))}, gear ${big(gear)}, left for companions ${big(mine + theirs - heroPerDay(day) - gear)}`,
  );
  console.log(
    `  worth ${big(Object.values(gems).reduce((a, b) => a + b))} gems: ${Object.entries(gems)
      .filter(([, n]) => n >= 1)
      .map(([s, n]) => `${s} ${big(n)}`)
      .join(', ')}`,
  );
  const shown: Item[] = [
    'gem',
    'phone',
    'blueKey',
    'purpleKey',
    'goldKey',
    'material',
    'labCore',
    'labDna',
    'breakItem',
    'breakLevelItem',
    'propPurpleKey',
    'refineItem',
  ];
  console.log(`    ${shown.map((name) => `${name} ${(stock.get(ITEM[name]) ?? 0).toFixed(1)}`).join(', ')}`);
}
