import { Camera, type Frame, type Node, type Batcher, type Point } from '../../engine';

/* Helpers for effects that are drawn without nodes. Their appearance depends only on the time. */

/** Writes the centre of the screen to `out`, in the layer's coordinates. */
export function viewCenter(layer: Node, out: Point): Point {
  Camera.toWorld(0, 0, out);
  out.x -= layer.worldX;
  out.y -= layer.worldY;
  return out;
}

/** Returns `value` modulo `length`. The result is never negative. */
export const wrap = (value: number, length: number): number => value - Math.floor(value / length) * length;

/** Returns a pseudo-random number from 0 to 1, which is always the same for the same `n`. */
export const noise = (n: number): number => wrap(Math.sin(n * 127.1 + 11.7) * 43_758.5453, 1);

/** Repeats `position` at intervals of `period`, and returns the repetition nearest to `center`. */
export const nearestRepeat = (position: number, center: number, period: number): number =>
  center + wrap(position - center + period / 2, period) - period / 2;

const quad = new Float32Array(6);

/** Draws a picture, rotated around its centre. */
export function drawRotated(
  batcher: Batcher,
  frame: Frame,
  x: number,
  y: number,
  w: number,
  h: number,
  angle = 0,
): void {
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  const scaleX = w / frame.width;
  const scaleY = h / frame.height;
  const left = (frame.left - frame.width / 2) * scaleX;
  const bottom = (frame.bottom - frame.height / 2) * scaleY;
  const width = (frame.right - frame.left) * scaleX;
  const height = (frame.top - frame.bottom) * scaleY;
  quad[0] = x + left * cos - bottom * sin;
  quad[1] = y + left * sin + bottom * cos;
  quad[2] = width * cos;
  quad[3] = width * sin;
  quad[4] = -height * sin;
  quad[5] = height * cos;
  batcher.drawQuad(quad, 0, frame);
}
