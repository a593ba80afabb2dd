/** What a run of the daily challenges or of the endless defence pays, by how far it went. */
import { CHALLENGE_NUMBERS, CHALLENGES, type ChallengeNumber } from '../../src/configs';
import type { Table } from '../table';
import { table } from '../table';
import type { Item } from './items';
import { roundPrice, rewardCodes } from './items';
import type { TierRow } from './ladders';

export interface ModeRewardRow {
  /** By kills, or by waves survived. */
  killReward: TierRow[];
}

type Bundle = Partial<Record<Item, number>>;
const tiers = (steps: number[], bundle: (part: number) => Bundle): ModeRewardRow => ({
  killReward: steps.map((step) => {
    const counts = Object.entries(bundle(step / steps[steps.length - 1])).map(([name, n]) => [name, roundPrice(n)]);
    return [step, ...rewardCodes(Object.fromEntries(counts))];
  }),
});

/** A sweep pays the row of 500 kills. */
const KILLS = [50, 100, 150, 200, 250, 300, 350, 400, 450, 500];
const WAVES = [5, 10, 15, 20, 25, 30, 40, 50, 60, 70, 79];

/** Few kills pay little: the reward grows faster than the count. */
const steep = (part: number, max: number): number => max * part ** 1.2;

const challenge = ([shards, material, last, max]: (typeof CHALLENGES)[ChallengeNumber]['pays']): ModeRewardRow =>
  tiers(KILLS, (part) => ({
    rSuiPianBox: shards * part,
    material: steep(part, material),
    [last]: steep(part, max),
  }));

/** Gear of these colours is soon outgrown. Chips are worn by threes merged for much longer, and hardly come from elsewhere. */
const endless = (gear: number, chips: number, keys: number): ModeRewardRow =>
  tiers(WAVES, (part) => {
    // Fuel for two sorties has to pay long before the last wave.
    const ratio = part ** 0.7;
    return { randomGreenWhiteWeapon: gear * ratio, randomSlug: chips * ratio, propPurpleKey: keys * ratio };
  });

/** By mode: the daily challenges, and endless defence 3, 9, 10, 16. */
const rows: Record<number, ModeRewardRow> = {
  ...Object.fromEntries(CHALLENGE_NUMBERS.map((card) => [CHALLENGES[card].mode, challenge(CHALLENGES[card].pays)])),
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
