import { GD } from '../../center/GD';
import { distance, redraw, type Node, type Batcher, Visual } from '../../engine';

/** Seconds between two checks whether he is hidden, and in which the silhouette fades in and out. */
const CHECK_INTERVAL = 0.1;
const FADE_TIME = 0.15;
/** Units farther below him, or farther to the side, don't hide him. */
const MAX_COVER_Y = 88;
const MAX_COVER_X = 62;
/** Every zombie nearer than this counts as covering at least so much of him, since a crowd is confusing. */
const CROWD_DISTANCE = 120;
const CROWD_COVERAGE = 0.08;
/** The silhouette shows when more than this share of him is hidden, and until less than that is. */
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

/** Draws the hero over those who hide him, with a bright edge, so that players always find themselves. */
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
    // Each map has its own layer for him.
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
