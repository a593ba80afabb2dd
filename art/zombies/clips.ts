/** The clips of a zombie: how it holds itself, what it does, what its mouth and hands show meanwhile. */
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
} from './moves';
import { threat, whirl } from './moves';

/** Arms before them, shoulders down. */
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
/** Knuckles near the ground. */
const HULK: Stance = {
  ...REACH,
  torso: 14,
  head: -12,
  armNear: -16,
  foreNear: -34,
  armFar: -34,
  foreFar: -38,
};
/** One hand carries something upright. */
const CARRY: Stance = { ...REACH, armNear: -38, foreNear: -58, armFar: -70, foreFar: -16 };

/** A screen in both hands is all there is. */
const BOWED: Stance = {
  ...REACH,
  torso: 22,
  head: 20,
  armNear: -40,
  foreNear: -84,
  armFar: -52,
  foreFar: -72,
};
/** Behind a shield. */
const GUARD: Stance = { ...REACH, torso: 6, armNear: -44, foreNear: -50, armFar: -30, foreFar: -70 };

const STANCES = { reach: REACH, hulk: HULK, carry: CARRY, bowed: BOWED, guard: GUARD };
export type PoseName = keyof typeof STANCES;

/** Where the thing in the near hand points at rest: 0 up, 90 forwards, 180 to the ground. */
const HELD_ANGLE: Record<PoseName, number> = { reach: 0, hulk: 118, carry: 64, bowed: -16, guard: 4 };

const smooth = (t: number): number => t * t * (3 - 2 * t);
function valueAt(keyframes: Keyframe[] = [], t: number): number {
  const next = keyframes.findIndex(([at]) => at > t);
  if (next < 0) return keyframes.at(-1)?.[1] ?? 0;
  if (next === 0) return keyframes[0][1];
  const [[t0, v0], [t1, v1]] = [keyframes[next - 1], keyframes[next]];
  return v0 + (v1 - v0) * smooth((t - t0) / (t1 - t0));
}

/** Turns of the weapon's bone that make it point as told while the arm goes its way. */
function pointing(stance: Stance, moves: BoneTracks, aim: Keyframe[]): Keyframe[] {
  const arm = ['hips', 'torso', 'armNear', 'foreNear'];
  const turned = (t: number): number => arm.reduce((sum, b) => sum + (stance[b] ?? 0) + valueAt(moves[b]?.r, t), 0);
  return aim.map(([t, angle, ease]) => [t, angle - 90 - turned(t), ease]);
}

export interface ClipOptions {
  pose: PoseName;
  /** Slots that the figure has. */
  slots: ReadonlySet<string>;
  /** Seconds of a step. */
  stepTime: number;
  /** Seconds of a strike. */
  biteTime: number;
  /** Heavy ones take longer over everything. */
  isHeavy?: boolean;
  /** Size of its blast; 1 reaches 60 px. */
  blastScale: number;
}

type Slots = NonNullable<ClipData['slots']>;
/** Where the weapon points during a clip; the first and the last keyframe are its place at rest. */
type Aim = Keyframe[];

/** Clips that a zombie can have, by the name under which the game asks for them. */
export const CLIPS = {
  idle: (a: ClipOptions) => loop(a.isHeavy ? 3 : 2.4, STANCES[a.pose], { ...idle, ...atRest(a, idle) }),
  move: (a: ClipOptions) => loop(a.stepTime, STANCES[a.pose], { ...shamble, ...atRest(a, shamble) }),
  move2: (a: ClipOptions) => loop(a.stepTime * 1.15, STANCES[a.pose], { ...limping, ...atRest(a, limping) }),
  /** Of a boss that waits for its next blow. */
  threat: (a: ClipOptions) => loop(1.9, STANCES[a.pose], { ...threat, ...atRest(a, threat) }),
  run,
  atk: (a: ClipOptions) =>
    attackClip(a, a.biteTime, bite, [0.56, 0.86], keyframes('0.5:-40 0.66:-55:2 0.8:98:3 0.88:110')),
  hit: (a: ClipOptions) =>
    attackClip(a, 1.25, slam, [0.5, 0.9], keyframes('0.34:60 0.6:-35 0.7:-50:2 0.8:104:3 0.92:104')),
  throw: (a: ClipOptions) => attackClip(a, 1, lob, [0.5, 0.8], keyframes('0.45:-30 0.65:80'), 0.65),
  throw2: (a: ClipOptions) =>
    attackClip(a, 0.8, flick, [0.55, 0.75], keyframes('0.38:40 0.48:44:2 0.6:92:3 0.7:70'), 0.6),
  throw3: (a: ClipOptions) =>
    attackClip(a, 0.95, sweep, [0.5, 0.75], keyframes('0.42:-20 0.5:-24:2 0.62:100:3 0.74:90'), 0.6),
  shutAll: (a: ClipOptions) => attackClip(a, 1.15, heave, [0.5, 0.8], keyframes('0.4:100 0.62:10:3 0.8:16'), 0.6),
  cell: (a: ClipOptions) => attackClip(a, 1.4, shout, [0.36, 0.82], keyframes('0.26:60 0.42:-10:3 0.6:20 0.8:-10')),
  yell: (a: ClipOptions) => attackClip(a, 1, shout, [0.36, 0.82], keyframes('0.26:60 0.42:0:3 0.8:10')),
  boom: explode,
  die: (a: ClipOptions) => vanish(a, fall),
  die2: (a: ClipOptions) => vanish(a, sink),
  die3: (a: ClipOptions) => vanish(a, whirl),
} satisfies Record<string, (a: ClipOptions) => ClipData>;
export type ClipName = keyof typeof CLIPS;

const atRest = (a: ClipOptions, moves: BoneTracks): BoneTracks => ({
  weapon: {
    r: pointing(STANCES[a.pose], moves, [
      [0, HELD_ANGLE[a.pose]],
      [0.5, HELD_ANGLE[a.pose]],
    ]),
  },
});

/** Somebody who reads while running keeps reading. */
function run(a: ClipOptions): ClipData {
  if (a.pose !== 'bowed') return loop(0.5, {}, sprint);
  const { armNear: _n, foreNear: _m, armFar: _f, foreFar: _g, ...legs } = sprint;
  return loop(0.5, { ...STANCES.bowed, torso: 10, thighNear: 0, thighFar: 0 }, { ...legs, ...atRest(a, legs) });
}

/** An attack: the mouth opens and shuts, and what is thrown leaves the hand at `release`. */
function attackClip(
  a: ClipOptions,
  seconds: number,
  moves: BoneTracks,
  [open, shut]: [number, number],
  aim: Aim,
  release?: number,
): ClipData {
  const stance = STANCES[a.pose];
  const slots: Slots = {};
  if (a.slots.has('mouth')) {
    slots.mouth = {
      attachment: [
        [0, 'mouth'],
        [open * seconds, 'wide'],
        [shut * seconds, 'mouth'],
      ],
    };
  }
  if (release && a.slots.has('ammo'))
    slots.ammo = {
      attachment: [
        [0, 'ammo'],
        [release * seconds, null],
      ],
    };
  const rest = HELD_ANGLE[a.pose];
  const weapon = pointing(stance, moves, [[0, rest], ...aim, [1, rest]]);
  return once(seconds, stance, { ...moves, weapon: { r: weapon } }, slots);
}

const fade = (a: ClipOptions, from: number, to: number): Slots =>
  Object.fromEntries(
    [...a.slots]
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

/** However somebody held the arms, they come down in the fall. */
const limp = (stance: Stance, moves: BoneTracks): BoneTracks =>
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

function vanish(a: ClipOptions, moves: BoneTracks): ClipData {
  const seconds = a.isHeavy ? 1.3 : 0.95;
  const slots = fade(a, seconds * 0.76, seconds);
  if (slots.mouth) slots.mouth.attachment = [[0, 'wide']];
  const weapon = pointing(STANCES[a.pose], {}, [[0, HELD_ANGLE[a.pose]]]);
  return once(seconds, STANCES[a.pose], { ...moves, ...limp(STANCES[a.pose], moves), weapon: { r: weapon } }, slots);
}

/** The game draws no blast for it, so it brings its own. */
function explode(a: ClipOptions): ClipData {
  const seconds = 1.15;
  const slots = fade(a, seconds * 0.8, seconds * 0.84);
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
    [0.9, a.blastScale],
    [1, a.blastScale * 1.06],
  ];
  return once(seconds, STANCES[a.pose], { ...burst, blast: { sx: grow, sy: grow } }, slots);
}
