/** Marks on the ground at doors and exits, and the signs above them. */
import type { Picture } from '../source';
import { softSpot, line, lighten, ellipse, path, rect, shadedRect } from '../shapes';

const picture = (name: string, w: number, h: number, svg: () => string, atlas = 'street'): Picture => ({
  path: `img/ui_world/${name}`,
  bundle: 'async',
  w,
  h,
  svg,
  atlas,
});

/** A lit doormat that marks every door, both outside and inside. */
const doormat = (): string =>
  softSpot(44, 22, 44, 22, '#ffd27a', 0.75) +
  rect(11, 8, 66, 31, '#1d2320', 7, 'opacity=".35"') +
  shadedRect(10, 5, 66, 31, '#8c5f3a', 7) +
  `<rect x="15" y="10" width="56" height="21" rx="4" fill="none" stroke="#e6c07a" stroke-width="2"/>` +
  path('M43 13l9 9h-5v6h-8v-6h-5z', '#ffe3a0');

/** The green ring from which the team returns to the camp. */
const exitZone = (): string =>
  softSpot(60, 40, 60, 40, '#8fe05a', 0.7) +
  ellipse(60, 42, 48, 28, '#1d2320', 'opacity=".3"') +
  `<ellipse cx="60" cy="40" rx="46" ry="26" fill="#3f6a3a" fill-opacity=".55" stroke="#b6f08a" stroke-width="5"/>` +
  `<ellipse cx="60" cy="40" rx="34" ry="18" fill="none" stroke="#dcffc0" stroke-width="2.5" stroke-dasharray="10 7"/>` +
  path('M60 26l15 13h-8v12h-14v-12h-8z', '#f2ffe4');

const doorSign = (arrow: string, c: string): string =>
  rect(5, 8, 50, 46, '#1d2320', 14, 'opacity=".35"') +
  shadedRect(4, 4, 50, 46, c, 14) +
  `<rect x="7" y="7" width="44" height="40" rx="11" fill="none" stroke="${lighten(c, 0.5)}" stroke-width="2" opacity=".8"/>` +
  arrow;

export const signs: Picture[] = [
  picture('img_exit', 88, 46, doormat),
  picture('img_exit2', 120, 80, exitZone),
  // Signs above doors. The first is for entering a house, the second for leaving it or returning to the camp.
  picture('img_ruTp', 58, 58, () => doorSign(line('M29 38V16M19 25l10 -10l10 10', '#fff7e0', 6), '#4fae2c'), 'hud'),
  picture('img_chuTp', 58, 58, () => doorSign(line('M29 14v22M19 28l10 10l10 -10', '#fff7e0', 6), '#f59a23'), 'hud'),
];
