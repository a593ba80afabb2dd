/** Where a blow will land. Red ones are meant for the player, the amber one is his own. */
import { defines } from '../../src/configs';
import { uid } from '../kit';
import type { Picture } from '../source';
import { line, oval } from '../shapes';

type Point = readonly number[];
/** The outlines in which slams and bombs hit, around the mark's middle, y up. */
const [SMALL, LARGE] = defines.thumpPoints;
/** A throw hits within 40 of its point. */
const ROUND: Point[] = Array.from({ length: 24 }, (_, i) => [
  Math.cos((i * Math.PI) / 12) * 41,
  Math.sin((i * Math.PI) / 12) * 34,
]);

const RED = ['#ff3b2a', '#ffe3d8', '#7a1410'];
const AMBER = ['#ffab2e', '#fff4d0', '#7a4a10'];

function mark(n: number, outline: readonly Point[], [fill, edge, shade]: string[], inner = ''): Picture {
  const w = 2 * Math.ceil(Math.max(...outline.map(([x]) => Math.abs(x))) + 6);
  const h = 2 * Math.ceil(Math.max(...outline.map(([, y]) => Math.abs(y))) + 6);
  const way = (k: number): string =>
    `M${outline.map(([x, y]) => `${(x * k).toFixed(1)} ${(-y * k).toFixed(1)}`).join('L')}z`;
  const svg = (): string => {
    const [soft, clip] = [uid(), uid()];
    const hatch = Array.from({ length: 20 }, (_, i) => `M${i * 30 - 330} 90l90 -180h13l-90 180z`).join('');
    return (
      `<defs><radialGradient id="${soft}" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="1" gradientTransform="scale(${w / 2} ${h / 2})">` +
      `<stop offset="0" stop-color="${fill}" stop-opacity=".12"/><stop offset="1" stop-color="${fill}" stop-opacity=".62"/></radialGradient>` +
      `<clipPath id="${clip}"><path d="${way(1)}"/></clipPath></defs><g transform="translate(${w / 2} ${h / 2})">` +
      `<path d="${way(1)}" fill="url(#${soft})"/>` +
      `<g clip-path="url(#${clip})"><path d="${hatch}" fill="${fill}" opacity=".26"/></g>` +
      line(way(0.99), shade, 7, 'opacity=".4"') +
      line(way(0.99), fill, 5) +
      line(way(0.985), edge, 1.8) +
      inner +
      '</g>'
    );
  };
  return { path: `img/atkWarnTip/img_biaoshi${n}`, bundle: 'async', page: 'effects', w, h, svg, density: 1.5 };
}

const exclaim = (k: number): string =>
  `<g transform="scale(${k} ${k * 0.82})">` +
  [
    ['#7a1410', 13],
    ['#fff', 8],
  ]
    .map(([c, w]) => line('M0 -19V3M0 17V17.500', String(c), Number(w)))
    .join('') +
  '</g>';
/** Rings round a dot, as the ground shows them. No spokes: whatever divides a ring gives a sign of its own. */
const rings = (k: number): string =>
  line(`M${-22 * k} 0a${22 * k} ${18 * k} 0 1 0 ${44 * k} 0a${22 * k} ${18 * k} 0 1 0 ${-44 * k} 0z`, '#fff', 4 * k) +
  oval(0, 0, 8 * k, 6.5 * k, '#fff');

export const marks: Picture[] = [
  mark(1, ROUND, RED, rings(1)),
  mark(2, SMALL, RED, exclaim(0.9)),
  mark(3, LARGE, RED, exclaim(1.7)),
  mark(4, LARGE, AMBER, rings(1.7)),
];
