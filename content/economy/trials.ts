/** Rewards of the boss trials and of arena fights. */
import { roundAmount, rewardText, rewardTexts } from './items';
import type { RewardStep } from './ladders';

/**
 * Damage thresholds for the rewards. The lowest is a party's damage when the trial unlocks, and the highest is the
 * boss's full health.
 */
const DAMAGE = [5e4, 1.5e5, 5e5, 2e6, 1e7, 3e7, 1e8, 3e8, 1e9, 3e9, 8e9];

/**
 * Below this damage, the trial pays parts for props, because heroes don't need breakthrough badges and level manuals
 * yet.
 */
const BREAKTHROUGH_DAMAGE = 2e6;

/** Rewards of a boss trial by damage. `times` multiplies their amounts. */
export const trialRewards = (times: number): RewardStep[] =>
  DAMAGE.map((damage, i) => [
    damage,
    ...rewardTexts({
      ...(damage < BREAKTHROUGH_DAMAGE
        ? { propUpLevelItem: roundAmount((20 + 5 * i) * times) }
        : { breakItem: roundAmount((20 + 5 * i) * times), breakUpLevelItem: roundAmount((50 + 20 * i) * times) }),
      gem: roundAmount((5 + 2 * i) * times),
    }),
  ]);

/** Gifts that all players get when a boss of the spring trial is defeated. Each boss has its own. */
export const trialBossGifts: string[][] = [
  [rewardText('gem', 100), rewardText('randomBlueWeapon')],
  [rewardText('gem', 120), rewardText('talkPhone')],
  [rewardText('gem', 150), rewardText('goldKey')],
  [rewardText('gem', 200), rewardText('randomBlueWeapon', 3)],
  [rewardText('gem', 300), rewardText('randomPurpleWeapon')],
];

export const duelRewards: [lost: string[], won: string[]] = [[rewardText('pvpPoint', 5)], [rewardText('pvpPoint', 10)]];
