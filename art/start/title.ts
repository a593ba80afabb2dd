/** The game's title, and the flames and sparks of the start screen. */
import { gradient } from '../kit';
import { softSpot, ellipse, path } from '../shapes';

export const TITLE = { w: 560, h: 300 };

/** One of the two Chinese characters in the title, lit from above and with a thick dark outline. */
function letter(text: string, x: number, y: number, size: number, angle: number): string {
  const [def, fill] = gradient(['#fff6d4', '#ffdf87', '#ffab3d', '#f27a2b']);
  const layer = (dy: number, color: string, edge = 0, more = ''): string =>
    `<text x="0" y="${dy}" fill="${color}" ${edge ? `stroke="${color}" stroke-width="${edge}" stroke-linejoin="round"` : ''} ${more}>${text}</text>`;
  return (
    def +
    `<g transform="translate(${x} ${y}) rotate(${angle})" font-family="ZCOOL KuaiLe" font-size="${size}" text-anchor="middle">` +
    layer(16, '#0b1026', 42, 'opacity=".55"') +
    layer(10, '#141a3a', 36) +
    layer(0, '#232a55', 36) +
    layer(9, '#a8431c', 12) +
    layer(0, '#fff3cf', 13) +
    layer(0, fill, 7) +
    `</g>`
  );
}

export function title(): string {
  return (
    softSpot(280, 150, 280, 150, '#ff9a4a', 0.3) +
    letter('夜', 162, 206, 216, -4) +
    letter('营', 392, 212, 216, 3) +
    // The game's motto on a board below the title.
    plank(280, 262) +
    `<text x="280" y="273" font-family="ZCOOL KuaiLe" font-size="30" text-anchor="middle" fill="#fff0c9" letter-spacing="3">天亮之前，别让火灭</text>`
  );
}

function plank(x: number, y: number): string {
  const [def, fill] = gradient(['#a9713f', '#7f4e2b']);
  return (
    def +
    path(
      `M${x - 176} ${y - 20}L${x + 170} ${y - 24}l10 12l-6 10l8 12l-10 14L${x - 170} ${y + 26}l-10 -14l7 -10l-9 -10z`,
      '#3a2216',
    ) +
    path(
      `M${x - 172} ${y - 24}L${x + 166} ${y - 27}l10 12l-6 10l8 11l-10 13L${x - 166} ${y + 20}l-10 -13l7 -9l-9 -10z`,
      fill,
    )
  );
}

/* Size of each flame's picture. The flame stands on the middle of the lower edge. */
export const FLAME = { w: 110, h: 150 };
const flamePath = (w: number, h: number): string =>
  `M${-w} ${-h * 0.22}C${-w * 1.1} ${-h * 0.5} ${-w * 0.5} ${-h * 0.6} ${-w * 0.34} ${-h * 0.84}C${-w * 0.1} ${-h * 0.74} ${-w * 0.05} ${-h * 0.68} ${w * 0.02} ${-h * 0.62}` +
  `C${w * 0.2} ${-h * 0.76} ${w * 0.16} ${-h * 0.9} ${w * 0.1} ${-h}C${w * 0.6} ${-h * 0.82} ${w * 1.08} ${-h * 0.52} ${w} ${-h * 0.22}C${w * 0.92} 0 ${-w * 0.92} 0 ${-w} ${-h * 0.22}z`;

const flame = (w: number, h: number, colors: string[]) => (): string => {
  const [def, fill] = gradient(colors);
  return def + `<g transform="translate(${FLAME.w / 2} ${FLAME.h})">${path(flamePath(w, h), fill)}</g>`;
};
export const flames = [
  flame(46, 142, ['#ff5a2c', '#ff7a2c', '#ffab3a']),
  flame(33, 104, ['#ff9a2c', '#ffc04a', '#ffd96a']),
  flame(20, 66, ['#ffe07a', '#fff3b8', '#fffbe6']),
];

export const ember = (): string => softSpot(12, 12, 12, 12, '#ff9a3c', 0.9) + ellipse(12, 12, 3.4, 3.4, '#ffe9a8');
