import { env } from '../engine';

/** Stores a text on the device, and returns whether it took it. One that refuses is no reason to stop. */
export function saveText(key: string, text: string): boolean {
  try {
    env.storage.set(key, text);
    return true;
  } catch (error) {
    env.error('无法保存', key, error);
    return false;
  }
}
