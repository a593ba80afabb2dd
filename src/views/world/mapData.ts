import type { SpotWithId } from '../../../content/world/layout';
import type { InitialSpawns } from '../../../content/levels/main-line';
import { pickByWeight, weightOf } from '../../center/gameTool/random';
import { env } from '../../engine';

/* Reads the data of maps from tables, and defines the ids of maps and of the objects and units on them. */

/** Returns a row by its id. If it is missing, logs an error and returns null. */
export function findRow<Row>(
  rows: Readonly<Record<string, Row>> | undefined,
  id: string | number,
  rowKind: string,
): Row | null {
  const row = rows?.[id];
  if (row) return row;
  env.error(`缺少${rowKind}数据:`, id);
  return null;
}

/** A house in a slot of the map, and the layout of the room behind its door. */
export interface House {
  kind: string;
  layoutId: number;
}

/**
 * Returns the houses by slot. "7_b5_29" places house type 7 in slot b5, with room 29. If a slot is listed twice, the
 * last entry is used.
 */
export const readBuilds = (builds: readonly string[]): Map<string, House> =>
  new Map(
    builds.map((text) => {
      const [kind, slot, room] = text.split('_');
      return [slot, { kind, layoutId: Number(room) }];
    }),
  );

export interface SpawnerEntry {
  areaId: string;
  spawner: number;
}

export const readResponse = (response: readonly string[]): SpawnerEntry[] =>
  response.map((text) => {
    const [areaId, spawner] = text.split('_');
    return { areaId, spawner: Number(spawner) };
  });

/** Picks a monster by weight. "7_300" is monster 7 with weight 300. Returns null if no monster is available. */
function pickMonster(rates: readonly string[]): number | null {
  const drawn = rates[pickByWeight(rates.map(weightOf))];
  return drawn && weightOf(drawn) ? Number(drawn.split('_')[0]) : null;
}

export interface PlannedMonster<Point> {
  point: Point;
  monster: number;
}

/**
 * Returns the monsters of a map with their spawn points. The table row assigns fixed monsters to some points. At all
 * other points, a random monster may appear, picked by weight.
 */
export function planMonsters<Point extends SpotWithId>(
  points: Readonly<Record<string, Point>>,
  [chance, ...fixed]: InitialSpawns,
  rates: readonly string[],
): PlannedMonster<Point>[] {
  const fixedMonsters = new Map(fixed.map((text) => text.split('_') as [string, string]));
  return Object.entries(points).flatMap(([key, point]) => {
    const fixedMonster = fixedMonsters.get(key);
    const monster = fixedMonster ? Number(fixedMonster) : 1000 * env.random() <= chance ? pickMonster(rates) : null;
    return monster ? [{ point, monster }] : [];
  });
}

/** Keys of maps. `mapObjectId` creates the ids of the objects and units on them, where `n` is a sequential number. */
export const mapKey = {
  map: (map: number): string => `map_${map}`,
  room: (slot: string): string => `room_${slot}`,
  camp: (camp: number): string => `camp_${camp}`,
};
export const mapObjectId = {
  monster: (key: string, point: string, monster: number): string => `${key}_${point}_${monster}`,
  dec: (key: string, n: number): string => `dec_${key}_${n}`,
  /** For containers in rooms, the first parameter is the slot of the house. */
  col: (keyOrSlot: string, n: number): string => `col_${keyOrSlot}_${n}`,
  build: (map: number, slot: string): string => `build_${map}_${slot}`,
  defBuild: (map: number, slot: string): string => `defBuild_${map}_${slot}`,
  response: (areaId: string, index: number): string => `mapResponse_${areaId}_${index}`,
  friend: (uid: number): string => `fri_${uid}`,
};
