/*
 * Changes the player's battle props, their loadouts and the keys for their crates. Actions that
 * can be refused check everything before they change `netData`, so a failure leaves it untouched.
 * Equipping, unequipping and clearing all work on the loadout that `curPropListId` selects, so
 * `selectLoadout` decides which one they affect.
 */
import { defines, enums } from '../../configs';
import { input } from '../../engine';
import type { CommonGetDt, DrawRevealEntry } from '../../libs/payloads';
import type { GD } from '../GD';
import { PROP_KEYS, type PropCrate } from '../gameTool/propCrates';
import { LOADOUT_SIZE, TOP_PROP_STAR } from '../hub/props';
import { countForTasks, spend, failure, type ActionResult } from './result';

const { commonType, tipStr, topValueType: item } = enums;
const NO_KEYS: Readonly<Record<PropCrate, string>> = {
  1: tipStr.propPurpleKeyNotEnough,
  2: tipStr.propGoldKeyNotEnough,
};

/** Keys that the prop card gives each day. */
export const DAILY_PROP_KEYS = [item.propPurpleKey, item.propGoldKey].map((cId): CommonGetDt => ({
  cType: commonType.item,
  cId,
  cNum: 1,
}));

/** Adds a prop to the active loadout. */
export function equipProp(gd: GD, prop: number): ActionResult {
  const { propBag, propList, curPropListId } = gd.netData;
  // A loadout without an entry yet counts as empty.
  const loadout = propList[curPropListId] ?? [];
  if (!propBag[prop] || loadout.includes(prop)) return failure();
  if (loadout.length >= LOADOUT_SIZE) return failure(tipStr.propNoSpare);
  gd.useProp(prop);
  return { ok: true };
}

export function unequipProp(gd: GD, prop: number): ActionResult {
  const { propList, curPropListId } = gd.netData;
  if (!propList[curPropListId]?.includes(prop)) return failure();
  gd.useProp(prop, 0);
  return { ok: true };
}

/** Number of shards needed for a prop's next star. Undefined at the maximum number of stars. */
export function propStarPrice({ netData }: GD, prop: number): number | undefined {
  const owned = netData.propBag[prop];
  // Stars count from 1 but the cost list from 0: a prop with 2 stars reads entry 1, the price of
  // its third star. A prop that the player doesn't own also gives undefined.
  return owned && owned.star < TOP_PROP_STAR ? defines.propUpStarCost[owned.star - 1] : undefined;
}

export function raisePropStar(gd: GD, prop: number): ActionResult {
  const price = propStarPrice(gd, prop);
  // Shards aren't paid through `spend`, so its check for a tap right after a screen change is
  // repeated here. A defined price also proves that the prop is owned, so `owned` needs no check
  // below.
  if (input.hasScreenJustChanged || price === undefined) return failure();
  const owned = gd.netData.propBag[prop];
  if (owned.debris < price) return failure(tipStr.costNotEnough);
  owned.debris -= price;
  owned.star++;
  gd.sendNetData();
  return { ok: true };
}

/** Spends keys to open crates of battle props. */
export function openPropCrate(gd: GD, crate: PropCrate, n: number): ActionResult<{ drawn: DrawRevealEntry[] }> {
  if (!spend(gd, [[PROP_KEYS[crate], n]])) return failure(NO_KEYS[crate]);
  const drawn = gd.gameTool.drawProps(crate, n);
  countForTasks(gd, { event: enums.eventTaskType.gachaProp }, n);
  gd.addPropPassCheckPoint(n);
  return { ok: true, drawn };
}

export function claimDailyPropKeys(gd: GD): ActionResult {
  const card = gd.netData.propEquityCard;
  // Both must hold: claims left on the card, and today's claim still open. With `num` at 3, a
  // claim leaves 2 and closes the day.
  if (card.num <= 0 || !card.isCanGet) return failure(tipStr.gotReward);
  gd.gameTool.getCommonReward(DAILY_PROP_KEYS, () => {
    card.num--;
    card.isCanGet = false;
    gd.sendNetData();
  });
  return { ok: true };
}

export function selectLoadout(gd: GD, loadout: number): void {
  gd.netData.curPropListId = loadout;
  gd.gameTool.initAllSelfPropInfo();
  gd.sendNetData();
}
export function clearLoadout(gd: GD): void {
  // Only the active loadout is emptied; the others keep their props.
  gd.netData.propList[gd.netData.curPropListId] = [];
  gd.gameTool.initAllSelfPropInfo();
  gd.sendNetData();
}
