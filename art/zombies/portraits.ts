/** Zombie heads and their frames, badges for boss health bars, and posters for the cataclysm. */
import { zombieRows } from '../../content/zombies';
import { isTrialBoss } from '../../content/zombies/bosses';
import { emoji, gradient, uniqueId } from '../kit';
import { darken, softSpot, lighten, ellipse, path, rect } from '../shapes';
import type { Picture } from '../source';
import { atlasOf } from './atlases';
import { shadedBox, shaded } from './shading';
import { figureIn, headIn } from './skeletons';

/**
 * Lists pictures for the interface: a head for each monster, three frames, boss badges and
 * posters. An entry holds path, atlas and size, and its `svg` function makes the drawing. Faces
 * and figures come from skeletons.ts, which builds all skeletons as it loads, so a zombie without
 * a drawing makes this module fail too.
 */
const ids = Object.keys(zombieRows).map(Number);
const bosses = ids.filter((id) => zombieRows[id].isBoss === 2);

const heads: Picture[] = ids.map((id) => ({
  path: `img/ui_monHead/monHead_${id}`,
  bundle: 'resRemote',
  atlas: atlasOf('heads', id),
  w: 96,
  h: 96,
  density: 1.5,
  overflow: true,
  // `headIn` shrinks a head for its hat to no less than 80 percent of the face scale, for an
  // ordinary head 0.8 × 94 / 134 = 0.56. Bigger hats still stick out of the box, hence `overflow`.
  svg: () => headIn(id, 94, 94, 'whole'),
}));

/** Frame colours for common zombies, elites and bosses. */
const FRAMES: [light: string, dark: string][] = [
  ['#a9b7c2', '#6b7c8a'],
  ['#c99aff', '#8445c9'],
  ['#ff9a7a', '#cf3a2c'],
];
const frames: Picture[] = FRAMES.map(([light, dark], i) => ({
  path: `img/ui_monHead/img_monkg_${i + 1}`,
  bundle: 'resRemote',
  atlas: 'heads',
  w: 120,
  h: 120,
  svg: () => {
    const [rimDefs, rim] = gradient([light, dark]);
    const [wellDefs, well] = gradient(['#3a4450', '#59666f']);
    const spike = (x: number, angle: number): string =>
      `<g transform="translate(${x},16) rotate(${angle})">${shaded('M-9 4Q-2 -4 0 -15Q5 -4 10 4Z', lighten(light, 0.3))}</g>`;
    // Spikes come first so that the plate hides their bases: two for elites, five for bosses. The
    // dark plate ends at y 118 and the rim at 113, which leaves a lower edge of 5 px.
    return (
      `${rimDefs}${wellDefs}${i > 0 ? spike(28, -24) + spike(92, 24) : ''}${i > 1 ? spike(60, 0) + spike(44, -12) + spike(76, 12) : ''}` +
      rect(6, 15, 108, 103, darken(dark, 0.45), 26) +
      rect(6, 11, 108, 102, rim, 26) +
      rect(14, 19, 92, 86, darken(dark, 0.4), 19) +
      rect(14, 22, 92, 83, well, 19) +
      path('M30 14H84', 'none', 'stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".55"')
    );
  },
}));

/** A round badge whose contents can stick out above its top edge. */
function badge(name: string | number, color: string, inner: () => string): Picture {
  return {
    path: `img/ui_bossHp/img_bossHp_${name}`,
    bundle: 'async',
    atlas: 'battle-ui',
    w: 92,
    h: 92,
    density: 1.5,
    overflow: true,
    // Above y 48 the clip is wider than the badge, so contents can rise out of it. Below, an arc
    // of radius 33 around (46, 48) cuts them to the inner disc. Each drawing takes a new clip id,
    // because equal ids in one document would clash.
    svg: () => {
      const clip = uniqueId();
      const [defs, fill] = gradient([lighten(color, 0.25), darken(color, 0.35)]);
      return (
        `${defs}${ellipse(46, 51, 40, 40, '#1c222a')}${ellipse(46, 48, 40, 40, fill)}${ellipse(46, 48, 33, 33, '#2b323c')}` +
        `<clipPath id="${clip}"><path d="M-20 -30H112V48H79A33 33 0 0 1 13 48H-20Z"/></clipPath><g clip-path="url(#${clip})">${inner()}</g>`
      );
    },
  };
}

/**
 * Boss ids share one file name pattern with 0, 1000 and 1001, so no boss may have one of those
 * three ids.
 */
const badges: Picture[] = [
  ...bosses.map((id) => badge(id, '#e2492f', () => `<g transform="translate(5,3)">${headIn(id, 82, 80, 'whole')}</g>`)),
  // Badges for a defended building and for both teams of a duel.
  badge(0, '#f0a51e', () => emoji('derelict-house', 12, 10, 68)),
  badge(
    1000,
    '#3c8fe0',
    () =>
      shadedBox(30, 20, 6, 56, 3, '#e8eef6') + shaded('M36 22Q52 14 66 24T78 26L74 50Q60 56 50 48T36 50Z', '#3c8fe0'),
  ),
  badge(
    1001,
    '#e2492f',
    () =>
      shadedBox(30, 20, 6, 56, 3, '#e8eef6') + shaded('M36 22Q52 14 66 24T78 26L74 50Q60 56 50 48T36 50Z', '#e2492f'),
  ),
];

const posters: Picture[] = bosses
  .filter((id) => !isTrialBoss(id))
  .map((id) => ({
    path: `img/cataclysm/img_dzbbstu${id}`,
    bundle: 'resRemote',
    atlas: 'cataclysm',
    w: 300,
    h: 300,
    density: 1.2,
    svg: () =>
      softSpot(150, 150, 148, 148, '#ff7a4a', 0.45) +
      `<g transform="translate(10,10)">${figureIn(id, 280, 280, 'whole')}</g>`,
  }));

export const portraits: Picture[] = [...heads, ...frames, ...badges, ...posters];
