/** Returns the numbers from `first` to `last`, inclusive. For example, `inclusiveRange(2, 6, 2)` returns [2, 4, 6]. */
export const inclusiveRange = (first: number, last: number, by = 1): number[] =>
  Array.from({ length: Math.floor((last - first) / by) + 1 }, (_, i) => first + i * by);
