/** Rewards of the daily challenges by kills, and of endless defence by waves. */
import { CHALLENGE_NUMBERS, CHALLENGES, type ChallengeNumber } from '../../src/configs';
import type { Table } from '../table';
import { table } from '../table';
import type { Item } from './items';
import { itemValue, rewardValue } from './gem-values';
import { roundAmount, rewardText, rewardTexts } from './items';
import type { RewardStep } from './ladders';

export interface ModeRewardRow {
  /** Rewards by number of kills, or by number of survived waves in endless defence. */
  killReward: RewardStep[];
}

type ItemAmounts = Partial<Record<Item, number>>;
const rewardsByStep = (steps: number[], amounts: (part: number) => ItemAmounts): ModeRewardRow => ({
  killReward: steps.map((step) => {
    const counts = Object.entries(amounts(step / steps[steps.length - 1])).map(([name, n]) => [name, roundAmount(n)]);
    return [step, ...rewardTexts(Object.fromEntries(counts))];
  }),
});

/** Numbers of kills that are rewarded. A sweep pays the reward for 500 kills. */
const KILLS = [50, 100, 150, 200, 250, 300, 350, 400, 450, 500];
const WAVES = [5, 10, 15, 20, 25, 30, 40, 50, 60, 70, 79];

/** Reward for a fraction of the kills. It grows faster than the number of kills. */
const growing = (part: number, max: number): number => max * part ** 1.2;

const challenge = ([
  shards,
  material,
  extraItem,
  extraAmount,
]: (typeof CHALLENGES)[ChallengeNumber]['rewards']): ModeRewardRow =>
  rewardsByStep(KILLS, (part) => ({
    rSuiPianBox: shards * part,
    material: growing(part, material),
    [extraItem]: growing(part, extraAmount),
  }));

/**
 * Boxes of gear and chips, by the day from which they are paid. Players usually wear better pieces by then, but can
 * still use or merge the contents.
 */
const USEFUL_BOXES: readonly [fromDay: number, gear: Item, chips: Item][] = [
  [1, 'randomGreenWhiteWeapon', 'randomSlug'],
  [35, 'randomGreenWeapon', 'randomSlug_green'],
  [48, 'randomBlueWeapon', 'randomSlug_blue'],
  [140, 'randomPurpleWeapon', 'randomPurpleSlug'],
];
/**
 * Rewards of an endless defence. A run costs as much fuel as two sorties, so its rewards should be worth at least 560
 * gems, which is what two days' gold costs.
 *
 * `boxValue` is the value of the gear boxes in gems, first for zero waves and then for all waves. The chip boxes are
 * worth the same. Half of the waves pay as much as all waves of the previous defence. `keys` is the number of keys in
 * the first reward, and each further reward has one more. `days` are the days on which players usually survive the
 * first and the last wave.
 */
const endless = (
  boxValue: readonly [number, number],
  keys: number,
  days: readonly [number, number],
): ModeRewardRow => ({
  killReward: WAVES.map((wave, i) => {
    const part = wave / WAVES[WAVES.length - 1];
    const day = days[0] + (days[1] - days[0]) * part;
    const [, gear, chips] = USEFUL_BOXES.filter(([from]) => from <= day).pop()!;
    const value = boxValue[0] + (boxValue[1] - boxValue[0]) * part ** 0.5;
    const box = (name: Item): string => rewardText(name, Math.max(1, Math.round(value / itemValue(name))));
    return [wave, box(gear), box(chips), rewardText('propPurpleKey', keys + i)];
  }),
});

/** Rewards by mode. Modes 3, 9, 10 and 16 are endless defences, and the others are daily challenges. */
const rows: Record<number, ModeRewardRow> = {
  ...Object.fromEntries(
    CHALLENGE_NUMBERS.map((number) => [CHALLENGES[number].mode, challenge(CHALLENGES[number].rewards)]),
  ),
  3: endless([0, 840], 2, [20, 111]),
  9: endless([420, 1000], 5, [95, 145]),
  10: endless([660, 1150], 8, [145, 195]),
  16: endless([870, 1300], 11, [190, 230]),
};

const worth = ([, ...rewards]: RewardStep): number => rewards.reduce((sum, one) => sum + rewardValue(one), 0);

export const modeRewardTable: Table = table('gameCfg_gameModeRewardInfo', rows, (row, check) => {
  row.killReward.forEach(([step, ...rewards], i) => {
    check.assert(i === 0 || step > row.killReward[i - 1][0], `step ${step} isn't higher than the previous one`);
    check.assert(
      i === 0 || worth(row.killReward[i - 1]) < worth(row.killReward[i]),
      `the rewards for ${step} aren't worth more than the previous ones`,
    );
    check.assert(rewards.length <= 3, 'has more than three rewards, which do not fit on the result screen');
    for (const reward of rewards) check.reward(reward, 'gameCfg_gameModeRewardInfo');
  });
});
