import { defines, type TopValueType } from '../../configs';
import type { GD } from '../GD';

const { recoverPowerTime: OIL_INTERVAL, workRewardTime: HOUR } = defines;

// Oil grows back up to a full store

/** Adds the oil that has grown back since the last time. Returns the milliseconds that count towards the next one. */
export function addIdleOil(gd: GD): number {
  const { netData, serverTime: now } = gd;
  // A new save has no stamp, and one from the future is wrong: oil grows from now on.
  if (!netData.lastRecoveryTime || netData.lastRecoveryTime > now) gd.setLastRecoveryTime(now);
  const passed = now - netData.lastRecoveryTime;
  const due = Math.floor(passed / OIL_INTERVAL);
  const grown = Math.max(Math.min(due, gd.getMaxOil() - netData.oil), 0);
  // When the store is full, the remaining time is lost.
  const remainder = grown < due ? 0 : passed - grown * OIL_INTERVAL;
  if (grown) {
    gd.setLastRecoveryTime(now - remainder);
    gd.addPower(grown);
  }
  return remainder;
}

export function addOneOil(gd: GD): void {
  gd.setLastRecoveryTime(gd.serverTime);
  gd.addPower(1);
}

// Workshops pay by the hour

/** Whole hours that have passed, and the milliseconds of the current one. */
export function workHours({ serverTime, netData }: GD): { hours: number; remainder: number } {
  const passed = Math.max(serverTime - netData.lastWorkRewardTime, 0);
  return { hours: Math.floor(passed / HOUR), remainder: passed % HOUR };
}

/** The first workshop works: its first hour begins. */
export const beginWork = (gd: GD): void => gd.setLastWorkRewardTime(gd.serverTime);

/**
 * Credits what the workshops have made. Call it when the server has just told the time: a stamp from the future is then
 * wrong.
 */
export function creditWorkshops(
  gd: GD,
  wasAway: boolean,
): { hours: number; remainder: number; made: Partial<Record<TopValueType, number>> } {
  if (gd.netData.lastWorkRewardTime > gd.serverTime) gd.setLastWorkRewardTime(gd.serverTime);
  const { hours, remainder } = workHours(gd);
  const made = hours ? gd.gameTool.creditWork(hours, wasAway) : {};
  if (hours) gd.setLastWorkRewardTime(gd.serverTime - remainder);
  return { hours, remainder, made };
}
