/** Fights that are measured in damage, and the arena. */
import { round, text, texts } from './items';
import type { TierRow } from './ladders';

/** From what a camp deals when the trial opens to all the life its boss has. */
const DAMAGE = [5e4, 1.5e5, 5e5, 2e6, 1e7, 3e7, 1e8, 3e8, 1e9, 3e9, 8e9];

/** Whoever deals less has no hero yet whom badges and manuals could help: he gets parts for his props. */
const GROWN = 2e6;

/** Five runs in three days feed the heroes' breakthroughs. */
export const trialTiers = (times: number): TierRow[] =>
  DAMAGE.map((damage, i) => [
    damage,
    ...texts({
      ...(damage < GROWN
        ? { propUpLevelItem: round((20 + 5 * i) * times) }
        : { breakItem: round((20 + 5 * i) * times), breakUpLevelItem: round((50 + 20 * i) * times) }),
      gem: round((5 + 2 * i) * times),
    }),
  ]);

/** One gift for everybody when a boss of the spring trial falls, in fighting order. */
export const trialKills: string[][] = [
  [text('gem', 100), text('randomBlueWeapon')],
  [text('gem', 120), text('talkPhone')],
  [text('gem', 150), text('goldKey')],
  [text('gem', 200), text('randomBlueWeapon', 3)],
  [text('gem', 300), text('randomPurpleWeapon')],
];

/** A lost fight, then a won one. */
export const fightRewards: [lost: string[], won: string[]] = [[text('pvpPoint', 5)], [text('pvpPoint', 10)]];
