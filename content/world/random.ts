/** Seeded random numbers, so that every build creates the same maps, pictures and sounds. */
export interface SeededRandom {
  (): number;
  between(a: number, b: number): number;
  /** A random integer from a to b, inclusive. */
  int(a: number, b: number): number;
  pick<T>(list: readonly T[]): T;
}

/** Returns a function that generates numbers from 0 (inclusive) to 1 (exclusive). */
export function randomGenerator(seed: number): () => number {
  let s = seed >>> 0;
  return () => {
    s = (s + 0x6d2b79f5) >>> 0;
    let t = Math.imul(s ^ (s >>> 15), 1 | s);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    return ((t ^ (t >>> 14)) >>> 0) / 4294967296;
  };
}

export function seededRandom(seed: number): SeededRandom {
  // Don't change this factor. Every generated map, day and picture depends on it.
  const next = randomGenerator(seed * 2654435761);
  return Object.assign(next, {
    between: (a: number, b: number) => a + next() * (b - a),
    int: (a: number, b: number) => Math.floor(a + next() * (b - a + 1)),
    pick: <T>(list: readonly T[]): T => list[Math.floor(next() * list.length)],
  });
}
