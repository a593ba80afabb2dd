import { env } from '../../engine';
import { signature } from '../../libs/network/encrypt/signature';
import type { SaveEnvelope } from '.';

/**
 * Calculates the digest of a save's JSON text, which is meant to detect modified saves, but is currently not checked
 * (see `FIRST_CHECKED_VERSION` in hub/start.ts).
 */
export const recordDigest = (record: string): string => signature(1, 1, record);

/** Parses a save. Returns null if the text isn't a valid save. */
export function parseSave(text: string): SaveEnvelope | null {
  try {
    const save: unknown = JSON.parse(text);
    return save instanceof Object && 'netData' in save && save.netData instanceof Object
      ? (save as SaveEnvelope)
      : null;
  } catch {
    return null;
  }
}

/**
 * Key of the second copy. The copies are never written at the same time, so at least one of them is always complete.
 */
const nextKey = (name: string): string => `${name}_next`;
/** Key under which an unreadable save is kept for analysis. */
const brokenKey = (name: string): string => `${name}_broken`;

/**
 * Writes both copies of the save, one per step. If there is only room for one, only the main copy is written. If that
 * fails too, throws an error and keeps the old save.
 */
export function* storeSave(name: string, text: string): Generator<void, void> {
  const hasSpare = tryWrite(nextKey(name), text);
  yield;
  if (!hasSpare && parseSave(env.storage.get(name) ?? '')) env.storage.remove(nextKey(name));
  env.storage.set(name, text);
}

function tryWrite(key: string, text: string): boolean {
  try {
    env.storage.set(key, text);
    return true;
  } catch {
    return false;
  }
}

/** Typical length of a save after several weeks of play. */
const USUAL_LENGTH = 60_000;

/** Whether this device can store a save. This isn't possible in a private window or if the disk is full. */
export function canStoreSave(name: string): boolean {
  if (env.storage.isTemporary) return false;
  const old = env.storage.get(name);
  const takes = tryWrite(name, old ?? ' '.repeat(USUAL_LENGTH));
  if (takes && old === null) env.storage.remove(name);
  return takes;
}

export function loadSave(name: string): SaveEnvelope | null {
  const text = env.storage.get(name);
  const own = text ? parseSave(text) : null;
  const next = env.storage.get(nextKey(name));
  const save = next && next !== text ? parseSave(next) : null;
  // The second copy may be newer if the main copy couldn't be written, or if the game was closed before writing it.
  if (own && !(save && save.netData.netDataDtTime >= own.netData.netDataDtTime)) return own;
  // Restore the main copy now. The next write begins with the second copy, which is currently the only good one.
  if (save) logErrors('存档恢复失败', () => env.storage.set(name, next!));
  if (text && !own) {
    env.error('本地存档已损坏', name);
    logErrors('损坏存档备份失败', () => env.storage.set(brokenKey(name), text));
  }
  return save;
}

function logErrors(message: string, write: () => void): void {
  try {
    write();
  } catch (e) {
    env.error(message, e);
  }
}

const uploadedKillsKey = (name: string): string => `${name}_sent`;

/** Stores the number of kills in the last uploaded save. Later kills are only known to this device. */
export function noteKillsInUploadedSave(name: string, kills: number): void {
  // If the number can't be updated, remove it. Otherwise, kills that were already uploaded would seem to be missing at
  // the service.
  if (!tryWrite(uploadedKillsKey(name), String(kills))) env.storage.remove(uploadedKillsKey(name));
}
export function killsInUploadedSave(name: string): number | null {
  const kills = env.storage.get(uploadedKillsKey(name));
  return kills === null ? null : Number(kills);
}

const ownerKey = (name: string): string => `${name}_run`;

/** Makes this tab the owner of the save and returns the tab's id. Only the newest tab may write the save. */
export function makeTabOwner(name: string): string | null {
  tryWrite(ownerKey(name), String(env.now()));
  // If the disk is full, the id of an earlier tab remains, and this tab uses it too.
  return owningTab(name);
}
/** Id of the tab that may write the save. */
export const owningTab = (name: string): string | null => env.storage.get(ownerKey(name));

/** Deletes all copies of the save and all related keys. */
export function removeSave(name: string): void {
  for (const key of [name, nextKey(name), brokenKey(name), uploadedKillsKey(name), ownerKey(name)])
    env.storage.remove(key);
}
