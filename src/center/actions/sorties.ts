import { defines, enums, modeGroups, type GameMode, type TopValueType } from '../../configs';
import type { CommonGetDt } from '../../libs/payloads';
import type { GD } from '../GD';
import { countForTasks, spend, failure, type ActionResult } from './result';

const {
  commonType,
  dayTaskType,
  gameMode,
  guide,
  task,
  tipStr,
  topValueType: item,
  uiWindowType,
  weekTaskType,
} = enums;

/**
 * Starts the day's sortie and suspends saving until its end. On the very first sortie, the caller suspends saving a
 * moment later, so that the completed tutorial can still be saved.
 */
export function startDaySortie(gd: GD): ActionResult<{ isFirst: boolean }> {
  const { mgr_game } = gd;
  if (gd.netData.oil < defines.costOil) return failure(tipStr.oilEnough);
  // The first sortie ends the tutorial, even if the player has skipped steps.
  const isFirst = gd.isNewGuide;
  if (isFirst) {
    mgr_game.doneGuide(guide.game10);
    gd.emit('autoServerDt');
  } else gd.setIsSaveCache(false);
  gd.costPower(defines.costOil);
  countForTasks(gd, { day: dayTaskType.goOut, week: weekTaskType.pass });
  mgr_game.setCurUiWindow(uiWindowType.outMap);
  mgr_game.setGameModeType(gameMode.normal);
  return { ok: true, isFirst };
}

/** Suspends saving during a fight. The results are saved at the end. */
export const suspendSaving = (gd: GD): void => gd.setIsSaveCache(false);

/** Credits the contents of a searched container and returns them. */
export function collectFinds(gd: GD, container: number): CommonGetDt[] {
  const { mgr_game } = gd;
  const finds = gd.gameTool.getColReward(container, mgr_game.curDay).map(({ type, num }) => {
    gd.addTopValue(num, type as TopValueType);
    countForTasks(gd, { main: task.explore }, num);
    return { cType: commonType.item, cId: type, cNum: num };
  });
  // In a cataclysm, other loot is credited only at the end. Finds are credited immediately and listed separately.
  if (mgr_game.gameModeType === gameMode.cataclysm) mgr_game.cataclysmFinds.push(...finds);
  else mgr_game.setGoOutItemNum_hard(finds);
  return finds;
}

/** Modes without bandages. In duels, only a pet can heal. */
const NO_BANDAGES: readonly GameMode[] = [...modeGroups.challenges, ...modeGroups.endless, ...modeGroups.trials];
/** Fraction of health that a bandage restores. */
const BANDAGE_HEAL_RATIO = 0.1;

export const areBandagesAllowed = ({ mgr_game }: GD): boolean =>
  !NO_BANDAGES.includes(mgr_game.gameModeType) && !(mgr_game.isDuel() && !mgr_game.bandageSkillList.id);

/** During a fight, heals the party with a pet's skill or a bandage. */
export function healParty(gd: GD): ActionResult {
  const { mgr_game } = gd;
  if (!areBandagesAllowed(gd)) return failure(tipStr.doNotUseBandage);
  const ratio = mgr_game.bandageSkillList.id ? usePetSkill(gd) : spendBandage(gd);
  if (typeof ratio === 'string') return failure(ratio);
  // Duels don't count for tasks, because only the pet heals there and no bandage is used.
  if (!mgr_game.isDuel()) countForTasks(gd, { main: task.useBandage });
  gd.useBandage(ratio);
  return { ok: true };
}

function usePetSkill({ mgr_game, mgr_table }: GD): number {
  const { id, num } = mgr_game.bandageSkillList;
  if (num > 1) mgr_game.setBandageSkillList(id, num - 1);
  else mgr_game.setBandageSkillList(0, 0);
  return mgr_table.getT_petSkillConfig()[id].p2 ?? BANDAGE_HEAL_RATIO;
}

const isRationed = ({ mgr_game }: GD): boolean => mgr_game.gameModeType === gameMode.cataclysm;

/** The reason why the player can't use a bandage, or undefined if he can. */
function whyNoBandage(gd: GD): string | undefined {
  const { curResUseNum, resLimitList } = gd.mgr_game;
  if (gd.netData.bandage <= 0) return tipStr.bandageEnough;
  return isRationed(gd) && curResUseNum[0] >= resLimitList[0] ? tipStr.bandageLimitOver : undefined;
}

/** Whether the player can heal the party now with a bandage or a pet's skill. */
export const canHealParty = (gd: GD): boolean =>
  areBandagesAllowed(gd) && (gd.mgr_game.bandageSkillList.id > 0 || !whyNoBandage(gd));

/** Returns the fraction of health that the bandage restores, or the reason why it can't be used. */
function spendBandage(gd: GD): number | string {
  const why = whyNoBandage(gd);
  if (why) return why;
  const { useBandage: skill, useBandageRefine } = gd.mgr_game;
  const bonus = gd.gameTool.getCommonNeedBySkill(skill);
  // If a skill gives a bonus, the bandage isn't used up.
  if (!bonus) {
    if (!spend(gd, [[item.bandage, 1]])) return '';
    if (isRationed(gd)) gd.mgr_game.addUseResNum(1, 0);
  }
  return BANDAGE_HEAL_RATIO * (1 + Math.max(useBandageRefine, 0)) * (1 + bonus);
}

/** Switches to the next game speed. Bridge levels unlock higher speeds. */
export function switchGameSpeed(gd: GD): ActionResult {
  const { netData } = gd;
  const unlocked = defines.gameSpeedUnLock.filter((level) => level <= netData.brokenBridge.curBrokenBridgeId);
  const top = 1 + unlocked.length;
  if (top === 1 && netData.brokenBridgeGameSpeed === 1) return failure(`${defines.gameSpeedUnLock[0]}关解锁2倍速`);
  netData.brokenBridgeGameSpeed = netData.brokenBridgeGameSpeed >= top ? 1 : netData.brokenBridgeGameSpeed + 1;
  gd.sendNetData();
  gd.mgr_game.setGameSpeed();
  return { ok: true };
}

/** Switches the whole party between melee weapons and guns. */
export const selectWeapons = (gd: GD, type: number): void => gd.setWeapomAtkType(type);
