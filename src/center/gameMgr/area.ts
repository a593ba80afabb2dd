import type { Point } from '../../engine';

/** An axis-aligned rectangle. */
export interface Area {
  minX: number;
  maxX: number;
  minY: number;
  maxY: number;
}

export const area = (minX = 0, maxX = 0, minY = 0, maxY = 0): Area => ({ minX, maxX, minY, maxY });

const clamp = (n: number, min: number, max: number): number => (n > max ? max : n < min ? min : n);

/** Returns the point inside the area that is nearest to the given point. */
export const clampToArea = ({ minX, maxX, minY, maxY }: Area, { x, y }: Point): Point => ({
  x: clamp(x, minX, maxX),
  y: clamp(y, minY, maxY),
});
