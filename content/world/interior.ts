/**
 * The language of rooms. A plan is drawn in words, one line for each row from the back wall to the door:
 * a thing's name, `$` and a container's name, `zombie`, `.` for nothing; `-` lets the thing before it take this cell too.
 */
import { CONTAINERS, type ContainerName } from './containers';
import { FLOORS, type FloorName } from './floors';
import { keyed, numbered, Pieces, wallsOf } from './layout';
import type { Keyed, RoomLayout } from './layout';
import { THINGS, type ThingName } from './things';
import { WalkableArea } from './walk';

const CELL = { w: 96, h: 88 };
const WALL = 170;
const WALL_TOP = 26;

export interface Look {
  floor: FloorName;
  wall: FloorName;
  /** What hangs on the back wall, from left to right. */
  onWall?: string;
  /** Marks on the floor: name, column and row of its middle, then the next. */
  floorMarks?: string;
  /** Who and what stands where, in words. */
  plan: string;
}

export interface Room<Name extends string = string> {
  id: number;
  name: Name;
  layout: RoomLayout;
  walk: WalkableArea;
}

/**
 * Builds a room around the origin: x runs from l to r, and y rises from the door side b to the
 * back wall t. Pieces are added first, because the walls for `walk` are derived from them at the
 * end.
 */
export function room<Name extends string>(id: number, name: Name, look: Look): Room<Name> {
  const rows = look.plan
    .trim()
    .split('\n')
    .map((line) => line.trim().split(/\s+/));
  // The longest row sets the width; shorter rows stay empty on the right. Six columns and four
  // rows give 576 by 412.
  const cols = Math.max(...rows.map((r) => r.length));
  const [w, d] = [cols * CELL.w, rows.length * CELL.h + 60];
  const [l, r, b, t] = [-w / 2, w / 2, -d / 2, d / 2];
  const p = new Pieces();

  // Pushed before the other floors and far larger than the room, as the dark surroundings.
  p.floors.push({ id: FLOORS.dark.id, x: 0, y: 0, w: w + 1000, h: d + 1700 });
  p.fill(look.floor, [l, r, b, t]);
  p.fill(look.wall, [l, r, t - 4, t - 4 + WALL]);
  p.fill('capV', [l - WALL_TOP, l, b, t + WALL - 4]);
  p.fill('capV', [r, r + WALL_TOP, b, t + WALL - 4]);
  // The two front pieces leave a gap from -58 to 58, wide enough for the exit of 96.
  p.fill('capH', [l - WALL_TOP, -58, b - WALL_TOP, b]);
  p.fill('capH', [58, r + WALL_TOP, b - WALL_TOP, b]);
  for (const text of look.floorMarks?.split(', ') ?? []) {
    const [mark, col, row] = text.split(' ');
    // Column and row may be fractions: column 1.5 lies 144 to the right of the left wall.
    p.mark(mark as FloorName, Math.round(l + Number(col) * CELL.w), Math.round(t - Number(row) * CELL.h));
  }

  const hung = look.onWall?.split(/\s+/) ?? [];
  hung.forEach((thing, i) => {
    if (thing === '.') return;
    const name = thing as ThingName;
    // Things hang 56 above the wall's base, but tall ones move down so that 6 stay free at the
    // top: a height of 130 gives min(56, 34) = 34.
    const foot = Math.min(56, WALL - 6 - THINGS[name].h);
    p.put(name, Math.round(l + ((i + 0.5) * w) / hung.length), t + foot);
  });

  const zombies: Keyed[] = [];
  rows.forEach((row, j) => {
    row.forEach((word, i) => {
      if (word === '.' || word === '-') return;
      let span = 1;
      while (row[i + span] === '-') span++;
      const size: { w: number } | undefined = word.startsWith('$')
        ? CONTAINERS[word.slice(1) as ContainerName]
        : THINGS[word as ThingName];
      const half = size ? Math.min(size.w / 2, w / 2) : 0;
      // Centres the thing on its cells, then pushes it inwards until it fits between the side
      // walls. With l = -288, a thing 150 wide in the first cell moves from -240 to -213.
      const x = Math.round(Math.max(l + half, Math.min(r - half, l + (i + span / 2) * CELL.w)));
      const y = Math.round(t - 48 - j * CELL.h);
      if (word === 'zombie') zombies.push({ id: `m${zombies.length + 1}`, x, y });
      else if (word.startsWith('$')) p.loot(word.slice(1) as ContainerName, x, y);
      else p.put(word as ThingName, x, y);
    });
  });

  const exit = { x: 0, y: b + 22, wNum: 96, hNum: 40 };
  const boundary: RoomLayout['boundary'] = [l + 16, r - 16, b + 8, t - 8];
  return {
    id,
    name,
    walk: new WalkableArea(boundary, wallsOf(p.decs, p.cols), { x: 0, y: exit.y + 20 }),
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
 * Needs the finished `walk`. Containers are tested at a point 24 in front of them, where somebody
 * searching would stand, since their own outline may block the spot itself.
 */
export function roomFaults({ name, layout, walk }: Room): string[] {
  const faults: string[] = [];
  if (walk.wallDistance({ x: 0, y: layout.exit.y + 20 }) < 40) faults.push('somebody stands in the door');
  for (const m of Object.values(layout.allMonCre))
    if (walk.wallDistance(m) < 24 || !walk.isReachable(m)) faults.push(`${m.id} stands in a wall or can't get out`);
  for (const c of Object.values(layout.allCol))
    if (!walk.isReachable({ x: c.x, y: c.y - 24 }, 40))
      faults.push(`container ${c.type} at ${c.x}, ${c.y} can't be searched`);
  if (!Object.keys(layout.allCol).length) faults.push('nothing to search');
  return faults.map((f) => `${name}: ${f}`);
}
