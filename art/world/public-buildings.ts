/** Public buildings and workplaces. */
import {
  flatRoofHouse,
  cross,
  doorway,
  ivy,
  pane,
  shutter,
  sign,
  tileRoof,
  vent,
  wall,
  waterTower,
  windows,
  type DrawHouse,
} from './house-parts';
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

/**
 * The window grid runs across the whole front, and the central block drawn after it covers the
 * middle ones. The porch is symmetric about w / 2, with posts from w / 2 - 78 to w / 2 + 78 whose
 * tops overlap the slab by 2 units. The doorway follows door instead, so door has to lie near w /
 * 2 for the two to line up.
 */
const hospital: DrawHouse = (w, h, door) => {
  // roofDetails is built before flatRoofHouse returns, so it can't use top and places its parts by
  // fixed y values. The parts added to the front afterwards are measured from top and foot.
  const { top, foot, body } = flatRoofHouse(w, h, {
    wall: '#aebbbc',
    roof: '#6f8a90',
    roofHeight: 50,
    texture: 'panel',
    roofDetails:
      `<g opacity=".75">${ellipse(110, 30, 50, 17, '#5f6f74')}${textAt(110, 39, 26, 'H', '#e6e4d2')}</g>` +
      vent(w - 120, 16) +
      vent(w - 80, 16),
  });
  return (
    body +
    windows(24, top + 20, w - 48, 7, 4, 52, [34, 30], 9, '#dfe2da') +
    shadedRect(w / 2 - 62, top + 2, 124, foot - top - 2, '#c3cdca', 3) +
    cross(w / 2, top + 48, 31) +
    windows(w / 2 - 56, top + 96, 112, 2, 2, 50, [40, 30], 2, '#eceae0') +
    sign(w / 2 - 92, foot - 132, 184, '人民医院', '#b8473a', 28) +
    shadedRect(w / 2 - 84, foot - 88, 168, 14, '#7f9a9e', 4) +
    [w / 2 - 78, w / 2 + 70].map((x) => shadedColumn(x, foot - 76, 8, 76, '#d3d6cc', 3)).join('') +
    doorway(door, foot, 92, 70, '#7f9a9e', true) +
    sign(34, foot - 76, 92, '急诊', '#c0493f', 19) +
    shutter(44, foot, 72, 36) +
    ivy(w - 56, top + 10, 40, 130, 7)
  );
};

const school: DrawHouse = (w, h, door) => {
  const { top, foot, body } = flatRoofHouse(w, h, {
    wall: '#b8906c',
    roof: '#8a5548',
    texture: 'brick',
    roofDetails: vent(60, 12) + waterTower(w - 110, 4),
  });
  // The gable rises from top - 8 to top - 50, and a second, paler path covers its left side to
  // suggest a slope in the light. The clock hands start at the centre of the dial, one going
  // straight up and a shorter one pointing right and a little down, so it shows about four
  // o'clock.
  return (
    body +
    windows(22, top + 20, w - 44, 7, 3, 58, [38, 34], 4, '#e2d8bf') +
    shadedRect(w / 2 - 58, top - 10, 116, foot - top + 10, '#c7a680', 3) +
    path(`M${w / 2 - 66} ${top - 8}L${w / 2} ${top - 50}L${w / 2 + 66} ${top - 8}z`, '#8a5548') +
    path(`M${w / 2 - 66} ${top - 8}L${w / 2} ${top - 50}l-12 42z`, '#b07a66', 'opacity=".6"') +
    ellipse(w / 2, top + 26, 24, 24, '#6d4a3a') +
    ellipse(w / 2, top + 26, 19, 19, '#efe6d0') +
    line(`M${w / 2} ${top + 26}v-12M${w / 2} ${top + 26}l9 4`, '#3b3f45', 3) +
    textAt(w / 2, top + 84, 23, '第三小学', '#7c3d30') +
    pane(w / 2 - 40, top + 98, 30, 30, 'lit') +
    pane(w / 2 + 10, top + 98, 30, 30, 'dark') +
    doorway(door, foot, 80, 76, '#7c4a3c', true) +
    line(`M${w / 2} ${top - 50}v-12`, '#c9c2ae', 4)
  );
};

const police: DrawHouse = (w, h, door) => {
  const { top, foot, body } = flatRoofHouse(w, h, {
    wall: '#a3adb5',
    roof: '#3f5a80',
    texture: 'panel',
    roofDetails: line('M80 44V8M66 14h28M70 22h20', '#5b656d', 3) + vent(w - 100, 14),
  });
  // The blue band fits in the gap between the two window rows: the upper windows end at top + 46,
  // the band covers top + 62 to top + 78 and the lower windows start at top + 96. The name board
  // is drawn over the band and uses the same gap. The x values of the lamps and the barred windows
  // are left edges, so the right one is w minus the margin and the width: w - 64 for a lamp 20
  // wide mirrors 44.
  return (
    body +
    rect(12, top + 62, w - 24, 16, '#3f5a80') +
    rect(12, top + 62, w - 24, 3, '#7f9ac0') +
    windows(22, top + 14, w - 44, 5, 1, 60, [36, 32], 8) +
    windows(22, top + 96, w - 44, 5, 1, 60, [36, 32], 3) +
    shadedRect(w / 2 - 66, top + 54, 132, 36, '#3f5a80', 6) +
    textAt(w / 2, top + 81, 27, '派出所', '#f0e6cc') +
    muted(emojiAt('shield', w / 2, top + 46, 36), 0.7) +
    shadedRect(w / 2 - 60, foot - 90, 120, 12, '#5f7390', 4) +
    doorway(door, foot, 76, 74, '#5f7390', true) +
    [44, w - 64]
      .map((x) => softSpot(x + 10, foot - 60, 22, 22, '#7fb0ff', 0.6) + shadedRect(x, foot - 70, 20, 22, '#5f90d8', 5))
      .join('') +
    [78, w - 110]
      .map(
        (x) =>
          pane(x, foot - 54, 32, 34, 'dark') +
          [6, 14, 22].map((d) => rect(x + d, foot - 54, 2.6, 34, '#2b3036')).join(''),
      )
      .join('')
  );
};

const bank: DrawHouse = (w, h, door) => {
  const { top, foot, body } = flatRoofHouse(w, h, { wall: '#b3ac9a', roof: '#8f8977', roofHeight: 40 });
  // The inner triangle is darker and inset, which makes the gable look recessed, and the beam at
  // top + 50 covers the lower edge of both. The dark strip has to come before the columns so that
  // it reads as the shade behind them. The door stands at foot - 8, on the steps, and the upper
  // step, drawn later, covers its lowest 6 units.
  return (
    body +
    path(`M26 ${top + 52}L${w / 2} ${top - 16}L${w - 26} ${top + 52}z`, '#c9c2ae') +
    path(`M50 ${top + 46}L${w / 2} ${top}L${w - 50} ${top + 46}z`, '#a39c8a') +
    muted(emojiAt('coin', w / 2, top + 44, 32), 0.8) +
    shadedRect(20, top + 50, w - 40, 34, '#c0b9a6', 3) +
    textAt(w / 2, top + 76, 25, '城 市 银 行', '#6d5a34') +
    rect(28, top + 84, w - 56, foot - top - 98, '#4b463e') +
    [34, 90, w - 114, w - 58]
      .map(
        (x) =>
          shadedColumn(x, top + 84, 24, foot - top - 96, '#cfc8b6', 3) +
          shadedRect(x - 4, top + 84, 32, 9, '#ddd6c4', 2),
      )
      .join('') +
    doorway(door, foot - 8, 76, 88, '#7d6a3f', true) +
    shadedRect(18, foot - 14, w - 36, 8, '#c0b9a6', 2) +
    shadedRect(10, foot - 6, w - 20, 8, '#aaa392', 2)
  );
};

/**
 * Doesn't use flatRoofHouse, so it draws its own shadow and wall and sets foot itself.
 */
const warehouse: DrawHouse = (w, h, door) => {
  const foot = h - 10;
  const c = '#7f8f94';
  // The roof is a quadratic curve with its control point at y = -42, above the drawing, but the
  // curve passes halfway between that and the ends: (92 - 42) / 2 = 25 at the top. The lighter
  // path returns along a flatter curve that peaks at 37, which leaves a rim 12 thick. The ribs
  // start 42 apart and lean towards the middle: with w = 416 the first goes from x = 40 to 208 -
  // 168 * 0.66, about 97, and the fifth is vertical.
  return (
    shadow(w / 2, h - 11, w - 8, 30) +
    wall(14, 84, w - 28, foot - 84, c, 'tin') +
    path(`M6 92Q${w / 2} -42 ${w - 6} 92z`, darken(c, 0.1)) +
    path(`M6 92Q${w / 2} -42 ${w - 6} 92l-22 -4Q${w / 2} -14 28 88z`, lighten(c, 0.26)) +
    Array.from({ length: 9 }, (_, i) =>
      line(
        `M${40 + i * 42} ${92}Q${w / 2 + (40 + i * 42 - w / 2) * 0.82} ${40} ${w / 2 + (40 + i * 42 - w / 2) * 0.66} ${30 + Math.abs(i - 4) * 5}`,
        darken(c, 0.2),
        2,
        'opacity=".5"',
      ),
    ).join('') +
    ellipse(w / 2, 68, 22, 15, '#d9a53a') +
    textAt(w / 2, 77, 25, '3', '#33363c') +
    sign(w / 2 + 34, 108, 130, '三号仓库', '#5b656d', 22) +
    doorway(door, foot, 88, 92, '#5b656d', true) +
    shutter(w - 158, foot, 118, 84, '#a3574a') +
    path(`M40 ${foot - 110}q10 50 -2 90q26 -20 24 -90z`, '#7a4a33', 'opacity=".3"')
  );
};

const factory: DrawHouse = (w, h, door) => {
  const foot = h - 10;
  // One tooth of the roof: a slope rising 36 over a width of 86, then a vertical drop. The teeth
  // are placed at 150, 236 and 322, which is a step of exactly 86, so they join without a gap;
  // change the width and the positions together.
  const saw = (x: number): string =>
    path(`M${x} 150V104l86 -36v82z`, '#7f8a8c') +
    path(`M${x} 104l86 -36l4 6l-86 36z`, '#a9b3b3') +
    rect(x + 12, 112, 62, 26, '#4b5f6a', 2) +
    path(`M${x + 14} 138l20 -26h12l-20 26z`, '#9fb8c4', 'opacity=".35"');
  // Chimneys and teeth reach down to y = 140 or lower and come before the wall and the beam, which
  // hide their lower ends. The second chimney stands 14 lower than the first, and its bands and
  // opening move with it through i * 14.
  return (
    shadow(w / 2, h - 11, w - 8, 32) +
    [46, 102]
      .map(
        (x, i) =>
          shadedColumn(x, 10 + i * 14, 28, 130, '#9a6a5a', 4) +
          [26, 62].map((d) => rect(x, 10 + i * 14 + d, 28, 13, '#d8cdb4')).join('') +
          ellipse(x + 14, 12 + i * 14, 14, 5, '#33363c'),
      )
      .join('') +
    [150, 236, 322].map(saw).join('') +
    wall(14, 146, w - 28, foot - 146, '#94705e', 'brick') +
    shadedRect(10, 140, w - 20, 12, '#6d5348', 4) +
    sign(34, 164, 190, '红光机械厂', '#5f6b70', 26) +
    windows(26, 222, 250, 5, 1, 40, [36, 36], 11, '#6d5348') +
    shutter(38, foot, 120, 62, '#6f8578') +
    doorway(door, foot, 74, 88, '#5f6b70', true) +
    muted(emojiAt('gear', w - 60, foot - 96, 40), 0.2) +
    ivy(14, 160, 24, 90, 9)
  );
};

const station: DrawHouse = (w, h, door) => {
  const { top, foot, body } = flatRoofHouse(w, h, {
    wall: '#b7a489',
    roof: '#7f8e94',
    roofHeight: 46,
    roofDetails: vent(50, 14) + vent(w - 100, 14),
  });
  // The middle tower starts 32 above top and goes down to foot, so it covers the centre of the
  // plain front; the clock and the name then go on the tower. The arched windows are 28 wide with
  // a step of 36, three on each side, and their lower edge at foot - 60 stays clear of the ledges
  // that start at foot - 54.
  return (
    body +
    shadedRect(w / 2 - 104, top - 32, 208, foot - top + 32, '#c9b89c', 4) +
    shadedRect(w / 2 - 112, top - 40, 224, 14, '#94a3a8', 5) +
    ellipse(w / 2, top + 18, 34, 34, '#6d5a45') +
    ellipse(w / 2, top + 18, 28, 28, '#efe6d0') +
    line(`M${w / 2} ${top + 18}v-18M${w / 2} ${top + 18}l13 8`, '#3b3f45', 4) +
    textAt(w / 2, top + 92, 34, '临江站', '#a33f34') +
    [0, 1, 2]
      .map((i) =>
        [30, w - 134]
          .map(
            (x) =>
              path(`M${x + i * 36} ${foot - 60}v-70q14 -20 28 0v70z`, '#41545e') +
              path(`M${x + i * 36 + 3} ${foot - 60}l18 -74h6l-18 74z`, '#9fb8c4', 'opacity=".3"'),
          )
          .join(''),
      )
      .join('') +
    shadedRect(16, foot - 54, 118, 10, '#7f8e94', 3) +
    shadedRect(w - 134, foot - 54, 118, 10, '#7f8e94', 3) +
    doorway(door, foot, 108, 88, '#7b5a3f', true) +
    shutter(36, foot, 80, 36) +
    sign(w - 130, foot - 42, 104, '行李寄存', '#4f7f8c', 18)
  );
};

const library: DrawHouse = (w, h, door) => {
  const foot = h - 10;
  // The wall begins at y = 94, slightly above the lower edge of the roof, and the roof is drawn
  // over it so that no gap shows. The middle bay and its gable come after the windows because they
  // cover some of them. The gable's base at y = 100 in turn hides the top edge of the bay at 96.
  return (
    shadow(w / 2, h - 11, w - 8, 30) +
    wall(18, 94, w - 36, foot - 94, '#aaa38c', 'brick') +
    tileRoof(10, 22, w - 20, 74, '#56706a', 8) +
    windows(26, 118, w - 52, 6, 2, 66, [32, 48], 15, '#e2d8bf') +
    shadedRect(w / 2 - 62, 96, 124, foot - 96, '#bdb59c', 3) +
    path(`M${w / 2 - 74} 100L${w / 2} 54L${w / 2 + 74} 100z`, '#c9c2ae') +
    muted(emojiAt('open-book', w / 2, 94, 42), 0.7) +
    textAt(w / 2, 138, 27, '图书馆', '#5f4a34') +
    pane(w / 2 - 22, 154, 44, 40, 'lit') +
    doorway(door, foot, 78, 84, '#6d5a45', true) +
    ivy(20, 104, 50, 100, 5)
  );
};

const fireStation: DrawHouse = (w, h, door) => {
  const { top, foot, body } = flatRoofHouse(w, h, {
    wall: '#b0655a',
    roof: '#8a8578',
    texture: 'brick',
    roofDetails: shadedColumn(60, 0, 10, 44, '#8d8f88', 3) + ellipse(65, 6, 14, 8, '#c9c2ae'),
  });
  // The two bays differ by index: 0 is falsy and gives a closed shutter at x = 28, while 1 gives
  // an open garage at x = 142. In the open one the frame, the dark inside and the vehicle must
  // keep this order, or the dark rectangle would hide the vehicle.
  return (
    body +
    windows(20, top + 16, w - 40, 6, 1, 50, [34, 34], 6, '#e2d8bf') +
    sign(24, top + 66, 220, '临江消防队', '#7c2f2c', 27) +
    [28, 142]
      .map((x, i) =>
        i
          ? rect(x - 4, foot - 100, 102, 100, '#6d4a42', 3) +
            rect(x, foot - 96, 94, 96, '#2b2624', 2) +
            muted(emojiAt('oncoming-bus', x + 47, foot - 2, 74, 84), 0.3, 0.6)
          : shutter(x, foot, 94, 94, '#c9c2ae'),
      )
      .join('') +
    doorway(door, foot, 54, 84, '#6d4a42')
  );
};

const office: DrawHouse = (w, h, door) => {
  const { top, foot, body } = flatRoofHouse(w, h, {
    wall: '#7f95a3',
    roof: '#5b6d7a',
    texture: 'panel',
    roofHeight: 48,
    roofDetails:
      vent(46, 16) + vent(86, 16) + line(`M${w - 80} 48V2`, '#5b656d', 4) + softSpot(w - 80, 4, 10, 10, '#ff6b5a', 0.9),
  });
  // Shared by the glass bands and the windows, which also share the step of 42. Row 2, for
  // example, has its band from top + 98 to top + 128 and its windows from top + 101 to top + 123.
  // Changing the count or the step in one place would push windows off their bands.
  const rows = 6;
  return (
    body +
    Array.from(
      { length: rows },
      (_, j) =>
        rect(24, top + 14 + j * 42, w - 48, 30, '#41586a', 2) +
        path(`M30 ${top + 44 + j * 42}l26 -30h40l-26 30z`, '#a9c4cf', 'opacity=".25"'),
    ).join('') +
    windows(24, top + 17, w - 48, 6, rows, 42, [32, 22], 3, '#6f8796') +
    shadedRect(w / 2 - 92, foot - 114, 184, 32, '#3f5566', 4) +
    textAt(w / 2, foot - 90, 25, '天河大厦', '#dfe9ea') +
    shadedRect(w / 2 - 70, foot - 78, 140, 9, '#b3c0c4', 3) +
    doorway(door, foot, 90, 66, '#5b6d7a', true) +
    [40, w - 62].map((x) => muted(emojiAt('potted-plant', x + 11, foot, 28), 0.8)).join('')
  );
};

const harbour: DrawHouse = (w, h, door) => {
  const foot = h - 10;
  // The cabin is drawn after the main roof and reaches down to y = 104, past the roof's upper edge
  // at 92, so it seems to stand on the slope. Its own roof, window, mast and lamp are placed by
  // fixed coordinates around x = 110 and have to move together with it.
  return (
    shadow(w / 2, h - 11, w - 8, 28) +
    wall(20, 130, w - 40, foot - 130, '#a9b3b0', 'wood') +
    tileRoof(12, 92, w - 24, 52, '#3f6a78', 6) +
    wall(60, 44, 100, 60, '#b9c2bc', 'wood') +
    rect(66, 54, 88, 30, '#41586a', 2) +
    path('M70 84l22 -30h14l-22 30z', '#a9c4cf', 'opacity=".35"') +
    shadedRect(52, 28, 116, 18, '#3f6a78', 5) +
    line('M110 28V4M100 10h20', '#5b656d', 3) +
    softSpot(110, 6, 11, 11, '#7fe08a', 0.8) +
    sign(40, 156, 130, '港务所', '#35566a', 26) +
    muted(emojiAt('ring-buoy', w - 58, 216, 42), 0.75) +
    pane(52, 216, 54, 42, 'lit') +
    doorway(door, foot, 54, 82, '#4f6b78') +
    muted(emojiAt('anchor', w - 40, foot, 36), 0.5)
  );
};

const lab: DrawHouse = (w, h, door) => {
  const { top, foot, body } = flatRoofHouse(w, h, {
    wall: '#aab3b8',
    roof: '#7d8a94',
    roofHeight: 48,
    texture: 'panel',
    roofDetails:
      shadedEllipse(90, 26, 40, 22, '#c4cdd0') +
      muted(emojiAt('satellite-antenna', w - 100, 46, 46), 0.4) +
      vent(w / 2, 14),
  });
  // The panes have a fixed step of 54, and numbers 2 and 5 are the green ones. Pane 2 spans x =
  // 130 to 176, and the soft glow at x = 152 is placed by hand over it, so it doesn't follow a
  // change of the lit index. The canopy is 120 wide and starts at door - 60, because door is the x
  // of the doorway's middle.
  return (
    body +
    rect(16, top + 16, w - 32, 44, '#3a4c56', 4) +
    Array.from(
      { length: 7 },
      (_, i) =>
        rect(22 + i * 54, top + 21, 46, 34, i === 2 || i === 5 ? '#8fe0b0' : '#54707c', 2) +
        path(`M${26 + i * 54} ${top + 55}l14 -34h9l-14 34z`, '#fff', 'opacity=".18"'),
    ).join('') +
    softSpot(152, top + 38, 40, 26, '#8fe0b0', 0.4) +
    rect(12, top + 70, w - 24, 8, '#d09a3c') +
    sign(w / 2 - 86, top + 90, 172, '生物研究所', '#3f5f6a', 27) +
    muted(emojiAt('biohazard', 66, foot - 24, 46), 0.8) +
    shutter(w - 122, foot, 88, 72, '#7d8a94') +
    shadedRect(door - 60, foot - 92, 120, 10, '#54707c', 4) +
    doorway(door, foot, 80, 78, '#54707c', true)
  );
};

/**
 * Takes no door argument: the building has no doorway, and TypeScript accepts a function with
 * fewer parameters as a DrawHouse.
 */
const ruin: DrawHouse = (w, h) => {
  const foot = h - 10;
  const c = '#94918a';
  // The broken outline is made of fixed steps that end at x = 306, which matches the left margin
  // of 14 when w = 320, while the floor slabs do follow w. Floors are 62 apart: a slab of 13 and
  // an opening of 49. Math.min cuts the lowest opening at the ground, so with h = 320 it is 310 -
  // 283 = 27 high; h must be above 293 to keep that height positive. Rubble lies where i + j is
  // divisible by 3.
  return (
    shadow(w / 2, h - 11, w - 8, 30) +
    path(`M14 ${foot}V60l40 -6l20 -26l36 18l50 -20l44 26l30 -8l32 40l40 18V${foot}z`, darken(c, 0.12)) +
    [0, 1, 2, 3]
      .map(
        (j) =>
          shadedRect(10, 84 + j * 62, w - 20, 13, c, 2) +
          Array.from(
            { length: 4 },
            (_, i) =>
              rect(26 + i * 70, 97 + j * 62, 50, Math.min(49, foot - 97 - j * 62), '#33363c') +
              rect(26 + i * 70, 97 + j * 62, 50, 8, '#1d2026') +
              ((i + j) % 3 ? '' : shadedEllipse(50 + i * 70, 138 + j * 62, 16, 8, '#7b7974')),
          ).join(''),
      )
      .join('') +
    [60, 130, 206].map((x) => line(`M${x} 50v-30M${x + 8} 50v-22M${x + 16} 52v-34`, '#8a5a42', 2.6)).join('') +
    ivy(16, 90, 60, 150, 8) +
    ivy(w - 70, 150, 50, 120, 3) +
    shadedRect(w / 2 - 50, foot - 42, 100, 34, '#d09a3c', 3) +
    textAt(w / 2, foot - 17, 22, '危楼勿入', '#3b342a')
  );
};

const barn: DrawHouse = (w, h, door) => {
  const foot = h - 10;
  const c = '#a3574a';
  // The planks start at y = 108 and the roof is drawn over their upper part. The roof is a folded
  // band, 26 thick at the ridge from y = 14 to 40, and its inner edge meets the peak of the wall
  // at 40. The paler copy covers the left half as far as w / 2.
  return (
    shadow(w / 2, h - 11, w - 8, 28) +
    path(`M24 ${foot}V110L${w / 2} 40L${w - 24} 110V${foot}z`, c) +
    Array.from({ length: 12 }, (_, i) =>
      rect(30 + i * 24, 108, 2, foot - 108, darken(c, 0.24), 0, 'opacity=".6"'),
    ).join('') +
    path(`M8 116L${w / 2} 14L${w - 8} 116l-10 12L${w / 2} 40L18 128z`, '#7f8a8c') +
    path(`M8 116L${w / 2} 14v26L18 128z`, '#a9b3b3') +
    pane(w / 2 - 22, 88, 44, 34, 'dark', '#e0d6bf') +
    doorway(door, foot, 92, 92, '#e0d6bf', true) +
    sign(w / 2 - 62, 130, 124, '农机合作社', '#5f7a4d', 20) +
    muted(emojiAt('sheaf-of-rice', 52, foot, 46), 0.7) +
    muted(emojiAt('sheaf-of-rice', w - 50, foot, 46), 0.7)
  );
};

/**
 * Like the ruin, it has no doorway and leaves out the door argument. It also stands 2 units higher
 * than the other buildings that set foot themselves, with h - 12 instead of h - 10.
 */
const bridgeTower: DrawHouse = (w, h) => {
  const foot = h - 12;
  // The five battlements have a fixed step of 40 and end at x = 208, flush with the parapet when w
  // = 230. The upper row of sandbags is shifted by 22, about half a bag, and overlaps the lower
  // row by 2 units so that they look stacked. The glow comes before the lamp box, which stays
  // sharp on top of it.
  return (
    shadow(w / 2, h - 13, w - 10, 34) +
    wall(38, 116, w - 76, foot - 116, '#99958a', 'brick') +
    [0, 1, 2].map((j) => pane(w / 2 - 19, 190 + j * 74, 38, 44, j === 1 ? 'lit' : 'dark', '#c9c2ae')).join('') +
    shadedRect(22, 96, w - 44, 30, '#b3ad9c', 4) +
    Array.from({ length: 5 }, (_, i) => shadedRect(22 + i * 40, 74, 26, 28, '#b3ad9c', 3)).join('') +
    shadedColumn(w / 2 - 4, 8, 8, 76, '#c9c2ae', 3) +
    path(`M${w / 2 + 4} 12q26 -10 46 2t28 -4v40q-14 12 -30 4t-44 2z`, '#b5553f') +
    textAt(w / 2 + 40, 44, 25, '守', '#f4e3bd') +
    shadedRect(20, foot - 56, w - 40, 56, '#8d897e', 5) +
    [0, 1, 2, 3].map((i) => shadedRect(24 + i * 46, foot - 22, 44, 20, '#a8976d', 10)).join('') +
    [0, 1, 2].map((i) => shadedRect(46 + i * 46, foot - 40, 44, 20, '#b0a077', 10)).join('') +
    line(`M60 150q30 40 10 70l20 30`, darken('#99958a', 0.4), 3) +
    ivy(40, 300, 30, 100, 6) +
    softSpot(w / 2, 148, 44, 22, '#ffe3a0', 0.5) +
    box(w / 2 - 16, 138, 32, 22, 8, '#d09a3c', 3)
  );
};

/**
 * satisfies checks that the values are DrawHouse functions but keeps the exact keys in the type,
 * which a plain Record<string, DrawHouse> annotation would lose.
 */
export const publicBuildings = {
  hospital,
  school,
  police,
  bank,
  warehouse,
  factory,
  station,
  library,
  fireStation,
  office,
  harbour,
  lab,
  ruin,
  barn,
  bridgeTower,
} satisfies Record<string, DrawHouse>;
