import { director, type Point } from '../../engine';

/** Duration of a shake in seconds, and its speed in radians per second. */
const SHAKE_SECONDS = 0.35;
const SHAKE_SPEED = 68;
/** Maximum offset in pixels. */
const MAX_SHAKE = 16;

let strength = 0;
let since = 0;
let angle = 0;
director._onTestReset(() => (strength = 0));

/** Shakes the screen by up to `pixels`. Use it for explosions and hard hits, never for shots. */
export function shake(pixels: number): void {
  if (pixels <= remainingStrength()) return;
  strength = Math.min(pixels, MAX_SHAKE);
  since = director.time;
  angle = since % Math.PI;
}

function remainingStrength(): number {
  const left = 1 - (director.time - since) / SHAKE_SECONDS;
  return left > 0 && left <= 1 ? strength * left * left : 0;
}

/** Writes the current offset of the screen to `out`. */
export function shakeOffset(out: Point): Point {
  const strengthLeft = remainingStrength();
  const swing = strengthLeft && strengthLeft * Math.sin((director.time - since) * SHAKE_SPEED + angle);
  out.x = swing * Math.cos(angle);
  out.y = swing * Math.sin(angle);
  return out;
}
