import { env } from '../engine';

/** Stores a text on the device. Returns whether this succeeded. The game continues after a failure. */
export function saveText(key: string, text: string): boolean {
  try {
    env.storage.set(key, text);
    return true;
  } catch (error) {
    env.error('无法保存', key, error);
    return false;
  }
}
