/** The income of a player who never pays, by source and per calendar day. It excludes the rewards of main-line days. */
import { campBuildInfo, workshopLevel } from '../world/camp-buildings';
import { battlePassTable } from './battle-pass';
import { goldPackCount } from './budget';
import { freeDailyDeal } from './daily-gifts';
import { chestsOfDay, chestsOfWeek } from './daily-tasks';
import { firstWeekSignInRewards, laterSignInRewards } from './first-days';
import type { Item } from './items';
import { ITEM, KIND, rewardText } from './items';
import type { MainTaskRow } from './main-tasks';
import { mainTaskTable } from './main-tasks';
import type { ModeRewardRow } from './mode-rewards';
import { modeRewardTable } from './mode-rewards';
import { otherRows } from './other';
import type { SmallPassRow } from './small-passes';
import { smallPassTable } from './small-passes';
import { trialRewards } from './trials';
import { rewardValue } from './gem-values';

/** Typical numbers per calendar day. */
const OIL_SPENT = 90;
const SERUM_SPENT = 110;
const ARENA_FIGHTS = 10;
/** Hours of workshop production that the player collects per calendar day. */
export const CAMP_HOURS = 12;
const dailyKills = (day: number): number => (day < 15 ? 250 : 1200);
/**
 * The fraction of a challenge's kills, or of an endless defence's waves, that the player reaches. It rises from the day
 * `opens` and is 1 from the day `full` on.
 */
const reachedPart = (day: number, opens: number, full: number): number =>
  day < opens ? 0 : Math.min(1, 0.2 + (0.8 * (day - opens)) / (full - opens));

/** Rewards, and how often each is paid per calendar day. */
export type Income = [reward: string, times: number][];
export const toIncome = (rewards: string[], times: number): Income => rewards.map((reward) => [reward, times]);
export const itemRewards = (idsWithCounts: string[]): string[] => idsWithCounts.map((text) => `${KIND.item}_${text}`);

const challenge = (mode: number, part: number): Income => {
  const steps = (modeRewardTable.rows as Record<number, ModeRewardRow>)[mode].killReward;
  const reached = steps.filter(([step]) => step <= part * steps[steps.length - 1][0]).pop();
  return part > 0 && reached ? toIncome(reached.slice(1) as string[], 2) : [];
};

const smallPass = (row: number, points: number): Income => {
  const { point, commonReward } = (smallPassTable.rows as Record<number, SmallPassRow>)[row];
  return toIncome(commonReward, points / point.reduce((a, b) => a + b));
};

/** Rewards of the main tasks around a game day, averaged per day. */
export const mainTaskIncome = (day: number): Income => {
  const range = Math.min(15, Math.ceil(day / 3));
  let taskDay = 1;
  const near = (Object.values(mainTaskTable.rows) as MainTaskRow[]).filter((row) => {
    if (row.type === 11) taskDay = row.taskTarget;
    return Math.abs(taskDay - day) <= range;
  });
  return toIncome(
    near.map((row) => `${KIND.item}_${row.rewardId}_${row.num}`),
    1 / (2 * range + 1),
  );
};

/**
 * The free rewards of the battle pass. Its table has its own numbers for kinds of rewards: 1 is an item, 2 a weapon.
 */
const battlePass = (): Income => {
  const { integral, reward_1_1 } = battlePassTable.rows[1];
  const times = OIL_SPENT / integral.reduce((a, b) => a + b);
  return reward_1_1.map((reward) => {
    const [kind, id, n] = reward.split('_');
    return [`${kind === '1' ? KIND.item : KIND.gun}_${id}_${n}`, times];
  });
};

const drawEvent = (day: number): Income => {
  if (day < 5) return [];
  return [
    [rewardText('gem', 55), 1],
    [rewardText('turnTabelCoin', 4), 1],
  ];
};

/** Income by source: per game day for main tasks, and per calendar day for all other sources. */
export const incomeBySource = (day: number): Record<string, Income> => ({
  'daily chests': toIncome(itemRewards(chestsOfDay.flat()), 1),
  'weekly chests': toIncome(itemRewards(chestsOfWeek.flat()), 1 / 7),
  'sign-in': toIncome(itemRewards((day <= 7 ? firstWeekSignInRewards : laterSignInRewards).flat()), 1 / 7),
  'first six days':
    day <= 6
      ? [
          [rewardText('gem', 110), 0.8],
          [rewardText('talkPhone', 1), 1],
          [rewardText('goldKey', 1), 0.5],
        ]
      : [],
  'shop, gift chain, daily deal': [
    [rewardText('gem', otherRows[11].data), 1],
    [rewardText('gem', 20), 1],
    ...toIncome(freeDailyDeal, 1),
  ],
  'battle pass': battlePass(),
  'main tasks': mainTaskIncome(day),
  'challenge 1, 2': [...challenge(1, reachedPart(day, 15, 130)), ...challenge(2, reachedPart(day, 100, 240))],
  'challenge 3 to 5': [
    ...challenge(5, reachedPart(day, 130, 240)),
    ...challenge(11, reachedPart(day, 240, 360)),
    ...challenge(17, reachedPart(day, 340, 500)),
  ],
  endless: challenge(3, reachedPart(day, 20, 200)),
  'boss trial':
    day < 50 ? [] : toIncome(trialRewards(1)[Math.min(10, 2 + Math.floor(day / 80))].slice(1) as string[], 5 / 3),
  arena: day < 20 ? [] : [[rewardText('pvpPoint', 10), ARENA_FIGHTS]],
  'small passes': [
    ...(day < 12 ? [] : smallPass(1, SERUM_SPENT)),
    ...(day < 50 ? [] : smallPass(2, 50 / 3)),
    ...(day < 96 ? [] : [...smallPass(3, dailyKills(day)), ...smallPass(4, 3)]),
  ],
  'draw event': drawEvent(day),
});

/** Gold produced by the exchange, one of the camp's workshops. */
export const campGoldPerHour = (day: number): number => campBuildInfo.rows[4].work![workshopLevel(day) - 1];

const GOLD_PACKS: number[] = [ITEM.moneyBox1, ITEM.moneyBox2, ITEM.moneyBox3];
const isGold = (kind: number, id: number): boolean =>
  kind === KIND.item && (id === ITEM.gold || GOLD_PACKS.includes(id));

export function goldIn(income: Income, day: number): number {
  const perUnit = (id: number): number =>
    id === ITEM.gold
      ? 1
      : (Math.floor(day / 10) + 1) * 1000 * otherRows[14].data[GOLD_PACKS.indexOf(id)] * goldPackCount(day);
  return income.reduce((sum, [reward, times]) => {
    const [kind, id, n] = reward.split('_').map(Number);
    return isGold(kind, id) ? sum + perUnit(id) * n * times : sum;
  }, 0);
}

export const valueWithoutGold = (income: Income): number =>
  income.reduce((sum, [reward, times]) => {
    const [kind, id] = reward.split('_').map(Number);
    return isGold(kind, id) ? sum : sum + rewardValue(reward) * times;
  }, 0);

export const countIn = (income: Income, name: Item): number =>
  income.reduce((sum, [reward, times]) => {
    const [kind, id, n] = reward.split('_').map(Number);
    return kind === KIND.item && id === ITEM[name] ? sum + n * times : sum;
  }, 0);
