/** Objects in the camp's yard. */
import type { ThingDrawings } from './nature';
import {
  shadedEllipse,
  darken,
  softSpot,
  line,
  lighten,
  ellipse,
  path,
  shadedColumn,
  rect,
  shadow,
  shadedRect,
  emojiAt,
  muted,
  textAt,
} from '../shapes';

/**
 * `y` is the log's centre line and `x` its left end. The cut face sits 0.8r inside the right end
 * with a half-width of 0.8r, so it ends exactly at x + w: for x 28, w 62 and r 7 its centre is at
 * 84.4 and its edge at 90. The highlight is w - 5r long, 27 here, so `w` must stay above 5r.
 */
const log = (x: number, y: number, w: number, r: number, c = '#8d6b4b'): string =>
  shadedRect(x, y - r, w, r * 2, c, r) +
  line(`M${x + r * 2} ${y - r * 0.4}h${w - r * 5}`, lighten(c, 0.3), 2, 'opacity=".5"') +
  ellipse(x + w - r * 0.8, y, r * 0.8, r, '#c7a272') +
  ellipse(x + w - r * 0.8, y, r * 0.45, r * 0.55, '#a67f54');

/**
 * `x` and `y` mark the left shoulder. The right one is 44 further on, and the sleeves reach 7
 * beyond both, so a shirt at x 34 covers 27 to 85. The pegs are drawn last and lie over the cloth.
 */
const shirt = (x: number, y: number, c: string): string =>
  path(`M${x} ${y}l14 -5q8 7 16 0l14 5l7 16l-11 5l-3 -6v29h-30v-29l-3 6l-11 -5z`, c) +
  path(`M${x + 4} ${y + 14}v28h6v-30z`, lighten(c, 0.3), 'opacity=".5"') +
  rect(x + 6, y - 6, 4, 9, '#d9c08a', 1) +
  rect(x + 34, y - 6, 4, 9, '#d9c08a', 1);

/**
 * Each drawing returns one SVG string in which later pieces cover earlier ones, so reordering the
 * terms changes what is in front. Parts tied to `w` and `h` follow the size, while bare numbers
 * stay put, so a new size can pull the two apart.
 */
export const yard: ThingDrawings = {
  tent: (w, h) => {
    const c = '#b98a4e';
    const f = h - 10;
    return (
      shadow(w / 2, f - 2, w - 8, 30) +
      path(`M${w * 0.42} 10L${w - 10} ${f}H${w * 0.5}z`, darken(c, 0.26)) +
      path(`M${w * 0.42} 10L10 ${f}H${w * 0.76}z`, c) +
      path(`M${w * 0.42} 10L10 ${f}h26L${w * 0.42} 34z`, lighten(c, 0.24), 'opacity=".8"') +
      path(`M${w * 0.42} 30L${w * 0.27} ${f}H${w * 0.58}z`, '#3f3129') +
      softSpot(w * 0.42, f - 14, 26, 24, '#ffb45a', 0.6) +
      path(`M${w * 0.42} 30L${w * 0.58} ${f}h12L${w * 0.46} 46z`, lighten(c, 0.1)) +
      line(`M${w * 0.42} 10L4 ${f + 2}M${w * 0.42} 10L${w - 3} ${f + 1}`, '#e0cfa4', 2) +
      shadedRect(w * 0.62, 74, 22, 18, '#8f5a4a', 2)
    );
  },
  campfire: (w, h) =>
    softSpot(w / 2, h - 34, 60, 46, '#ff9b4a', 0.75) +
    ellipse(w / 2, h - 18, 46, 15, '#3a3432') +
    Array.from({ length: 9 }, (_, i) => {
      // Dividing by 9, the number of stones, gives steps of 40 degrees, so the last stone is at
      // 320 and doesn't land on the first.
      const a = (i / 9) * Math.PI * 2;
      return shadedEllipse(w / 2 + Math.cos(a) * 42, h - 18 + Math.sin(a) * 13, 9, 7, '#8f8c82');
    }).join('') +
    `<g transform="rotate(16 ${w / 2} ${h - 24})">${log(28, h - 22, 62, 7, '#6e4f38')}</g><g transform="rotate(-18 ${w / 2} ${h - 24})">${log(30, h - 24, 60, 7, '#7c5a40')}</g>` +
    emojiAt('fire', w / 2, h - 20, 60),
  hearth: (w, h) => {
    const [cx, cy] = [w / 2, h - 34];
    // Draws the stones `from` up to but not including `to`, out of 14 in the full circle. SVG's y
    // axis points down, so stones 0 to 6 form the near half and 7 to 13 the far half.
    const ring = (from: number, to: number): string =>
      Array.from({ length: to - from }, (_, i) => {
        const a = ((from + i) / 14) * Math.PI * 2;
        const size = 12 + ((from + i) % 3) * 1.6;
        return shadedEllipse(
          cx + Math.cos(a) * 64,
          cy + Math.sin(a) * 20,
          size,
          size * 0.78,
          i % 2 ? '#8f8c82' : '#a09a8c',
        );
      }).join('');
    const split = (x: number, angle: number, c: string): string =>
      `<g transform="rotate(${angle} ${cx} ${cy})">${log(x, cy, 92, 9, c)}</g>`;
    // The far stones come first and the near ones last, so the logs lie inside the ring. A single
    // call for all 14 would put the near stones behind the logs or the far ones in front.
    return (
      shadow(cx, cy + 10, 150, 50) +
      ring(7, 14) +
      ellipse(cx, cy, 56, 17, '#2f2926') +
      softSpot(cx, cy - 2, 56, 20, '#ff8a3a', 0.9) +
      split(44, 24, '#5f4433') +
      split(44, -22, '#74543c') +
      split(46, 2, '#664a36') +
      ring(0, 7)
    );
  },
  /** The fire in the hearth, as a separate object. Its base is at the centre of the hearth. */
  flame: (w, h) => softSpot(w / 2, h - 70, 64, 68, '#ff9b4a', 0.7) + emojiAt('fire', w / 2, h - 34, 82),
  banjo: (w, h) =>
    shadow(w / 2, h - 8, 44, 12) +
    `<g transform="rotate(-16 ${w / 2} ${h - 10})">${muted(emojiAt('banjo', w / 2 + 2, h - 8, 60, 78), 0.9)}</g>`,
  // The rope's control point is at y 46, but the curve sags only halfway to it, from 24 to 35. The
  // laundry has fixed positions and ends at x 178, so a change of `w` moves only the right pole
  // and its end of the rope.
  clothesline: (w, h) =>
    shadow(16, h - 7, 18, 8) +
    shadow(w - 16, h - 7, 18, 8) +
    shadedColumn(12, 12, 7, h - 20, '#7b6046', 3) +
    shadedColumn(w - 19, 12, 7, h - 20, '#7b6046', 3) +
    line(`M15 24Q${w / 2} 46 ${w - 15} 24`, '#e0d6bf', 2.4) +
    shirt(34, 40, '#b5694f') +
    shirt(86, 46, '#7f9fa6') +
    shadedRect(138, 38, 40, 48, '#d8cba8', 3) +
    rect(138, 52, 40, 6, '#b5694f', 0, 'opacity=".7"'),
  vegetables: (w, h) => {
    // The first plant is at x 28 and the last at w - 28, so the distance is divided by n - 1: with
    // w 156 and five plants the step is 25. `n` has to be at least 2, as 1 would give 0 times
    // infinity, which is NaN.
    const row = (y: number, name: string, n: number, size: number): string =>
      Array.from({ length: n }, (_, i) => muted(emojiAt(name, 28 + i * ((w - 56) / (n - 1)), y, size), 0.85)).join('');
    return (
      shadow(w / 2, h - 10, w - 4, 16) +
      shadedRect(4, 24, w - 8, h - 32, '#7b5f45', 7) +
      rect(11, 30, w - 22, h - 48, '#4f3d2f', 5) +
      rect(4, h - 20, w - 8, 12, '#94724f', 4) +
      row(50, 'leafy-green', 5, 28) +
      row(70, 'seedling', 6, 22) +
      row(92, 'tomato', 5, 19)
    );
  },
  watchtower: (w, h) => {
    const c = '#8d6b4b';
    // Height of the platform, from which the legs, ladder and railing are measured. The roof and
    // its posts have fixed heights, so changing this alone shifts the platform against the roof.
    // The eight rungs keep a step of 22 and don't spread to fill a taller `h`.
    const top = 108;
    return (
      shadow(w / 2, h - 12, w - 26, 34) +
      [
        [36, 30],
        [w - 46, w - 40],
      ]
        .map(([x, x2]) => path(`M${x} ${top}h11L${x2 + 11} ${h - 10}h-12z`, c))
        .join('') +
      line(`M40 ${top + 20}L${w - 36} ${h - 40}M${w - 42} ${top + 20}L36 ${h - 40}`, darken(c, 0.2), 7) +
      [0.35, 0.7].map((k) => shadedRect(34, top + (h - top) * k, w - 70, 9, c, 3)).join('') +
      [0, 1, 2, 3, 4, 5, 6, 7].map((i) => rect(w / 2 - 14, top + 26 + i * 22, 28, 5, lighten(c, 0.2), 2)).join('') +
      line(`M${w / 2 - 14} ${top}V${h - 12}M${w / 2 + 14} ${top}V${h - 12}`, darken(c, 0.14), 5) +
      shadedRect(16, top - 34, w - 32, 44, lighten(c, 0.08), 4) +
      Array.from({ length: 7 }, (_, i) => rect(22 + i * 20, top - 32, 2.5, 40, darken(c, 0.28))).join('') +
      shadedColumn(24, 38, 8, 52, c, 3) +
      shadedColumn(w - 32, 38, 8, 52, c, 3) +
      path(`M6 46L${w / 2} 6L${w - 6} 46q-${w / 2 - 6} 14 -${w - 12} 0z`, '#5f7d78') +
      path(`M6 46L${w / 2} 6l-20 44z`, '#86a39c', 'opacity=".7"') +
      softSpot(w / 2, 64, 26, 20, '#ffd98a', 0.75) +
      ellipse(w / 2, 62, 6, 7, '#ffe9b8') +
      shadedRect(w / 2 + 24, top - 26, 30, 24, '#c9b07a', 3) +
      textAt(w / 2 + 39, top - 8, 17, '哨', '#6a3d2c')
    );
  },
  logPile: (w, h) =>
    shadow(w / 2, h - 10, w - 6, 22) +
    [8, 14, 4]
      .map((x, i) => log(x + 4, h - 22 - i * 21, w - 26 - i * 14, 12, ['#8d6b4b', '#9a7653', '#83623f'][i]))
      .join('') +
    [20, w - 26].map((x) => shadedColumn(x, 18, 7, h - 26, '#6e5138', 2)).join('') +
    muted(emojiAt('axe', w - 44, h - 54, 36), 0.75),
  flag: (w, h) =>
    shadow(18, h - 8, 24, 10) + shadedColumn(12, 8, 7, h - 16, '#c9c2ae', 3) + shadedEllipse(15.5, 8, 6, 6, '#e0b85a'),
  // The cloth starts at x 19, the right edge of the pole in `flag` (12 + 7), so the two line up
  // when laid over each other. The given size is ignored.
  flagCloth: () =>
    path('M19 16H104V70H19z', '#b5553f') +
    path('M19 16H104V26H19z', '#d98a6c', 'opacity=".6"') +
    path('M19 62H104V70H19z', '#7f3829', 'opacity=".4"') +
    textAt(60, 56, 32, '夜', '#f4e3bd'),
  // The tank is painted after its platform and covers the top 4 of it. The pipe's curve ends at w
  // - 18, the middle of the outlet below it.
  waterTank: (w, h) =>
    shadow(w / 2, h - 11, w - 10, 26) +
    [20, w - 30].map((x) => shadedColumn(x, 110, 10, h - 120, '#7b6046', 3)).join('') +
    line(`M26 124L${w - 26} ${h - 26}M${w - 26} 124L26 ${h - 26}`, '#6a5139', 6) +
    shadedRect(10, 108, w - 20, 12, '#8d6b4b', 3) +
    shadedColumn(18, 24, w - 36, 88, '#6d8f95', 8) +
    ellipse(w / 2, 24, (w - 36) / 2, 13, '#9dbabd') +
    [48, 78].map((y) => rect(17, y, w - 34, 5, '#4f7077')).join('') +
    muted(emojiAt('droplet', w / 2, 80, 18), 0.8) +
    line(`M${w - 30} 104q14 4 12 22`, '#59636b', 6) +
    rect(w - 23, 126, 10, 6, '#59636b', 2),
  logSeat: (w, h) => shadow(w / 2, h - 8, w - 10, 14) + log(6, h - 21, w - 12, 14, '#94704e'),
  signpost: (w, h) => {
    // `x` is the left edge of the arm in both directions. The tip takes 14 and the board 58, so
    // for a left arm the stripe moves 14 and the text 16 to the right, clear of the tip.
    const arm = (y: number, x: number, t: string, to: 'left' | 'right', c: string): string =>
      path(to === 'left' ? `M${x} ${y + 13}l14 -13h58v26h-58z` : `M${x} ${y}h58l14 13l-14 13h-58z`, c) +
      rect(x + (to === 'left' ? 14 : 0), y, 58, 3, lighten(c, 0.3)) +
      textAt(x + (to === 'left' ? 44 : 28), y + 20, 19, t, '#4e3626');
    return (
      shadow(w / 2, h - 8, 24, 10) +
      shadedColumn(w / 2 - 5, 8, 10, h - 16, '#7b6046', 3) +
      arm(18, 30, '营地', 'right', '#c9a672') +
      arm(52, 8, '诊所', 'left', '#b9cdb4') +
      arm(86, 32, '市场', 'right', '#d0b06c')
    );
  },
  doghouse: (w, h) =>
    shadow(w / 2, h - 9, w - 8, 18) +
    shadedRect(16, 34, w - 32, h - 42, '#b08a5e', 4) +
    path(`M4 44L${w / 2} 6L${w - 4} 44l-6 8L${w / 2} 18L10 52z`, '#a8483e') +
    path(`M${w / 2 - 18} ${h - 8}v-22q18 -22 36 0v22z`, '#33291f') +
    muted(emojiAt('bone', w / 2, 42, 18), 0.7) +
    muted(emojiAt('bowl-with-spoon', w - 16, h - 4, 22), 0.7),
};
