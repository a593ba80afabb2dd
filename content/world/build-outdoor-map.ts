/**
 * Builds outdoor maps from a ground, surroundings, streets, building slots, objects and containers. Spawn points are
 * found automatically. The first is the widest spot far from the start and is used for bosses. The others are ordered
 * from near to far.
 */
import { BUILDINGS, type BuildingName } from './buildings';
import { seededRandom } from './random';
import { keyed, numbered, MapPieces, spawnArea, buildingTemplates, obstaclesOf } from './layout';
import type { Bounds, SpotWithId, MapLayout, Spot, SpawnArea } from './layout';
import { isGround, SURFACES, type SurfaceName } from './surfaces';
import { WalkableArea, outlineAt, type Polygon } from './walk';

/** The surroundings beyond an edge of the map. */
export type Surroundings = 'town' | 'woods' | 'water' | 'wall' | 'fence' | 'hedge';

export interface Street {
  along: 'x' | 'y';
  /** The y of a horizontal street, or the x of a vertical one. */
  at: number;
  width?: number;
  /** Width of the pavements. */
  pavement?: number;
  /** The ends of the street. By default, it continues beyond the map's edges. */
  from?: number;
  to?: number;
  /** Omits the street's markings and crossings. */
  plain?: boolean;
  floor?: SurfaceName;
}

export interface Slot {
  /** Buildings that fit into the slot. Each level uses one of them. */
  kinds: readonly BuildingName[];
}

/** An outdoor map: its layout for the game, and the buildings that fit into its slots. */
export interface OutdoorMap {
  id: number;
  name: string;
  slots: Record<string, Slot>;
  layout: MapLayout;
  /** The area that is walkable whichever buildings fill the slots. */
  walkableArea: WalkableArea;
}

export interface OutdoorMapPlan {
  id: number;
  name: string;
  size: [width: number, height: number];
  ground: SurfaceName;
  /** The surroundings in the north, east, south and west. */
  around: readonly [Surroundings, Surroundings, Surroundings, Surroundings];
  /** Number of spawn points for single zombies. Waves appear in spawn areas instead. */
  standingZombieSpots?: number;
}

/** How far the camera can see beyond the map's edges, in pixels. */
const VIEW_X = 480;
const VIEW_Y = 800;

/** Floors on which puddles form when it rains. */
const PAVED: readonly SurfaceName[] = ['asphalt', 'concrete', 'paving', 'cobble', 'marble', 'planks'];
const pavedIds = new Set<number>(PAVED.map((name) => SURFACES[name].id));
const PUDDLE_DISTANCE = 320;
/** Distance by which the ground extends below treetops. */
const TREETOPS_WIDTH = 40;
/** Distance by which the ground extends to roofs on the left and right. Heroes need this space to stand on the edge. */
const HERO_SPACE = 44;

const hasRoofs = (side: Surroundings): boolean => side === 'town' || side === 'wall';

export class OutdoorMapBuilder extends MapPieces {
  readonly bounds: Bounds;
  private readonly outer: Bounds;
  private readonly slots: (SpotWithId & Slot)[] = [];
  private readonly spawnAreas: SpawnArea[] = [];
  private lineUp: Spot[] = [];
  private startAt: Spot = { x: 0, y: 0 };
  private exitAt: Spot = { x: 0, y: 0 };

  constructor(private readonly plan: OutdoorMapPlan) {
    super();
    const [w, h] = plan.size;
    this.bounds = [-w / 2, w / 2, -h / 2, h / 2];
    this.outer = [-w / 2 - VIEW_X, w / 2 + VIEW_X, -h / 2 - VIEW_Y, h / 2 + VIEW_Y];
    this.fillSurroundings();
    this.fillGround();
    this.fillEdges();
  }

  private fillSurroundings(): void {
    const [x0, x1, y0, y1] = this.bounds;
    const [X0, X1, Y0, Y1] = this.outer;
    const [n, e, s, w] = this.plan.around;
    const far = (side: Surroundings): SurfaceName =>
      hasRoofs(side) ? 'roofs' : side === 'water' ? 'water' : side === 'fence' ? 'gravel' : 'woods';
    this.fill(far(n), [X0, X1, y1, Y1]);
    this.fill(far(s), [X0, X1, Y0, y0]);
    this.fill(far(e), [x1, X1, y0, y1]);
    this.fill(far(w), [X0, x0, y0, y1]);
  }

  /**
   * The ground extends beyond the edges: below the treetops, so that no straight line is visible between them, and up to
   * the roofs, so that heroes don't stand on them.
   */
  private fillGround(): void {
    const [x0, x1, y0, y1] = this.bounds;
    const [, e, s, w] = this.plan.around;
    const beyond = (side: Surroundings): number =>
      hasRoofs(side) ? HERO_SPACE : side === 'woods' || side === 'hedge' ? TREETOPS_WIDTH : 0;
    this.fill(this.plan.ground, [x0 - beyond(w), x1 + beyond(e), y0 - (s === 'woods' ? TREETOPS_WIDTH : 0), y1]);
  }

  /** Adds walls, hedges and fences along the edges. */
  private fillEdges(): void {
    const [x0, x1, y0, y1] = this.bounds;
    const [X0, X1] = this.outer;
    const [n, e, s, w] = this.plan.around;
    const along = (name: SurfaceName, y: number, high: number): void =>
      this.fill(name, [x0 - 20, x1 + 20, y, y + high]);
    if (n === 'town') this.fill('facade', [X0, X1, y1 - 6, y1 + 164]);
    if (n === 'woods') this.fill('thicketH', [X0, X1, y1 - 44, y1 + 86]);
    if (n === 'wall') along('brickWall', y1 - 6, 84);
    if (n === 'fence') along('meshFence', y1 - 6, 90);
    if (n === 'hedge') along('hedge', y1 - 6, 70);
    if (n === 'water') along('bridgeRail', y1 - 6, 60);
    if (s === 'town') this.fill('eaves', [X0, X1, y0 - 34, y0 + 6]);
    if (s === 'woods') this.fill('thicketH', [X0, X1, y0 - 126, y0 + 4]);
    if (s === 'wall') along('brickWall', y0 - 84, 84);
    if (s === 'fence') along('meshFence', y0 - 90, 90);
    if (s === 'hedge') along('hedge', y0 - 70, 70);
    if (s === 'water') this.fill('quay', [X0, X1, y0 - 70, y0]);
    if (hasRoofs(w)) this.fill('shadeV', [x0 - HERO_SPACE, x0 - HERO_SPACE + 40, y0, y1]);
    if (w === 'woods' || w === 'hedge') this.fill('thicketV', [x0 - 112, x0 + 8, y0 - 60, y1 + 20]);
    if (e === 'woods' || e === 'hedge') this.fill('thicketV', [x1 - 8, x1 + 112, y0 - 60, y1 + 20]);
    if (w === 'water' || w === 'fence') this.fill('kerbV', [x0 - 14, x0, y0, y1]);
    if (e === 'water' || e === 'fence') this.fill('kerbV', [x1, x1 + 14, y0, y1]);
  }

  /** Adds streets with pavements, kerbs, markings and crossings. */
  streets(...list: Street[]): void {
    const [X0, X1, Y0, Y1] = this.outer;
    const all = list.map((s) => {
      const [lo, hi] = s.along === 'x' ? [X0, X1] : [Y0, Y1];
      return { width: 230, pavement: 66, from: lo, to: hi, plain: false, floor: 'asphalt' as SurfaceName, ...s };
    });
    const rect = (s: (typeof all)[0], from: number, to: number, lo: number, hi: number): Bounds =>
      s.along === 'x' ? [from, to, s.at + lo, s.at + hi] : [s.at + lo, s.at + hi, from, to];
    /** The parts of a street between its crossings. */
    const between = (s: (typeof all)[0], margin: number): [number, number][] => {
      let open: [number, number][] = [[s.from, s.to]];
      for (const o of all) {
        if (o.along === s.along || s.at + s.width / 2 < o.from || s.at - s.width / 2 > o.to) continue;
        const [a, b] = [o.at - o.width / 2 - margin, o.at + o.width / 2 + margin];
        open = open.flatMap(
          ([f, t]) =>
            (b <= f || a >= t
              ? [[f, t]]
              : [
                  [f, a],
                  [b, t],
                ].filter(([p, q]) => q - p > 20)) as [number, number][],
        );
      }
      return open;
    };
    for (const s of all)
      if (s.pavement)
        for (const side of [-1, 1])
          this.fill(
            'paving',
            rect(
              s,
              s.from,
              s.to,
              side < 0 ? -s.width / 2 - s.pavement : s.width / 2,
              side < 0 ? -s.width / 2 : s.width / 2 + s.pavement,
            ),
          );
    for (const s of all) this.fill(s.floor, rect(s, s.from, s.to, -s.width / 2, s.width / 2));
    for (const s of all) {
      const half = s.width / 2;
      const flat = s.along === 'x';
      if (s.pavement) {
        for (const [f, t] of between(s, 0)) {
          if (flat) {
            this.fill('kerbH', [f, t, s.at + half - 12, s.at + half + 8]);
            this.fill('kerbH', [f, t, s.at - half - 14, s.at - half + 6]);
          } else {
            this.fill('kerbV', [s.at - half - 10, s.at - half + 4, f, t]);
            this.fill('kerbV', [s.at + half - 4, s.at + half + 10, f, t]);
          }
        }
      }
      if (s.plain) continue;
      for (const [f, t] of between(s, 110)) this.fill(flat ? 'dashH' : 'dashV', rect(s, f, t, -5, 5));
      for (const o of all) {
        if (o.along === s.along || o.plain || s.at < o.from || s.at > o.to || o.at < s.from || o.at > s.to) continue;
        for (const side of [-1, 1]) {
          const middle = o.at + side * (o.width / 2 + 50);
          if (middle > s.from && middle < s.to)
            this.fill(flat ? 'zebraH' : 'zebraV', rect(s, middle - 35, middle + 35, -half + 14, half - 14));
        }
      }
    }
  }

  /** Adds an area with a different floor and a kerb around it, such as a lawn, a square or a stage. */
  fillWithKerb(name: SurfaceName, [x0, x1, y0, y1]: Bounds): void {
    this.fill(name, [x0, x1, y0, y1]);
    this.fill('kerbH', [x0 - 8, x1 + 8, y1 - 8, y1 + 8]);
    this.fill('kerbH', [x0 - 8, x1 + 8, y0 - 14, y0 + 4]);
    this.fill('kerbV', [x0 - 10, x0 + 2, y0, y1]);
    this.fill('kerbV', [x1 - 2, x1 + 10, y0, y1]);
  }

  /** Adds a slot for a building of one of these types. The front of the building is at y. */
  buildingSlot(x: number, y: number, ...kinds: BuildingName[]): void {
    this.slots.push({ id: `b${this.slots.length + 1}`, x, y, kinds });
  }

  /** Places decals at random on the free ground. */
  scatter(marks: readonly SurfaceName[], n: number, area: Bounds = this.bounds): void {
    const random = seededRandom(this.plan.id * 31 + this.floors.length);
    const obstacles = this.obstacles();
    for (let i = 0, tries = 0; i < n && tries < n * 8; tries++) {
      const name = marks[i % marks.length];
      // Decals mustn't cross the edge of the area.
      const [w, h] = [SURFACES[name].w * 0.62, SURFACES[name].h * 0.62];
      const p = {
        x: Math.round(random.between(area[0] + w, area[1] - w)),
        y: Math.round(random.between(area[2] + h, area[3] - h)),
      };
      if (obstacles.some((outline) => outline.some((q) => Math.hypot(q.x - p.x, q.y - p.y) < 40))) continue;
      this.decal(name, p.x, p.y, { flip: random() < 0.5, scale: +random.between(0.85, 1.2).toFixed(2) });
      i++;
    }
  }

  start(x: number, y: number): void {
    this.startAt = { x, y };
  }

  /** Sets the position of the exit to the camp. The exit opens when enough zombies and all bosses are dead. */
  exit(x: number, y: number): void {
    this.exitAt = { x, y };
  }

  /** Adds an area in which waves appear. It is `long` pixels long and centred on (x, y). */
  spawnArea(x: number, y: number, long: number, upright = false): void {
    this.spawnAreas.push(spawnArea(`r${this.spawnAreas.length + 1}`, x, y, long, upright));
  }

  /** Sets fixed positions for the fighters. 0 to 5 are for the player's team. In duels, 6 to 11 are for the rival's. */
  setLineUp(...spots: [number, number][]): void {
    this.lineUp = spots.map(([x, y]) => ({ x, y }));
  }

  private obstacles(): Polygon[] {
    const obstacles: (Polygon | null)[] = obstaclesOf(this.decs, this.cols);
    // Includes every building that fits into a slot, so that no choice of buildings can block a path.
    for (const s of this.slots)
      for (const k of s.kinds) obstacles.push(outlineAt(buildingTemplates[BUILDINGS[k].pictureId], s));
    return obstacles.filter((outline) => outline !== null);
  }

  private puddles(): MapLayout['puddles'] {
    const random = seededRandom(this.plan.id + 3);
    const [x0, x1, y0, y1] = this.bounds;
    const found: MapLayout['puddles'] = [];
    const fromAbove = [...this.floors].reverse();
    for (let y = y0; y < y1; y += PUDDLE_DISTANCE) {
      for (let x = x0; x < x1; x += PUDDLE_DISTANCE) {
        const [px, py, size] = [
          x + random() * PUDDLE_DISTANCE,
          y + random() * PUDDLE_DISTANCE,
          random.between(0.7, 1.6),
        ];
        const ground = fromAbove.find(
          (f) => isGround(f.id) && Math.abs(f.x - px) < f.w / 2 && Math.abs(f.y - py) < f.h / 2,
        );
        if (ground && pavedIds.has(ground.id)) {
          found.push({ x: Math.round(px), y: Math.round(py), size: Math.round(size * 10) / 10 });
        }
      }
    }
    return found;
  }

  private findSpawnPoints(walk: WalkableArea, n: number): SpotWithId[] {
    const random = seededRandom(this.plan.id + 7);
    const far = (p: Spot): number => Math.hypot(p.x - this.startAt.x, p.y - this.startAt.y);
    const edge = (p: Spot): number =>
      Math.min(p.x - this.bounds[0], this.bounds[1] - p.x, p.y - this.bounds[2], this.bounds[3] - p.y);
    const free = walk.cellsWithSpace(38).filter((p) => far(p) > 430 && edge(p) > 50);
    if (!free.length) return [];
    const reach = Math.max(...free.map(far));
    const wide = (p: Spot): number => Math.min(walk.obstacleDistance(p), edge(p));
    const boss = free.filter((p) => far(p) > reach * 0.6).reduce((a, b) => (wide(b) > wide(a) ? b : a));
    const spots = [boss];
    for (let gap = 420; spots.length < n && gap > 60; gap *= 0.9) {
      for (let tries = 0; tries < 120 && spots.length < n; tries++) {
        const p = random.pick(free);
        if (spots.every((q) => Math.hypot(q.x - p.x, (q.y - p.y) * 1.2) > gap)) spots.push(p);
      }
    }
    const [first, ...rest] = spots;
    return [first, ...rest.sort((a, b) => far(a) - far(b))].map((p, i) => ({
      id: `m${i + 1}`,
      x: Math.round(p.x),
      y: Math.round(p.y),
    }));
  }

  build(): OutdoorMap {
    const { id, name, standingZombieSpots = 36 } = this.plan;
    const walkableArea = new WalkableArea(this.bounds, this.obstacles(), this.lineUp[0] ?? this.startAt);
    return {
      id,
      name,
      slots: Object.fromEntries(this.slots.map((s) => [s.id, { kinds: s.kinds }])),
      walkableArea,
      layout: {
        id,
        boundary: this.bounds,
        allFloor: numbered(this.floors),
        allDec: numbered(this.decs),
        allCol: numbered(this.cols),
        allBuild: keyed(this.slots.map(({ id: key, x, y }) => ({ id: key, x, y }))),
        allMonCre: keyed(standingZombieSpots ? this.findSpawnPoints(walkableArea, standingZombieSpots) : []),
        allResponse: keyed(this.spawnAreas),
        exit: { ...this.exitAt, wNum: 110, hNum: 70 },
        start: this.startAt,
        brokenBridge: this.lineUp,
        puddles: this.puddles(),
      },
    };
  }
}

export function buildOutdoorMap(plan: OutdoorMapPlan, build: (map: OutdoorMapBuilder) => void): OutdoorMap {
  const map = new OutdoorMapBuilder(plan);
  build(map);
  return map.build();
}
