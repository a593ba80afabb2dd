/**
 * Marks on the ground. Attack warnings are pink because nothing else in the streets has that colour. The mark of the
 * player's own bomb is amber.
 */
import { defines } from '../../src/configs';
import { uniqueId } from '../kit';
import type { Picture } from '../source';
import { line, ellipse } from '../shapes';

type Point = readonly number[];
/** Outlines of the areas that slams and bombs hit. The origin is the centre of the mark, and the y axis points up. */
const [SMALL_SLAM, LARGE_SLAM] = defines.thumpPoints;
/** A thrown object hits the nearest unit within 40 pixels of the point where it lands. */
const THROW_OUTLINE: Point[] = Array.from({ length: 24 }, (_, i) => [
  Math.cos((i * Math.PI) / 12) * 41,
  Math.sin((i * Math.PI) / 12) * 34,
]);

const DANGER = ['#ff1fb4', '#fff0fb', '#5c0a58'];
const AMBER = ['#ffab2e', '#fff4d0', '#7a4a10'];

function warning(n: number, outline: readonly Point[], [fill, edge, shade]: string[], inner = ''): Picture {
  const w = 2 * Math.ceil(Math.max(...outline.map(([x]) => Math.abs(x))) + 6);
  const h = 2 * Math.ceil(Math.max(...outline.map(([, y]) => Math.abs(y))) + 6);
  const outlinePath = (k: number): string =>
    `M${outline.map(([x, y]) => `${(x * k).toFixed(1)} ${(-y * k).toFixed(1)}`).join('L')}z`;
  const svg = (): string => {
    const [soft, clip] = [uniqueId(), uniqueId()];
    const hatch = Array.from({ length: 20 }, (_, i) => `M${i * 30 - 330} 90l90 -180h13l-90 180z`).join('');
    return (
      `<defs><radialGradient id="${soft}" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="1" gradientTransform="scale(${w / 2} ${h / 2})">` +
      `<stop offset="0" stop-color="${fill}" stop-opacity=".12"/><stop offset="1" stop-color="${fill}" stop-opacity=".62"/></radialGradient>` +
      `<clipPath id="${clip}"><path d="${outlinePath(1)}"/></clipPath></defs><g transform="translate(${w / 2} ${h / 2})">` +
      `<path d="${outlinePath(1)}" fill="url(#${soft})"/>` +
      `<g clip-path="url(#${clip})"><path d="${hatch}" fill="${fill}" opacity=".26"/></g>` +
      line(outlinePath(0.99), shade, 7, 'opacity=".4"') +
      line(outlinePath(0.99), fill, 5) +
      line(outlinePath(0.985), edge, 1.8) +
      inner +
      '</g>'
    );
  };
  return { path: `img/atkWarnTip/img_biaoshi${n}`, bundle: 'async', atlas: 'effects', w, h, svg, density: 1.5 };
}

const exclamationMark = (k: number): string =>
  `<g transform="scale(${k} ${k * 0.82})">` +
  [
    ['#5c0a58', 13],
    ['#fff', 8],
  ]
    .map(([c, w]) => line('M0 -19V3M0 17V17.500', String(c), Number(w)))
    .join('') +
  '</g>';
/**
 * A ring around a dot, flattened like the ground. It has no crosshair lines because a ring with a cross could be
 * mistaken for a real-world emblem.
 */
const target = (k: number): string =>
  line(`M${-22 * k} 0a${22 * k} ${18 * k} 0 1 0 ${44 * k} 0a${22 * k} ${18 * k} 0 1 0 ${-44 * k} 0z`, '#fff', 4 * k) +
  ellipse(0, 0, 8 * k, 6.5 * k, '#fff');

/** The ring under each member of the player's team. It is white because the game tints it. */
const teamRing: Picture = {
  path: 'img/atkWarnTip/img_ring',
  bundle: 'async',
  atlas: 'effects',
  w: 104,
  h: 46,
  density: 1.5,
  svg: () => {
    const soft = uniqueId();
    return (
      `<defs><radialGradient id="${soft}"><stop offset=".45" stop-color="#fff" stop-opacity="0"/>` +
      `<stop offset=".9" stop-color="#fff" stop-opacity=".5"/><stop offset="1" stop-color="#fff" stop-opacity=".1"/></radialGradient></defs>` +
      `<ellipse cx="52" cy="23" rx="50" ry="21" fill="url(#${soft})"/>` +
      `<ellipse cx="52" cy="23" rx="47" ry="19" fill="none" stroke="#fff" stroke-width="3.4"/>`
    );
  },
};

export const groundMarks: Picture[] = [
  teamRing,
  warning(1, THROW_OUTLINE, DANGER, target(1)),
  warning(2, SMALL_SLAM, DANGER, exclamationMark(0.9)),
  warning(3, LARGE_SLAM, DANGER, exclamationMark(1.7)),
  warning(4, LARGE_SLAM, AMBER, target(1.7)),
];
