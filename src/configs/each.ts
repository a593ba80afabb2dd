/** A value for each key: `each(CARDS, (card) => 2 * card)`. */
export const each = <Key extends PropertyKey, Value>(
  keys: readonly Key[],
  make: (key: Key) => Value,
): Record<Key, Value> => Object.fromEntries(keys.map((key) => [key, make(key)])) as Record<Key, Value>;

/** Rows by their numbers: `numbers` has a row of that name for each. */
export const numbered = <Name extends string, Row, Made = Row>(
  numbers: Readonly<Record<Name, number>>,
  rows: Readonly<Record<Name, Row>>,
  make: (row: Row, id: number) => Made = (row) => row as unknown as Made,
): Record<number, Made> =>
  Object.fromEntries((Object.keys(numbers) as Name[]).map((name) => [numbers[name], make(rows[name], numbers[name])]));
