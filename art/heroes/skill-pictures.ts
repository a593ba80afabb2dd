/** Buttons for bombs and bandages, and the aiming rings of the bomb. */
import { bombSkills } from '../../content/heroes/skills';
import { emoji, gradient, THEME, uniqueId } from '../kit';
import type { Picture } from '../source';
import { cross } from './clothes';
import { darken, softSpot, line, lighten, ellipse, path, rect } from '../shapes';
import { atlasPicture } from './heads';

/** How far the bomb can be thrown, in world units. */
const BOMB_RANGE = 260;

/**
 * Stacks the button from back to front: shadow, gradient face, white rim, shine, then `inner`.
 * `inner` is neither scaled nor clipped here, so its coordinates have to suit `size`.
 */
const roundButton = (size: number, [light, dark]: readonly [string, string], inner: string): string => {
  // The margin of 5 keeps the lowered shadow inside the picture. At size 132, r is 61 and the
  // shadow ends at 66 + 4 + 61 = 131.
  const r = size / 2 - 5;
  // `fill` only refers to the gradient by id, so `d1` has to be part of the returned markup.
  const [d1, fill] = gradient([light, dark]);
  // The face is centred at c - 1. The shine scales with r: at size 132 it runs from about (22, 44)
  // to (96.5, 26).
  const c = size / 2;
  return (
    d1 +
    ellipse(c, c + 4, r + 1, r, '#1c232a', 'opacity=".55"') +
    ellipse(c, c - 1, r, r, fill) +
    `<circle cx="${c}" cy="${c - 1}" r="${r - 2}" fill="none" stroke="#fff" stroke-width="4" opacity=".6"/>` +
    path(
      `M${c - r * 0.72} ${c - r * 0.36}A${r * 0.82} ${r * 0.82} 0 0 1 ${c + r * 0.5} ${c - r * 0.66}`,
      'none',
      'stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".45"',
    ) +
    inner
  );
};

/** The hero's bomb: a lunch box with a fuse. */
const lunchbox = (): string =>
  `<g transform="translate(66 70) rotate(-10)">` +
  rect(-33, -16, 66, 36, '#2f3a4c', 9) +
  rect(-33, -20, 66, 34, '#e8533f', 9) +
  rect(-33, -20, 66, 10, '#ff8a6a', 6) +
  rect(-27, -7, 54, 17, '#fff6e2', 5) +
  ellipse(-14, 1, 9, 7, '#8fbf4a') +
  ellipse(-16, -1, 4, 3, '#b6dc74') +
  ellipse(6, 2, 11, 7, '#f4e3bc') +
  ellipse(18, 0, 5, 5, '#d9653a') +
  ellipse(4, 0, 3, 3, '#9a4fd0') +
  line('M20 -19Q26 -40 40 -36', '#5c3a28', 5) +
  `</g>` +
  softSpot(104, 26, 20, 20, '#ffdf6a', 0.9) +
  emoji('fire', 90, 4, 30) +
  line('M30 40q-5 -8 0 -14t0 -12M46 34q-5 -8 0 -14t0 -10', '#a8e06a', 4, 'opacity=".85"');

/** A ring on the ground that shows the range of the bomb. */
const rangeRing = (): string => {
  // The picture is 520 wide, so the centre is at 260. The bright circle has radius 253 and a
  // stroke of 5, so it ends at 255.5 and isn't cut off at the edge.
  const [c, r] = [BOMB_RANGE, BOMB_RANGE - 5];
  // A new id for each call keeps the gradients of several rings apart. The fill is clear up to 62%
  // of the radius, about 158 units, then rises to an opacity of 0.3.
  const id = uniqueId();
  return (
    `<defs><radialGradient id="${id}"><stop offset=".62" stop-color="#ffb35e" stop-opacity="0"/><stop offset="1" stop-color="#ff9a3c" stop-opacity=".3"/></radialGradient></defs>` +
    `<circle cx="${c}" cy="${c}" r="${r}" fill="url(#${id})"/>` +
    `<circle cx="${c}" cy="${c}" r="${r - 2}" fill="none" stroke="#ffe0a8" stroke-width="5" opacity=".85"/>` +
    `<circle cx="${c}" cy="${c}" r="${r - 16}" fill="none" stroke="#ffb35e" stroke-width="3" stroke-dasharray="26 20" opacity=".7"/>`
  );
};

/** A ring around the bomb button. It shows how far the player can drag to aim. */
const dragRing = (): string =>
  ellipse(110, 110, 106, 106, '#1c222a', 'opacity=".4"') +
  `<circle cx="110" cy="110" r="104" fill="none" stroke="#ffe0a8" stroke-width="5" opacity=".8"/>` +
  [0, 90, 180, 270]
    .map((a) => `<path d="M110 18l12 14h-24z" fill="#ffe0a8" opacity=".85" transform="rotate(${a} 110 110)"/>`)
    .join('');

/** A partly unrolled bandage. */
const bandage = (accent: string): string =>
  path('M40 74L88 88Q98 84 94 74L58 60Z', '#e9dcc6') +
  line('M52 74L86 84', '#cdbb9e', 2) +
  ellipse(48, 52, 26, 25, '#fbf3e4') +
  ellipse(48, 52, 26, 25, darken('#fbf3e4', 0.1), 'opacity=".25"') +
  `<circle cx="48" cy="52" r="17" fill="none" stroke="#e2d2b6" stroke-width="4"/><circle cx="48" cy="52" r="8" fill="#d9c6a6"/>` +
  ellipse(48, 52, 4, 4, '#a8906c') +
  cross(76, 34, accent, 12) +
  ellipse(72, 30, 2.4, 2.4, lighten(accent, 0.6));

/**
 * Only a density of exactly 1 selects 'rings'; any other value, or none, selects 'hud'. Without a
 * density, the spread adds no key, so whatever `atlasPicture` returns stays unchanged.
 */
const picture = (name: string, size: number, svg: () => string, density?: number): Picture => ({
  ...atlasPicture(`roleSkillUi/${name}`, size, size, svg, density === 1 ? 'rings' : 'hud'),
  ...(density && { density }),
});

/**
 * Each bomb id gets the same three drawings under its own names. The sizes are tied to fixed
 * coordinates: the lunch box is placed around x = 66, half of 132, and the drag ring around 110,
 * half of 220. The bandages move up by 1 to follow the raised button face.
 */
export const skillPictures: Picture[] = [
  ...bombSkills.flatMap((id) => [
    picture(`img_roleSkill${id}`, 132, () => roundButton(132, ['#ffb35e', '#e2602f'], lunchbox())),
    picture(`img_rSkillRange${id}_1`, BOMB_RANGE * 2, rangeRing, 1),
    picture(`img_rSkillRange${id}_2`, 220, dragRing, 1),
  ]),
  picture('img_ui_zhiliao', 104, () =>
    roundButton(104, THEME.green, `<g transform="translate(0 -1)">${bandage('#f59a23')}</g>`),
  ),
  picture('img_petBandage', 104, () =>
    roundButton(104, THEME.blue, `<g transform="translate(0 -1)">${bandage('#2fbdb9')}</g>`),
  ),
];
