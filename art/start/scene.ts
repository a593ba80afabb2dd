/**
 * The background of the start screen: the camp at night in front of a dead city. The origin is the middle of the
 * screen, and the y axis points down. The picture is larger than the visible area on nearly all devices.
 */
import { seededRandom } from '../../content/world/random';
import { BUILDINGS, type BuildingName } from '../../content/world/buildings';
import { THINGS, type ThingName } from '../../content/world/things';
import { gradient, uniqueId } from '../kit';
import { drawBuilding } from '../world/buildings';
import { houseOptions } from '../world/house-parts';
import { shadedEllipse, softSpot, line, ellipse, path, rect } from '../shapes';
import { drawThing } from '../world/things';

/**
 * With the origin in the middle, x runs from -492 to 492 and y from -852 to 852.
 */
export const SCENE_WIDTH = 984;
export const SCENE_HEIGHT = 1704;
const LEFT = -SCENE_WIDTH / 2;
const TOP = -SCENE_HEIGHT / 2;
/** The y position at which the city meets the camp. */
const HORIZON = -96;
const MOON = { x: 214, y: -506 };
/** The centre of the fire. `startBackdrop.ts` places the flames and the people around the same point. */
const FIRE = { x: 0, y: 116 };

const SKY = ['#0a1029', '#141d45', '#2a2f63', '#54437b', '#a05f74', '#d98a63'];

/** Tints a daylight drawing for the night. The colour channels are multiplied by `r`, `g` and `b`. */
function atNight(body: string, r: number, g: number, b: number, lift = 0): string {
  // The id must be unique because several tinted groups end up in one SVG, and each has to find
  // its own filter.
  const id = uniqueId();
  // Each matrix row scales one channel and adds a constant derived from `lift`, which is largest
  // for blue. With factors 0.3, 0.3, 0.5 and a lift of 0.05, black becomes 0.025, 0.0275, 0.05.
  // SVG filters calculate in linear light unless sRGB is set, and the same factors would then look
  // different. The filter region is exactly the group's bounding box, so whatever is painted
  // outside it is cut off.
  return (
    `<defs><filter id="${id}" x="0" y="0" width="1" height="1" color-interpolation-filters="sRGB"><feColorMatrix ` +
    `values="${r} 0 0 0 ${lift * 0.5} 0 ${g} 0 0 ${lift * 0.55} 0 0 ${b} 0 ${lift} 0 0 0 1 0"/></filter></defs><g filter="url(#${id})">${body}</g>`
  );
}

function sky(): string {
  const random = seededRandom(11);
  const [def, fill] = gradient(SKY.map((color, i) => [[0, 0.28, 0.46, 0.6, 0.74, 0.86][i], color]));
  const stars = Array.from({ length: 130 }, () => {
    // The exponent crowds the stars towards the top. A random value of 0.5 becomes about 0.41, so
    // y is -610 instead of the middle, -554. No star's centre is lower than -256.
    const y = TOP + random() ** 1.3 * (HORIZON - 160 - TOP);
    const r = random.between(0.8, 2.3);
    return ellipse(
      Math.round(LEFT + random() * SCENE_WIDTH),
      Math.round(y),
      r,
      r,
      '#fff6dc',
      `opacity="${random.between(0.25, 0.95).toFixed(2)}"`,
    );
  });
  // The opacity is set on the group, so the overlaps of the three ellipses don't look denser.
  const cloud = (x: number, y: number, s: number, alpha: number): string =>
    `<g opacity="${alpha}">${ellipse(x, y, 150 * s, 16 * s, '#7a6a9c')}${ellipse(x - 50 * s, y - 12 * s, 60 * s, 18 * s, '#7a6a9c')}${ellipse(x + 40 * s, y - 16 * s, 76 * s, 24 * s, '#7a6a9c')}</g>`;
  return (
    def +
    rect(LEFT, TOP, SCENE_WIDTH, HORIZON - TOP + 40, fill) +
    stars.join('') +
    softSpot(MOON.x, MOON.y, 230, 230, '#ffe9bd', 0.3) +
    shadedEllipse(MOON.x, MOON.y, 74, 74, '#f3e3bd') +
    [
      [-24, -18, 13],
      [20, 14, 17],
      [-10, 34, 9],
      [34, -26, 8],
    ]
      .map(([x, y, r]) => ellipse(MOON.x + x, MOON.y + y, r, r * 0.9, '#d9c398', 'opacity=".55"'))
      .join('') +
    cloud(-270, -356, 1, 0.42) +
    cloud(262, -398, 1.1, 0.5) +
    cloud(70, -322, 0.9, 0.34)
  );
}

/** Silhouettes of houses, some of them in ruins. */
function skyline(
  seed: number,
  color: string,
  minHeight: number,
  maxHeight: number,
  bottom: number,
  litRatio: number,
): string {
  const random = seededRandom(seed);
  let out = '';
  // x advances at the end of the body by at least 36 units (a width of 40 and a gap of -4), so the
  // loop ends. A negative gap makes neighbours overlap.
  for (let x = LEFT - 10; x < -LEFT;) {
    const w = Math.round(random.between(40, 92));
    const h = Math.round(random.between(minHeight, maxHeight));
    const top = bottom - h;
    const broken = random() < 0.3;
    // The relative steps add up to exactly w, so the jagged roof ends at the right wall. It ranges
    // from 26 units below `top` to 8 above it.
    out += broken
      ? path(
          `M${x} ${bottom}V${top + 26}l${w * 0.2} -20l${w * 0.14} 16l${w * 0.22} -30l${w * 0.16} 22l${w * 0.28} -10V${bottom}z`,
          color,
        )
      : rect(x, top, w, h, color, 3);
    // The mast and the box reach 2 units and 1 unit into the roof, so no gap shows beneath them.
    if (!broken && random() < 0.4)
      out += rect(x + w * 0.3, top - 18, 3, 20, color) + rect(x + w * 0.6, top - 9, 12, 10, color, 2);
    // With seven attempts per house, a ratio of 0.05 lights 0.35 windows on average. They start at
    // least 34 units below `top`, which is under the lowest point of a broken roof. `minHeight`
    // must be over 60 to keep the vertical range positive.
    for (let i = 0; i < 7; i++) {
      if (random() < litRatio) {
        out += rect(
          Math.round(x + 7 + random() * (w - 20)),
          Math.round(top + 34 + random() * (h - 60)),
          6,
          8,
          '#ffcf7a',
          1,
          'opacity=".85"',
        );
      }
    }
    x += w + Math.round(random.between(-4, 12));
  }
  return out;
}

const house = (name: BuildingName, x: number, foot: number, scale: number): string => {
  const { w, h } = BUILDINGS[name];
  // `foot` is the y position of the bottom edge, and x is the middle. The scale applies before the
  // shift, so the offsets use the scaled size.
  return `<g transform="translate(${x - (w * scale) / 2} ${foot - h * scale}) scale(${scale})">${drawBuilding(name)}</g>`;
};
const thing = (name: ThingName, x: number, foot: number, scale = 1, flip = false): string => {
  const { w, h } = THINGS[name];
  const transform = flip
    ? `translate(${x + (w * scale) / 2} ${foot - h * scale}) scale(${-scale} ${scale})`
    : `translate(${x - (w * scale) / 2} ${foot - h * scale}) scale(${scale})`;
  return `<g transform="${transform}">${drawThing(name)}</g>`;
};

function city(): string {
  const previousRatio = houseOptions.litRatio;
  // This object is shared with the world art, so the old ratio is restored once the houses are
  // drawn. Their strings are built right away, which is why the change only has to last until
  // then.
  houseOptions.litRatio = 0.1;
  const street =
    house('flats', -300, HORIZON + 4, 0.62) +
    house('hospital', -96, HORIZON - 2, 0.5) +
    house('hotel', 92, HORIZON, 0.56) +
    house('ruin', 236, HORIZON + 2, 0.6) +
    house('flats', 400, HORIZON + 4, 0.62) +
    house('store', -452, HORIZON + 4, 0.6);
  houseOptions.litRatio = previousRatio;
  return (
    skyline(5, '#3c315f', 130, 300, HORIZON, 0.05) +
    rect(LEFT, HORIZON - 4, SCENE_WIDTH, 60, '#262a44') +
    skyline(8, '#2a2850', 90, 210, HORIZON, 0.09) +
    atNight(street, 0.3, 0.3, 0.5, 0.05)
  );
}

/** Logs to sit on, and stones around the fire. */
const seats = (): string =>
  atNight(
    thing('logSeat', 146, FIRE.y + 16, 1.2) +
      thing('logSeat', -146, FIRE.y + 10, 1.2) +
      thing('logSeat', -22, FIRE.y - 44, 1.1),
    1,
    0.8,
    0.66,
  ) +
  ellipse(FIRE.x, FIRE.y, 64, 19, '#2a2320') +
  Array.from({ length: 11 }, (_, i) => {
    const a = (i / 11) * Math.PI * 2 + 0.2;
    return shadedEllipse(FIRE.x + Math.cos(a) * 60, FIRE.y + Math.sin(a) * 17, 12, 9, '#a8826a');
  }).join('') +
  [24, -22, 4]
    .map(
      (angle) =>
        `<g transform="translate(${FIRE.x} ${FIRE.y - 6}) rotate(${angle})">${rect(-44, -8, 88, 15, '#5d3a26', 7)}${rect(-42, -7, 82, 4, '#a0643a', 2)}${ellipse(44, -0.5, 6, 7.5, '#d99a5c')}</g>`,
    )
    .join('');

function ground(): string {
  const random = seededRandom(21);
  const [def, fill] = gradient([
    [0, '#2b2f4a'],
    [0.2, '#2c3440'],
    [0.5, '#1f2a34'],
    [1, '#121926'],
  ]);
  const tufts = Array.from({ length: 90 }, () => {
    const y = HORIZON + 40 + random() ** 1.4 * 560;
    const x = LEFT + random() * SCENE_WIDTH;
    return line(
      `M${Math.round(x)} ${Math.round(y)}l-4 -9m4 9l1 -12m-1 12l6 -8`,
      '#4d6650',
      2.4,
      `opacity="${random.between(0.25, 0.6).toFixed(2)}"`,
    );
  });
  const patches = Array.from({ length: 22 }, () =>
    ellipse(
      Math.round(LEFT + random() * SCENE_WIDTH),
      Math.round(HORIZON + 60 + random() * 620),
      random.between(40, 110),
      random.between(9, 22),
      '#34463f',
      'opacity=".4"',
    ),
  );
  // The ground starts at y -82 while the sky reaches down to -56, so there is no gap between the
  // two pictures. It ends at 866, just past the lower edge at 852. The firelight covers the grass
  // but not the seats, which are added after it.
  return (
    def +
    rect(LEFT, HORIZON + 14, SCENE_WIDTH, -TOP - HORIZON, fill) +
    patches.join('') +
    tufts.join('') +
    // Firelight on the grass.
    softSpot(FIRE.x, FIRE.y + 14, 420, 150, '#ff9a3c', 0.62) +
    softSpot(FIRE.x, FIRE.y + 12, 210, 70, '#ffd27a', 0.5) +
    seats()
  );
}

/** The fence and the sandbags between the city and the camp. */
const barricade = (): string =>
  atNight(
    [-430, -290, -150, 128, 268, 408].map((x, i) => thing('fence', x, HORIZON + 34 + (i % 2) * 3, 0.88)).join('') +
      thing('sandbags', -62, HORIZON + 40, 0.72) +
      thing('roadworks', 26, HORIZON + 42, 0.76),
    0.6,
    0.5,
    0.62,
  );

/** A string of lights between the watchtower and the tent. */
function lamps(): string {
  const from = [-196, HORIZON - 96];
  const to = [236, HORIZON - 36];
  const sag = 74;
  // A straight line plus a parabola that is 0 at both ends and 1 in the middle. There the wire
  // hangs 74 * 0.9 = 66.6 units below the line, at x 20 and y -95.4.
  const pointOnWire = (t: number): [number, number] => [
    from[0] + (to[0] - from[0]) * t,
    from[1] + (to[1] - from[1]) * t + sag * 4 * t * (1 - t) * 0.9,
  ];
  const wire = Array.from({ length: 25 }, (_, i) =>
    pointOnWire(i / 24)
      .map((n) => n.toFixed(1))
      .join(' '),
  ).join('L');
  const colors = ['#ffd36a', '#ff9c6a', '#ffe9a8', '#9fe0c8'];
  const bulbs = Array.from({ length: 11 }, (_, i) => {
    // The half step centres each bulb in one of 11 equal sections, so none sits on an end of the
    // wire.
    const [x, y] = pointOnWire((i + 0.5) / 11);
    const c = colors[i % 4];
    return (
      softSpot(x, y + 10, 24, 24, c, 0.7) +
      rect(x - 2.5, y, 5, 5, '#2a2436', 1) +
      ellipse(x, y + 10, 5, 6.5, c) +
      ellipse(x - 1.5, y + 8, 1.6, 2.2, '#fff')
    );
  });
  return line(`M${wire}`, '#1c1a30', 2.4) + bulbs.join('');
}

/** Objects near the fire are brighter. */
const camp = (): string =>
  atNight(thing('watchtower', -262, HORIZON + 108, 0.92), 0.78, 0.62, 0.62) +
  softSpot(-262, HORIZON - 92, 70, 60, '#ffd88a', 0.65) +
  atNight(thing('tent', 236, HORIZON + 132, 1.28), 0.95, 0.74, 0.62) +
  atNight(thing('flag', 140, HORIZON + 66, 0.72), 0.85, 0.66, 0.66) +
  atNight(
    thing('logPile', -150, HORIZON + 100, 0.62) +
      thing('crate', 330, HORIZON + 170, 0.8) +
      thing('drum', -330, HORIZON + 176, 0.9),
    0.85,
    0.66,
    0.6,
  );

/**
 * Moves the origin from the middle to the top left corner, where the view box starts. The fire at
 * (0, 116) lands on (492, 968). Both pictures use the same shift, so they line up.
 */
const framed = (body: string): string => `<g transform="translate(${-LEFT} ${-TOP})">${body}</g>`;

/** The background is split into two pictures because the zombies are drawn between them. */
export const cityView = (): string => framed(sky() + city());
/**
 * Above the ground, this picture is transparent apart from its objects, so the city and the
 * zombies show through. Later items cover earlier ones.
 */
export const campView = (): string => framed(ground() + barricade() + camp() + lamps());
