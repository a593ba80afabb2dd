import type { DecPiece } from '../../../content/world/layout';
import type { LightKind } from '../../../content/world/things';
import { GD } from '../../center/GD';
import {
  assets,
  Camera,
  director,
  stopTweens,
  tween,
  viewport,
  Visual,
  type Frame,
  type Batcher,
  type Point,
} from '../../engine';
import { viewCenter } from './drawing';

/** Distance between grid points in pixels. The darkness is calculated at these points and interpolated between them. */
const CELL = 40;

/** Colour of the darkness, and its opacity where there is no light. */
export interface Darkness {
  color: number;
  depth: number;
}
export const NIGHT: Darkness = { color: 0x0a1338, depth: 0.64 };
export const BLOOD_MOON: Darkness = { color: 0x330514, depth: 0.62 };
export const RAIN: Darkness = { color: 0x16243c, depth: 0.42 };
/** Darkness in rooms, which doesn't depend on the weather. */
export const INDOORS: Darkness = { color: 0x1c1826, depth: 0.46 };

const LAMP_COLOR = 0xffc878;
/** Fraction of the darkness that a lamp removes at its centre, and strength of its tint on the ground. */
const LAMP_STRENGTH = 0.94;
const LAMP_TINT = 0.17;
const HERO_LIGHT = { radius: 280, strength: 0.95 };
/** How long the darkness takes to fade out in the morning, in seconds. */
const DAWN_TIME = 1.5;

interface Light extends Point {
  radius: number;
  kind: LightKind;
  /** Time offset of the flickering. It differs between lights, so that they don't flicker in sync. */
  phase: number;
}

function brightness(kind: LightKind, phase: number, time: number): number {
  if (kind === 'fire') return 0.86 + 0.08 * Math.sin(time * 9 + phase) + 0.06 * Math.sin(time * 23 + phase * 3);
  if (kind !== 'faulty') return 1;
  // A faulty lamp shines steadily for about two seconds, then flickers.
  const beat = (time * 0.37 + phase) % 1;
  return beat < 0.82 ? 1 : Math.sin(time * 47 + phase) > 0.1 ? 0.95 : 0.25;
}

/** Short flashes of shots, hits and explosions. A new flash replaces the oldest one. */
const flashes = Array.from({ length: 16 }, () => ({ x: 0, y: 0, radius: 0, until: 0, lasts: 1 }));
let nextFlash = 0;
director._onTestReset(() => flashes.forEach((one) => (one.until = 0)));

/** Briefly lights up a point of the world. */
export function lightFlash(x: number, y: number, radius: number, seconds: number): void {
  const flash = flashes[nextFlash++ % flashes.length];
  flash.x = x;
  flash.y = y;
  flash.radius = radius;
  flash.lasts = seconds;
  flash.until = director.time + seconds;
}

/** Draws darkness over the world, with holes around lamps, fires and the hero's torch. */
export class Lighting extends Visual {
  private readonly lights: Light[] = [];
  private darkness: Darkness | null = null;
  /** Strength of the darkness. It decreases from 1 to 0 in the morning. */
  strength = 1;
  private whitePixel: Frame | null = null;
  /** Remaining fraction of the darkness, and amount of light, at each grid point. */
  private darknessLeft = new Float32Array(0);
  private light = new Float32Array(0);
  private colors = new Uint32Array(0);

  override onLoad(): void {
    assets.whenAvailable('img/ui/color_default', (frame) => (this.whitePixel = frame));
  }

  darken(darkness = NIGHT): void {
    stopTweens(this.node);
    this.darkness = darkness;
    this.strength = 1;
  }

  /** Adds the lamps and fires of a layout. */
  addLampsOf(decs: Readonly<Record<string, DecPiece>>): void {
    const { allDecPolygon } = GD.instance.mgr_table.getT_editerConfig();
    for (const { type, x, y, sX = 1 } of Object.values(decs)) {
      const kind = allDecPolygon?.[type];
      if (!kind?.light) continue;
      const [dx, dy, radius] = kind.light;
      const isFaulty = !kind.animation && (x * 7 + y * 13) % 5 === 0;
      this.addLamp(
        { x: x + dx * sX, y: y + dy },
        radius,
        kind.animation === 'fire' ? 'fire' : isFaulty ? 'faulty' : 'steady',
      );
    }
  }

  addLamp({ x, y }: Point, radius: number, kind: LightKind = 'steady'): void {
    this.lights.push({ x, y, radius, kind, phase: (x * 0.137 + y * 0.071) % 7 });
  }

  /** All lamps and fires. */
  get lamps(): readonly Point[] {
    return this.lights;
  }

  /** Fades the darkness out in the morning. */
  brighten(): void {
    tween<Lighting>(this, this.node)
      .to(DAWN_TIME, { strength: 0 })
      .call(() => this.clear())
      .start();
  }

  clear(): void {
    this.lights.length = 0;
    this.darkness = null;
  }

  override draw(batcher: Batcher): void {
    const { darkness, whitePixel, lights, strength } = this;
    if (!darkness || !whitePixel || !strength) return;
    batcher.setColor(0xffffff);
    if (!batcher.useTexture(whitePixel.texture)) return;
    const zoom = Camera.main?.zoom ?? 1;
    const eye = viewCenter(this.node, eyeBuffer);
    const x0 = Math.floor((eye.x - viewport.width / 2 / zoom) / CELL);
    const y0 = Math.floor((eye.y - viewport.height / 2 / zoom) / CELL);
    const columns = Math.ceil(viewport.width / zoom / CELL) + 1;
    const rows = Math.ceil(viewport.height / zoom / CELL) + 1;
    this.resetGrid((columns + 1) * (rows + 1));

    const { time } = director;
    for (const { x, y, radius, kind, phase } of lights) {
      this.addLight(x, y, radius, brightness(kind, phase, time), x0, y0, columns, rows);
    }
    const { worldX, worldY } = this.node;
    for (const { x, y, radius, until, lasts } of flashes) {
      if (until > time) this.addLight(x - worldX, y - worldY, radius, (until - time) / lasts, x0, y0, columns, rows);
    }
    const hero = GD.instance.mgr_game.playerTs?.node;
    if (hero) this.addLight(hero.x, hero.y + 40, HERO_LIGHT.radius, HERO_LIGHT.strength, x0, y0, columns, rows);
    this.mixColors(darkness, strength, (columns + 1) * (rows + 1));
    batcher.drawMesh(whitePixel, x0 * CELL, y0 * CELL, CELL, columns, rows, this.colors);
  }

  private resetGrid(pointCount: number): void {
    if (this.darknessLeft.length < pointCount) {
      this.darknessLeft = new Float32Array(pointCount);
      this.light = new Float32Array(pointCount);
      this.colors = new Uint32Array(pointCount);
    }
    this.darknessLeft.fill(1);
    this.light.fill(0);
  }

  /** Adds a light to all grid points within its reach. The lit area is an ellipse that is wider than it is high. */
  private addLight(
    x: number,
    y: number,
    radius: number,
    strength: number,
    x0: number,
    y0: number,
    columns: number,
    rows: number,
  ): void {
    const { darknessLeft, light } = this;
    const high = radius * LIGHT_HEIGHT_RATIO;
    const fromX = Math.max(0, Math.ceil((x - radius) / CELL) - x0);
    const toX = Math.min(columns, Math.floor((x + radius) / CELL) - x0);
    const fromY = Math.max(0, Math.ceil((y - high) / CELL) - y0);
    const toY = Math.min(rows, Math.floor((y + high) / CELL) - y0);
    for (let j = fromY; j <= toY; j++) {
      const dy = ((y0 + j) * CELL - y) / high;
      for (let i = fromX; i <= toX; i++) {
        const dx = ((x0 + i) * CELL - x) / radius;
        const near = 1 - dx * dx - dy * dy;
        if (near <= 0) continue;
        const intensity = near * near * (3 - 2 * near) * strength;
        const point = j * (columns + 1) + i;
        darknessLeft[point] *= 1 - intensity * LAMP_STRENGTH;
        light[point] += intensity;
      }
    }
  }

  private mixColors({ color, depth }: Darkness, strength: number, pointCount: number): void {
    const { darknessLeft, light, colors } = this;
    const [r, g, b] = [color >>> 16, (color >>> 8) & 255, color & 255];
    for (let i = 0; i < pointCount; i++) {
      const dark = depth * strength * darknessLeft[i];
      const lit = Math.min(light[i], 1.2) * LAMP_TINT * strength * depth;
      const red = r * dark + (LAMP_COLOR >>> 16) * lit;
      const green = g * dark + ((LAMP_COLOR >>> 8) & 255) * lit;
      const blue = b * dark + (LAMP_COLOR & 255) * lit;
      colors[i] = ((dark * 255) << 24) | (blue << 16) | (green << 8) | red;
    }
  }
}

const eyeBuffer: Point = { x: 0, y: 0 };
/** Height of the lit area as a fraction of its width. */
const LIGHT_HEIGHT_RATIO = 0.8;
