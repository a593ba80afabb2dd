import { env } from '../../engine';
import { signature } from '../../libs/network/encrypt/signature';
import type { SaveEnvelope } from '.';

/** Digest by which a changed record is noticed, over its JSON text. */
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

/** Where a new save waits until it stands in its own place: of the two, one is whole at any moment. */
const nextKey = (name: string): string => `${name}_next`;
/** What could not be read is kept for whoever has to find out why. */
const brokenKey = (name: string): string => `${name}_broken`;

/**
 * In two steps. Where there is room for one copy only, that one is kept. Throws when the device refuses it, too; the old
 * save is still there then.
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

/** Letters of a save after some weeks. */
const USUAL_LENGTH = 60_000;

/** Whether this device remembers what is played: a private window doesn't, nor does a full disk. */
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
  // The last one may have found no room in its own place, or no time.
  if (own && !(save && save.netData.netDataDtTime >= own.netData.netDataDtTime)) return own;
  // Before anything else: the next save begins with the spare, which is the only whole or the newest one now.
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

const sentKey = (name: string): string => `${name}_sent`;

/** How many zombies the player had killed when the service had the same save: since then only this device knows. */
export function noteSentKills(name: string, kills: number): void {
  // An old note would tell of play that the service has.
  if (!tryWrite(sentKey(name), String(kills))) env.storage.remove(sentKey(name));
}
export function sentKills(name: string): number | null {
  const kills = env.storage.get(sentKey(name));
  return kills === null ? null : Number(kills);
}

const ownerKey = (name: string): string => `${name}_run`;

/** The game may be open in two tabs: the save is in the hands of the run that has begun last. Returns its mark. */
export function claimSave(name: string): string | null {
  tryWrite(ownerKey(name), String(env.now()));
  // On a full disk that of an older run stays, which is as good.
  return saveOwner(name);
}
export const saveOwner = (name: string): string | null => env.storage.get(ownerKey(name));

/** With its copies: the player wants to be forgotten. */
export function removeSave(name: string): void {
  for (const key of [name, nextKey(name), brokenKey(name), sentKey(name), ownerKey(name)]) env.storage.remove(key);
}
