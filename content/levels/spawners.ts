/** Spawners of all modes. Levels ask for one and get its number; equal ones are one row. */
import { table } from '../table';

export interface ResponseRow {
  type: 1 | 2 | 3 | 4 | 5;
  /** Seconds after the map stands (type 3) or the night has begun (type 1), or the wave that it belongs to (type 4). */
  otherDt1?: number;
  /** Level of its zombies; without one, that of the day. */
  otherDt2?: number;
  /** Mode of a wave (type 4). */
  otherDt3?: number;
  /** monsterId_count, in this order. */
  monWave: string[];
}

const rows: Record<number, ResponseRow> = {};
const cache = new Map<string, number>();

export function spawner(row: ResponseRow): number {
  const text = JSON.stringify(row);
  let id = cache.get(text);
  if (id === undefined) {
    id = cache.size + 1;
    cache.set(text, id);
    rows[id] = row;
  }
  return id;
}

/** How many zombies a spawner brings. */
export const zombieCount = ({ monWave }: ResponseRow): number =>
  monWave.reduce((sum, text) => sum + Number(text.split('_')[1]), 0);

export const spawnerRow = (id: number): ResponseRow => rows[id];

export const responseInfo = table<ResponseRow>('gameCfg_responseInfo', rows, (row, check) => {
  check.assert(row.monWave.length > 0, 'brings nobody');
  for (const text of row.monWave) {
    const [monster, count] = text.split('_').map(Number);
    check.row('gameCfg_monsterInfo', monster);
    check.assert(count > 0, `brings ${count} of monster ${monster}`);
  }
  check.assert(row.type !== 3 || (row.otherDt1 ?? 0) > 0, 'needs its delay');
  check.assert(row.type !== 4 || Boolean(row.otherDt1 && row.otherDt3), 'needs its wave and its mode');
});
