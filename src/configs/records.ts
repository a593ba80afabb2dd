/** Creates an object with one value per key. For example, `toRecord(CARDS, (card) => 2 * card)`. */
export const toRecord = <Key extends PropertyKey, Value>(
  keys: readonly Key[],
  make: (key: Key) => Value,
): Record<Key, Value> => Object.fromEntries(keys.map((key) => [key, make(key)])) as Record<Key, Value>;

/** Converts an object keyed by name to one keyed by number. `numbers` contains the number for each name. */
export const rowsById = <Name extends string, Row, Made = Row>(
  numbers: Readonly<Record<Name, number>>,
  rows: Readonly<Record<Name, Row>>,
  make: (row: Row, id: number) => Made = (row) => row as unknown as Made,
): Record<number, Made> =>
  Object.fromEntries((Object.keys(numbers) as Name[]).map((name) => [numbers[name], make(rows[name], numbers[name])]));
