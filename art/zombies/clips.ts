/** Creates a zombie's animation clips from its stance, movements and slots. */
import { EASE_OUT } from '../rig/keyframes';
import type { ClipData } from '../../src/engine/skeleton/data';
import { loop, once, type Keyframe, type BoneTracks, type Stance } from '../rig';
import {
  keyframes,
  bite,
  burst,
  fall,
  flick,
  heave,
  idle,
  limping,
  lob,
  shamble,
  shout,
  sink,
  slam,
  sprint,
  sweep,
  threat,
  whirl,
} from './moves';

/** The zombie leans forwards with outstretched arms. */
const REACH: Stance = {
  torso: 9,
  head: -7,
  armNear: -78,
  foreNear: -14,
  armFar: -92,
  foreFar: -8,
  thighNear: 7,
  shinNear: 3,
  thighFar: -8,
  shinFar: 10,
};
/** The zombie stoops, with its knuckles near the ground. */
const HULK: Stance = {
  ...REACH,
  torso: 14,
  head: -12,
  armNear: -16,
  foreNear: -34,
  armFar: -34,
  foreFar: -38,
};
/** One hand holds an object in front of the body. */
const CARRY: Stance = { ...REACH, armNear: -38, foreNear: -58, armFar: -70, foreFar: -16 };

/** The zombie bends over a phone that it holds in both hands. */
const BOWED: Stance = {
  ...REACH,
  torso: 22,
  head: 20,
  armNear: -40,
  foreNear: -84,
  armFar: -52,
  foreFar: -72,
};
/** The zombie holds a shield. */
const GUARD: Stance = { ...REACH, torso: 6, armNear: -44, foreNear: -50, armFar: -30, foreFar: -70 };

const STANCES = { reach: REACH, hulk: HULK, carry: CARRY, bowed: BOWED, guard: GUARD };
export type StanceName = keyof typeof STANCES;

/** Direction of the held object when the zombie isn't attacking, in degrees: 0 up, 90 forwards, 180 down. */
const HELD_ANGLE: Record<StanceName, number> = { reach: 0, hulk: 118, carry: 64, bowed: -16, guard: 4 };

const smooth = (t: number): number => t * t * (3 - 2 * t);
function valueAt(keyframes: Keyframe[] = [], t: number): number {
  const next = keyframes.findIndex(([at]) => at > t);
  if (next < 0) return keyframes.at(-1)?.[1] ?? 0;
  if (next === 0) return keyframes[0][1];
  const [[t0, v0], [t1, v1]] = [keyframes[next - 1], keyframes[next]];
  return v0 + (v1 - v0) * smooth((t - t0) / (t1 - t0));
}

/** Returns the rotations that keep the weapon's bone pointing in the direction `aim` while the arm moves. */
function pointing(stance: Stance, moves: BoneTracks, aim: Keyframe[]): Keyframe[] {
  const arm = ['hips', 'torso', 'armNear', 'foreNear'];
  const turned = (t: number): number => arm.reduce((sum, b) => sum + (stance[b] ?? 0) + valueAt(moves[b]?.r, t), 0);
  return aim.map(([t, angle, ease]) => [t, angle - 90 - turned(t), ease]);
}

export interface ClipOptions {
  stance: StanceName;
  slots: ReadonlySet<string>;
  /** Duration of two steps in seconds. */
  stepTime: number;
  /** Duration of the `atk` clip in seconds. */
  biteTime: number;
  /** Whether the zombie is a boss. Bosses breathe and fall more slowly. */
  isBig?: boolean;
  /** Scale of the explosion. At 1, its radius is 60 world pixels. */
  blastScale: number;
}

type Slots = NonNullable<ClipData['slots']>;
/** Direction of the weapon during an attack, in degrees. `attackClip` adds the first and the last keyframe. */
type Aim = Keyframe[];

export const CLIPS = {
  idle: (options: ClipOptions) =>
    loop(options.isBig ? 3 : 2.4, STANCES[options.stance], { ...idle, ...atRest(options, idle) }),
  move: (options: ClipOptions) =>
    loop(options.stepTime, STANCES[options.stance], { ...shamble, ...atRest(options, shamble) }),
  move2: (options: ClipOptions) =>
    loop(options.stepTime * 1.15, STANCES[options.stance], { ...limping, ...atRest(options, limping) }),
  /** A boss waiting for its next attack. */
  threat: (options: ClipOptions) => loop(1.9, STANCES[options.stance], { ...threat, ...atRest(options, threat) }),
  run,
  atk: (options: ClipOptions) =>
    attackClip(options, options.biteTime, bite, [0.56, 0.86], keyframes('0.5:-40 0.66:-55:in 0.8:98:out 0.88:110')),
  hit: (options: ClipOptions) =>
    attackClip(options, 1.25, slam, [0.5, 0.9], keyframes('0.34:60 0.6:-35 0.7:-50:in 0.8:104:out 0.92:104')),
  throw: (options: ClipOptions) => attackClip(options, 1, lob, [0.5, 0.8], keyframes('0.45:-30 0.65:80'), 0.65),
  throw2: (options: ClipOptions) =>
    attackClip(options, 0.8, flick, [0.55, 0.75], keyframes('0.38:40 0.48:44:in 0.6:92:out 0.7:70'), 0.6),
  throw3: (options: ClipOptions) =>
    attackClip(options, 0.95, sweep, [0.5, 0.75], keyframes('0.42:-20 0.5:-24:in 0.62:100:out 0.74:90'), 0.6),
  /** Throws several bombs at once. */
  shutAll: (options: ClipOptions) =>
    attackClip(options, 1.15, heave, [0.5, 0.8], keyframes('0.4:100 0.62:10:out 0.8:16'), 0.6),
  /** Summons other zombies. */
  cell: (options: ClipOptions) =>
    attackClip(options, 1.4, shout, [0.36, 0.82], keyframes('0.26:60 0.42:-10:out 0.6:20 0.8:-10')),
  yell: (options: ClipOptions) => attackClip(options, 1, shout, [0.36, 0.82], keyframes('0.26:60 0.42:0:out 0.8:10')),
  boom: explode,
  die: (options: ClipOptions) => dying(options, fall),
  die2: (options: ClipOptions) => dying(options, sink),
  die3: (options: ClipOptions) => dying(options, whirl),
} satisfies Record<string, (options: ClipOptions) => ClipData>;
export type ClipName = keyof typeof CLIPS;

const atRest = (options: ClipOptions, moves: BoneTracks): BoneTracks => ({
  weapon: {
    r: pointing(STANCES[options.stance], moves, [
      [0, HELD_ANGLE[options.stance]],
      [0.5, HELD_ANGLE[options.stance]],
    ]),
  },
});

/** Zombies with a phone keep looking at it while they run. */
function run(options: ClipOptions): ClipData {
  if (options.stance !== 'bowed') return loop(0.5, {}, sprint);
  const { armNear: _n, foreNear: _m, armFar: _f, foreFar: _g, ...legs } = sprint;
  return loop(0.5, { ...STANCES.bowed, torso: 10, thighNear: 0, thighFar: 0 }, { ...legs, ...atRest(options, legs) });
}

/**
 * An attack. The mouth is open from `open` to `shut`, and the thrown object leaves the hand at `release`. These times
 * are fractions of the clip.
 */
function attackClip(
  options: ClipOptions,
  seconds: number,
  moves: BoneTracks,
  [open, shut]: [number, number],
  aim: Aim,
  release?: number,
): ClipData {
  const stance = STANCES[options.stance];
  const slots: Slots = {};
  if (options.slots.has('mouth')) {
    slots.mouth = {
      attachment: [
        [0, 'mouth'],
        [open * seconds, 'wide'],
        [shut * seconds, 'mouth'],
      ],
    };
  }
  if (release && options.slots.has('ammo'))
    slots.ammo = {
      attachment: [
        [0, 'ammo'],
        [release * seconds, null],
      ],
    };
  const rest = HELD_ANGLE[options.stance];
  const weapon = pointing(stance, moves, [[0, rest], ...aim, [1, rest]]);
  return once(seconds, stance, { ...moves, weapon: { r: weapon } }, slots);
}

const fade = (options: ClipOptions, from: number, to: number): Slots =>
  Object.fromEntries(
    [...options.slots]
      .filter((s) => s !== 'blast')
      .map((s) => [
        s,
        {
          alpha: [
            [0, 1],
            [from, 1],
            [to, 0],
          ],
        },
      ]),
  );

/** Moves the arms into the `REACH` stance while the zombie falls, because the falls are animated for that stance. */
const lowerArms = (stance: Stance, moves: BoneTracks): BoneTracks =>
  Object.fromEntries(
    ['armNear', 'foreNear', 'armFar', 'foreFar'].map((bone) => {
      const off = (REACH[bone] ?? 0) - (stance[bone] ?? 0);
      const r = (moves[bone]?.r ?? keyframes('0:0 0.5:0 1:0')).map(([t, v, e]): Keyframe => [
        t,
        v + off * Math.min(1, t * 2),
        e,
      ]);
      return [bone, { r }];
    }),
  );

function dying(options: ClipOptions, moves: BoneTracks): ClipData {
  const seconds = options.isBig ? 1.3 : 0.95;
  const slots = fade(options, seconds * 0.76, seconds);
  if (slots.mouth) slots.mouth.attachment = [[0, 'wide']];
  const weapon = pointing(STANCES[options.stance], {}, [[0, HELD_ANGLE[options.stance]]]);
  return once(
    seconds,
    STANCES[options.stance],
    { ...moves, ...lowerArms(STANCES[options.stance], moves), weapon: { r: weapon } },
    slots,
  );
}

/** The zombie swells and explodes. The explosion is part of the clip, because the game doesn't draw one. */
function explode(options: ClipOptions): ClipData {
  const seconds = 1.15;
  const slots = fade(options, seconds * 0.8, seconds * 0.84);
  if (slots.mouth) slots.mouth.attachment = [[seconds * 0.3, 'wide']];
  slots.blast = {
    attachment: [[seconds * 0.79, 'blast']],
    alpha: [
      [0, 1],
      [seconds * 0.88, 1],
      [seconds, 0],
    ],
  };
  const grow: Keyframe[] = [
    [0, 0.3],
    [0.78, 0.3, EASE_OUT],
    [0.9, options.blastScale],
    [1, options.blastScale * 1.06],
  ];
  return once(seconds, STANCES[options.stance], { ...burst, blast: { sx: grow, sy: grow } }, slots);
}
