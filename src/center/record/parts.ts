/** A dictionary with string keys, as in JSON. Numbers also work as keys. */
export type Dict<Entry> = Record<string, Entry>;

/** Server time in milliseconds. 0 means never. */
export type Time = number;
export const DAY = 86_400_000;

/** How often something was done on the day of `lastTime`. */
export interface DailyCount {
  num: number;
  lastTime: Time;
}

/**
 * Creates an empty formation with six positions. A position contains a companion's uid, 0 for the player's hero, or -1
 * if it is empty.
 */
export const emptyFormation = (): number[] => [-1, -1, -1, -1, -1, -1];
