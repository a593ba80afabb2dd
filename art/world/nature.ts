/** Plants and boulders. */
import type { ThingName } from '../../content/world/things';
import {
  placed,
  shadedEllipse,
  darken,
  line,
  lighten,
  ellipse,
  path,
  shadedColumn,
  rect,
  shadow,
  emojiAt,
  muted,
} from '../shapes';

/**
 * Returns SVG markup for a box of w by h, with y growing downwards. Pieces are joined as strings
 * and a later piece covers an earlier one, so the order of the terms is the order of depth.
 */
type Draw = (w: number, h: number) => string;
export type ThingDrawings = Partial<Record<ThingName, Draw>>;

/**
 * The second path flares the foot to twice the trunk's width: with w = 18 it runs from cx - 18 to
 * cx + 18. Some numbers in the path have a minus sign written before them, so w must stay
 * positive.
 */
const trunk = (cx: number, top: number, foot: number, w: number, c = '#6f5542'): string =>
  shadedColumn(cx - w / 2, top, w, foot - top, c, w * 0.2) +
  path(`M${cx - w / 2} ${foot - 12}q-2 10 -${w * 0.5} 13h${w * 2}q-${w * 0.4} -3 -${w * 0.5} -13z`, darken(c, 0.2));

/** The crown of a tree: overlapping balls, darker at the back. */
export const crown = (cx: number, cy: number, r: number, c: string): string =>
  shadedEllipse(cx + r * 0.42, cy + r * 0.24, r * 0.62, r * 0.54, darken(c, 0.16)) +
  shadedEllipse(cx - r * 0.46, cy + r * 0.26, r * 0.6, r * 0.52, darken(c, 0.08)) +
  shadedEllipse(cx + r * 0.2, cy - r * 0.3, r * 0.64, r * 0.58, c) +
  shadedEllipse(cx - r * 0.3, cy - r * 0.22, r * 0.62, r * 0.56, lighten(c, 0.08)) +
  shadedEllipse(cx, cy + r * 0.18, r * 0.7, r * 0.5, c) +
  [
    [-0.5, -0.34],
    [0.1, -0.56],
    [-0.12, 0.02],
    [0.46, 0],
  ]
    .map(([x, y]) => ellipse(cx + x * r, cy + y * r, r * 0.15, r * 0.08, lighten(c, 0.3), 'opacity=".55"'))
    .join('');

/**
 * The crown comes last to hide the top of the trunk. With h = 200 the trunk begins at y = 100,
 * while the crown, centred on 72 with a fixed radius of 68, reaches down to about 118 in the
 * middle.
 */
const tree: Draw = (w, h) =>
  shadow(w / 2, h - 9, 110, 22) + trunk(w / 2, h * 0.5, h - 8, 18) + crown(w / 2, h * 0.36, 68, '#6f9150');

const pine: Draw = (w, h) => {
  // Runs from the tip to the right corner, to the middle of the hem 6 units lower, to the left
  // corner and back, so the relative steps add up to zero. The second path is a pale streak on the
  // left.
  const tier = (y: number, halfWidth: number, height: number, c: string): string =>
    path(
      `M${w / 2} ${y}q${halfWidth * 0.4} ${height * 0.6} ${halfWidth} ${height}q-${halfWidth * 0.5} ${9} -${halfWidth} 6q-${halfWidth * 0.5} 5 -${halfWidth} -6q${halfWidth * 0.6} -${height * 0.4} ${halfWidth} -${height}z`,
      c,
    ) +
    path(
      `M${w / 2} ${y + 6}q-${halfWidth * 0.34} ${height * 0.55} -${halfWidth * 0.8} ${height * 0.9}q${halfWidth * 0.4} 3 ${halfWidth * 0.6} -2z`,
      lighten(c, 0.2),
      'opacity=".5"',
    );
  // The lowest tier is drawn first so that the higher ones overlap it. With h = 200 the tips are
  // at 72, 38 and 4, and the corners at 156, 110 and 64.
  return (
    shadow(w / 2, h - 9, 92, 20) +
    trunk(w / 2, h * 0.7, h - 8, 15) +
    tier(h * 0.36, 58, h * 0.42, '#41664e') +
    tier(h * 0.19, 47, h * 0.36, '#4c7558') +
    tier(h * 0.02, 35, h * 0.3, '#5a8562')
  );
};

const bush: Draw = (w, h) =>
  shadow(w / 2, h - 9, w * 0.86, 18) +
  shadedEllipse(w * 0.7, h * 0.58, w * 0.24, h * 0.32, '#587a48') +
  shadedEllipse(w * 0.29, h * 0.58, w * 0.24, h * 0.32, '#64874f') +
  shadedEllipse(w * 0.5, h * 0.47, w * 0.32, h * 0.42, '#6f9454') +
  [
    [0.4, 0.3],
    [0.6, 0.5],
    [0.26, 0.5],
    [0.72, 0.46],
  ]
    .map(([x, y]) => ellipse(x * w, y * h, 6, 3, '#a5bd78', 'opacity=".6"'))
    .join('');

const deadTree: Draw = (w, h) => {
  const c = '#6c5d54';
  // The foot of the trunk. The branches have fixed sizes and the highest twig ends 144 above this
  // point, so the box needs a height of about 155.
  const [x, y] = [w / 2, h - 8];
  return (
    shadow(x, y, 70, 18) +
    path(`M${x - 12} ${y}q8 -40 2 -76l-34 -34l3 -3l34 26l3 -56l6 0l2 50l36 -30l3 4l-36 42q-6 40 6 77z`, c) +
    line(`M${x - 20} ${y - 96}l-14 -34M${x + 24} ${y - 102}l18 -36M${x + 2} ${y - 110}l-12 -34`, c, 5) +
    line(`M${x - 5} ${y - 4}q6 -40 2 -80`, lighten(c, 0.25), 3, 'opacity=".7"')
  );
};

export const nature: ThingDrawings = {
  tree,
  pine,
  bush,
  // The seven leaf balls spread from 18 to w - 18 whatever the width, but the highlights keep a
  // fixed step of 21 and reach x = 141.
  hedgeBit: (w, h) =>
    shadow(w / 2, h - 9, w - 6, 18) +
    rect(8, 22, w - 16, h - 32, '#4f6b43', 12) +
    Array.from({ length: 7 }, (_, i) =>
      shadedEllipse(18 + i * ((w - 36) / 6), 22 + (i % 2) * 4, 16, 15, i % 2 ? '#6a8a50' : '#5e7f4a'),
    ).join('') +
    Array.from({ length: 6 }, (_, i) => ellipse(28 + i * 21, 42, 8, 5, '#7c9a5c', 'opacity=".4"')).join(''),
  deadTree,
  plantPot: (w, h) => shadow(w / 2, h - 8, 44, 14) + muted(emojiAt('potted-plant', w / 2, h - 7, w - 6), 0.85),
  // Stems are measured from the bottom and the three brown heads from the top, so they meet for h
  // from about 78 to 98. With h = 90 the second stem ends at y = 20, inside its head from 8 to 30.
  reeds: (w, h) =>
    ellipse(w / 2, h - 9, 38, 8, '#2c3a2b', 'opacity=".3"') +
    line(
      `M20 ${h - 8}q-4 -30 -14 -46M34 ${h - 8}q0 -40 -6 -62M48 ${h - 8}q2 -40 4 -66M62 ${h - 8}q4 -36 16 -52M74 ${h - 8}q6 -20 16 -32M42 ${h - 8}q-2 -20 -10 -34`,
      '#7c8f55',
      4,
    ) +
    [
      [28, 8],
      [52, 2],
      [78, 18],
    ]
      .map(([x, y]) => rect(x - 4, y, 8, 22, '#7d5a3c', 4))
      .join(''),
  stump: (w, h) => shadow(w / 2, h - 9, 58, 18) + muted(emojiAt('wood', w / 2, h - 7, w - 14), 0.8),
  boulder: (w, h) =>
    shadow(w / 2, h - 10, w - 8, 20) +
    `<g opacity="1">${shadedEllipse(w * 0.5, h * 0.5, w * 0.42, h * 0.39, '#8e8d84')}</g>` +
    path(
      `M${w * 0.2} ${h * 0.36}q${w * 0.2} -${h * 0.26} ${w * 0.42} -${h * 0.18}l-${w * 0.1} ${h * 0.2}z`,
      '#b3b1a4',
      'opacity=".6"',
    ) +
    ellipse(w * 0.66, h * 0.78, w * 0.2, h * 0.08, '#6d8354', 'opacity=".8"') +
    ellipse(w * 0.3, h * 0.8, w * 0.13, h * 0.06, '#7f9360', 'opacity=".8"'),
  blossomTree: (w, h) =>
    shadow(w / 2, h - 9, 120, 22) +
    trunk(w / 2, h * 0.5, h - 8, 17, '#5d4a46') +
    line(`M${w / 2} ${h * 0.62}l-30 -28M${w / 2} ${h * 0.58}l28 -26`, '#5d4a46', 8) +
    crown(w / 2, h * 0.36, 74, '#cf93a4') +
    [
      [0.2, 0.86],
      [0.74, 0.9],
      [0.62, 0.84],
    ]
      .map(([x, y]) => placed(w * x, h * y, ellipse(0, 0, 4, 2.4, '#e3b3bf')))
      .join(''),
  oldTree: (w, h) =>
    shadow(w / 2, h - 10, 190, 34) +
    path(
      `M${w / 2 - 34} ${h - 8}q22 -60 10 -130l62 0q-10 70 16 130q-20 4 -30 -8q-14 12 -28 0q-14 14 -30 8z`,
      '#6a5343',
    ) +
    line(`M${w / 2 - 10} ${h - 20}q8 -50 4 -100`, '#8d7159', 6, 'opacity=".7"') +
    line(`M${w / 2 + 20} ${h - 24}q-6 -50 0 -90`, '#4c3b31', 5, 'opacity=".7"') +
    crown(w * 0.72, h * 0.42, 92, '#5c7d47') +
    crown(w * 0.27, h * 0.42, 94, '#64874b') +
    crown(w * 0.5, h * 0.28, 112, '#6d9150'),
};
