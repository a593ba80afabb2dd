/**
 * Pictures of containers. "col_N" is closed and has a small sparkle. "col_N_1" is open, because the player has searched
 * it.
 */
import { CONTAINERS, type ContainerName } from '../../content/world/containers';
import type { Picture } from '../source';
import { crate } from './vehicles';
import {
  shadedEllipse,
  box,
  darken,
  softSpot,
  line,
  lighten,
  ellipse,
  path,
  rect,
  shadow,
  shadedRect,
  emojiAt,
  muted,
  textAt,
} from '../shapes';

/**
 * One function draws both states, so the parts that don't change stay in the same place when the
 * picture is swapped.
 */
type Draw = (w: number, h: number, open: boolean) => string;
const dark = '#23211f';

/** A cupboard with two doors. If it is open, the shelves are visible between the doors. */
const cupboard = (w: number, h: number, c: string, open: boolean, shelves = 2, front = ''): string => {
  // Height of the cupboard's top surface. The doors start 10 below it, at y = 26.
  const top = 16;
  // Height of the doors and of the space behind them. It makes both end at h - 10, which leaves 2
  // units of the box visible as a base.
  const inner = h - top - 20;
  // The shelves divide the space evenly: with h = 136 the space is 100 high, and two shelves lie
  // about 33 and 67 below its top. The open doors are narrow slanted shapes that reach to 1 unit
  // from the picture's sides. `front` belongs to the closed branch and is painted last, so it lies
  // on the doors and disappears when they open.
  return (
    shadow(w / 2, h - 9, w - 6, 18) +
    box(6, 5, w - 12, h - 13, top, c, 5) +
    (open
      ? rect(13, top + 10, w - 26, inner, dark, 3) +
        Array.from({ length: shelves }, (_, i) =>
          rect(13, top + 10 + ((i + 1) * inner) / (shelves + 1), w - 26, 5, darken(c, 0.3)),
        ).join('') +
        path(`M13 ${top + 10}l-12 8v${inner}l12 -8z`, lighten(c, 0.1)) +
        path(`M${w - 13} ${top + 10}l12 8v${inner}l-12 -8z`, darken(c, 0.2))
      : [13, w / 2 + 1]
          .map(
            (x) =>
              shadedRect(x, top + 10, w / 2 - 14, inner, lighten(c, 0.06), 3) +
              `<rect x="${x + 5}" y="${top + 16}" width="${w / 2 - 24}" height="${inner - 12}" rx="2" fill="none" stroke="${darken(c, 0.2)}" stroke-width="2"/>`,
          )
          .join('') +
        [w / 2 - 6, w / 2 + 6].map((x) => ellipse(x, top + 10 + inner / 2, 2.6, 5, '#e6cf8c')).join('') +
        front)
  );
};

const drawings: Record<ContainerName, Draw> = {
  // Both states end at h - 8, so the box doesn't jump when it is opened. The side flaps use fixed
  // positions, 9 and 69, which are symmetrical for a width of 78. Another width needs new numbers
  // there.
  carton: (w, h, open) =>
    shadow(w / 2, h - 9, w - 12, 16) +
    (open
      ? shadedRect(9, 34, w - 18, h - 42, '#a68258', 4) +
        path(`M9 36h${w - 18}l-6 -12H15z`, dark) +
        path('M9 36l-8 12h16l6 -12zM69 36l8 12h-16l-6 -12z', '#c09a6c') +
        path(`M15 24l-6 -10h18l4 10zM${w - 15} 24l6 -10h-18l-4 10z`, '#b58f62')
      : box(9, 12, w - 18, h - 20, 22, '#bd9365', 4) +
        rect(w / 2 - 6, 12, 12, 34, '#d9bd8e') +
        rect(18, 48, 20, 10, '#e6dcc4', 1) +
        line('M50 50v10m-4 -4l4 -6l4 6', darken('#bd9365', 0.35), 2.4)),
  // Open and closed crates both end at h - 8, but the open one starts 12 lower because its lid is
  // off. The lid is turned by 62 degrees around a point near the lower right corner and leans out
  // past the right side.
  woodBox: (w, h, open) =>
    shadow(w / 2, h - 9, w - 8, 20) +
    (open
      ? crate(6, 20, w - 12, h - 28, '#8d6c49') +
        path(`M11 24h${w - 22}v16h-${w - 22}z`, dark) +
        `<g transform="rotate(-62 ${w - 8} ${h - 12})">${shadedRect(w - 40, h - 20, 62, 9, '#a58258', 2)}</g>`
      : crate(6, 8, w - 12, h - 16, '#a9835a') + textAt(w / 2, h - 22, 18, '补给', '#5f4530')),
  dumpster: (w, h, open) => {
    const c = '#5d7a66';
    // The wheels come first so that the body hides their upper parts. When closed, the bag and the
    // banana are painted over the lid, and then a strip in the body's colour covers their lower
    // parts, so that they seem to stick out from the inside.
    return (
      shadow(w / 2, h - 9, w - 6, 20) +
      [26, w - 26].map((x) => ellipse(x, h - 11, 9, 8, '#2f3338')).join('') +
      path(`M6 36h${w - 12}l-8 ${h - 50}H14z`, c) +
      path(`M6 36h30l-8 ${h - 50}H14z`, lighten(c, 0.18), 'opacity=".6"') +
      [44, 68, 92].map((x) => rect(x, 46, 5, 40, darken(c, 0.2), 2)).join('') +
      (open
        ? rect(10, 30, w - 20, 12, dark, 3) +
          `<g transform="rotate(-8 10 28)">${shadedRect(8, 2, w - 20, 22, darken(c, 0.16), 4)}</g>`
        : shadedRect(2, 22, w - 4, 18, lighten(c, 0.14), 5) +
          shadedEllipse(40, 22, 17, 12, '#4a5058') +
          muted(emojiAt('banana', 78, 25, 24), 0.7) +
          rect(2, 30, w - 4, 10, c, 4))
    );
  },
  // The rail and the clothes are added after the cupboard is complete, because its dark inside
  // would otherwise cover them.
  wardrobe: (w, h, open) =>
    cupboard(w, h, '#8f6a4a', open, 1, '') +
    (open ? line(`M24 46h${w - 48}`, '#a9a08c', 3) + path('M40 48l-10 10h20z', '#6f7f86') : ''),
  fridge: (w, h, open) => {
    const c = '#b7c6c6';
    // The two compartments are 28 to 68 and 76 to h - 16. The closed fridge has its dividing line
    // at 70, within the gap between them, so the open doors match the closed ones. Each open door
    // has the same height as its compartment.
    return (
      shadow(w / 2, h - 9, w - 8, 18) +
      box(6, 6, w - 12, h - 14, 16, c, 7) +
      (open
        ? rect(13, 28, w - 26, 40, '#3c4a50', 4) +
          rect(13, 76, w - 26, h - 92, '#3c4a50', 4) +
          [50, 98, 116].map((y) => rect(13, y, w - 26, 3, '#8fa2a6')).join('') +
          path(`M13 28l-12 7v40l12 -7zM13 76l-12 7v${h - 92}l12 -7z`, lighten(c, 0.2))
        : rect(8, 70, w - 16, 4, darken(c, 0.3)) +
          rect(14, 44, 5, 20, '#7d8d90', 2) +
          rect(14, 82, 5, 32, '#7d8d90', 2) +
          shadedRect(42, 36, 17, 15, '#e6cf8c', 1) +
          ellipse(46, 90, 5, 5, '#b5553f') +
          shadedRect(30, 98, 20, 14, '#e8e2d0', 1))
    );
  },
  safe: (w, h, open) => {
    const c = '#5f6a72';
    // The opening and the closed door are the same rectangle, once dark and once light. The open
    // door is a slanted shape whose edge goes 13 to the left and 8 down, to x = 1.
    return (
      shadow(w / 2, h - 9, w - 8, 18) +
      box(6, 10, w - 12, h - 18, 18, c, 6) +
      (open
        ? rect(14, 36, w - 28, h - 54, dark, 4) +
          path(`M14 36l-13 8v${h - 54}l13 -8z`, lighten(c, 0.2)) +
          rect(14, 58, w - 28, 3, darken(c, 0.2))
        : rect(14, 36, w - 28, h - 54, lighten(c, 0.1), 4) +
          shadedEllipse(w / 2 - 4, 57, 13, 13, '#c7a95e') +
          ellipse(w / 2 - 4, 57, 6, 6, '#7f6a35') +
          line(`M${w / 2 - 4} 57l7 -7`, '#f0dc9c', 3) +
          rect(w - 26, 50, 6, 16, '#c7a95e', 3))
    );
  },
  // The emblem is passed as `front`, so the cupboard leaves it out when it is open and no test is
  // needed here. Both bars of the cross are centred on the circle at y = 58.
  medicine: (w, h, open) =>
    cupboard(
      w,
      h,
      '#c4cfc9',
      open,
      2,
      ellipse(w / 2, 58, 15, 15, '#efeee4') +
        rect(w / 2 - 4, 48, 8, 20, '#3f9c62', 1) +
        rect(w / 2 - 10, 54, 20, 8, '#3f9c62', 1),
    ),
  toolChest: (w, h, open) => {
    const c = '#a8483e';
    return (
      shadow(w / 2, h - 9, w - 8, 18) +
      [20, w - 20].map((x) => ellipse(x, h - 11, 6, 6, '#2f3338')).join('') +
      box(6, 14, w - 12, h - 28, 18, c, 5) +
      [0, 1, 2]
        .map((i) => {
          // Drawers are 11 high and 14 apart, so they start at 38, 52 and 66 with gaps of 3.
          const y = 38 + i * 14;
          // How far the handle moves down with a drawer that is pulled out: 8 for the first and 6
          // for the second. The third stays shut and gets 0, which also serves below as the sign
          // that no front has to be drawn.
          const out = open && i < 2 ? 8 - i * 2 : 0;
          // The handle is painted last, and adding `out` to its position keeps it on the front of
          // the drawer as it moves.
          return (
            rect(12, y, w - 24, 11, open && i < 2 ? dark : darken(c, 0.12), 2) +
            (out ? shadedRect(8 - i, y + 5, w - 16 + i * 2, 12, lighten(c, 0.06), 2) : '') +
            rect(w / 2 - 12, y + 4 + out, 24, 3, '#d9d4c4', 1)
          );
        })
        .join('') +
      (open ? '' : muted(emojiAt('wrench', 34, 30, 28), 0.6))
    );
  },
  carBoot: (w, h, open) => {
    const c = '#5f7f97';
    // Wheels and lid come before the body, which covers their inner ends. The curves have their
    // control points at w / 2, so the roof is highest in the middle. Several lengths are written
    // with a minus sign in front of the number, so a width below 60 would put two minus signs into
    // the path and break it.
    return (
      shadow(w / 2, h - 10, w - 6, 24) +
      [24, w - 24].map((x) => rect(x - 10, h - 26, 20, 18, '#2a2d32', 5)).join('') +
      (open
        ? path(`M20 26h${w - 40}l-6 -20q-${w / 2 - 26} -8 -${w - 52} 0z`, lighten(c, 0.16)) +
          path(`M26 22h${w - 52}l-4 -13h-${w - 60}z`, '#3a4a57')
        : path(`M22 54l8 -36q${w / 2 - 30} -12 ${w - 60} 0l8 36z`, lighten(c, 0.1)) +
          path(`M30 48l6 -26q${w / 2 - 36} -9 ${w - 72} 0l6 26z`, '#3d5666') +
          path('M40 46l12 -28h12l-12 28z', '#a9c4cf', 'opacity=".35"')) +
      shadedRect(8, 50, w - 16, h - 70, c, 12) +
      (open ? rect(20, 46, w - 40, 24, dark, 5) : rect(20, 54, w - 40, 3, darken(c, 0.25), 1)) +
      [14, w - 34].map((x) => rect(x, 66, 20, 12, '#c0493f', 4) + rect(x + 2, 68, 7, 4, '#f0a08a', 2)).join('') +
      rect(w / 2 - 23, 76, 46, 14, '#e0d8c0', 2) +
      textAt(w / 2, 87, 11, '夜·712', '#3b4a56') +
      rect(12, h - 26, w - 24, 8, darken(c, 0.3), 4)
    );
  },
  vending: (w, h, open) => {
    const c = '#b5553f';
    // The four shelves lie at 47, 70, 93 and 116, and each holds three goods when the machine is
    // closed. The open state leaves out the goods, the reflection and the light at the top, and
    // adds cracks. The reflection follows the goods so that it lies in front of them.
    return (
      shadow(w / 2, h - 9, w - 6, 18) +
      box(6, 5, w - 12, h - 13, 14, open ? darken(c, 0.25) : c, 6) +
      rect(13, 26, 56, 96, open ? '#20262b' : '#35505c', 4) +
      (open ? line('M24 34l16 30l-10 18l20 30M58 30l-18 34', '#7d949c', 2) : '') +
      [0, 1, 2, 3]
        .map(
          (j) =>
            rect(13, 47 + j * 23, 56, 3, '#8a9599') +
            (open
              ? ''
              : ['beverage-box', 'cup-with-straw', 'canned-food']
                  .map((n, i) => emojiAt(n, 24 + i * 17, 47 + j * 23, 13))
                  .join('')),
        )
        .join('') +
      (open ? '' : path('M18 120l26 -92h12l-26 92z', '#fff', 'opacity=".13"')) +
      rect(76, 40, 14, 20, '#e0d8c0', 2) +
      rect(79, 66, 8, 12, '#2b2f34', 2) +
      rect(18, 130, 46, 14, dark, 3) +
      (open ? '' : softSpot(w / 2, 14, 40, 10, '#ffe3a0', 0.5))
    );
  },
  files: (w, h, open) => {
    const c = '#7d8b86';
    return (
      shadow(w / 2, h - 9, w - 8, 16) +
      box(6, 6, w - 12, h - 14, 14, c, 4) +
      [0, 1, 2]
        .map((i) => {
          // Drawers are 27 high and start at 26, 57 and 88, which leaves 4 between them.
          const y = 26 + i * 31;
          // The lowest drawer stays shut even in the open picture. An open drawer shows a dark
          // slot, with its front 10 lower and the papers sticking out above it.
          return open && i !== 2
            ? rect(11, y, w - 22, 27, dark, 2) +
                shadedRect(8, y + 10, w - 16, 22, lighten(c, 0.08), 2) +
                rect(16, y + 4, w - 34, 8, '#d9cba6', 1) +
                rect(w / 2 - 8, y + 19, 16, 4, '#d9d4c4', 1)
            : rect(11, y, w - 22, 27, lighten(c, 0.1), 2) +
                rect(w / 2 - 11, y + 6, 22, 8, '#e6dcc4', 1) +
                rect(w / 2 - 8, y + 18, 16, 4, '#4f5a56', 1);
        })
        .join('')
    );
  },
  armyChest: (w, h, open) => {
    const c = '#6f7a52';
    // The open chest is painted as lid, dark opening and body, so that the body's edge at 42
    // covers the lower 8 units of the opening. The latches move from 36 to 42 with that edge.
    return (
      shadow(w / 2, h - 9, w - 6, 20) +
      (open
        ? shadedRect(8, 6, w - 16, 30, darken(c, 0.14), 5) +
          rect(12, 32, w - 24, 18, dark, 3) +
          shadedRect(6, 42, w - 12, h - 50, c, 5)
        : box(6, 14, w - 12, h - 22, 24, c, 5)) +
      [26, w - 34].map((x) => rect(x, open ? 42 : 36, 8, 16, '#c7b06c', 2)).join('') +
      textAt(w / 2, h - 18, 16, '弹药', '#d9d3ac') +
      rect(6, h - 16, w - 12, 4, darken(c, 0.25), 2)
    );
  },
  // Inside this function, the name `cupboard` means the helper above and not this entry of the
  // table, so it doesn't call itself.
  cupboard: (w, h, open) =>
    cupboard(w, h, '#a48258', open, 1, '') +
    (open ? '' : muted(emojiAt('teapot', 34, 20, 26), 0.6) + muted(emojiAt('jar', w - 30, 20, 17), 0.7)),
  bag: (w, h, open) => {
    const c = '#56798a';
    // The strap comes first so that the body hides its ends. The open flaps start at 14 and 64,
    // which is symmetrical for a width of 78.
    return (
      shadow(w / 2, h - 8, w - 12, 14) +
      line(`M26 30q${w / 2 - 26} -32 ${w - 52} 0`, darken(c, 0.3), 6) +
      shadedRect(7, 24, w - 14, h - 32, c, 13) +
      (open
        ? ellipse(w / 2, 30, 25, 8, dark) + path('M14 28q8 -12 20 -8l-6 8zM64 28q-8 -12 -20 -8l6 8z', lighten(c, 0.2))
        : line('M18 32h42', '#e0d6bf', 2.4) + ellipse(62, 33, 3, 4, '#e6cf8c')) +
      [24, w - 32].map((x) => rect(x, 36, 8, h - 46, '#c9a35a', 2)).join('') +
      shadedRect(w / 2 - 10, 42, 20, 13, darken(c, 0.2), 3)
    );
  },
};

/** A small sparkle on containers that the player hasn't searched yet. */
const glint = (x: number, y: number): string =>
  softSpot(x, y, 13, 13, '#fff0b8', 0.8) +
  path(`M${x} ${y - 9}q1.4 7.6 9 9q-7.6 1.4 -9 9q-1.4 -7.6 -9 -9q7.6 -1.4 9 -9z`, '#fffbe6');

export const containers: Picture[] = (Object.keys(CONTAINERS) as ContainerName[]).flatMap((name) => {
  // `type` becomes part of both paths, so it must be different for each container.
  const { type, w, h } = CONTAINERS[name];
  // Both states share this size, so one can replace the other without being moved or scaled.
  const picture = (path: string, svg: () => string): Picture => ({
    path,
    bundle: 'async',
    w,
    h,
    svg,
    atlas: 'street',
    density: 1.5,
    overflow: true,
  });
  // For type 4, this gives "img/col_4" and "img/col_4_1". The sparkle is added after the closed
  // drawing so that it lies on top, near the upper right corner.
  return [
    picture(`img/col_${type}`, () => drawings[name](w, h, false) + glint(w - 15, 15)),
    picture(`img/col_${type}_1`, () => muted(drawings[name](w, h, true), 0.6, 0.82)),
  ];
});
