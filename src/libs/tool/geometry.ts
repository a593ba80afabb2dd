import { Vec, type Point } from '../../engine';

/* Angles are in degrees, counter-clockwise. 0 is the direction of the x axis. */

const DEG = 180 / Math.PI;

export const getRadian = (degrees: number): number => degrees / DEG;

/** Direction from b to a, from -180 to 180. */
export const getAngle = (a: Point, b: Point): number => Math.atan2(a.y - b.y, a.x - b.x) * DEG;

/** Direction from b to a for a figure that is mirrored instead of turned around, from -90 to 90. */
export function getAngle2(a: Point, b: Point): number {
  const angle = getAngle(a, b);
  if (angle > 90) return 180 - angle;
  return angle < -90 ? -180 - angle : angle;
}

/** Rotation that makes an upward-pointing picture at b point to a. */
export function getPosDir(a: Point, b: Point): number {
  const angle = getAngle(a, b) - 90;
  return angle < -180 ? angle + 360 : angle;
}

/** Angle from one direction to another. Positive angles are counter-clockwise. */
export const getAngleInVec = (from: Point, to: Point): number => Vec.of(from).angleTo(to);

/** Direction from a to b as a vector of length 1, or (0, 0) if both points are equal. */
export const getDirPos = (a: Point, b: Point): Vec => new Vec(b.x - a.x, b.y - a.y).normalize();

/** Rotates (x, y) by an angle. The result is also written to `turn`. */
export function changeAngle(turn: [x: number, y: number, degrees: number]): Vec {
  const turned = new Vec(turn[0], turn[1]).rotate(turn[2]);
  turn[0] = turned.x;
  turn[1] = turned.y;
  return turned;
}

export const getDestination = (from: Point, degrees: number, length: number): Point => ({
  x: from.x + length * Math.cos(degrees / DEG),
  y: from.y + length * Math.sin(degrees / DEG),
});

/** Corners of a rectangle around the line from a to b, extending `half` to each side. */
export function getRectangleByVec(a: Point, b: Point, half: number): [Vec, Vec, Vec, Vec] {
  const along = getDirPos(a, b);
  const x = -along.y * half;
  const y = along.x * half;
  return [new Vec(a.x + x, a.y + y), new Vec(a.x - x, a.y - y), new Vec(b.x - x, b.y - y), new Vec(b.x + x, b.y + y)];
}

/**
 * Control points for an arc from a to b. The second control point is `height` above the middle. The arc itself is
 * lower.
 */
export function getBezierPos(a: Point, b: Point, height: number): [Vec, Vec] {
  const top = new Vec((a.x + b.x) / 2, (a.y + b.y) / 2 + height);
  return [new Vec((a.x + top.x) / 2, (a.y + top.y) / 2), top];
}
