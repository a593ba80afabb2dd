/** A value for each key: `each(CARDS, (card) => 2 * card)`. */
export const each = <Key extends PropertyKey, Value>(
  keys: readonly Key[],
  make: (key: Key) => Value,
): Record<Key, Value> => Object.fromEntries(keys.map((key) => [key, make(key)])) as Record<Key, Value>;
