/** Homes, shops, restaurants and places of entertainment. */
import {
  airConditioner,
  awning,
  balcony,
  flatRoofHouse,
  cross,
  shopWindow,
  doorway,
  flatRoof,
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
  softSpot,
  line,
  ellipse,
  shadedColumn,
  rect,
  shadow,
  shadedRect,
  emojiAt,
  muted,
  textAt,
} from '../shapes';

/**
 * The roof, wall top and window hang from the top at fixed heights, while the door, its paper
 * strips and the base band are measured from the foot. A taller house therefore gains bare wall
 * between them.
 */
const cottage: DrawHouse = (w, h, door) => {
  // Leaves 10 below the wall for the ground shadow and the doorstep, the same margin that
  // flatRoofHouse uses.
  const foot = h - 10;
  // The chimney comes before the roof, which hides its lower end: it spans 4 to 50 and the roof
  // starts at 24. The paper strips begin 38 from the door's middle, just outside the frame, which
  // ends at 27 + 8 = 35.
  return (
    shadow(w / 2, h - 11, w - 10, 28) +
    wall(20, 92, w - 40, foot - 92, '#b3a184') +
    rect(20, foot - 26, w - 40, 26, '#7d7568', 0, 'opacity=".8"') +
    shadedColumn(w - 70, 4, 24, 46, '#8b6a58', 3) +
    tileRoof(14, 24, w - 28, 86, '#5f676d', 12) +
    pane(w - 104, 146, 52, 46, 'lit', '#7b5a3f') +
    doorway(door, foot, 54, 82, '#7b4a38') +
    [door - 44, door + 44]
      .map(
        (x) =>
          rect(x - 6, foot - 80, 12, 58, '#b5493f', 2) +
          textAt(x, foot - 52, 10, '福', '#f0d08a') +
          textAt(x, foot - 36, 10, '安', '#f0d08a'),
      )
      .join('') +
    ivy(w - 50, 108, 26, 90, 4) +
    muted(emojiAt('red-paper-lantern', door + 64, 150, 20), 0.8)
  );
};

const flats: DrawHouse = (w, h, door) => {
  // Roof objects use the coordinates of the whole house. The water tower's legs end at 6 + 40 =
  // 46, just above the parapet, which starts at 48.
  const { top, foot, body } = flatRoofHouse(w, h, {
    wall: '#a8937c',
    roof: '#7c6a5c',
    roofDetails:
      waterTower(36, 6) +
      vent(w - 80, 14) +
      line(`M${w - 150} 40V14M${w - 160} 18h20M${w - 157} 24h14`, '#5b656d', 2.4),
  });
  // Balconies follow the windows' vertical step of 72. Their horizontal step is a fixed 69, which
  // equals the column spacing (w - 44) / 4 when w is 320. They go under the first and last
  // columns, and `(i + j) % 2` makes laundry and plants alternate from side to side and floor to
  // floor.
  return (
    body +
    windows(22, top + 16, w - 44, 4, 3, 72, [38, 36], 5) +
    [0, 1, 2]
      .map((j) => [0, 3].map((i) => balcony(34 + i * 69, top + 42 + j * 72, 56, (i + j) % 2 === 0)).join(''))
      .join('') +
    airConditioner(110, top + 62) +
    airConditioner(188, top + 134) +
    rect(12, foot - 74, w - 24, 7, '#8c7a66') +
    doorway(door, foot, 62, 64, '#5f6b5f') +
    shadedRect(door - 44, foot - 84, 88, 12, '#8c8578', 3) +
    textAt(door, foot - 74, 11, '2 单元', '#e9e2cf') +
    pane(50, foot - 56, 40, 30, 'boards') +
    pane(w - 92, foot - 56, 40, 30, 'dark')
  );
};

const grocery: DrawHouse = (w, h, door) => {
  const { top, foot, body } = flatRoofHouse(w, h, {
    wall: '#b98d63',
    roof: '#6d4a3a',
    texture: 'brick',
    roofDetails: vent(40, 12) + waterTower(w - 90, 4),
  });
  // Everything on the upper wall is stacked from `top`, here 62: windows from 76 to 108, the sign
  // from 124 to 161.5, then the awning at 164. The shop window's frame ends at 147 and the door's
  // starts at door - 34, so the door needs to be at 181 or further right.
  return (
    body +
    windows(20, top + 14, w - 40, 3, 1, 60, [38, 32], 3) +
    sign(24, top + 62, w - 48, '老王杂货', '#b8473a') +
    awning(18, top + 102, w - 36, '#b8473a', 20) +
    shopWindow(34, foot - 12, 108, 52, ['soap', 'canned-food', 'beverage-box', 'candy']) +
    doorway(door, foot, 52, 74) +
    muted(emojiAt('basket', 22, foot + 2, 26), 0.7)
  );
};

const market: DrawHouse = (w, h, door) => {
  const foot = h - 10;
  // Two stalls stand on each side, leaving the middle to the entrance, which is 76 + 16 = 92 wide
  // with its frame. The awnings leave free the space from 176 to w - 176. The index of a stall
  // also selects its goods and awning colour, so a fifth stall needs an entry in both lists.
  return (
    shadow(w / 2, h - 11, w - 8, 30) +
    wall(16, 96, w - 32, foot - 96, '#a59a80') +
    tileRoof(8, 12, w - 16, 70, '#8a5548', 6) +
    shadedRect(12, 84, w - 24, 10, '#7b6046', 3) +
    sign(w / 2 - 110, 92, 220, '朝阳菜市场', '#4f7a55', 28) +
    [40, 112, w - 172, w - 100]
      .map(
        (x, i) =>
          rect(x, foot - 84, 60, 84, '#342b26', 3) +
          shadedRect(x, foot - 30, 60, 26, '#94724f', 3) +
          [0, 1, 2]
            .map((k) =>
              muted(
                emojiAt(
                  [
                    ['carrot', 'tomato', 'leafy-green'],
                    ['fish', 'shrimp', 'fish'],
                    ['egg', 'cheese-wedge', 'egg'],
                    ['onion', 'potato', 'garlic'],
                  ][i][k],
                  x + 12 + k * 18,
                  foot - 27,
                  17,
                ),
                0.85,
              ),
            )
            .join('') +
          awning(x - 4, foot - 92, 68, ['#5f8a5b', '#4f7f8c', '#c48a3f', '#a3574a'][i], 18),
      )
      .join('') +
    doorway(door, foot, 76, 88, '#6d5a45', true)
  );
};

const pharmacy: DrawHouse = (w, h, door) => {
  const { top, foot, body } = flatRoofHouse(w, h, { wall: '#a9b59f', roof: '#5f7f68', roofDetails: vent(50, 12) });
  // The sign starts at 62 to make room for the cross, which spans 22 to 58 and is centred on the
  // sign's height: 58 + 37.5 / 2 is about 77. Unlike at the grocery, the shop window is on the
  // right, with its frame from 107, so the door belongs at 73 or less.
  return (
    body +
    windows(20, top + 14, w - 40, 3, 1, 60, [36, 30], 6) +
    sign(62, top + 58, w - 90, '仁心药房', '#4f8a62', 25) +
    cross(40, top + 77, 18) +
    awning(18, top + 100, w - 36, '#4f8a62', 16) +
    shopWindow(112, foot - 12, 112, 52, ['pill', 'lotion-bottle', 'thermometer', 'adhesive-bandage'], '#5f7f68') +
    doorway(door, foot, 52, 72, '#5f7f68')
  );
};

const petrol: DrawHouse = (w, h, door) => {
  const foot = h - 10;
  // Left edge of the shop, which is 160 wide and so ends 16 before the right edge. The canopy has
  // a fixed place on the left and ends at 196, so the two stay apart when w is at least 372.
  const shop = w - 176;
  // The shop fills just part of the width, so wall and flatRoof are called directly instead of
  // flatRoofHouse. The roof's parapet ends at 42 + 30 + 15 = 87 and overlaps the wall, which
  // starts at 80. The canopy comes after the posts and pumps so that it covers the tops of the
  // posts.
  return (
    shadow(w / 2, h - 11, w - 8, 32) +
    wall(shop, 80, 160, foot - 80, '#a8a594', 'panel') +
    flatRoof(shop - 4, 42, 168, 30, '#8a5548', vent(shop + 96, 48)) +
    sign(shop + 10, 102, 140, '便利店', '#4f7f8c', 21) +
    shopWindow(shop + 14, foot - 12, 56, 52, ['hot-dog', 'cup-with-straw']) +
    doorway(door, foot, 50, 76, '#5f6b70') +
    [34, 150]
      .map((x) => shadedColumn(x, 70, 14, foot - 70, '#c9c2ae', 3) + shadedRect(x - 8, foot - 12, 30, 12, '#8d8f88', 3))
      .join('') +
    muted(emojiAt('fuel-pump', 74, foot - 2, 46), 0.72) +
    muted(emojiAt('fuel-pump', 122, foot - 2, 40), 0.4, 0.8) +
    shadedRect(6, 14, 190, 42, '#d2c8b2', 8) +
    shadedRect(6, 50, 190, 24, '#b8473a', 4) +
    textAt(100, 69, 19, '中环加油站', '#f6ecd3') +
    rect(6, 74, 190, 5, '#1d2320', 0, 'opacity=".3"')
  );
};

const store: DrawHouse = (w, h, door) => {
  const { top, foot, body } = flatRoofHouse(w, h, {
    wall: '#b0a48c',
    roof: '#5f7f58',
    texture: 'panel',
    roofHeight: 54,
    roofDetails: vent(50, 16) + vent(90, 16) + vent(w - 120, 20),
  });
  // The name is centred 20 to the right of the middle to leave space for the trolley. Both shop
  // windows are 112 wide and mirror each other. With frames they leave 149 to w - 149 for the
  // door, which takes 84 + 16 = 100, so a central door needs w of 398 or more.
  return (
    body +
    shadedRect(18, top + 6, w - 36, 62, '#4f8a55', 8) +
    textAt(w / 2 + 20, top + 50, 38, '惠民超市', '#f6ecd3') +
    muted(emojiAt('shopping-cart', 76, top + 60, 44), 0.7) +
    awning(14, top + 78, w - 28, '#d09a3c', 18) +
    shopWindow(32, foot - 12, 112, 54, ['watermelon', 'bread', 'glass-of-milk', 'canned-food'], '#5f7f58') +
    shopWindow(w - 144, foot - 12, 112, 54, ['roll-of-paper', 'soap', 'broom', 'bucket'], '#5f7f58') +
    doorway(door, foot, 84, 78, '#5f7f58', true)
  );
};

const noodles: DrawHouse = (w, h, door) => {
  const foot = h - 10;
  // The curtain comes after the doorway so that it hangs in front of the opening. Its four strips
  // run from door - 25 to door + 26 and fit the 52 wide opening; a wider door needs more strips.
  // Each lantern follows its glow, which would otherwise wash over it.
  return (
    shadow(w / 2, h - 11, w - 10, 28) +
    wall(18, 88, w - 36, foot - 88, '#a57b58', 'wood') +
    tileRoof(10, 18, w - 20, 72, '#5d6a64', 12) +
    sign(28, 100, w - 56, '陈记面馆', '#7c3d30', 25, '#f2c66a') +
    shopWindow(36, foot - 12, 88, 58, ['steaming-bowl', 'teapot', 'bowl-with-spoon']) +
    doorway(door, foot, 52, 76, '#7c4a38') +
    Array.from({ length: 4 }, (_, i) =>
      shadedRect(door - 25 + i * 13, foot - 76, 12, 24, i % 2 ? '#3f5a80' : '#5f7a9c', 1),
    ).join('') +
    [22, w - 24]
      .map(
        (x) =>
          line(`M${x} 96v10`, '#4b4038', 2) +
          softSpot(x, 122, 20, 20, '#ff9b4a', 0.5) +
          muted(emojiAt('red-paper-lantern', x, 140, 22), 0.95),
      )
      .join('')
  );
};

const hotel: DrawHouse = (w, h, door) => {
  const { top, foot, body } = flatRoofHouse(w, h, {
    wall: '#b98a7a',
    roof: '#7c4a48',
    roofDetails: waterTower(50, 6) + vent(w - 90, 14),
  });
  // The upright sign takes 20 to 62, so the windows start at 64. Its four characters are 44 apart.
  // The sign ends at 62 + 200 = 262 and the frame of the small window below starts at foot - 65,
  // so the house has to be at least 337 high to keep them apart.
  return (
    body +
    windows(64, top + 18, w - 84, 4, 4, 54, [34, 32], 12, '#e6d6bf') +
    shadedRect(20, top + 10, 42, 190, '#a33f34', 7) +
    ['迎', '宾', '旅', '社']
      .map(
        (t, i) =>
          softSpot(41, top + 42 + i * 44, 26, 24, '#ffb45a', 0.4) + textAt(41, top + 54 + i * 44, 32, t, '#ffe3a0'),
      )
      .join('') +
    awning(door - 60, foot - 98, 120, '#a33f34', 18) +
    doorway(door, foot, 70, 76, '#7c4a38', true) +
    shopWindow(w - 94, foot - 12, 60, 46, ['potted-plant', 'bellhop-bell']) +
    pane(40, foot - 62, 40, 34, 'dark')
  );
};

const cinema: DrawHouse = (w, h, door) => {
  const { top, foot, body } = flatRoofHouse(w, h, { wall: '#8f7f8c', roof: '#5f5068', roofHeight: 40 });
  // The board starts 20 above `top` and deliberately overlaps the parapet, so it has to follow
  // `body`. The 14 bulbs have 13 spaces between them, which puts the first at 46 and the last at w
  // - 46. Bulbs 0, 3, 6, 9 and 12 are the unlit ones.
  return (
    body +
    shadedRect(30, top - 20, w - 60, 74, '#a33f4a', 10) +
    `<rect x="38" y="${top - 12}" width="${w - 76}" height="58" rx="7" fill="none" stroke="#f0c25a" stroke-width="3"/>` +
    textAt(w / 2, top + 32, 40, '红星影院', '#fbe7b0') +
    Array.from({ length: 14 }, (_, i) =>
      ellipse(46 + i * ((w - 92) / 13), top + 60, 4, 4, i % 3 ? '#ffe3a0' : '#6d5a45'),
    ).join('') +
    [40, w - 118]
      .map(
        (x, i) =>
          rect(x - 4, top + 80, 86, 104, '#4b4250', 3) +
          rect(x, top + 84, 78, 96, ['#3f6a78', '#7a5a3f'][i], 2) +
          muted(emojiAt(['t-rex', 'ringed-planet'][i], x + 39, top + 156, 54), 0.85) +
          textAt(x + 39, top + 175, 15, ['雨夜来信', '末日航线'][i], '#f0e6cc'),
      )
      .join('') +
    doorway(door, foot, 104, 90, '#7c4a55', true) +
    shadedRect(door - 66, foot - 106, 132, 12, '#a33f4a', 4)
  );
};

const arcade: DrawHouse = (w, h, door) => {
  const { top, foot, body } = flatRoofHouse(w, h, {
    wall: '#6f6688',
    roof: '#4b4566',
    texture: 'panel',
    roofDetails: vent(40, 14),
  });
  // Glow goes between the board and its lettering, so the board is tinted and the text stays
  // crisp. The shutters mirror each other and leave 95 to w - 95 free, while the double door needs
  // 74 + 16 = 90 with its frame.
  return (
    body +
    shadedRect(22, top + 4, w - 44, 78, '#3c3058', 10) +
    softSpot(w / 2, top + 42, 130, 50, '#e86fb0', 0.34) +
    textAt(w / 2, top + 58, 42, '电玩城', '#ffc4e0') +
    [60, 120, 180]
      .map((x, i) => muted(emojiAt(['alien-monster', 'joystick', 'game-die'][i], x + 25, top + 128, 32), 0.95))
      .join('') +
    rect(18, top + 134, w - 36, 5, '#6fd0e0') +
    softSpot(w / 2, top + 136, 120, 12, '#6fd0e0', 0.5) +
    doorway(door, foot, 74, 78, '#4b4566', true) +
    shutter(34, foot, 56, 60, '#7a6f98') +
    shutter(w - 90, foot, 56, 60, '#7a6f98')
  );
};

const garage: DrawHouse = (w, h, door) => {
  // The tyres lie on the roof, so they go in as roof details: flatRoof then draws the parapet in
  // front of them.
  const { top, foot, body } = flatRoofHouse(w, h, {
    wall: '#8f9a94',
    roof: '#5f6b70',
    texture: 'tin',
    roofDetails: muted(emojiAt('wheel', 70, 44, 34), 0.2) + muted(emojiAt('wheel', 96, 46, 30), 0.2),
  });
  // The tyres are stacked from the bottom up, 12 apart, so that each one overlaps the one below.
  // They follow the shutter because they stand in front of its right edge. The shutter's frame
  // starts at w - 153 and the door's ends at door + 54, which limits the door to w - 207.
  return (
    body +
    sign(28, top + 8, w - 56, '老赵修车  补胎', '#d09a3c', 25, '#4b3a24') +
    doorway(door, foot, 92, 96, '#5f6b70') +
    shutter(w - 148, foot, 112, 92, '#7f9aa6') +
    [0, 1, 2]
      .map(
        (i) =>
          ellipse(w - 24, foot - 8 - i * 12, 15, 8, '#41464c') + ellipse(w - 24, foot - 9 - i * 12, 7, 3.5, '#1d2024'),
      )
      .join('')
  );
};

const mall: DrawHouse = (w, h, door) => {
  // The four panes of the skylight are 27 apart and 22 wide, from w / 2 - 56 to w / 2 + 47, inside
  // a frame that ends at w / 2 + 50.
  const { top, foot, body } = flatRoofHouse(w, h, {
    wall: '#b3a08c',
    roof: '#7c6f80',
    roofHeight: 54,
    texture: 'panel',
    roofDetails:
      vent(60, 16) +
      vent(100, 16) +
      waterTower(w - 120, 10) +
      rect(w / 2 - 60, 14, 110, 30, '#5f7a86', 4) +
      [0, 1, 2, 3].map((i) => rect(w / 2 - 56 + i * 27, 17, 22, 24, '#86a3b0', 2)).join(''),
  });
  // The poster follows the windows because it hangs over the left ones. The name board starts at
  // 72 - 24 = 48 and covers part of the parapet, so it has to come after `body`.
  return (
    body +
    shadedRect(w / 2 - 150, top - 24, 300, 56, '#a33f4a', 8) +
    textAt(w / 2, top + 19, 42, '百货大楼', '#fbe7b0') +
    windows(24, top + 46, w - 48, 8, 2, 56, [40, 40], 5, '#d8cbb0') +
    shadedRect(46, top + 40, 76, 118, '#3f6a78', 4) +
    muted(emojiAt('dress', 84, top + 126, 46), 0.8) +
    textAt(84, top + 148, 17, '换季五折', '#f0e6cc') +
    awning(14, foot - 104, w - 28, '#7c6f80', 16) +
    shopWindow(34, foot - 12, 128, 62, ['high-heeled-shoe', 'handbag', 'top-hat', 'necktie'], '#6d5a6f') +
    shopWindow(w - 162, foot - 12, 128, 62, ['television', 'radio', 'teddy-bear', 'watch'], '#6d5a6f') +
    doorway(door, foot, 108, 80, '#6d5a6f', true)
  );
};

const teahouse: DrawHouse = (w, h, door) => {
  const foot = h - 10;
  const c = '#8a5a42';
  // Drawn from the ground floor up and from back to front. The lower roof spans 156 to 202 and
  // hides both the foot of the upper wall, at 184, and the top of the ground floor wall, at 198.
  // The five lattice windows have fixed places from 62 to 259, which centres them on the upper
  // wall when w is about 320.
  return (
    shadow(w / 2, h - 11, w - 8, 28) +
    wall(26, 198, w - 52, foot - 198, '#b09a78') +
    [30, w / 2 - 60, w / 2 + 50, w - 40].map((x) => shadedColumn(x, 196, 10, foot - 196, c, 3)).join('') +
    wall(52, 84, w - 104, 100, '#b09a78') +
    Array.from(
      { length: 5 },
      (_, i) =>
        rect(62 + i * 41, 104, 33, 50, c, 2) +
        rect(65 + i * 41, 107, 27, 44, i % 2 ? '#e9c070' : '#7f6a4d', 1) +
        line(`M${65 + i * 41} ${118}h27M${65 + i * 41} ${136}h27M${74 + i * 41} 107v44M${84 + i * 41} 107v44`, c, 2),
    ).join('') +
    tileRoof(16, 156, w - 32, 46, '#4f5f62', 14) +
    tileRoof(42, 18, w - 84, 72, '#4f5f62', 16) +
    sign(w / 2 - 62, 204, 124, '听雨茶楼', '#4b3426', 23, '#f0c96f') +
    doorway(door, foot, 74, 74, c, true) +
    [52, w - 54]
      .map((x) => softSpot(x, 226, 20, 20, '#ff9b4a', 0.5) + muted(emojiAt('red-paper-lantern', x, 244, 22), 0.95))
      .join('') +
    [74, w - 108].map((x) => pane(x - 12, foot - 58, 44, 36, 'lit', c)).join('')
  );
};

/**
 * Takes no door position, because shutters stand in for the entrance and nobody can go in.
 * TypeScript accepts a function with fewer parameters as a DrawHouse.
 */
const closedShop: DrawHouse = (w, h) => {
  const { top, foot, body } = flatRoofHouse(w, h, {
    wall: '#8d8778',
    roof: '#6a6458',
    texture: 'brick',
    roofDetails: vent(60, 12),
  });
  // The shutters have fixed places, 30 to 126 and 142 to 238, and don't spread out in a wider
  // house. `x > 100` merely gives the second one another colour.
  return (
    body +
    windows(20, top + 14, w - 40, 3, 1, 60, [36, 30], 14) +
    sign(26, top + 56, w - 52, '旺铺出租', '#6f6a5f', 24, '#d9d3c0') +
    [30, 142].map((x) => shutter(x, foot, 96, 66, x > 100 ? '#7a8586' : '#8b8f8c')).join('')
  );
};

const villa: DrawHouse = (w, h, door) => {
  const foot = h - 10;
  // The two roofs meet at w - 180, where the lower left one ends (10 + w - 190) and the higher
  // right one starts, so change both together. The porch columns come before the doorway, whose
  // frame covers the inner 4 of each. They start 2 above the lower edge of the beam, so no gap
  // shows.
  return (
    shadow(w / 2, h - 11, w - 8, 28) +
    wall(22, 120, w - 44, foot - 120, '#c2b79f') +
    wall(w - 166, 70, 136, 80, '#c9bea6') +
    tileRoof(w - 180, 20, 166, 62, '#9a5f4c', 6) +
    tileRoof(10, 80, w - 190, 56, '#9a5f4c', 6) +
    pane(w - 134, 100, 70, 40, 'lit', '#e6dcc4') +
    pane(44, 160, 60, 48, 'dark', '#e6dcc4') +
    pane(w - 130, 176, 80, 56, 'broken', '#e6dcc4') +
    shadedRect(door - 44, foot - 102, 88, 12, '#9a5f4c', 4) +
    [door - 38, door + 30].map((x) => shadedColumn(x, foot - 92, 8, 92, '#e0d6bf', 3)).join('') +
    doorway(door, foot, 52, 80, '#7b5a3f') +
    shadedEllipse(60, foot - 8, 24, 18, '#6f9150') +
    shadedEllipse(w - 60, foot - 8, 30, 18, '#64874f')
  );
};

/**
 * `satisfies` checks that each entry is a DrawHouse but keeps the exact keys in the type, so a
 * misspelled house name is a compile error instead of undefined.
 */
export const homesAndShops = {
  cottage,
  flats,
  grocery,
  market,
  pharmacy,
  petrol,
  store,
  noodles,
  hotel,
  cinema,
  arcade,
  garage,
  mall,
  teahouse,
  closedShop,
  villa,
} satisfies Record<string, DrawHouse>;
