import type { DecPiece } from '../../../content/world/layout';
import type { Shine } from '../../../content/world/things';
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
import { viewCentre } from './drawing';

/** Darkness is worked out at the knots of a net over the screen, this far apart, and runs from one to the next. */
const CELL = 40;

/** What hangs over the world: its colour, and how much of the ground it hides where nothing shines. */
export interface Darkness {
  color: number;
  depth: number;
}
export const NIGHT: Darkness = { color: 0x0a1338, depth: 0.64 };
export const BLOODY: Darkness = { color: 0x330514, depth: 0.62 };
export const RAINY: Darkness = { color: 0x16243c, depth: 0.42 };
/** Behind drawn curtains, by day. */
export const INDOORS: Darkness = { color: 0x1c1826, depth: 0.46 };

const LAMP_COLOR = 0xffc878;
/** Where a lamp stands the night lets this much of itself through, and the lamp colours the ground so strongly. */
const LAMP_STRENGTH = 0.94;
const LAMP_TINT = 0.17;
/** The hero carries a torch. */
const TORCH = { radius: 280, strength: 0.95 };
/** Seconds in which the morning comes. */
const DAWN_TIME = 1.5;

interface Light extends Point {
  radius: number;
  kind: Shine;
  /** So that no two flicker alike. */
  phase: number;
}

/** How bright something burns at the moment. */
function brightness(kind: Shine, phase: number, time: number): number {
  if (kind === 'fire') return 0.86 + 0.08 * Math.sin(time * 9 + phase) + 0.06 * Math.sin(time * 23 + phase * 3);
  if (kind !== 'faulty') return 1;
  // Some seconds of light, then a few winks.
  const beat = (time * 0.37 + phase) % 1;
  return beat < 0.82 ? 1 : Math.sin(time * 47 + phase) > 0.1 ? 0.95 : 0.25;
}

/** Shots, hits and blasts that light up the night for a moment; the oldest makes room for the next. */
const flashes = Array.from({ length: 16 }, () => ({ x: 0, y: 0, radius: 0, until: 0, lasts: 1 }));
let nextFlash = 0;
director._onReset(() => flashes.forEach((one) => (one.until = 0)));

/** At a point of the world. */
export function lightFlash(x: number, y: number, radius: number, seconds: number): void {
  const one = flashes[nextFlash++ % flashes.length];
  one.x = x;
  one.y = y;
  one.radius = radius;
  one.lasts = seconds;
  one.until = director.time + seconds;
}

/** Darkness over the world, and what lamps, fires and a torch make of it. */
export class Lighting extends Visual {
  private readonly lights: Light[] = [];
  private darkness: Darkness | null = null;
  /** 1 by night, 0 in the morning. */
  strength = 1;
  private white: Frame | null = null;
  /** At the knots: how much of the night is left, and how much light lies there. */
  private left = new Float32Array(0);
  private light = new Float32Array(0);
  private colours = new Uint32Array(0);

  override onLoad(): void {
    assets.whenAvailable('img/ui/color_default', (frame) => (this.white = frame));
  }

  fadeIn(gloom = NIGHT): void {
    stopTweens(this.node);
    this.darkness = gloom;
    this.strength = 1;
  }

  /** Around everything of a layout that shines. */
  lightUp(decs: Readonly<Record<string, DecPiece>>): void {
    const { allDecPolygon } = GD.instance.mgr_table.getT_editerConfig();
    for (const { type, x, y, sX = 1 } of Object.values(decs)) {
      const kind = allDecPolygon?.[type];
      if (!kind?.light) continue;
      const [dx, dy, radius] = kind.light;
      const isFaulty = !kind.live && (x * 7 + y * 13) % 5 === 0;
      this.shine({ x: x + dx * sX, y: y + dy }, radius, kind.live === 'fire' ? 'fire' : isFaulty ? 'faulty' : 'steady');
    }
  }

  shine({ x, y }: Point, radius: number, kind: Shine = 'steady'): void {
    this.lights.push({ x, y, radius, kind, phase: (x * 0.137 + y * 0.071) % 7 });
  }

  /** Where something shines. */
  get lamps(): readonly Point[] {
    return this.lights;
  }

  fadeOut(): void {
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
    const { darkness, white, lights, strength } = this;
    if (!darkness || !white || !strength) return;
    batcher.setColor(0xffffff);
    if (!batcher.useTexture(white.texture)) return;
    const zoom = Camera.main?.zoom ?? 1;
    const eye = viewCentre(this.node, middle);
    const x0 = Math.floor((eye.x - viewport.width / 2 / zoom) / CELL);
    const y0 = Math.floor((eye.y - viewport.height / 2 / zoom) / CELL);
    const columns = Math.ceil(viewport.width / zoom / CELL) + 1;
    const rows = Math.ceil(viewport.height / zoom / CELL) + 1;
    this.begin((columns + 1) * (rows + 1));

    const { time } = director;
    for (const { x, y, radius, kind, phase } of lights) {
      this.addLight(x, y, radius, brightness(kind, phase, time), x0, y0, columns, rows);
    }
    const { worldX, worldY } = this.node;
    for (const { x, y, radius, until, lasts } of flashes) {
      if (until > time) this.addLight(x - worldX, y - worldY, radius, (until - time) / lasts, x0, y0, columns, rows);
    }
    const hero = GD.instance.mgr_game.playerTs?.node;
    if (hero) this.addLight(hero.x, hero.y + 40, TORCH.radius, TORCH.strength, x0, y0, columns, rows);
    this.mix(darkness, strength, (columns + 1) * (rows + 1));
    batcher.drawMesh(white, x0 * CELL, y0 * CELL, CELL, columns, rows, this.colours);
  }

  private begin(knots: number): void {
    if (this.left.length < knots) {
      this.left = new Float32Array(knots);
      this.light = new Float32Array(knots);
      this.colours = new Uint32Array(knots);
    }
    this.left.fill(1);
    this.light.fill(0);
  }

  /** One light on all knots that it reaches. It lies on the ground: wider than high. */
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
    const { left, light } = this;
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
        const knot = j * (columns + 1) + i;
        left[knot] *= 1 - intensity * LAMP_STRENGTH;
        light[knot] += intensity;
      }
    }
  }

  private mix({ color, depth }: Darkness, strength: number, knots: number): void {
    const { left, light, colours } = this;
    const [r, g, b] = [color >>> 16, (color >>> 8) & 255, color & 255];
    for (let knot = 0; knot < knots; knot++) {
      const dark = depth * strength * left[knot];
      const lit = Math.min(light[knot], 1.2) * LAMP_TINT * strength * depth;
      const red = r * dark + (LAMP_COLOR >>> 16) * lit;
      const green = g * dark + ((LAMP_COLOR >>> 8) & 255) * lit;
      const blue = b * dark + (LAMP_COLOR & 255) * lit;
      colours[knot] = ((dark * 255) << 24) | (blue << 16) | (green << 8) | red;
    }
  }
}

const middle: Point = { x: 0, y: 0 };
/** How much higher than wide a pool of light is. */
const LIGHT_HEIGHT_RATIO = 0.8;
