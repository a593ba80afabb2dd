import { env } from '../../engine';
import { signature } from '../../libs/network/encrypt/signature';
import type { SaveEnvelope } from '.';

/** Digest of a save's JSON text. It would show a changed save, but none has the version from which it is checked. */
export const recordDigest = (record: string): string => signature(1, 1, record);

/** A save from its text, or null when it is none. */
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

/** Key of the second copy. Both are written one after the other, so that one is always complete. */
const nextKey = (name: string): string => `${name}_next`;
/** Key under which an unreadable save is kept, to find out what happened. */
const brokenKey = (name: string): string => `${name}_broken`;

/**
 * Writes both copies in two steps. If there is room for only one, the main copy is written. If that fails, it throws,
 * and the old save stays.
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

/** Length of a save after some weeks. */
const USUAL_LENGTH = 60_000;

/** Whether this device can keep a save: not in a private window, nor on a full disk. */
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
  // The second copy may be the newer one, if the main copy couldn't be written or the game was closed in between.
  if (own && !(save && save.netData.netDataDtTime >= own.netData.netDataDtTime)) return own;
  // Restored at once: the next write begins with the second copy, which is the only good one now.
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

/** Notes the player's kills in the last uploaded save. Kills beyond that are only known to this device. */
export function noteKillsInUploadedSave(name: string, kills: number): void {
  // An outdated number would count uploaded kills as unknown to the service.
  if (!tryWrite(uploadedKillsKey(name), String(kills))) env.storage.remove(uploadedKillsKey(name));
}
export function killsInUploadedSave(name: string): number | null {
  const kills = env.storage.get(uploadedKillsKey(name));
  return kills === null ? null : Number(kills);
}

const ownerKey = (name: string): string => `${name}_run`;

/** Makes this tab the owner of the save, since only the newest tab writes it. Returns the tab's id. */
export function makeTabOwner(name: string): string | null {
  tryWrite(ownerKey(name), String(env.now()));
  // On a full disk an older id stays, which works as well.
  return owningTab(name);
}
/** Id of the tab that may write the save. */
export const owningTab = (name: string): string | null => env.storage.get(ownerKey(name));

/** Deletes the save with all copies and notes. */
export function removeSave(name: string): void {
  for (const key of [name, nextKey(name), brokenKey(name), uploadedKillsKey(name), ownerKey(name)])
    env.storage.remove(key);
}
