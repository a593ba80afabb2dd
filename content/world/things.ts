/**
 * Decorations: the number of the picture ("dec_11"), its size, and the footprint, which is the area on the ground that
 * blocks units. Units can walk through decorations without a footprint. Some decorations also stop shots
 * (`decStopList`, and a few in `pre_dec.ts`) or are drawn above all units (`decMaxZindexList`).
 */
export interface Thing {
  readonly type: number;
  readonly w: number;
  readonly h: number;
  readonly footprint?: readonly [width: number, depth: number];
  /** Horizontal offset of the footprint from the centre of the picture. */
  readonly footprintX?: number;
}

const thing = (type: number, w: number, h: number, footprint?: readonly [number, number], footprintX = 0): Thing => ({
  type,
  w,
  h,
  ...(footprint && { footprint }),
  ...(footprintX && { footprintX }),
});

/** Distance of the footprint from the picture's lower edge, which leaves room for the shadow. */
export const FOOTPRINT_MARGIN = 8;

export const THINGS = {
  // nature
  tree: thing(1, 150, 190, [34, 18]),
  pine: thing(2, 128, 196, [30, 16]),
  bush: thing(3, 96, 66, [66, 20]),
  hedgeBit: thing(4, 160, 66, [148, 24]),
  deadTree: thing(5, 140, 180, [28, 16]),
  plantPot: thing(6, 60, 92, [34, 16]),
  reeds: thing(7, 96, 84),
  stump: thing(8, 74, 62, [50, 22]),
  boulder: thing(9, 100, 82, [82, 30]),
  blossomTree: thing(10, 168, 186, [34, 18]),
  oldTree: thing(32, 380, 350, [62, 30]),

  // street
  lamp: thing(11, 64, 214, [18, 12], -10),
  trafficLight: thing(12, 60, 190, [18, 12]),
  postbox: thing(13, 58, 88, [40, 18]),
  bin: thing(14, 58, 74, [40, 18]),
  bench: thing(15, 132, 74, [116, 20]),
  busStop: thing(16, 210, 176, [190, 22]),
  stopSign: thing(17, 58, 136, [14, 10]),
  cone: thing(18, 42, 50),
  roadworks: thing(19, 134, 84, [118, 14]),
  hydrant: thing(20, 42, 64, [26, 14]),
  phoneBooth: thing(21, 84, 166, [66, 34]),
  billboard: thing(22, 240, 236, [190, 16]),
  bikes: thing(23, 156, 88, [132, 18]),
  barrier: thing(24, 160, 70, [150, 26]),
  sandbags: thing(25, 170, 78, [156, 32]),
  gantry: thing(29, 420, 280, [30, 18], -186),
  fence: thing(50, 170, 70, [162, 14]),
  wallBit: thing(92, 210, 116, [202, 24]),

  // vehicles
  car: thing(27, 160, 106, [140, 38]),
  taxi: thing(28, 160, 112, [140, 38]),
  policeCar: thing(30, 160, 112, [140, 38]),
  ambulance: thing(31, 190, 136, [168, 46]),
  pickup: thing(33, 172, 96, [150, 40]),
  wreck: thing(34, 164, 96, [144, 40]),
  scooter: thing(35, 90, 92, [66, 18]),
  bus: thing(64, 320, 178, [296, 66]),
  truck: thing(105, 236, 196, [212, 58]),
  minibus: thing(122, 210, 158, [190, 50]),
  tractor: thing(127, 190, 180, [164, 52]),
  fireEngine: thing(51, 226, 178, [204, 54]),
  helicopter: thing(100, 290, 210, [200, 60]),
  trainCar: thing(101, 420, 214, [400, 70]),
  boat: thing(121, 290, 190, [236, 60]),

  // stores and yards
  containerRed: thing(26, 310, 186, [296, 92]),
  containerBlue: thing(77, 310, 186, [296, 92]),
  tyres: thing(36, 88, 72, [74, 28]),
  drum: thing(37, 56, 80, [44, 20]),
  crate: thing(38, 84, 82, [76, 32]),
  pallets: thing(39, 120, 66, [108, 32]),
  trashBags: thing(40, 106, 68, [84, 22]),
  trolley: thing(41, 84, 86, [60, 18]),
  crateStack: thing(104, 160, 160, [148, 48]),
  pipes: thing(123, 200, 136, [184, 54]),
  ladder: thing(52, 104, 132),

  // market, park, school yard
  stallGreens: thing(42, 200, 184, [178, 54]),
  stallFruit: thing(43, 200, 184, [178, 54]),
  parasol: thing(44, 170, 180, [70, 26]),
  lantern: thing(125, 70, 190),
  lanternPost: thing(45, 70, 190, [16, 12], -13),
  fountain: thing(46, 230, 170, [200, 74]),
  statue: thing(47, 120, 200, [96, 38]),
  slide: thing(48, 170, 156, [134, 44]),
  hoop: thing(49, 120, 220, [30, 20], -30),
  awning: thing(69, 330, 230, [22, 16], -140),
  platformRoof: thing(75, 460, 250, [40, 22]),

  // camp
  tent: thing(53, 190, 140, [164, 48]),
  campfire: thing(54, 120, 124, [76, 28]),
  clothesline: thing(55, 210, 146),
  vegetables: thing(56, 190, 112),
  watchtower: thing(57, 180, 320, [132, 48]),
  logPile: thing(58, 160, 96, [146, 38]),
  flag: thing(59, 110, 240, [18, 12], -39),
  waterTank: thing(60, 140, 210, [112, 46]),
  logSeat: thing(117, 110, 50, [92, 18]),
  signpost: thing(118, 110, 150, [16, 12]),
  flagCloth: thing(124, 110, 240),
  doghouse: thing(119, 100, 92, [80, 32]),
  hearth: thing(108, 180, 88, [128, 38]),
  flame: thing(110, 130, 170),
  banjo: thing(111, 60, 96, [34, 12]),

  // homes
  bed: thing(61, 150, 110, [132, 52]),
  sofa: thing(62, 180, 108, [160, 40]),
  table: thing(63, 150, 100, [118, 36]),
  stove: thing(65, 88, 116, [78, 32]),
  tv: thing(66, 126, 116, [110, 30]),
  toilet: thing(67, 66, 88, [48, 26]),
  bathtub: thing(68, 150, 96, [132, 40]),
  chair: thing(97, 58, 88, [38, 18]),
  floorLamp: thing(80, 60, 150, [24, 14]),
  washer: thing(81, 78, 92, [68, 30]),
  window: thing(90, 104, 108),
  poster: thing(91, 62, 84),
  photo: thing(107, 70, 64),
  memorial: thing(89, 110, 84, [70, 20]),
  partition: thing(102, 210, 140, [206, 22]),

  // work
  desk: thing(70, 140, 116, [122, 36]),
  schoolDesk: thing(71, 92, 92, [74, 28]),
  blackboard: thing(72, 260, 120),
  wardBed: thing(73, 130, 122, [108, 48]),
  drip: thing(74, 50, 150, [20, 12]),
  curtain: thing(76, 130, 160, [118, 12]),
  shelf: thing(103, 190, 160, [176, 34]),
  counter: thing(78, 190, 104, [176, 36]),
  bookcase: thing(79, 130, 166, [118, 30]),
  server: thing(82, 84, 166, [76, 30]),
  labBench: thing(83, 190, 126, [172, 38]),
  wheelchair: thing(84, 76, 90, [50, 20]),
  suitcases: thing(85, 120, 90, [96, 26]),
  arcade: thing(86, 88, 150, [74, 36]),
  seats: thing(87, 180, 92, [160, 26]),
  screen: thing(88, 280, 130),
  clock: thing(93, 52, 52),
  lockers: thing(95, 160, 164, [148, 30]),
  workbench: thing(109, 180, 130, [162, 36]),
  bars: thing(112, 210, 150, [206, 14]),
  vault: thing(113, 140, 144),
  machine: thing(114, 180, 170, [160, 52]),
  pot: thing(115, 100, 110, [72, 28]),
  stool: thing(116, 50, 52, [32, 14]),

  // overhead: drawn above all units, as are gantry, oldTree, awning and platformRoof
  lampLight: thing(10000, 300, 190),
  fairyLights: thing(10001, 240, 200),
} as const satisfies Record<string, Thing>;

export type ThingName = keyof typeof THINGS;

export type ThingAnimation = 'leaves' | 'fire' | 'hanging' | 'cloth';
export const ANIMATED: Partial<Record<ThingName, ThingAnimation>> = {
  tree: 'leaves',
  pine: 'leaves',
  blossomTree: 'leaves',
  bush: 'leaves',
  reeds: 'leaves',
  plantPot: 'leaves',
  flame: 'fire',
  lantern: 'hanging',
  fairyLights: 'hanging',
  flagCloth: 'cloth',
};
/** The point from which an object hangs, relative to the middle of its lower edge. */
export const HOOKS: Partial<Record<ThingName, readonly [x: number, y: number]>> = {
  lantern: [15, 168],
  fairyLights: [0, 190],
};
/** Moving parts are separate objects. Each is placed automatically with the object that it belongs to. */
export const MOVING_PARTS: Partial<Record<ThingName, ThingName>> = { lanternPost: 'lantern', flag: 'flagCloth' };

/** Where smoke rises from an object, relative to the middle of its lower edge, and the size and colour of the puffs. */
export const SMOKING: Partial<Record<ThingName, readonly [x: number, y: number, size: number, color: number]>> = {
  wreck: [-44, 74, 52, 0x2b2d34],
  flame: [0, 128, 44, 0xa9a29a],
  campfire: [0, 96, 44, 0xa9a29a],
};

/** A `fire` light wavers like a flame. A `faulty` one flickers like a broken lamp. */
export type LightKind = 'steady' | 'fire' | 'faulty';
/** Objects that emit light: the centre of the lit ground, relative to the middle of the lower edge, and its radius. */
export const LIGHTS: Partial<Record<ThingName, readonly [x: number, y: number, radius: number]>> = {
  lamp: [14, 70, 250],
  lanternPost: [15, 80, 210],
  floorLamp: [0, 70, 200],
  window: [10, -50, 230],
  arcade: [0, 60, 130],
  server: [0, 50, 110],
  tv: [0, 50, 120],
  screen: [0, 20, 190],
  machine: [0, 60, 170],
  phoneBooth: [0, 70, 140],
  busStop: [0, 50, 200],
  roadworks: [-43, 60, 90],
  fairyLights: [0, 110, 210],
  campfire: [0, 50, 300],
  hearth: [0, 40, 260],
  flame: [0, 40, 340],
};

/** Objects with writing on them, which mustn't be mirrored. */
export const NEVER_MIRRORED: readonly ThingName[] = [
  'arcade',
  'billboard',
  'blackboard',
  'boat',
  'bus',
  'containerBlue',
  'containerRed',
  'flagCloth',
  'gantry',
  'phoneBooth',
  'platformRoof',
  'screen',
  'signpost',
  'stopSign',
  'trainCar',
  'watchtower',
];

/** Types that are drawn above all units. Keep in sync with the game's `decMaxZindexList`. */
export const OVERHEAD = [29, 32, 69, 75, 10000, 10001] as const;
