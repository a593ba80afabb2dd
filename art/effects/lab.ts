/**
 * The laboratory's animation for drawing a card. It lasts seven seconds at normal speed, but the game plays it at least
 * 15 times as fast (`spineSpeed`).
 */
import { EASE_IN, EASE_IN_OUT, EASE_OUT, LINEAR, STEPPED } from '../rig/keyframes';
import { iconSetSilhouette, gradient, QUALITY_COLORS, uniqueId } from '../kit';
import type { Keyframe } from '../rig';
import { darken, softSpot, line, lighten, ellipse, path, rect, shadedRect } from '../shapes';
import { repeat, effectWithClips, type Layer, type Tracks, type EffectSprite } from './effect';
import { BUBBLE, DOT, GLOW, RAYS, RING, SPARK, STAR } from './sprites';

/**
 * Most keys below are written in seconds and divided by this length. Changing it alone leaves
 * those moments where they are but moves them relative to the end. A value below 6.7 would push
 * some keys past the end of the clip.
 */
const SECONDS = 7;
/**
 * Converts seconds to the fraction of the clip that keyframes use: 3.5 seconds becomes 0.5.
 */
const timeAt = (seconds: number): number => seconds / SECONDS;
/**
 * Puts all sprites made for this animation in one atlas of their own. The width and height must
 * match the coordinates used in the drawing function.
 */
const sprite = (name: string, w: number, h: number, svg: () => string): EffectSprite => ({
  name,
  w,
  h,
  svg,
  atlas: 'laboratory',
});

/** A card that flashes by before the result is shown. */
const candidateCard = (quality: number): EffectSprite =>
  sprite(`maybe${quality}`, 130, 164, () => {
    // The quality is used as an index, so it needs an entry in the colour table. The cards here
    // use 1 to 5.
    const [light, dark] = QUALITY_COLORS[quality];
    // The first part of each pair holds the gradient's definition and must be included in the
    // returned SVG, or the fill would refer to nothing.
    const [d1, rim] = gradient([lighten(light, 0.3), dark], [0.1, 0, 0.7, 1]);
    const [d2, well] = gradient([darken(dark, 0.15), darken(dark, 0.6)]);
    return (
      d1 +
      d2 +
      rect(1, 5, 128, 158, darken(dark, 0.5), 18) +
      rect(1, 1, 128, 157, rim, 18) +
      rect(9, 9, 112, 141, well, 12) +
      softSpot(65, 78, 56, 56, light, 0.5) +
      iconSetSilhouette(quality % 2 ? 'shambling-zombie' : 'raise-zombie', 20, 34, 90, darken(dark, 0.72)) +
      line('M22 5H78', '#fff', 3.4, 'opacity=".6"')
    );
  });
/**
 * The order in which the cards flash by. It is mixed so that the qualities don't simply climb. The
 * first card is the one attached at the start of the clip.
 */
const CANDIDATES = [3, 5, 2, 4, 1].map(candidateCard);

/**
 * The shapes are painted from back to front: shadow, body, rim, opening and glow. The two outer
 * lamps sit 2 pixels higher than the other three, so that the row follows the curved front.
 */
const base = (): string => {
  const [defs, fill] = gradient(['#6d8294', '#3d4f5c']);
  return (
    defs +
    ellipse(170, 62, 168, 30, '#1c242b', 'opacity=".4"') +
    path('M22 34Q24 76 60 78H280Q316 76 318 34z', fill) +
    ellipse(170, 34, 148, 26, '#8fa5b5') +
    ellipse(170, 32, 118, 19, '#2a3842') +
    ellipse(170, 32, 104, 15, '#4fd6c8', 'opacity=".55"') +
    [72, 120, 170, 220, 268]
      .map((x, i) => ellipse(x, 64 + (i % 4 ? 2 : 0), 5, 5, i % 2 ? '#ffd25e' : '#ff8d74'))
      .join('')
  );
};
/**
 * The dark ellipse comes last and forms the underside, where the cap meets the dome.
 */
const cap = (): string =>
  shadedRect(34, 4, 172, 36, '#5b7081', 16) +
  shadedRect(8, 30, 224, 26, '#4b6273', 12) +
  rect(20, 34, 200, 5, '#fff', 3, 'opacity=".3"') +
  ellipse(120, 58, 84, 9, '#2a3842');
/**
 * The glass has an opacity of only 0.34, so the serum layer behind it shows through. The metal
 * pieces at the top and bottom are painted over the ends of the glass.
 */
const tank = (): string => {
  const [defs, fill] = gradient(['#dff4f6', '#a9ccd2'], [0, 0, 1, 0]);
  return (
    defs +
    `<rect x="6" y="10" width="44" height="150" rx="20" fill="${fill}" opacity=".34"/>` +
    shadedRect(0, 0, 56, 20, '#5b7081', 8) +
    shadedRect(0, 150, 56, 22, '#4b6273', 8) +
    line('M16 30V138', '#fff', 5, 'opacity=".5"')
  );
};
/**
 * The gradient has no direction of its own, so it runs from left to right, which is the SVG
 * default. The pale ellipse is the surface of the liquid.
 */
const serum = (): string => {
  // A fresh id for each drawing keeps gradients apart when several drawings share one document.
  const id = uniqueId();
  return (
    `<defs><linearGradient id="${id}"><stop offset="0" stop-color="#b8f58a"/><stop offset="1" stop-color="#45b04a"/></linearGradient></defs>` +
    `<rect width="36" height="124" rx="14" fill="url(#${id})"/>` +
    ellipse(18, 8, 16, 5, '#e4ffc0')
  );
};

/**
 * Times in seconds at which the spinning card faces the viewer. It turns only a few times so that the eye can follow.
 */
const turns = [0.9, 2.1, 3.3, 4.5, 6.05];
/**
 * Narrowing the card to 4% of its width and widening it again looks like a turn. For the first two
 * times, the card is full width at 0.9 s, edge-on at 1.5 s and full width again at 2.1 s.
 */
const spin: Keyframe[] = turns.flatMap((t, i): Keyframe[] => {
  const next = turns[i + 1];
  // The last turn has no successor and gets a single key, so the card stays facing the viewer.
  return next === undefined
    ? [[timeAt(t), 1]]
    : [
        [timeAt(t), 1, EASE_IN],
        [timeAt((t + next) / 2), 0.04, EASE_OUT],
      ];
});

/**
 * The card rises into view from 0.5 s and stays opaque until 6.64 s, when the stepped key removes
 * it at once. The burst is at full strength from 6.62 s and drawn over the card, which hides the
 * sudden change.
 */
const cardTracks: Tracks = {
  sx: spin,
  y: [
    [timeAt(0.5), -70],
    [timeAt(1.1), 0, EASE_IN_OUT],
    [timeAt(3), 9, EASE_IN_OUT],
    [timeAt(5), -4, EASE_IN_OUT],
    [timeAt(6.1), 4, EASE_IN],
    [timeAt(6.6), 12],
  ],
  r: [
    [timeAt(4.5), 0, EASE_IN_OUT],
    [timeAt(5.5), 6, EASE_IN_OUT],
    [timeAt(6.5), 0],
  ],
  a: [
    [0, 0, STEPPED],
    [timeAt(0.5), 0],
    [timeAt(0.8), 1, STEPPED],
    [timeAt(6.64), 0],
  ],
};

/**
 * Both sides share this sprite, so the drawing exists once although two layers use it.
 */
const SERUM = sprite('serum', 36, 124, serum);
const TANK = sprite('tank', 56, 172, tank);

/**
 * The order of the keys is the drawing order, from back to front: the serum lies behind its tank,
 * and the card behind the dome. The tracks and swaps below find a layer by its key, so a renamed
 * layer must be renamed there too. A layer marked shownBySwaps also needs an entry in the swaps.
 * The serum's pivot is at its bottom edge, so scaling its height lowers the level of the liquid.
 */
const layers: Record<string, Layer> = {
  halo: { sprite: GLOW, tint: 0x4fd6c8, alpha: 0.4, size: [460, 460], at: [0, 20] },
  rays: { sprite: RAYS, tint: 0xffe27a, size: 2, at: [0, 26], shownBySwaps: true },
  ...Object.fromEntries(
    [-1, 1].flatMap((side): [string, Layer][] => [
      [`serum${side}`, { sprite: SERUM, at: [side * 172, -56], pivot: [0.5, 0], sy: [[0, 0.2]] }],
      [`tank${side}`, { sprite: TANK, at: [side * 172, 10] }],
    ]),
  ),
  base: { sprite: sprite('labBase', 340, 92, base), at: [0, -118] },
  light: { sprite: GLOW, tint: 0x8ff5e4, additive: true, size: [220, 300], at: [0, 10], alpha: 0.6 },
  card: { sprite: CANDIDATES[0], alternatives: CANDIDATES.slice(1), at: [0, 16], shownBySwaps: true },
  ...Object.fromEntries(
    repeat(5, (i): [string, Layer] => [
      `mote${i}`,
      { sprite: DOT, tint: 0xc8fff2, additive: true, size: 0.6, at: [[-74, 60, -40, 82, 10][i], -86], alpha: 0.9 },
    ]),
  ),
  scan: { sprite: SPARK, tint: 0x9dfff0, additive: true, size: [210, 14], at: [0, 10], shownBySwaps: true },
  dome: { sprite: BUBBLE, tint: 0xbdf0ee, alpha: 0.62, size: [236, 262], at: [0, 14] },
  cap: { sprite: sprite('labCap', 240, 70, cap), at: [0, 142] },
  burst: { sprite: GLOW, tint: 0xfffbe0, additive: true, size: 5.4, at: [0, 16], shownBySwaps: true },
  ring: { sprite: RING, tint: 0xfff0b8, size: 2.6, at: [0, 16], shownBySwaps: true },
  ...Object.fromEntries(
    repeat(4, (i): [string, Layer] => [
      `star${i}`,
      {
        sprite: STAR,
        additive: true,
        at: [[-96, 104, -70, 84][i], [84, 60, -44, -30][i]],
        size: 1.1,
        shownBySwaps: true,
      },
    ]),
  ),
};

/**
 * A single swap at time 0 attaches the sprite for the whole clip. Scale and alpha then decide when
 * it can be seen.
 */
const always = (name: string): [number, string][] => [[0, name]];

/**
 * The tanks fill by 0.8 s, and the scan line sweeps up and down again between 0.9 s and 5.7 s. The
 * serum then drains while the light grows stronger, and everything meets in the burst at about 6.6
 * s. The motes start a tenth of the clip apart and each rises for half of it, so the last one ends
 * at 90%.
 */
export const labResearch = effectWithClips('ui/labResearch', 'async', [460, 400], layers, {
  animation: {
    seconds: SECONDS,
    layers: {
      card: cardTracks,
      ...Object.fromEntries(
        [-1, 1].map((side): [string, Tracks] => [
          `serum${side}`,
          {
            sy: [
              [0, 0.2, EASE_IN_OUT],
              [timeAt(0.8), 1, LINEAR],
              [timeAt(6), 0.3, EASE_IN],
              [timeAt(6.6), 0.06, EASE_IN_OUT],
              [1, 0.2],
            ],
          },
        ]),
      ),
      light: {
        a: [
          [0, 0.3],
          [timeAt(0.8), 1, EASE_IN_OUT],
          [timeAt(6.5), 1.6, EASE_IN_OUT],
          [1, 0.3],
        ],
      },
      scan: {
        y: repeat(3, (i): Keyframe => [timeAt(0.9 + i * 2.4), i % 2 ? 96 : -84, EASE_IN_OUT]),
        a: [
          [0, 0, STEPPED],
          [timeAt(0.9), 0.9, LINEAR],
          [timeAt(5.7), 0.9],
          [timeAt(6), 0],
        ],
      },
      ...Object.fromEntries(
        repeat(5, (i): [string, Tracks] => [
          `mote${i}`,
          {
            y: [
              [i / 10, 0, LINEAR],
              [i / 10 + 0.5, 190, STEPPED],
            ],
            a: [
              [i / 10, 0, LINEAR],
              [i / 10 + 0.15, 1, LINEAR],
              [i / 10 + 0.5, 0, STEPPED],
            ],
          },
        ]),
      ),
      dome: {
        s: [
          [timeAt(5.9), 1, EASE_IN_OUT],
          [timeAt(6.5), 1.05, EASE_IN],
          [timeAt(6.66), 0.96, EASE_IN_OUT],
          [1, 1],
        ],
      },
      rays: {
        r: [
          [0, 0, LINEAR],
          [1, 240],
        ],
        s: [
          [timeAt(5.5), 0],
          [timeAt(6.5), 1],
        ],
        a: [
          [0, 0, STEPPED],
          [timeAt(5.5), 0.9, LINEAR],
          [timeAt(6.7), 0.9, EASE_IN],
          [1, 0],
        ],
      },
      burst: {
        s: [
          [timeAt(6.3), 0.2, EASE_IN],
          [timeAt(6.66), 1.1],
        ],
        a: [
          [0, 0, STEPPED],
          [timeAt(6.3), 0, EASE_IN],
          [timeAt(6.62), 1, EASE_IN],
          [1, 0],
        ],
      },
      ring: {
        s: [
          [timeAt(6.6), 0.2],
          [1, 1.1],
        ],
        a: [
          [0, 0, STEPPED],
          [timeAt(6.6), 1, EASE_IN],
          [1, 0],
        ],
      },
      ...Object.fromEntries(
        repeat(4, (i): [string, Tracks] => {
          // The stars start at 5.6, 5.84, 6.08 and 6.32 s. Each takes 7% of the clip, about half a
          // second, so the last one ends at 97%, just before the clip does.
          const from = timeAt(5.6 + i * 0.24);
          return [
            `star${i}`,
            {
              s: [
                [0, 0, STEPPED],
                [from, 0],
                [from + 0.03, 1],
                [from + 0.07, 0],
              ],
            },
          ];
        }),
      ),
    },
    swaps: {
      // The picture changes while the card is seen edge-on.
      card: [
        [0, CANDIDATES[0].name],
        ...turns
          .slice(0, -1)
          .map((t, i): [number, string] => [
            timeAt((t + turns[i + 1]) / 2),
            CANDIDATES[(i + 1) % CANDIDATES.length].name,
          ]),
      ],
      scan: always(SPARK.name),
      rays: always(RAYS.name),
      burst: always(GLOW.name),
      ring: always(RING.name),
      ...Object.fromEntries(repeat(4, (i) => [`star${i}`, always(STAR.name)])),
    },
  },
});
