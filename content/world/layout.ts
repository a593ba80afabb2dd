/** Types of the map data, and helpers that create it. */
import { BUILDINGS, OCCLUSION_HEIGHT, type Building } from './buildings';
import { CONTAINERS, footprintOutline, type Container, type ContainerName } from './containers';
import { SURFACES, type SurfaceName } from './surfaces';
import {
  ANIMATED,
  FOOTPRINT_MARGIN,
  HOOKS,
  LIGHTS,
  MOVING_PARTS,
  SMOKING,
  THINGS,
  NEVER_MIRRORED,
  type ThingAnimation,
  type Thing,
  type ThingName,
} from './things';
import { outlineAt, type Polygon } from './walk';

export interface Spot {
  x: number;
  y: number;
}
/** [minX, maxX, minY, maxY] */
export type Bounds = [number, number, number, number];

export interface Outline {
  /**
   * Corners of the area that blocks units, relative to the object's position. Without corners, units can walk through
   * the object.
   */
  arrPoint?: Spot[];
  offsetX?: number;
  offsetY?: number;
  anchorX?: number;
  anchorY?: number;
}
/** Properties shared by all decorations of a type. */
export interface DecKind extends Outline {
  animation?: ThingAnimation;
  /** The point from which the object hangs, relative to the middle of its lower edge. */
  hook?: readonly [x: number, y: number];
  /** Position, size and colour of the object's smoke. */
  smoke?: readonly [x: number, y: number, size: number, color: number];
  /** The light that the object emits in the dark: position relative to the middle of its lower edge, and radius. */
  light?: readonly [x: number, y: number, radius: number];
}
export interface FloorPiece extends Spot {
  id: number;
  w: number;
  h: number;
  /** Horizontal scale. -1 mirrors the piece. */
  sX?: number;
  sY?: number;
}
export interface DecPiece extends Spot, Outline {
  type: number;
  w: number;
  h: number;
  /** Horizontal scale. -1 mirrors the object. */
  sX?: number;
  sY?: number;
  /** The first day on which the object appears. Only used in the camp. */
  day?: number;
}
export interface ColPiece extends Spot {
  type: number;
  scaleX?: number;
  scaleY?: number;
}
export interface Door extends Spot {
  /** Width and height of the area that the player's hero must touch to go through the door. */
  wNum: number;
  hNum: number;
}
export interface SpotWithId extends Spot {
  id: string;
}
export interface SpawnArea extends SpotWithId {
  arrPoint: Spot[];
}

export interface BuildingTemplate extends Outline {
  /** Number of the picture (`pictureId` of the building). */
  imgType?: number;
  /** 1 if the outline blocks units and shots. */
  type: number;
  exit?: Door;
  allDec: Record<string, DecPiece>;
  allFloor: Record<string, FloorPiece>;
}
export interface RoomLayout {
  boundary: Bounds;
  allFloor: Record<string, FloorPiece>;
  allDec: Record<string, DecPiece>;
  allCol: Record<string, ColPiece>;
  /** Spawn points for single zombies. */
  allMonCre: Record<string, SpotWithId>;
  exit: Door;
}
export interface MapLayout extends RoomLayout {
  id: number;
  /** Slots for buildings. */
  allBuild: Record<string, SpotWithId>;
  /** Areas in which waves appear. */
  allResponse: Record<string, SpawnArea>;
  start: Spot;
  /** Fixed positions of the fighters on the bridge and in duels. Empty on all other maps. */
  brokenBridge: Spot[];
  /** Puddles that appear when it rains. */
  puddles: (Spot & { size: number })[];
}
export interface CampLayout {
  boundary: Bounds;
  allFloor: Record<string, FloorPiece>;
  allDec: Record<string, DecPiece>;
  allBuild: Record<string, Spot & Outline & { id: number; type: number }>;
  allResponse: Record<string, SpawnArea>;
  /** Position of the hero at nightfall, and the posts of the two defence lines. */
  lines: { playerPos: Spot; northLines: Spot[]; eastLines: Spot[] };
}

/** Entries keyed by their position in the list, "1", "2", … */
export const numbered = <T>(list: readonly T[]): Record<string, T> =>
  Object.fromEntries(list.map((entry, i) => [`${i + 1}`, entry]));
/** Entries keyed by their own ids. */
export const keyed = <T extends { id: string }>(list: readonly T[]): Record<string, T> =>
  Object.fromEntries(list.map((entry) => [entry.id, entry]));

/** Floor tiles overlap slightly, so that no gap shows between them. */
const FLOOR_OVERLAP = 2;

export class MapPieces {
  readonly floors: FloorPiece[] = [];
  readonly decs: DecPiece[] = [];
  readonly cols: ColPiece[] = [];
  /** Objects that are added after setting this appear from this day on. Only used in the camp. */
  firstDay = 1;

  /** Covers a rectangle with floor tiles, scaled as little as possible. */
  fill(name: SurfaceName, [x0, x1, y0, y1]: Bounds): void {
    const tile = SURFACES[name];
    const columns = Math.max(1, Math.round((x1 - x0) / tile.w));
    const rows = Math.max(1, Math.round((y1 - y0) / tile.h));
    const [w, h] = [(x1 - x0) / columns, (y1 - y0) / rows];
    for (let j = 0; j < rows; j++) {
      for (let i = 0; i < columns; i++) {
        this.floors.push({
          id: tile.id,
          x: Math.round(x0 + (i + 0.5) * w),
          y: Math.round(y1 - (j + 0.5) * h),
          w: Math.ceil(w) + (columns > 1 ? FLOOR_OVERLAP : 0),
          h: Math.ceil(h) + (rows > 1 ? FLOOR_OVERLAP : 0),
        });
      }
    }
  }

  /** Adds a picture on the ground, centred on (x, y). */
  decal(name: SurfaceName, x: number, y: number, { flip = false, scale = 1 } = {}): void {
    const { id, w, h } = SURFACES[name];
    this.floors.push({ id, x, y, w: Math.round(w * scale), h: Math.round(h * scale), ...(flip && { sX: -1 }) });
  }

  put(name: ThingName, x: number, y: number, flip = false): void {
    if (flip && NEVER_MIRRORED.includes(name)) throw new Error(`the writing on "${name}" can't be mirrored`);
    const { type, w, h } = THINGS[name];
    this.decs.push({ type, x, y, w, h, ...(flip && { sX: -1 }), ...(this.firstDay > 1 && { day: this.firstDay }) });
    const part = MOVING_PARTS[name];
    if (part) this.put(part, x, y - 1, flip && !NEVER_MIRRORED.includes(part));
  }

  /** Adds a row of `n` identical objects that starts at `from` and ends at `to`. */
  row(name: ThingName, from: [number, number], to: [number, number], n: number, flip = false): void {
    for (let i = 0; i < n; i++) {
      const t = n > 1 ? i / (n - 1) : 0;
      this.put(name, Math.round(from[0] + (to[0] - from[0]) * t), Math.round(from[1] + (to[1] - from[1]) * t), flip);
    }
  }

  loot(name: ContainerName, x: number, y: number): void {
    this.cols.push({ type: CONTAINERS[name].type, x, y });
  }
}

const outlineOf = (t: { footprint?: readonly [number, number]; footprintX?: number }): Outline =>
  t.footprint ? { arrPoint: footprintOutline(t.footprint, t.footprintX), anchorX: 0.5, anchorY: 0 } : {};

/**
 * The area of a door, relative to the building. It extends far enough that a returning party doesn't touch the wall.
 */
const DOOR = { y: -34, wNum: 84, hNum: 44 };

const buildingTemplate = ({ pictureId, w, h, door }: Building): BuildingTemplate => ({
  imgType: pictureId,
  type: 1,
  ...(door !== undefined && { exit: { x: door, ...DOOR } }),
  allDec: {},
  allFloor: {},
  ...outlineOf({ footprint: [w - 28, h - OCCLUSION_HEIGHT - FOOTPRINT_MARGIN] }),
});

export const buildingTemplates = Object.fromEntries(
  (Object.values(BUILDINGS) as readonly Building[]).map((b) => [b.pictureId, buildingTemplate(b)]),
);
export const decKinds: Record<number, DecKind> = Object.fromEntries(
  (Object.entries(THINGS) as [ThingName, Thing][])
    .filter(([name, thing]) => thing.footprint || ANIMATED[name] || LIGHTS[name] || SMOKING[name])
    .map(([name, thing]) => [
      thing.type,
      {
        ...outlineOf(thing),
        ...(ANIMATED[name] && { animation: ANIMATED[name] }),
        ...(HOOKS[name] && { hook: HOOKS[name] }),
        ...(SMOKING[name] && { smoke: SMOKING[name] }),
        ...(LIGHTS[name] && { light: LIGHTS[name] }),
      },
    ]),
);
export const colOutlines = Object.fromEntries(
  (Object.values(CONTAINERS) as readonly Container[]).map((c) => [c.type, outlineOf(c)]),
);

/** The outlines of all solid objects and containers. */
export const obstaclesOf = (decs: readonly DecPiece[], cols: readonly ColPiece[] = []): Polygon[] =>
  [
    ...decs.map((dec) => outlineAt(decKinds[dec.type], dec, dec.sX)),
    ...cols.map((col) => outlineAt(colOutlines[col.type], col)),
  ].filter((outline) => outline !== null);

/** An area in which waves of zombies appear. It is `long` pixels long and centred on (x, y). */
export function spawnArea(id: string, x: number, y: number, long: number, upright = false): SpawnArea {
  const [w, h] = upright ? [20, long / 2] : [long / 2, 20];
  const arrPoint = [
    [-w, -h],
    [w, -h],
    [w, h],
    [-w, h],
  ].map(([px, py]) => ({ x: px, y: py }));
  return { id, x, y, arrPoint };
}
