/** Pictures of heroes' heads for the UI, with the frames, quality marks and banners around them. */
import { gradient, QUALITY_COLORS, uniqueId } from '../kit';
import { trunk, type Shape } from '../rig';
import { darken, lighten, mix, ellipse, path, rect } from '../shapes';
import { toSvg, type Picture } from '../source';
import { headOf } from './figure';
import { shadesOf, type HeroLook } from './looks';

/**
 * Side of the background and the frame. `backdrop` and `rim` also contain numbers derived from it,
 * such as the centre 58 and the mirror axis at 116, so changing this constant alone isn't enough.
 */
const CELL = 116;
const HEAD = 100;

/**
 * `svg` is a function, so the picture is drawn when it is needed and not when the list is built.
 * Inside this function, the parameter `path` hides the imported shape of that name.
 */
export const atlasPicture = (path: string, w: number, h: number, svg: () => string, atlas = 'heads'): Picture => ({
  path: `img/${path}`,
  bundle: 'async',
  atlas,
  w,
  h,
  svg,
});

/** Height of the head above the neck, for hairstyles and hats that extend above the skull. */
// prettier-ignore
const HEADWEAR_HEIGHTS: Partial<Record<string, number>> = {
  rider: 153, lion: 142, bolt: 142, fox: 146, apsara: 146, taoist: 132, panda: 132, lanterns: 126, topknot: 134,
  cook: 128, nurse: 124, spaceHelmet: 124, builder: 126, mechanic: 130, welder: 132,
  perm: 136, bun: 138, buns: 126, messy: 124,
};
/**
 * Hair styles and hats share one table, so their names must not clash. Names without an entry
 * count as 0, and the result is at least 118. For example, `messy` hair (124) with a `headlamp`
 * (no entry) gives 124.
 */
const heightOf = ({ hair, hats = [] }: HeroLook): number =>
  Math.max(118, ...[hair?.[0] ?? '', ...hats].map((worn) => HEADWEAR_HEIGHTS[worn] ?? 0));

/** Draws a hero's head and shoulders in a square with rounded lower corners. */
export function bust(look: HeroLook, size = HEAD): string {
  // The tallest point is placed 80% of the size above the neck, which is at 83%. In a picture of
  // 100, any headwear therefore ends about 3 below the top edge. A height of 153 gives a scale of
  // 0.52, and the default 118 gives 0.68, so tall hats make the head smaller.
  const k = (size * 0.8) / heightOf(look);
  // The id must be unique because `shard` puts a bust with its clip into a picture that has
  // another clip.
  const clip = uniqueId();
  const girth = 84 * (look.girth ?? 1);
  const chest: Shape = trunk(52, girth, girth * 1.1, shadesOf(look.top), look.chest, look.overChest);
  // The clip cuts the chest at `size` - 2 and begins at y = -60, well above the picture. The chest
  // is painted before the head, so the head covers the neck opening.
  return (
    `<clipPath id="${clip}"><path d="M-40 -60H${size + 40}V${size - 16}q0 14 -14 14H${14}q-14 0 -14 -14z"/></clipPath><g clip-path="url(#${clip})">` +
    `<g transform="translate(${size / 2 + 1} ${size * 0.83}) scale(${k})"><g transform="translate(0 50)">${toSvg(chest.svg)}</g>${headOf(look)}</g></g>`
  );
}

/** Draws a hero's shard: a jigsaw piece with the hero's head. */
export function shard(look: HeroLook, quality: number): string {
  // The colours are stored two places further on, so quality 0 is at index 2. A quality without
  // colours fails here, at the destructuring.
  const [light, dark] = QUALITY_COLORS[quality + 2];
  // This outline is used four times: as the clip, the shadow, the filling and the border. It has
  // knobs at the top and on the right and a notch on the left.
  const piece =
    'M14 26q0 -8 8 -8H40q-4 -16 10 -16t10 16H78q8 0 8 8V44q16 -4 16 10t-16 10V82q0 8 -8 8H22q-8 0 -8 -8V64q12 4 12 -10t-12 -10Z';
  const [defs, fill] = gradient([lighten(light, 0.5), light]);
  const clip = uniqueId();
  // The border is drawn after the bust and hides the edge where the bust is clipped. The shadow is
  // the same piece, 4 lower.
  return (
    `${defs}<clipPath id="${clip}"><path d="${piece}"/></clipPath><g transform="translate(-3 2) scale(1)">` +
    `<path d="${piece}" fill="${darken(dark, 0.3)}" transform="translate(0 4)"/><path d="${piece}" fill="${fill}"/>` +
    `<g clip-path="url(#${clip})"><g transform="translate(12 14)">${bust(look, 80)}</g></g>` +
    `<path d="${piece}" fill="none" stroke="${dark}" stroke-width="5" stroke-linejoin="round"/>` +
    `<path d="M20 30q0 -6 6 -6H42" fill="none" stroke="#fff" stroke-width="3" stroke-linecap="round" opacity=".8"/></g>`
  );
}

/** The background of a head, in the colour of the hero's quality. */
function backdrop(quality: number): string {
  const [light, dark] = QUALITY_COLORS[quality + 2];
  // This `rim` is a fill and hides the function of that name.
  const [d1, rim] = gradient([light, dark]);
  const [d2, well] = gradient([lighten(light, 0.35), mix(light, dark, 0.55)]);
  const clip = uniqueId();
  // Eight wedges meet in the centre (58, 66), turned by 14, 59, 104 degrees and so on. They are
  // longer than the inner field is wide, so the clip has to trim them.
  const rays = Array.from(
    { length: 8 },
    (_, i) => `<path d="M58 66L50 -20H66Z" transform="rotate(${i * 45 + 14} 58 66)"/>`,
  ).join('');
  // The clip repeats the rectangle of the inner field and must match it. The dark plate at the
  // bottom ends at 114 and the coloured one at 110, which leaves a darker edge 4 high.
  return (
    d1 +
    d2 +
    `<clipPath id="${clip}"><rect x="8" y="8" width="100" height="97" rx="17"/></clipPath>` +
    rect(2, 5, CELL - 4, CELL - 7, darken(dark, 0.35), 24) +
    rect(2, 2, CELL - 4, CELL - 8, rim, 24) +
    rect(8, 8, 100, 97, well, 17) +
    `<g clip-path="url(#${clip})"><g fill="#fff" opacity=".16">${rays}</g>` +
    ellipse(58, 112, 62, 22, darken(dark, 0.2), 'opacity=".55"') +
    `</g>` +
    rect(14, 4, 88, 4, '#fff', 2, 'opacity=".55"')
  );
}

/** The frame over a head, with a dark strip for the level. */
function rim(quality: number): string {
  const [light, dark] = QUALITY_COLORS[quality + 2];
  const [d1, fill] = gradient([lighten(light, 0.3), dark]);
  // Both ends have the same colour and differ in their alpha, so the strip fades in without a
  // change of hue.
  const [d2, shade] = gradient(['#1c222a00', '#1c222a'], [0, 0, 0, 1]);
  const clip = uniqueId();
  // The middle stays empty so that the head shows through. The corner piece is drawn for the left
  // side, and for i = 1 it is mirrored: x becomes 116 - x.
  return (
    d1 +
    d2 +
    `<clipPath id="${clip}"><rect x="6" y="6" width="104" height="101" rx="19"/></clipPath>` +
    `<g clip-path="url(#${clip})"><rect x="0" y="74" width="116" height="34" fill="${shade}" opacity=".75"/></g>` +
    `<rect x="5" y="5" width="106" height="102" rx="21" fill="none" stroke="${fill}" stroke-width="6"/>` +
    [0, 1]
      .map(
        (i) =>
          `<g transform="translate(${i ? 116 : 0} 0) scale(${i ? -1 : 1} 1)">${path('M2 92V104q0 8 8 8H26Z', dark)}${path('M4 96V104q0 6 6 6H20Z', light)}</g>`,
      )
      .join('')
  );
}

/**
 * The index is the quality. `headPictures` makes a mark for each entry, so a new letter also needs
 * colours at its index + 2.
 */
const QUALITY_LETTERS = ['N', 'R', 'SR', 'SSR', 'UR'];

export function qualityMark(quality: number): string {
  const [light, dark] = QUALITY_COLORS[quality + 2];
  const [d, fill] = gradient(['#ffffff', lighten(light, 0.3), light]);
  const text = QUALITY_LETTERS[quality];
  // Three copies of the text lie on top of each other: a wide dark outline 3 lower, a narrower
  // one, and the bright letters. The skew moves the baseline about 6.7 to the left, and the shift
  // by 10 makes up for it.
  return (
    d +
    `<g transform="translate(10 0) skewX(-10)" font-family="ZCOOL KuaiLe" font-size="38">` +
    `<text y="38" fill="${darken(dark, 0.45)}" stroke="${darken(dark, 0.45)}" stroke-width="9" stroke-linejoin="round">${text}</text>` +
    `<text y="35" fill="${dark}" stroke="${dark}" stroke-width="7" stroke-linejoin="round">${text}</text>` +
    `<text y="35" fill="${fill}">${text}</text></g>`
  );
}

/** The ribbon behind a hero's name. Only its middle is stretched. */
function banner(quality: number): string {
  const [light, dark] = QUALITY_COLORS[quality + 2];
  const [d, fill] = gradient([light, dark]);
  // The tails end 60 from each side, within the 70 that `headPictures` keeps unstretched, so they
  // keep their shape.
  return (
    d +
    path('M4 18H60V62H4L20 40Z', darken(dark, 0.3)) +
    path('M316 18H260V62H316L300 40Z', darken(dark, 0.3)) +
    rect(28, 9, 264, 48, darken(dark, 0.2), 14) +
    rect(28, 5, 264, 47, fill, 14) +
    rect(38, 8, 244, 8, '#fff', 4, 'opacity=".4"')
  );
}

/**
 * Skins get a head but no shard, which is why they come without a quality. Both kinds are named
 * `head_` plus the id, so the ids of skins and heroes must differ.
 */
export function headPictures(heroes: [number, HeroLook, number][], skins: [number, HeroLook][]): Picture[] {
  return [
    ...heroes.flatMap(([id, look, quality]) => [
      atlasPicture(`ui_roleHead/head_${id}`, HEAD, HEAD, () => bust(look)),
      atlasPicture(`ui_roleHead/rSuiPian_${id}`, HEAD, HEAD, () => shard(look, quality)),
    ]),
    ...skins.map(([id, look]) => atlasPicture(`ui_roleHead/head_${id}`, HEAD, HEAD, () => bust(look))),
    ...[1, 2, 3].flatMap((q) => [
      atlasPicture(`ui_roleHead/roleHead_${q}`, CELL, CELL, () => backdrop(q)),
      atlasPicture(`ui_roleHead/roleHeadx_${q}`, CELL, CELL, () => rim(q)),
      { ...atlasPicture(`ui_roleHead/img_btdi_${q}`, 320, 64, () => banner(q)), slice: [70, 0, 70, 0] } as Picture,
    ]),
    ...QUALITY_LETTERS.map((_, q) => atlasPicture(`ui_roleHead/img_rwbiao_${q}`, 98, 48, () => qualityMark(q))),
  ];
}
