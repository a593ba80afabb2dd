/** Zombies on four legs: dogs, a boar, a drain cleaner, a crocodile, lion dancers and a New Year beast. */
import { emoji } from '../kit';
import { limb, shape, type Shape } from '../rig';
import { shadedEllipse, darken, softSpot, line, lighten, ellipse, path, rect, textAt } from '../shapes';
import { toSvg } from '../source';
import type { Beast } from './beast';
import { SKIN, eye, face, mouths } from './face';
import { hardHat } from './hats';
import { shadedBox, shaded } from './shading';

/**
 * Both colours of the leg come from `c`, one 0.2 lighter and one 0.26 darker. `length` has to
 * equal the first number of the beast's `legs`, because the knee bone is placed by that number and
 * not by the drawing. The dogs, for example, have legs of 24 and 26 and pass 24 here and 26 to
 * `lowerLeg`; a shorter drawing would leave a gap at the knee, and a longer one would stick out
 * below it. Beasts with hind parts of their own pass a greater `top` for them, which makes the
 * thighs thicker than the front legs.
 */
const upperLeg = (length: number, top: number, end: number, c: string): Shape =>
  limb(length, top, end, [lighten(c, 0.2), darken(c, 0.26)]);
/**
 * The knee is the origin, and y grows downwards. A half circle of radius `top` rounds off the
 * knee, so the joint stays closed when the leg bends. The shin stops 6 above the sole, where the
 * foot covers its end. The foot points left, as the heads do, and its sole is at `length`, which
 * has to equal the second number of `legs` for the feet to reach the ground. With a length of 26
 * and a `top` of 7.5 the box runs from -19.5 to 11.5 and from -8.5 to 29, which leaves 3 below the
 * sole.
 */
const lowerLeg = (length: number, top: number, c: string, toes = c): Shape =>
  shape(
    [-top - 12, -top - 1, 2 * top + 16, length + top + 4],
    () =>
      shaded(`M${-top} 0A${top} ${top} 0 0 1 ${top} 0L${top * 0.8} ${length - 6}H${-top * 0.8}Z`, darken(c, 0.06)) +
      shaded(
        `M${top * 0.9} ${length}H${-top - 8}Q${-top - 9} ${length - 10} ${-top} ${length - 12}H${top * 0.8}Z`,
        toes,
      ) +
      line(`M${-top - 3} ${length - 5}v4M${-top + 3} ${length - 6}v5`, darken(toes, 0.45), 2),
  );

/**
 * Holds what differs between the dogs, while bones and proportions are fixed in `dog`. `fur` also
 * sets the legs and, darkened, the jaw and the stripes on the back, so one value recolours most of
 * the animal. `patch` covers part of the back and of the face and a spot on the tail. `ear`
 * decides on the shape and also on whether the ears lie behind or in front of the skull. `vest` is
 * a colour and a switch at once: without it, neither the vest nor the sign on it is drawn.
 */
interface DogLook {
  fur: string;
  patch: string;
  ear: 'flop' | 'up';
  collar: string;
  vest?: string;
  /** Whether the dog has a bone in its mouth. */
  bone?: boolean;
}

/**
 * Each part is drawn around its own joint at 0,0, so moving an outline shifts it against its bone.
 * Pricked ears are drawn before the skull, which hides their bases, while a flopping ear comes
 * after the eyes and hangs over the skull. The head's box grows with the bone: a square of 68
 * turned by 14 degrees around x -62 reaches to about -103, beyond the usual -86. The near eye is
 * larger than the far one, which gives depth. The hind legs have their own thighs but no
 * `hindLower`, so `lower` serves all four legs.
 */
const dog = ({ fur: c, patch, ear, collar, vest, bone }: DogLook): Beast => ({
  shoulderToHip: 76,
  legs: [24, 26],
  neck: [-6, 16],
  size: [130, 112],
  parts: {
    body: shape(
      [-60, -34, 122, 64],
      () =>
        shaded(
          'M-50 -16C-50 -32 -30 -34 -8 -28C14 -24 40 -32 50 -18C58 -6 52 12 38 14C16 18 4 10 -12 16C-34 26 -50 10 -50 -16Z',
          c,
        ) +
        shaded('M6 -27C18 -24 36 -30 44 -24C46 -8 28 -4 16 -8C6 -12 4 -20 6 -27Z', patch) +
        line('M-14 -12q6 10 2 20M-2 -12q6 8 3 16M10 -8q5 6 3 12', darken(c, 0.45), 3, 'opacity=".7"') +
        (vest
          ? shaded('M-34 -31C-20 -34 -2 -30 10 -27L12 12C-4 12 -14 14 -26 20Q-38 0 -34 -31Z', vest) +
            textAt(-12, 0, 17, '巡', '#fff')
          : ''),
    ),
    head: shape(
      bone ? [-104, -70, 130, 114] : [-86, -70, 112, 92],
      () =>
        (ear === 'up'
          ? shaded('M-16 -40L-4 -70L10 -34Z', darken(c, 0.14)) +
            shaded('M-36 -42L-34 -70L-14 -46Z', c) +
            path('M-32 -48L-31 -62L-20 -47Z', '#c98a8a')
          : '') +
        shaded(
          'M14 6C22 -14 16 -44 -14 -48C-38 -50 -46 -34 -50 -24C-66 -24 -80 -18 -80 -8C-80 2 -66 4 -50 4C-34 6 -6 18 14 6Z',
          c,
        ) +
        shaded('M-8 -48C8 -46 18 -34 17 -18C4 -14 -6 -22 -8 -48Z', patch) +
        ellipse(-76, -14, 8, 6, '#2c2430') +
        path('M-66 2l4 10l5 -9zM-52 4l4 9l5 -8z', '#fff8e0') +
        eye(-36, -26, 8, 'mad', c, 'far') +
        eye(-14, -27, 10, 'wide', c, 'near') +
        (ear === 'flop' ? shaded('M2 -44C22 -44 26 -20 18 -4C8 -6 2 -24 2 -44Z', darken(c, 0.22)) : '') +
        `<g transform="translate(8,4) rotate(-24)">${shadedBox(-9, -12, 11, 26, 4, collar)}${ellipse(-6, 12, 5, 5, '#ffd25e')}</g>` +
        (bone ? `<g transform="translate(-62,6) rotate(14)">${emoji('bone', -34, -34, 68)}</g>` : ''),
    ),
    jaw: shape(
      [-72, -4, 74, 30],
      () =>
        shaded('M-4 -2C-20 4 -50 0 -66 2C-70 12 -50 18 -30 16C-14 14 -2 10 -4 -2Z', darken(c, 0.16)) +
        path('M-60 4C-50 10 -30 10 -12 4L-10 0H-60Z', '#7a2440') +
        path('M-62 4l4 -8l4 8zM-46 4l3 -7l4 7z', '#fff8e0'),
    ),
    tail: shape(
      [-8, -46, 50, 60],
      () => shaded('M-6 -4C6 -6 14 -20 16 -42C30 -32 26 0 2 12Z', c) + path('M12 -30l8 4l-6 6z', patch),
    ),
    upper: upperLeg(24, 11, 8, c),
    lower: lowerLeg(26, 7.5, c),
    hindUpper: upperLeg(24, 14, 9, c),
  },
});

/**
 * Returns bare markup and not a `Shape`, so the caller sets the box and can paint behind or over
 * the head: the New Year beast puts flames before it, and another horn and a red glow after it.
 * The nine tufts of the mane bulge in the middle, with x at 20 for the first, 30 for the fifth and
 * 20 for the last, and cover the back edge of the face. The angry lids have to come after the
 * eyes, as they cut off their tops; without `mood` they are left out. The brows are painted last,
 * over the lids.
 */
const lionHead = (color: string, hair: string, horn: string, mood?: 'angry'): string =>
  shaded(
    'M30 26C46 -10 44 -78 8 -92C-30 -104 -66 -84 -72 -48C-92 -46 -102 -34 -98 -20C-94 -6 -70 -4 -50 -2C-30 12 4 34 30 26Z',
    color,
  ) +
  Array.from({ length: 9 }, (_, i) =>
    shadedEllipse(30 - Math.abs(i - 4) * 2.5, -96 + i * 15, 20, 17, i % 2 ? darken(hair, 0.08) : hair),
  ).join('') +
  shaded('M-34 -90Q-50 -128 -26 -140Q-28 -112 -8 -96Z', horn) +
  shadedEllipse(-86, -36, 15, 12, '#ffd25e') +
  ellipse(-92, -34, 4, 3.4, '#5a2a1a') +
  path('M-78 -8l6 14l7 -13zM-58 -5l6 13l7 -12zM-36 0l5 12l7 -10z', '#fff8e0') +
  [-40, 2]
    .map(
      (x, i) =>
        shadedEllipse(x, -56, 19 + i * 3, 18 + i * 3, '#fffbe8') +
        ellipse(x - 5, -54, 9, 9, '#e2492f') +
        ellipse(x - 6, -54, 4.5, 4.5, '#1d1a2b') +
        ellipse(x - 9, -61, 3.5, 3.5, '#fff'),
    )
    .join('') +
  (mood === 'angry'
    ? shaded('M-68 -80L-16 -58L-18 -76L-64 -92Z', darken(color, 0.15)) +
      shaded('M-16 -58L38 -84L30 -100L-14 -78Z', darken(color, 0.15))
    : '') +
  shaded('M-64 -78Q-40 -92 -18 -76Q-40 -82 -62 -70Z', hair) +
  shaded('M-14 -84Q12 -98 34 -76Q10 -84 -12 -76Z', hair);

/**
 * Keyed by the zombie's id. Boxes give x, y, width and height around a joint, so an outline that
 * grows may need a larger box. The jaw bone sits on the head's joint without an offset, so both
 * are drawn around the same origin; the drain cleaner therefore scales both by the same 0.82. Only
 * he has `hindLower`, in another colour than his arms. The crocodile, the lion dancers and the New
 * Year beast set no hind parts and use `upper` and `lower` for all legs. `legs` sets the height:
 * 14 + 18 = 32 for the crocodile, 66 for the lion dancers.
 */
export const BEASTS: Record<number, Beast> = {
  // Watchdog, patrol dog and the butcher's dog
  15: dog({ fur: '#c9a46a', patch: SKIN.moss, ear: 'flop', collar: '#e2492f' }),
  32: dog({ fur: '#7a5c48', patch: '#2f2a36', ear: 'up', collar: '#2f4f86', vest: '#2f4f86' }),
  36: dog({ fur: '#efe3cd', patch: '#4a3a3e', ear: 'flop', collar: '#8d2f45', bone: true }),
  // Boar
  39: {
    shoulderToHip: 82,
    legs: [16, 18],
    neck: [-2, 6],
    size: [150, 112],
    parts: {
      body: shape(
        [-72, -62, 142, 92],
        () =>
          Array.from({ length: 13 }, (_, i) =>
            shaded(`M${-50 + i * 8} ${-34 - Math.sin((i / 12) * 3) * 9}l${3 + (i % 3)} -17l8 16z`, '#2f2a30'),
          ).join('') +
          shaded(
            'M-60 -14C-62 -44 -26 -50 0 -46C30 -42 56 -34 58 -8C58 14 36 24 0 24C-36 24 -58 12 -60 -14Z',
            '#5c4a42',
          ) +
          shaded('M-40 12C-16 24 20 24 42 12C30 26 -28 28 -40 12Z', '#8a7262') +
          line('M-34 -22l5 14M-16 -28l4 16M4 -26l4 16M24 -22l4 14M-26 0l4 12M-4 -2l4 12M16 -2l4 11', '#3d322f', 3.4) +
          shaded('M-56 -30Q-30 -46 0 -44Q26 -42 44 -30Q16 -36 -8 -36Q-34 -38 -56 -30Z', '#dfe9ef', 'opacity=".9"'),
      ),
      head: shape(
        [-94, -64, 122, 92],
        () =>
          shaded('M-6 -40L4 -62L20 -34Z', '#4a3b36') +
          shaded(
            'M18 8C28 -16 18 -44 -10 -46C-34 -46 -48 -30 -58 -20C-72 -18 -84 -14 -84 -2C-84 10 -66 10 -52 10C-34 18 0 22 18 8Z',
            '#6a554b',
          ) +
          shadedEllipse(-80, -5, 10, 14, '#c98a7a') +
          ellipse(-83, -9, 2.6, 3.6, '#4a2a2a') +
          ellipse(-82, 1, 2.6, 3.6, '#4a2a2a') +
          eye(-40, -26, 7, 'red', '#6a554b', 'far') +
          eye(-18, -28, 9, 'red', '#6a554b', 'near') +
          shaded('M-56 8C-62 -10 -72 -22 -66 -32C-54 -24 -46 -8 -46 8Z', '#fff3d6') +
          shaded('M-32 12C-38 -6 -46 -16 -42 -28C-30 -20 -20 -4 -20 12Z', '#fff8e6'),
      ),
      jaw: shape([-72, -4, 74, 30], () =>
        shaded('M-2 2C-20 8 -48 4 -62 4C-64 14 -44 20 -28 18C-12 16 0 12 -2 2Z', '#54433c'),
      ),
      tail: shape(
        [-8, -30, 40, 44],
        () => line('M-2 0q14 -4 16 -18', '#5c4a42', 6) + shaded('M10 -16L24 -28L20 -10Z', '#2f2a30'),
      ),
      upper: upperLeg(16, 13, 9, '#4f403a'),
      lower: lowerLeg(18, 7.5, '#4a3b36', '#2f2a30'),
      hindUpper: upperLeg(16, 16, 10, '#5c4a42'),
    },
  },
  // Drain cleaner on all fours, with a manhole cover on his back
  29: {
    shoulderToHip: 62,
    legs: [20, 24],
    neck: [-10, 6],
    size: [120, 112],
    isJawInFront: true,
    parts: {
      body: shape(
        [-66, -58, 128, 84],
        () =>
          shaded('M-46 -10C-44 -26 40 -30 48 -8C52 8 44 18 24 16C0 12 -20 20 -38 14C-46 10 -48 0 -46 -10Z', '#ffc53a') +
          rect(-30, -2, 66, 7, '#f4f1d0') +
          shaded('M-56 -22C-54 -52 50 -58 58 -24C60 -14 -56 -8 -56 -22Z', '#59657a') +
          path('M-56 -22C-40 -10 44 -12 58 -24L58 -18C44 -6 -40 -2 -56 -15Z', '#323a48') +
          line('M-34 -34Q0 -46 38 -38M-40 -26Q0 -38 46 -30', '#8b98b0', 3.4) +
          line('M-14 -44L-20 -20M10 -46L8 -20M30 -42L34 -22', '#8b98b0', 3.4, 'opacity=".7"'),
      ),
      head: shape(
        [-78, -108, 130, 128],
        () =>
          `<g transform="rotate(-6) scale(.82)">${face({ skin: SKIN.rust, eyes: 'wide', mark: 'spots' })}${hardHat('#f4f6fa')}${softSpot(-24, -92, 30, 24, '#fffbd0', 0.95)}${ellipse(-24, -92, 10, 9, '#fffdf0')}</g>`,
      ),
      jaw: shape([-44, -34, 50, 50], () => `<g transform="scale(.82)">${toSvg(mouths(SKIN.rust).mouth.svg)}</g>`),
      upper: upperLeg(20, 10, 9, '#ffc53a'),
      lower: lowerLeg(24, 8, SKIN.rust),
      hindUpper: upperLeg(20, 13, 10, '#3f5f86'),
      hindLower: lowerLeg(24, 9, '#3f5f86', '#2c4260'),
    },
  },
  // Crocodile
  116: {
    shoulderToHip: 118,
    legs: [14, 18],
    neck: [-14, 4],
    size: [230, 100],
    parts: {
      body: shape(
        [-86, -48, 176, 80],
        () =>
          shaded(
            'M-74 -14C-70 -36 -20 -42 20 -38C56 -34 78 -20 80 -6C78 12 40 22 0 22C-40 22 -74 14 -74 -14Z',
            '#5f9a5a',
          ) +
          shaded('M-64 4C-30 14 40 14 74 0C66 16 30 24 0 24C-32 24 -56 18 -64 4Z', '#d9d39a') +
          Array.from({ length: 8 }, (_, i) =>
            shaded(`M${-58 + i * 17} ${-30 - Math.sin((i / 7) * 3) * 7}l9 -15l9 14z`, '#3f7a48'),
          ).join('') +
          line('M-30 -14q6 8 12 0M0 -18q6 8 12 0M30 -14q6 8 12 0', '#3f7a48', 4) +
          `<g transform="translate(-60,-20) rotate(12)">${rect(0, -8, 9, 44, '#e2355a', 3)}${shadedBox(-10, 30, 28, 18, 3, '#e2355a')}${textAt(4, 43, 12, '平安', '#ffe27a')}</g>`,
      ),
      head: shape(
        [-130, -56, 150, 78],
        () =>
          shaded(
            'M12 8C20 -12 14 -40 -14 -44C-30 -46 -40 -38 -46 -28C-76 -26 -104 -26 -118 -22C-128 -18 -126 -4 -116 -2C-80 2 -30 12 12 8Z',
            '#6fae62',
          ) +
          Array.from({ length: 8 }, (_, i) => path(`M${-114 + i * 13} ${-2 + i}l4.5 12l5 -11z`, '#fff8e0')).join('') +
          ellipse(-112, -22, 5, 4, '#2f5a38') +
          eye(-32, -36, 10, 'red', '#6fae62', 'far') +
          eye(-8, -37, 13, 'red', '#6fae62', 'near') +
          line('M-96 -16H-56', lighten('#6fae62', 0.4), 4, 'opacity=".5"'),
      ),
      jaw: shape(
        [-118, -6, 130, 36],
        () =>
          shaded('M8 0C-30 6 -80 0 -112 2C-118 12 -96 20 -60 22C-26 24 8 20 8 0Z', '#d9d39a') +
          path('M-106 4C-70 10 -30 10 -4 4V0H-106Z', '#8d2f45') +
          Array.from({ length: 6 }, (_, i) => path(`M${-102 + i * 14} 5l4 -10l5 10z`, '#fff8e0')).join(''),
      ),
      tail: shape(
        [-14, -34, 130, 60],
        () =>
          shaded('M-10 -14C30 -20 60 -26 108 -8C70 0 40 20 -8 18Z', '#5f9a5a') +
          Array.from({ length: 5 }, (_, i) =>
            shaded(`M${4 + i * 17} ${-15 - (i < 3 ? 2 : -1)}l8 -13l8 13z`, '#3f7a48'),
          ).join(''),
      ),
      upper: upperLeg(14, 13, 11, '#5f9a5a'),
      lower: lowerLeg(18, 10, '#5f9a5a', '#4a8450'),
    },
  },
  // Lion dancers: two men under one costume
  194: {
    shoulderToHip: 116,
    legs: [32, 34],
    neck: [-14, 18],
    size: [200, 200],
    parts: {
      body: shape(
        [-84, -56, 176, 108],
        () =>
          shaded(
            'M-70 -24C-60 -52 -10 -50 20 -46C56 -44 80 -30 78 4C78 20 74 32 70 38L-66 38C-74 10 -76 -8 -70 -24Z',
            '#e2355a',
          ) +
          Array.from({ length: 5 }, (_, r) =>
            Array.from({ length: 10 }, (_, i) =>
              ellipse(-62 + i * 14 + (r % 2) * 7, -32 + r * 14, 5.5, 5, r % 2 ? '#ffc53a' : '#ff7a5e'),
            ).join(''),
          ).join('') +
          Array.from({ length: 11 }, (_, i) => shaded(`M${-70 + i * 13} 32h13l-2 16q-4 5 -9 0z`, '#fff3d0')).join('') +
          line('M-66 32H72', '#ffc53a', 7),
      ),
      head: shape([-112, -146, 176, 190], () => lionHead('#e2355a', '#fff3d0', '#ffc53a')),
      jaw: shape(
        [-94, -6, 110, 56],
        () =>
          shaded('M8 6C-20 12 -56 0 -84 2C-90 18 -60 30 -34 30C-10 30 8 24 8 6Z', '#ffc53a') +
          path('M-78 4C-50 12 -24 12 -4 8V0H-78Z', '#8d2f45') +
          Array.from({ length: 6 }, (_, i) => shaded(`M${-76 + i * 12} 20h12l-3 22q-4 4 -7 0z`, '#fff3d0')).join(''),
      ),
      tail: shape([-14, -50, 60, 64], () =>
        shaded('M-8 6C10 0 14 -20 12 -40C34 -44 44 -16 34 4C24 18 4 20 -8 6Z', '#fff3d0'),
      ),
      upper: upperLeg(32, 14, 13, '#ffc53a'),
      lower: lowerLeg(34, 12, '#ffc53a', SKIN.moss),
    },
  },
  // New Year beast
  198: {
    shoulderToHip: 126,
    legs: [30, 30],
    neck: [-16, 20],
    size: [230, 210],
    parts: {
      body: shape(
        [-92, -72, 190, 116],
        () =>
          shaded(
            'M-80 -18C-76 -50 -30 -56 10 -48C50 -44 84 -34 86 -4C86 22 50 34 6 32C-40 32 -82 24 -80 -18Z',
            '#7a3a9c',
          ) +
          shaded('M-64 14C-30 26 40 28 74 10C64 32 30 36 0 36C-34 36 -58 30 -64 14Z', '#d9a4ff') +
          Array.from({ length: 7 }, (_, i) =>
            shaded(`M${-52 + i * 18} -44q4 -20 18 -26q-4 14 4 28z`, i % 2 ? '#ff8a3c' : '#ffc53a'),
          ).join('') +
          Array.from(
            { length: 8 },
            (_, i) =>
              `<path d="M${-50 + (i % 4) * 30} ${-16 + Math.floor(i / 4) * 20}a9 9 0 1 1 9 9" fill="none" stroke="#ffc53a" stroke-width="4" stroke-linecap="round"/>`,
          ).join(''),
      ),
      head: shape(
        [-120, -170, 190, 214],
        () =>
          Array.from({ length: 9 }, (_, i) =>
            shaded(
              `M10 ${-96 + i * 14}q30 -22 ${46 - Math.abs(i - 4) * 4} -10q-14 8 -16 26z`,
              i % 2 ? '#ff6a2c' : '#ffc53a',
            ),
          ).join('') +
          lionHead('#8f4ab5', '#ff8a3c', '#f4e3b0', 'angry') +
          shaded('M-4 -92Q6 -138 46 -152Q30 -120 26 -88Z', '#f4e3b0') +
          softSpot(-40, -56, 34, 34, '#ff4a3a', 0.4) +
          softSpot(2, -56, 36, 36, '#ff4a3a', 0.4),
      ),
      jaw: shape(
        [-96, -6, 112, 48],
        () =>
          shaded('M8 6C-20 12 -56 0 -86 2C-92 18 -62 32 -36 32C-10 32 8 26 8 6Z', '#7a3a9c') +
          path('M-80 4C-50 14 -24 14 -4 8V0H-80Z', '#8d1f3a') +
          path('M-78 5l6 -16l7 16zM-56 8l5 -12l6 12zM-34 10l5 -11l6 11z', '#fff8e0'),
      ),
      tail: shape(
        [-16, -92, 100, 116],
        () =>
          shaded('M-10 10C20 8 36 -14 34 -44C20 -50 30 -84 58 -90C52 -74 80 -66 76 -40C72 -6 34 26 -4 22Z', '#ff8a3c') +
          shaded('M30 -46C26 -62 40 -76 52 -78C48 -64 66 -58 62 -40C58 -28 36 -30 30 -46Z', '#ffe27a'),
      ),
      upper: upperLeg(30, 20, 16, '#7a3a9c'),
      lower: lowerLeg(30, 15, '#7a3a9c', '#ffc53a'),
    },
  },
};
