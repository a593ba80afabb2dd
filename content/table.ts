/**
 * A configuration table as a designer writes it: its key, its rows by id, and what must hold for each row.
 * The row type stands beside the rows; the game imports that type only.
 */
export interface Table<Row = unknown> {
  readonly key: string;
  readonly rows: Readonly<Record<string, Row>>;
  check?(row: Row, at: Check, id: number): void;
}

/** What a table's check may ask. Every refusal names the row that asks and the thing that is missing. */
export interface Check {
  /** The row `id` of table `key` must exist. */
  row(key: string, id: number | string): void;
  /** Picture below "img/", e.g. `at.picture('async', 'ui_frame/frame_3')`. */
  picture(bundle: 'async' | 'resRemote', path: string): void;
  /** Skeleton below "spine/", e.g. `at.skeleton('resRemote', 'mon/mon_3')`. */
  skeleton(bundle: 'async' | 'resRemote', path: string): void;
  /** "kind_id_count"; with a reader's name also that this reader credits the reward. */
  reward(text: string, reader?: string): void;
  /** Skill text such as "modAtkGiddy_3_20_1". */
  skill(text: string): void;
  length(list: readonly unknown[], n: number, what: string): void;
  /** Anything else: refuses with the message when the condition is false. */
  that(condition: boolean, message: string): void;
}

export function table<Row>(
  key: string,
  rows: Record<string | number, Row>,
  check?: (row: Row, at: Check, id: number) => void,
): Table<Row> {
  return check ? { key, rows, check } : { key, rows };
}
