import type { Dict } from '../record';

/** Returns the smallest positive number that isn't a key of the bag. Keys of removed entries are therefore reused. */
export function freeKey(bag: Dict<unknown>): number {
  let key = 1;
  while (key in bag) key++;
  return key;
}

/** Adds the entry if the list doesn't contain it. Returns whether it was added. */
export function addOnce<T>(list: T[], entry: T): boolean {
  if (list.includes(entry)) return false;
  list.push(entry);
  return true;
}

/** Removes the entry from the list. Returns whether the list contained it. */
export function removeFrom<T>(list: T[], entry: T): boolean {
  const at = list.indexOf(entry);
  if (at >= 0) list.splice(at, 1);
  return at >= 0;
}
