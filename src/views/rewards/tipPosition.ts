import type { Node, Point } from '../../engine';

/** Above the middle of a cell. */
const OFFSET_Y = 50;

/** Where the description of what a cell shows opens, in the world. */
export const tipPosition = ({ parent, x, y }: Node): Point => parent!.toWorld(x, y + OFFSET_Y);
