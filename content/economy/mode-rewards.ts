/** Rewards of the daily challenges by kills, and of the endless defences by waves. */
import { CHALLENGE_NUMBERS, CHALLENGES, type ChallengeNumber } from '../../src/configs';
import type { Table } from '../table';
import { table } from '../table';
import type { Item } from './items';
import { roundAmount, rewardTexts } from './items';
import type { RewardStep } from './ladders';

export interface ModeRewardRow {
  /** By kills, or by waves survived. */
  killReward: RewardStep[];
}

type ItemAmounts = Partial<Record<Item, number>>;
const rewardsByStep = (steps: number[], amounts: (part: number) => ItemAmounts): ModeRewardRow => ({
  killReward: steps.map((step) => {
    const counts = Object.entries(amounts(step / steps[steps.length - 1])).map(([name, n]) => [name, roundAmount(n)]);
    return [step, ...rewardTexts(Object.fromEntries(counts))];
  }),
});

/** A sweep pays the row of 500 kills. */
const KILLS = [50, 100, 150, 200, 250, 300, 350, 400, 450, 500];
const WAVES = [5, 10, 15, 20, 25, 30, 40, 50, 60, 70, 79];

/** The reward grows faster than the number of kills. */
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

/** Chips hardly come from elsewhere, and keep their value for longer than such gear. */
const endless = (gear: number, chips: number, keys: number): ModeRewardRow =>
  rewardsByStep(WAVES, (part) => {
    // Early waves pay well, too: a run costs as much fuel as two sorties.
    const ratio = part ** 0.7;
    return { randomGreenWhiteWeapon: gear * ratio, randomSlug: chips * ratio, propPurpleKey: keys * ratio };
  });

/** By mode: the daily challenges, and endless defence 3, 9, 10, 16. */
const rows: Record<number, ModeRewardRow> = {
  ...Object.fromEntries(
    CHALLENGE_NUMBERS.map((number) => [CHALLENGES[number].mode, challenge(CHALLENGES[number].rewards)]),
  ),
  3: endless(8, 20, 8),
  9: endless(10, 24, 10),
  10: endless(12, 28, 12),
  16: endless(14, 32, 14),
};

export const modeRewardTable: Table = table('gameCfg_gameModeRewardInfo', rows, (row, check) => {
  row.killReward.forEach(([step, ...rewards], i) => {
    check.assert(i === 0 || step > row.killReward[i - 1][0], `${step} doesn't rise`);
    check.assert(rewards.length <= 3, 'the result shows three rewards');
    for (const reward of rewards) check.reward(reward, 'gameCfg_gameModeRewardInfo');
  });
});
