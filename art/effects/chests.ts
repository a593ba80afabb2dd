/** Chests that open: one for the drops of a boss, six for what is drawn. */
import { EASE_IN, EASE_IN_OUT, LINEAR, STEPPED } from '../rig/keyframes';
import { gradient, gameIcon } from '../kit';
import type { SkeletonSource } from '../source';
import { darken, lighten, line, mix, ellipse, path, rect } from '../shapes';
import { repeat, effectWithClips, type Layer, type EffectClip, type Tracks, type EffectSprite } from './effect';
import { GLOW, RAYS, SPARK, STAR } from './sprites';

interface Look {
  /** Boards, bands, and the light inside. */
  body: string;
  metal: string;
  light: number;
  emblem: string;
  boards?: boolean;
  horns?: boolean;
}

const W = 260;
const BODY = 132;
const LID = 78;

const band = (x: number, y: number, w: number, h: number, c: string): string => {
  const [defs, fill] = gradient([lighten(c, 0.45), c, darken(c, 0.3)], [0, 0, 0, 1]);
  return defs + rect(x, y, w, h, fill, 7);
};
const rivet = (x: number, y: number, c: string): string =>
  ellipse(x, y + 1.5, 5, 5, darken(c, 0.45)) + ellipse(x, y, 4.4, 4.4, lighten(c, 0.55));

function front({ body, metal, emblem, boards }: Look): string {
  const [defs, fill] = gradient([lighten(body, 0.2), body, darken(body, 0.3)], [0.1, 0, 0.4, 1]);
  return (
    defs +
    rect(12, 0, W - 24, BODY, fill, 16) +
    rect(12, 0, W - 24, 16, darken(body, 0.5), 4, 'opacity=".45"') +
    (boards
      ? [44, 84].map((y) => rect(12, y, W - 24, 4, darken(body, 0.4), 2, 'opacity=".6"')).join('')
      : rect(40, 92, W - 80, 8, lighten(body, 0.25), 4, 'opacity=".5"')) +
    [6, W - 48]
      .map((x) => band(x, -2, 42, BODY + 4, metal) + rivet(x + 21, 16, metal) + rivet(x + 21, BODY - 16, metal))
      .join('') +
    band(W / 2 - 36, -10, 72, 74, metal) +
    rect(W / 2 - 29, -3, 58, 60, darken(metal, 0.42), 10) +
    gameIcon(emblem, W / 2 - 23, 4, 46, lighten(metal, 0.65))
  );
}

function lid({ body, metal, boards, horns }: Look): string {
  const [defs, fill] = gradient([lighten(body, 0.5), lighten(body, 0.15), darken(body, 0.12)], [0.1, 0, 0.3, 1]);
  const horn = 'M30 44Q-22 40 -34 -20Q-12 8 34 6Q46 26 30 44z';
  return (
    defs +
    (horns
      ? [1, -1]
          .map(
            (k) =>
              `<g transform="translate(${k > 0 ? 0 : W} 20) scale(${k} 1)">${path(horn, '#f6ead2')}${path('M30 44Q-22 40 -34 -20Q-14 28 36 32z', '#c2a780')}</g>`,
          )
          .join('')
      : '') +
    `<g transform="translate(0 ${horns ? 20 : 0})">` +
    path(`M8 ${LID}V34Q8 4 40 4H${W - 40}Q${W - 8} 4 ${W - 8} 34V${LID}z`, fill) +
    (boards ? rect(8, 40, W - 16, 4, darken(body, 0.35), 2, 'opacity=".6"') : '') +
    line(`M26 22Q30 13 44 12H${W * 0.6}`, '#fff', 5, 'opacity=".4"') +
    [2, W - 48]
      .map((x) => band(x, 1, 46, LID, metal) + rivet(x + 23, 20, metal) + rivet(x + 23, LID - 18, metal))
      .join('') +
    band(2, LID - 14, W - 4, 17, metal) +
    '</g>'
  );
}

/** The lid from below, leaning back. */
function openLid({ body, metal }: Look): string {
  const inner = mix(body, '#2a1c22', 0.62);
  const [defs, fill] = gradient([darken(inner, 0.2), inner, lighten(inner, 0.2)]);
  return (
    defs +
    path(`M6 ${LID + 14}L20 20Q24 2 46 2H${W - 46}Q${W - 24} 2 ${W - 20} 20L${W - 6} ${LID + 14}z`, metal) +
    path(`M18 ${LID + 10}L30 24Q33 12 50 12H${W - 50}Q${W - 33} 12 ${W - 30} 24L${W - 18} ${LID + 10}z`, fill) +
    line(`M28 20Q32 7 48 6H${W * 0.55}`, '#fff', 4, 'opacity=".5"')
  );
}

/** Everything that shows the inside. */
const OPENED = ['rays', 'back', 'well', 'beam', 'glow', 'star0', 'star1', 'star2'];

/** Share of "open" at which the lid springs. */
const POP = 0.46;

const gone: Tracks = { a: [[0, 0]] };
const appear = (until: number, full = 1): Tracks => ({
  a: [
    [0, 0, STEPPED],
    [POP, full * 0.7],
    [until, full],
  ],
});

function chest(name: string, look: Look, seconds = 1.2): SkeletonSource {
  const sprite = (part: string, w: number, h: number, svg: () => string): EffectSprite => ({
    name: `${name}${part}`,
    w,
    h,
    svg,
    page: 'chests',
  });
  const high = LID + (look.horns ? 20 : 0);
  const side = look.horns ? 36 : 0;
  const layers: Record<string, Layer> = {
    shadow: { sprite: GLOW, tint: 0x0e1216, alpha: 0.6, size: [340, 76], at: [0, 4] },
    rays: { sprite: RAYS, tint: look.light, size: 2, at: [0, BODY + 30], alpha: 0.85 },
    box: {},
    back: { on: 'box', sprite: sprite('Inside', W, LID + 14, () => openLid(look)), at: [0, BODY - 6], pivot: [0.5, 0] },
    well: { on: 'box', sprite: GLOW, tint: look.light, size: [300, 120], at: [0, BODY - 4] },
    beam: { on: 'box', sprite: GLOW, tint: 0xfffbe6, additive: true, size: [190, 300], at: [0, BODY + 26], alpha: 0.8 },
    front: {
      on: 'box',
      sprite: sprite('Front', W, BODY + 12, () => `<g transform="translate(0 10)">${front(look)}</g>`),
      at: [0, -2],
      pivot: [0.5, 0],
    },
    lid: {
      on: 'box',
      sprite: sprite('Lid', W + side * 2, high + 4, () => `<g transform="translate(${side} 0)">${lid(look)}</g>`),
      at: [0, BODY - 12],
      pivot: [0.5, 0],
    },
    glow: { sprite: GLOW, tint: look.light, additive: true, size: 5, at: [0, BODY + 10] },
    ...Object.fromEntries(
      repeat(3, (i): [string, Layer] => [
        `star${i}`,
        {
          sprite: i ? STAR : SPARK,
          ...(i ? {} : { angle: 90 }),
          additive: true,
          size: 1,
          at: [[0, -84, 92][i], BODY + [60, 46, 74][i]],
        },
      ]),
    ),
  };
  const open: EffectClip = {
    seconds,
    layers: {
      box: {
        // Something inside wants out.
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
          [POP, 1.14],
          [0.6, 0.94, EASE_IN_OUT],
          [0.74, 1.02, EASE_IN_OUT],
          [0.86, 1],
        ],
        sx: [
          [0, 1, EASE_IN_OUT],
          [0.42, 1.08, EASE_IN],
          [POP, 0.94],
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
          [POP, 0],
          [0.58, 190],
        ],
        r: [
          [POP, 0],
          [0.58, -24],
        ],
        sy: [
          [POP, 1],
          [0.58, 0.6],
        ],
        a: [
          [0, 1, STEPPED],
          [POP, 1, EASE_IN],
          [0.58, 0],
        ],
      },
      back: {
        ...appear(POP + 0.02),
        sy: [
          [POP, 0.1],
          [0.56, 1.12, EASE_IN_OUT],
          [0.66, 1],
        ],
      },
      well: appear(0.55),
      beam: {
        a: [
          [0, 0, STEPPED],
          [POP, 1],
          [0.62, 1, EASE_IN_OUT],
          [1, 0.5],
        ],
      },
      rays: {
        ...appear(0.7),
        s: [
          [POP, 0.2],
          [0.66, 1],
        ],
        r: [
          [POP, -40],
          [1, 0],
        ],
      },
      glow: {
        a: [
          [0, 0, STEPPED],
          [POP, 1, EASE_IN],
          [0.72, 0],
        ],
        s: [
          [POP, 0.5],
          [0.62, 1.1],
        ],
      },
      star0: gone,
      star1: gone,
      star2: gone,
    },
  };
  const stay: EffectClip = {
    seconds: 3,
    layers: {
      lid: gone,
      glow: gone,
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
            offset: i / 3 + 0.05,
          },
        ]),
      ),
    },
  };
  const closed = Object.fromEntries(
    Object.entries(layers).map(([key, layer]) => [key, OPENED.includes(key) ? { ...layer, hidden: true } : layer]),
  );
  const show = Object.fromEntries(OPENED.map((key) => [key, [[0, layers[key].sprite!.name]] as [number, string][]]));
  return effectWithClips(`ui/${name}`, 'async', [W, BODY + LID], closed, {
    open: { ...open, swaps: show },
    stay: { ...stay, swaps: show },
  });
}

const GOLD = '#f0b53a';

export const chests: SkeletonSource[] = [
  chest('chestBoss', { body: '#8a3a4c', metal: GOLD, light: 0xff8a5a, emblem: 'death-skull', horns: true }, 1.3),
  chest('chest1', { body: '#b57a48', metal: '#8d99a8', light: 0xffe7a8, emblem: 'pistol-gun', boards: true }),
  chest('chest2', { body: '#64834a', metal: '#a9b4a0', light: 0xb6f07a, emblem: 'mac-10', boards: true }),
  chest('chest3', { body: '#7d55c8', metal: '#c9d2e6', light: 0xd9a4ff, emblem: 'lee-enfield' }),
  chest('chest4', { body: '#d0452f', metal: GOLD, light: 0xffd24a, emblem: 'winged-sword' }),
  chest('chest5', { body: '#8f4fb0', metal: '#dccbe6', light: 0xd9a4ff, emblem: 'gears' }),
  chest('chest6', { body: '#d08a1f', metal: '#ffdf85', light: 0xffd98a, emblem: 'power-lightning' }),
];
