import { env, type Point } from '../../engine';
import { randomInArray } from '../../libs/tool/values';
import { clampToArea } from '../gameMgr/area';
import type { CampWaypoint } from '../gameMgr/state';
import { toolMixin } from './mixin';

/** Random movement of people who stroll through the camp. */
export const campWalks = toolMixin({
  /** Returns the position after the given step, limited to the walkable area. */
  getNextPos({ x, y }: Point, step: Point): Point {
    return clampToArea(this.gd.mgr_game.limitPos, { x: x + step.x, y: y + step.y });
  },

  /**
   * Returns a random route between two waypoints. The search moves to a random unvisited neighbour. At a dead end, it
   * continues from a random point that it has already found. If the goal is unreachable, returns only the goal.
   */
  findWayInPosList(start: string, goal: string, points: Readonly<Record<string, CampWaypoint>>): string[] {
    /** Points that have been found but not visited yet. Each one is mapped to the point that leads to it. */
    const open = new Map<string, string>();
    const closed = new Map<string, string | undefined>([[start, undefined]]);
    for (let current = start; current !== goal;) {
      const unvisited = points[current].neighbor.map(String).filter((id) => !closed.has(id));
      for (const id of unvisited) if (!open.has(id)) open.set(id, current);
      const next = randomInArray(unvisited) ?? randomInArray([...open.keys()]);
      if (next === null) {
        env.error('寻路时,无法找到目标点', goal);
        return [goal];
      }
      closed.set(next, unvisited.length ? current : open.get(next));
      open.delete(next);
      current = next;
    }
    const way = [goal];
    for (let id = closed.get(goal); id !== undefined; id = closed.get(id)) way.unshift(id);
    return way;
  },
});
