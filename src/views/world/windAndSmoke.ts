import type { DecPiece } from '../../../content/world/layout';
import { GD } from '../../center/GD';
import { assets, viewport, Visual, type Frame, type Batcher, type Point } from '../../engine';
import { ambientLight, campAtmosphere, type Atmosphere } from './atmosphere';
import { nearestRepeat, noise, viewCenter, drawRotated, wrap } from './drawing';

/** Litter that the wind blows along the ground, the wind's speed in pixels per second, and how high the litter hops. */
const GROUND_LITTER = ['leaf', 'leaf', 'paper', 'leaf', 'leaf', 'paper', 'leaf'] as const;
const WIND = 62;
const LITTER_JUMP = 34;
/**
 * Size of the area in which the effects repeat, which is larger than any screen. Whatever leaves it on one side
 * reappears on the other.
 */
const WRAP_WIDTH = 1300;
const WRAP_HEIGHT = 1900;

const CLOUD_COUNT = 2;
const CLOUD = { color: 0x121a30, alpha: 0.2, w: 1150, h: 640, speed: 17 };

/** Positions of the birds in a flock, which crosses the sky from time to time. */
const BIRDS: readonly Point[] = [
  { x: 0, y: 0 },
  { x: -62, y: 34 },
  { x: -78, y: -30 },
];
const FLIGHT = { every: 31, speed: 190, climb: 0.32 };

/** Default number of leaves, petals or flakes in the air. */
const FLAKE_COUNT = 12;

const PUFFS_PER_SMOKE = 7;
const SMOKE = { lasts: 4.2, rise: 128, drift: 66 };

/** A source of smoke: its position, and the size and colour of the puffs. */
export interface Smoke extends Point {
  size: number;
  color: number;
}

/**
 * Draws leaves and paper in the wind, cloud shadows, birds and smoke, so that the world doesn't look like a still
 * picture.
 */
export class WindAndSmoke extends Visual {
  private readonly art: Partial<Record<'leaf' | 'paper' | 'bird' | 'cloud' | 'smoke', Frame>> = {};
  private whitePixel: Frame | null = null;
  readonly smokes: Smoke[] = [];
  /** If false, only smoke is drawn: at night in the camp, and in the bad weather of a cataclysm. */
  private hasWind = false;
  private atmosphere = campAtmosphere();
  private light = ambientLight(this.atmosphere);
  private time = 0;
  /** Position of the camera when the birds appeared. */
  private readonly flightOrigin: Point = { x: 0, y: 0 };
  private flight = 0;

  override onLoad(): void {
    assets.whenAvailable('img/ui/color_default', (frame) => (this.whitePixel = frame));
    for (const name of ['leaf', 'paper', 'bird', 'cloud', 'smoke'] as const) {
      assets.whenAvailable(`img/air_${name}`, (frame) => (this.art[name] = frame));
    }
  }

  /**
   * Starts the effects for a layout. The objects of the layout determine where smoke rises, and `atmosphere` determines
   * the light and weather.
   */
  begin(decs: Readonly<Record<string, DecPiece>>, hasWind: boolean, atmosphere: Atmosphere): void {
    this.clear();
    this.atmosphere = atmosphere;
    this.light = ambientLight(this.atmosphere);
    this.hasWind = hasWind;
    const { allDecPolygon } = GD.instance.mgr_table.getT_editerConfig();
    for (const { type, x, y, sX = 1 } of Object.values(decs)) {
      const smoke = allDecPolygon?.[type]?.smoke;
      if (smoke) this.smokes.push({ x: x + smoke[0] * sX, y: y + smoke[1], size: smoke[2], color: smoke[3] });
    }
  }

  clear(): void {
    this.hasWind = false;
    this.smokes.length = 0;
  }

  override update(dt: number): void {
    if (!GD.instance.mgr_game.isPause) this.time += dt;
  }

  override draw(batcher: Batcher): void {
    viewCenter(this.node, eye);
    this.drawSmoke(batcher);
    if (!this.hasWind) return;
    this.drawAmbientLight(batcher);
    this.drawClouds(batcher);
    this.drawLitter(batcher);
    this.drawDrift(batcher);
    this.drawBirds(batcher);
  }

  private drawAmbientLight(batcher: Batcher): void {
    const { whitePixel } = this;
    if (!whitePixel) return;
    batcher.setColor(0xffffff);
    if (!batcher.useTexture(whitePixel.texture)) return;
    const half = Math.max(viewport.width, viewport.height) / 2;
    batcher.drawMesh(whitePixel, eye.x - half, eye.y - half, half, 2, 2, this.light);
  }

  private drawClouds(batcher: Batcher): void {
    const { cloud } = this.art;
    if (!cloud || !this.atmosphere.clouds) return;
    batcher.setColor(CLOUD.color, CLOUD.alpha * this.atmosphere.clouds);
    if (!batcher.useTexture(cloud.texture)) return;
    const period = WRAP_WIDTH + CLOUD.w;
    for (let i = 0; i < CLOUD_COUNT; i++) {
      const x = nearestRepeat(i * 1300 + this.time * CLOUD.speed, eye.x, period);
      const y = nearestRepeat(i * 900 + 300, eye.y, WRAP_HEIGHT + CLOUD.h);
      drawRotated(batcher, cloud, x, y, CLOUD.w, CLOUD.h, 0);
    }
  }

  private drawLitter(batcher: Batcher): void {
    const { art, time } = this;
    for (let i = 0; i < GROUND_LITTER.length; i++) {
      const frame = art[GROUND_LITTER[i]];
      if (!frame) continue;
      batcher.setColor(0xffffff);
      if (!batcher.useTexture(frame.texture)) continue;
      // The wind blows in gusts. Between them, the litter lies still.
      const t = time * (0.8 + noise(i) * 0.5) + noise(i + 40) * 60;
      const distance = WIND * (t + 2.2 * Math.sin(t * 0.45));
      const hop = Math.max(0, Math.sin(t * 1.7)) * (1 + Math.cos(t * 0.45)) * 0.5;
      const x = nearestRepeat(noise(i + 9) * WRAP_WIDTH + distance, eye.x, WRAP_WIDTH);
      const y = nearestRepeat(noise(i + 23) * WRAP_HEIGHT + 40 * Math.sin(t * 0.31), eye.y, WRAP_HEIGHT);
      const flip = Math.cos(t * 3.1 * (0.3 + hop));
      drawRotated(
        batcher,
        frame,
        x,
        y + hop * LITTER_JUMP,
        frame.width,
        frame.height * (0.35 + 0.65 * Math.abs(flip)),
        distance * 0.03,
      );
    }
  }

  private drawDrift(batcher: Batcher): void {
    const { drift } = this.atmosphere;
    const frame = drift && this.art[drift.picture];
    if (!frame) return;
    batcher.setColor(drift.color, 0.9);
    if (!batcher.useTexture(frame.texture)) return;
    const { time } = this;
    const { count = FLAKE_COUNT, stretch = 0 } = drift;
    const lean = Math.atan2(drift.wind, drift.fall);
    for (let i = 0; i < count; i++) {
      const speedFactor = 0.7 + noise(i + 60) * 0.6;
      const x = nearestRepeat(
        noise(i + 71) * WRAP_WIDTH + drift.wind * speedFactor * time + 26 * Math.sin(time * 0.9 + i),
        eye.x,
        WRAP_WIDTH,
      );
      const y = nearestRepeat(noise(i + 83) * WRAP_HEIGHT - drift.fall * speedFactor * time, eye.y, WRAP_HEIGHT);
      if (stretch) {
        drawRotated(batcher, frame, x, y, frame.width * drift.size, frame.height * drift.size * stretch, lean);
        continue;
      }
      const flip = 0.4 + 0.6 * Math.abs(Math.cos(time * 2.1 * speedFactor + i));
      drawRotated(
        batcher,
        frame,
        x,
        y,
        frame.width * drift.size,
        frame.height * drift.size * flip,
        time * speedFactor + i,
      );
    }
  }

  private drawBirds(batcher: Batcher): void {
    const { bird } = this.art;
    const flight = Math.floor(this.time / FLIGHT.every);
    if (flight !== this.flight) {
      this.flight = flight;
      this.flightOrigin.x = eye.x;
      this.flightOrigin.y = eye.y;
    }
    const distance = (this.time - flight * FLIGHT.every) * FLIGHT.speed;
    if (!flight || distance > WRAP_WIDTH * 1.4 || !bird) return;
    batcher.setColor(0xffffff, 0.86);
    if (!batcher.useTexture(bird.texture)) return;
    const side = flight % 2 ? 1 : -1;
    const { flightOrigin } = this;
    const height = (noise(flight) - 0.5) * 700;
    for (let i = 0; i < BIRDS.length; i++) {
      const { x, y } = BIRDS[i];
      const flap = 0.55 + 0.75 * Math.abs(Math.sin(this.time * 6 + i * 1.3));
      const along = distance + x - WRAP_WIDTH * 0.7;
      drawRotated(
        batcher,
        bird,
        flightOrigin.x + side * along,
        flightOrigin.y + height + along * FLIGHT.climb + y,
        bird.width,
        bird.height * flap,
        0,
      );
    }
  }

  private drawSmoke(batcher: Batcher): void {
    const { smoke } = this.art;
    const { smokes } = this;
    if (!smoke || !smokes.length) return;
    for (let s = 0; s < smokes.length; s++) {
      const { x, y, size, color } = smokes[s];
      if (Math.abs(x - eye.x) > viewport.width || Math.abs(y - eye.y) > viewport.height) continue;
      for (let i = 0; i < PUFFS_PER_SMOKE; i++) {
        const age = wrap(this.time / SMOKE.lasts + i / PUFFS_PER_SMOKE + noise(s), 1);
        batcher.setColor(color, 0.75 * Math.min(age * 6, 1) * (1 - age));
        if (!batcher.useTexture(smoke.texture)) return;
        const width = size * (0.45 + 1.5 * age);
        const lean = SMOKE.drift * age * age + 7 * Math.sin(age * 7 + i + s);
        drawRotated(batcher, smoke, x + lean, y + SMOKE.rise * age, width, width, age * 1.4 + i);
      }
    }
  }
}

const eye: Point = { x: 0, y: 0 };
