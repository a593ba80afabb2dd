/** Pictures for the player's profile: titles, avatars and avatar frames. */
import { PET_PORTRAIT_OFFSET, TITLES } from '../../content/heroes/profile';
import { gradient, QUALITY_COLORS, uniqueId } from '../kit';
import type { Picture } from '../source';
import { shadedEllipse, darken, lighten, mix, ellipse, path, rect } from '../shapes';
import { star } from './clothes';
import { bust, atlasPicture } from './heads';
import type { HeroLook } from './looks';

/**
 * `plate` and `noTitle` are drawn with fixed coordinates around the centre x = 120, so a new width
 * here also means new numbers there.
 */
const PLATE = { w: 240, h: 64 } as const;

/** A laurel branch. Titles of higher quality have more leaves. */
const laurel = (quality: number, light: string, dark: string): string =>
  Array.from({ length: Math.min(5, quality) }, (_, i) => {
    // Leaves are added from the bottom upwards: quality 1 has one at -64 degrees, quality 3 adds
    // -34 and -4, and from 5 on the branch is full, ending at 56.
    const a = -64 + i * 30;
    // SVG applies these transforms from right to left: the leaf moves 13 away from the centre,
    // turns around it, and then goes to (34, 34). That arranges the leaves on an arc.
    return `<g transform="translate(34 34) rotate(${a}) translate(-13 0)">${path('M0 0Q-8 -9 -20 -5Q-14 5 0 0Z', i % 2 ? light : mix(light, dark, 0.35))}</g>`;
  }).join('');

/** The title on a dark plate. Titles of quality 5 or higher have a star. */
function plate(name: string, quality: number): string {
  // The quality has to have an entry in `QUALITY_COLORS`, as destructuring a missing one throws.
  const [light, dark] = QUALITY_COLORS[quality];
  const [d1, fill] = gradient([mix(dark, '#1d2340', 0.35), mix(dark, '#141830', 0.72)]);
  const [d2, rim] = gradient([lighten(light, 0.4), dark]);
  const [d3, letters] = gradient(['#ffffff', lighten(light, 0.25)]);
  const leftLaurel = laurel(quality, light, dark);
  // The definitions come first, then the laurels, so that the plate covers their inner ends. The
  // right laurel is the left one mirrored, which sends x to 240 - x, so 34 becomes 206. In the
  // text, `paint-order` puts the thick outline under the fill, which keeps it from eating into the
  // strokes of the characters.
  return (
    d1 +
    d2 +
    d3 +
    leftLaurel +
    `<g transform="translate(${PLATE.w} 0) scale(-1 1)">${leftLaurel}</g>` +
    rect(30, 12, 180, 44, darken(dark, 0.55), 21) +
    rect(30, 9, 180, 43, rim, 21) +
    rect(34.5, 13.5, 171, 34, fill, 17) +
    rect(44, 15, 152, 5, '#fff', 2.5, 'opacity=".22"') +
    (quality >= 5 ? star(120, 8, 9, darken(dark, 0.4)) + star(120, 7, 7.4, '#fff3b0') : '') +
    `<text x="120" y="41" font-size="27" font-family="ZCOOL KuaiLe" text-anchor="middle" letter-spacing="2" fill="${letters}" stroke="${darken(dark, 0.6)}" stroke-width="5" stroke-linejoin="round" paint-order="stroke">${name}</text>`
  );
}

/** The icon of a title in reward cells: a medal with the first Chinese character of the title. */
function medal(name: string, quality: number): string {
  const [light, dark] = QUALITY_COLORS[quality];
  const [d1, rim] = gradient([lighten(light, 0.55), dark], [0.2, 0, 0.8, 1]);
  // The ribbons come first, so the disc hides their upper ends. The dark ellipse 3 lower than the
  // rim gives the medal its thickness. `name[0]` takes one UTF-16 unit, which is a whole character
  // for common Chinese characters.
  return (
    d1 +
    path('M26 50L18 92L33 84L44 94L50 56Z', darken(dark, 0.15)) +
    path('M70 50L78 92L63 84L52 94L46 56Z', darken(dark, 0.35)) +
    ellipse(48, 42, 37, 37, darken(dark, 0.45)) +
    ellipse(48, 39, 37, 37, rim) +
    shadedEllipse(48, 39, 28, 28, mix(dark, '#1d2340', 0.4)) +
    `<text x="48" y="52" font-size="36" font-family="ZCOOL KuaiLe" text-anchor="middle" fill="#fff" stroke="${darken(dark, 0.6)}" stroke-width="5" stroke-linejoin="round" paint-order="stroke">${name[0]}</text>`
  );
}

/**
 * Stands for the state without a title, so it needs neither a name nor a quality. The dashed
 * outline sets it apart from real plates.
 */
const noTitle = (): string =>
  `<rect x="32" y="11" width="176" height="40" rx="20" fill="#1c222a" opacity=".45"/><rect x="32" y="11" width="176" height="40" rx="20" fill="none" stroke="#aab4c4" stroke-width="3" stroke-dasharray="10 8" opacity=".8"/>` +
  `<text x="120" y="40" font-size="24" font-family="ZCOOL KuaiLe" text-anchor="middle" fill="#c9d2de">暂无称号</text>`;

const AVATAR = 100;
const AVATAR_COLORS = ['#7cc6f2', '#f7b955', '#9ad27a', '#f28ca8', '#b39af0', '#6fd0c0'];

/**
 * The colour depends only on the id, so an avatar keeps its background in every build. Ids wrap
 * around after the six colours: 8 % 6 = 2 gives the green one.
 */
function avatar(id: number, inner: string): string {
  const c = AVATAR_COLORS[id % AVATAR_COLORS.length];
  const [d, fill] = gradient([lighten(c, 0.35), darken(c, 0.2)], [0.2, 0, 0.8, 1]);
  // Has to be unique, because `url(#…)` looks an id up in the whole document, and avatars placed
  // in one document would otherwise share a clip path.
  const clip = uniqueId();
  // Everything is cut to a rounded square from 2 to 98, so a bust may reach beyond the edge.
  // `inner` comes last and covers the highlight and the floor shadow.
  return (
    `${d}<clipPath id="${clip}"><rect x="2" y="2" width="96" height="96" rx="20"/></clipPath><g clip-path="url(#${clip})">` +
    `<rect width="100" height="100" fill="${fill}"/>${ellipse(28, 20, 50, 34, '#fff', 'opacity=".16"')}${ellipse(50, 104, 56, 20, darken(c, 0.5), 'opacity=".4"')}${inner}</g>`
  );
}

/**
 * Leaves 12 on each side of the avatar of 100. Its visible square then starts at 14, which is
 * where `placeholderAvatar` begins too.
 */
const FRAME_SIZE = 124;
/**
 * The inset is measured to the middle of the stroke. Width 9 with inset 9 covers 4.5 to 13.5, just
 * outside the avatar's edge at 14. The corner radius shrinks with the inset (28 - 4.5 = 23.5), so
 * nested rings look parallel.
 */
const ring = (stops: string[], width: number, inset: number): string => {
  const [d, fill] = gradient(stops, [0.1, 0, 0.9, 1]);
  return `${d}<rect x="${inset}" y="${inset}" width="${FRAME_SIZE - inset * 2}" height="${FRAME_SIZE - inset * 2}" rx="${28 - inset * 0.5}" fill="none" stroke="${fill}" stroke-width="${width}"/>`;
};
/**
 * Takes the drawing for one corner and turns it around (62, 62), the centre of the 124 square, so
 * a decoration is drawn once and appears four times.
 */
const corners = (draw: string): string =>
  [0, 90, 180, 270].map((a) => `<g transform="rotate(${a} 62 62)">${draw}</g>`).join('');

/**
 * Frames for an avatar of 100 × 100. The first is plain wood. The others come with the pass, the permanent card and the
 * growth fund.
 */
const FRAMES: (() => string)[] = [
  () =>
    ring(['#d9a066', '#8a5630'], 9, 9) +
    ring(['#f2cd9c', '#b87f4a'], 2.4, 6.5) +
    corners(ellipse(17, 17, 3.4, 3.4, '#5b3a20') + ellipse(16.4, 16.2, 1.4, 1.4, '#f7e3c4')),
  () =>
    corners(
      path('M4 44Q-2 24 10 18Q6 8 16 4Q18 14 26 10Q24 0 36 2Q32 12 44 6L40 18H18V40Z', '#ff8a2b') +
        path('M10 36Q8 24 16 20Q16 12 22 12Q24 18 34 12L30 20H20V32Z', '#ffd95a'),
    ) +
    ring(['#fff0a8', '#f0a51e', '#c96a10'], 10, 10) +
    ring(['#ffffff', '#ffe08a'], 2.4, 7) +
    path('M50 10L62 -1L74 10L62 20Z', '#e2432f') +
    path('M55 9L62 3L66 9L62 13Z', '#ff9a84'),
  () =>
    ring(['#ff9d8a', '#e04632', '#8f1f2c'], 11, 10) +
    ring(['#ffe08a', '#f0a51e'], 3, 5.5) +
    ring(['#ffe08a', '#f0a51e'], 2.4, 15) +
    path('M36 17L32 -1L47 7L62 -4L77 7L92 -1L88 17Q62 9 36 17Z', '#ffc93a') +
    path('M40 14L38 6L48 11Z', '#fff3b0') +
    shadedEllipse(62, 4, 5, 5, '#e04632') +
    shadedEllipse(34, 0, 3.4, 3.4, '#fff3b0') +
    shadedEllipse(90, 0, 3.4, 3.4, '#fff3b0') +
    corners(star(16, 108, 8, '#ffe08a')),
  () =>
    ring(['#d9a4ff', '#9550dd', '#5a2c92'], 10, 10) +
    ring(['#f4e2ff', '#d9a4ff'], 2.4, 7) +
    [0, 1, 2, 3]
      .map(
        (i) =>
          `<g transform="translate(${10 + i * 6} ${112 - i * 26}) rotate(${-50 + i * 14})">${path('M0 0Q-14 -10 -22 0Q-12 9 0 0Z', i % 2 ? '#8fdc6a' : '#5fb53c')}</g><g transform="translate(${114 - i * 6} ${112 - i * 26}) scale(-1 1) rotate(${-50 + i * 14})">${path('M0 0Q-14 -10 -22 0Q-12 9 0 0Z', i % 2 ? '#5fb53c' : '#8fdc6a')}</g>`,
      )
      .join('') +
    ellipse(62, 113, 12, 12, '#b9770f') +
    ellipse(62, 111, 12, 12, '#ffd24a') +
    rect(58, 107, 8, 8, '#b9770f', 1.6),
];

/** A neutral silhouette that fills the icons of avatar frames. */
const placeholderAvatar =
  rect(14, 14, 96, 96, '#d3e4ee', 18) +
  ellipse(62, 52, 19, 20, '#8ba3b4') +
  path('M26 110Q28 77 62 77Q96 77 98 110Z', '#8ba3b4');

/**
 * Drawing is passed on as functions, so nothing is drawn while the list is built. Heroes and pets
 * share the `playerHead_` names, and `PET_PORTRAIT_OFFSET` keeps their ids apart. Pets add 2 to
 * the id only to choose the colour. Frame ids come from the position in `FRAMES` plus 1, so
 * reordering that list changes which frame an id shows. The frame picture has a margin of 8 on
 * each side, because ornaments such as the crown reach above y = 0. The icon shrinks the frame to
 * 0.68, about 84 of its 96.
 */
export const profilePictures = (looks: [number, HeroLook][], petHeads: [number, () => string][]): Picture[] => [
  atlasPicture('roleTitle/roleTitle_0', PLATE.w, PLATE.h, noTitle, 'titles'),
  ...Object.entries(TITLES).flatMap(([id, { name, quality }]) => [
    atlasPicture(`roleTitle/roleTitle_${id}`, PLATE.w, PLATE.h, () => plate(name, quality), 'titles'),
    atlasPicture(`roleTitle/ui_roleTitle_${id}`, 96, 96, () => medal(name, quality), 'titles'),
  ]),
  ...looks.map(([id, look]) =>
    atlasPicture(`ui_playerFrame/playerHead_${id}`, AVATAR, AVATAR, () => avatar(id, bust(look)), 'avatars'),
  ),
  ...petHeads.map(([id, draw]) =>
    atlasPicture(
      `ui_playerFrame/playerHead_${PET_PORTRAIT_OFFSET + id}`,
      AVATAR,
      AVATAR,
      () => avatar(id + 2, draw()),
      'avatars',
    ),
  ),
  ...FRAMES.flatMap((draw, i) => [
    atlasPicture(
      `ui_playerFrame/playerFrame_${i + 1}`,
      FRAME_SIZE + 16,
      FRAME_SIZE + 16,
      () => `<g transform="translate(8 8)">${draw()}</g>`,
      'avatars',
    ),
    atlasPicture(
      `ui_playerFrame/ui_playerFrame_${i + 1}`,
      96,
      96,
      () => `<g transform="translate(6 8) scale(.68)">${placeholderAvatar}${draw()}</g>`,
      'avatars',
    ),
  ]),
];
