import { enums } from '../../configs';
import type { GD } from '../GD';
import { refuse, type ActionResult } from './result';

/** Draws the open slots of a line anew. Returns which are new, and whether its number has grown. */
export function refineLine(gd: GD, line: number): ActionResult<{ rolled: number[]; isBetter: boolean }> {
  const done = gd.refine(line);
  return done ? { ok: true, ...done } : refuse(enums.tipStr.costNotEnough);
}

/** Keeps what a slot holds from now on, or lets it go. */
export const toggleLock = (gd: GD, line: number, slot: number): void => gd.lockRefineSlot(line, slot);
