/** Basic movements of people with a melee weapon. For guns, see heroes/stance.ts. */
import type { ClipData } from '../../src/engine/skeleton/data';
import { EASE_IN, EASE_OUT, blink, loop, once, wave, type Keyframe, type BoneTracks, type Stance } from './keyframes';

/** The weapon is in front of the body, and the other arm is relaxed. */
export const READY: Stance = {
  armNear: -46,
  foreNear: -40,
  weapon: 52,
  armFar: 4,
  foreFar: -30,
  thighFar: -5,
  thighNear: 5,
  shinFar: 4,
};

/** Breathing. The weight shifts between the feet, which stay in place. */
export const breathing: BoneTracks = {
  hips: { x: wave(1.6, 0.2) },
  thighFar: { r: wave(1.9, 0.7) },
  thighNear: { r: wave(1.9, 0.7) },
  torso: { r: wave(1.2, 0.25), sy: wave(0.016, 0.3, 2, 1) },
  head: { r: wave(2.2, 0.36), y: wave(0.9, 0.34, 2) },
  armNear: { r: wave(2.5, 0.4) },
  foreNear: { r: wave(3, 0.5) },
  armFar: { r: wave(3, 0.42) },
  foreFar: { r: wave(4, 0.5) },
  pack: { r: wave(2, 0.5) },
  tail: { r: wave(4, 0.5) },
};

const delayed = (keyframes: Keyframe[], by: number): Keyframe[] => keyframes.map(([t, v, e]) => [t + by, v, e]);
const RUN_THIGH: Keyframe[] = [
  [0, -36],
  [0.5, 32],
];
const RUN_SHIN: Keyframe[] = [
  [0, 8],
  [0.12, 20],
  [0.4, 8],
  [0.7, 74],
  [0.92, 22],
];

const WALK_SHIN: Keyframe[] = [
  [0, 3],
  [0.14, 9],
  [0.42, 5],
  [0.7, 44],
  [0.93, 8],
];

/** Running. The near foot touches the ground at time 0, and the far foot at 0.5. */
export const run: BoneTracks = {
  hips: {
    y: [
      [0, -3],
      [0.1, -6],
      [0.34, 3],
      [0.5, -3],
      [0.6, -6],
      [0.84, 3],
    ],
    x: [[0, 0]],
  },
  shadow: { sx: wave(0.05, 0.1, 2, 0.95) },
  // The hips rotate with the legs, so both feet land on one line.
  thighNear: { r: RUN_THIGH, x: [[0, -8]] },
  shinNear: { r: RUN_SHIN },
  thighFar: { r: delayed(RUN_THIGH, 0.5), x: [[0, 8]] },
  shinFar: { r: delayed(RUN_SHIN, 0.5) },
  torso: { r: wave(2, 0.1, 2, 8) },
  head: { r: wave(2.5, 0.2, 2, -4) },
  pack: { r: wave(5, 0.25, 2) },
  tail: { r: wave(9, 0.25, 2, 10) },
};
const running: BoneTracks = {
  ...run,
  armNear: { r: wave(12, 0) },
  foreNear: { r: wave(6, 0.1) },
  armFar: { r: wave(38, 0.5) },
  foreFar: { r: wave(12, 0.5, 1, -34) },
};

/** A relaxed walk with loose arms. */
const strolling: BoneTracks = {
  hips: { y: wave(1.5, 0.25, 2, -1.5), x: [[0, 0]] },
  shadow: { sx: wave(0.02, 0.1, 2, 0.98) },
  // prettier-ignore
  thighNear: { r: [[0, -27], [0.5, 25]], x: [[0, -7]] },
  // prettier-ignore
  thighFar: { r: [[0.5, -27], [1, 25]], x: [[0, 7]] },
  shinNear: { r: WALK_SHIN },
  shinFar: { r: delayed(WALK_SHIN, 0.5) },
  torso: { r: wave(1.4, 0.1, 2, 2.5) },
  head: { r: wave(1.8, 0.2, 2, -1) },
  armNear: { r: wave(9, 0, 1, 16) },
  foreNear: { r: wave(5, 0.1, 1, 4) },
  armFar: { r: wave(24, 0.5) },
  foreFar: { r: wave(8, 0.55, 1, 6) },
  pack: { r: wave(2.5, 0.25, 2) },
  tail: { r: wave(5, 0.25, 2, 4) },
};

/**
 * A strike with a blade. The figure raises the weapon, turns away and pauses. The blade hits 80% of the way through the
 * clip.
 */
// prettier-ignore
const strike: BoneTracks = {
  hips: {
    x: [[0, 0], [0.5, 7, EASE_IN], [0.8, -12, EASE_OUT], [1, 0]],
    y: [[0, 0], [0.5, -2], [0.66, 1, EASE_IN], [0.8, -6], [1, 0]],
  },
  thighNear: { r: [[0, 0], [0.5, -8], [0.8, 20], [1, 0]] },
  shinNear: { r: [[0, 0], [0.5, 6], [0.8, 6], [1, 0]] },
  thighFar: { r: [[0, 0], [0.5, -12], [0.66, -30], [0.8, -14], [1, 0]] },
  shinFar: { r: [[0, 0], [0.5, 10], [0.66, 26], [0.8, 22], [1, 0]] },
  torso: { r: [[0, 0], [0.5, -13], [0.64, -14, EASE_IN], [0.8, 17, EASE_OUT], [1, 0]] },
  head: { r: [[0, 0], [0.5, 9], [0.64, 10], [0.82, -9], [1, 0]] },
  armNear: { r: [[0, 0], [0.48, -146, EASE_OUT], [0.64, -162, EASE_IN], [0.8, -30, EASE_OUT], [0.88, -4], [1, 0]] },
  foreNear: { r: [[0, 0], [0.48, 2], [0.64, 8, EASE_IN], [0.8, 30, EASE_OUT], [0.88, 24], [1, 0]] },
  weapon: { r: [[0, 0], [0.48, -30], [0.64, -56, EASE_IN], [0.8, 28, EASE_OUT], [0.88, 38], [1, 0]] },
  armFar: { r: [[0, 0], [0.5, -44], [0.64, -50, EASE_IN], [0.8, 46, EASE_OUT], [1, 0]] },
  foreFar: { r: [[0, 0], [0.5, -40], [0.8, -10], [1, 0]] },
  pack: { r: [[0, 0], [0.6, -6], [0.88, 10], [1, 0]] },
  tail: { r: [[0, 0], [0.6, -16], [0.9, 26], [1, 0]] },
};

export const meleeClips: Record<string, ClipData> = {
  idle: loop(2.4, READY, breathing, blink(2.4, 0.31, 0.84)),
  move: loop(0.52, READY, running),
  stroll: loop(0.82, READY, strolling),
  atk: once(0.55, READY, strike),
};
