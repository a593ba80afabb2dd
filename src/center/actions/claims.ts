import { enums, otherRow } from '../../configs';
import type { CommonGetDt } from '../../libs/payloads';
import type { GD } from '../GD';
import { parseItem, parseReward } from '../gameTool/rewards';
import { failure, type ActionResult } from './result';

const { commonType, tipStr } = enums;

interface Claim {
  rewards: readonly CommonGetDt[];
  /**
   * Whether the reward can still be claimed. If the player has to choose a reward, this is checked again after the
   * choice.
   */
  isClaimable(): boolean;
  /** Marks the reward as claimed in the save. For purchases with coins, it also deducts the price. */
  markClaimed(): void;
  /** Called when all of the reward's pop-ups are closed, even if the player closed a chooser without choosing. */
  done?: () => void;
}

/** Credits and shows rewards if they can still be claimed. */
export function claim(gd: GD, { rewards, isClaimable, markClaimed, done }: Claim): ActionResult {
  if (!isClaimable()) return failure(tipStr.gotReward);
  gd.gameTool.getCommonReward(rewards, markClaimed, done, { isClaimable });
  return { ok: true };
}

/** `taskRecord.state` of a completed task, and `unLockType` of a title whose reward can be claimed. */
const TASK_DONE = 2;
const TITLE_REWARD_READY = 1;

/** Claims the reward of the current main task. */
export function claimMainTask(gd: GD): ActionResult {
  const { id, state } = gd.netData.taskRecord;
  const row = gd.mgr_table.getT_taskConfig()[id];
  if (!row || state !== TASK_DONE) return failure();
  return claim(gd, {
    rewards: [{ cType: commonType.item, cId: row.rewardId, cNum: row.num }],
    isClaimable: () => gd.netData.taskRecord.id === id && gd.netData.taskRecord.state === TASK_DONE,
    markClaimed: () => gd.getTaskRecord(),
  });
}

/** Claims the one-time reward of a title. `onClaimed` is called as soon as the reward is credited. */
export function claimTitleReward(gd: GD, title: number, onClaimed?: () => void): ActionResult {
  const { reward } = gd.mgr_table.getT_roleTitleConfig()[title];
  if (!reward || !gd.netData.roleTitleBag[title]) return failure(tipStr.lockOfReward);
  return claim(gd, {
    rewards: [parseItem(reward)],
    isClaimable: () => gd.netData.roleTitleBag[title].unLockType === TITLE_REWARD_READY,
    markClaimed: () => {
      gd.getRoleTitleReward(title);
      gd.gameTool.isHaveRoleTitleRed();
      onClaimed?.();
    },
  });
}

export const airDropRewards = (gd: GD): CommonGetDt[] =>
  (gd.mgr_table.getT_otherConfig()[otherRow.airDrop]?.data ?? []).map(parseReward);

/** Claims the supplies that have landed. `lookAirFlyNum` counts the air drops that the player has claimed today. */
export function claimAirDrop(gd: GD, onClaimed: () => void, done: () => void): void {
  const { lookAirFlyNum } = gd.netData;
  claim(gd, {
    rewards: airDropRewards(gd),
    isClaimable: () => gd.netData.lookAirFlyNum === lookAirFlyNum,
    markClaimed: () => {
      gd.netData.lookAirFlyNum++;
      gd.sendNetData();
      gd.emit('closeAirFlyNode');
      onClaimed();
    },
    done,
  });
}

/** Claims the chest of a completed day of the story. `onClaimed` is called as soon as the reward is credited. */
export function claimDayChest(gd: GD, day: number, onClaimed: () => void): ActionResult {
  const { reward } = gd.mgr_table.getT_mapLoadConfig()[day];
  if (!reward || gd.mgr_game.curDay <= day) return failure(tipStr.lockOfReward);
  return claim(gd, {
    rewards: reward.map(parseItem),
    isClaimable: () => !gd.netData.rewardPartBoxList.includes(day),
    markClaimed: () => {
      gd.setRewardPartBoxList(day);
      onClaimed();
    },
  });
}

/** Redeems a gift code, once per account. `done` gets the reason for a failure, or null on success. */
export const redeemCode = (gd: GD, code: string, done: (why: string | null) => void): void => gd.redeemCode(code, done);
