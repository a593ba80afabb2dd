import { Camera, type Frame, type Node, type Batcher, type Point } from '../../engine';

/* For what is drawn without nodes: it has no state but the time. */

/** What lies in the middle of the screen, as a layer has it: rooms lie apart. */
export function viewCentre(layer: Node, out: Point): Point {
  Camera.toWorld(0, 0, out);
  out.x -= layer.worldX;
  out.y -= layer.worldY;
  return out;
}

/** How far something has got in its round. */
export const wrap = (value: number, length: number): number => value - Math.floor(value / length) * length;

/** A number from 0 to 1 that always comes out the same. */
export const noise = (n: number): number => wrap(Math.sin(n * 127.1 + 11.7) * 43_758.5453, 1);

/** The place nearest to the middle, of all that lie a round apart. */
export const nearestRepeat = (position: number, middle: number, round: number): number =>
  middle + wrap(position - middle + round / 2, round) - round / 2;

const quad = new Float32Array(6);

/** A picture around its middle. */
export function drawTurned(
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
  const low = (frame.bottom - frame.height / 2) * scaleY;
  const across = (frame.right - frame.left) * scaleX;
  const up = (frame.top - frame.bottom) * scaleY;
  quad[0] = x + left * cos - low * sin;
  quad[1] = y + left * sin + low * cos;
  quad[2] = across * cos;
  quad[3] = across * sin;
  quad[4] = -up * sin;
  quad[5] = up * cos;
  batcher.drawQuad(quad, 0, frame);
}
