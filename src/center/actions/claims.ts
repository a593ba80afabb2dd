import { enums, otherRow } from '../../configs';
import type { CommonGetDt } from '../../libs/payloads';
import type { GD } from '../GD';
import { parseItem, parseReward } from '../gameTool/rewards';
import { failure, type ActionResult } from './result';

const { commonType, tipStr } = enums;

interface Claim {
  rewards: readonly CommonGetDt[];
  /** Checked again after the player has chosen from a box: it may have been claimed meanwhile. */
  isClaimable(): boolean;
  /** Marks it as claimed in the save. What is bought with coins is paid here, too. */
  markClaimed(): void;
  /** Runs when all pop-ups of the reward are closed, also if the player has closed a chooser without choosing. */
  done?: () => void;
}

/** Credits and shows rewards while they can be claimed. */
export function claim(gd: GD, { rewards, isClaimable, markClaimed, done }: Claim): ActionResult {
  if (!isClaimable()) return failure(tipStr.gotReward);
  gd.gameTool.getCommonReward(rewards, markClaimed, done, { isClaimable });
  return { ok: true };
}

/** States of the running main task, and of a title's reward. */
const TASK_DONE = 2;
const TITLE_REWARD_READY = 1;

/** What the running main task pays. */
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

/** What a title brings once. `onClaimed` runs as soon as the player has it. */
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

/** Takes the supplies that have come down. `lookAirFlyNum` counts how often he has done so today. */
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

/** The chest of a day of the story that the player has won. `onClaimed` runs as soon as the player has it. */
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

/** Takes what a gift code brings, once an account. `done` gets why nothing came, or null. */
export const redeemCode = (gd: GD, code: string, done: (why: string | null) => void): void => gd.redeemCode(code, done);
