/** Abandoned vehicles, containers, crates, barrels and other street objects. */
import type { ThingDrawings } from './nature';
import {
  shadedEllipse,
  box,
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

/** A vehicle emoji with less saturated colours, as if covered in dust. */
const dusty = (name: string, w: number, h: number, saturate = 0.68): string =>
  shadow(w / 2, h - 11, w - 10, 30) +
  muted(emojiAt(name, w / 2, h - 7, w - 14, h - 10), saturate, 0.9) +
  ellipse(w * 0.42, h * 0.42, w * 0.2, 3, '#d8cdb0', 'opacity=".25"');

/**
 * Rib counts are fixed and do not follow w. The last front rib ends at 15 + 16 * 17 + 7 = 294,
 * which is the front's right edge, w - 6, for a width of 300. The plate behind the lettering has
 * the colour of the front and hides the ribs there, so that the mark stays readable.
 */
function container(w: number, h: number, c: string, mark: string): string {
  // Depth of the roof. The front begins 6 below it, and ribs, plate and lettering are all placed
  // from it.
  const top = 62;
  return (
    shadow(w / 2, h - 12, w - 4, 34) +
    shadedRect(6, 6, w - 12, top + 6, lighten(c, 0.14), 5) +
    Array.from({ length: 13 }, (_, i) => rect(16 + i * 22, 10, 9, top - 6, lighten(c, 0.26), 3, 'opacity=".7"')).join(
      '',
    ) +
    shadedRect(6, top + 6, w - 12, h - top - 14, c, 4) +
    Array.from(
      { length: 17 },
      (_, i) =>
        rect(15 + i * 17, top + 16, 7, h - top - 36, darken(c, 0.16), 3) +
        rect(15 + i * 17, top + 16, 2, h - top - 36, lighten(c, 0.2), 1, 'opacity=".7"'),
    ).join('') +
    rect(6, top + 6, w - 12, 7, lighten(c, 0.3), 3) +
    rect(6, h - 18, w - 12, 10, darken(c, 0.36), 3) +
    rect(w / 2 - 66, top + 28, 132, 38, c, 4) +
    textAt(w / 2, top + 56, 28, mark, '#e9dfc8', 'opacity=".85"') +
    path(`M${w - 70} ${top + 10}q12 40 -4 66q24 -10 30 -66z`, '#6e4a35', 'opacity=".28"')
  );
}

/**
 * Placed by its foot, so that drums of different widths can share one ground line. The height
 * follows from the width: w = 42 gives about 57, with the hoops about 21 and 39 below the top.
 */
const drum = (x: number, foot: number, w: number, c: string): string => {
  const h = w * 1.36;
  return (
    shadedColumn(x, foot - h, w, h, c, 5) +
    ellipse(x + w / 2, foot - h + 4, w / 2, w * 0.17, lighten(c, 0.34)) +
    ellipse(x + w / 2, foot - h + 4, w * 0.38, w * 0.11, darken(c, 0.1)) +
    [0.36, 0.68].map((k) => rect(x - 1, foot - h + h * k, w + 2, 4, lighten(c, 0.22), 2)).join('')
  );
};

/**
 * A tyre lying flat. The dark ellipse, lowered by 0.36 r, must come first: what the lighter one
 * leaves uncovered becomes the side wall.
 */
const tyre = (cx: number, cy: number, r: number): string =>
  ellipse(cx, cy + r * 0.36, r, r * 0.52, '#24272c') +
  ellipse(cx, cy, r, r * 0.52, '#41464c') +
  ellipse(cx, cy, r * 0.56, r * 0.28, '#1d2024') +
  ellipse(cx - r * 0.3, cy - r * 0.3, r * 0.3, r * 0.08, '#7a8087', 'opacity=".6"');

/**
 * The given box includes the lid, which takes the upper 30% of h, so the crate stands on y + h.
 * Front boards are measured from the lid's lower edge, and the brace is inset by 14 to stay
 * between them.
 */
export const crate = (x: number, y: number, w: number, h: number, c = '#a07b52'): string => {
  const lid = h * 0.3;
  return (
    box(x, y, w, h, lid, c, 4) +
    rect(x + 4, y + lid + 6, w - 8, 6, lighten(c, 0.2), 2) +
    rect(x + 4, y + h - 12, w - 8, 6, darken(c, 0.16), 2) +
    rect(x + 4, y + lid + 4, 7, h - lid - 8, lighten(c, 0.12), 2) +
    rect(x + w - 11, y + lid + 4, 7, h - lid - 8, darken(c, 0.2), 2) +
    line(`M${x + 14} ${y + h - 14}L${x + w - 14} ${y + lid + 14}`, darken(c, 0.18), 6) +
    [0.3, 0.6].map((k) => rect(x + 3, y + lid * k, w - 6, 2, darken(c, 0.14), 1)).join('')
  );
};

/**
 * Each entry receives the size of its picture. Parts placed from h keep to the ground when the
 * height changes, those with plain numbers keep to the top, and later parts cover earlier ones.
 */
export const vehicles: ThingDrawings = {
  car: (w, h) => dusty('automobile', w, h),
  taxi: (w, h) => dusty('taxi', w, h),
  policeCar: (w, h) => dusty('police-car', w, h),
  ambulance: (w, h) => dusty('ambulance', w, h),
  pickup: (w, h) => dusty('pickup-truck', w, h, 0.6),
  fireEngine: (w, h) => dusty('fire-engine', w, h),
  // Bypasses dusty, as the emoji has to lose nearly all its colour. Rust and the other marks come
  // after the muting and so keep their own tones.
  wreck: (w, h) =>
    ellipse(w / 2, h - 12, w * 0.5, 15, '#17181b', 'opacity=".45"') +
    muted(emojiAt('automobile', w / 2, h - 6, w - 16), 0.08, 0.42) +
    path(`M${w * 0.3} ${h * 0.3}q10 20 -4 30l30 4q-4 -20 10 -34z`, '#7a4a33', 'opacity=".5"') +
    line(`M${w * 0.46} ${h * 0.22}q-8 -16 4 -22`, '#3b3f45', 5, 'opacity=".35"') +
    ellipse(w * 0.64, h - 30, 15, 6, '#8a5a3c', 'opacity=".5"'),
  scooter: (w, h) => shadow(w / 2, h - 9, w - 14, 15) + muted(emojiAt('motor-scooter', w / 2, h - 7, w - 10), 0.62),
  // The body overlaps the lower edge of the roof, and the wheels come after it to cover its bottom
  // edge at h - 22. The five windows have fixed places, the last ending at 300, while the dark
  // band behind them ends at w - 10. A width below 310 would push them past it.
  bus: (w, h) => {
    const c = '#5c8a72';
    return (
      shadow(w / 2, h - 12, w - 6, 34) +
      shadedRect(8, 8, w - 16, 50, lighten(c, 0.3), 14) +
      [70, 190].map((x) => shadedRect(x, 14, 54, 22, '#8f9a94', 6)).join('') +
      shadedRect(6, 44, w - 12, h - 66, c, 12) +
      rect(10, 56, w - 20, 46, '#2f3f47', 8) +
      [0, 1, 2, 3, 4]
        .map(
          (i) =>
            rect(16 + i * 58, 60, 52, 38, '#587079', 5) +
            path(`M${24 + i * 58} 98l16 -38h11l-16 38z`, '#a9c0c6', 'opacity=".35"'),
        )
        .join('') +
      rect(6, 110, w - 12, 14, '#d8cdb0') +
      textAt(w / 2, 142, 17, '12 路  环城线', '#e9e2cf') +
      [76, w - 76]
        .map(
          (x) =>
            ellipse(x, h - 22, 25, 17, '#23262b') +
            ellipse(x, h - 24, 20, 14, '#3d4248') +
            ellipse(x, h - 25, 9, 6, '#9aa1a6'),
        )
        .join('') +
      rect(6, h - 46, 9, 14, '#e9c878', 4) +
      rect(w - 15, h - 46, 9, 14, '#a8483e', 4) +
      line(`M${w - 92} 64l10 12l-6 10l14 10`, '#cfd9db', 2.4, 'opacity=".8"')
    );
  },
  minibus: (w, h) => dusty('minibus', w, h),
  truck: (w, h) => dusty('delivery-truck', w, h),
  tractor: (w, h) => dusty('tractor', w, h, 0.62),
  // Only the emoji is tilted, by 7 degrees around the middle of the bottom edge. The mounds and
  // the dark spot are outside the group and stay level.
  helicopter: (w, h) =>
    shadow(w / 2, h - 12, w - 50, 40) +
    `<g transform="rotate(7 ${w / 2} ${h})">${muted(emojiAt('helicopter', w / 2, h - 8, w - 40, h - 16), 0.5, 0.84)}</g>` +
    ellipse(w * 0.3, h - 14, 50, 13, '#6f7a56') +
    shadedEllipse(w * 0.2, h - 16, 22, 11, '#7d8862') +
    softSpot(w * 0.62, h * 0.3, 44, 36, '#2b2d31', 0.4),
  // Doors are drawn after the yellow stripe and interrupt it. The last window ends at 354 and the
  // right door starts at w - 52, so the two stay apart only from a width of 406 on.
  trainCar: (w, h) => {
    const c = '#4f7a66';
    return (
      shadow(w / 2, h - 12, w - 6, 32) +
      rect(20, h - 34, w - 40, 20, '#2c3035', 6) +
      [60, 110, w - 110, w - 60]
        .map((x) => ellipse(x, h - 18, 17, 12, '#43484e') + ellipse(x, h - 19, 7, 5, '#7b8288'))
        .join('') +
      shadedRect(6, 10, w - 12, 44, lighten(c, 0.2), 14) +
      [70, 200, 330].map((x) => shadedRect(x - 26, 14, 52, 16, '#8f9a94', 5)).join('') +
      shadedRect(4, 42, w - 8, h - 76, c, 10) +
      rect(4, 112, w - 8, 12, '#d6b55c') +
      rect(4, 42, w - 8, 5, lighten(c, 0.4), 3) +
      Array.from(
        { length: 6 },
        (_, i) =>
          rect(66 + i * 50, 62, 38, 38, '#33434b', 5) +
          path(`M${70 + i * 50} 98l14 -34h9l-14 34z`, '#9bb3ba', 'opacity=".4"'),
      ).join('') +
      [18, w - 52]
        .map((x) => shadedRect(x, 56, 34, h - 92, darken(c, 0.2), 4) + rect(x + 6, 64, 22, 34, '#33434b', 3))
        .join('') +
      textAt(w / 2, 140, 20, '绿皮 K1024', '#efe6cf')
    );
  },
  // Supports and cabin come before the hull, which hides their overlapping parts. The hull's
  // relative curves add up to its starting point at 8, 82. The minus signs before the inserted
  // widths are literal text, so w must not be below 84, or a double minus would break the path.
  boat: (w, h) =>
    shadow(w / 2, h - 10, w - 60, 26) +
    [70, 200].map((x) => shadedRect(x - 10, h - 40, 20, 32, '#7a5a3d', 3)).join('') +
    shadedRect(96, 34, 84, 56, '#d8d1bd', 6) +
    rect(104, 46, 30, 22, '#4f6b78', 3) +
    rect(142, 46, 30, 22, '#4f6b78', 3) +
    shadedRect(88, 26, 100, 12, '#a8483e', 4) +
    shadedColumn(136, 0, 6, 28, '#7b6046') +
    path(`M8 82q120 20 ${w - 16} -12q-16 76 -66 86H68q-46 -10 -60 -74z`, '#47707c') +
    path(`M8 82q120 20 ${w - 16} -12l-3 14q-130 30 -${w - 21} 12z`, '#d8d1bd') +
    path(`M26 122q110 16 ${w - 60} -4l-10 18q-90 20 -${w - 84} 6z`, '#a8483e', 'opacity=".8"') +
    textAt(150, 124, 20, '顺风号', '#eee6d2'),
  containerRed: (w, h) => container(w, h, '#a3574a', '远洋货运'),
  containerBlue: (w, h) => container(w, h, '#4f7488', '东港物流'),
  // The pile is built from the ground up in steps of about 14, so each upper tyre covers part of
  // the one below.
  tyres: (w, h) =>
    shadow(w / 2, h - 9, w - 10, 18) +
    tyre(30, h - 22, 26) +
    tyre(60, h - 19, 25) +
    tyre(30, h - 36, 26) +
    tyre(33, h - 50, 25),
  // The inner call reaches the function declared above and not this entry, since object keys are
  // not in scope as names. The same goes for the crate entry.
  drum: (w, h) =>
    shadow(w / 2, h - 9, 48, 15) +
    drum(7, h - 8, 42, '#4f7a80') +
    ellipse(w / 2, h * 0.55, 8, 9, '#d9a53a', 'opacity=".85"'),
  crate: (w, h) => shadow(w / 2, h - 9, w - 6, 20) + crate(5, 6, w - 10, h - 14),
  pallets: (w, h) =>
    shadow(w / 2, h - 9, w - 6, 18) +
    [0, 1, 2]
      .map((i) => {
        // Layers go from the bottom up, 15 apart: h - 24, h - 39, h - 54. The middle one has its
        // boards moved 3 to the right, which makes the pile uneven.
        const y = h - 24 - i * 15;
        return (
          rect(7, y + 5, w - 14, 11, '#4e3d2c') +
          [8, w / 2 - 8, w - 24].map((x) => rect(x, y + 4, 16, 12, '#8a6a48', 2)).join('') +
          shadedRect(5 + (i % 2) * 3, y - 2, w - 12, 8, '#b08a5e', 2)
        );
      })
      .join(''),
  trashBags: (w, h) =>
    shadow(w / 2, h - 9, w - 12, 18) +
    shadedEllipse(74, h - 27, 25, 21, '#4a5058') +
    shadedEllipse(30, h - 26, 24, 20, '#3f454d') +
    shadedEllipse(52, h - 36, 25, 25, '#545b64') +
    [
      [52, 6],
      [30, 20],
      [75, 18],
    ]
      .map(([x, y]) => path(`M${x - 6} ${h - 68 + y}l6 10l6 -10q-6 -5 -12 0z`, '#6d757e'))
      .join('') +
    line(`M40 ${h - 44}q6 -6 12 -6`, '#9aa3ac', 3, 'opacity=".6"'),
  trolley: (w, h) => shadow(w / 2, h - 8, 60, 14) + muted(emojiAt('shopping-cart', w / 2, h - 7, w - 12), 0.7),
  // Both lower crates end at h - 8. The upper one ends at h - 76, a little below their top edges
  // at h - 84 and h - 82, so it appears to stand on their lids. It must come last to cover them.
  crateStack: (w, h) =>
    shadow(w / 2, h - 11, w - 4, 30) +
    crate(4, h - 84, 74, 76, '#967249') +
    crate(80, h - 82, 74, 74) +
    crate(40, h - 152, 74, 76, '#a98359'),
  pipes: (w, h) => {
    // The second dark ellipse is smaller and moved up and left, which leaves a paler rim at the
    // lower right as the inner wall.
    const pipe = (cx: number, cy: number): string =>
      shadedEllipse(cx, cy, 31, 31, '#a09c90') +
      ellipse(cx, cy, 20, 20, '#3b3d40') +
      ellipse(cx - 3, cy - 3, 17, 17, '#2a2c2f') +
      line(`M${cx - 24} ${cy - 14}a28 28 0 0 1 20 -14`, '#cfcbbd', 4, 'opacity=".7"');
    // Pipes of radius 31 lie 64 apart, and the upper two sit midway between those below. Raised by
    // 55, their centres are about 63.6 from the lower ones, just over the 62 at which they would
    // touch.
    return (
      shadow(w / 2, h - 10, w - 8, 26) +
      pipe(36, h - 39) +
      pipe(100, h - 39) +
      pipe(164, h - 39) +
      pipe(68, h - 94) +
      pipe(132, h - 94)
    );
  },
  ladder: (w, h) => shadow(w / 2, h - 7, 40, 8) + muted(emojiAt('ladder', w / 2, h - 6, 200, h - 10), 0.7),
};
