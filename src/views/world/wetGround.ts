/*
 * Paints three layers, in this order: puddles, lamp reflections and raindrop rings. `begin` hands
 * over the positions and turns drawing on, `clear` turns it off, and `update` advances the clock
 * behind the flicker and the rings. Each layer is skipped until its own picture has arrived. The
 * caller places puddles and lamps, while the place of a ring is computed from the clock, so no
 * list of drops is kept.
 */
import type { MapLayout } from '../../../content/world/layout';
import { GD } from '../../center/GD';
import { assets, viewport, Visual, type Frame, type Batcher, type Point } from '../../engine';
import { nearestRepeat, noise, viewCenter, drawRotated, wrap } from './drawing';

const PUDDLE = { color: 0xd8e6f4, alpha: 0.62 };

/** Number of raindrop rings on the screen, and how long each one grows, in seconds. */
const RING_COUNT = 26;
const RING_TIME = 0.55;
const WRAP_WIDTH = 860;
const WRAP_HEIGHT = 1480;

const LAMP_REFLECTION = { color: 0xffc070, alpha: 0.34, w: 74, h: 250 };

/** Draws the wet ground: puddles, rings from raindrops, and reflections of lamps. */
export class WetGround extends Visual {
  private puddles: MapLayout['puddles'] = [];
  private reflections: readonly Point[] = [];
  private ring: Frame | null = null;
  private puddle: Frame | null = null;
  private shine: Frame | null = null;
  private time = 0;
  private isWet = false;

  override onLoad(): void {
    assets.whenAvailable('img/air_ring', (frame) => (this.ring = frame));
    assets.whenAvailable('img/air_shine', (frame) => (this.shine = frame));
    assets.whenAvailable('img/floor_43', (frame) => (this.puddle = frame));
  }

  /** Makes the ground wet, so that it reflects the `lamps`. */
  begin(puddles: MapLayout['puddles'], lamps: readonly Point[]): void {
    this.isWet = true;
    this.puddles = puddles;
    this.reflections = lamps;
  }

  clear(): void {
    this.isWet = false;
    // Assigns a new array instead of emptying the old ones, which came from the caller of `begin`.
    this.reflections = this.puddles = [];
  }

  override update(dt: number): void {
    if (!GD.instance.mgr_game.isPause) this.time += dt;
  }

  override draw(batcher: Batcher): void {
    if (!this.isWet) return;
    const { puddle, shine, ring, time } = this;
    viewCenter(this.node, eye);
    // Only the point is checked, so the margin of 140 pixels keeps pictures that reach into the
    // screen from just outside it.
    const isSeen = ({ x, y }: Point): boolean =>
      Math.abs(x - eye.x) < viewport.width / 2 + 140 && Math.abs(y - eye.y) < viewport.height / 2 + 140;
    if (puddle) {
      for (const at of this.puddles) {
        if (!isSeen(at)) continue;
        batcher.setColor(PUDDLE.color, PUDDLE.alpha);
        if (!batcher.useTexture(puddle.texture)) break;
        drawRotated(batcher, puddle, at.x, at.y, puddle.width * at.size, puddle.height * at.size);
      }
    }
    if (shine) {
      for (const at of this.reflections) {
        if (!isSeen(at)) continue;
        // The strength swings between 0.29 and 0.39 about every 1.26 seconds. Adding `at.x` puts
        // lamps at different x positions out of step.
        batcher.setColor(
          LAMP_REFLECTION.color,
          LAMP_REFLECTION.alpha + 0.05 * Math.sin(time * 5 + at.x),
          false,
          0,
          true,
        );
        if (!batcher.useTexture(shine.texture)) break;
        drawRotated(batcher, shine, at.x, at.y - LAMP_REFLECTION.h * 0.36, LAMP_REFLECTION.w, LAMP_REFLECTION.h);
      }
    }
    if (!ring) return;
    for (let i = 0; i < RING_COUNT; i++) {
      // The share of `i` staggers the rings. With `time` 1.1 and `i` 13, `age` is 2.5, so this is
      // drop 2 * 26 + 13 = 65, half grown. When `age` reaches 3, the number becomes 91, and the
      // noise is taken from a new input for the next place.
      const age = time / RING_TIME + i / RING_COUNT;
      const drop = Math.floor(age) * RING_COUNT + i;
      const progress = wrap(age, 1);
      batcher.setColor(0xdcecff, 0.62 * (1 - progress));
      if (!batcher.useTexture(ring.texture)) return;
      const size = 0.25 + progress * (0.6 + noise(drop) * 0.4);
      const x = nearestRepeat(noise(drop + 0.3) * WRAP_WIDTH, eye.x, WRAP_WIDTH);
      const y = nearestRepeat(noise(drop + 0.6) * WRAP_HEIGHT, eye.y, WRAP_HEIGHT);
      drawRotated(batcher, ring, x, y, ring.width * size, ring.height * size);
    }
  }
}

const eye: Point = { x: 0, y: 0 };
