/**
 * Checks the references in levels: all slots, spawn points, spawn areas, buildings, rooms and containers must exist.
 */
import type { Check } from '../table';
import type { TableChecker } from './check';

/**
 * Either an array or an object keyed by strings. `values` reads both, so the checks needn't know
 * which form a table uses.
 */
type List<T> = Readonly<Record<string, T>> | readonly T[];
interface Layout {
  allFloor?: List<{ id: number }>;
  allDec?: List<{ type: number }>;
  allCol?: List<{ type: number }>;
  allBuild?: Readonly<Record<string, unknown>>;
  allMonCre?: Readonly<Record<string, unknown>>;
  allResponse?: Readonly<Record<string, unknown>>;
  exit?: unknown;
  start?: unknown;
}
interface Building extends Layout {
  imgType?: number;
}
/**
 * Each fixed spawn is "point_monster". `checkZombies` treats a chance of 1000 or more as certain.
 */
type InitialSpawns = readonly [chance: number, ...fixedSpawns: string[]];
interface Level {
  mapId: number;
  builds: string[];
  monsters: InitialSpawns;
  monstersRate: string[];
  monList: number[];
  response?: string[];
}
/**
 * The three arrays run in parallel: index i of `monsters` and `monstersRate` belongs to the room
 * at index i of `editId`.
 */
interface Rooms {
  editId: number[];
  monsters: InitialSpawns[];
  monstersRate: string[][];
}

const MAPS = 'editer_morvi2';
const MONSTERS = 'gameCfg_monsterInfo';
const ROOMS = 'gameCfg_roomLoad';
const BOSS_TYPE = 2;
/** The id of the map used by all levels of the broken bridge. */
const BRIDGE = 80001;

/**
 * A missing list counts as empty, so a layout may leave out any kind of piece.
 */
const values = <T>(list: List<T> | undefined): T[] => Object.values(list ?? {});

export function checkLevels(checker: TableChecker): void {
  for (const group of ['allMap', 'allRoom', 'allRoomPolygon', 'allCamp']) {
    for (const [id, layout] of Object.entries(checker.rows<Layout>(`${MAPS}.${group}`))) {
      checkPieces(checker, checker.checkFor(`${MAPS}.${group}[${id}]`), layout);
    }
  }
  for (const [id, kind] of Object.entries(checker.rows<Building>(`${MAPS}.allRoomPolygon`))) {
    if (kind.imgType) checker.checkFor(`${MAPS}.allRoomPolygon[${id}]`).picture('async', `build_${kind.imgType}`);
  }
  for (const table of ['gameCfg_mapLoad', 'gameCfg_mapLoad2', 'gameCfg_mapLoad3']) {
    for (const [id, row] of Object.entries(checker.rows<Level>(table))) checkLevel(checker, table, id, row);
  }
  // The id of a game mode row is also the id of its map in `allMap`.
  for (const [id, { response }] of Object.entries(checker.rows<{ response: string[] }>('gameCfg_gameModeMapInfo'))) {
    checkSpawners(checker, checker.checkFor(`gameCfg_gameModeMapInfo[${id}]`), 'allMap', id, response);
  }
  // These rows hold bare spawner ids, so they are put into the "spawnArea_spawner" format with
  // area r1: spawner 12 becomes "r1_12".
  for (const [id, { monsters }] of Object.entries(checker.rows<{ monsters: number[] }>('gameCfg_mapLoad4'))) {
    const onBridge = monsters.map((spawner) => `r1_${spawner}`);
    checkSpawners(checker, checker.checkFor(`gameCfg_mapLoad4[${id}]`), 'allMap', BRIDGE, onBridge);
  }
  // Every row is checked against the same camp, number 1, whatever the id of the row.
  for (const [id, { response }] of Object.entries(checker.rows<{ response: string[] }>('gameCfg_campMonInfo'))) {
    checkSpawners(checker, checker.checkFor(`gameCfg_campMonInfo[${id}]`), 'allCamp', 1, response);
  }
}

function checkPieces(checker: TableChecker, check: Check, layout: Layout): void {
  for (const { id } of values(layout.allFloor)) check.picture('async', `floor_${id}`);
  for (const { type } of values(layout.allDec)) check.picture('async', `dec_${type}`);
  // The set makes each collision type go through its four checks once per layout, however many
  // pieces share it.
  for (const type of new Set(values(layout.allCol).map((c) => c.type))) {
    check.picture('async', `col_${type}`);
    check.picture('async', `col_${type}_1`);
    check.row('gameCfg_colInfo', type);
    check.row(`${MAPS}.allColPolygon`, type);
  }
}

/** Checks spawners in the format "spawnArea_spawner" against the spawn areas of a map or the camp. */
function checkSpawners(
  checker: TableChecker,
  check: Check,
  group: string,
  mapId: number | string,
  response: readonly string[],
): void {
  check.row(`${MAPS}.${group}`, mapId);
  // Without the map, the areas can't be looked up, but the loop still checks the spawner ids.
  const map = checker.row<Layout>(`${MAPS}.${group}`, mapId);
  for (const text of response) {
    const [area, spawner] = text.split('_');
    check.row('gameCfg_responseInfo', spawner);
    if (map)
      check.assert(map.allResponse?.[area] !== undefined, missingText(`spawn area ${area}`, `${group}[${mapId}]`));
  }
}

const missingText = (what: string, where: string): string => `names ${what} of ${MAPS}.${where}, which does not exist`;

/**
 * Checks one level in two stages: ids that need no layout come first, then everything that depends
 * on the map. Doors found in `builds` decide which rooms are checked afterwards.
 */
function checkLevel(checker: TableChecker, table: string, id: string, row: Level): void {
  const check = checker.checkFor(`${table}[${id}]`);
  const where = `allMap[${row.mapId}]`;
  check.row(`${MAPS}.allMap`, row.mapId);
  for (const monster of row.monList) check.row(MONSTERS, monster);
  const map = checker.row<Layout>(`${MAPS}.allMap`, row.mapId);
  if (!map) return;
  check.assert(Boolean(map.start && map.exit), `needs a start and an exit on ${MAPS}.${where}`);
  if (row.response) checkSpawners(checker, check, 'allMap', row.mapId, row.response);

  // A set, because several buildings may lead to the same room, which must be checked and counted
  // once.
  const rooms = new Set<string>();
  for (const text of row.builds) {
    const [kind, slot, room] = text.split('_');
    check.row(`${MAPS}.allRoomPolygon`, kind);
    check.assert(map.allBuild?.[slot] !== undefined, missingText(`slot ${slot}`, where));
    const building = checker.row<Building>(`${MAPS}.allRoomPolygon`, kind);
    // Only a building with both an `imgType` and an exit counts as a door to a room. For the
    // others, the third part of the text is ignored.
    if (!building?.imgType || !building.exit) continue;
    check.row(`${MAPS}.allRoom`, room);
    rooms.add(room);
  }

  // Counts the zombies that are sure to appear, first on the map and then in the rooms behind its
  // doors.
  let certain = checkZombies(checker, check, map, where, row.monsters, row.monstersRate);
  // Room plans are looked up for `gameCfg_mapLoad` alone, under the level's own id. In the other
  // two tables, just the zombies on the map count as certain.
  if (table === 'gameCfg_mapLoad' && rooms.size) {
    check.row(ROOMS, id);
    const plan = checker.row<Rooms>(ROOMS, id);
    for (const room of plan ? rooms : []) {
      // `editId` holds numbers, while the room comes from split text, so `indexOf` would find
      // nothing without the conversion.
      const i = plan!.editId.indexOf(Number(room));
      const layout = checker.row<Layout>(`${MAPS}.allRoom`, room);
      check.assert(i >= 0, `has a door to room ${room}, which ${ROOMS}[${id}] does not list`);
      if (i < 0 || !layout) continue;
      // A listed room without spawn data gets chance 0 and no monsters, so it adds nothing to
      // `certain`.
      const [monsters, rate] = [plan!.monsters[i] ?? [0], plan!.monstersRate[i] ?? []];
      // Faults in the room's spawns are reported under its row in the room table, not under the
      // level.
      const inside = checker.checkFor(`${ROOMS}[${id}]`);
      certain += checkZombies(checker, inside, layout, `allRoom[${room}]`, monsters, rate);
      // Rooms mustn't contain bosses. If a player left the room without killing the boss, the exit of the map would
      // stay closed.
      const all = [...monsters.slice(1), ...rate.map((text) => `_${text.split('_')[0]}`)] as string[];
      // Both sources have the monster in second place here: a fixed spawn is "point_monster", and
      // the underscore put before a rate's monster turns "301_5" into "_301". `find` stops at the
      // first boss, so a room yields at most one such fault.
      const boss = all.map((text) => text.split('_')[1]).find((m) => isBoss(checker, m));
      inside.assert(!boss, `has boss ${boss} in room ${room}, so the exit of the map could stay closed`);
    }
  }
  check.assert(
    certain > 0,
    'might be impossible to win: the exit opens after kills, but no zombie is certain to appear',
  );
}

/**
 * A monster without a row is not a boss here; `checkZombies` checks separately that the row
 * exists.
 */
const isBoss = (checker: TableChecker, monster: string): boolean =>
  checker.row<{ isBoss: number }>(MONSTERS, monster)?.isBoss === BOSS_TYPE;

/** Checks the zombies at the spawn points of a map or a room. Returns how many are certain to appear. */
function checkZombies(
  checker: TableChecker,
  check: Check,
  layout: Layout,
  where: string,
  [chance, ...fixedSpawns]: InitialSpawns,
  rate: readonly string[],
): number {
  // Starts with all points of the layout and loses each one that a fixed spawn names. What remains
  // is open to random spawns.
  const points = new Set(Object.keys(layout.allMonCre ?? {}));
  let certain = 0;
  for (const text of fixedSpawns) {
    const [point, monster] = text.split('_');
    // `delete` returns false if the point is absent or already taken, so naming a point twice
    // fails too.
    check.assert(points.delete(point), missingText(`point ${point}`, where));
    // Monster 0 keeps a point empty: the point is used up, but no zombie is counted.
    if (monster === '0') continue;
    check.row(MONSTERS, monster);
    certain++;
  }
  for (const text of rate) check.row(MONSTERS, text.split('_')[0]);
  // With five points, the fixed spawns "1_301" and "2_0", and a non-empty `rate`, three points
  // remain. A chance of 1000 gives 1 + 3 = 4 certain zombies, and a chance of 999 gives 1. An
  // empty `rate` adds none, since there is nothing to pick from.
  return certain + (chance >= 1000 && rate.length ? points.size : 0);
}
