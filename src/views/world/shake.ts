import { director, type Point } from '../../engine';

/** Seconds until all is still again, and shakes a second. */
const STILL = 0.35;
const PACE = 34;
/** Nothing shakes the picture farther than this. */
const MAX_SHAKE = 16;

let strength = 0;
let since = 0;
let turn = 0;
director._onReset(() => (strength = 0));

/** Shakes the picture by so many pixels: for what bursts and for what hurts, never for a shot. */
export function shake(pixels: number): void {
  if (pixels <= leftOf()) return;
  strength = Math.min(pixels, MAX_SHAKE);
  since = director.time;
  turn = since % Math.PI;
}

function leftOf(): number {
  const share = 1 - (director.time - since) / STILL;
  return share > 0 && share <= 1 ? strength * share * share : 0;
}

/** How far the picture is moved now. */
export function shaken(out: Point): Point {
  const far = leftOf();
  const swing = far && far * Math.sin((director.time - since) * PACE * 2 + turn);
  out.x = swing * Math.cos(turn);
  out.y = swing * Math.sin(turn);
  return out;
}
