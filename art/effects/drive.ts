/** The drive between camp and town: the camp's bus and the street that scrolls past. */
import { LINEAR } from '../rig/keyframes';
import { BUILDINGS, type BuildingName } from '../../content/world/buildings';
import { seededRandom } from '../../content/world/random';
import { FOOTPRINT_MARGIN, THINGS, type ThingName } from '../../content/world/things';
import { gradient } from '../kit';
import { headOf } from '../heroes/figure';
import { HEROES } from '../heroes/looks';
import { petHeads } from '../heroes/pets';
import type { Picture } from '../source';
import { drawBuilding } from '../world/buildings';
import {
  placed,
  shadedEllipse,
  darken,
  softSpot,
  line,
  lighten,
  ellipse,
  path,
  rect,
  shadedRect,
  emojiAt,
} from '../shapes';
import { drawThing } from '../world/things';
import { repeat, effect, type Layer, type EffectSprite } from './effect';
import { GLOW, PUFF } from './sprites';

/**
 * The repeated elements in `street` are counted to fill this width exactly: 24 * 60, 8 * 180 and
 * 16 * 90 are all 1440. A new width needs new counts or steps, or the pattern breaks at the seam.
 */
const [W, H] = [1440, 660];
/**
 * Reference height for the whole street, measured downwards from the top. Houses stand 26 units
 * above it, most objects 6 below it, and the road begins 31 below it.
 */
const KERB_Y = 440;
/**
 * Shared by the bottom strip of the street and the lower half of the sky picture, so the two blend
 * where they meet.
 */
const GROUND = '#5c6558';

/**
 * `x` is the middle of the house, while `placed` needs the upper left corner, hence the half width
 * and the full height that are subtracted.
 */
const house = (name: BuildingName, x: number): string => {
  const { w, h } = BUILDINGS[name];
  return placed(x - w / 2, KERB_Y - 26 - h, drawBuilding(name));
};
/**
 * `foot` is the height of the ground under the object. The picture's lower edge goes
 * FOOTPRINT_MARGIN below that. The tree passes a smaller value to stand further back, and is
 * therefore drawn before the other objects.
 */
const thing = (name: ThingName, x: number, foot = KERB_Y + 6): string => {
  const { w, h } = THINGS[name];
  return placed(x - w / 2, foot - h + FOOTPRINT_MARGIN, drawThing(name));
};

/** Silhouettes of roofs in the background. More distant roofs are paler. */
const roofs = (seed: number, color: string, maxHeight: number): string => {
  // A fixed seed gives the same skyline whenever the picture is drawn. The two rows use different
  // seeds so that their outlines differ.
  const random = seededRandom(seed);
  return repeat(24, (i) => {
    const h = Math.round(random.between(0.45, 1) * maxHeight);
    // Each roof is one unit wider than the step, so no thin gap shows between neighbours. The
    // lower edge is at 390, 10 units below the top of the wall, which is drawn later and covers
    // it.
    return rect(i * 60, KERB_Y - 50 - h, 61, h, color);
  }).join('');
};

/** The street scrolls in a loop. No object crosses the left or right edge of the picture, so the seam is invisible. */
const street = (): string =>
  roofs(3, '#b3bfb2', 190) +
  roofs(8, '#8fa096', 110) +
  rect(0, KERB_Y - 60, W, 80, '#8c8a7c') +
  repeat(24, (i) => rect(i * 60, KERB_Y - 60, 2, 80, '#737164', 0, 'opacity=".5"')).join('') +
  house('cottage', 150) +
  house('noodles', 436) +
  house('flats', 748) +
  house('grocery', 1062) +
  thing('tree', 1284, KERB_Y - 14) +
  thing('lamp', 300) +
  thing('bench', 590) +
  thing('lamp', 920) +
  thing('postbox', 1200) +
  thing('hydrant', 1370) +
  rect(0, KERB_Y + 14, W, 10, lighten('#b5b1a2', 0.1)) +
  rect(0, KERB_Y + 24, W, 7, darken('#b5b1a2', 0.34)) +
  rect(0, KERB_Y + 31, W, 146, '#5d6165') +
  rect(0, KERB_Y + 31, W, 10, '#2b2f35', 0, 'opacity=".25"') +
  repeat(8, (i) => rect(i * 180 + 40, KERB_Y + 98, 100, 8, '#d3cba6', 3, 'opacity=".7"')).join('') +
  rect(0, KERB_Y + 177, W, 9, lighten('#b5b1a2', 0.1)) +
  rect(0, KERB_Y + 186, W, H, GROUND) +
  repeat(16, (i) =>
    placed(i * 90 + 45 + (i % 3) * 12, KERB_Y + 206 - (i % 2) * 6, ellipse(0, 0, 26, 5, lighten(GROUND, 0.12))),
  ).join('');

/** The sky and the ground behind the street. The street hides the line where they meet. */
const skyAndGround = (): string => {
  const [defs, fill] = gradient(['#7fb2c9', '#b9d3cf', '#e9e3c4']);
  // The two halves of 200 units fill the 16 x 400 size given in `drivePictures`, so the sizes have
  // to change together.
  return `${defs}<rect width="16" height="200" fill="${fill}"/><rect y="200" width="16" height="200" fill="${GROUND}"/>`;
};

/** A picture for `layer_crossStage`, the loading screen between camp and town. */
const picture = (name: string, w: number, h: number, svg: () => string, density: number): Picture => ({
  path: `img/crossStage/${name}`,
  bundle: 'async',
  atlas: 'drive',
  w,
  h,
  svg,
  density,
});

/**
 * The drawing functions are passed on without being called. Sun and moon have the same canvas and
 * a glow around the same centre, whose radius of 108 leaves 2 units free at each edge.
 */
export const drivePictures: Picture[] = [
  picture('img_crossStreet', W, H, street, 1.25),
  picture('img_crossSky', 16, 400, skyAndGround, 1),
  picture(
    'img_crossSun',
    220,
    220,
    () => softSpot(110, 110, 108, 108, '#fff3c0', 0.9) + shadedEllipse(110, 110, 50, 50, '#ffd25e'),
    1.5,
  ),
  picture(
    'img_crossMoon',
    220,
    220,
    () => softSpot(110, 110, 108, 108, '#cdd8ff', 0.6) + emojiAt('full-moon', 110, 156, 92),
    1.5,
  ),
];

/**
 * Puts the parts of the bus in the same atlas as the street. Within a bundle, each name may belong
 * to one sprite object only, or `pictureOf` throws.
 */
const sprite = (name: string, w: number, h: number, svg: () => string): EffectSprite => ({
  name,
  w,
  h,
  svg,
  atlas: 'drive',
});
const face = (name: string, draw: () => string): EffectSprite => sprite(name, 84, 84, draw);
/** The head of a passenger, mirrored to face the direction of travel. */
const passenger = (name: string, id: number): EffectSprite =>
  face(name, () => `<g transform="translate(42 74) scale(-.6 .6)">${headOf(HEROES[id])}</g>`);
const DOG_PET = 3;
/**
 * The negative scale mirrors the head, and the shift by 84 brings it back into view: x = 0 lands
 * at 84 and x = 100 at 0. If `petHeads` had no entry for DOG_PET, the drawing would fail when
 * called, not on import.
 */
const DOG = face(
  'riderDog',
  () => `<g transform="translate(84 0) scale(-.84 .84)">${new Map(petHeads).get(DOG_PET)!()}</g>`,
);

const BUS_COLOR = '#e9a23a';
/**
 * Positions here are tied to the layers of `campBus`, where x = 212 becomes 0. The wheel arches at
 * 90 and 330 match the wheels at -122 and 118, and the middles of the three panes (86, 174, 262)
 * match the riders at -126, -38 and 50.
 */
const bus = (): string => {
  const [defs, fill] = gradient([lighten(BUS_COLOR, 0.35), BUS_COLOR, darken(BUS_COLOR, 0.2)], [0, 0, 0.15, 1]);
  // The pane is opaque, so the riders have to be drawn over the bus body, and `glass` over the
  // riders.
  const pane = (x: number, w: number): string =>
    rect(x, 72, w, 62, '#3b4c57', 10) + rect(x, 72, w, 8, '#1f2b33', 4, 'opacity=".6"');
  // The luggage comes first and the arches come after the pale stripe, which they interrupt. The
  // three sills fill the spaces beside the arches and overlap them by 6 units: the middle one runs
  // from 132 to 288, the arches end at 138 and start at 282.
  return (
    defs +
    // Luggage on the roof
    shadedRect(64, 8, 92, 34, '#8a6a48', 8) +
    shadedRect(160, 14, 70, 28, '#4f7a80', 8) +
    shadedRect(234, 4, 52, 38, '#a8564c', 8) +
    line('M60 30H292M112 8V42M196 14V42', '#d8cdb0', 4) +
    line('M46 44H318', '#4a4f57', 7) +
    path('M26 76Q26 46 58 46H330Q366 46 382 82L402 128Q410 134 410 146V186Q410 196 398 196H36Q22 196 22 182z', fill) +
    rect(22, 148, 388, 14, '#fff3d8', 0, 'opacity=".85"') +
    pane(48, 76) +
    pane(136, 76) +
    pane(224, 76) +
    path('M312 72H346Q360 74 368 92L386 134H312z', '#3b4c57') +
    path('M398 150h14v18h-14z', '#fff2b0') +
    rect(14, 150, 12, 18, '#e2492f', 4) +
    [90, 330].map((x) => path(`M${x - 48} 204V192a48 48 0 0 1 96 0V204z`, darken(BUS_COLOR, 0.55))).join('') +
    [
      [12, 36],
      [132, 156],
      [372, 46],
    ]
      .map(([x, w]) => rect(x, 186, w, 14, '#59616b', 6))
      .join('') +
    line('M58 54H320', '#fff', 5, 'opacity=".45"')
  );
};
/** Reflections on the windows, drawn over the passengers. */
const glass = (): string =>
  [48, 136, 224].map((x) => path(`M${x + 10} 134l24 -62h16l-24 62z`, '#dff2f6', 'opacity=".34"')).join('') +
  path('M322 134l16 -62h12l-12 62z', '#dff2f6', 'opacity=".4"');
/**
 * The six bolts are 60 degrees apart, and the rotation in `campBus` depends on that. With another
 * number of bolts, the wheel would jump when the loop restarts.
 */
const wheel = (): string =>
  ellipse(37, 37, 36, 36, '#24272c') +
  ellipse(37, 37, 22, 22, '#aab2bd') +
  ellipse(37, 37, 17, 17, '#d9dfe6') +
  [0, 60, 120, 180, 240, 300]
    .map((a) => `<g transform="rotate(${a} 37 37)">${ellipse(37, 26, 3.4, 3.4, '#6b7480')}</g>`)
    .join('') +
  ellipse(37, 37, 6, 6, '#6b7480');

/**
 * Created once because both wheel layers must use the same object. Two sprites with this name
 * would make `pictureOf` throw.
 */
const WHEEL = sprite('busWheel', 74, 74, wheel);

/**
 * Two jolts per cycle, the second 60 percent as high, starting and ending at 0 so that the loop
 * closes. `phase` delays them: `bump(5, 0.02)` peaks at 0.27 instead of 0.25, and both ends become
 * 0.24, the interpolated height at the cut. The riders are children of the cabin, so their own
 * jolts add to its movement, and different phases keep them from moving in step.
 */
const bump = (size: number, phase: number): Layer => ({
  y: [
    [0, 0],
    [0.25, size],
    [0.5, 0],
    [0.75, size * 0.6],
    [1, 0],
  ],
  phase,
});

/** The bus faces right. The point (0, 0) is on the ground between its wheels. */
export const campBus = effect(
  'ui/campBus',
  'async',
  0.8,
  [420, 230],
  [
    { sprite: GLOW, tint: 0x0e1216, alpha: 0.6, size: [470, 54], at: [0, 10] },
    ...repeat(3, (i): Layer => ({
      sprite: PUFF,
      tint: 0xcfcac2,
      alpha: 0.7,
      at: [-214, 30],
      size: 0.6,
      x: [
        [0, 0],
        [1, -120],
      ],
      y: [
        [0, 0],
        [1, 34],
      ],
      s: [
        [0, 0.2],
        [0.5, 1],
        [1, 0.2],
      ],
      a: [
        [0, 0.9],
        [1, 0.2],
      ],
      phase: i / 3 + 0.04,
    })),
    { name: 'cabin', ...bump(5, 0.02) },
    { parent: 'cabin', sprite: sprite('busBody', 424, 204, bus), at: [0, 24], pivot: [0.5, 0] },
    { parent: 'cabin', sprite: passenger('riderAunt', 4), at: [-126, 132], size: 0.84, ...bump(4, 0.3) },
    { parent: 'cabin', sprite: DOG, at: [-38, 124], size: 0.8, ...bump(7, 0.14) },
    { parent: 'cabin', sprite: passenger('riderOld', 2), at: [50, 132], size: 0.84, ...bump(4, 0.44) },
    { parent: 'cabin', sprite: passenger('riderFirst', 1), at: [130, 130], size: 0.8, ...bump(4, 0.2) },
    { parent: 'cabin', sprite: sprite('busGlass', 424, 204, glass), at: [0, 24], pivot: [0.5, 0] },
    ...[-122, 118].map((x): Layer => ({
      sprite: WHEEL,
      at: [x, 37],
      // A wheel with six bolts looks the same after 420 degrees (seven sixths of a turn), so the loop has no visible
      // jump.
      r: [
        [0, 0, LINEAR],
        [1, -420],
      ],
    })),
    { sprite: GLOW, tint: 0xffedb0, additive: true, alpha: 0.45, size: [240, 80], at: [290, 58] },
  ],
);
