import type { Area } from '../../center/gameMgr/area';
import { GD } from '../../center/GD';
import { director, distance, type Node, type Point } from '../../engine';

/**
 * The hero and the zombies within this distance of him must stay visible. `MAX_WATCHED` is the maximum number of these
 * units, including the hero.
 */
const WATCH_DISTANCE = 280;
const MAX_WATCHED = 10;
/** Seconds between updates of the watched units. */
const CHECK_INTERVAL = 0.1;
/**
 * Only objects of at least this height can hide units. `WIDTH_RATIO` is the maximum horizontal distance between a
 * hidden unit and the middle of the object, as a fraction of the object's width.
 */
const MIN_COVER_HEIGHT = 60;
const WIDTH_RATIO = 0.5;
/** Opacity of an object while it hides a unit, and the change of opacity per second. */
const FADED_OPACITY = 90;
const FADE_SPEED = 900;
const OPAQUE = 255;

/** Positions of the watched units: the hero and the zombies near him. */
const watched: readonly Point[] = Array.from({ length: MAX_WATCHED }, () => ({ x: 0, y: 0 }));
let count = 0;
let checkedAt = -Infinity;

const watch = ({ worldX, worldY }: Node): void => {
  watched[count].x = worldX;
  watched[count].y = worldY;
  count++;
};

/** Updates the positions of the watched units. All objects share the result until the next update is due. */
function updateWatched(): void {
  if (director.time - checkedAt < CHECK_INTERVAL && director.time >= checkedAt) return;
  checkedAt = director.time;
  count = 0;
  const { playerTs, allloadMon, inMapType } = GD.instance.mgr_game;
  if (!playerTs?.node.valid) return;
  watch(playerTs.node);
  for (const { ts, mapId } of allloadMon.values()) {
    if (count === MAX_WATCHED) return;
    if (mapId === inMapType && distance(ts.node, playerTs.node) < WATCH_DISTANCE) watch(ts.node);
  }
}

/** Makes a tree, a roof or a sign semi-transparent while a unit is behind it. */
export class OcclusionFade {
  private opacity = OPAQUE;

  /** Call this every frame, after `setGameOpacity`. `isOver` means that the object hangs above all units. */
  update(dt: number, node: Node, bounds: Area | null, isOver = false): void {
    if (!bounds || !node.opacity) return;
    const targetOpacity = hides(node, bounds, isOver) ? FADED_OPACITY : OPAQUE;
    const { opacity } = this;
    if (opacity !== targetOpacity) {
      const step = FADE_SPEED * dt;
      this.opacity =
        targetOpacity > opacity ? Math.min(opacity + step, targetOpacity) : Math.max(opacity - step, targetOpacity);
    }
    node.opacity = this.opacity;
  }

  reset(): void {
    this.opacity = OPAQUE;
  }
}

function hides(node: Node, { minX, maxX, minY, maxY }: Area, isOver: boolean): boolean {
  if (maxY - minY < MIN_COVER_HEIGHT) return false;
  updateWatched();
  const middle = (minX + maxX) / 2;
  const half = (maxX - minX) * WIDTH_RATIO;
  for (let i = 0; i < count; i++) {
    const { x, y } = watched[i];
    if (x < middle - half || x > middle + half || y > maxY - MIN_COVER_HEIGHT) continue;
    if (isOver ? y > minY - MIN_COVER_HEIGHT : y > node.worldY) return true;
  }
  return false;
}
