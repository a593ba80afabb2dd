/** Counters and health bars of a fight, and the pictures for victory and defeat. */
import { outlined, gradientPath, iconInMaterial, type Material } from '../gear/materials';
import { emoji, iconSetSilhouette, gradient } from '../kit';
import { overlays } from '../ui/overlays';
import { placed, rect } from '../shapes';
import type { Picture } from '../source';
import { reuse, withShadow, picture } from './shared';

/** A dark rounded bar with an icon on the left and space for a number. `top` is the y position of its upper edge. */
function counter(w: number, h: number, top: number, icon: string): string {
  const pillHeight = 52;
  return (
    rect(2, top, w - 4, pillHeight, '#1c222a', pillHeight / 2, 'opacity=".8"') +
    `<rect x="3" y="${top + 1}" width="${w - 6}" height="${pillHeight - 2}" rx="${pillHeight / 2 - 1}" fill="none" stroke="#fff" stroke-opacity=".14" stroke-width="2"/>` +
    withShadow(emoji(icon, 2, (h - 66) / 2 + (icon === 'skull' ? 1 : 0), 66), 3)
  );
}

/** The fill of the health bars of bosses and defended buildings. */
function healthBar(light: string, middle: string, dark: string): string {
  const [defs, face] = gradient([light, middle, dark]);
  return defs + rect(0, 0, 40, 30, face, 8) + rect(4, 4, 32, 8, '#fff', 4, 'opacity=".42"');
}

const W = 560;
const H = 236;

interface BandColors {
  band: Material;
  fold: string;
  back: string;
}

/** A ribbon for the title. The game writes the title 52 units below the middle of the picture. */
function band({ band: [light, dark], fold, back }: BandColors): string {
  const [defs, face] = gradient([light, dark]);
  const tail = (transform: string): string =>
    `<g transform="${transform}"><path d="M14 150H96V222H14L40 186Z" fill="${back}"/><path d="M66 206H96V226Z" fill="${fold}"/></g>`;
  return (
    defs +
    tail('') +
    tail(`translate(${W},0) scale(-1,1)`) +
    rect(64, 136, W - 128, 76, fold, 20) +
    rect(64, 130, W - 128, 76, '#fff', 20, 'opacity=".65"') +
    rect(64, 133, W - 128, 73, face, 19) +
    rect(76, 138, W - 152, 20, '#fff', 10, 'opacity=".22"')
  );
}

const onBothSides = (body: string): string => `${body}<g transform="translate(${W},0) scale(-1,1)">${body}</g>`;

/** The victory picture: the camp between laurels. */
function won(): string {
  const leaf = (x: number, y: number, angle: number, scale: number): string =>
    placed(x, y, gradientPath('M0 0Q-6 -20 0 -42Q16 -22 0 0Z', ['#d8f28e', '#4c9a34']), scale, angle);
  const laurel = [
    [212, 128, -72, 1],
    [196, 112, -52, 1],
    [186, 92, -34, 0.96],
    [184, 70, -16, 0.9],
    [190, 50, 2, 0.82],
  ]
    .map(([x, y, angle, s]) => leaf(x, y, angle, s) + leaf(x + 12, y + 4, angle + 62, s * 0.86))
    .join('');
  return (
    withShadow(onBothSides(outlined(laurel, { outlineColor: '#27501f', gapFillRadius: 0.4, shadow: false })), 4) +
    withShadow(emoji('camping', 218, 8, 124), 4) +
    withShadow(band({ band: ['#ffcf4a', '#f08f16'], fold: '#a8570a', back: '#d2760f' }), 5) +
    onBothSides(placed(84, 106, reuse(overlays, 'star_gold'), 1.15))
  );
}

/** The defeat picture: a zombie's hand in front of the moon. */
function lost(): string {
  const [defs, moon] = gradient(['#e8ecf4', '#9aa8bf'], [0.2, 0, 0.7, 1]);
  const hand: Material = ['#a8d0b4', '#3f7a68'];
  const cloud = (x: number, y: number, s: number): string =>
    placed(
      x,
      y,
      '<path d="M-60 14Q-62 -4 -38 -6Q-28 -26 -4 -18Q18 -32 34 -10Q60 -10 60 14Z" fill="#4c5a6c" opacity=".9"/>',
      s,
    );
  return (
    defs +
    `<circle cx="280" cy="76" r="62" fill="${moon}"/><g fill="#8593aa" opacity=".5"><circle cx="252" cy="56" r="10"/><circle cx="306" cy="44" r="7"/><circle cx="312" cy="92" r="12"/></g>` +
    withShadow(cloud(186, 104, 1) + cloud(380, 92, 1.1), 3) +
    withShadow(
      outlined(iconInMaterial('raise-zombie', hand, 222, 22, 116), {
        outlineColor: '#1d3a36',
        gapFillRadius: 0.9,
        shadow: false,
      }),
      3,
    ) +
    withShadow(band({ band: ['#8496aa', '#4f6073'], fold: '#28333f', back: '#3d4b5b' }), 5) +
    onBothSides(withShadow(iconSetSilhouette('skull-crossed-bones', 88, 112, 38, '#dfe6ee'), 3))
  );
}

export const battle: Picture[] = [
  // The game writes the number at an offset of (34, -10) from the middle of `counter_kills`, and of (21, 0) from the
  // middle of `counter_score`.
  picture('counter_kills', 'hud', 216, 76, () => counter(216, 76, 22, 'skull')),
  picture('counter_score', 'hud', 216, 76, () => counter(216, 76, 12, 'trophy')),
  picture('health_bar_foe', 'sortie', 40, 30, () => healthBar('#ff9a7c', '#ef4a34', '#b8241c'), {
    slice: [10, 0, 10, 0],
  }),
  picture('health_bar_own', 'sortie', 40, 30, () => healthBar('#c3f486', '#6cc93c', '#3c8f22'), {
    slice: [10, 0, 10, 0],
  }),
  picture('result_won', 'sortie', W, H, won, { density: 1.25 }),
  picture('result_lost', 'sortie', W, H, lost, { density: 1.25 }),
];
