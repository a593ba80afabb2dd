import type { Dict } from '../record';

/** The smallest positive number that isn't a key of the bag. Keys of removed entries are used again. */
export function freeKey(bag: Dict<unknown>): number {
  let key = 1;
  while (key in bag) key++;
  return key;
}

/** Returns whether the entry was new to the list. */
export function addOnce<T>(list: T[], entry: T): boolean {
  if (list.includes(entry)) return false;
  list.push(entry);
  return true;
}

/** Returns whether the entry was in the list. */
export function removeFrom<T>(list: T[], entry: T): boolean {
  const at = list.indexOf(entry);
  if (at >= 0) list.splice(at, 1);
  return at >= 0;
}
