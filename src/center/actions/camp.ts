import { enums } from '../../configs';
import { input } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import type { GD } from '../GD';
import { BUILDING_HP } from '../hub/camp';
import { spend, failure, type ActionResult } from './result';

const { tipStr, topValueType: item } = enums;
/** Statistics events of a workshop's upgrade, by building type. */
const UPGRADE_EVENTS: Partial<Record<number, string>> = {
  3: 'Upgrade_Food_Workshop',
  4: 'Upgrade_Exchange_Market',
  5: 'Upgrade_Ammunition_Workshop',
  6: 'Upgrade_Material_Workshop',
};

/** A workshop's next level, for material. */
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

/** Heals a hero as far as the food goes. */
export function healHero(gd: GD, uid: number): ActionResult {
  if (input.hasScreenJustChanged || !gd.mgr_game.getHealCost(uid)) return failure(tipStr.noNeedTreat);
  if (gd.netData.food <= 0) return failure(tipStr.foodEnough);
  gd.mgr_game.healHero(uid);
  return { ok: true };
}

/** Heals everybody fully, or nobody when there is too little food. */
export function healEverybody(gd: GD): ActionResult {
  const cost = gd.mgr_game.getHealCost();
  if (input.hasScreenJustChanged || !cost) return failure(tipStr.noNeedTreat);
  if (gd.netData.food < cost) return failure(tipStr.foodEnough);
  gd.mgr_game.healHeroes();
  return { ok: true };
}

/** When the party comes home or a night is over: heals everybody, if the player wishes so. */
export function healUnasked(gd: GD): void {
  if (gd.netData.isAutoTreatment) gd.mgr_game.autoTreatMent();
}

/** Health that the player's hero loses if he isn't hurt when the tutorial teaches healing. */
const TUTORIAL_DAMAGE = 10;
export function hurtForTutorial(gd: GD): void {
  const { hp, maxHp } = gd.heroOf();
  if (hp >= maxHp) gd.addHpByFriend(maxHp - TUTORIAL_DAMAGE);
}

/** Returns whether everybody is healed unasked from now on. */
export function toggleAutoHeal(gd: GD): boolean {
  gd.netData.isAutoTreatment = !gd.netData.isAutoTreatment;
  gd.sendNetData();
  return gd.netData.isAutoTreatment;
}

// The research lab

/** What the lab's next level asks for besides cores. */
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

/** Whether the lab can do another research. */
export function canResearch(gd: GD): ActionResult {
  if (!gd.hasSerum()) return failure(tipStr.institutePowerNotEnough);
  return gd.isResearchLimitReached() ? failure(tipStr.instituteGachaMax) : { ok: true };
}

/** One research, credited at once. With `isAway` its result is shown when the player opens the lab. */
export function researchCard(gd: GD, isAway = false): ActionResult<{ card: CommonGetDt }> {
  const check = canResearch(gd);
  if (!check.ok) return check;
  const card = gd.research();
  if (isAway) gd.pushLastInstituteGachaDt(card);
  gd.gameTool.initAllGetCardInfo();
  gd.gameTool.isHaveCardUpLevelRed();
  return { ok: true, card };
}

/** The first research of a series: only this one counts for the tasks. */
export function researchAndCountForTasks(gd: GD, isAway = false): ActionResult<{ card: CommonGetDt }> {
  const done = researchCard(gd, isAway);
  if (done.ok) gd.countResearchForTasks();
  return done;
}

/** Returns what was found, and credited, while the lab was closed. From now on it counts as seen. */
export function popCardsFoundWhileAway(gd: GD): readonly CommonGetDt[] {
  const found = gd.netData.lastInstituteGachaDt;
  if (found.length) gd.setLastInstituteGachaDt([]);
  return found;
}

// Buildings and who works in them

/** Adds a building to the save when it first opens. */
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
