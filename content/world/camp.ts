/**
 * The camp: its buildings and objects, the waypoints of people who walk there, and the areas where zombies appear at
 * night.
 */
import { table } from '../table';
import { CAMP_BUILDINGS, type CampBuildingName } from './camp-buildings';
import { footprintOutline } from './containers';
import { keyed, numbered, MapPieces, spawnArea, obstaclesOf } from './layout';
import type { Bounds, CampLayout, Spot } from './layout';
import { seededRandom } from './random';
import { outlineAt, WalkableArea } from './walk';

const BOUNDS: Bounds = [-760, 1020, -900, 1040];
const [x0, x1, y0, y1] = BOUNDS;

/**
 * Positions of the buildings. The three that are open from the first day are around the fire. The two middle columns,
 * including their signs, fit on the screen of a small phone.
 */
const BUILDING_POSITIONS: Record<CampBuildingName, [number, number]> = {
  weapons: [-206, -14],
  recruitment: [206, -14],
  medical: [-206, -392],
  food: [206, -392],
  exchange: [-206, 290],
  material: [206, 290],
  ammunition: [-560, 190],
  refine: [-560, -250],
  lab: [560, 190],
  crystal: [560, -250],
};

const pieces = new MapPieces();
pieces.fill('woods', [x0 - 480, x1 + 480, y0 - 800, y1 + 800]);
pieces.fill('meadow', BOUNDS);

// Trodden earth around the fire, along the lanes, and out to both gates.
const paths: [x: number, y: number, scale: number][] = [];
const addLane = (from: [number, number], to: [number, number], scale = 0.62): void => {
  const n = Math.max(1, Math.round(Math.hypot(to[0] - from[0], (to[1] - from[1]) * 1.5) / (250 * scale)));
  for (let i = 0; i <= n; i++) {
    const [t, off] = [i / n, (i % 2 ? 14 : -14) * scale];
    paths.push([from[0] + (to[0] - from[0]) * t + off, from[1] + (to[1] - from[1]) * t - off, scale]);
  }
};
addLane([0, 1000], [0, -860]);
addLane([-700, -120], [1000, -80]);
addLane([-400, 300], [400, 280], 0.46);
addLane([-380, 300], [-400, -120], 0.46);
addLane([400, 280], [420, -90], 0.46);
addLane([-390, -120], [-370, -560], 0.46);
addLane([-370, -560], [0, -600], 0.46);
addLane([420, -90], [372, -540], 0.46);
addLane([372, -540], [0, -600], 0.46);
paths.push([0, -130, 1.35]);
paths.forEach(([x, y, scale], i) => pieces.decal('trail', Math.round(x), Math.round(y), { flip: i % 2 === 1, scale }));
// Grass on both sides of the lanes.
const weeds = seededRandom(11);
for (const [x, y, scale] of paths) {
  const far = weeds.between(0.34, 0.5) * 420 * scale;
  for (const side of [-1, 1]) {
    const [tx, ty] = [x + side * far, y + weeds.between(-60, 60) * scale];
    const isOnPath = paths.some(([px, py, s]) => Math.hypot((tx - px) / 420, (ty - py) / 260) < 0.36 * s);
    if (!isOnPath) pieces.decal('tufts', Math.round(tx), Math.round(ty), { flip: side > 0, scale: 0.8 });
  }
}
for (const [x, y] of Object.values(BUILDING_POSITIONS)) pieces.decal('lamplight', x, y - 10);
pieces.decal('firelight', 0, -112, { scale: 1.5 });

// The edge of the woods
pieces.fill('thicketH', [x0 - 480, x1 + 480, y1 - 40, y1 + 90]);
pieces.fill('thicketH', [x0 - 480, x1 + 480, y0 - 90, y0 + 40]);
pieces.fill('thicketV', [x0 - 74, x0 + 46, y0 - 20, y1 + 20]);
pieces.fill('thicketV', [x1 - 46, x1 + 74, y0 - 20, y1 + 20]);

// Around the fire
pieces.put('hearth', 0, -132);
pieces.put('flame', 0, -133);
pieces.put('logSeat', -166, -146);
pieces.put('logSeat', 166, -146, true);
pieces.put('stool', -66, -190);
pieces.put('stool', 72, -194);
pieces.put('banjo', -192, -160);
pieces.put('signpost', 140, -610);
pieces.put('plantPot', -84, -418);
pieces.put('plantPot', 84, 266);
pieces.put('drum', 92, -20);

// Daily life between the buildings
pieces.put('tent', -470, -670);
pieces.put('logPile', 392, 300);
pieces.put('waterTank', -500, 480);
pieces.put('crateStack', -640, 420);
pieces.put('pickup', 600, 470, true);
pieces.put('tyres', 480, 470);
pieces.put('drum', -446, 30);
pieces.put('crate', 350, 26);
pieces.put('bench', -150, -660);

// Outside the east gate
pieces.put('fence', 870, 560);

// The two defence lines, with gaps to shoot and walk through.
pieces.row('sandbags', [-420, 740], [-180, 740], 2);
pieces.row('sandbags', [180, 740], [420, 740], 2);
pieces.row('barrier', [856, 160], [856, 40], 2);
pieces.row('barrier', [856, -200], [856, -320], 2);

pieces.row('tree', [-700, 860], [-420, 960], 2);
pieces.row('pine', [-560, 940], [-690, 240], 2);
pieces.put('tree', -700, -500);
pieces.put('blossomTree', 480, -440);
pieces.put('blossomTree', -330, -308);
pieces.put('tree', -318, 136);
pieces.put('pine', 322, 140);
pieces.put('tree', 336, -314);
pieces.put('bush', 300, 122);
pieces.put('bush', -268, 118);
pieces.put('bush', -330, -226);
pieces.put('tree', 380, 930);
pieces.row('pine', [640, 950], [940, 860], 2);
pieces.put('tree', 960, -480);
pieces.row('pine', [700, -820], [960, -760], 2);
pieces.row('tree', [-700, -840], [-260, -850], 2);
pieces.put('boulder', 240, -820);
pieces.put('stump', -260, 950);
pieces.row('bush', [-340, 880], [250, 900], 2);

// Objects that appear in the camp later, by day.
const DECORATION_BY_DAY: [day: number, put: () => void][] = [
  [2, () => pieces.put('flag', 112, 100)],
  [4, () => pieces.put('clothesline', -500, -520)],
  [6, () => [-46, 258, -432].forEach((y) => pieces.put('fairyLights', 0, y))],
  [8, () => pieces.put('watchtower', -600, 640)],
  [10, () => pieces.row('vegetables', [620, -560], [840, -560], 2)],
  [14, () => pieces.put('tent', -650, -720)],
  [18, () => pieces.put('watchtower', 600, 680)],
  [20, () => [-132, 132].forEach((x) => pieces.put('lanternPost', x, -108, x > 0))],
  [24, () => pieces.put('doghouse', 250, -608)],
  [28, () => pieces.row('vegetables', [830, 330], [830, 470], 2)],
  [32, () => [-90, 90].forEach((x) => pieces.put('lanternPost', x, 190, x > 0))],
  [36, () => [420, 340, 500].forEach((x, i) => pieces.put(i ? 'stool' : 'table', x, i ? -660 : -640))],
  [40, () => pieces.put('parasol', 620, -690)],
  [45, () => pieces.put('pot', 420, -560)],
  [50, () => pieces.put('statue', 0, 352)],
];
for (const [day, put] of DECORATION_BY_DAY) {
  pieces.firstDay = day;
  put();
}
pieces.firstDay = 1;

const flowers = seededRandom(5);
for (let i = 0; i < 34; i++) {
  pieces.decal(
    (['blossoms', 'tufts', 'blossoms', 'leaves'] as const)[i % 4],
    Math.round(flowers.between(x0 + 90, x1 - 90)),
    Math.round(flowers.between(y0 + 80, y1 - 80)),
    { flip: i % 2 === 0 },
  );
}

const buildings = (Object.keys(BUILDING_POSITIONS) as CampBuildingName[])
  .map((name) => {
    const { type, w } = CAMP_BUILDINGS[name];
    const [x, y] = BUILDING_POSITIONS[name];
    return { id: type as number, type: type as number, x, y, arrPoint: footprintOutline([w - 24, 46]) };
  })
  .sort((a, b) => a.id - b.id);

const spotsInRow = (n: number, at: (i: number) => [number, number]): Spot[] =>
  Array.from({ length: n }, (_, i) => ({ x: at(i)[0], y: at(i)[1] }));

export const layout: CampLayout = {
  boundary: BOUNDS,
  allFloor: numbered(pieces.floors),
  allDec: numbered(pieces.decs),
  allBuild: numbered(buildings),
  // Three areas in the north, and two in the east.
  allResponse: keyed([
    spawnArea('r1', -180, 1000, 260),
    spawnArea('r2', 150, 1000, 240),
    spawnArea('r3', 480, 1000, 240),
    spawnArea('r4', 985, 500, 220, true),
    spawnArea('r5', 985, 250, 220, true),
  ]),
  lines: {
    playerPos: { x: 0, y: 660 },
    northLines: spotsInRow(8, (i) => [-420 + i * 120, i % 2 ? 690 : 650]),
    eastLines: spotsInRow(8, (i) => [i % 2 ? 748 : 718, -330 + i * 80]),
  },
};

export interface Waypoint {
  id: number;
  /** 1: people appear here, 2: they pass through, 3: they leave. */
  type: number;
  /** Waypoints that can follow this one. */
  list: number[];
  pos: [number, number];
}

/** The point `away` pixels in front of a building. */
const inFrontOf = (name: CampBuildingName, away: number): [x: number, y: number] => [
  BUILDING_POSITIONS[name][0],
  BUILDING_POSITIONS[name][1] - away,
];

/**
 * Waypoints of the people who walk through the camp. They appear at points marked `in` and leave at points marked
 * `out`. Most paths pass the fire, so that someone is always visible.
 */
const WAYPOINTS = {
  exchange: [...inFrontOf('exchange', 46), 'in'],
  material: [...inFrontOf('material', 54), 'in'],
  medical: [...inFrontOf('medical', 36), 'out'],
  food: [...inFrontOf('food', 36), 'out'],
  tents: [-474, -712, 'out'],
  weapons: inFrontOf('weapons', 50),
  recruitment: inFrontOf('recruitment', 58),
  marketWest: [-34, 240],
  marketEast: [36, 232],
  laneWest: [-34, 90],
  laneEast: [34, 90],
  fireNorth: [0, -44],
  fireWest: [-272, -176],
  fireEast: [272, -176],
  fireSouth: [0, -272],
  roadWest: [-34, -400],
  roadEast: [36, -400],
  south: [0, -600],
  west: [-400, -120],
  southWest: [-400, -330],
  clothes: [-370, -560],
  meadow: [-346, -702],
} as const satisfies Record<string, readonly [x: number, y: number, end?: 'in' | 'out']>;
type PointName = keyof typeof WAYPOINTS;

const WAYPOINT_LINKS: Partial<Record<PointName, readonly PointName[]>> = {
  marketWest: ['exchange', 'marketEast', 'laneWest'],
  marketEast: ['material', 'laneEast'],
  fireNorth: ['laneWest', 'laneEast', 'weapons', 'recruitment'],
  fireWest: ['weapons', 'fireSouth', 'west'],
  fireEast: ['recruitment', 'fireSouth'],
  fireSouth: ['roadWest', 'roadEast'],
  south: ['roadWest', 'roadEast', 'medical', 'food'],
  southWest: ['west', 'clothes'],
  clothes: ['medical', 'meadow'],
  meadow: ['tents'],
};

const names = Object.keys(WAYPOINTS) as PointName[];
const idOf = (name: PointName): number => names.indexOf(name) + 1;
const KINDS = { in: 1, out: 3 } as const;
const waypoints: Waypoint[] = names.map((name) => {
  const [x, y, end] = WAYPOINTS[name] as readonly [number, number, ('in' | 'out')?];
  const next = names.filter((other) => WAYPOINT_LINKS[name]?.includes(other) || WAYPOINT_LINKS[other]?.includes(name));
  return { id: idOf(name), type: end ? KINDS[end] : 2, list: next.map(idOf), pos: [x, y] };
});

const houses = buildings.map((b) => outlineAt(b, b)).filter((outline) => outline !== null);
const walkableArea = new WalkableArea(BOUNDS, [...obstaclesOf(pieces.decs), ...houses], layout.lines.playerPos);

/** The smallest distance between an obstacle and the straight line from a to b. */
export function clearance(a: [number, number], b: [number, number]): number {
  let min = Infinity;
  for (let t = 0; t <= 1; t += 0.02)
    min = Math.min(min, walkableArea.obstacleDistance({ x: a[0] + (b[0] - a[0]) * t, y: a[1] + (b[1] - a[1]) * t }));
  return min;
}

/** Describes a link for error messages, with the names of its waypoints. */
const linkText = (from: number, to: number): string => `the way from ${names[from - 1]} to ${names[to - 1]}`;

export const waypointTable = table<Waypoint>(
  'gameCfg_campInfo',
  Object.fromEntries(waypoints.map((w) => [w.id, w])),
  (w, check) => {
    check.assert(w.list.length > 0, 'has no next waypoint');
    for (const id of w.list) {
      check.row('gameCfg_campInfo', id);
      const space = clearance(w.pos, waypoints[id - 1].pos);
      check.assert(space >= 22, `${linkText(w.id, id)} is only ${Math.round(space)} px away from an obstacle`);
    }
  },
);

export const camp = { layout, waypoints };

/**
 * Finds posts and spawn areas that are inside an obstacle or can't be reached, and paths between waypoints that pass
 * too close to an obstacle.
 */
export function campFaults(): string[] {
  const { lines, allResponse, boundary } = layout;
  const faults: string[] = [];
  for (const [name, spots] of Object.entries({
    hero: [lines.playerPos],
    north: lines.northLines,
    east: lines.eastLines,
    'spawn area': Object.values(allResponse),
  })) {
    for (const [i, s] of spots.entries())
      if (walkableArea.obstacleDistance(s) < 22 || !walkableArea.isReachable(s))
        faults.push(`${name} ${i} is in an obstacle or can't be reached`);
  }
  for (const w of waypoints)
    for (const id of w.list)
      if (id > w.id && clearance(w.pos, waypoints[id - 1].pos) < 22)
        faults.push(`${linkText(w.id, id)} is too close to an obstacle`);
  if (boundary[1] - boundary[0] < 720 || boundary[3] - boundary[2] < 1600)
    faults.push('the camp is smaller than a screen');
  return faults;
}
