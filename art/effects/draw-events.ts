/** Animations for two events with prize draws: a bag that opens with a key, and a pot that the player smashes. */
import { EASE_IN, EASE_IN_OUT, LINEAR, STEPPED } from '../rig/keyframes';
import { emoji, gradient, uniqueId } from '../kit';
import type { SkeletonSource } from '../source';
import { line, ellipse, path } from '../shapes';
import { repeat, effectWithClips, type Layer, type EffectClip, type Tracks, type EffectSprite } from './effect';
import { CHUNK, GLOW, GOLD_STAR, emojiSprite, PUFF, RAYS } from './sprites';

/**
 * Passed to the sprites made here, which would otherwise land in the default `effects` atlas.
 * Ready-made ones such as GLOW and RAYS keep whatever atlas they declare, because `pictureOf`
 * reads it from the sprite.
 */
const atlas = 'activities';

/**
 * Gradient stops from light to dark. The body and both necks use them with the same direction, so
 * the separate pictures look like one piece of cloth.
 */
const RED = ['#ff6a52', '#e23a30', '#a81a22'];
const bagBody = (): string => {
  const [defs, fill] = gradient(RED, [0.1, 0, 0.6, 1]);
  // The group below refers to the clip path by this id, so it has to differ from other ids in the
  // same SVG document, or the reference could pick up the wrong shape.
  const clip = uniqueId();
  // Used twice, as the filled shape and as the clip path, so the decorations end exactly at the
  // edge of the bag. The ellipse under the neck, for example, spans y from -2 to 30, but only the
  // part below the bag's top edge at 14 remains.
  const outline = 'M78 14Q14 74 10 152Q10 226 66 232H194Q250 226 250 152Q246 74 182 14z';
  // An outlined coin with a square hole, centred on (x, y). The hole starts 6 units up and left of
  // the centre and is 12 wide: for (40, 100) it runs from (34, 94) to (46, 106).
  const coin = (x: number, y: number): string =>
    `<g fill="none" stroke="#ffb23e" stroke-width="3.4" opacity=".5"><circle cx="${x}" cy="${y}" r="17"/><path d="M${x - 6} ${y - 6}h12v12h-12z"/></g>`;
  return (
    `${defs}<clipPath id="${clip}"><path d="${outline}"/></clipPath>${path(outline, fill)}<g clip-path="url(#${clip})">` +
    [
      [40, 100],
      [222, 104],
      [30, 178],
      [232, 184],
      [74, 214],
      [188, 216],
    ]
      .map(([x, y]) => coin(x, y))
      .join('') +
    ellipse(130, 14, 66, 16, '#7c1018', 'opacity=".4"') +
    path('M36 96Q44 60 78 34', 'none', 'stroke="#fff" stroke-width="9" stroke-linecap="round" opacity=".35"') +
    '</g>' +
    ellipse(130, 138, 60, 60, '#b5651a') +
    ellipse(130, 135, 59, 59, '#ffd766') +
    ellipse(130, 135, 50, 50, '#d2292a') +
    `<text x="130" y="164" font-size="78" font-family="ZCOOL KuaiLe" text-anchor="middle" fill="#ffe79a">福</text>`
  );
};
/**
 * Both versions have the same canvas, are centred on x = 90 and end at y = 74, so swapping one for
 * the other leaves the joint with the body in place. `defs` must be part of either result, because
 * `fill` refers to it.
 */
const neck = (open: boolean): string => {
  const [defs, fill] = gradient(RED, [0.1, 0, 0.6, 1]);
  return open
    ? defs +
        ellipse(90, 34, 86, 30, '#ff8a6a') +
        ellipse(90, 37, 76, 22, '#6d0d16') +
        path('M4 36Q16 66 34 74H146Q164 66 176 36Q150 66 90 66Q30 66 4 36z', fill)
    : defs +
        path(
          'M52 74Q46 40 14 20Q38 12 54 24Q58 4 74 4Q84 8 90 20Q98 6 110 4Q124 6 126 24Q142 12 166 20Q134 40 128 74z',
          fill,
        ) +
        line('M70 64Q70 40 62 28M90 64V30M110 64Q110 40 118 28', '#8f1620', 4, 'opacity=".45"');
};
const CORD: EffectSprite = {
  name: 'bagCord',
  atlas,
  w: 150,
  h: 66,
  // The gold line is 4 units thinner than the brown one and lies 2 higher. Their top edges
  // therefore coincide (14 - 7.5 = 12 - 5.5), and the brown shows only below, as a shaded edge 4
  // units thick.
  svg: () =>
    line('M18 14Q75 30 132 14', '#a8640f', 15) +
    line('M18 12Q75 28 132 12', '#ffcf4a', 11) +
    line('M75 20Q50 30 56 52M75 20Q100 30 94 52', '#ffcf4a', 6) +
    ellipse(75, 20, 11, 10, '#ffe79a') +
    ellipse(56, 54, 7, 9, '#e23a30') +
    ellipse(94, 54, 7, 9, '#e23a30'),
};
/**
 * `satisfies` checks each entry but keeps the exact keys, so a misspelt `BAG.shut` fails to
 * compile. The clips take the names for their swaps from these objects, which keeps both in step.
 */
const BAG = {
  body: { name: 'bagBody', w: 260, h: 236, svg: bagBody, atlas },
  shut: { name: 'bagShut', w: 180, h: 76, svg: () => neck(false), atlas },
  open: { name: 'bagOpen', w: 180, h: 76, svg: () => neck(true), atlas },
} satisfies Record<string, EffectSprite>;

/**
 * One object serves all five coin layers. `pictureOf` compares sprites by identity and throws if
 * two different objects in a bundle have the same name.
 */
const COIN = emojiSprite('coin', 54, atlas);
/**
 * Each entry holds a layer name, its setup and its movement. They are kept together here but used
 * apart: the setup goes into the skeleton, and the movement only into the `open` clip.
 */
const coins = repeat(5, (i): [string, Layer, Tracks] => {
  // The first coin starts at 0.46, just after the neck opens at 0.43. The others follow at steps
  // of 0.05, which is 0.08 seconds in a clip of 1.6 seconds.
  const from = 0.46 + i * 0.05;
  // Sideways distance of each coin, alternating between left and right. It also sets the spin,
  // three degrees per unit: the coin that goes to 112 turns by 336 degrees, the one that goes to
  // 16 by only 48.
  const x = [-92, 70, -34, 112, 16][i];
  // An easing applies from its key to the next one. The coin therefore slows down on its way up,
  // speeds up as it falls, and stays invisible until `from` because of the STEPPED key. Narrowing
  // `sx` makes the flat picture appear to flip.
  return [
    `coin${i}`,
    { sprite: COIN, at: [0, 236], shownBySwaps: true },
    {
      x: [
        [from, 0],
        [from + 0.34, x],
      ],
      y: [
        [from, 0],
        [from + 0.2, 110 + (i % 3) * 30, EASE_IN],
        [from + 0.42, 40],
      ],
      r: [
        [from, 0],
        [from + 0.42, x * 3],
      ],
      sx: [
        [from, 1, EASE_IN_OUT],
        [from + 0.12, 0.2, EASE_IN_OUT],
        [from + 0.24, 1, EASE_IN_OUT],
        [from + 0.36, 0.3],
      ],
      a: [
        [0, 0, STEPPED],
        [from, 1, LINEAR],
        [from + 0.32, 1, EASE_IN],
        [from + 0.42, 0],
      ],
    },
  ];
});

/**
 * `bag` has no picture. It is a bone at the base of the bag, so one track tilts or squashes all
 * its children around that point. The coins are drawn after the neck and before the body, so they
 * rise from behind the body's edge. In `open`, the neck swap, the light and the rays share the
 * time 0.43, between the squash at 0.38 and the stretch at 0.45; move them together. Light, rays
 * and coins get their picture at 0, but zero opacity hides them until their moment. `close`
 * selects no picture for them.
 */
export const luckyBag: SkeletonSource = effectWithClips(
  'ui/luckyBag',
  'async',
  [260, 300],
  {
    shadow: { sprite: GLOW, tint: 0x0e1216, alpha: 0.55, size: [330, 64], at: [0, 6] },
    rays: { sprite: RAYS, tint: 0xffd25e, size: 2, at: [0, 230], alpha: 0.8, shownBySwaps: true },
    bag: {},
    neck: { parent: 'bag', sprite: BAG.shut, alternatives: [BAG.open], at: [0, 210], pivot: [0.5, 0] },
    light: {
      parent: 'bag',
      sprite: GLOW,
      tint: 0xffe79a,
      additive: true,
      size: [240, 240],
      at: [0, 262],
      shownBySwaps: true,
    },
    ...Object.fromEntries(coins.map(([name, layer]) => [name, layer])),
    body: { parent: 'bag', sprite: BAG.body, pivot: [0.5, 0] },
    cord: { parent: 'bag', sprite: CORD, at: [0, 214] },
  },
  {
    open: {
      seconds: 1.6,
      layers: {
        bag: {
          r: [
            [0, 0, EASE_IN_OUT],
            [0.07, 7, EASE_IN_OUT],
            [0.15, -7, EASE_IN_OUT],
            [0.23, 5, EASE_IN_OUT],
            [0.3, 0],
          ],
          sy: [
            [0.26, 1, EASE_IN_OUT],
            [0.38, 0.84, EASE_IN],
            [0.45, 1.12],
            [0.56, 0.96, EASE_IN_OUT],
            [0.66, 1],
          ],
          sx: [
            [0.26, 1, EASE_IN_OUT],
            [0.38, 1.08, EASE_IN],
            [0.45, 0.94],
            [0.56, 1.03, EASE_IN_OUT],
            [0.66, 1],
          ],
        },
        cord: {
          y: [
            [0.4, 0],
            [0.56, 60, EASE_IN],
            [0.8, -40],
          ],
          r: [
            [0.4, 0],
            [0.8, 130],
          ],
          a: [
            [0.5, 1],
            [0.72, 0],
          ],
        },
        light: {
          a: [
            [0, 0, STEPPED],
            [0.43, 1, EASE_IN_OUT],
            [1, 0.6],
          ],
        },
        rays: {
          s: [
            [0.43, 0],
            [0.6, 1],
          ],
          r: [
            [0.43, 0, LINEAR],
            [1, 40],
          ],
          a: [
            [0, 0, STEPPED],
            [0.43, 1],
          ],
        },
        ...Object.fromEntries(coins.map(([name, , tracks]) => [name, tracks])),
      },
      swaps: {
        neck: [
          [0, BAG.shut.name],
          [0.43, BAG.open.name],
        ],
        light: [[0, GLOW.name]],
        rays: [[0, RAYS.name]],
        ...Object.fromEntries(coins.map(([name]) => [name, [[0, COIN.name]] as [number, string][]])),
      },
    },
    close: {
      seconds: 0.45,
      layers: {
        bag: {
          sy: [
            [0, 1],
            [0.35, 0.9, EASE_IN_OUT],
            [0.7, 1.05, EASE_IN_OUT],
            [1, 1],
          ],
        },
        cord: {
          s: [
            [0, 1.7],
            [0.5, 0.94, EASE_IN_OUT],
            [0.7, 1],
          ],
          a: [
            [0, 0],
            [0.4, 1],
          ],
        },
      },
      swaps: {
        neck: [
          [0, BAG.open.name],
          [0.35, BAG.shut.name],
        ],
      },
    },
  },
);

/**
 * The jagged outline in `brokenPot` and the pot's position in `luckyPot` are written for 104 units
 * and don't follow this constant. The -52 there is minus half of it, which centres the pot on the
 * origin.
 */
const POT_SIZE = 104;
const HAMMER = emojiSprite('hammer', 84, atlas);
/** The lower part of the smashed pot, with a jagged edge. */
const brokenPot = (): string => {
  const clip = uniqueId();
  // The clip keeps what lies below the jagged line, which varies between y = 52 and 70. The dark
  // ellipse is drawn first and outside the clip, so its back half stays visible above the edge as
  // the inside of the pot.
  return (
    `<clipPath id="${clip}"><path d="M0 62L16 52L28 66L42 54L54 70L68 56L80 66L92 52L104 60V104H0z"/></clipPath>` +
    ellipse(52, 62, 38, 13, '#5b3524') +
    `<g clip-path="url(#${clip})">${emoji('funeral-urn', 0, 0, POT_SIZE)}</g>`
  );
};
/**
 * The broken version draws the same emoji at the same size and place as the whole one, so the
 * lower part doesn't jump when the pictures are swapped.
 */
const POT = {
  whole: emojiSprite('funeral-urn', POT_SIZE, atlas),
  broken: { name: 'potBroken', w: POT_SIZE, h: POT_SIZE, svg: brokenPot, atlas },
} satisfies Record<string, EffectSprite>;

/**
 * Seconds from the tap until the hammer hits the pot. It must match `STRIKE_TIME` in layer_openBox.ts, which delays the
 * sound.
 */
const HIT_SECONDS = 0.1;
/**
 * These names link three places: the layers in `luckyPot`, and the tracks and swaps in `smash`.
 * They have to be the same in all of them.
 */
const shards = repeat(6, (i) => `piece${i}`);
/**
 * Builds both versions of the blow. A rare reward adds the rays and the prize, and its light is
 * brighter and lasts longer. For a common one, those two layers get neither tracks nor swaps and
 * stay hidden through `shownBySwaps`.
 */
const smash = (seconds: number, isRare: boolean): EffectClip => {
  // Keyframes are fractions of the clip, so a fixed delay becomes a different fraction for each
  // length: 0.1 / 0.65 is about 0.154, and 0.1 / 0.95 about 0.105. `seconds` must be greater than
  // HIT_SECONDS.
  const hit = HIT_SECONDS / seconds;
  // Maps 0 to the moment of the blow and 1 to the end of the clip. In the clip of 0.65 seconds,
  // `afterHit(0.4)` is 0.154 + 0.846 * 0.4, about 0.49, so the light is gone after 0.32 seconds.
  const afterHit = (ratio: number): number => hit + (1 - hit) * ratio;
  // Most hidden layers get their picture at 0 and rely on a STEPPED opacity key until the blow.
  // The prize has no opacity track, so its swap has to wait until `hit`, or it would show too
  // early.
  return {
    seconds,
    layers: {
      pot: {
        sy: [
          [0, 1, STEPPED],
          [hit, 0.8],
          [afterHit(0.15), 1.06, EASE_IN_OUT],
          [afterHit(0.3), 1],
        ],
      },
      hammer: {
        r: [
          [0, -70, EASE_IN],
          [hit, 18],
          [afterHit(0.35), -30],
        ],
        a: [
          [0, 1],
          [afterHit(0.1), 1, EASE_IN],
          [afterHit(0.35), 0],
        ],
      },
      dust: {
        s: [
          [hit, 0.3],
          [afterHit(0.3), 1.1, EASE_IN_OUT],
          [afterHit(0.8), 0.1],
        ],
        a: [
          [0, 0, STEPPED],
          [hit, 0.9, LINEAR],
          [afterHit(0.4), 0.8, EASE_IN],
          [afterHit(0.8), 0],
        ],
      },
      light: {
        s: [
          [hit, 0.5],
          [afterHit(0.25), 1.1],
        ],
        a: [
          [0, 0, STEPPED],
          [hit, isRare ? 1 : 0.5, EASE_IN],
          [afterHit(isRare ? 0.85 : 0.4), 0],
        ],
      },
      ...Object.fromEntries(
        shards.map((name, i): [string, Tracks] => {
          // Spreads the six pieces evenly around the centre: -65, -39, -13, 13, 39 and 65.
          const x = (i - 2.5) * 26;
          // The remainders vary the height of the arcs without random numbers, so the result is
          // the same each time. Starting angles are 60 degrees apart, and the outer pieces spin
          // most: the last one turns from 300 to 690 degrees.
          return [
            name,
            {
              x: [
                [hit, 0],
                [afterHit(0.65), x],
              ],
              y: [
                [hit, 0],
                [afterHit(0.25), 38 + (i % 3) * 14, EASE_IN],
                [afterHit(0.65), -40 + (i % 2) * 12],
              ],
              r: [
                [hit, i * 60],
                [afterHit(0.65), i * 60 + x * 6],
              ],
              a: [
                [0, 0, STEPPED],
                [hit, 1, LINEAR],
                [afterHit(0.55), 1, EASE_IN],
                [afterHit(0.75), 0],
              ],
            },
          ];
        }),
      ),
      ...(isRare
        ? {
            rays: {
              s: [
                [hit, 0],
                [afterHit(0.25), 1, EASE_IN_OUT],
                [afterHit(0.8), 1.05, EASE_IN],
                [1, 0.6],
              ],
              r: [
                [hit, 0, LINEAR],
                [1, 60],
              ],
              a: [
                [0, 0, STEPPED],
                [hit, 1, LINEAR],
                [afterHit(0.7), 1, EASE_IN],
                [1, 0],
              ],
            },
            prize: {
              y: [
                [hit, 0],
                [afterHit(0.4), 52, EASE_IN_OUT],
                [1, 60],
              ],
              s: [
                [hit, 0.2],
                [afterHit(0.3), 1.2, EASE_IN_OUT],
                [afterHit(0.45), 1, EASE_IN_OUT],
                [afterHit(0.8), 1, EASE_IN],
                [1, 0],
              ],
            },
          }
        : {}),
    },
    swaps: {
      pot: [
        [0, POT.whole.name],
        [hit, POT.broken.name],
      ],
      hammer: [[0, HAMMER.name]],
      dust: [[0, PUFF.name]],
      light: [[0, GLOW.name]],
      ...Object.fromEntries(shards.map((name) => [name, [[0, CHUNK.name]] as [number, string][]])),
      ...(isRare && { rays: [[0, RAYS.name]], prize: [[hit, GOLD_STAR.name]] }),
    },
  };
};

/**
 * The pot is the only layer besides the shadow with a picture from the start, so the empty `start`
 * clip is enough to show it intact. The hammer turns around a point near its lower right corner,
 * placed to the right of the pot, and is drawn last so that nothing covers it.
 */
export const luckyPot: SkeletonSource = effectWithClips(
  'ui/luckyPot',
  'async',
  [POT_SIZE, POT_SIZE],
  {
    shadow: { sprite: GLOW, tint: 0x0e1216, alpha: 0.5, size: [118, 26], at: [0, -48] },
    rays: { sprite: RAYS, tint: 0xffd25e, size: 0.8, shownBySwaps: true },
    pot: { sprite: POT.whole, alternatives: [POT.broken], at: [0, -52], pivot: [0.5, 0] },
    dust: { sprite: PUFF, tint: 0xe2c3a0, size: 1.2, at: [0, 6], shownBySwaps: true },
    ...Object.fromEntries(
      shards.map((name, i) => [
        name,
        { sprite: CHUNK, tint: i % 2 ? 0xc98252 : 0xa3623c, size: 0.9, shownBySwaps: true },
      ]),
    ),
    light: { sprite: GLOW, tint: 0xffe08a, additive: true, size: 1.7, shownBySwaps: true },
    prize: { sprite: GOLD_STAR, size: 1.3, shownBySwaps: true },
    hammer: { sprite: HAMMER, pivot: [0.9, 0.1], at: [66, 6], shownBySwaps: true },
  },
  // `start` shows the intact pot, and `stay` the broken one. `open` smashes it for a common reward, and `open2` for a
  // rare one.
  {
    start: { seconds: 0.1, layers: {} },
    stay: { seconds: 0.1, layers: {}, swaps: { pot: [[0, POT.broken.name]] } },
    open: smash(0.65, false),
    open2: smash(0.95, true),
  },
);
