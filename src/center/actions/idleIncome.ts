import { defines, type TopValueType } from '../../configs';
import type { GD } from '../GD';

const { recoverPowerTime: OIL_INTERVAL, workRewardTime: HOUR } = defines;

// Oil regenerates up to its maximum

/** Adds the oil that has regenerated since the last call. Returns the elapsed milliseconds towards the next unit. */
export function addIdleOil(gd: GD): number {
  const { netData, serverTime: now } = gd;
  // A new save has no timestamp, and a timestamp in the future is wrong. In both cases, regeneration starts now.
  if (!netData.lastRecoveryTime || netData.lastRecoveryTime > now) gd.setLastRecoveryTime(now);
  const passed = now - netData.lastRecoveryTime;
  const due = Math.floor(passed / OIL_INTERVAL);
  const grown = Math.max(Math.min(due, gd.getMaxOil() - netData.oil), 0);
  // At the maximum, the remaining time is lost.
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

// Workshops pay once per hour

/** Number of full hours since the last payment, and the elapsed milliseconds of the current hour. */
export function workHours({ serverTime, netData }: GD): { hours: number; remainder: number } {
  const passed = Math.max(serverTime - netData.lastWorkRewardTime, 0);
  return { hours: Math.floor(passed / HOUR), remainder: passed % HOUR };
}

/** Called when the first workshop starts producing. Starts the first hour. */
export const beginWork = (gd: GD): void => gd.setLastWorkRewardTime(gd.serverTime);

/**
 * Credits the workshops' production. Call this only right after fetching the server's time, because a timestamp in the
 * future is treated as wrong and replaced.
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
