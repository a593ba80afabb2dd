/** Keyed by text, as JSON keeps it: numbers serve as keys, too. */
export type Dict<Entry> = Record<string, Entry>;

/** Milliseconds of server time; 0 means never. */
export type Time = number;
export const DAY = 86_400_000;

/** How often something was done on the day of `lastTime`. */
export interface DailyCount {
  num: number;
  lastTime: Time;
}

/** Six places of a formation: a companion's uid, 0 for the player's hero, -1 for nobody. */
export const emptyFormation = (): number[] => [-1, -1, -1, -1, -1, -1];
