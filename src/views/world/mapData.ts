import type { Keyed } from '../../../content/world/layout';
import type { Monsters } from '../../../content/levels/main-line';
import { pickByWeight, weightOf } from '../../center/gameTool/random';
import { env } from '../../engine';

/* What the builders of maps, rooms and the camp read: layouts, building templates, and the texts of level rows. */

/** A row that something names. One that isn't there is reported with its id, and the caller goes on without it. */
export function namedRow<Row>(
  rows: Readonly<Record<string, Row>> | undefined,
  id: string | number,
  what: string,
): Row | null {
  const row = rows?.[id];
  if (row) return row;
  env.error(`缺少${what}数据:`, id);
  return null;
}

/** What stands on a building slot, and the layout of the room behind its door. */
export interface House {
  kind: string;
  layoutId: number;
}

/** Slot -> house; of several for one slot the last. "7_b5_29" puts kind 7 on b5 and room 29 into it. */
export const readBuilds = (builds: readonly string[]): Map<string, House> =>
  new Map(
    builds.map((text) => {
      const [kind, slot, room] = text.split('_');
      return [slot, { kind, layoutId: Number(room) }];
    }),
  );

export interface SpawnerEntry {
  strip: string;
  spawner: number;
}

export const readResponse = (response: readonly string[]): SpawnerEntry[] =>
  response.map((text) => {
    const [strip, spawner] = text.split('_');
    return { strip, spawner: Number(spawner) };
  });

/** "7_300" is monster 7 with its weight. Null when there is nothing to draw. */
function drawMonster(rates: readonly string[]): number | null {
  const drawn = rates[pickByWeight(rates.map(weightOf))];
  return drawn && weightOf(drawn) ? Number(drawn.split('_')[0]) : null;
}

export interface Placed<Point> {
  point: Point;
  monster: number;
}

/** Who stands where: those whom the row puts there, and on some of the other points somebody by weight. */
export function placeMonsters<Point extends Keyed>(
  points: Readonly<Record<string, Point>>,
  [chance, ...fixed]: Monsters,
  rates: readonly string[],
): Placed<Point>[] {
  const certain = new Map(fixed.map((text) => text.split('_') as [string, string]));
  return Object.entries(points).flatMap(([key, point]) => {
    const named = certain.get(key);
    const monster = named ? Number(named) : 1000 * env.random() <= chance ? drawMonster(rates) : null;
    return monster ? [{ point, monster }] : [];
  });
}

/** Keys of maps, and ids of what stands on them; `n` counts for as long as the scene runs. */
export const mapKey = {
  map: (map: number): string => `map_${map}`,
  room: (slot: string): string => `room_${slot}`,
  camp: (camp: number): string => `camp_${camp}`,
};
export const pieceId = {
  monster: (key: string, point: string, monster: number): string => `${key}_${point}_${monster}`,
  dec: (key: string, n: number): string => `dec_${key}_${n}`,
  /** In rooms the slot stands for the key. */
  col: (keyOrSlot: string, n: number): string => `col_${keyOrSlot}_${n}`,
  build: (map: number, slot: string): string => `build_${map}_${slot}`,
  defBuild: (map: number, slot: string): string => `defBuild_${map}_${slot}`,
  response: (strip: string, index: number): string => `mapResponse_${strip}_${index}`,
  friend: (uid: number): string => `fri_${uid}`,
};
