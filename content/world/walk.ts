/** Finds the walkable area of a map. Spawn points and checks depend on it. */
import type { Bounds, Outline, Spot } from './layout';

/** Half a person's width, plus some margin. */
export const BODY_RADIUS = 25;
const CELL = 20;

export type Polygon = readonly Spot[];

/**
 * Returns the outline of an object at the position `at`, or null if it has none. `flip` is -1 if the object is
 * mirrored.
 */
export const outlineAt = (outline: Outline | undefined, at: Spot, flip = 1): Polygon | null =>
  outline?.arrPoint?.length
    ? outline.arrPoint.map((p) => ({
        x: at.x + (p.x + (outline.offsetX ?? 0)) * flip,
        y: at.y + p.y + (outline.offsetY ?? 0),
      }))
    : null;

function distance(p: Spot, polygon: Polygon): number {
  let inside = false;
  let best = Infinity;
  for (let i = 0, j = polygon.length - 1; i < polygon.length; j = i++) {
    const [a, b] = [polygon[i], polygon[j]];
    if (a.y > p.y !== b.y > p.y && p.x < ((b.x - a.x) * (p.y - a.y)) / (b.y - a.y) + a.x) inside = !inside;
    const [dx, dy] = [b.x - a.x, b.y - a.y];
    const t = Math.max(0, Math.min(1, ((p.x - a.x) * dx + (p.y - a.y) * dy) / (dx * dx + dy * dy || 1)));
    best = Math.min(best, Math.hypot(p.x - a.x - t * dx, p.y - a.y - t * dy));
  }
  return inside ? 0 : best;
}

export class WalkableArea {
  private readonly cols: number;
  private readonly rows: number;
  /**
   * Distance from each cell's centre to the nearest obstacle, at most 100. The map's edge doesn't count as an obstacle.
   */
  private readonly space: Float32Array;
  private readonly visited: Uint8Array;

  constructor(
    private readonly bounds: Bounds,
    readonly obstacles: readonly Polygon[],
    start: Spot,
  ) {
    const [x0, x1, y0, y1] = bounds;
    this.cols = Math.max(1, Math.floor((x1 - x0) / CELL));
    this.rows = Math.max(1, Math.floor((y1 - y0) / CELL));
    this.space = new Float32Array(this.cols * this.rows).fill(100);
    this.visited = new Uint8Array(this.cols * this.rows);
    for (const outline of obstacles) {
      const xs = outline.map((p) => p.x);
      const ys = outline.map((p) => p.y);
      const [i0, j0] = this.cell({ x: Math.min(...xs) - 100, y: Math.min(...ys) - 100 });
      const [i1, j1] = this.cell({ x: Math.max(...xs) + 100, y: Math.max(...ys) + 100 });
      for (let j = j0; j <= j1; j++) {
        for (let i = i0; i <= i1; i++) {
          const k = j * this.cols + i;
          this.space[k] = Math.min(this.space[k], distance(this.middle(i, j), outline));
        }
      }
    }
    this.floodFill(start);
  }

  private cell(p: Spot): [number, number] {
    const clamp = (n: number, max: number): number => Math.max(0, Math.min(max - 1, Math.floor(n)));
    return [clamp((p.x - this.bounds[0]) / CELL, this.cols), clamp((p.y - this.bounds[2]) / CELL, this.rows)];
  }

  private middle(i: number, j: number): Spot {
    return { x: this.bounds[0] + (i + 0.5) * CELL, y: this.bounds[2] + (j + 0.5) * CELL };
  }

  private floodFill(start: Spot): void {
    const [i, j] = this.cell(start);
    const open = [j * this.cols + i];
    this.visited[open[0]] = 1;
    while (open.length) {
      const k = open.pop()!;
      const x = k % this.cols;
      for (const n of [x > 0 ? k - 1 : -1, x < this.cols - 1 ? k + 1 : -1, k - this.cols, k + this.cols]) {
        if (n < 0 || n >= this.visited.length || this.visited[n] || this.space[n] < BODY_RADIUS) continue;
        this.visited[n] = 1;
        open.push(n);
      }
    }
  }

  inside(p: Spot): boolean {
    const [x0, x1, y0, y1] = this.bounds;
    return p.x >= x0 && p.x <= x1 && p.y >= y0 && p.y <= y1;
  }

  /** Distance to the nearest obstacle, at most 1000. 0 if the point is inside an obstacle. */
  obstacleDistance(p: Spot): number {
    return Math.min(...this.obstacles.map((outline) => distance(p, outline)), 1000);
  }

  /**
   * Whether a path leads from the start to this point's cell or an adjacent one. `near` increases this tolerance, in
   * pixels.
   */
  isReachable(p: Spot, near = 0): boolean {
    if (!this.inside(p)) return false;
    const [i, j] = this.cell(p);
    const r = 1 + Math.ceil(near / CELL);
    for (let y = Math.max(0, j - r); y <= Math.min(this.rows - 1, j + r); y++) {
      for (let x = Math.max(0, i - r); x <= Math.min(this.cols - 1, i + r); x++) {
        if (this.visited[y * this.cols + x]) return true;
      }
    }
    return false;
  }

  /** The centres of all reachable cells whose distance to obstacles is at least `space`. */
  cellsWithSpace(space: number): Spot[] {
    const out: Spot[] = [];
    this.visited.forEach((yes, k) => {
      if (yes && this.space[k] >= space) out.push(this.middle(k % this.cols, Math.floor(k / this.cols)));
    });
    return out;
  }
}
