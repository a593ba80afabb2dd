/**
 * A texture that covers the ground or a wall, or a single mark on it. `id` is the number of the picture ("floor_3"),
 * and `w` and `h` are its drawn size.
 */
export interface Surface {
  readonly id: number;
  readonly w: number;
  readonly h: number;
}

const tile = (id: number, w = 400, h = 400): Surface => ({ id, w, h });

export const SURFACES = {
  // ground tiles, repeating in both directions
  asphalt: tile(1),
  concrete: tile(2),
  paving: tile(3),
  cobble: tile(4),
  grass: tile(5),
  dirt: tile(6),
  gravel: tile(7),
  water: tile(8),
  planks: tile(9),
  marble: tile(10),
  roofs: tile(11, 480, 400),
  woods: tile(12),
  meadow: tile(13),

  // strips, repeating along their length
  kerbH: tile(21, 400, 20),
  kerbV: tile(22, 14, 400),
  dashH: tile(23, 400, 10),
  dashV: tile(24, 10, 400),
  zebraH: tile(25, 70, 240),
  zebraV: tile(26, 240, 70),
  facade: tile(27, 480, 170),
  quay: tile(28, 400, 70),
  rails: tile(29, 400, 100),
  parkingBays: tile(30, 400, 150),
  hedge: tile(31, 400, 70),
  palisade: tile(32, 400, 96),
  brickWall: tile(33, 400, 84),
  meshFence: tile(34, 400, 90),
  shore: tile(35, 400, 60),
  eaves: tile(36, 480, 40),
  bridgeRail: tile(37, 400, 60),
  shadeV: tile(38, 40, 400),
  thicketH: tile(39, 400, 130),
  thicketV: tile(40, 120, 400),

  // marks on the ground
  crack: tile(41, 120, 90),
  stain: tile(42, 110, 60),
  puddle: tile(43, 150, 70),
  leaves: tile(44, 130, 80),
  litter: tile(45, 120, 80),
  manhole: tile(46, 62, 40),
  tufts: tile(47, 110, 50),
  dirtPatch: tile(48, 420, 260),
  skid: tile(49, 220, 60),
  arrow: tile(50, 120, 44),
  blossoms: tile(51, 130, 70),
  rubble: tile(52, 150, 70),
  scorch: tile(53, 200, 110),
  hopscotch: tile(54, 190, 70),
  sos: tile(55, 260, 110),
  court: tile(56, 620, 360),
  helipad: tile(57, 260, 170),
  grassPatch: tile(58, 420, 260),
  drain: tile(59, 60, 26),
  finishLine: tile(60, 420, 60),
  soil: tile(61, 190, 110),
  firelight: tile(62, 460, 300),
  trail: tile(63, 420, 260),
  lamplight: tile(64, 320, 190),

  // rooms
  floorboards: tile(71, 320, 320),
  whiteTile: tile(72, 320, 320),
  checker: tile(73, 320, 320),
  carpet: tile(74, 320, 320),
  lino: tile(75, 320, 320),
  steel: tile(76, 320, 320),
  cement: tile(77, 320, 320),
  wallPaper: tile(81, 320, 170),
  wallTile: tile(82, 320, 170),
  wallBrick: tile(83, 320, 170),
  wallWard: tile(84, 320, 170),
  wallSteel: tile(85, 320, 170),
  wallWood: tile(86, 320, 170),
  wallTopH: tile(87, 320, 26),
  wallTopV: tile(88, 26, 320),
  dark: tile(89, 32, 32),
  rug: tile(90, 230, 140),
  roundRug: tile(91, 200, 120),
  sunlight: tile(92, 190, 200),
  doormat: tile(93, 96, 40),
  papers: tile(94, 130, 70),
} as const satisfies Record<string, Surface>;

/** Whether a surface is one of the ground tiles, which have the lowest ids. The meadow is the last of them. */
export const isGround = (id: number): boolean => id <= SURFACES.meadow.id;

export type SurfaceName = keyof typeof SURFACES;
