/**
 * Builds rooms from text plans. Each line is a row of cells, from the back wall to the door. A cell contains an
 * object's name, `$` and a container's name, `zombie` for a spawn point, or `.` for an empty cell. `-` extends the
 * previous object into this cell.
 */
import { CONTAINERS, type ContainerName } from './containers';
import { SURFACES, type SurfaceName } from './surfaces';
import { keyed, numbered, MapPieces, obstaclesOf } from './layout';
import type { SpotWithId, RoomLayout } from './layout';
import { THINGS, type ThingName } from './things';
import { WalkableArea } from './walk';

const CELL = { w: 96, h: 88 };
const WALL_HEIGHT = 170;
const WALL_THICKNESS = 26;

export interface RoomPlan {
  floor: SurfaceName;
  wall: SurfaceName;
  /** Objects on the back wall, from left to right. */
  wallThings?: string;
  /** Decals on the floor, in the format "name column row, …". */
  floorMarks?: string;
  /** The plan of the room. For its format, see the top of this file. */
  plan: string;
}

export interface Room<Name extends string = string> {
  id: number;
  name: Name;
  layout: RoomLayout;
  walkableArea: WalkableArea;
}

/**
 * The origin is the middle of the room, and y grows towards the back wall. The longest row sets
 * the width, and shorter rows leave cells on the right empty. Four rows of up to 5 cells give w =
 * 480 and d = 412, so x runs from -240 to 240 and y from -206 to 206.
 */
export function buildRoom<Name extends string>(id: number, name: Name, look: RoomPlan): Room<Name> {
  const rows = look.plan
    .trim()
    .split('\n')
    .map((line) => line.trim().split(/\s+/));
  const columns = Math.max(...rows.map((r) => r.length));
  const [w, d] = [columns * CELL.w, rows.length * CELL.h + 60];
  const [l, r, b, t] = [-w / 2, w / 2, -d / 2, d / 2];
  const p = new MapPieces();

  p.floors.push({ id: SURFACES.dark.id, x: 0, y: 0, w: w + 1000, h: d + 1700 });
  p.fill(look.floor, [l, r, b, t]);
  p.fill(look.wall, [l, r, t - 4, t - 4 + WALL_HEIGHT]);
  p.fill('wallTopV', [l - WALL_THICKNESS, l, b, t + WALL_HEIGHT - 4]);
  p.fill('wallTopV', [r, r + WALL_THICKNESS, b, t + WALL_HEIGHT - 4]);
  p.fill('wallTopH', [l - WALL_THICKNESS, -58, b - WALL_THICKNESS, b]);
  p.fill('wallTopH', [58, r + WALL_THICKNESS, b - WALL_THICKNESS, b]);
  for (const text of look.floorMarks?.split(', ') ?? []) {
    const [mark, column, row] = text.split(' ');
    p.decal(mark as SurfaceName, Math.round(l + Number(column) * CELL.w), Math.round(t - Number(row) * CELL.h));
  }

  // A `.` puts nothing on the wall but still takes up a slot. Three words on a wall 480 wide are
  // centred at -160, 0 and 160.
  const hung = look.wallThings?.split(/\s+/) ?? [];
  hung.forEach((thing, i) => {
    if (thing === '.') return;
    const name = thing as ThingName;
    // Taller objects hang lower to stay under the top of the wall: a height of 100 gives 56, a
    // height of 130 gives 34.
    const heightOnWall = Math.min(56, WALL_HEIGHT - 6 - THINGS[name].h);
    p.put(name, Math.round(l + ((i + 0.5) * w) / hung.length), t + heightOnWall);
  });

  const zombies: SpotWithId[] = [];
  rows.forEach((row, j) => {
    row.forEach((word, i) => {
      if (word === '.' || word === '-') return;
      let span = 1;
      // Past the end of the row the cell is undefined, which ends the loop. An object in column 1
      // followed by two `-` has a span of 3, so its centre is 2.5 cells from the left wall.
      while (row[i + span] === '-') span++;
      const size: { w: number } | undefined = word.startsWith('$')
        ? CONTAINERS[word.slice(1) as ContainerName]
        : THINGS[word as ThingName];
      // Half the width keeps the object between the side walls: 200 wide in column 0 of a room of
      // 480, it moves from -192 to -140. The limit of w / 2 centres an object that is wider than
      // the room.
      const half = size ? Math.min(size.w / 2, w / 2) : 0;
      const x = Math.round(Math.max(l + half, Math.min(r - half, l + (i + span / 2) * CELL.w)));
      const y = Math.round(t - 48 - j * CELL.h);
      if (word === 'zombie') zombies.push({ id: `m${zombies.length + 1}`, x, y });
      else if (word.startsWith('$')) p.loot(word.slice(1) as ContainerName, x, y);
      else p.put(word as ThingName, x, y);
    });
  });

  // The point 20 above this one is where the walkable area starts, and `roomFaults` tests the same
  // point, so the offset has to match in both places.
  const exit = { x: 0, y: b + 22, wNum: 96, hNum: 40 };
  const boundary: RoomLayout['boundary'] = [l + 16, r - 16, b + 8, t - 8];
  return {
    id,
    name,
    walkableArea: new WalkableArea(boundary, obstaclesOf(p.decs, p.cols), { x: 0, y: exit.y + 20 }),
    layout: {
      boundary,
      allFloor: numbered(p.floors),
      allDec: numbered(p.decs),
      allCol: numbered(p.cols),
      allMonCre: keyed(zombies),
      exit,
    },
  };
}

/**
 * Runs all checks instead of stopping at the first fault. An empty array means that the room
 * passed.
 */
export function roomFaults({ name, layout, walkableArea }: Room): string[] {
  const faults: string[] = [];
  if (walkableArea.obstacleDistance({ x: 0, y: layout.exit.y + 20 }) < 40) faults.push('the door is blocked');
  for (const m of Object.values(layout.allMonCre))
    if (walkableArea.obstacleDistance(m) < 24 || !walkableArea.isReachable(m))
      faults.push(`${m.id} stands in an obstacle or can't get out`);
  // The container counts as an obstacle itself, so the test uses a point 24 px from it on the door
  // side.
  for (const c of Object.values(layout.allCol))
    if (!walkableArea.isReachable({ x: c.x, y: c.y - 24 }, 40))
      faults.push(`container ${c.type} at ${c.x}, ${c.y} can't be searched`);
  if (!Object.keys(layout.allCol).length) faults.push('has no containers');
  return faults.map((f) => `${name}: ${f}`);
}
