import { enums } from '../../configs';
import type { CommonGetDt } from '../../libs/payloads';
import type { GD } from '../GD';
import { GOLD_PACKS } from '../gameTool/formulas';

const { commonType: kind, topValueType: item } = enums;

/** A score and its rewards: [500, "7_2_400", …]. */
export type Tier = readonly [step: number | string, ...rewards: string[]];

/** Rewards of the highest tier that the score has reached. Empty below the first tier. */
export function tierRewards(tiers: readonly Tier[], score: number): readonly string[] {
  const above = tiers.findIndex(([step]) => Number(step) > score);
  const [, ...rewards] = tiers[(above < 0 ? tiers.length : above) - 1] ?? [0];
  return rewards;
}

/** The next tier above the score, or the last tier if there is none. */
export const nextTier = (tiers: readonly Tier[], score: number): Tier =>
  tiers.find(([step]) => Number(step) > score) ?? tiers[tiers.length - 1];

/** Boxes of gear. In endless defence, the player can choose skills that add extra boxes to such a reward. */
const GEAR_BOXES: readonly number[] = [
  item.randomGreenWhiteWeapon,
  item.randomWhiteWeapon,
  item.randomGreenWeapon,
  item.randomBlueWeapon,
  item.randomPurpleWeapon,
  item.randomGoldWeapon,
];
const isGearBox = ({ cType, cId }: CommonGetDt): boolean => cType === kind.item && GEAR_BOXES.includes(cId);

export interface Payout {
  /**
   * Rewards for the result screen, one entry each. The number of gear boxes includes the extra ones. Gold packs are
   * replaced with their gold.
   */
  listedRewards: CommonGetDt[];
  /** Everything that the player received. Boxes are replaced with their contents, except boxes of hero shards. */
  granted: CommonGetDt[];
}

/**
 * Credits the rewards of a run or sweep. `extrasPerGearBox` is added once to each reward in `GEAR_BOXES`, regardless of
 * its amount.
 */
export function grantRewards(
  gd: GD,
  rewards: readonly CommonGetDt[],
  extrasPerGearBox: readonly CommonGetDt[] = [],
): Payout {
  const { gameTool } = gd;
  const listedRewards: CommonGetDt[] = [];
  const granted: CommonGetDt[] = [];
  for (const reward of rewards) {
    if (reward.cType === kind.item && reward.cId === item.rSuiPianBox) {
      // All shards are for the same hero, so the list shows that hero.
      const shards = { cType: kind.roleSP, cId: gameTool.getRoleSuiPianByBox(reward.cId), cNum: reward.cNum };
      gameTool.creditRewards([shards]);
      listedRewards.push(shards);
      granted.push(reward);
      continue;
    }
    const more = isGearBox(reward) ? extrasPerGearBox : [];
    const credited = gameTool.creditRewards([reward, ...more]);
    granted.push(...credited);
    const isGoldPack = reward.cType === kind.item && GOLD_PACKS.includes(reward.cId);
    if (isGoldPack) listedRewards.push(...credited.map((one) => gameTool.withOpenGoldPack(one)));
    else listedRewards.push({ ...reward, cNum: more.reduce((sum, { cNum }) => sum + cNum, reward.cNum) });
  }
  return { listedRewards, granted };
}

/** Adds up the amounts of identical rewards, and sorts the rewards by kind and id. */
export function mergeRewards(rewards: readonly CommonGetDt[]): CommonGetDt[] {
  const sums = new Map<string, CommonGetDt>();
  for (const reward of rewards) {
    const key = `${reward.cType}_${reward.cId}`;
    const sum = sums.get(key);
    if (sum) sum.cNum += reward.cNum;
    else sums.set(key, { ...reward });
  }
  return [...sums.values()].sort((a, b) => a.cType - b.cType || a.cId - b.cId);
}
