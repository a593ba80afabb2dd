import { enums } from '../../configs';
import { input } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import type { GD } from '../GD';
import { BUILDING_HP } from '../hub/camp';
import { spend, failure, type ActionResult } from './result';

const { tipStr, topValueType: item } = enums;
/** Statistics events for workshop upgrades, by building type. */
const UPGRADE_EVENTS: Partial<Record<number, string>> = {
  3: 'Upgrade_Food_Workshop',
  4: 'Upgrade_Exchange_Market',
  5: 'Upgrade_Ammunition_Workshop',
  6: 'Upgrade_Material_Workshop',
};

/** Spends material to upgrade a workshop by one level. */
export function upgradeWorkshop(gd: GD, key: string): ActionResult {
  const { type, level } = gd.netData.campBuilds[key] ?? {};
  const row = gd.mgr_table.getT_campBuildConfig()[type];
  if (!row?.cost || level >= (row.maxLevel ?? 0)) return failure();
  if (!spend(gd, [[item.material, row.cost[level - 1]]])) return failure(tipStr.materialEnough);
  gd.ad.toStats(UPGRADE_EVENTS[type] ?? '');
  gd.updateCampBuild(key, level + 1, BUILDING_HP);
  gd.setCurBuildWorkBuff(key);
  return { ok: true };
}

// The medical room

/** Heals a hero as far as the available food allows. */
export function healHero(gd: GD, uid: number): ActionResult {
  if (input.hasScreenJustChanged || !gd.mgr_game.getHealCost(uid)) return failure(tipStr.noNeedTreat);
  if (gd.netData.food <= 0) return failure(tipStr.foodEnough);
  gd.mgr_game.healHero(uid);
  return { ok: true };
}

/** Heals all heroes fully, or none if there isn't enough food. */
export function healEverybody(gd: GD): ActionResult {
  const cost = gd.mgr_game.getHealCost();
  if (input.hasScreenJustChanged || !cost) return failure(tipStr.noNeedTreat);
  if (gd.netData.food < cost) return failure(tipStr.foodEnough);
  gd.mgr_game.healHeroes();
  return { ok: true };
}

/** Heals all heroes if automatic healing is on. Called when the party returns home and after each night. */
export function healUnasked(gd: GD): void {
  if (gd.netData.isAutoTreatment) gd.mgr_game.autoTreatMent();
}

/** If the player's hero isn't hurt when the tutorial teaches healing, he loses this much health. */
const TUTORIAL_DAMAGE = 10;
export function hurtForTutorial(gd: GD): void {
  const { hp, maxHp } = gd.heroOf();
  if (hp >= maxHp) gd.addHpByFriend(maxHp - TUTORIAL_DAMAGE);
}

/** Toggles automatic healing and returns whether it is on now. */
export function toggleAutoHeal(gd: GD): boolean {
  gd.netData.isAutoTreatment = !gd.netData.isAutoTreatment;
  gd.sendNetData();
  return gd.netData.isAutoTreatment;
}

// The research lab

/** Whether the requirements for the lab's next level are met, apart from the price in cores. */
export function labRequirements(gd: GD): { isDayMet: boolean; isGearMet: boolean } {
  const [day, gear] = gd.labRow()!.upLevelDt;
  return { isDayMet: gd.netData.surviveDay > day, isGearMet: gd.gameTool.isWellQualityEquip(gear) };
}

export function upgradeLab(gd: GD): ActionResult {
  if (input.hasScreenJustChanged || !gd.nextLabRow()) return failure();
  const [, , cores] = gd.labRow()!.upLevelDt;
  if (gd.netData.instituteCore < cores) return failure(tipStr.instituteCoreNotEnough);
  const { isDayMet, isGearMet } = labRequirements(gd);
  if (!isDayMet) return failure('升级条件不满足1!');
  if (!isGearMet) return failure('升级条件不满足2!');
  gd.upLevelLab();
  return { ok: true };
}

/** Checks whether the lab can research another card right now. A failure contains the reason. */
export function canResearch(gd: GD): ActionResult {
  if (!gd.hasSerum()) return failure(tipStr.institutePowerNotEnough);
  return gd.isResearchLimitReached() ? failure(tipStr.instituteGachaMax) : { ok: true };
}

/**
 * Researches one card and credits it immediately. Pass `isAway` if the player has left the lab, so that the card is
 * shown on the next visit.
 */
export function researchCard(gd: GD, isAway = false): ActionResult<{ card: CommonGetDt }> {
  const check = canResearch(gd);
  if (!check.ok) return check;
  const card = gd.research();
  if (isAway) gd.pushLastInstituteGachaDt(card);
  gd.gameTool.initAllGetCardInfo();
  gd.gameTool.isHaveCardUpLevelRed();
  return { ok: true, card };
}

/** Researches the first card of a series. Only this card counts for tasks. */
export function researchAndCountForTasks(gd: GD, isAway = false): ActionResult<{ card: CommonGetDt }> {
  const done = researchCard(gd, isAway);
  if (done.ok) gd.countResearchForTasks();
  return done;
}

/**
 * Returns the cards found while the player was away from the lab, and marks them as seen. They have already been
 * credited.
 */
export function popCardsFoundWhileAway(gd: GD): readonly CommonGetDt[] {
  const found = gd.netData.lastInstituteGachaDt;
  if (found.length) gd.setLastInstituteGachaDt([]);
  return found;
}

// Buildings and their workers

/** Adds a building to the save when it is first unlocked. */
export function unlockBuilding(gd: GD, key: string, type: number): void {
  const { hp, work } = gd.mgr_table.getT_campBuildConfig()[type];
  gd.addCampBuild(key, 1, hp?.[0] ?? BUILDING_HP, type, work?.[0] ?? 0);
}

export function dismissWorker(gd: GD, key: string): ActionResult {
  const worker = gd.workerOf(key);
  if (!worker) return failure();
  gd.exitFriendWork(worker, key);
  return { ok: true };
}
