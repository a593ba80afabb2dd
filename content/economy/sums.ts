/**
 * What a free player earns and spends on a day, source by source: `npx tsx content/economy/sums.ts [day …]`.
 * One who plays every day, does the tasks, loses nothing, pays nothing.
 */
import { gold, heroLevel } from '../curve';
import { collectTables } from '../index';
import { campBuildInfo } from '../world/camp-buildings';
import { battlePassTable } from './battle-pass';
import { goldOf } from './budget';
import { freeCard } from './daily-gifts';
import { chestsOfDay, chestsOfWeek } from './daily-tasks';
import { firstSignIn, laterSignIn } from './first-days';
import type { Item } from './items';
import { ITEM, KIND, text } from './items';
import type { MainTaskRow } from './main-tasks';
import type { ModeRewardRow } from './mode-rewards';
import { otherRows } from './other';
import type { SmallPassRow } from './small-passes';
import { trialTiers } from './trials';
import { worthOf } from './worth';

const tables = await collectTables();
const rowsOf = <Row>(key: string): Record<number, Row> =>
  (tables.find((t) => t.key === key)?.rows ?? {}) as Record<number, Row>;

/** A day's habits. */
const OIL_SPENT = 90;
const SERUM_SPENT = 110;
const FIGHTS = 10;
/** Hours of camp production that are fetched in time. */
const CAMP_HOURS = 12;
const KILLS = (day: number): number => (day < 15 ? 250 : 1200);
/** Part of a card's five hundred kills that the day's camp reaches, by the day on which it gets there. */
const reach = (day: number, opens: number, full: number): number =>
  day < opens ? 0 : Math.min(1, 0.3 + (0.7 * (day - opens)) / (full - opens));

/** Rewards with how often they come on a day. */
type Source = [reward: string, times: number][];
const each = (rewards: string[], times: number): Source => rewards.map((reward) => [reward, times]);
const items = (stock: string[]): string[] => stock.map((entry) => `${KIND.item}_${entry}`);

const challenge = (mode: number, part: number): Source => {
  const steps = rowsOf<ModeRewardRow>('gameCfg_gameModeRewardInfo')[mode].killReward;
  const reached = steps.filter(([step]) => step <= part * steps[steps.length - 1][0]).pop();
  return part > 0 && reached ? each(reached.slice(1) as string[], 2) : [];
};

const smallPass = (row: number, points: number): Source => {
  const { point, commonReward } = rowsOf<SmallPassRow>('gameCfg_cardPassCheck')[row];
  return each(commonReward, points / point.reduce((a, b) => a + b));
};

/** The chain's tasks of the days around this one; each belongs to the day that its last goal named. */
const mainTasks = (day: number): Source => {
  const around = Math.min(15, Math.ceil(day / 3));
  let at = 1;
  const near = Object.values(rowsOf<MainTaskRow>('gameCfg_taskInfo')).filter((row) => {
    if (row.type === 11) at = row.taskTarget;
    return Math.abs(at - day) <= around;
  });
  return each(
    near.map((row) => `${KIND.item}_${row.rewardId}_${row.num}`),
    1 / (2 * around + 1),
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

/** Gold an hour of an exchange that is raised every eight days. */
const exchange = (day: number): number => {
  const work = campBuildInfo.rows[4].work!;
  return work[Math.min(work.length - 1, Math.floor((day - 1) / 8))];
};

/** What other corners of the game pay in gold: as their tables say, or their share while there are none. */
const fixedGold = (day: number): Record<string, number> => {
  const won = rowsOf<{ dayReward: string[] }>('gameCfg_mapLoad')[day]?.dayReward;
  return {
    'won day': won ? goldIn(each(items(won), 1), day) : goldOf('day', day),
    zombies: goldOf('zombies', day),
    camp: exchange(day) * CAMP_HOURS,
  };
};

const PURSES: number[] = [ITEM.purseS, ITEM.purseM, ITEM.purseL];
const isGold = (kind: number, id: number): boolean => kind === KIND.item && (id === ITEM.gold || PURSES.includes(id));

function goldIn(source: Source, day: number): number {
  const perUnit = (id: number): number =>
    id === ITEM.gold ? 1 : (Math.floor(day / 10) + 1) * 1000 * otherRows[14].data[PURSES.indexOf(id)];
  return source.reduce((sum, [reward, times]) => {
    const [kind, id, n] = reward.split('_').map(Number);
    return isGold(kind, id) ? sum + perUnit(id) * n * times : sum;
  }, 0);
}

const worthIn = (source: Source): number =>
  source.reduce((sum, [reward, times]) => {
    const [kind, id] = reward.split('_').map(Number);
    return isGold(kind, id) ? sum : sum + worthOf(reward) * times;
  }, 0);

const countIn = (source: Source, name: Item): number =>
  source.reduce((sum, [reward, times]) => {
    const [kind, id, n] = reward.split('_').map(Number);
    return kind === KIND.item && id === ITEM[name] ? sum + n * times : sum;
  }, 0);

/** Gold that a hero's next level costs: level × ratio × 500, the ratio by tens of levels. */
const RATIO = [1.2, 2, 6, 12, 18, 20, 28, 38, 40, 43];
const heroCost = (level: number): number =>
  Array.from({ length: level - 1 }, (_, i) => (i + 1) * RATIO[Math.floor((i + 1) / 10)] * 500).reduce(
    (a, b) => a + b,
    0,
  );

/** The main hero's levels, over the sixteen days around this one. */
const heroSpends = (day: number): number => {
  const from = Math.max(1, day - 8);
  return (heroCost(heroLevel(from + 16)) - heroCost(heroLevel(from))) / 16;
};

/** Six worn pieces take a twentieth each. */
const gearSpends = (day: number): number => gold(day) * 0.3;

const SHOWN: Item[] = [
  'gem',
  'phone',
  'blueKey',
  'purpleKey',
  'goldKey',
  'material',
  'labCore',
  'breakItem',
  'breakLevelItem',
  'propPurpleKey',
  'refineItem',
];

const asked = process.argv.slice(2).map(Number).filter(Boolean);
const days = asked.length ? asked : [1, 10, 50, 100, 300, 600];

/** A line for each name, a column for each day. */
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
  together: Object.values(column).reduce((a, b) => a + b),
});
const bySource = (day: number, measure: (source: Source) => number): Record<string, number> =>
  Object.fromEntries(Object.entries(sources(day)).map(([name, source]) => [name, measure(source)]));

const earned = (day: number): Record<string, number> =>
  total({ ...fixedGold(day), ...bySource(day, (source) => goldIn(source, day)) });

print('Gold earned', earned);
print('Gold spent', (day) => ({
  'main hero': heroSpends(day),
  gear: gearSpends(day),
  'left over': earned(day).together - heroSpends(day) - gearSpends(day),
  'by the curve': gold(day),
}));
print('The rest, in gems', (day) => total(bySource(day, worthIn)));
print('Of it', (day) =>
  Object.fromEntries(SHOWN.map((name) => [name, countIn(Object.values(sources(day)).flat(), name)])),
);
