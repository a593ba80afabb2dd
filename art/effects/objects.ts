/** Animated objects for UI screens: a pointing finger, a horn, and a crate on a parachute. */
import { EASE_IN, EASE_IN_OUT, LINEAR, STEPPED } from '../rig/keyframes';
import { emoji, gradient } from '../kit';
import { line, path } from '../shapes';
import { repeat, effect, effectWithClips, type Layer, type EffectSprite } from './effect';
import { emojiSprite, RAYS, STAR, TOUCH } from './sprites';

/** The tutorial's pointing finger. Its tip is at (0, 0), and the hand is to the right. */
export const guideFinger = effect('ui/guideFinger', 'async', 0.9, 130, [
  {
    sprite: TOUCH,
    tint: 0xffe27a,
    s: [
      [0, 0.2, STEPPED],
      [0.36, 0.2],
      [0.9, 1],
    ],
    a: [
      [0, 0, STEPPED],
      [0.36, 1, EASE_IN_OUT],
      [0.9, 0],
    ],
  },
  {
    sprite: emojiSprite('backhand-index-pointing-left', 124, 'ui'),
    pivot: [0.07, 0.66],
    angle: 8,
    x: [
      [0, 24, EASE_IN_OUT],
      [0.34, 0, EASE_IN_OUT],
      [0.46, 3, EASE_IN_OUT],
      [1, 24],
    ],
    s: [
      [0, 1, EASE_IN_OUT],
      [0.34, 0.93, EASE_IN_OUT],
      [0.5, 1],
    ],
  },
]);

/** A sound wave that moves to the left. */
const SOUND_WAVE: EffectSprite = {
  name: 'call',
  atlas: 'chests',
  w: 40,
  h: 120,
  // The curve bulges to the left, its middle at x = 0.25 * 32 - 0.5 * 12 + 0.25 * 32 = 10. The
  // dark stroke of 15 has to come first, so that the yellow one of 9 covers its middle and leaves
  // a rim of 3 on each side.
  svg: () => line('M32 8Q-12 60 32 112', '#c76a12', 15) + line('M32 8Q-12 60 32 112', '#ffd25e', 9),
};
/**
 * The layer that uses this has no offset, so the horn stays at the origin while it shakes. The
 * sound waves start at x = -104, about half of this width, so a change of size here calls for a
 * new start point there.
 */
const HORN: EffectSprite = {
  name: 'horn',
  atlas: 'chests',
  w: 210,
  h: 210,
  // The transforms apply from right to left: the scale mirrors the emoji into x = -210 to 0, and
  // the translation moves it back into 0 to 210. Without the translation the mirrored drawing
  // would lie outside the picture.
  svg: () => `<g transform="translate(210 0) scale(-1 1)">${emoji('loudspeaker', 0, 0, 210)}</g>`,
};
/** A horn that sounds three times and then disappears to reveal the drawn cards. */
export const recruitHorn = effect(
  'ui/recruitHorn',
  'async',
  1.6,
  [420, 300],
  [
    {
      sprite: RAYS,
      tint: 0xffd25e,
      alpha: 0.7,
      size: 2,
      r: [
        [0, 0, LINEAR],
        [1, 60],
      ],
      s: [
        [0, 0],
        [0.16, 1],
        [0.84, 1.05, EASE_IN],
        [1, 0],
      ],
    },
    ...repeat(3, (i): Layer => {
      // The waves start at 0.2, 0.4 and 0.6 of the running time. The horn's own keys tilt and
      // swell it 0.04 after each start, at 0.24, 0.44 and 0.64, so both sets of numbers must
      // change together.
      const from = 0.2 + i * 0.2;
      // The stepped opacity key keeps a wave hidden until its start, because its position and
      // scale have no earlier keys. The first wave appears at 0.2, begins to fade at 0.36 and is
      // gone at 0.5, so it overlaps the second by 0.1. The last ends at 0.9, before the horn has
      // shrunk to nothing at 1.
      return {
        sprite: SOUND_WAVE,
        at: [-104, 14],
        x: [
          [from, 0],
          [from + 0.3, -120],
        ],
        s: [
          [from, 0.4],
          [from + 0.3, 1.5],
        ],
        a: [
          [0, 0, STEPPED],
          [from, 1, LINEAR],
          [from + 0.16, 1, EASE_IN],
          [from + 0.3, 0],
        ],
      };
    }),
    {
      sprite: HORN,
      r: [
        [0, 70],
        [0.14, -8, EASE_IN_OUT],
        [0.2, 0, EASE_IN_OUT],
        [0.24, 7, EASE_IN_OUT],
        [0.38, 0, EASE_IN_OUT],
        [0.44, 7, EASE_IN_OUT],
        [0.58, 0, EASE_IN_OUT],
        [0.64, 7, EASE_IN_OUT],
        [0.8, 0],
      ],
      s: [
        [0, 0],
        [0.14, 1.12, EASE_IN_OUT],
        [0.2, 1, EASE_IN_OUT],
        [0.24, 1.14, EASE_IN_OUT],
        [0.38, 1, EASE_IN_OUT],
        [0.44, 1.14, EASE_IN_OUT],
        [0.58, 1, EASE_IN_OUT],
        [0.64, 1.18, EASE_IN_OUT],
        [0.8, 1, EASE_IN_OUT],
        [0.86, 1.1, EASE_IN],
        [1, 0],
      ],
    },
  ],
);

/**
 * Hangs from the swing layer together with the crate, so one rotation carries both. The swing sits
 * 110 above the origin, which puts the canopy at 110 - 70 = 40 and the crate at 110 - 178 = -68.
 */
const CANOPY: EffectSprite = {
  name: 'canopy',
  atlas: 'activities',
  w: 190,
  h: 150,
  // Coordinates run downwards here, unlike in the layers. Apart from the highlight, the shapes are
  // symmetrical about x = 95, half the width, where the cords draw together at the bottom.
  svg: () => {
    const [defs, fill] = gradient(['#ffb35e', '#e2602f']);
    // The gradient's definitions must be part of the returned text, or the fill would refer to
    // nothing. The cords come before the cloth so that it covers their upper ends, and the pale
    // middle panel and the highlight lie on top.
    return (
      defs +
      line('M14 72L88 146M66 78L93 146M124 78L97 146M176 72L102 146', '#e9e2cf', 3) +
      path('M6 76Q10 8 95 4Q180 8 184 76Q164 60 146 78Q120 60 95 78Q70 60 44 78Q26 60 6 76z', fill) +
      path('M44 78Q48 18 95 4Q142 18 146 78Q120 60 95 78Q70 60 44 78z', '#fff1d6') +
      path('M40 26Q58 12 84 9Q62 22 54 44Q38 42 40 26z', '#fff', 'opacity=".4"')
    );
  },
};
/** A crate that swings on its parachute. The point (0, 0) is between the two. */
export const airDrop = effectWithClips(
  'ui/airDrop',
  'async',
  [190, 220],
  {
    swing: { at: [0, 110] },
    canopy: { parent: 'swing', sprite: CANOPY, at: [0, -70] },
    crate: { parent: 'swing', sprite: emojiSprite('package', 92, 'activities'), at: [0, -178] },
    gleam: { parent: 'swing', sprite: STAR, additive: true, at: [30, -150], size: 0.9 },
  },
  {
    move: {
      seconds: 2.4,
      layers: {
        swing: {
          r: [
            [0, -7, EASE_IN_OUT],
            [0.5, 7, EASE_IN_OUT],
            [1, -7],
          ],
          y: [
            [0, 0, EASE_IN_OUT],
            [0.25, 6, EASE_IN_OUT],
            [0.5, 0, EASE_IN_OUT],
            [0.75, 6, EASE_IN_OUT],
            [1, 0],
          ],
        },
        crate: {
          r: [
            [0, -4, EASE_IN_OUT],
            [0.5, 4, EASE_IN_OUT],
            [1, -4],
          ],
        },
        gleam: {
          s: [
            [0, 0, STEPPED],
            [0.6, 0],
            [0.7, 1],
            [0.85, 0],
          ],
        },
      },
    },
  },
);
