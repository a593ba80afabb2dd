import type { Point } from './node';

const DEG = 180 / Math.PI;

/** A direction or a position. Operations return a new vector and never modify the original. */
export class Vec implements Point {
  constructor(
    public x = 0,
    public y = 0,
  ) {}

  static of(p: Point): Vec {
    return new Vec(p.x, p.y);
  }
  add(p: Point): Vec {
    return new Vec(this.x + p.x, this.y + p.y);
  }
  sub(p: Point): Vec {
    return new Vec(this.x - p.x, this.y - p.y);
  }
  scale(factor: number): Vec {
    return new Vec(this.x * factor, this.y * factor);
  }
  get length(): number {
    return Math.hypot(this.x, this.y);
  }
  /** Returns a vector of length 1 in the same direction. A zero vector stays zero. */
  normalize(): Vec {
    const l = this.length;
    return l > 0 ? new Vec(this.x / l, this.y / l) : new Vec();
  }
  dot(p: Point): number {
    return this.x * p.x + this.y * p.y;
  }
  cross(p: Point): number {
    return this.x * p.y - this.y * p.x;
  }
  /** Returns the vector rotated counter-clockwise. */
  rotate(degrees: number): Vec {
    const r = degrees / DEG;
    const cos = Math.cos(r);
    const sin = Math.sin(r);
    return new Vec(this.x * cos - this.y * sin, this.x * sin + this.y * cos);
  }
  /** Angle from this vector to the other in degrees, from -180 to 180. Positive angles are counter-clockwise. */
  angleTo(p: Point): number {
    return Math.atan2(this.cross(p), this.dot(p)) * DEG;
  }
}

/**
 * Distance between two points. This is called thousands of times per frame, so it avoids `Math.hypot`, which is ten
 * times slower and allocates memory.
 */
export function distance(a: Point, b: Point): number {
  const dx = a.x - b.x;
  const dy = a.y - b.y;
  return Math.sqrt(dx * dx + dy * dy);
}

/** Squared distance from a point to the line segment a-b. */
function segmentDistance2(px: number, py: number, a: Point, b: Point): number {
  const dx = b.x - a.x;
  const dy = b.y - a.y;
  const len = dx * dx + dy * dy;
  let t = len > 0 ? ((px - a.x) * dx + (py - a.y) * dy) / len : 0;
  t = t < 0 ? 0 : t > 1 ? 1 : t;
  const ex = px - a.x - t * dx;
  const ey = py - a.y - t * dy;
  return ex * ex + ey * ey;
}

export const pointSegmentDistance = (p: Point, a: Point, b: Point): number =>
  Math.sqrt(segmentDistance2(p.x, p.y, a, b));

export function pointInPolygon(px: number, py: number, points: readonly Point[]): boolean {
  let inside = false;
  for (let i = 0, j = points.length - 1; i < points.length; j = i++) {
    const a = points[i];
    const b = points[j];
    if (a.y > py !== b.y > py && px < ((b.x - a.x) * (py - a.y)) / (b.y - a.y) + a.x) inside = !inside;
  }
  return inside;
}

/** Positive if r is to the left of the line from p to q. */
const side = (p: Point, q: Point, r: Point): number => (q.x - p.x) * (r.y - p.y) - (q.y - p.y) * (r.x - p.x);

function segmentsCross(a: Point, b: Point, c: Point, d: Point): boolean {
  const d1 = side(c, d, a);
  const d2 = side(c, d, b);
  const d3 = side(a, b, c);
  const d4 = side(a, b, d);
  if (d1 > 0 !== d2 > 0 && d3 > 0 !== d4 > 0 && d1 !== 0 && d2 !== 0 && d3 !== 0 && d4 !== 0) return true;
  return (
    (d1 === 0 && within(c, d, a)) ||
    (d2 === 0 && within(c, d, b)) ||
    (d3 === 0 && within(a, b, c)) ||
    (d4 === 0 && within(a, b, d))
  );
}

const within = (a: Point, b: Point, p: Point): boolean =>
  p.x >= Math.min(a.x, b.x) && p.x <= Math.max(a.x, b.x) && p.y >= Math.min(a.y, b.y) && p.y <= Math.max(a.y, b.y);

export const circlesOverlap = (a: Point, ra: number, b: Point, rb: number): boolean => {
  const dx = a.x - b.x;
  const dy = a.y - b.y;
  const r = ra + rb;
  return dx * dx + dy * dy < r * r;
};

/** Whether a polygon and a circle overlap. The polygon may be concave. */
export function polygonOverlapsCircle(points: readonly Point[], c: Point, r: number): boolean {
  if (points.length < 2) return false;
  const r2 = r * r;
  for (let i = 0, j = points.length - 1; i < points.length; j = i++) {
    if (segmentDistance2(c.x, c.y, points[j], points[i]) < r2) return true;
  }
  return pointInPolygon(c.x, c.y, points);
}

export function polygonsOverlap(a: readonly Point[], b: readonly Point[]): boolean {
  if (a.length < 2 || b.length < 2) return false;
  for (let i = 0, j = a.length - 1; i < a.length; j = i++) {
    for (let k = 0, l = b.length - 1; k < b.length; l = k++) {
      if (segmentsCross(a[j], a[i], b[l], b[k])) return true;
    }
  }
  return pointInPolygon(a[0].x, a[0].y, b) || pointInPolygon(b[0].x, b[0].y, a);
}
