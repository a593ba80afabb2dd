/** Skeletons of the machine pets: a patrol robot and a lantern dragon. */
import { EASE_IN, EASE_OUT, LINEAR, STEPPED } from '../../rig/keyframes';
import { floorShadow, limb, loop, once, shape, wave, type Keyframe, type BoneTracks } from '../../rig';
import { shadedEllipse, line, ellipse, path, rect } from '../../shapes';
import { cross } from '../clothes';
import type { PuppetPiece } from '../puppet';
import { eye, petSkeleton } from './body';

/** The property manager's patrol robot. It has a propeller and always hovers. */
export const robotBody = (): string =>
  shadedEllipse(0, 0, 36, 33, '#eef2f8') +
  path('M-34 8Q0 30 34 8Q30 33 0 33T-34 8Z', '#4fb0f0') +
  path('M-33 -8q0 -16 26 -16t26 16q0 14 -26 14t-26 -14z', '#26304e') +
  rect(-24, -15, 9, 14, '#7ff0ff', 4.5) +
  rect(-2, -15, 9, 14, '#7ff0ff', 4.5) +
  line('M-24 -20q12 -5 26 -2', '#ffffff', 3, 'opacity=".45"') +
  cross(18, 19, '#ffffff', 6) +
  ellipse(28, -14, 4, 4, '#ff9a3c');
/**
 * The propeller seen from the side: a flat, translucent disc with a dark hub. It is centred on the
 * origin, so scaling x narrows it evenly on both sides.
 */
const blade = shape(
  [-34, -5, 68, 10],
  () => ellipse(0, 0, 33, 4, '#8fa0bc', 'opacity=".75"') + ellipse(0, 0, 7, 4, '#46506a'),
);
/**
 * Imitates turning by squeezing the blade's width: nine keys alternate between 1 and 0.15, which
 * makes four squeezes per clip. The first and last keys are both 1, so the loop has no jump. Times
 * are fractions of the clip, so the speed follows its length: one squeeze takes 0.4 in `idle` (1.6
 * long) and 0.2 in `move` (0.8 long).
 */
const spin: Keyframe[] = [0, 1, 2, 3, 4, 5, 6, 7, 8].map((i) => [i / 8, i % 2 ? 0.15 : 1, LINEAR]);
/**
 * The origin is at the body in the air, not on the floor, so the shadow sits at -58. It is not a
 * child of `body` and therefore stays put while the robot bobs. The beam comes before the shell,
 * which hides the beam's upper end. Its resting alpha is tiny but not 0, because the clips
 * multiply it and could never make 0 visible. In `search` the body stays down at -16 from 0.36 to
 * 0.62, and every track returns to its starting value, so the clip can lead back to `idle`.
 */
export const robot = petSkeleton(
  1,
  80,
  90,
  [
    { name: 'shade', at: [0, -58], shape: floorShadow(24) },
    { name: 'body' },
    {
      name: 'beam',
      parent: 'body',
      at: [-14, -22],
      alpha: 0.001,
      shape: shape(
        [-34, -2, 68, 66],
        () =>
          path('M-6 0H6L32 62H-32Z', '#9ff4ff', 'opacity=".55"') +
          path('M-3 0H3L16 62H-16Z', '#ffffff', 'opacity=".5"'),
        1,
      ),
    },
    { name: 'handFar', parent: 'body', at: [-24, -16], shape: limb(14, 5.5, 6, ['#c5cede', '#7f8ba6']) },
    { name: 'shell', parent: 'body', shape: shape([-38, -36, 76, 72], robotBody) },
    { name: 'handNear', parent: 'body', at: [14, -18], shape: limb(15, 6, 6.5, ['#dfe6f2', '#8f9bb6']) },
    { name: 'mast', parent: 'body', at: [0, 33], shape: shape([-4, -12, 8, 14], rect(-3, -11, 6, 12, '#46506a', 2)) },
    { name: 'blade', parent: 'mast', at: [0, 11], shape: blade },
  ],
  {
    idle: loop(
      1.6,
      {},
      {
        body: { y: wave(4), r: wave(2, 0.5) },
        blade: { sx: spin },
        handFar: { r: wave(10, 0.4) },
        handNear: { r: wave(10, 0.6) },
        shade: { sx: wave(0.06, 0.75, 1, 0.94) },
      },
    ),
    move: loop(0.8, { body: 14, handFar: 34, handNear: 40 }, { body: { y: wave(3) }, blade: { sx: spin } }),
    // The robot leans over a container, shines its lamp into it, and reaches in with both hands.
    search: once(
      1,
      {},
      {
        body: {
          y: [
            [0, 0],
            [0.2, 8],
            [0.36, -16, STEPPED],
            [0.62, -16],
            [0.84, 6],
            [1, 0],
          ],
          r: [
            [0, 0],
            [0.2, -8],
            [0.36, 20],
            [0.62, 20],
            [1, 0],
          ],
        },
        handFar: {
          r: [
            [0, 0],
            [0.3, -60],
            [0.5, 24, EASE_OUT],
            [0.7, -30],
            [1, 0],
          ],
        },
        handNear: {
          r: [
            [0, 0],
            [0.3, 50],
            [0.5, -24, EASE_OUT],
            [0.7, 20],
            [1, 0],
          ],
        },
        blade: { sx: spin },
      },
    ),
  },
);
// The lamp's beam is visible only during a search. Clips multiply the slot's alpha of 0.001, so a factor of 900 makes
// the beam almost opaque.
for (const [name, clip] of Object.entries(robot.clips)) {
  // Runs over every clip, because those without a beam track would not keep the beam dark by
  // themselves: `idle` and `move` get a single key of 0. In `search` the light rises from 0.25, is
  // full (0.001 × 900 = 0.9) from 0.36 to 0.62, just while the body is down, and is gone at 0.75.
  // The assignment replaces the whole `slots` object, so other slot tracks for the robot have to
  // be added here.
  clip.slots = {
    beam: {
      alpha:
        name === 'search'
          ? [
              [0, 0],
              [0.25, 0],
              [0.36, 900],
              [0.62, 900],
              [0.75, 0],
            ]
          : [[0, 0]],
    },
  };
}

/** A lantern dragon with steel ribs. Each segment follows the previous one with a delay. */
export const dragonHead = (): string =>
  line('M10 -16Q28 -34 40 -30M2 -20Q14 -40 26 -42', '#ffc93a', 6) +
  shadedEllipse(4, -2, 27, 22, '#e6392e') +
  shadedEllipse(-20, 5, 17, 12, '#f05a3e') +
  ellipse(-30, 1, 2.4, 3, '#7a1a1e') +
  path('M-36 10Q-18 20 6 12Q0 22 -16 20Q-32 19 -36 10Z', '#7a1a1e') +
  path('M-32 11l3 6l4 -4zM-22 14l3 6l4 -5z', '#ffffff') +
  ellipse(-4, -10, 9, 10, '#ffffff') +
  eye(-6, -9, 5.4) +
  line('M-14 -20q8 -6 18 0', '#ffc93a', 4.4) +
  path('M18 -18Q36 -12 34 4Q30 20 14 18Q26 4 18 -18Z', '#ffc93a') +
  line('M-34 4Q-50 6 -54 -8', '#ffc93a', 3);
/**
 * One body segment of radius r. The box leaves room for the crest, which keeps its size for every
 * r: with r = 20 the box starts at y = -28 and the crest's tip is at -27. The two ribs scale with
 * r, so they keep their place on small segments.
 */
const ring = (r: number): PuppetPiece['shape'] =>
  shape(
    [-r - 3, -r - 8, 2 * r + 6, 2 * r + 14],
    () =>
      path(`M-6 ${-r + 2}l7 -9l7 9z`, '#ffc93a') +
      shadedEllipse(0, 0, r, r, '#e6392e') +
      line(`M${-r * 0.3} ${-r * 0.9}Q${r * 0.5} 0 ${-r * 0.3} ${r * 0.9}`, '#b9c2d2', 4) +
      line(`M${-r * 0.62} ${-r * 0.7}Q${r * 0.1} 0 ${-r * 0.62} ${r * 0.7}`, '#ffc93a', 3),
  );
/**
 * Radii from the neck to the tail. The index gives the bone names `ring0` to `ring4`, and the tail
 * hangs on `ring4` by name, so a longer or shorter list also needs a new parent for the tail.
 * Segments are 23 apart, and even the last two overlap (14 + 11 = 25), so no gap shows at rest.
 */
const SEGMENTS = [20, 19, 17, 14, 11];
/**
 * Makes the body wave. Each ring swings 0.09 of a loop apart from its neighbour and wider than the
 * one before: `ripple(9)` gives 4.5 for `ring0` and about 11 for `ring4`. The rings are all
 * children of `body`, not of each other, so these swings don't add up along the dragon.
 */
const ripple = (size: number): BoneTracks =>
  Object.fromEntries(SEGMENTS.map((_, i) => [`ring${i}`, { y: wave(size * (0.5 + i * 0.18), 0.25 + i * 0.09) }]));
/**
 * The rings are reversed so that the smallest comes first and each one is covered by its neighbour
 * nearer the head; the head itself is last. The list order sets only the layers, so the tail may
 * precede its parent `ring4`. `attack1` pulls the rings together (`ring4` moves 36 towards the
 * head, from 116 to 80) and ends in the air at y = 190. `attack2` starts at 200 and ends at rest,
 * so the two belong together in this order. The casts are needed because TypeScript would infer
 * the computed keys as number arrays, not as tuples.
 */
export const dragon = petSkeleton(
  2,
  150,
  80,
  [
    { name: 'shade', at: [20, -58], shape: floorShadow(44) },
    { name: 'body', at: [-22, 0] },
    {
      name: 'tail',
      parent: 'ring4',
      at: [12, 2],
      shape: shape([-6, -20, 40, 34], () => path('M-4 0Q10 -20 30 -16Q20 -8 32 -2Q18 0 26 12Q8 12 -4 0Z', '#ffc93a')),
    },
    ...SEGMENTS.map((r, i): PuppetPiece => ({
      name: `ring${i}`,
      parent: 'body',
      at: [24 + i * 23, -2],
      shape: ring(r),
    })).reverse(),
    { name: 'head', parent: 'body', at: [0, 6], shape: shape([-60, -48, 106, 76], dragonHead) },
  ],
  {
    idle: loop(
      2,
      {},
      {
        ...ripple(9),
        head: { y: wave(5, 0.12), r: wave(4, 0.3) },
        tail: { r: wave(18, 0.8) },
        shade: { sx: wave(0.05, 0.7, 1, 0.95) },
      },
    ),
    move: loop(0.9, {}, { ...ripple(15), head: { y: wave(8, 0.14), r: wave(8, 0.36) }, tail: { r: wave(30, 0.8) } }),
    // The dragon coils and leaps up. In the second clip, it lands on its target.
    attack1: once(
      0.5,
      {},
      {
        body: {
          y: [
            [0, 0],
            [0.45, -22, EASE_IN],
            [1, 190],
          ],
          x: [
            [0, 0],
            [0.45, 16, EASE_IN],
            [1, -50],
          ],
          r: [
            [0, 0],
            [0.45, 16],
            [0.7, -46],
            [1, -60],
          ],
        },
        ...Object.fromEntries(
          SEGMENTS.map((_, i) => [
            `ring${i}`,
            {
              x: [
                [0, 0],
                [0.45, -i * 9],
                [1, i * 4],
              ],
              y: [
                [0, 0],
                [0.45, i % 2 ? 14 : -10],
                [1, 0],
              ],
            } as BoneTracks[string],
          ]),
        ),
        head: {
          r: [
            [0, 0],
            [0.45, 18],
            [1, -10],
          ],
        },
        shade: {
          sx: [
            [0, 1],
            [0.45, 1.1],
            [1, 0.4],
          ],
        },
      },
    ),
    attack2: once(
      0.6,
      {},
      {
        body: {
          y: [
            [0, 200, EASE_IN],
            [0.3, -34, EASE_OUT],
            [0.5, 6],
            [0.72, -8],
            [1, 0],
          ],
          r: [
            [0, 70, EASE_IN],
            [0.3, 24, EASE_OUT],
            [0.6, -6],
            [1, 0],
          ],
          x: [
            [0, 20, EASE_IN],
            [0.3, -6],
            [1, 0],
          ],
        },
        ...Object.fromEntries(
          SEGMENTS.map((_, i) => [
            `ring${i}`,
            {
              y: [
                [0, 0, EASE_IN],
                [0.3, 22 + i * 5, EASE_OUT],
                [0.46, -10],
                [1, 0],
              ],
            } as BoneTracks[string],
          ]),
        ),
        head: {
          r: [
            [0, 0],
            [0.3, -14, EASE_OUT],
            [0.5, 12],
            [1, 0],
          ],
          sy: [
            [0, 1],
            [0.3, 0.8, EASE_OUT],
            [0.5, 1.08],
            [1, 1],
          ],
        },
        shade: {
          sx: [
            [0, 0.3, EASE_IN],
            [0.3, 1.25],
            [1, 1],
          ],
        },
      },
    ),
  },
);
