import { enums, type EquipType } from '../../configs';
import { input } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import type { GD } from '../GD';
import { GEAR_KINDS, type OwnedPiece } from '../gameTool/gearPieces';
import { MERGE_COUNT, type GearKind } from '../hub/gear';
import { countForTasks, failure, type ActionResult } from './result';
import { equipProp, unequipProp } from './props';

const { commonType, equipType, sixDayTaskType, tipStr, topValueType, weekTaskType } = enums;
const { prop, slug } = equipType;
/** The player's options for merging all gear at once. Only pieces below the chosen quality are merged. */
export const MERGE_BELOW = { purple: 4, gold: 5 } as const;

/** Updates the badges of gear or chips after a change. */
function gearHasChanged({ gameTool }: GD, kind: EquipType): void {
  if (kind === prop) return;
  if (kind === slug) gameTool.updateEquipSlugTypeNum();
  else {
    gameTool.updateEquipTypeNum();
    gameTool.upDateAllCanUpLevelEquipRole();
  }
}

/** Whether the uid belongs to a hero. For an unknown uid, `heroOf` would return the player's own hero. */
const isHero = ({ netData }: GD, uid: number): boolean => !uid || uid in netData.friendInfo;

// Equipping and unequipping

/** Shown when the player equips a gun for the first time. Compares guns with melee weapons. */
const WEAPONS_HINT = '远程先打到，不挨咬；近战更重，得贴身';
const hadGun = ({ netData }: GD): boolean => netData.specialTaskRecord.weaponL > 0;

/** Equips a hero with an unused piece or chip, or adds a prop to the active loadout. */
export function equipPiece(gd: GD, uid: number, kind: EquipType, key: number): ActionResult<{ hint?: string }> {
  if (kind === prop) return equipProp(gd, key);
  if (!isHero(gd, uid) || gd.gameTool.getWornKeys(kind).has(key)) return failure();
  if (kind === slug) return equipChip(gd, uid, key);
  if (!gd.pieceOf(kind, key)) return failure();
  const isFirstGun = kind === equipType.lrW && !hadGun(gd);
  gd.useGear(kind as GearKind, key, uid);
  gearHasChanged(gd, kind);
  return isFirstGun ? { ok: true, hint: WEAPONS_HINT } : { ok: true };
}

/** A hero can wear two chips, but not two of the same family. */
function equipChip(gd: GD, uid: number, key: number): ActionResult {
  const { slugsBag } = gd.netData;
  const { slug1, slug2 } = gd.heroOf(uid);
  if (!slugsBag[key]) return failure();
  if (slug1 && slug2) return failure(`${tipStr.slugNoSpare}先卸下一枚`);
  const rows = gd.mgr_table.getT_slugInfoConfig();
  const worn = slugsBag[slug1 || slug2];
  if (worn && rows[worn.type].eMode === rows[slugsBag[key].type].eMode) return failure(tipStr.slugTheSame);
  gd.useSlug(key, slug1 ? 2 : 1, uid);
  gearHasChanged(gd, slug);
  return { ok: true };
}

export function unequipPiece(gd: GD, uid: number, kind: EquipType, key: number): ActionResult {
  if (kind === prop) return unequipProp(gd, key);
  const hero = gd.heroOf(uid);
  const worn = kind === slug ? [hero.slug1, hero.slug2] : gd.gameTool.getHeroGearKeys(uid);
  const index = kind === slug ? worn.indexOf(key) : GEAR_KINDS.indexOf(kind as GearKind);
  if (!isHero(gd, uid) || !key || worn[index] !== key) return failure();
  if (kind === slug) gd.useSlug(0, index ? 2 : 1, uid);
  else gd.useGear(kind as GearKind, 0, uid);
  gearHasChanged(gd, kind);
  return { ok: true };
}

type Change = readonly [kind: GearKind, key: number];

/** The best unequipped piece for each of the hero's empty slots. */
const bestForEmptySlots = (gd: GD, uid: number): Change[] =>
  GEAR_KINDS.filter((_, i) => !gd.gameTool.getHeroGearKeys(uid)[i])
    .map((kind) => [kind, gd.gameTool.findMaxSortWeapon(kind)] as const)
    .filter(([, key]) => key);
const slotsToClear = (gd: GD, uid: number): Change[] =>
  GEAR_KINDS.filter((_, i) => gd.gameTool.getHeroGearKeys(uid)[i]).map((kind) => [kind, 0]);

/** Which of the buttons that change all gear at once are enabled. */
export const bulkActions = (gd: GD, uid: number): { canPutOn: boolean; canTakeOff: boolean; canLevelUp: boolean } => ({
  canPutOn: bestForEmptySlots(gd, uid).length > 0,
  canTakeOff: slotsToClear(gd, uid).length > 0,
  canLevelUp: gd.gameTool.getCurEquipUpLevelAndCost_ave(uid).gains.length > 0,
});

/**
 * Fills the hero's empty slots. If the player owns better gear than the hero is wearing, the hint explains how to
 * replace it.
 */
export function fillEmptySlots(gd: GD, uid: number): ActionResult<{ hint?: string }> {
  const hadNoGun = !hadGun(gd);
  const result = changeAll(gd, uid, bestForEmptySlots(gd, uid), '背包里没有能补上空位的装备');
  if (hadNoGun && hadGun(gd)) return { ok: true, hint: WEAPONS_HINT };
  const hasBetterPiece = gd.gameTool.getUnwornPieces().some(({ kind, key }) => gd.gameTool.isBetterFor(uid, kind, key));
  if (!hasBetterPiece || !isHero(gd, uid)) return result;
  const hint = '带红点的装备品质更高，点开看换上后的变化';
  return result.ok ? { ok: true, hint } : failure(hint);
}
export const unequipAll = (gd: GD, uid: number): ActionResult =>
  changeAll(gd, uid, slotsToClear(gd, uid), '身上没有装备');

function changeAll(gd: GD, uid: number, changes: readonly Change[], whyNot: string): ActionResult {
  if (!isHero(gd, uid)) return failure();
  if (!changes.length) return failure(whyNot);
  for (const [kind, key] of changes) gd.useGear(kind, key, uid);
  gearHasChanged(gd, equipType.all);
  return { ok: true };
}

export function unequipChips(gd: GD, uid: number): ActionResult {
  const { slug1, slug2 } = gd.heroOf(uid);
  if (!isHero(gd, uid) || (!slug1 && !slug2)) return failure();
  if (slug1) gd.useSlug(0, 1, uid);
  if (slug2) gd.useSlug(0, 2, uid);
  gearHasChanged(gd, slug);
  return { ok: true };
}

// Levels

/** Buys the next level of a piece or prop. With `isAll`, buys all levels that the player can pay for. */
export function levelUpPiece(gd: GD, kind: EquipType, key: number, isAll = false): ActionResult {
  const { gameTool } = gd;
  const levelInfo = gameTool.levelInfoOf(kind, key);
  if (input.hasScreenJustChanged || !levelInfo || levelInfo.level >= levelInfo.cap) return failure();
  const price = gameTool.getLevelUpPrice(levelInfo, levelInfo.level);
  if (!gameTool.canAfford(price)) return failure(tipStr.costNotEnough);
  const singleLevel = { price: Object.fromEntries(price), gains: [{ kind, key, levels: 1 }] };
  const plan = isAll ? gameTool.planLevels([levelInfo]) : singleLevel;
  gd.levelUpGear(plan);
  if (kind !== prop) gd.countGearLevelled(plan);
  gameTool.upDateAllCanUpLevelEquipRole();
  return { ok: true };
}

function levelUpObstacle({ gameTool }: GD, uid: number): string {
  const pieces = gameTool.wornLevels(uid);
  if (!pieces.length) return '身上没有装备';
  return pieces.some(({ level, cap }) => level < cap) ? tipStr.costNotEnough : '身上的装备都满级了';
}

/**
 * Levels up the hero's equipped gear until the player can't afford any more, always raising the piece with the lowest
 * level.
 */
export function levelUpWornGear(gd: GD, uid: number): ActionResult {
  const plan = gd.gameTool.getCurEquipUpLevelAndCost_ave(uid);
  if (input.hasScreenJustChanged || !isHero(gd, uid)) return failure();
  if (!plan.gains.length) return failure(levelUpObstacle(gd, uid));
  gd.levelUpGear(plan);
  gd.countGearLevelled(plan);
  gearHasChanged(gd, equipType.all);
  return { ok: true };
}

const asItems = (amounts: Readonly<Record<number, number>>): CommonGetDt[] =>
  Object.entries(amounts).map(([item, cNum]) => ({ cType: commonType.item, cId: Number(item), cNum }));

/** Resets pieces to level 1 and refunds the upgrade costs. */
export function resetPieces(gd: GD, pieces: readonly OwnedPiece[]): ActionResult<{ refund: CommonGetDt[] }> {
  const { gameTool } = gd;
  const levels = pieces.map(({ kind, key }) => gameTool.levelInfoOf(kind, key)).filter((piece) => piece !== null);
  const amounts = gameTool.getLevelsRefund(levels);
  const refund = asItems(amounts);
  if (!refund.length) return failure();
  for (const { kind, key, level } of levels) {
    gd.resetLevel(kind, key);
    if (kind !== prop) gd.dontCountAgain(sixDayTaskType.upWeapon, level - 1);
  }
  gd.dontCountAgain(sixDayTaskType.costGold, amounts[topValueType.gold] ?? 0);
  gameTool.upDateAllCanUpLevelEquipRole();
  return { ok: true, refund };
}
export const resetPiece = (gd: GD, kind: EquipType, key: number): ReturnType<typeof resetPieces> =>
  resetPieces(gd, [{ kind, key }]);

// Merging

interface Merged {
  made: readonly CommonGetDt[];
  /** Refund of the upgrade costs of the merged pieces. It is already credited. */
  refund: CommonGetDt[];
}

/** Merges three identical, unequipped pieces into a better one. */
export function mergePieces(gd: GD, kind: EquipType, keys: readonly number[]): ActionResult<Merged> {
  const { gameTool } = gd;
  const owned = keys.map((key) => gd.pieceOf(kind, key)).filter((piece) => piece !== undefined);
  const refund: Record<number, number> = {};
  if (owned.length === MERGE_COUNT) gameTool.addComposeRefund(kind, owned, refund);
  const key = gd.composePieces(kind, keys);
  if (!key) return failure(tipStr.notEnough);
  const { type } = gd.pieceOf(kind, key) ?? gd.netData.slugsBag[key];
  return finishMerge(gd, kind, 1, [{ cType: kind, cId: type, cNum: 1 }], refund);
}

/** Merges all gear below the quality that the player has chosen, or all chips below purple. */
export function mergeAll(gd: GD, isChips: boolean): ActionResult<Merged> {
  const kind = isChips ? slug : equipType.all;
  gearHasChanged(gd, kind);
  const { merges, made, refund } = gd.composeAll(isChips);
  if (merges) return finishMerge(gd, kind, merges, made, refund);
  if (isChips) return failure(tipStr.notEnough3);
  return failure(gd.netData.autoComposeNum === MERGE_BELOW.purple ? tipStr.notEnough2 : tipStr.notEnough4);
}

/** Switches between the two options of `MERGE_BELOW`. */
export function toggleMergeLimit(gd: GD): void {
  const isBelowPurple = gd.netData.autoComposeNum === MERGE_BELOW.purple;
  gd.setAutoComposeNum(isBelowPurple ? MERGE_BELOW.gold : MERGE_BELOW.purple);
}

function finishMerge(
  gd: GD,
  kind: EquipType,
  merges: number,
  made: readonly CommonGetDt[],
  amounts: Readonly<Record<number, number>>,
): ActionResult<Merged> {
  gd.countMerge();
  countForTasks(gd, { event: enums.eventTaskType.compose });
  countForTasks(gd, { week: weekTaskType.mergeEquip }, merges);
  const refund = asItems(amounts);
  gd.dontCountAgain(sixDayTaskType.costGold, amounts[topValueType.gold] ?? 0);
  gd.gameTool.creditRewards(refund);
  gearHasChanged(gd, kind);
  return { ok: true, made, refund };
}
