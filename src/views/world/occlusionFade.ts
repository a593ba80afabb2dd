import type { Area } from '../../center/gameMgr/area';
import { GD } from '../../center/GD';
import { director, distance, type Node, type Point } from '../../engine';

/** Zombies this near to the hero have to be visible, too, but with him at most so many. */
const WATCH_DISTANCE = 280;
const MAX_WATCHED = 10;
/** Seconds between two searches for them. */
const CHECK_INTERVAL = 0.1;
/** Pieces lower than this hide no unit, and a picture only so much of its width to each side of its middle. */
const MIN_COVER_HEIGHT = 60;
const WIDTH_RATIO = 0.5;
/** Opacity of a piece that hides a unit, and its change per second. */
const FADED_OPACITY = 90;
const FADE_SPEED = 900;
const OPAQUE = 255;

/** Positions of the hero and of zombies close to him. */
const watched: readonly Point[] = Array.from({ length: MAX_WATCHED }, () => ({ x: 0, y: 0 }));
let count = 0;
let checkedAt = -Infinity;

const watch = ({ worldX, worldY }: Node): void => {
  watched[count].x = worldX;
  watched[count].y = worldY;
  count++;
};

/** Updates the positions, for all pieces at once. */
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

/** Makes a tree, a roof or a sign half transparent while a unit is behind it. */
export class OcclusionFade {
  private opacity = OPAQUE;

  /** For every frame, after the check whether the piece is on the screen. `isOver`: it hangs above everybody. */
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
