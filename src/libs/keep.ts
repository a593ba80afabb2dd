import { env } from '../engine';

/** Stores a text on the device. One that refuses is no reason to stop. */
export function keep(key: string, text: string): void {
  try {
    env.storage.set(key, text);
  } catch (error) {
    env.error('无法保存', key, error);
  }
}
