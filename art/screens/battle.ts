/** What stands over a fight, and what is seen when it ends. */
import { outlined, path, stamped, type Material } from '../gear/materials';
import { emoji, gameIcon, gradient } from '../kit';
import { marks } from '../ui/marks';
import { placed, rect } from '../shapes';
import type { Picture } from '../source';
import { reuse, withShadow, picture } from './draw';

/** A dark pill with its sign at the left end. In the ladder the number stands in its middle, elsewhere below it. */
function counter(w: number, h: number, top: number, sign: string): string {
  const tall = 52;
  return (
    rect(2, top, w - 4, tall, '#1c222a', tall / 2, 'opacity=".8"') +
    `<rect x="3" y="${top + 1}" width="${w - 6}" height="${tall - 2}" rx="${tall / 2 - 1}" fill="none" stroke="#fff" stroke-opacity=".14" stroke-width="2"/>` +
    withShadow(emoji(sign, 2, (h - 66) / 2 + (sign === 'skull' ? 1 : 0), 66), 3)
  );
}

/** Life of somebody with a name. */
function life(light: string, middle: string, dark: string): string {
  const [defs, face] = gradient([light, middle, dark]);
  return defs + rect(0, 0, 40, 30, face, 8) + rect(4, 4, 32, 8, '#fff', 4, 'opacity=".42"');
}

const W = 560;
const H = 236;

interface Paint {
  band: Material;
  fold: string;
  back: string;
}

/** A band across the picture; the title lies on it, 52 below the middle. */
function band({ band: [light, dark], fold, back }: Paint): string {
  const [defs, face] = gradient([light, dark]);
  const tail = (turn: string): string =>
    `<g transform="${turn}"><path d="M14 150H96V222H14L40 186Z" fill="${back}"/><path d="M66 206H96V226Z" fill="${fold}"/></g>`;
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

const both = (body: string): string => `${body}<g transform="translate(${W},0) scale(-1,1)">${body}</g>`;

/** They are back, and the sun with them. */
function won(): string {
  const leaf = (x: number, y: number, angle: number, s: number): string =>
    placed(x, y, path('M0 0Q-6 -20 0 -42Q16 -22 0 0Z', ['#d8f28e', '#4c9a34']), s, angle);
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
    withShadow(both(outlined(laurel, { outlineColor: '#27501f', gap: 0.4, shadow: false })), 4) +
    withShadow(emoji('camping', 218, 8, 124), 4) +
    withShadow(band({ band: ['#ffcf4a', '#f08f16'], fold: '#a8570a', back: '#d2760f' }), 5) +
    both(placed(84, 106, reuse(marks, 'star_gold'), 1.15))
  );
}

/** Somebody got up who should have stayed down. */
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
      outlined(stamped('raise-zombie', hand, 222, 22, 116), { outlineColor: '#1d3a36', gap: 0.9, shadow: false }),
      3,
    ) +
    withShadow(band({ band: ['#8496aa', '#4f6073'], fold: '#28333f', back: '#3d4b5b' }), 5) +
    both(withShadow(gameIcon('skull-crossed-bones', 88, 112, 38, '#dfe6ee'), 3))
  );
}

export const battle: Picture[] = [
  // The number's place in the first is (34, -10) from the middle, in the second (21, 0).
  picture('counter_kills', 'hud', 216, 76, () => counter(216, 76, 22, 'skull')),
  picture('counter_score', 'hud', 216, 76, () => counter(216, 76, 12, 'trophy')),
  picture('boss_life_foe', 'sortie', 40, 30, () => life('#ff9a7c', '#ef4a34', '#b8241c'), {
    slice: [10, 0, 10, 0],
  }),
  picture('boss_life_own', 'sortie', 40, 30, () => life('#c3f486', '#6cc93c', '#3c8f22'), {
    slice: [10, 0, 10, 0],
  }),
  picture('result_won', 'sortie', W, H, won, { density: 1.25 }),
  picture('result_lost', 'sortie', W, H, lost, { density: 1.25 }),
];
