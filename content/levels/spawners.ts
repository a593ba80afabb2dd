/** Spawners of all modes. */
import { table } from '../table';

export interface SpawnerRow {
  /**
   * What starts it: 1 the night, 2 that the party comes out of its first room, 3 the time, 4 the wave of an endless
   * defence, 5 its place in its spawn area's list: every five seconds the next (no row has it).
   */
  type: 1 | 2 | 3 | 4 | 5;
  /**
   * Seconds after the start of the map (type 3) or of the night (type 1, earlier when no zombie is left), or the number
   * of its wave (type 4).
   */
  otherDt1?: number;
  /** Level of its zombies; without one, that of the day. At the broken bridge the row of the bridge's level says it. */
  otherDt2?: number;
  /** Mode of a wave (type 4). */
  otherDt3?: number;
  /** monsterId_count, in this order. */
  monWave: string[];
}

const rows: Record<number, SpawnerRow> = {};
const cache = new Map<string, number>();

/** Puts it into the table, unless an equal one is there, and returns its id. */
export function registerSpawner(row: SpawnerRow): number {
  const text = JSON.stringify(row);
  let id = cache.get(text);
  if (id === undefined) {
    id = cache.size + 1;
    cache.set(text, id);
    rows[id] = row;
  }
  return id;
}

/** All zombies of a spawner. */
export const zombieCount = ({ monWave }: SpawnerRow): number =>
  monWave.reduce((sum, text) => sum + Number(text.split('_')[1]), 0);

export const spawnerRow = (id: number): SpawnerRow => rows[id];

export const spawnerTable = table<SpawnerRow>('gameCfg_responseInfo', rows, (row, check) => {
  check.assert(row.monWave.length > 0, 'brings nobody');
  for (const text of row.monWave) {
    const [monster, count] = text.split('_').map(Number);
    check.row('gameCfg_monsterInfo', monster);
    check.assert(count > 0, `brings ${count} of monster ${monster}`);
  }
  check.assert(row.type !== 3 || (row.otherDt1 ?? 0) > 0, 'needs its delay');
  check.assert(row.type !== 4 || Boolean(row.otherDt1 && row.otherDt3), 'needs its wave and its mode');
});
