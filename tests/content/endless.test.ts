/*
 * Checks that the rewards for surviving waves in an endless mode stay worthwhile as the player's
 * income and gear grow.
 */
import { expect, it } from 'vitest';
import { QUALITY_DAY } from '../../content/curve';
import { dayGold } from '../../content/economy/budget';
import { itemValue, rewardValue } from '../../content/economy/gem-values';
import { goldIn } from '../../content/economy/income';
import { rewardText } from '../../content/economy/items';
import { modeRewardTable, type ModeRewardRow } from '../../content/economy/mode-rewards';
import { tierRewards } from '../../src/center/sorties/rewards';
import { enums } from '../../src/configs';

const { gameMode } = enums;
const QUALITY_OF_BOX: Record<number, number> = { 17: 2, 18: 2, 27: 3, 28: 4, 40: 5 };

// Each row: the day, the mode, and the number of waves that average players survive.
it.each([
  [21, gameMode.endLessDef, 9],
  [41, gameMode.endLessDef, 15],
  [71, gameMode.endLessDef, 36],
  [111, gameMode.endLessDef, 80],
  [121, gameMode.endLessDef2, 49],
  [151, gameMode.endLessDef3, 25],
  [231, gameMode.endLessDef4, 80],
] as const)(
  'an endless night on day %i pays rewards worth at least two days of gold, including gear that is still useful',
  (day, mode, waves) => {
    const { killReward } = (modeRewardTable.rows as Record<number, ModeRewardRow>)[mode];
    const rewards = tierRewards(killReward as never, waves);
    const goldOfPack = goldIn([[rewardText('moneyBox3'), 1]], day);
    // Converts two days of gold into packs and then into their value. If a pack held half a day's
    // gold, this would be the value of four packs.
    const fuelValue = (2 * dayGold(day) * itemValue('moneyBox3')) / goldOfPack;
    expect(rewards.reduce((sum, one) => sum + rewardValue(one), 0)).toBeGreaterThan(fuelValue);
    // The index of the finest quality whose day has come. The first reward must be a box at most
    // one quality below it, and a box absent from the map fails the test.
    const worn = QUALITY_DAY.filter((from) => from <= day).length - 1;
    expect(QUALITY_OF_BOX[Number(rewards[0].split('_')[1])]).toBeGreaterThanOrEqual(worn - 1);
  },
);
