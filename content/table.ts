/**
 * A configuration table: its key, its rows by id, and a check of each row. The game imports only the type of its rows.
 */
export interface Table<Row = unknown> {
  readonly key: string;
  readonly rows: Readonly<Record<string, Row>>;
  check?(row: Row, check: Check, id: number): void;
}

/** What a table's check can test. Every error names the table and the row. */
export interface Check {
  /** The row `id` of table `key` must exist. */
  row(key: string, id: number | string): void;
  /** Picture below "img/", e.g. `check.picture('async', 'ui_frame/frame_3')`. */
  picture(bundle: 'async' | 'resRemote', path: string): void;
  /** Skeleton below "spine/", e.g. `check.skeleton('resRemote', 'mon/mon_3')`. */
  skeleton(bundle: 'async' | 'resRemote', path: string): void;
  /**
   * "kind_id_count". With its table, or a field of it ("gameCfg_mapLoad2.firstReward"), also that this may hold such a
   * reward, see `build/rewards.ts`.
   */
  reward(text: string, rewardTable?: string): void;
  /** Skill text such as "modAtkGiddy_3_20_1". */
  skill(text: string): void;
  length(list: readonly unknown[], n: number, what: string): void;
  /** Anything else: refuses with the message when the condition is false. */
  assert(condition: boolean, message: string): void;
}

export function table<Row>(
  key: string,
  rows: Record<string | number, Row>,
  check?: (row: Row, check: Check, id: number) => void,
): Table<Row> {
  return check ? { key, rows, check } : { key, rows };
}

/** Rows by their own ids. Throws when two have the same one. */
export function byId<Row extends { id: number; name: string }>(rows: readonly Row[]): Record<number, Row> {
  const all: Record<number, Row> = {};
  for (const row of rows) {
    const other = all[row.id];
    if (other) throw new Error(`${other.name} and ${row.name} have the same id, ${row.id}`);
    all[row.id] = row;
  }
  return all;
}

/** The entry of `list`, written in `file`, for an id. Throws when it was forgotten there. */
export function entryOf<T>(list: Readonly<Record<number, T>>, id: number, name: string, file: string): T {
  if (!(id in list)) throw new Error(`${file} has nothing for ${name}, ${id}`);
  return list[id];
}
