/**
 * A configuration table: its key, its rows by id, and a check for each row. The game imports only the type of its rows.
 */
export interface Table<Row = unknown> {
  readonly key: string;
  readonly rows: Readonly<Record<string, Row>>;
  check?(row: Row, check: Check, id: number): void;
}

/** Assertions for a table's `check` function. Every reported fault names the table and the row. */
export interface Check {
  /** Requires the row `id` of table `key` to exist. */
  row(key: string, id: number | string): void;
  /** Requires a picture below "img/" to exist, e.g. `check.picture('async', 'ui_frame/frame_3')`. */
  picture(bundle: 'async' | 'resRemote', path: string): void;
  /** Requires a skeleton below "spine/" to exist, e.g. `check.skeleton('resRemote', 'mon/mon_3')`. */
  skeleton(bundle: 'async' | 'resRemote', path: string): void;
  /**
   * Requires a valid reward in the format "kind_id_count". `rewardTable` is the table or field that contains the
   * reward, such as "gameCfg_mapLoad2.firstReward". If given, the reward must also be allowed there (see
   * `build/rewards.ts`).
   */
  reward(text: string, rewardTable?: string): void;
  /** Requires a valid skill text, such as "modAtkGiddy_3_20_1". */
  skill(text: string): void;
  length(list: readonly unknown[], n: number, what: string): void;
  /** Reports the message if the condition is false. Use it for all other checks. */
  assert(condition: boolean, message: string): void;
}

export function table<Row>(
  key: string,
  rows: Record<string | number, Row>,
  check?: (row: Row, check: Check, id: number) => void,
): Table<Row> {
  return check ? { key, rows, check } : { key, rows };
}

/** Indexes the rows by id. Throws if two rows have the same id. */
export function byId<Row extends { id: number; name: string }>(rows: readonly Row[]): Record<number, Row> {
  const all: Record<number, Row> = {};
  for (const row of rows) {
    const other = all[row.id];
    if (other) throw new Error(`${other.name} and ${row.name} have the same id, ${row.id}`);
    all[row.id] = row;
  }
  return all;
}

/** Returns the entry for an id in `list`, which is defined in `file`. Throws if it is missing. */
export function entryOf<T>(list: Readonly<Record<number, T>>, id: number, name: string, file: string): T {
  if (!(id in list)) throw new Error(`${file} has no entry for ${name} (id ${id})`);
  return list[id];
}
