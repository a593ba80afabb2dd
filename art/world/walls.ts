/** Indoor walls: back walls with a skirting board, and the dark tops of cut-away walls. */
import type { SurfaceName } from '../../content/world/surfaces';
import { gradient } from '../kit';
import { darken, lighten, mix, ellipse, path, rect, scatter } from '../shapes';

/** A back wall with a pattern, a skirting board, and a narrow shadow on the floor. */
function wall(c: string, pattern: string, skirting = '#6f5a45'): string {
  // The pattern goes between the wall colour and the trim. Only 12 to 152 stays uncovered, so a
  // pattern may run under the dark top or the skirting.
  const [def, fill] = gradient([darken(c, 0.3), darken(c, 0.06), c]);
  return (
    def +
    rect(0, 0, 320, 170, fill) +
    pattern +
    rect(0, 0, 320, 12, '#23262e') +
    rect(0, 12, 320, 10, '#23262e', 0, 'opacity=".3"') +
    rect(0, 152, 320, 14, skirting) +
    rect(0, 152, 320, 3, lighten(skirting, 0.35)) +
    rect(0, 166, 320, 4, '#1a1d24', 0, 'opacity=".4"')
  );
}

/**
 * Rows run from top to the skirting at 152, and a last row that does not fit is cut. From 60 with
 * h = 23, four rows fit exactly. The tile at 32, 60 gets the tint 404 % 11 = 8, so 8/11.
 */
const tiles = (c: string, w: number, h: number, top: number): string => {
  let out = '';
  for (let y = top; y < 152; y += h) {
    for (let x = 0; x < 320; x += w)
      out += rect(
        x + 1,
        y + 1,
        w - 2,
        Math.min(h, 152 - y) - 2,
        mix(lighten(c, 0.1), darken(c, 0.08), ((x * 7 + y * 3) % 11) / 11),
        2,
      );
  }
  return out;
};

export const walls: Partial<Record<SurfaceName, () => string>> = {
  wallPaper: () =>
    wall(
      '#b59c7a',
      Array.from({ length: 8 }, (_, i) => rect(i * 40, 12, 18, 140, '#a88d6c', 0, 'opacity=".55"')).join('') +
        scatter(320, 130, 12, 91, () => [
          `<g transform="translate(0,14)">${path('M0 -6q6 6 0 12q-6 -6 0 -12z', '#8f6f52', 'opacity=".45"')}</g>`,
          8,
        ]),
    ),
  // The darker panel lies under the tiles and shows through their gaps of 2 as joints. Ten columns
  // of 32 fill the width of 320.
  wallTile: () =>
    wall(
      '#a9bdc0',
      rect(0, 60, 320, 92, '#7f979c') + tiles('#b4c8ca', 32, 23, 60) + rect(0, 56, 320, 5, '#5f8a94'),
      '#5c7177',
    ),
  wallBrick: () => {
    let out = '';
    for (let j = 0; j < 10; j++) {
      for (let i = 0; i < 9; i++) {
        // Odd rows start at -20, so a ninth brick is needed to reach the right edge. The tint uses
        // i % 8, which gives bricks 0 and 8 the same colour: the halves cut at both ends match
        // when walls are laid side by side.
        const x = i * 40 - (j % 2 ? 20 : 0);
        out += rect(
          x + 1,
          13 + j * 14,
          38,
          12,
          mix('#8f6b5a', '#75584c', (((i % 8) * 3 + j * 5) % 7) / 7),
          1.5,
          'opacity=".85"',
        );
      }
    }
    return wall('#6d5348', out, '#4f4843');
  },
  wallWard: () => wall('#c3ccc4', rect(0, 84, 320, 68, '#7fa394') + rect(0, 80, 320, 5, '#5f8073'), '#5f7068'),
  // Bolts are mirrored within each 80-wide panel. The 16 slanted marks come after the yellow band,
  // at a pitch of 20 that fills 320.
  wallSteel: () =>
    wall(
      '#7b8793',
      [0, 80, 160, 240]
        .map(
          (x) =>
            rect(x + 2, 14, 76, 136, '#8793a0', 4) +
            rect(x + 2, 14, 76, 3, '#a7b3bf', 1) +
            ellipse(x + 9, 24, 2, 2, '#55606b') +
            ellipse(x + 71, 24, 2, 2, '#55606b'),
        )
        .join('') +
        rect(0, 112, 320, 10, '#d0a33c', 0, 'opacity=".8"') +
        Array.from({ length: 16 }, (_, i) => path(`M${i * 20} 122l10 -10h9l-10 10z`, '#33363c', 'opacity=".8"')).join(
          '',
        ),
      '#4d5762',
    ),
  // Ten boards of 32 fill 320, and the tint repeats every five, so it carries on across the seam.
  wallWood: () =>
    wall(
      '#8c6d50',
      Array.from({ length: 10 }, (_, i) =>
        rect(i * 32 + 1, 12, 30, 140, mix('#94755a', '#7d6047', ((i * 3) % 5) / 5), 1),
      ).join(''),
      '#5a4432',
    ),
  wallTopH: () => rect(0, 0, 320, 26, '#2a2e37') + rect(0, 0, 320, 4, '#4c525e'),
  wallTopV: () => rect(0, 0, 26, 320, '#2a2e37') + rect(0, 0, 4, 320, '#434955') + rect(22, 0, 4, 320, '#1a1d24'),
  dark: () => rect(0, 0, 32, 32, '#15181f'),
};
