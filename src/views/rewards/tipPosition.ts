import type { Node, Point } from '../../engine';

/** Distance from the middle of a cell up to its description. */
const OFFSET_Y = 50;

/** Returns the world position at which the description of a cell opens. */
export const tipPosition = ({ parent, x, y }: Node): Point => parent!.toWorld(x, y + OFFSET_Y);
