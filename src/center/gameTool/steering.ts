import { distance, env, pointSegmentDistance, Vec, type Point } from '../../engine';
import { getAngleInVec, getVecToNormalize } from '../../libs/tool/plane';
import { randomInArray } from '../../libs/tool/values';
import { holdIn } from '../gameMgr/area';
import type { CampWaypoint } from '../gameMgr/state';
import { nearest, shareAlong, startOf, vectorOf, type Circle, type Crossing, type Outline } from './outlines';
import { toolPart } from './part';

/** Where to walk, and on which side of the obstacle the target lies: 2 is counter-clockwise. */
export interface SlideChoice {
  dir: Vec;
  type: 1 | 2;
}

const lengthOf = (outline: Outline, edge: number): number =>
  distance(startOf(outline, edge), startOf(outline, edge + 1));

/** Length of the outline from one crossing back to another, against the order of its corners. */
function wayBack(outline: Outline, from: Crossing, to: Crossing): number {
  let length = distance(startOf(outline, from.edge), from.pos);
  for (let step = 1; step <= outline.length; step++) {
    const edge = (from.edge - step + outline.length) % outline.length;
    if (edge === to.edge) return length + distance(startOf(outline, edge + 1), to.pos);
    length += lengthOf(outline, edge);
  }
  return length;
}

/** How walkers get around what they touch. Slides are in world space, steps and routes in that of the shown layer. */
export const steering = toolPart({
  /** What is left of the speed along the edge or corner that the circle touches; nothing when it touches none. */
  getDirInPolygon_circle(radius: number, center: Point, outline: Outline | null, speed: Point): Vec {
    if (!outline?.length) return Vec.of(speed);
    let atCorner = false;
    for (let edge = 0; edge < outline.length; edge++) {
      const a = outline[edge];
      const b = startOf(outline, edge + 1);
      const gap = pointSegmentDistance(center, a, b);
      if (gap > radius) continue;
      const share = shareAlong(center, a, b);
      if (share <= 0) atCorner = true;
      else if (share < 1 && gap > 0) return getVecToNormalize(speed, vectorOf(outline, edge));
    }
    if (!atCorner) return new Vec();
    const corner = nearest(outline, (point) => distance(center, point));
    return getVecToNormalize(speed, Vec.of(corner).sub(center).rotate(90));
  },

  /** What is left of the speed past a round obstacle. `from` stands for the walker: the lower left of its box. */
  getDirInCircle_circle(obstacle: Circle, speed: Point, from: Point): Vec {
    return getVecToNormalize(speed, Vec.of(obstacle.position).sub(from).rotate(90));
  },

  getBestDirInCircle_circle(obstacle: Circle, target: Point, speed: Point, from: Point): SlideChoice {
    const { position } = obstacle;
    const side = getAngleInVec(Vec.of(from).sub(position), Vec.of(target).sub(position));
    return { dir: this.getDirInCircle_circle(obstacle, speed, from).normalize(), type: side >= 0 ? 2 : 1 };
  },

  /** The shorter way around an obstacle that lies between the walker and its target. */
  getBestDirInPolygon_circle(own: Circle, outline: Outline | null, target: Point, speed: Point): SlideChoice {
    const ahead = Vec.of(speed).normalize();
    if (!outline?.length) return { dir: ahead, type: 1 };

    const { position } = own;
    const crossings = this.getPosInPolygonBody(outline, this.getCircleBodyPos(own, outline) ?? position, target);
    if (crossings.length < 2) return { dir: ahead, type: getAngleInVec(position, target) >= 0 ? 2 : 1 };

    const near = nearest(crossings, ({ pos }) => distance(position, pos));
    const far = nearest(crossings, ({ pos }) => -distance(position, pos));
    const round = outline.reduce((sum, _, edge) => sum + lengthOf(outline, edge), 0);
    const isBack = wayBack(outline, near, far) <= round / 2;
    // Whoever stands at a corner first steps away from it.
    const atCorner = distance(outline[near.edge], near.pos) < 0.005;
    const edge = near.edge + (atCorner ? (isBack ? 1 : -1) : 0);
    return {
      dir: vectorOf(outline, edge)
        .scale(isBack ? -1 : 1)
        .normalize(),
      type: isBack ? 1 : 2,
    };
  },

  /** A step that ends inside the shown map. */
  getNextPos({ x, y }: Point, step: Point): Point {
    return holdIn(this.gd.mgr_game.limitPos, { x: x + step.x, y: y + step.y });
  },

  /**
   * A way from one waypoint to another as somebody strolls it: at every point any neighbour will do, and only a dead end
   * sends the stroller back. An unreachable goal is answered alone.
   */
  findWayInPosList(start: string, goal: string, points: Readonly<Record<string, CampWaypoint>>): string[] {
    /** Point -> the one from which it was reached. */
    const open = new Map<string, string>();
    const closed = new Map<string, string | undefined>([[start, undefined]]);
    for (let here = start; here !== goal;) {
      const fresh = points[here].neighbor.map(String).filter((id) => !closed.has(id));
      for (const id of fresh) if (!open.has(id)) open.set(id, here);
      const next = randomInArray(fresh) ?? randomInArray([...open.keys()]);
      if (next === null) {
        env.error('寻路时,无法找到目标点', goal);
        return [goal];
      }
      closed.set(next, fresh.length ? here : open.get(next));
      open.delete(next);
      here = next;
    }
    const way = [goal];
    for (let id = closed.get(goal); id !== undefined; id = closed.get(id)) way.unshift(id);
    return way;
  },
});
