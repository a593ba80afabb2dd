import { enums } from '../../configs';
import type { GD } from '../GD';
import { failure, type ActionResult } from './result';

/**
 * Refines a stat, which also replaces the skills in its unlocked slots. Returns the changed slots, and whether the stat
 * itself has increased.
 */
export function refine(gd: GD, refineId: number): ActionResult<{ rolled: number[]; hasStatGrown: boolean }> {
  const done = gd.refine(refineId);
  return done ? { ok: true, ...done } : failure(enums.tipStr.costNotEnough);
}

/** Locks or unlocks a slot. Refining keeps the skill of a locked slot. */
export const toggleLock = (gd: GD, refineId: number, slot: number): void => gd.toggleRefineLock(refineId, slot);
