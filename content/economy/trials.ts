/** Fights that are measured in damage, and the arena. */
import { roundPrice, rewardCode, rewardCodes } from './items';
import type { TierRow } from './ladders';

/** From what a camp deals when the trial opens to all the life its boss has. */
const DAMAGE = [5e4, 1.5e5, 5e5, 2e6, 1e7, 3e7, 1e8, 3e8, 1e9, 3e9, 8e9];

/** Whoever deals less has no hero yet whom badges and manuals could help: he gets parts for his props. */
const GROWN = 2e6;

/** Five runs in three days feed the heroes' breakthroughs. */
export const trialTiers = (times: number): TierRow[] =>
  DAMAGE.map((damage, i) => [
    damage,
    ...rewardCodes({
      ...(damage < GROWN
        ? { propUpLevelItem: roundPrice((20 + 5 * i) * times) }
        : { breakItem: roundPrice((20 + 5 * i) * times), breakUpLevelItem: roundPrice((50 + 20 * i) * times) }),
      gem: roundPrice((5 + 2 * i) * times),
    }),
  ]);

/** One gift for everybody when a boss of the spring trial falls, in fighting order. */
export const trialKills: string[][] = [
  [rewardCode('gem', 100), rewardCode('randomBlueWeapon')],
  [rewardCode('gem', 120), rewardCode('talkPhone')],
  [rewardCode('gem', 150), rewardCode('goldKey')],
  [rewardCode('gem', 200), rewardCode('randomBlueWeapon', 3)],
  [rewardCode('gem', 300), rewardCode('randomPurpleWeapon')],
];

/** A lost fight, then a won one. */
export const fightRewards: [lost: string[], won: string[]] = [
  [rewardCode('pvpPoint', 5)],
  [rewardCode('pvpPoint', 10)],
];
