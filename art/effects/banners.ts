/** Banners across the screen that announce a wave, a boss, doubled attack power or the open exit. */
import { EASE_IN, EASE_IN_OUT, LINEAR, STEPPED } from '../rig/keyframes';
import { gradient } from '../kit';
import type { SkeletonSource } from '../source';
import { line, ellipse, path, rect } from '../shapes';
import { repeat, effect, type Layer, type EffectSprite } from './effect';
import { BAND, GLOW, emojiSprite } from './sprites';

const BANNER_WIDTH = 760;

/**
 * The stripes are white so that each banner's strip tint can colour them. The strips are as wide
 * as the banner and slide up to 60 units sideways, so their ends come into view; the fade at both
 * ends of the gradient hides them, along with the corner of the first stripe that starts at x =
 * -3.
 */
const HAZARD: EffectSprite = {
  name: 'hazard',
  w: 380,
  h: 12,
  density: 1,
  svg: () => {
    const [defs, fill] = gradient(['#fff0', [0.14, '#fff'], [0.86, '#fff'], '#fff0'], [0, 0, 1, 0]);
    return defs + path(repeat(16, (i) => `M${i * 24 + 6} 0h12l-9 12h-12z`).join(''), fill);
  },
};

/** Bold text with a dark outline and a gradient that is lighter at the top. */
const textSprite = (
  name: string,
  text: string,
  colors: readonly [string, string],
  outlineColor: string,
): EffectSprite => {
  // A full-width character takes 72 units plus 5 of letter spacing, so 78 per character leaves the
  // remaining 28 as room for the outline. Four characters give 340 and six give 496.
  const [w, h] = [text.length * 78 + 28, 104];
  return {
    name,
    w,
    h,
    svg: () => {
      const [defs, fill] = gradient([...colors], [0, 0.1, 0, 1]);
      const draw = (more: string, y = 76): string =>
        `<text x="${w / 2}" y="${y}" font-size="72" letter-spacing="5" font-family="ZCOOL KuaiLe" text-anchor="middle" ${more}>${text}</text>`;
      // The order matters, because each copy covers part of the one before. The first lies 5 units
      // lower and looks like the thickness of the letters. The stroke of the second reaches 6
      // units to either side of the letter edge, and the third covers its inner half, so that only
      // the outer part remains as an outline.
      return (
        defs +
        draw(`fill="${outlineColor}" stroke="${outlineColor}" stroke-width="14" stroke-linejoin="round"`, 81) +
        draw(`fill="#fff" stroke="${outlineColor}" stroke-width="12" stroke-linejoin="round"`) +
        draw(`fill="${fill}" stroke="${fill}" stroke-width="1.6"`)
      );
    },
  };
};

interface BannerOptions {
  text: string;
  icon: EffectSprite;
  /** Colours of the band, the hazard strips and the glow behind the icon. */
  tints: [band: number, strips: number, light: number];
  /**
   * The top colour comes first, then the bottom one.
   */
  letterColors: readonly [string, string];
  outlineColor: string;
  /**
   * Merged into the icon's layer after its sprite and position, but before its fade. Scale and
   * rotation tracks work here, while an `a` track would be replaced by the banner's own.
   */
  iconAnimation: Layer;
}

/**
 * Key times are fractions of this length, so 0.14 is about 0.31 seconds after the start.
 */
const SECONDS = 2.2;
/** The banner is fully visible from `IN` until `OUT`. Both are fractions of the clip. */
const [IN, OUT] = [0.14, 0.86];

/**
 * Builds the layers from back to front: band, hazard strips, text, glow and icon. The band unfolds
 * vertically first, the text then flies in from the right, and after `OUT` it leaves to the left
 * while the rest closes or fades.
 */
function banner(
  name: string,
  { text, icon, tints, letterColors, outlineColor, iconAnimation }: BannerOptions,
): SkeletonSource {
  const sprite = textSprite(`${name}Words`, text, letterColors, outlineColor);
  // Moves the text to the right to make room for the icon, so that both together are centred. With
  // four characters the text sprite spans -126 to 214, and the icon, 88 wide and centred at -168,
  // spans -212 to -124.
  const shift = 44;
  // With direction 1 the strip moves from x = -60 to 60, with -1 the other way, so the two strips
  // slide in opposite directions during the whole clip.
  const strip = (y: number, direction: number): Layer => ({
    sprite: HAZARD,
    tint: tints[1],
    size: [BANNER_WIDTH, 15],
    at: [0, y],
    x: [
      [0, -direction * 60, LINEAR],
      [1, direction * 60],
    ],
    a: [
      [0, 0],
      [0.08, 1, LINEAR],
      [OUT, 1, EASE_IN],
      [1, 0],
    ],
  });
  return effect(
    `effect/${name}`,
    'async',
    SECONDS,
    [BANNER_WIDTH, 150],
    [
      {
        sprite: BAND,
        tint: tints[0],
        alpha: 0.88,
        size: [BANNER_WIDTH, 116],
        sy: [
          [0, 0.05],
          [0.08, 1.1, EASE_IN_OUT],
          [IN, 1, LINEAR],
          [OUT, 1, EASE_IN],
          [1, 0],
        ],
      },
      strip(63, 1),
      strip(-63, -1),
      {
        sprite,
        at: [shift, 0],
        x: [
          [0, 460],
          [IN, -12, EASE_IN_OUT],
          [0.2, 0, LINEAR],
          [OUT, 0, EASE_IN],
          [1, -420],
        ],
        s: [
          [IN, 1, EASE_IN_OUT],
          [0.24, 1.06, EASE_IN_OUT],
          [0.34, 1],
        ],
        a: [
          [0, 0],
          [0.06, 1, LINEAR],
          [OUT, 1, EASE_IN],
          [0.98, 0],
        ],
      },
      {
        sprite: GLOW,
        tint: tints[2],
        additive: true,
        size: 2,
        at: [shift - sprite.w / 2 - 42, 0],
        a: [
          [0.06, 0],
          [0.14, 1, EASE_IN_OUT],
          [0.34, 0.45, EASE_IN_OUT],
          [0.54, 1, EASE_IN_OUT],
          [0.74, 0.45, EASE_IN_OUT],
          [OUT, 0.8],
          [0.96, 0],
        ],
      },
      {
        sprite: icon,
        at: [shift - sprite.w / 2 - 42, 2],
        ...iconAnimation,
        a: [
          [0, 0, STEPPED],
          [0.05, 1, LINEAR],
          [OUT, 1, EASE_IN],
          [0.96, 0],
        ],
      },
    ],
  );
}

const pulse: Layer = {
  s: [
    [0, 0.2],
    [IN, 1.25, EASE_IN_OUT],
    [0.24, 1, EASE_IN_OUT],
    [0.44, 1.14, EASE_IN_OUT],
    [0.54, 1, EASE_IN_OUT],
    [0.74, 1.14, EASE_IN_OUT],
    [OUT, 1],
  ],
};

/**
 * Shared by both banners about doubled attack power, which add only their own text.
 */
const STRONGER_ATTACKS: Omit<BannerOptions, 'text'> = {
  icon: emojiSprite('crossed-swords', 88),
  tints: [0x6b2a10, 0xff7a3a, 0xff7a2a],
  letterColors: ['#fff0d0', '#ff8a3a'],
  outlineColor: '#3f1408',
  iconAnimation: pulse,
};

const DOOR: EffectSprite = {
  name: 'openDoor',
  w: 88,
  h: 88,
  svg: () => {
    const [defs, fill] = gradient(['#f6ffd8', '#b8f27a']);
    const [d2, wood] = gradient(['#8f6a48', '#5f4430'], [0, 0, 1, 0]);
    // Both gradient definitions must be in the output, because the fills refer to them. Later
    // shapes cover earlier ones: the bright opening spans x = 21 to 67, and the door leaf hides it
    // up to 40, which leaves the right part for the arrow.
    return (
      defs +
      d2 +
      rect(14, 4, 60, 80, '#3d4f5c', 8) +
      rect(21, 11, 46, 73, fill, 3) +
      path('M21 11L40 20V88L21 84z', wood) +
      ellipse(35, 54, 2.6, 2.6, '#ffd25e') +
      line('M48 48H62M56 40L64 48L56 56', '#3f9a2c', 6.5)
    );
  },
};

/**
 * The name becomes part of the output path `effect/…` and of the text sprite's name, so each
 * banner needs its own.
 */
export const banners: SkeletonSource[] = [
  banner('warning', {
    text: '尸潮来袭',
    icon: emojiSprite('warning', 88),
    tints: [0x7c1f1c, 0xffc23a, 0xff8a3a],
    letterColors: ['#fff6c0', '#ffb52e'],
    outlineColor: '#4a0f10',
    iconAnimation: pulse,
  }),
  banner('boss', {
    text: '首领出现',
    icon: emojiSprite('ogre', 88),
    tints: [0x37204f, 0xff5a4a, 0xff3f5c],
    letterColors: ['#ffe0d8', '#ff5a46'],
    outlineColor: '#260d2c',
    iconAnimation: {
      s: [
        [0, 2.6],
        [IN, 0.92, EASE_IN_OUT],
        [0.2, 1.06, EASE_IN_OUT],
        [0.26, 1],
      ],
      r: [
        [0.3, 0, EASE_IN_OUT],
        [0.36, -9, EASE_IN_OUT],
        [0.42, 9, EASE_IN_OUT],
        [0.48, -7, EASE_IN_OUT],
        [0.54, 0],
      ],
    },
  }),
  banner('warningAtk', { text: '攻击翻倍', ...STRONGER_ATTACKS }),
  banner('warningBossAtk', { text: '首领攻击翻倍', ...STRONGER_ATTACKS }),
  banner('kaikouchuxian', {
    text: '出口已打开',
    icon: DOOR,
    tints: [0x1f4a34, 0x9fe066, 0xa8f06a],
    letterColors: ['#f6ffe0', '#8fe04e'],
    outlineColor: '#10301f',
    iconAnimation: pulse,
  }),
];
