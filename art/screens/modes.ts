/** Icons for the side modes, and pictures of their battlefields. */
import type { BuildingName } from '../../content/world/buildings';
import type { SkyName } from '../../content/world/chapters';
import { THINGS, type ThingName } from '../../content/world/things';
import { emoji, gradient } from '../kit';
import { rect } from '../shapes';
import type { Picture } from '../source';
import { scaleToHeight, house, scene, thing } from '../world/scenes';
import { withShadow, picture } from './shared';

type Tint = readonly [light: string, dark: string, deep: string];
const SLATE: Tint = ['#7f9db3', '#46617a', '#26384a'];
const RED: Tint = ['#ff9a80', '#cf4030', '#741c18'];
const VIOLET: Tint = ['#b79af0', '#6a45b8', '#3a2273'];
const AMBER: Tint = ['#ffd873', '#ec9a20', '#8d4f06'];
const GREEN: Tint = ['#a5de7a', '#4f9f3a', '#265c1b'];
const BLUE: Tint = ['#8fcbff', '#3a80d4', '#1c4b8a'];

/**
 * The key becomes part of the picture's name (`mode_boss`), while the first value selects the
 * drawing. The two are independent: `boss` shows an ogre.
 */
const MODE_ICONS = {
  challenge: ['bullseye', AMBER],
  endless: ['castle', BLUE],
  hard: ['skull', RED],
  cataclysm: ['tornado', VIOLET],
  boss: ['ogre', SLATE],
  bridge: ['bridge', BLUE],
  spring: ['dragon-face', RED],
  ladder: ['trophy', VIOLET],
  arena: ['crossed-swords', AMBER],
  newcomers: ['hatching-chick', GREEN],
} as const satisfies Record<string, readonly [string, Tint]>;

const SIZE = 104;

/** A broken bridge with a tower at each end. */
const bridge = (): string => {
  const [defs, stone] = gradient(['#f3efe4', '#a9a08f']);
  // Only the left half is described. The mirror below maps x to 104 - x, so the tower at 14 to 26
  // reappears at 78 to 90, and the deck's end at 41 reappears at 63. The loose stones lie in the
  // gap of 22 units between the two ends.
  const half =
    `<path d="M6 62H41L37 68L41 73L36 80H30Q28 70 20 70Q12 70 12 80H6Z" fill="${stone}"/>` +
    rect(14, 24, 12, 42, stone, 3) +
    rect(11, 19, 18, 9, '#d9694f', 3) +
    '<path d="M20 26Q34 50 42 56" fill="none" stroke="#f3efe4" stroke-width="3" stroke-linecap="round"/>';
  return `${defs}${half}<g transform="translate(104,0) scale(-1,1)">${half}</g><path d="M46 74l5 4l-3 5zM56 70l4 6l-6 1z" fill="#d8d0c0"/>`;
};

/**
 * `name` is the icon from `MODE_ICONS`, not the mode's key. The value "bridge" is handled here and
 * isn't passed to `emoji`.
 */
function modeIcon(name: string, [light, dark, deep]: Tint): string {
  const [defs, face] = gradient([light, dark]);
  // The `deep` plate is 5 units lower than the cream one and forms the lower edge. The coloured
  // face is inset by 5 units, which leaves a cream frame.
  return (
    defs +
    rect(8, 18, 88, 84, deep, 28) +
    rect(8, 13, 88, 84, '#fff6e0', 28) +
    rect(13, 18, 78, 74, face, 23) +
    rect(18, 21, 68, 26, '#fff', 14, 'opacity=".2"') +
    withShadow(name === 'bridge' ? bridge() : emoji(name, 11, 3, 82), 4)
  );
}

/**
 * Skull positions are centres, so the badge subtracts half the size before drawing. With two
 * skulls of size 22 at x = 17 and 39, they cover 6 to 28 and 28 to 50: they just touch and still
 * fit on the dark panel, which spans 5 to 51.
 */
const BADGE = 56;
/** Size and positions of the skulls on each difficulty badge. */
const SKULLS: readonly { size: number; at: readonly (readonly [x: number, y: number])[] }[] = [
  { size: 36, at: [[28, 27]] },
  {
    size: 22,
    at: [
      [17, 27],
      [39, 27],
    ],
  },
  {
    size: 22,
    at: [
      [28, 17],
      [17, 36],
      [39, 36],
    ],
  },
];

/** A difficulty badge for hard mode, with one to three skulls. */
const difficultyBadge = ({ size, at }: (typeof SKULLS)[number]): string =>
  rect(2, 3, 52, 52, '#1c2630', 18, 'opacity=".45"') +
  rect(2, 1, 52, 52, '#fff6e0', 18) +
  rect(5, 4, 46, 46, '#3d4f5c', 15) +
  at.map(([x, y]) => emoji('skull', x - size / 2, y - size / 2, size)).join('');

/**
 * `foot` and `height` are in units of the normal view, which is 260 high. `view` converts them for
 * the tall pictures, so there is one set of numbers for both.
 */
type PlacedThing = readonly [name: ThingName, x: number, foot: number, height: number];
interface Field {
  /**
   * The part before the underscore also selects the atlas of the tall version: `endless_2` goes to
   * `tall-fields-endless`. The name "bridge" is excluded from the tall pictures.
   */
  name: string;
  sky: SkyName;
  /**
   * Buildings have no `foot` because `view` puts them all on one line, at 79% of the picture's
   * height.
   */
  back: readonly (readonly [BuildingName, x: number, height: number])[];
  things: readonly PlacedThing[];
}

/**
 * The position in this list sets the seed that `view` passes to `scene`, so inserting a field in
 * the middle changes the seeds of those after it. Keep `bridge` last: the tall pictures are
 * numbered after it has been filtered out, and an earlier place would give the fields behind it
 * different seeds in their two versions.
 */
const FIELDS: readonly Field[] = [
  {
    name: 'challenge_1',
    sky: 'day',
    back: [['mall', 250, 150]],
    things: [
      ['pickup', 84, 222, 78],
      ['taxi', 390, 220, 74],
      ['car', 236, 244, 80],
      ['cone', 152, 248, 34],
    ],
  },
  {
    name: 'challenge_2',
    sky: 'dawn',
    back: [['school', 240, 146]],
    things: [
      ['hoop', 70, 226, 138],
      ['hoop', 414, 226, 138],
      ['bench', 240, 240, 46],
    ],
  },
  {
    name: 'challenge_3',
    sky: 'dusk',
    back: [],
    things: [
      ['watchtower', 78, 210, 176],
      ['tent', 220, 206, 96],
      ['tent', 346, 212, 100],
      ['flag', 432, 222, 150],
      ['sandbags', 236, 248, 44],
    ],
  },
  {
    name: 'challenge_4',
    sky: 'night',
    back: [],
    things: [
      ['pipes', 240, 196, 70],
      ['waterTank', 92, 222, 168],
      ['machine', 330, 236, 104],
      ['pipes', 204, 248, 62],
    ],
  },
  {
    name: 'challenge_5',
    sky: 'blood',
    back: [],
    things: [
      ['deadTree', 60, 206, 150],
      ['tractor', 200, 232, 120],
      ['boulder', 342, 226, 84],
      ['deadTree', 434, 214, 140],
      ['crateStack', 300, 250, 66],
    ],
  },
  {
    name: 'endless_1',
    sky: 'day',
    back: [],
    things: [
      ['oldTree', 84, 224, 170],
      ['bench', 240, 208, 44],
      ['blossomTree', 404, 224, 150],
      ['campfire', 240, 246, 58],
    ],
  },
  {
    name: 'endless_2',
    sky: 'rain',
    back: [['warehouse', 250, 124]],
    things: [
      ['containerRed', 94, 222, 92],
      ['containerBlue', 396, 226, 92],
      ['sandbags', 240, 246, 48],
    ],
  },
  {
    name: 'endless_3',
    sky: 'dusk',
    back: [['bank', 240, 150]],
    things: [
      ['statue', 78, 224, 138],
      ['statue', 410, 224, 138],
      ['fountain', 240, 246, 92],
    ],
  },
  {
    name: 'endless_4',
    sky: 'storm',
    back: [['police', 240, 140]],
    things: [
      ['fireEngine', 96, 224, 92],
      ['ambulance', 398, 222, 84],
      ['policeCar', 246, 248, 74],
    ],
  },
  {
    name: 'bridge',
    sky: 'night',
    back: [['bridgeTower', 130, 196]],
    things: [
      ['lamp', 238, 212, 140],
      ['wreck', 366, 230, 74],
      ['barrier', 244, 246, 44],
    ],
  },
];

const VIEW = { w: 480, h: 260 };
/** On tall screens, the battlefield pictures are taller and the objects in them are larger. */
const TALL_HEIGHT = 475;
/**
 * Less than the growth in height, 475 / 260 ≈ 1.83, because the width stays at 480 and larger
 * objects would crowd each other.
 */
const TALL_SCALE = 1.4;

/**
 * Positions and sizes grow by different factors. A pickup with its foot at 222 and a height of 78
 * moves to 222 × 475 / 260 ≈ 405.6 in a tall picture, but its height becomes 78 × 1.4 = 109.2.
 * Dividing by the thing's own height turns this into a scale. Any `h` other than the normal one
 * counts as tall.
 */
const view = ({ sky, back, things }: Field, seed: number, h = VIEW.h): string => {
  const scale = h === VIEW.h ? 1 : TALL_SCALE;
  return scene(VIEW.w, h, sky, seed, [
    ...back.map(([name, x, height]) => house(name, x, h * 0.79, scaleToHeight(name, height * scale))),
    ...things.map(([name, x, foot, height]) => thing(name, x, (foot * h) / VIEW.h, (height * scale) / THINGS[name].h)),
  ]);
};

/**
 * The badges are written out in full because `picture` would put them under `img/screens/`, and
 * they need a path in `img/hardLevel/`.
 */
export const modes: Picture[] = [
  ...SKULLS.map((skulls, i): Picture => ({
    path: `img/hardLevel/img_knnadbs_${i + 1}`,
    bundle: 'async',
    w: BADGE,
    h: BADGE,
    atlas: 'mode-signs',
    svg: () => difficultyBadge(skulls),
    density: 1.5,
  })),
  ...Object.entries(MODE_ICONS).map(([name, [icon, tint]]) =>
    picture(`mode_${name}`, 'mode-signs', SIZE, SIZE, () => modeIcon(icon, tint), { density: 1.5 }),
  ),
  ...FIELDS.map((field, i) =>
    picture(`field_${field.name}`, 'mode-fields', VIEW.w, VIEW.h, () => view(field, 400 + i), { density: 1.25 }),
  ),
  ...FIELDS.filter(({ name }) => name !== 'bridge').map((field, i) =>
    picture(
      `tallField_${field.name}`,
      `tall-fields-${field.name.split('_')[0]}`,
      VIEW.w,
      TALL_HEIGHT,
      () => view(field, 400 + i, TALL_HEIGHT),
      { density: 1.25 },
    ),
  ),
];
