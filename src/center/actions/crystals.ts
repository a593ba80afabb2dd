import { enums } from '../../configs';
import type { CommonGetDt } from '../../libs/payloads';
import type { GD } from '../GD';
import { pay, refuse, type Outcome } from './outcome';

const { commonType, tipStr, topValueType: item } = enums;
/** So many may be owned before some have to be merged. */
const FULL = 1000;

interface Made {
  made: CommonGetDt[];
}

function show(gd: GD, keys: readonly number[]): Outcome<Made> {
  return { ok: true, made: keys.map((cId) => ({ cType: commonType.crystal, cId, cNum: 1 })) };
}

export function drawCrystals(gd: GD, n: number): Outcome<Made> {
  if (Object.keys(gd.netData.crystalDt).length >= FULL) return refuse(tipStr.moreCrystal);
  if (!pay(gd, [[item.crystalGachaPoint, n]])) return refuse(tipStr.crystalPointNotEnough);
  const keys = gd.drawCrystals(n);
  gd.sendSpecialSave();
  return show(gd, keys);
}

/** Three free ones of a quality become one of the next. */
export function mergeCrystals(gd: GD, keys: readonly number[]): Outcome<Made> {
  const made = gd.composeCrystals(keys);
  return made ? merged(gd, [made]) : refuse(tipStr.notEnough);
}

export function mergeAllCrystals(gd: GD): Outcome<Made> {
  const made = gd.composeAllCrystals();
  return made.length ? merged(gd, made) : refuse(tipStr.notEnoughCrystal);
}

function merged(gd: GD, keys: readonly number[]): Outcome<Made> {
  gd.gameTool.updateEquipCrystalTypeNum();
  gd.emit('startSpecialStorage');
  return show(gd, keys);
}
