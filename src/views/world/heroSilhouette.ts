import { GD } from '../../center/GD';
import { distance, redraw, type Node, type Batcher, Visual } from '../../engine';

/**
 * The game checks every `CHECK_INTERVAL` seconds whether the hero is hidden. The silhouette fades in or out within
 * `FADE_TIME` seconds.
 */
const CHECK_INTERVAL = 0.1;
const FADE_TIME = 0.15;
/** Maximum vertical and horizontal distance at which a unit can hide the hero. */
const MAX_COVER_Y = 88;
const MAX_COVER_X = 62;
/**
 * The hero is hard to see in a crowd, so each zombie within `CROWD_DISTANCE` counts as hiding at least the fraction
 * `CROWD_COVERAGE` of him.
 */
const CROWD_DISTANCE = 120;
const CROWD_COVERAGE = 0.08;
/** Hidden fraction of the hero above which the silhouette appears, and below which it disappears. */
const SHOW_ABOVE = 0.32;
const HIDE_BELOW = 0.18;

const RIM_COLOR = 0xffffff;
const RIM_WIDTH = 2.7;
const CORNERS: readonly (readonly [x: number, y: number])[] = [
  [RIM_WIDTH, RIM_WIDTH],
  [-RIM_WIDTH, RIM_WIDTH],
  [-RIM_WIDTH, -RIM_WIDTH],
  [RIM_WIDTH, -RIM_WIDTH],
];

/** Draws the hero with a bright outline on top of the units that hide him, so that players don't lose sight of him. */
export class HeroSilhouette extends Visual {
  private figure: Node | null = null;
  private isHeroCovered = false;
  private opacity = 0;
  private sinceCheck = 0;

  override update(dt: number): void {
    this.sinceCheck += dt;
    if (this.sinceCheck >= CHECK_INTERVAL) this.updateVisibility();
    const step = dt / FADE_TIME;
    this.opacity = this.isHeroCovered ? Math.min(this.opacity + step, 1) : Math.max(this.opacity - step, 0);
  }

  private updateVisibility(): void {
    this.sinceCheck = 0;
    const hero = GD.instance.mgr_game.playerTs?.node;
    // Each map has its own silhouette layer.
    this.isHeroCovered =
      !!hero &&
      hero.parent?.parent === this.node.parent &&
      isCovered(hero, this.isHeroCovered ? HIDE_BELOW : SHOW_ABOVE);
    if (this.isHeroCovered) this.figure = hero!.getChildByName('sp_body');
  }

  override draw(batcher: Batcher): void {
    const { opacity, figure } = this;
    if (!opacity || !figure?.live) return;
    const rim = Math.max(0, 1.5 * opacity - 0.5);
    if (rim) for (const [x, y] of CORNERS) redraw(figure, batcher, rim, RIM_COLOR, x, y);
    redraw(figure, batcher, Math.min(1, 3 * opacity));
  }
}

function isCovered(hero: Node, threshold: number): boolean {
  const { allloadMon, inMapType } = GD.instance.mgr_game;
  let covered = 0;
  for (const { ts, mapId } of allloadMon.values()) {
    if (mapId === inMapType)
      covered += Math.max(coverage(ts.node, hero), distance(ts.node, hero) < CROWD_DISTANCE ? CROWD_COVERAGE : 0);
    if (covered > threshold) return true;
  }
  return false;
}

function coverage(other: Node, hero: Node): number {
  const below = hero.y - other.y;
  const aside = Math.abs(other.x - hero.x);
  return below <= 0 || below >= MAX_COVER_Y || aside >= MAX_COVER_X
    ? 0
    : (1 - below / MAX_COVER_Y) * (1 - aside / MAX_COVER_X);
}
