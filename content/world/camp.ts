/** The camp: ten buildings around a fire, lanes for those who wander, and open ground where the night comes from. */
import { table } from '../table';
import { CAMP_BUILDINGS, type CampBuildingName } from './camp-buildings';
import { footOf } from './containers';
import { keyed, numbered, Pieces, strip, wallsOf } from './layout';
import type { Bounds, CampLayout, Spot } from './layout';
import { seededRandom } from './random';
import { placed, WalkableArea } from './walk';

const BOUNDS: Bounds = [-760, 1020, -900, 1040];
const [x0, x1, y0, y1] = BOUNDS;

/**
 * Where each building stands; the three that are open from the first day lie around the fire. The two middle columns
 * show between the bars of a small phone, with their signs.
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

const p = new Pieces();
p.fill('woods', [x0 - 480, x1 + 480, y0 - 800, y1 + 800]);
p.fill('meadow', BOUNDS);

// trodden earth: around the fire, along the lanes, out to both gates
const paths: [x: number, y: number, scale: number][] = [];
const lane = (from: [number, number], to: [number, number], scale = 0.62): void => {
  const n = Math.max(1, Math.round(Math.hypot(to[0] - from[0], (to[1] - from[1]) * 1.5) / (250 * scale)));
  for (let i = 0; i <= n; i++) {
    const [t, off] = [i / n, (i % 2 ? 14 : -14) * scale];
    paths.push([from[0] + (to[0] - from[0]) * t + off, from[1] + (to[1] - from[1]) * t - off, scale]);
  }
};
lane([0, 1000], [0, -860]);
lane([-700, -120], [1000, -80]);
lane([-400, 300], [400, 280], 0.46);
lane([-380, 300], [-400, -120], 0.46);
lane([400, 280], [420, -90], 0.46);
lane([-390, -120], [-370, -560], 0.46);
lane([-370, -560], [0, -600], 0.46);
lane([420, -90], [372, -540], 0.46);
lane([372, -540], [0, -600], 0.46);
paths.push([0, -130, 1.35]);
paths.forEach(([x, y, scale], i) => p.mark('trail', Math.round(x), Math.round(y), { flip: i % 2 === 1, scale }));
// grass grows where nobody walks: on both sides of the lanes
const weeds = seededRandom(11);
for (const [x, y, scale] of paths) {
  const far = weeds.between(0.34, 0.5) * 420 * scale;
  for (const side of [-1, 1]) {
    const [tx, ty] = [x + side * far, y + weeds.between(-60, 60) * scale];
    const isOnPath = paths.some(([px, py, s]) => Math.hypot((tx - px) / 420, (ty - py) / 260) < 0.36 * s);
    if (!isOnPath) p.mark('tufts', Math.round(tx), Math.round(ty), { flip: side > 0, scale: 0.8 });
  }
}
for (const [x, y] of Object.values(BUILDING_POSITIONS)) p.mark('lamplight', x, y - 10);
p.mark('firelight', 0, -112, { scale: 1.5 });

// the edge of the woods
p.fill('thicketH', [x0 - 480, x1 + 480, y1 - 40, y1 + 90]);
p.fill('thicketH', [x0 - 480, x1 + 480, y0 - 90, y0 + 40]);
p.fill('thicketV', [x0 - 74, x0 + 46, y0 - 20, y1 + 20]);
p.fill('thicketV', [x1 - 46, x1 + 74, y0 - 20, y1 + 20]);

// around the fire
p.put('hearth', 0, -132);
p.put('flame', 0, -133);
p.put('logSeat', -166, -146);
p.put('logSeat', 166, -146, true);
p.put('stool', -66, -190);
p.put('stool', 72, -194);
p.put('banjo', -192, -160);
p.put('signpost', 140, -610);
p.put('plantPot', -84, -418);
p.put('plantPot', 84, 266);
p.put('drum', 92, -20);

// daily life between the buildings
p.put('tent', -470, -670);
p.put('logPile', 392, 300);
p.put('waterTank', -500, 480);
p.put('crateStack', -640, 420);
p.put('pickup', 600, 470, true);
p.put('tyres', 480, 470);
p.put('drum', -446, 30);
p.put('crate', 350, 26);
p.put('bench', -150, -660);

// outside the east gate
p.put('fence', 870, 560);

// the lines that are held at night, with gaps to shoot and to run through
p.row('sandbags', [-420, 740], [-180, 740], 2);
p.row('sandbags', [180, 740], [420, 740], 2);
p.row('barrier', [856, 160], [856, 40], 2);
p.row('barrier', [856, -200], [856, -320], 2);

p.row('tree', [-700, 860], [-420, 960], 2);
p.row('pine', [-560, 940], [-690, 240], 2);
p.put('tree', -700, -500);
p.put('blossomTree', 480, -440);
p.put('blossomTree', -330, -308);
p.put('tree', -318, 136);
p.put('pine', 322, 140);
p.put('tree', 336, -314);
p.put('bush', 300, 122);
p.put('bush', -268, 118);
p.put('bush', -330, -226);
p.put('tree', 380, 930);
p.row('pine', [640, 950], [940, 860], 2);
p.put('tree', 960, -480);
p.row('pine', [700, -820], [960, -760], 2);
p.row('tree', [-700, -840], [-260, -850], 2);
p.put('boulder', 240, -820);
p.put('stump', -260, 950);
p.row('bush', [-340, 880], [250, 900], 2);

// Those who come to stay make it a home: each line is there from its day on.
const DECORATION_BY_DAY: [day: number, put: () => void][] = [
  [2, () => p.put('flag', 112, 40)],
  [4, () => p.put('clothesline', -500, -520)],
  [6, () => [-46, 258, -432].forEach((y) => p.put('bunting', 0, y))],
  [8, () => p.put('watchtower', -600, 640)],
  [10, () => p.row('vegetables', [620, -560], [840, -560], 2)],
  [14, () => p.put('tent', -650, -720)],
  [18, () => p.put('watchtower', 600, 680)],
  [20, () => [-132, 132].forEach((x) => p.put('lanternPost', x, -108, x > 0))],
  [24, () => p.put('doghouse', 250, -608)],
  [28, () => p.row('vegetables', [830, 330], [830, 470], 2)],
  [32, () => [-90, 90].forEach((x) => p.put('lanternPost', x, 190, x > 0))],
  [36, () => [420, 340, 500].forEach((x, i) => p.put(i ? 'stool' : 'table', x, i ? -660 : -640))],
  [40, () => p.put('parasol', 620, -690)],
  [45, () => p.put('pot', 420, -560)],
  [50, () => p.put('statue', 0, 352)],
];
for (const [day, put] of DECORATION_BY_DAY) {
  p.since = day;
  put();
}
p.since = 1;

const flowers = seededRandom(5);
for (let i = 0; i < 34; i++) {
  p.mark(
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
    return { id: type as number, type: type as number, x, y, arrPoint: footOf([w - 24, 46]) };
  })
  .sort((a, b) => a.id - b.id);

const line = (n: number, at: (i: number) => [number, number]): Spot[] =>
  Array.from({ length: n }, (_, i) => ({ x: at(i)[0], y: at(i)[1] }));

export const layout: CampLayout = {
  boundary: BOUNDS,
  allFloor: numbered(p.floors),
  allDec: numbered(p.decs),
  allBuild: numbered(buildings),
  // three from the north, two from the east
  allResponse: keyed([
    strip('r1', -180, 1000, 260),
    strip('r2', 150, 1000, 240),
    strip('r3', 480, 1000, 240),
    strip('r4', 985, 500, 220, true),
    strip('r5', 985, 250, 220, true),
  ]),
  lines: {
    playerPos: { x: 0, y: 660 },
    northLines: line(8, (i) => [-420 + i * 120, i % 2 ? 690 : 650]),
    eastLines: line(8, (i) => [i % 2 ? 748 : 718, -330 + i * 80]),
  },
};

export interface Waypoint {
  id: number;
  type: number;
  list: number[];
  pos: [number, number];
}

/** So far before a building. */
const door = (name: CampBuildingName, away: number): [x: number, y: number] => [
  BUILDING_POSITIONS[name][0],
  BUILDING_POSITIONS[name][1] - away,
];

/**
 * Where people come from, where they leave, and what lies between. They step out of the northern houses and end far in
 * the south: so most of a stroll leads past the fire, and somebody is in sight even while the player has one hero.
 */
const POINTS = {
  exchange: [...door('exchange', 46), 'in'],
  material: [...door('material', 54), 'in'],
  medical: [...door('medical', 36), 'out'],
  food: [...door('food', 36), 'out'],
  tents: [-474, -712, 'out'],
  weapons: door('weapons', 50),
  recruitment: door('recruitment', 58),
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
type PointName = keyof typeof POINTS;

const LINKS: Partial<Record<PointName, readonly PointName[]>> = {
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

const names = Object.keys(POINTS) as PointName[];
const idOf = (name: PointName): number => names.indexOf(name) + 1;
const KINDS = { in: 1, out: 3 } as const;
const waypoints: Waypoint[] = names.map((name) => {
  const [x, y, end] = POINTS[name] as readonly [number, number, ('in' | 'out')?];
  const next = names.filter((other) => LINKS[name]?.includes(other) || LINKS[other]?.includes(name));
  return { id: idOf(name), type: end ? KINDS[end] : 2, list: next.map(idOf), pos: [x, y] };
});

const houses = buildings.map((b) => placed(b, b)).filter((wall) => wall !== null);
const ground = new WalkableArea(BOUNDS, [...wallsOf(p.decs), ...houses], layout.lines.playerPos);

/** How close two points' straight way comes to a wall. */
export function clearance(a: [number, number], b: [number, number]): number {
  let min = Infinity;
  for (let t = 0; t <= 1; t += 0.02)
    min = Math.min(min, ground.wallDistance({ x: a[0] + (b[0] - a[0]) * t, y: a[1] + (b[1] - a[1]) * t }));
  return min;
}

/** As this file calls it. */
const wayName = (from: number, to: number): string => `the way from ${names[from - 1]} to ${names[to - 1]}`;

export const campInfo = table<Waypoint>(
  'gameCfg_campInfo',
  Object.fromEntries(waypoints.map((w) => [w.id, w])),
  (w, check) => {
    check.assert(w.list.length > 0, 'leads nowhere');
    for (const id of w.list) {
      check.row('gameCfg_campInfo', id);
      const space = clearance(w.pos, waypoints[id - 1].pos);
      check.assert(space >= 22, `${wayName(w.id, id)} passes a wall at ${Math.round(space)} px`);
    }
  },
);

export const camp = { layout, waypoints, ground };

/** Posts and strips of the night that lie in a wall or cannot be reached. */
export function campFaults(): string[] {
  const { lines, allResponse, boundary } = layout;
  const faults: string[] = [];
  for (const [name, spots] of Object.entries({
    hero: [lines.playerPos],
    north: lines.northLines,
    east: lines.eastLines,
    strip: Object.values(allResponse),
  })) {
    for (const [i, s] of spots.entries())
      if (ground.wallDistance(s) < 22 || !ground.isReachable(s)) faults.push(`${name} ${i} stands in a wall`);
  }
  for (const w of waypoints)
    for (const id of w.list)
      if (id > w.id && clearance(w.pos, waypoints[id - 1].pos) < 22) faults.push(`${wayName(w.id, id)} passes a wall`);
  if (boundary[1] - boundary[0] < 720 || boundary[3] - boundary[2] < 1600)
    faults.push('the camp is smaller than a screen');
  return faults;
}
