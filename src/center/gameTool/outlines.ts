import { distance, pointInPolygon, pointSegmentDistance, polygonMeetsCircle, Vec, type Point } from '../../engine';
import { getAngleInVec, getDirPos, getVecToNormalize, segmentsIntr2 } from '../../libs/tool/plane';

export interface Circle {
  position: Point;
  radius: number;
}

/** Corners, the last of which leads back to the first. Edge i begins at corner i. */
export type Outline = readonly Point[];

export interface Crossing {
  pos: Point;
  edge: number;
}

/** A way through an obstacle is taken from this far behind the walker, lest the touched edge be missed. */
const BACK_OFF = 3;
/** By these steps a circle is pushed out. */
const PUSH = 20;

/** The corner of that number; the count may be one round ahead or behind. */
export const startOf = (outline: Outline, edge: number): Point => outline[(edge + outline.length) % outline.length];
export const vectorOf = (outline: Outline, edge: number): Vec =>
  Vec.of(startOf(outline, edge + 1)).sub(startOf(outline, edge));

/** How far along the edge a-b the point lies: 0 beside a, 1 beside b. */
export function shareAlong(p: Point, a: Point, b: Point): number {
  const dx = b.x - a.x;
  const dy = b.y - a.y;
  return ((p.x - a.x) * dx + (p.y - a.y) * dy) / (dx * dx + dy * dy || 1);
}

/** Of several equally near ones the first. */
export const nearest = <T>(list: readonly T[], far: (entry: T) => number): T =>
  list.reduce((best, entry) => (far(entry) < far(best) ? entry : best));

const hundredths = ({ x, y }: Point): Point => ({ x: Math.round(x * 100) / 100, y: Math.round(y * 100) / 100 });
const isSame = (a: Point, b: Point): boolean => a.x === b.x && a.y === b.y;

/** Where obstacles are touched and crossed, for who walks around them. */
export const outlines = {
  /** The place in the obstacle that the circle has reached; null when they don't touch. */
  getCircleBodyPos({ position, radius }: Circle, outline: Outline): Point | null {
    let touched = -1;
    let least = Infinity;
    for (let edge = 0; edge < outline.length; edge++) {
      const a = outline[edge];
      const b = startOf(outline, edge + 1);
      const gap = pointSegmentDistance(position, a, b);
      if (gap > radius) continue;
      if (shareAlong(position, a, b) <= 0) return nearest(outline, (corner) => distance(position, corner));
      if (gap === 0 || gap >= least) continue;
      least = gap;
      touched = edge;
    }
    if (touched < 0) return null;
    const inward = vectorOf(outline, touched).rotate(90).normalize().scale(radius);
    const places = [inward.add(position), inward.scale(-1).add(position)];
    return places.find((place) => pointInPolygon(place.x, place.y, outline)) ?? null;
  },

  /** Where the way from one point to another crosses the outline; a corner counts for the edge that begins there. */
  getPosInPolygonBody(outline: Outline, from: Point, to: Point, backOff = BACK_OFF): Crossing[] {
    const start = getDirPos(to, from).scale(backOff).add(from);
    const crossings: Crossing[] = [];
    for (let edge = 0; edge < outline.length; edge++) {
      const end = startOf(outline, edge + 1);
      const crossing = segmentsIntr2(outline[edge], end, start, to);
      if (!crossing) continue;
      const pos = hundredths(crossing);
      if (!isSame(pos, hundredths(end))) crossings.push({ pos, edge });
    }
    return crossings;
  },

  /** The nearest place outside to which the circle can be pushed, away from `source`. */
  getPosOutPolygonBody(outline: Outline, { position, radius }: Circle, source: Point, step = PUSH): Point {
    const away = getDirPos(source, position);
    const push = (away.length ? away : new Vec(0, 1)).scale(step);
    let place = Vec.of(position);
    while (polygonMeetsCircle(outline, place, radius)) place = place.add(push);
    return place;
  },

  /** How far the segment a-b is, its nearest place, and whether that lies between its ends. */
  pointToLineDistance3(p: Point, a: Point, b: Point): [away: number, nearest: Point, isBetween: boolean] {
    const share = shareAlong(p, a, b);
    const isBetween = share > 0 && share < 1;
    const place = isBetween ? this.getChuiZu(p, a, b) : share <= 0 ? a : b;
    return [distance(p, place), place, isBetween];
  },

  /** The foot of the perpendicular from p on the line through a and b. */
  getChuiZu: (p: Point, a: Point, b: Point): Vec => getVecToNormalize(Vec.of(p).sub(a), Vec.of(b).sub(a)).add(a),

  /** From a to b as seen from p, counter-clockwise, 0 to 360. */
  jiajiao: (p: Point, a: Point, b: Point): number => (getAngleInVec(Vec.of(a).sub(p), Vec.of(b).sub(p)) + 360) % 360,

  /** The number before or after, round and round. */
  getCurIndexFromDir: (index: number, last: number, forward = true): number =>
    (index + (forward ? 1 : last)) % (last + 1),

  getTwoPosInBodyIndex: (outline: Outline, edge: number): [Point, Point] => [
    startOf(outline, edge),
    startOf(outline, edge + 1),
  ],
};
