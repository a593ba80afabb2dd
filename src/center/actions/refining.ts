import { enums } from '../../configs';
import type { GD } from '../GD';
import { failure, type ActionResult } from './result';

/** Draws the open slots of a stat anew. Returns which are new, and whether its number has grown. */
export function refine(gd: GD, refineId: number): ActionResult<{ rolled: number[]; hasGrown: boolean }> {
  const done = gd.refine(refineId);
  return done ? { ok: true, ...done } : failure(enums.tipStr.costNotEnough);
}

/** Keeps what a slot holds from now on, or lets it go. */
export const toggleLock = (gd: GD, refineId: number, slot: number): void => gd.lockRefineSlot(refineId, slot);
