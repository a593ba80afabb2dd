import { distance, pointInPolygon, Vec, type Node, type Point } from '../../engine';

/* Angles in degrees, counter-clockwise, 0 along +x. */

const DEG = 180 / Math.PI;

export const getDis = distance;

export const getMod = (v: Point): number => Math.hypot(v.x, v.y);

export const getRadian = (degrees: number): number => degrees / DEG;

export const radianToAngle = (radians: number): number => radians * DEG;

/** Direction from b to a, -180 to 180. */
export const getAngle = (a: Point, b: Point): number => Math.atan2(a.y - b.y, a.x - b.x) * DEG;

/** The same as seen by a figure that is mirrored when it faces the other way: -90 to 90. */
export function getAngle2(a: Point, b: Point): number {
  const angle = getAngle(a, b);
  if (angle > 90) return 180 - angle;
  return angle < -90 ? -180 - angle : angle;
}

/** Turns a picture that points up at b towards a. */
export function getPosDir(a: Point, b: Point): number {
  const angle = getAngle(a, b) - 90;
  return angle < -180 ? angle + 360 : angle;
}

/** From one direction to the other, counter-clockwise positive. */
export const getAngleInVec = (from: Point, to: Point): number => Vec.of(from).angleTo(to);

/** Direction of length 1 from a to b; (0, 0) when they are the same. */
export const getDirPos = (a: Point, b: Point): Vec => new Vec(b.x - a.x, b.y - a.y).normalize();

/** The part of v that lies along the axis. */
export function getVecToNormalize(v: Point, axis: Point): Vec {
  const length2 = axis.x * axis.x + axis.y * axis.y;
  return Vec.of(axis).scale(length2 > 0 ? (v.x * axis.x + v.y * axis.y) / length2 : 0);
}

/** Turns (x, y) by the third number; the list holds the result, too. */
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

/** Corners of the strip along a-b that reaches `half` to each side. */
export function getRectangleByVec(a: Point, b: Point, half: number): [Vec, Vec, Vec, Vec] {
  const along = getDirPos(a, b);
  const x = -along.y * half;
  const y = along.x * half;
  return [new Vec(a.x + x, a.y + y), new Vec(a.x - x, a.y - y), new Vec(b.x - x, b.y - y), new Vec(b.x + x, b.y + y)];
}

/** Control points of an arc from a to b whose middle is lifted by `height`. */
export function getBezierPos(a: Point, b: Point, height: number): [Vec, Vec] {
  const top = new Vec((a.x + b.x) / 2, (a.y + b.y) / 2 + height);
  return [new Vec((a.x + top.x) / 2, (a.y + top.y) / 2), top];
}

export const isInPolygon = (p: Point, outline: readonly Point[]): boolean => pointInPolygon(p.x, p.y, outline);
/** Where the segments a-b and c-d cross; touching counts. False when they don't, or lie side by side. */
export function segmentsIntr(a: Point, b: Point, c: Point, d: Point): Point | false {
  const sideOfC = (a.x - c.x) * (b.y - c.y) - (a.y - c.y) * (b.x - c.x);
  const sideOfD = (a.x - d.x) * (b.y - d.y) - (a.y - d.y) * (b.x - d.x);
  if (sideOfC === sideOfD || sideOfC * sideOfD > 0) return false;
  const sideOfA = (c.x - a.x) * (d.y - a.y) - (c.y - a.y) * (d.x - a.x);
  const sideOfB = sideOfA + sideOfC - sideOfD;
  if (sideOfA * sideOfB > 0) return false;
  const share = sideOfA / (sideOfD - sideOfC);
  return { x: a.x + share * (b.x - a.x), y: a.y + share * (b.y - a.y) };
}

/** The node's position plus those of its ancestors, up to `levels` of them. */
export function getParentNumPos(node: Node, levels = 1): Vec {
  const sum = new Vec(node.x, node.y);
  for (let above = node.parent; above && levels > 0; above = above.parent, levels--) {
    sum.x += above.x;
    sum.y += above.y;
  }
  return sum;
}
