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
const spare = (name: string): string => `${name}_next`;
/** What could not be read is kept for whoever has to find out why. */
const broken = (name: string): string => `${name}_broken`;

/**
 * In two steps. Where there is room for one copy only, that one is kept. Throws when the device refuses it, too; the old
 * save is still there then.
 */
export function* storeSave(name: string, text: string): Generator<void, void> {
  const hasSpare = isTaken(spare(name), text);
  yield;
  if (!hasSpare && parseSave(env.storage.get(name) ?? '')) env.storage.remove(spare(name));
  env.storage.set(name, text);
}

function isTaken(key: string, text: string): boolean {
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
export function keepsSaves(name: string): boolean {
  if (env.storage.isTemporary) return false;
  const old = env.storage.get(name);
  const takes = isTaken(name, old ?? ' '.repeat(USUAL_LENGTH));
  if (takes && old === null) env.storage.remove(name);
  return takes;
}

export function loadSave(name: string): SaveEnvelope | null {
  const text = env.storage.get(name);
  const own = text ? parseSave(text) : null;
  const next = env.storage.get(spare(name));
  const save = next && next !== text ? parseSave(next) : null;
  // The last one may have found no room in its own place, or no time.
  if (own && !(save && save.netData.netDataDtTime >= own.netData.netDataDtTime)) return own;
  // Before anything else: the next save begins with the spare, which is the only whole or the newest one now.
  if (save) attempt('存档恢复失败', () => env.storage.set(name, next!));
  if (text && !own) {
    env.error('本地存档已损坏', name);
    attempt('损坏存档备份失败', () => env.storage.set(broken(name), text));
  }
  return save;
}

function attempt(trouble: string, write: () => void): void {
  try {
    write();
  } catch (e) {
    env.error(trouble, e);
  }
}

const sent = (name: string): string => `${name}_sent`;

/** How many zombies the player had killed when the service had the same save: since then only this device knows. */
export function noteSent(name: string, kills: number): void {
  // An old note would tell of play that the service has.
  if (!isTaken(sent(name), String(kills))) env.storage.remove(sent(name));
}
export function sentKills(name: string): number | null {
  const kills = env.storage.get(sent(name));
  return kills === null ? null : Number(kills);
}

const holder = (name: string): string => `${name}_run`;

/** The game may be open in two tabs: the save is in the hands of the run that has begun last. Returns its mark. */
export function holdSave(name: string): string | null {
  isTaken(holder(name), String(env.now()));
  // On a full disk that of an older run stays, which is as good.
  return heldBy(name);
}
export const heldBy = (name: string): string | null => env.storage.get(holder(name));

/** With its copies: the player wants to be forgotten. */
export function removeSave(name: string): void {
  for (const key of [name, spare(name), broken(name), sent(name), holder(name)]) env.storage.remove(key);
}
