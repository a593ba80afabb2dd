import { defines, enums } from '../../configs';
import { input } from '../../engine';
import type { HeroDrawResult } from '../../libs/payloads';
import type { GD } from '../GD';
import { countForTasks, gemsMissing, spend, failure, type ActionResult } from './result';

const { dayTaskType, roleHeadType, sixDayTaskType, task, tipStr, topValueType: item, weekTaskType } = enums;

/** Levels up a hero. At the level cap, the hero makes a breakthrough instead, which raises the cap. */
export function levelUpHero(gd: GD, uid: number): ActionResult<{ isBreakthrough: boolean }> {
  const { gameTool } = gd;
  const hero = gd.heroOf(uid);
  const isBreakthrough = hero.level >= gameTool.getLevelCap(hero);
  if (isBreakthrough && hero.breakNum >= defines.roleBreakCost.length) return failure();
  if (!spend(gd, isBreakthrough ? gameTool.getBreakthroughPrice(hero) : gameTool.getLevelPrice(hero.level))) {
    return failure(tipStr.costNotEnough);
  }
  if (isBreakthrough) {
    countForTasks(gd, { main: task.upRoleLevel });
    gd.upBreakRole(uid);
  } else {
    countForTasks(gd, { main: task.upRoleLevel, day: dayTaskType.upRole, sixDay: sixDayTaskType.upRole });
    gd.upLevelRole(uid);
  }
  return { ok: true, isBreakthrough };
}

/**
 * Spends shards to add a star to a hero. Below the best quality, a sixth star becomes the first star of the next
 * quality.
 */
export function raiseHeroStar(gd: GD, uid: number): ActionResult<{ hasQualityRisen: boolean }> {
  const hero = gd.heroOf(uid);
  if (input.hasScreenJustChanged || gd.gameTool.hasAllStars(hero)) return failure();
  const { id, curQuality, star } = hero;
  const shards = gd.mgr_table.getT_roleQualityConfig()[curQuality].cost[star - 1];
  if ((gd.netData.roleSuiPianBag[id] ?? 0) < shards) return failure(tipStr.spNotEnough);
  countForTasks(gd, { week: weekTaskType.upRoleQuality });
  gd.upStarRole(uid);
  gd.costRoleSuiPianBag(id, shards);
  return { ok: true, hasQualityRisen: hero.curQuality > curQuality };
}

/** Recruits companions. The price is paid in phones, or in gems if the player has too few phones. */
export function recruitHeroes(gd: GD, times: 1 | 10): ActionResult<{ results: HeroDrawResult[] }> {
  const gems = defines.gachaRoleCost[times === 1 ? 0 : 1];
  if (!spend(gd, [[item.talkPhone, times]]) && !spend(gd, [[item.gem, gems]])) return gemsMissing;
  return { ok: true, results: gd.recruit(times) };
}

/** Toasts that explain why a hero can't start working, by the hero's state. */
const BUSY_TIPS: Partial<Record<number, string>> = {
  [roleHeadType.follow]: tipStr.followOver,
  [roleHeadType.work]: tipStr.workOver,
  [roleHeadType.defense]: tipStr.defenseOver,
};

/** Sends a companion to work in a building, replacing the current worker. */
export function sendToWork(gd: GD, uid: number, building: string): ActionResult {
  const state = gd.gameTool.getHeroState(uid);
  if (state !== roleHeadType.normal) return failure(BUSY_TIPS[state]);
  gd.setFriendWork(uid, building);
  return { ok: true };
}

/** Toggles whether the hero is a favourite, and returns the new state. */
export function toggleFavourite(gd: GD, uid: number): boolean {
  const isFavourite = !gd.gameTool.isFavouriteHero(uid);
  if (isFavourite) gd.addConcernRole(uid);
  else gd.cancelConcernRole(uid);
  gd.gameTool.changeRoleListIndex(uid, isFavourite ? 1 : 0);
  return isFavourite;
}

/** Changes a hero's skin. 0 is the default skin. */
export function equipSkin(gd: GD, uid: number, skin: number): ActionResult {
  if (gd.heroOf(uid).curUseSkin === skin) return failure(tipStr.using);
  if (skin && !gd.netData.roleSkinBag.includes(skin)) return failure(tipStr.noHaveRoleSkin);
  gd.useRoleSkinToRoleUID(uid, skin);
  gd.gameTool.updateRoleEquipDt(uid);
  return { ok: true };
}

/** Adds a pet to the party or sends it home. */
export function togglePet(gd: GD, key: number): ActionResult {
  if (!gd.netData.petBag[key]) return failure(tipStr.noHavePet);
  if (gd.netData.followPets.includes(key)) gd.delFollowPet(key);
  else gd.addFollowPet(key);
  return { ok: true };
}

/** Toggles whether companions with guns stay close to the player while they fire. */
export function toggleCompanionsStayClose(gd: GD): void {
  gd.netData.friendAiMode = gd.netData.friendAiMode ? 0 : 1;
  gd.sendNetData();
}
