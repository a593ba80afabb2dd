/**
 * A configuration table as a designer writes it: its key, its rows by id, and what must hold for each row.
 * The row type stands beside the rows; the game imports that type only.
 */
export interface Table<Row = unknown> {
  readonly key: string;
  readonly rows: Readonly<Record<string, Row>>;
  check?(row: Row, check: Check, id: number): void;
}

/** What a table's check may ask. Every refusal names the row that asks and the thing that is missing. */
export interface Check {
  /** The row `id` of table `key` must exist. */
  row(key: string, id: number | string): void;
  /** Picture below "img/", e.g. `check.picture('async', 'ui_frame/frame_3')`. */
  picture(bundle: 'async' | 'resRemote', path: string): void;
  /** Skeleton below "spine/", e.g. `check.skeleton('resRemote', 'mon/mon_3')`. */
  skeleton(bundle: 'async' | 'resRemote', path: string): void;
  /** "kind_id_count"; with a reader's name also that this reader credits the reward. */
  reward(text: string, reader?: string): void;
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

/** Rows by their own ids. Two of one id are refused by name: the later would take the earlier's place. */
export function byId<Row extends { id: number; name: string }>(rows: readonly Row[]): Record<number, Row> {
  const all: Record<number, Row> = {};
  for (const row of rows) {
    const other = all[row.id];
    if (other) throw new Error(`${other.name} and ${row.name} have the same id, ${row.id}`);
    all[row.id] = row;
  }
  return all;
}

/** What `list`, written in `file`, holds for a thing; a thing that was forgotten there is told by its name. */
export function entryOf<T>(list: Readonly<Record<number, T>>, id: number, name: string, file: string): T {
  if (!(id in list)) throw new Error(`${file} has nothing for ${name}, ${id}`);
  return list[id];
}
