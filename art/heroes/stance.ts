/**
 * The clips of a hero. With a melee weapon, these are `idle`, `move`, `stroll` and `atk`. With a gun, they are
 * `idle_shut` and `move_shut`, and their variants with the suffix T (aiming up) or D (aiming down).
 * The game attaches the gun to the bone "shenti" and rotates it around its grip. The hands and the near forearm are in
 * a separate picture attached to the gun (see hands.ts). The clips rotate and stretch the near upper arm so that it
 * reaches the elbow.
 */
import { EASE_IN, EASE_OUT, STEPPED } from '../rig/keyframes';
import type { ClipData } from '../../src/engine/skeleton/data';
import { blink, HUMAN, loop, once, wave, type BoneTracks, type Stance } from '../rig';
import { breathing, meleeClips, READY, run } from '../rig/people';

/** Vertical distance between the gun's bone and its grip. */
const GUN_HEIGHT = 17;
/** Positions of the near elbow and the far hand relative to the grip, when the gun is level. */
export const ELBOW = [24, 6] as const;
export const FAR_HAND = [-33, -2] as const;

const HIP = HUMAN.thigh + HUMAN.shin;
const SHOULDER = {
  near: [HUMAN.shoulders, HIP + HUMAN.shoulderHeight],
  far: [-HUMAN.shoulders, HIP + HUMAN.shoulderHeight],
} as const;
type Point = readonly [x: number, y: number];

const RAD = Math.PI / 180;
/** Position of a point on the gun when the gun is raised by `angle` degrees. */
const onGun = ([gx, gy]: Point, [x, y]: Point, angle: number): Point => {
  const [cos, sin] = [Math.cos(angle * RAD), Math.sin(angle * RAD)];
  return [gx + x * cos + y * sin, gy - x * sin + y * cos];
};
/** Rotation in degrees that makes a hanging limb point in the direction (x, y). */
const limbAngle = (x: number, y: number): number => Math.atan2(x, -y) / RAD;
const distance = (a: Point, b: Point): number => Math.hypot(b[0] - a[0], b[1] - a[1]);

interface Aim {
  grip: Point;
  angle: number;
  head: number;
}
const AIMS: Record<'' | 'T' | 'D', Aim> = {
  '': { grip: [-12, 68], angle: 0, head: 0 },
  T: { grip: [-36, 84], angle: 60, head: -7 },
  D: { grip: [-4, 66], angle: -60, head: 6 },
};

function aimingPose({ grip, angle, head }: Aim): { stance: Stance; moves: BoneTracks } {
  const elbow = onGun(grip, ELBOW, angle);
  const near = SHOULDER.near;
  const farHand = onGun(grip, FAR_HAND, angle);
  const far = SHOULDER.far;
  // Calculates the angles of the far arm and forearm that bring the hand to its position on the gun. The elbow bends
  // downwards.
  const d = Math.min(distance(far, farHand), HUMAN.arm + HUMAN.forearm - 0.5);
  const bend = Math.acos((HUMAN.arm ** 2 + d ** 2 - HUMAN.forearm ** 2) / (2 * HUMAN.arm * d)) / RAD;
  const armAngle = limbAngle(farHand[0] - far[0], farHand[1] - far[1]) + bend;
  const farElbow: Point = [
    far[0] + HUMAN.arm * Math.sin(armAngle * RAD),
    far[1] - HUMAN.arm * Math.cos(armAngle * RAD),
  ];
  return {
    stance: {
      armNear: limbAngle(elbow[0] - near[0], elbow[1] - near[1]),
      armFar: armAngle,
      foreFar: limbAngle(farHand[0] - farElbow[0], farHand[1] - farElbow[1]) - armAngle,
      head,
      thighFar: -6,
      thighNear: 6,
    },
    moves: {
      armNear: { sy: [[0, distance(near, elbow) / HUMAN.arm]] },
      shenti: { x: [[0, grip[0]]], y: [[0, grip[1] - HIP - GUN_HEIGHT]] },
    },
  };
}

/** Hides the body parts that are drawn with the gun. */
const hiddenWithGun = (more: ClipData['slots'] = {}): ClipData['slots'] => ({
  ...more,
  handNear: { attachment: [[0, null]] },
  foreNear: { attachment: [[0, null]] },
  handFar: { attachment: [[0, null]] },
});

const { idle, move, stroll } = meleeClips;
/** The blade moves too fast to be seen, so a trail shows its path between these times. */
const HIT_TIME = 0.77 * meleeClips.atk.duration;
const TRAIL_END = 0.97 * meleeClips.atk.duration;
// prettier-ignore
const atk: ClipData = {
  ...meleeClips.atk,
  slots: { slash: { attachment: [[HIT_TIME, 'slash'], [TRAIL_END, null]], alpha: [[HIT_TIME, 1, EASE_IN], [TRAIL_END, 0]] } },
};
const { hips, thighFar, thighNear, torso } = breathing;
const aimingIdle: BoneTracks = {
  hips,
  thighFar,
  thighNear,
  torso: { sy: torso.sy },
  head: breathing.head,
  pack: breathing.pack,
  tail: breathing.tail,
};
const aimingRun: BoneTracks = { ...run, torso: { r: [[0, 2]] }, head: { r: [[0, -1]] } };

const gunClips = Object.fromEntries(
  Object.entries(AIMS).flatMap(([suffix, aim]) => {
    const { stance, moves } = aimingPose(aim);
    return [
      [`idle_shut${suffix}`, loop(2.4, stance, { ...aimingIdle, ...moves }, hiddenWithGun(idle.slots))],
      [`move_shut${suffix}`, loop(0.52, stance, { ...aimingRun, ...moves }, hiddenWithGun())],
    ];
  }),
) as Record<string, ClipData>;

export const heroClips: Record<string, ClipData> = { idle, move, stroll, atk, ...gunClips };

const withBones = (clip: ClipData, bones: BoneTracks, make: typeof loop): ClipData => ({
  ...clip,
  bones: { ...clip.bones, ...make(clip.duration, {}, bones).bones },
});
/** Hides the claw of the robotic arm. */
const withoutClaw: ClipData['slots'] = { steel: { attachment: [[0, null]] } };

/** Rotation of the claw at rest, in degrees. */
const CLAW_ANGLE = -84;
// prettier-ignore
const punch: BoneTracks = {
  hips: { x: [[0, 0], [0.5, 6, EASE_IN], [0.8, -8, EASE_OUT], [1, 0]] },
  thighFar: { r: [[0, 0], [0.5, -10, EASE_IN], [0.8, 12, EASE_OUT], [1, 0]] },
  thighNear: { r: [[0, 0], [0.5, -9, EASE_IN], [0.8, 14, EASE_OUT], [1, 0]] },
  torso: { r: [[0, 0], [0.5, -12], [0.64, -14, EASE_IN], [0.8, 15, EASE_OUT], [1, 0]] },
  head: { r: [[0, 0], [0.5, 8], [0.8, -8], [1, 0]] },
  armNear: { r: [[0, 0], [0.5, 22], [0.8, -10], [1, 0]] },
  armFar: { r: [[0, 0], [0.5, -60], [0.8, 30, EASE_OUT], [1, 0]] },
  steel: {
    r: [[0, CLAW_ANGLE], [0.5, CLAW_ANGLE - 40, EASE_OUT], [0.64, CLAW_ANGLE - 46, EASE_IN], [0.8, 12, EASE_OUT], [0.88, 16], [1, CLAW_ANGLE]],
    x: [[0, 0], [0.5, 14, EASE_OUT], [0.64, 16, EASE_IN], [0.8, -58, EASE_OUT], [0.88, -54], [1, 0]],
    y: [[0, 0], [0.5, -6], [0.8, 12, EASE_OUT], [1, 0]],
  },
};

/**
 * Clips of heroes with a robotic arm. The arm rests beside the head and has its own attack, `hit`. In clips with a gun,
 * the claw is hidden because the game draws the arm separately.
 */
export const roboticArmClips: Record<string, ClipData> = {
  idle: withBones(idle, { steel: { r: wave(4, 0.4, 1, CLAW_ANGLE), y: wave(2, 0.3) } }, loop),
  move: withBones(move, { steel: { r: wave(5, 0.2, 2, CLAW_ANGLE), y: wave(3, 0.1, 2) } }, loop),
  stroll: withBones(stroll, { steel: { r: wave(3, 0.2, 2, CLAW_ANGLE) } }, loop),
  // prettier-ignore
  atk: withBones(atk, { steel: { r: [[0, CLAW_ANGLE], [0.6, CLAW_ANGLE - 14], [0.85, CLAW_ANGLE + 18], [1, CLAW_ANGLE]] } }, once),
  hit: once(0.6, READY, punch),
  ...Object.fromEntries(
    Object.entries(gunClips).map(([name, c]) => [name, { ...c, slots: { ...c.slots, ...withoutClaw } }]),
  ),
};

/** The hero spins the blade once. */
// prettier-ignore
const twirl: BoneTracks = {
  ...breathing,
  hips: { y: [[0, 0], [0.3, -5], [0.42, 3], [0.55, 0]] },
  torso: { r: [[0, 0], [0.28, -8], [0.44, 9], [0.62, 0]] },
  head: { r: [[0, 0], [0.28, 6], [0.46, -5], [0.7, 0]] },
  armNear: { r: [[0, 0], [0.2, -70, EASE_OUT], [0.42, -94], [0.56, 0]] },
  foreNear: { r: [[0, 0], [0.2, 24], [0.42, 30], [0.56, 0]] },
  weapon: { r: [[0, 0], [0.16, -30, EASE_IN], [0.46, 360, STEPPED], [0.461, 0, STEPPED]] },
  armFar: { r: [[0, 0], [0.3, -96], [0.5, -90], [0.64, 0]] },
  foreFar: { r: [[0, 0], [0.3, -50], [0.5, -60], [0.64, 0]] },
  pack: { r: wave(10, 0.5, 2) },
};

/** The pose of a weightless astronaut. */
// prettier-ignore
const weightless: Stance = {
  armNear: -34, foreNear: -24, weapon: 62, armFar: -60, foreFar: -30, thighFar: -24, shinFar: 34, thighNear: 4, shinNear: 26,
};
const drift: BoneTracks = {
  hips: { y: wave(7, 0.25, 1, 22), x: wave(5, 0.5) },
  torso: { r: wave(7, 0.1) },
  head: { r: wave(5, 0.3) },
  armNear: { r: wave(16, 0.4) },
  foreNear: { r: wave(12, 0.55) },
  weapon: { r: wave(16, 0.6) },
  armFar: { r: wave(18, 0.7) },
  foreFar: { r: wave(14, 0.85) },
  thighFar: { r: wave(10, 0.35) },
  shinFar: { r: wave(12, 0.5) },
  thighNear: { r: wave(10, 0.75) },
  shinNear: { r: wave(12, 0.9) },
  shadow: { sx: wave(0.05, 0.75, 1, 0.78), sy: wave(0.05, 0.75, 1, 0.78) },
};

/** Special clips for two skins, played only on UI screens. */
export const showcaseClips: Record<number, ClipData> = {
  1007: loop(3, READY, twirl, blink(3, 0.72)),
  1010: loop(4, weightless, drift, blink(4, 0.3, 0.8)),
};
