/** What a run of the daily challenges or of the endless defence pays, by how far it went. */
import type { Table } from '../table';
import { table } from '../table';
import type { Item } from './items';
import { round, texts } from './items';
import type { TierRow } from './ladders';

export interface ModeRewardRow {
  /** By kills, or by waves survived. */
  killReward: TierRow[];
}

type Bundle = Partial<Record<Item, number>>;
const tiers = (steps: number[], bundle: (part: number) => Bundle): ModeRewardRow => ({
  killReward: steps.map((step) => {
    const counts = Object.entries(bundle(step / steps[steps.length - 1])).map(([name, n]) => [name, round(n)]);
    return [step, ...texts(Object.fromEntries(counts))];
  }),
});

/** A sweep pays the row of 500 kills. */
const KILLS = [50, 100, 150, 200, 250, 300, 350, 400, 450, 500];
const WAVES = [5, 10, 15, 20, 25, 30, 40, 50, 60, 70, 79];

/** Few kills pay little: the reward grows faster than the count. */
const steep = (part: number, most: number): number => most * part ** 1.5;

const challenge = (shards: number, material: number, last: Item, most: number): ModeRewardRow =>
  tiers(KILLS, (part) => ({
    heroShards: shards * part,
    material: steep(part, material),
    [last]: steep(part, most),
  }));

const endless = (gear: number, chips: number, keys: number): ModeRewardRow =>
  tiers(WAVES, (part) => ({ gearWhiteGreen: gear * part, chipWhiteGreen: chips * part, propPurpleKey: keys * part }));

/** By mode: daily challenges 1, 2, 5, 11, 17; endless defence 3, 9, 10, 16. */
const rows: Record<number, ModeRewardRow> = {
  1: challenge(3, 400, 'gold', 3000),
  2: challenge(4, 1000, 'gold', 8000),
  5: challenge(5, 1200, 'refineItem', 12),
  11: challenge(6, 1500, 'refineItem', 20),
  17: challenge(8, 2000, 'refineItem', 30),
  3: endless(3, 2, 1),
  9: endless(4, 3, 2),
  10: endless(6, 4, 3),
  16: endless(8, 6, 4),
};

export const modeRewardTable: Table = table('gameCfg_gameModeRewardInfo', rows, (row, at) => {
  row.killReward.forEach(([step, ...rewards], i) => {
    at.that(i === 0 || step > row.killReward[i - 1][0], `${step} doesn't rise`);
    at.that(rewards.length <= 3, 'the result shows three rewards');
    for (const reward of rewards) at.reward(reward, 'gameCfg_gameModeRewardInfo');
  });
});
