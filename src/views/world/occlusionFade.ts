import type { Area } from '../../center/gameMgr/area';
import { GD } from '../../center/GD';
import { director, distance, type Node, type Point } from '../../engine';

/** Zombies this near to the hero are to be seen, too; so many of them are looked for. */
const WATCH_DISTANCE = 280;
const MAX_WATCHED = 10;
/** Seconds between two looks for them. */
const CHECK_INTERVAL = 0.1;
/** More of somebody than this is covered before it matters, and pictures are wider than what they show. */
const MIN_COVER_HEIGHT = 60;
const WIDTH_RATIO = 0.42;
/** What is left of a piece that hides somebody, and how much it changes in a second. */
const FADED_OPACITY = 90;
const FADE_SPEED = 900;
const OPAQUE = 255;

/** The hero and who is close to him. */
const watched: readonly Point[] = Array.from({ length: MAX_WATCHED }, () => ({ x: 0, y: 0 }));
let count = 0;
let lookedAt = -Infinity;

const watch = ({ worldX, worldY }: Node): void => {
  watched[count].x = worldX;
  watched[count].y = worldY;
  count++;
};

/** The same list serves all pieces. */
function lookAround(): void {
  if (director.time - lookedAt < CHECK_INTERVAL && director.time >= lookedAt) return;
  lookedAt = director.time;
  count = 0;
  const { playerTs, allloadMon, inMapType } = GD.instance.mgr_game;
  if (!playerTs?.node.valid) return;
  watch(playerTs.node);
  for (const { ts, mapId } of allloadMon.values()) {
    if (count === MAX_WATCHED) return;
    if (mapId === inMapType && distance(ts.node, playerTs.node) < WATCH_DISTANCE) watch(ts.node);
  }
}

/** Lets a tree, a roof or a sign be seen through while somebody is behind it. */
export class OcclusionFade {
  private opacity = OPAQUE;

  /** For every frame, after the camera has found the piece in sight or not. `isOver`: it hangs over everybody. */
  pass(dt: number, node: Node, bounds: Area | null, isOver = false): void {
    if (!bounds || !node.opacity) return;
    const goal = hides(node, bounds, isOver) ? FADED_OPACITY : OPAQUE;
    const { opacity } = this;
    if (opacity !== goal) {
      const step = FADE_SPEED * dt;
      this.opacity = goal > opacity ? Math.min(opacity + step, goal) : Math.max(opacity - step, goal);
    }
    node.opacity = this.opacity;
  }

  reset(): void {
    this.opacity = OPAQUE;
  }
}

function hides(node: Node, { minX, maxX, minY, maxY }: Area, isOver: boolean): boolean {
  if (maxY - minY < MIN_COVER_HEIGHT) return false;
  lookAround();
  const middle = (minX + maxX) / 2;
  const half = (maxX - minX) * WIDTH_RATIO;
  for (let i = 0; i < count; i++) {
    const { x, y } = watched[i];
    if (x < middle - half || x > middle + half || y > maxY - MIN_COVER_HEIGHT) continue;
    if (isOver ? y > minY - MIN_COVER_HEIGHT : y > node.worldY) return true;
  }
  return false;
}
