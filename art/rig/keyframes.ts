/** Helpers for writing clips as keyframes. Times are fractions of the clip's length, from 0 to 1. */
import type { ClipData, Ease, Key } from '../../src/engine/skeleton/data';

/* Easing from one keyframe to the next. */
export const LINEAR = 0;
/** Holds the value until the next keyframe. */
export const STEPPED = 1;
export const EASE_IN = 2;
export const EASE_OUT = 3;
export const EASE_IN_OUT = 4;
export const OVERSHOOT = 5;

/**
 * The time is a fraction of the clip. `ease` applies until the next keyframe. Its default is `EASE_IN_OUT` for figures
 * and `EASE_OUT` for effects.
 */
export type Keyframe = [time: number, value: number, ease?: Ease];
export interface BoneTrack {
  r?: Keyframe[];
  x?: Keyframe[];
  y?: Keyframe[];
  sx?: Keyframe[];
  sy?: Keyframe[];
}
export type BoneTracks = Record<string, BoneTrack>;
/** The basic pose of a figure: the rotation of each bone in degrees. Clips add their movements to it. */
export type Stance = Record<string, number>;
type Slots = NonNullable<ClipData['slots']>;

const round = (n: number): number => Math.round(n * 100) / 100;
const smooth = (t: number): number => t * t * (3 - 2 * t);

const toKeys = (seconds: number, keyframes: Keyframe[]): Key[] =>
  keyframes.map(([t, v, ease = EASE_IN_OUT]) => [round(t * seconds), round(v), ease]);

/**
 * Converts the keyframes of a loop. If none of them is at time 0, adds linear segments that approximate a smooth
 * transition from the last keyframe to the first.
 */
function cycle(seconds: number, keyframes: Keyframe[]): Key[] {
  const sorted = keyframes.map(([t, v, e]): Keyframe => [((t % 1) + 1) % 1, v, e]).sort((a, b) => a[0] - b[0]);
  const [first, last] = [sorted[0], sorted[sorted.length - 1]];
  if (first[0] < 0.001) return toKeys(seconds, [...sorted, [1, first[1]]]);
  const from = last[0] - 1;
  const valueAt = (t: number): number => last[1] + (first[1] - last[1]) * smooth((t - from) / (first[0] - from));
  const head = [0, 1, 2].map((i): Keyframe => [(first[0] * i) / 3, valueAt((first[0] * i) / 3), LINEAR]);
  const tail = [0, 1, 2, 3].map((i): Keyframe => [last[0] - (from * i) / 3, valueAt(from - (from * i) / 3), LINEAR]);
  return toKeys(seconds, [...head, ...sorted.slice(0, -1), ...tail]);
}

function clip(
  seconds: number,
  stance: Stance,
  moves: BoneTracks,
  slots: Slots | undefined,
  keys: typeof toKeys,
): ClipData {
  const bones: NonNullable<ClipData['bones']> = {};
  for (const bone of new Set([...Object.keys(stance), ...Object.keys(moves)])) {
    const base = stance[bone] ?? 0;
    const track: BoneTrack = { ...moves[bone] };
    if (base || track.r) track.r = (track.r ?? [[0, 0]]).map(([t, v, e]) => [t, v + base, e]);
    bones[bone] = Object.fromEntries(
      Object.entries(track).map(([channel, keyframes]: [string, Keyframe[]]) => [
        channel,
        keyframes.length === 1 ? toKeys(seconds, keyframes) : keys(seconds, keyframes),
      ]),
    );
  }
  return slots ? { duration: seconds, bones, slots } : { duration: seconds, bones };
}

/** Creates a clip that repeats without a visible jump. `moves` are added to the `stance`. */
export const loop = (seconds: number, stance: Stance, moves: BoneTracks, slots?: Slots): ClipData =>
  clip(seconds, stance, moves, slots, cycle);

export const once = (seconds: number, stance: Stance, moves: BoneTracks, slots?: Slots): ClipData =>
  clip(seconds, stance, moves, slots, toKeys);

/**
 * Creates keyframes that oscillate by `amplitude` around `center`. `cycles` is the number of oscillations per clip.
 * `peak` is the time of the first maximum.
 */
export const wave = (amplitude: number, peak = 0.25, cycles = 1, center = 0): Keyframe[] =>
  Array.from({ length: cycles * 2 }, (_, i): Keyframe => [
    peak + i / (cycles * 2),
    center + (i % 2 ? -amplitude : amplitude),
  ]);

/** Closes the eyes briefly at the given times, which are fractions of the clip. */
export const blink = (seconds: number, ...times: number[]): Slots => ({
  lids: {
    attachment: times
      .flatMap((t) => [[round(t * seconds), 'lids'] as const, [round(t * seconds + 0.12), null] as const])
      .map(([t, n]) => [t, n]),
  },
});
