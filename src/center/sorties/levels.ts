import { enums } from '../../configs';
import { failure, type ActionResult } from '../actions/result';
import { claim } from '../actions/claims';
import type { GD } from '../GD';
import { parseItem } from '../gameTool/rewards';

const { commonType, topValueType } = enums;

/** Number of difficulties in each chapter of the hard mode. Each difficulty is a separate level. */
export const DIFFICULTY_COUNT = 3;
/** Difficulty of a level, from 1 (easiest) to 3. */
export const difficultyOf = (level: number): number => ((level - 1) % DIFFICULTY_COUNT) + 1;

/** Why a level of the hard mode can't be played yet, or undefined if it is unlocked. */
export function whyHardLevelLocked({ netData, mgr_game, mgr_table }: GD, level: number): string | undefined {
  const { rewardHardLevelID: cleared } = netData;
  if (cleared.includes(level)) return undefined;
  const isNext = level === 1 || cleared.includes(level - 1);
  const { unLockDay } = mgr_table.getT_mapHardConfig()[level];
  if (mgr_game.curDay >= unLockDay) return isNext ? undefined : '通关上一个难度解锁';
  // The message contains the day, because these chapters don't unlock on the same days as those of the main line.
  return isNext || difficultyOf(level) === 1 ? `第${unLockDay}天解锁` : '通关上一个难度解锁';
}

export const cataclysmLevelName = ({ partName, levelId }: { partName: string; levelId: number }): string =>
  `${partName}·第${levelId}关`;

/** Cataclysm levels by chapter. */
export function cataclysmChapters({ mgr_table }: GD): number[][] {
  const chapters: number[][] = [];
  for (const [level, { partNum }] of Object.entries(mgr_table.getT_cataclysmConfig())) {
    (chapters[partNum - 1] ??= []).push(Number(level));
  }
  return chapters;
}

/** Whether the player has completed the cataclysm level and can still open its chest. */
export function isLevelChestReady({ netData, mgr_table }: GD, level: number): boolean {
  const { curLevelId, allGetRewardId } = netData.gameModeCataclysmDt;
  return level <= curLevelId && !allGetRewardId.includes(level) && !!mgr_table.getT_cataclysmConfig()[level]?.reward;
}
export const hasLevelChest = (gd: GD): boolean =>
  Object.keys(gd.mgr_table.getT_cataclysmConfig()).some((level) => isLevelChestReady(gd, Number(level)));

/** Opens the chest of a cataclysm level. */
export function claimLevelChest(gd: GD, level: number, onClaimed: () => void): ActionResult {
  if (!isLevelChestReady(gd, level)) return failure();
  return claim(gd, {
    rewards: gd.mgr_table.getT_cataclysmConfig()[level].reward!.map(parseItem),
    isClaimable: () => isLevelChestReady(gd, level),
    markClaimed: () => {
      gd.setCataclysmBoxReward(level);
      gd.emit('onUpdateMapRed');
      onClaimed();
    },
  });
}

/** Opens all earned chests of the broken bridge. The player earns one for every ten wins. */
export function openBridgeChests(gd: GD, onClaimed: () => void): ActionResult {
  const { brokenBridge } = gd.netData;
  const { boxNum } = brokenBridge;
  if (!boxNum) return failure();
  return claim(gd, {
    rewards: [{ cType: commonType.item, cId: topValueType.refineLockItem, cNum: boxNum }],
    isClaimable: () => brokenBridge.boxNum === boxNum,
    markClaimed: () => {
      brokenBridge.boxNum = 0;
      gd.sendNetData();
      gd.emit('onUpdateMapRed');
      onClaimed();
    },
  });
}
