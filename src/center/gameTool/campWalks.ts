import { env, type Point } from '../../engine';
import { randomInArray } from '../../libs/tool/values';
import { clampToArea } from '../gameMgr/area';
import type { CampWaypoint } from '../gameMgr/state';
import { toolMixin } from './mixin';

/** Random routes of people who stroll through the camp, and a point one step ahead that stays on the map. */
export const campWalks = toolMixin({
  /** A step that ends inside the shown map. */
  getNextPos({ x, y }: Point, step: Point): Point {
    return clampToArea(this.gd.mgr_game.limitPos, { x: x + step.x, y: y + step.y });
  },

  /**
   * A random route between two waypoints: at each point it takes any unvisited neighbour, and goes back only from a
   * dead end. For an unreachable goal it returns just the goal.
   */
  findWayInPosList(start: string, goal: string, points: Readonly<Record<string, CampWaypoint>>): string[] {
    /** Point -> the one from which it was reached. */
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
