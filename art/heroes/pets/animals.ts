/** Skeletons of the animal pets: dog, hedgehog and pigeon. */
import { EASE_IN, LINEAR, STEPPED } from '../../rig/keyframes';
import { floorShadow, limb, loop, once, shape, wave, type Keyframe } from '../../rig';
import { shadedEllipse, darken, line, lighten, ellipse, path } from '../../shapes';
import { eye, petSkeleton } from './body';

/** Yellow street dog in a harness */
const FUR = '#e9a94a';
/**
 * Returns a plain string instead of a shape, because the head bone here and the portrait in
 * `petHeads` both use it. The order matters: the first ear lies behind the skull, the other two
 * ear paths lie in front of it. The snout and nose are at negative x, since pets face left.
 */
export const dogHead = (): string =>
  path('M2 -38Q14 -58 24 -46Q24 -34 16 -26Z', darken(FUR, 0.12)) +
  shadedEllipse(0, -14, 27, 25, FUR) +
  shadedEllipse(-20, -6, 17, 12, lighten(FUR, 0.45)) +
  ellipse(-34, -10, 5.6, 4.6, '#33262b') +
  line('M-30 -1Q-22 6 -10 0', '#7a4a2c', 3) +
  path('M-22 3q5 12 10 0z', '#ff7a8c') +
  eye(-12, -20, 4.6) +
  line('M-17 -30q5 -3 10 -1', '#a86e28', 3.6) +
  path('M-8 -34Q-16 -58 -24 -50Q-26 -38 -18 -30Z', FUR) +
  path('M8 -34Q20 -60 31 -46Q30 -30 20 -22Z', darken(FUR, 0.22)) +
  ellipse(6, -6, 6, 4, '#ff7a5c', 'opacity=".25"');
/**
 * One leg serves all four. `hindNear` owns the shape and the other legs refer to it with `copyOf`,
 * so a change here changes every leg.
 */
const paw = limb(21, 8, 6.5, [FUR, darken(FUR, 0.22)]);
/**
 * Keys are pairs of time and value, with time as a fraction of the clip. There is no key at 1,
 * because the loop leads from 30 back to -34 by itself.
 */
const trot: Keyframe[] = [
  [0, -34],
  [0.5, 30],
];
/**
 * Moves a track in time so that one swing can drive all legs. It neither wraps nor sorts: `trot`
 * moved by 0.58 has keys at 0.58 and 1.08, so the result is meant for `loop` and not for a clip
 * that plays once. It copies only time and value, which is enough for `trot` because its keys have
 * no easing.
 */
const shifted = (keyframes: Keyframe[], by: number): Keyframe[] => keyframes.map(([t, v]) => [t + by, v]);
/**
 * The list runs from back to front: the far legs come before the trunk, the near legs and the head
 * after it. A `copyOf` may therefore name a piece further down, as the far legs do with
 * `hindNear`. In `move`, `foreNear` and `hindFar` start at 0 and 0.08, `foreFar` and `hindNear` at
 * 0.5 and 0.58, so diagonal legs swing together and the two pairs are half a loop apart. Scale
 * tracks such as the trunk's `sy` pass 1 as the last argument of `wave`, so that they swing around
 * full size and not around zero.
 */
export const dog = petSkeleton(
  3,
  110,
  100,
  [
    { name: 'shade', shape: floorShadow(44) },
    { name: 'body', at: [0, 36] },
    {
      name: 'tail',
      parent: 'body',
      at: [36, 10],
      shape: shape(
        [-8, -40, 36, 48],
        () => line('M0 2Q20 0 20 -16Q18 -32 6 -28', FUR, 12) + line('M19 -18Q17 -30 8 -28', lighten(FUR, 0.5), 8),
      ),
    },
    { name: 'hindFar', parent: 'body', at: [24, -10], copyOf: 'hindNear' },
    { name: 'foreFar', parent: 'body', at: [-26, -10], copyOf: 'hindNear' },
    {
      name: 'trunk',
      parent: 'body',
      shape: shape(
        [-46, -28, 92, 54],
        () =>
          shadedEllipse(0, 0, 43, 23, FUR) +
          ellipse(-8, 14, 30, 7, lighten(FUR, 0.5), 'opacity=".7"') +
          path('M-12 -24Q2 -27 16 -23L18 21Q2 25 -14 22Z', '#3f6fb4') +
          line('M-12 -22L-13 21M17 -21L18 20', '#ffd24a', 3),
      ),
    },
    { name: 'hindNear', parent: 'body', at: [32, -12], shape: paw },
    { name: 'foreNear', parent: 'body', at: [-18, -12], copyOf: 'hindNear', isNear: true },
    { name: 'head', parent: 'body', at: [-36, 20], shape: shape([-44, -64, 82, 78], dogHead) },
    { name: 'pao', parent: 'body', at: [2, 31] },
  ],
  {
    idle: loop(
      1.8,
      {},
      {
        body: { y: wave(1, 0.25) },
        trunk: { sy: wave(0.02, 0.25, 1, 1) },
        head: { r: wave(3, 0.4), y: wave(1.5, 0.35) },
        tail: { r: wave(16, 0.1, 4, -4) },
        pao: { y: wave(0.8, 0.3) },
      },
    ),
    move: loop(
      0.42,
      {},
      {
        body: { y: wave(4, 0.2, 2), r: wave(3, 0.1) },
        foreNear: { r: trot },
        hindFar: { r: shifted(trot, 0.08) },
        foreFar: { r: shifted(trot, 0.5) },
        hindNear: { r: shifted(trot, 0.58) },
        head: { r: wave(4, 0.3, 2, 4) },
        tail: { r: wave(12, 0.3, 2, 14) },
      },
    ),
  },
);

const QUILL = '#7a5440';
/**
 * The spikes are drawn first, so the ball covers their roots. The eight light tufts on top have
 * fixed positions that don't grow with r. They suit the radius of 37 that both callers pass, and a
 * much smaller ball would leave some of them outside.
 */
export const quills = (r: number): string =>
  Array.from({ length: 17 }, (_, i) => {
    // The fan goes from -205 to 27 degrees (16 steps of 14.5). With y pointing down, that leads
    // from the lower left over the top to the lower right and leaves a gap of 128 degrees at the
    // bottom, where the feet are.
    const a = -205 + i * 14.5;
    // A spike is drawn pointing up, which is -90 degrees, so adding 90 makes it point along a. For
    // r = 37 its base is 31 from the centre, 6 inside the ball, and its tip is at 48, which still
    // fits the box of 54 around the `ball` bone.
    return `<path transform="rotate(${a + 90}) translate(0 ${-r + 6})" d="M-7 0L0 -17L7 0Z" fill="${i % 2 ? QUILL : lighten(QUILL, 0.22)}"/>`;
  }).join('') +
  shadedEllipse(0, 0, r, r, QUILL) +
  [
    [-8, -22],
    [10, -26],
    [24, -10],
    [2, -8],
    [18, 6],
    [-6, 10],
    [28, 12],
    [-20, -6],
  ]
    .map(([x, y]) => path(`M${x - 4} ${y + 5}L${x + 3} ${y - 6}L${x + 6} ${y + 5}Z`, lighten(QUILL, 0.35)))
    .join('');
/**
 * Drawn around its own origin, separately from the ball, so that the attack can shrink and hide
 * the face while the ball rolls. The portrait has to put the two together again.
 */
export const hedgehogFace = (): string =>
  shadedEllipse(0, 0, 23, 20, '#f6dfba') +
  path('M-16 -4L-36 6Q-30 14 -12 12Z', '#f6dfba') +
  ellipse(-35, 5, 5, 4.6, '#33262b') +
  eye(-9, -4, 4.6) +
  line('M-22 13q8 4 14 -1', '#a8744c', 2.6) +
  line('M-16 -14l11 4', '#5c3a28', 4) +
  ellipse(2, 5, 5.5, 3.6, '#ff7a5c', 'opacity=".35"') +
  shadedEllipse(10, -17, 7, 7, '#e0b98c');
/**
 * Shared by all four feet: `footNear` owns it and the others copy it.
 */
const foot = shape([-9, -4, 18, 12], () => ellipse(0, 2, 8, 5, '#d9a878'));
/**
 * The ball and the face are separate children of `body`, so each can be animated alone. In `move`,
 * `footNear` and `backFar` step together, and the other two are half a loop later. Each foot's
 * lift is a quarter loop away from its forward swing, which makes it circle instead of sliding
 * along a line. In `atk` the ball turns from 14 to -720 degrees, a little over two turns, while
 * the face shrinks and the feet are drawn up by 20. The clip ends swollen at 1.24 and does not
 * return to the rest pose.
 */
export const hedgehog = petSkeleton(
  4,
  90,
  84,
  [
    { name: 'shade', shape: floorShadow(38) },
    { name: 'body', at: [0, 38] },
    { name: 'footFar', parent: 'body', at: [-18, -31], copyOf: 'footNear' },
    { name: 'backFar', parent: 'body', at: [12, -31], copyOf: 'footNear' },
    { name: 'ball', parent: 'body', at: [5, 3], shape: shape([-54, -54, 108, 108], () => quills(37)) },
    { name: 'face', parent: 'body', at: [-27, -10], shape: shape([-42, -26, 66, 48], hedgehogFace) },
    { name: 'footNear', parent: 'body', at: [-10, -33], shape: foot },
    { name: 'backNear', parent: 'body', at: [20, -33], copyOf: 'footNear', isNear: true },
    { name: 'pao', parent: 'body', at: [6, 44] },
  ],
  {
    idle: loop(
      2,
      {},
      {
        ball: { sy: wave(0.02, 0.25, 1, 1), sx: wave(0.012, 0.75, 1, 1) },
        face: { x: wave(1.4, 0.4), r: wave(4, 0.5, 2) },
      },
    ),
    move: loop(
      0.4,
      {},
      {
        body: { y: wave(3, 0.2, 2), r: wave(4, 0.1) },
        footNear: { x: wave(8, 0.75), y: wave(4, 0.5, 1, 4) },
        backFar: { x: wave(8, 0.75), y: wave(4, 0.5, 1, 4) },
        footFar: { x: wave(8, 0.25), y: wave(4, 0, 1, 4) },
        backNear: { x: wave(8, 0.25), y: wave(4, 0, 1, 4) },
      },
    ),
    // The hedgehog inhales, rolls up, and swells at the end.
    atk: once(
      0.7,
      {},
      {
        body: {
          y: [
            [0, 0],
            [0.3, -5],
            [0.55, 26, EASE_IN],
            [0.8, 0],
            [1, 4],
          ],
        },
        ball: {
          r: [
            [0, 0],
            [0.3, 14, EASE_IN],
            [1, -720, LINEAR],
          ],
          sx: [
            [0, 1],
            [0.3, 0.92],
            [0.8, 1],
            [0.94, 0.86],
            [1, 1.24],
          ],
          sy: [
            [0, 1],
            [0.3, 0.92],
            [0.8, 1],
            [0.94, 0.86],
            [1, 1.24],
          ],
        },
        face: {
          x: [
            [0, 0],
            [0.3, 10],
            [0.42, 26, STEPPED],
            [1, 26],
          ],
          sx: [
            [0, 1],
            [0.3, 0.9],
            [0.42, 0.05, STEPPED],
            [1, 0.05],
          ],
        },
        footNear: {
          y: [
            [0, 0],
            [0.4, 20],
            [1, 20],
          ],
        },
        footFar: {
          y: [
            [0, 0],
            [0.4, 20],
            [1, 20],
          ],
        },
        backNear: {
          y: [
            [0, 0],
            [0.4, 20],
            [1, 20],
          ],
        },
        backFar: {
          y: [
            [0, 0],
            [0.4, 20],
            [1, 20],
          ],
        },
      },
    ),
  },
);

/** Pigeon with a bag of sand */
const PLUME = '#9fb0c8';
/**
 * The orange disc has to come before `eye`, because it is the iris and the dark pupil lies on top
 * of it. The beak and the pale spot behind it are on the left, the direction in which pets face.
 */
export const pigeonHead = (): string =>
  shadedEllipse(0, -10, 19, 18, '#8194b4') +
  path('M-12 4Q0 -4 14 2Q16 14 4 16Q-12 16 -12 4Z', '#57b89a') +
  path('M-16 -12L-32 -5L-16 -2Z', '#f2a13c') +
  ellipse(-17, -12, 4, 3.4, '#f4f6fa') +
  ellipse(-6, -14, 6.4, 6.4, '#ffb13c') +
  eye(-7, -14, 4) +
  line('M2 -28q6 -8 2 -12', '#8194b4', 4);
/**
 * The wing's root is at the origin and its tips point up and back, so turning the bone flaps the
 * wing around the shoulder. `wingNear` owns the shape and `wingFar` copies it.
 */
const feathers = shape(
  [-10, -64, 62, 72],
  () =>
    path('M-8 0Q-6 -40 18 -62Q20 -50 26 -54Q28 -42 36 -44Q34 -32 44 -32Q34 -6 8 6Q-6 8 -8 0Z', PLUME) +
    path('M0 -2Q4 -28 18 -44Q24 -20 20 -2Z', lighten(PLUME, 0.4)) +
    line('M28 -34Q26 -18 14 -4M20 -46Q20 -24 10 -8', darken(PLUME, 0.25), 3),
);
/**
 * The body is 82 above the shadow, and both clips beat the wings, so the pigeon is always in
 * flight. The two wings share amplitude and phase, but the far one swings around an angle 8
 * degrees apart (-26 against -34), so it stays visible behind the near one. In `move`, a single
 * key holds a constant angle: the body tilts by 10 and the head by -8, which leaves the head
 * almost level. The sack swings around 20 there, so it trails behind, and around 0 when idle.
 */
export const pigeon = petSkeleton(
  5,
  100,
  130,
  [
    { name: 'shade', shape: floorShadow(28) },
    { name: 'body', at: [0, 82] },
    { name: 'wingFar', parent: 'body', at: [-4, 12], copyOf: 'wingNear' },
    {
      name: 'tail',
      parent: 'body',
      at: [28, -4],
      shape: shape([-6, -14, 40, 28], () => path('M-4 -8L32 -12L26 -2L33 4L25 8L28 13L-4 8Z', darken(PLUME, 0.15))),
    },
    {
      name: 'sack',
      parent: 'body',
      at: [0, -24],
      shape: shape(
        [-16, -6, 32, 32],
        () =>
          line('M-8 -4L0 4L8 -4', '#7a4a2c', 3) +
          shadedEllipse(0, 12, 13, 12, '#d9b46a') +
          line('M-6 3h12', '#8a5a2c', 4),
      ),
    },
    {
      name: 'trunk',
      parent: 'body',
      shape: shape(
        [-34, -28, 70, 54],
        () => shadedEllipse(0, 0, 31, 24, PLUME) + ellipse(-8, 10, 18, 9, lighten(PLUME, 0.5), 'opacity=".7"'),
      ),
    },
    { name: 'head', parent: 'body', at: [-22, 14], shape: shape([-34, -42, 56, 60], pigeonHead) },
    { name: 'wingNear', parent: 'body', at: [6, 10], shape: feathers },
    { name: 'pao', parent: 'body', at: [-2, -20] },
  ],
  {
    idle: loop(
      0.6,
      {},
      {
        body: { y: wave(5, 0.62) },
        wingNear: { r: wave(34, 0, 1, -34), sy: wave(0.12, 0.75, 1, 0.94) },
        wingFar: { r: wave(34, 0, 1, -26) },
        head: { x: wave(2.4, 0.3), y: wave(1, 0.8) },
        tail: { r: wave(7, 0.4) },
        sack: { r: wave(8, 0.8) },
      },
    ),
    move: loop(
      0.42,
      {},
      {
        body: { y: wave(6, 0.62), r: [[0, 10]] },
        wingNear: { r: wave(42, 0, 1, -40), sy: wave(0.14, 0.75, 1, 0.94) },
        wingFar: { r: wave(42, 0, 1, -32) },
        head: { x: wave(3.4, 0.3), r: [[0, -8]] },
        tail: { r: wave(9, 0.4) },
        sack: { r: wave(10, 0.8, 1, 20) },
      },
    ),
  },
);

// Only the ball is visible while the hedgehog is rolled up.
hedgehog.clips.atk.slots = Object.fromEntries(
  ['face', 'footNear', 'footFar', 'backNear', 'backFar'].map((part) => [part, { attachment: [[0.28, null]] }]),
);
