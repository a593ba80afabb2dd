import type { Node, Point } from '../../engine';

/** Above the middle of a cell. */
const ABOVE = 50;

/** Where the description of what a cell shows opens, in the world. */
export const tipSpot = ({ parent, x, y }: Node): Point => parent!.toWorld(x, y + ABOVE);
