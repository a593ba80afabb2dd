/** Animations of opening chests: one for boss drops, four for gear crates and two for prop crates. */
import { EASE_IN, EASE_IN_OUT, LINEAR, STEPPED } from '../rig/keyframes';
import { gradient, iconSetSilhouette } from '../kit';
import type { SkeletonSource } from '../source';
import { darken, lighten, line, mix, ellipse, path, rect } from '../shapes';
import { repeat, effectWithClips, type Layer, type EffectClip, type Tracks, type EffectSprite } from './effect';
import { GLOW, RAYS, SPARK, STAR } from './sprites';

/**
 * The body and metal colours are strings because they are shaded and written into the SVG. The
 * light is a number because it tints layers instead.
 */
interface ChestDesign {
  /** Colours of the body, the metal bands and the light inside. */
  body: string;
  metal: string;
  light: number;
  emblem: string;
  /**
   * Draws dark seams between boards: two on the front, in place of its light strip, and one on the
   * lid.
   */
  hasBoards?: boolean;
  /**
   * Horns make the lid sprite 20 units taller and 36 wider on each side.
   */
  hasHorns?: boolean;
}

const W = 260;
const BODY_HEIGHT = 132;
const LID_HEIGHT = 78;

/**
 * Returns the gradient's definition together with the shape, so the result can be inserted
 * anywhere in a drawing.
 */
const band = (x: number, y: number, w: number, h: number, c: string): string => {
  const [defs, fill] = gradient([lighten(c, 0.45), c, darken(c, 0.3)], [0, 0, 0, 1]);
  return defs + rect(x, y, w, h, fill, 7);
};
const rivet = (x: number, y: number, c: string): string =>
  ellipse(x, y + 1.5, 5, 5, darken(c, 0.45)) + ellipse(x, y, 4.4, 4.4, lighten(c, 0.55));

/**
 * The metal bands span x = 6 to 48 and 212 to 254, which is symmetric in the width of 260. The
 * lock plate starts at y = -10, above the body, so the caller has to shift the drawing down by 10
 * to keep it inside the sprite.
 */
function front({ body, metal, emblem, hasBoards }: ChestDesign): string {
  const [defs, fill] = gradient([lighten(body, 0.2), body, darken(body, 0.3)], [0.1, 0, 0.4, 1]);
  return (
    defs +
    rect(12, 0, W - 24, BODY_HEIGHT, fill, 16) +
    rect(12, 0, W - 24, 16, darken(body, 0.5), 4, 'opacity=".45"') +
    (hasBoards
      ? [44, 84].map((y) => rect(12, y, W - 24, 4, darken(body, 0.4), 2, 'opacity=".6"')).join('')
      : rect(40, 92, W - 80, 8, lighten(body, 0.25), 4, 'opacity=".5"')) +
    [6, W - 48]
      .map(
        (x) =>
          band(x, -2, 42, BODY_HEIGHT + 4, metal) + rivet(x + 21, 16, metal) + rivet(x + 21, BODY_HEIGHT - 16, metal),
      )
      .join('') +
    band(W / 2 - 36, -10, 72, 74, metal) +
    rect(W / 2 - 29, -3, 58, 60, darken(metal, 0.42), 10) +
    iconSetSilhouette(emblem, W / 2 - 23, 4, 46, lighten(metal, 0.65))
  );
}

function lid({ body, metal, hasBoards, hasHorns }: ChestDesign): string {
  const [defs, fill] = gradient([lighten(body, 0.5), lighten(body, 0.15), darken(body, 0.12)], [0.1, 0, 0.3, 1]);
  // The tip is at x = -34, y = -20. The shift by 20 below brings it to the top of the sprite, and
  // the caller's margin of 36 keeps it inside the left edge. The second horn is the same path
  // mirrored around the middle of the chest. Horns are drawn first so that the lid covers their
  // roots.
  const horn = 'M30 44Q-22 40 -34 -20Q-12 8 34 6Q46 26 30 44z';
  return (
    defs +
    (hasHorns
      ? [1, -1]
          .map(
            (k) =>
              `<g transform="translate(${k > 0 ? 0 : W} 20) scale(${k} 1)">${path(horn, '#f6ead2')}${path('M30 44Q-22 40 -34 -20Q-14 28 36 32z', '#c2a780')}</g>`,
          )
          .join('')
      : '') +
    `<g transform="translate(0 ${hasHorns ? 20 : 0})">` +
    path(`M8 ${LID_HEIGHT}V34Q8 4 40 4H${W - 40}Q${W - 8} 4 ${W - 8} 34V${LID_HEIGHT}z`, fill) +
    (hasBoards ? rect(8, 40, W - 16, 4, darken(body, 0.35), 2, 'opacity=".6"') : '') +
    line(`M26 22Q30 13 44 12H${W * 0.6}`, '#fff', 5, 'opacity=".4"') +
    [2, W - 48]
      .map((x) => band(x, 1, 46, LID_HEIGHT, metal) + rivet(x + 23, 20, metal) + rivet(x + 23, LID_HEIGHT - 18, metal))
      .join('') +
    band(2, LID_HEIGHT - 14, W - 4, 17, metal) +
    '</g>'
  );
}

/** The open lid, tilted back so that its inside is visible. */
function openLid({ body, metal }: ChestDesign): string {
  const inner = mix(body, '#2a1c22', 0.62);
  const [defs, fill] = gradient([darken(inner, 0.2), inner, lighten(inner, 0.2)]);
  // The metal shape is drawn first, and the inner one is 10 to 12 units smaller at the sides and
  // top, so a metal rim stays visible around the inside.
  return (
    defs +
    path(
      `M6 ${LID_HEIGHT + 14}L20 20Q24 2 46 2H${W - 46}Q${W - 24} 2 ${W - 20} 20L${W - 6} ${LID_HEIGHT + 14}z`,
      metal,
    ) +
    path(
      `M18 ${LID_HEIGHT + 10}L30 24Q33 12 50 12H${W - 50}Q${W - 33} 12 ${W - 30} 24L${W - 18} ${LID_HEIGHT + 10}z`,
      fill,
    ) +
    line(`M28 20Q32 7 48 6H${W * 0.55}`, '#fff', 4, 'opacity=".5"')
  );
}

/** Layers that are hidden while the chest is closed. */
const INSIDE_LAYERS = ['rays', 'back', 'well', 'beam', 'glow', 'star0', 'star1', 'star2'];

/** When the lid opens, as a fraction of the "open" clip. */
const OPEN_TIME = 0.46;

/**
 * A single key holds for the whole clip.
 */
const invisible: Tracks = { a: [[0, 0]] };
/**
 * The stepped key keeps the layer at 0 until the lid opens. It then appears at 70% at once and
 * reaches full strength at `until`, which must be later than `OPEN_TIME`.
 */
const fadeIn = (until: number, alpha = 1): Tracks => ({
  a: [
    [0, 0, STEPPED],
    [OPEN_TIME, alpha * 0.7],
    [until, alpha],
  ],
});

/**
 * Builds one set of layers and two clips for it: `open` plays the opening, and `stay` shows the
 * open chest. Without a clip, the chest is closed.
 */
function chest(name: string, design: ChestDesign, seconds = 1.2): SkeletonSource {
  // The chest's name is put before the part, as in `chest1Lid`, so that the parts of different
  // chests don't share a name.
  const sprite = (part: string, w: number, h: number, svg: () => string): EffectSprite => ({
    name: `${name}${part}`,
    w,
    h,
    svg,
    atlas: 'chests',
  });
  // The lid is drawn 20 units lower when it has horns, so the sprite must grow by the same amount.
  // This keeps the lid's lower edge at the same distance from the sprite's bottom, where its pivot
  // is.
  const lidHeight = LID_HEIGHT + (design.hasHorns ? 20 : 0);
  const hornMargin = design.hasHorns ? 36 : 0;
  // The order is the drawing order. The inside, the well and the beam come before the front, so
  // the light seems to rise from within the chest, and the closed lid covers the front's upper
  // edge. `box` has no picture: it moves its children together and squashes them towards the
  // ground at y = 0. The shadow, rays, glow and stars aren't its children, so they don't shake.
  const layers: Record<string, Layer> = {
    shadow: { sprite: GLOW, tint: 0x0e1216, alpha: 0.6, size: [340, 76], at: [0, 4] },
    rays: { sprite: RAYS, tint: design.light, size: 2, at: [0, BODY_HEIGHT + 30], alpha: 0.85 },
    box: {},
    // The inside of the open lid.
    back: {
      parent: 'box',
      sprite: sprite('Inside', W, LID_HEIGHT + 14, () => openLid(design)),
      at: [0, BODY_HEIGHT - 6],
      pivot: [0.5, 0],
    },
    well: { parent: 'box', sprite: GLOW, tint: design.light, size: [300, 120], at: [0, BODY_HEIGHT - 4] },
    beam: {
      parent: 'box',
      sprite: GLOW,
      tint: 0xfffbe6,
      additive: true,
      size: [190, 300],
      at: [0, BODY_HEIGHT + 26],
      alpha: 0.8,
    },
    front: {
      parent: 'box',
      sprite: sprite('Front', W, BODY_HEIGHT + 12, () => `<g transform="translate(0 10)">${front(design)}</g>`),
      at: [0, -2],
      pivot: [0.5, 0],
    },
    lid: {
      parent: 'box',
      sprite: sprite(
        'Lid',
        W + hornMargin * 2,
        lidHeight + 4,
        () => `<g transform="translate(${hornMargin} 0)">${lid(design)}</g>`,
      ),
      at: [0, BODY_HEIGHT - 12],
      pivot: [0.5, 0],
    },
    glow: { sprite: GLOW, tint: design.light, additive: true, size: 5, at: [0, BODY_HEIGHT + 10] },
    ...Object.fromEntries(
      repeat(3, (i): [string, Layer] => [
        `star${i}`,
        {
          sprite: i ? STAR : SPARK,
          ...(i ? {} : { angle: 90 }),
          additive: true,
          size: 1,
          at: [[0, -84, 92][i], BODY_HEIGHT + [60, 46, 74][i]],
        },
      ]),
    ),
  };
  // The chest shakes, crouches to 0.82 of its height at 0.42 and springs up at `OPEN_TIME`, about
  // 0.55 seconds into a clip of 1.2. The tilting of the lid is made of two pictures: the closed
  // lid flies up and fades out by 0.58, while the inside of the open lid unfolds behind the chest.
  const open: EffectClip = {
    seconds,
    layers: {
      box: {
        // The chest shakes before it opens.
        r: [
          [0, 0, EASE_IN_OUT],
          [0.08, 4, EASE_IN_OUT],
          [0.16, -4, EASE_IN_OUT],
          [0.24, 3, EASE_IN_OUT],
          [0.32, -2, EASE_IN_OUT],
          [0.38, 0],
        ],
        sy: [
          [0, 1, EASE_IN_OUT],
          [0.3, 0.94, EASE_IN_OUT],
          [0.42, 0.82, EASE_IN],
          [OPEN_TIME, 1.14],
          [0.6, 0.94, EASE_IN_OUT],
          [0.74, 1.02, EASE_IN_OUT],
          [0.86, 1],
        ],
        sx: [
          [0, 1, EASE_IN_OUT],
          [0.42, 1.08, EASE_IN],
          [OPEN_TIME, 0.94],
          [0.6, 1.04, EASE_IN_OUT],
          [0.74, 1],
        ],
        y: [
          [0.42, 0],
          [0.5, 20, EASE_IN],
          [0.6, 0],
        ],
      },
      lid: {
        y: [
          [OPEN_TIME, 0],
          [0.58, 190],
        ],
        r: [
          [OPEN_TIME, 0],
          [0.58, -24],
        ],
        sy: [
          [OPEN_TIME, 1],
          [0.58, 0.6],
        ],
        a: [
          [0, 1, STEPPED],
          [OPEN_TIME, 1, EASE_IN],
          [0.58, 0],
        ],
      },
      back: {
        ...fadeIn(OPEN_TIME + 0.02),
        sy: [
          [OPEN_TIME, 0.1],
          [0.56, 1.12, EASE_IN_OUT],
          [0.66, 1],
        ],
      },
      well: fadeIn(0.55),
      beam: {
        a: [
          [0, 0, STEPPED],
          [OPEN_TIME, 1],
          [0.62, 1, EASE_IN_OUT],
          [1, 0.5],
        ],
      },
      rays: {
        ...fadeIn(0.7),
        s: [
          [OPEN_TIME, 0.2],
          [0.66, 1],
        ],
        r: [
          [OPEN_TIME, -40],
          [1, 0],
        ],
      },
      glow: {
        a: [
          [0, 0, STEPPED],
          [OPEN_TIME, 1, EASE_IN],
          [0.72, 0],
        ],
        s: [
          [OPEN_TIME, 0.5],
          [0.62, 1.1],
        ],
      },
      star0: invisible,
      star1: invisible,
      star2: invisible,
    },
  };
  // Starts where `open` ends, so that the change of clips doesn't show: the lid and the glow are
  // gone, the beam is at 0.5 and the rays are at angle 0. Keep these values equal in both clips.
  // The phases of the stars are a third of the clip apart, so a new one appears every second.
  const stay: EffectClip = {
    seconds: 3,
    layers: {
      lid: invisible,
      glow: invisible,
      beam: {
        a: [
          [0, 0.5, EASE_IN_OUT],
          [0.5, 0.8, EASE_IN_OUT],
          [1, 0.5],
        ],
      },
      rays: {
        r: [
          [0, 0, LINEAR],
          [1, 60],
        ],
      },
      ...Object.fromEntries(
        repeat(3, (i): [string, Tracks] => [
          `star${i}`,
          {
            y: [
              [0, 0],
              [0.5, 44],
              [1, 44],
            ],
            s: [
              [0, 0],
              [0.2, 1],
              [0.5, 0],
              [1, 0],
            ],
            phase: i / 3 + 0.05,
          },
        ]),
      ),
    },
  };
  // Marks copies of the inside layers and keeps the order of all layers, which is also their
  // drawing order.
  const closedLayers = Object.fromEntries(
    Object.entries(layers).map(([key, layer]) => [
      key,
      INSIDE_LAYERS.includes(key) ? { ...layer, shownBySwaps: true } : layer,
    ]),
  );
  // Gives every inside layer its picture at the start of the clip, for example `chest1Inside` for
  // `back`. In `open`, their alpha tracks still hide them until `OPEN_TIME`. A key in
  // `INSIDE_LAYERS` must therefore name a layer that has a sprite, which `box` doesn't.
  const showInside = Object.fromEntries(
    INSIDE_LAYERS.map((key) => [key, [[0, layers[key].sprite!.name]] as [number, string][]]),
  );
  return effectWithClips(`ui/${name}`, 'async', [W, BODY_HEIGHT + LID_HEIGHT], closedLayers, {
    open: { ...open, swaps: showInside },
    stay: { ...stay, swaps: showInside },
  });
}

const GOLD = '#f0b53a';

/**
 * The name becomes part of the output path `ui/…` and of the sprite names, so it must be unique.
 * The boss chest takes 1.3 seconds instead of 1.2, which also delays the opening of its lid to
 * about 0.6 seconds.
 */
export const chests: SkeletonSource[] = [
  chest('chestBoss', { body: '#8a3a4c', metal: GOLD, light: 0xff8a5a, emblem: 'death-skull', hasHorns: true }, 1.3),
  chest('chest1', { body: '#b57a48', metal: '#8d99a8', light: 0xffe7a8, emblem: 'pistol-gun', hasBoards: true }),
  chest('chest2', { body: '#64834a', metal: '#a9b4a0', light: 0xb6f07a, emblem: 'mac-10', hasBoards: true }),
  chest('chest3', { body: '#7d55c8', metal: '#c9d2e6', light: 0xd9a4ff, emblem: 'lee-enfield' }),
  chest('chest4', { body: '#d0452f', metal: GOLD, light: 0xffd24a, emblem: 'winged-sword' }),
  chest('chest5', { body: '#8f4fb0', metal: '#dccbe6', light: 0xd9a4ff, emblem: 'gears' }),
  chest('chest6', { body: '#d08a1f', metal: '#ffdf85', light: 0xffd98a, emblem: 'power-lightning' }),
];
