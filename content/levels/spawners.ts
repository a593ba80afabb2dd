/** Spawners of all modes. Each creates a group of zombies. */
import { table } from '../table';

export interface SpawnerRow {
  /**
   * The trigger. 1: nightfall. 2: the party leaves its first room. 3: elapsed time. 4: a wave of an endless defence. 5:
   * five seconds after the previous spawner of the same area (currently unused).
   */
  type: 1 | 2 | 3 | 4 | 5;
  /**
   * Type 1: seconds after nightfall, or earlier if no zombie is left. Type 3: seconds after the start of the map. Type
   * 4: number of the wave.
   */
  otherDt1?: number;
  /**
   * Level of the zombies. The default is the day's level. The broken bridge ignores it and uses `BridgeRow.monLevel`.
   */
  otherDt2?: number;
  /** Type 4: the game mode. */
  otherDt3?: number;
  /** Zombies in the order in which they appear, in the format "monsterId_count". */
  monWave: string[];
}

const rows: Record<number, SpawnerRow> = {};
const cache = new Map<string, number>();

/** Adds the spawner to the table, unless an identical one exists, and returns its id. */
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

export const zombieCount = ({ monWave }: SpawnerRow): number =>
  monWave.reduce((sum, text) => sum + Number(text.split('_')[1]), 0);

export const spawnerRow = (id: number): SpawnerRow => rows[id];

export const spawnerTable = table<SpawnerRow>('gameCfg_responseInfo', rows, (row, check) => {
  check.assert(row.monWave.length > 0, 'has no zombies');
  for (const text of row.monWave) {
    const [monster, count] = text.split('_').map(Number);
    check.row('gameCfg_monsterInfo', monster);
    check.assert(count > 0, `the count of zombie ${monster} must be above 0`);
  }
  check.assert(row.type !== 3 || (row.otherDt1 ?? 0) > 0, 'type 3 needs a delay (otherDt1)');
  check.assert(
    row.type !== 4 || Boolean(row.otherDt1 && row.otherDt3),
    'type 4 needs a wave (otherDt1) and a mode (otherDt3)',
  );
});
