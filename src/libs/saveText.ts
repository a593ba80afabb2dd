import { env } from '../engine';

/** Stores text on the device. Returns false instead of throwing an error if this fails. */
export function saveText(key: string, text: string): boolean {
  try {
    env.storage.set(key, text);
    return true;
  } catch (error) {
    env.error('无法保存', key, error);
    return false;
  }
}
