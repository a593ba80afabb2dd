/** Particles for wind, rain and smoke. The game tints most of them. */
import type { Picture } from '../source';
import { uniqueId } from '../kit';
import { softSpot, line, ellipse, path, rect } from '../shapes';

/** A cloud of soft round puffs, also used for smoke. */
function softCloud(w: number, h: number, puffs: readonly [x: number, y: number, r: number][]): string {
  const id = uniqueId();
  return (
    `<defs><radialGradient id="${id}"><stop offset="0" stop-color="#fff" stop-opacity=".62"/><stop offset=".55" stop-color="#fff" stop-opacity=".4"/>` +
    `<stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs>` +
    puffs.map(([x, y, r]) => ellipse(x * w, y * h, r * w, r * w * 0.62, `url(#${id})`)).join('')
  );
}

const picture = (name: string, w: number, h: number, svg: () => string, density = 1.5): Picture => ({
  path: `img/air_${name}`,
  bundle: 'async',
  w,
  h,
  svg,
  // Shared with the camp's ground and objects.
  atlas: 'yard',
  density,
});

export const weatherParticles: Picture[] = [
  picture('leaf', 18, 12, () => path('M1 7q8 -8 16 -4q-5 9 -16 4z', '#c08a3f') + line('M2 7q7 -1 13 -3', '#8a5f2c', 1)),
  // Also used for petals, snow, ash, dust and raindrops, scaled down and tinted.
  picture(
    'paper',
    20,
    15,
    () => rect(1, 1, 18, 13, '#e4dfce', 1) + [4, 7, 10].map((y) => rect(4, y, 11, 1.2, '#a5a294')).join(''),
  ),
  picture(
    'bird',
    48,
    18,
    () =>
      path('M24 9q-9 -11 -23 -5q11 2 16 9q4 3 7 3t7 -3q5 -7 16 -9q-14 -6 -23 5z', '#242a36') +
      ellipse(24, 12, 4, 5, '#242a36'),
  ),
  picture(
    'ring',
    48,
    22,
    () => `<ellipse cx="24" cy="11" rx="22" ry="9.5" fill="none" stroke="#fff" stroke-width="2.4"/>`,
  ),
  picture('shine', 60, 120, () => softSpot(30, 60, 28, 58, '#fff', 0.9), 0.5),
  picture(
    'cloud',
    320,
    180,
    () =>
      softCloud(320, 180, [
        [0.27, 0.53, 0.25],
        [0.46, 0.42, 0.33],
        [0.7, 0.55, 0.28],
        [0.5, 0.61, 0.31],
      ]),
    0.4,
  ),
  picture(
    'smoke',
    64,
    64,
    () =>
      softCloud(64, 64, [
        [0.42, 0.52, 0.36],
        [0.6, 0.42, 0.34],
        [0.55, 0.62, 0.34],
      ]),
    1,
  ),
];
