import { enums } from '../../configs';
import type { GD } from '../GD';
import { failure, type ActionResult } from './result';

/** Redraws the unlocked slots of a stat. Returns which have changed, and whether the stat itself has grown. */
export function refine(gd: GD, refineId: number): ActionResult<{ rolled: number[]; hasStatGrown: boolean }> {
  const done = gd.refine(refineId);
  return done ? { ok: true, ...done } : failure(enums.tipStr.costNotEnough);
}

/** Locks a slot, so that refining keeps its skill, or unlocks it. */
export const toggleLock = (gd: GD, refineId: number, slot: number): void => gd.toggleRefineLock(refineId, slot);
