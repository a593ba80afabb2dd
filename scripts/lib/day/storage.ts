/** Provides the contents of the browser's storage for `npm run day`. */
import { boot } from '../../../headless/harness';
import { prepareSave } from '../shots/saves';

export type StorageEntries = [key: string, text: string][];

/** The storage key of the save (`cacheName`) in a game without a login. */
const HEADLESS_SAVE_NAME = 'wunpa2_gd_data';

/** Returns the sample save of `npm run shots`. */
export async function sampleSave(now: number): Promise<StorageEntries> {
  const storage = new Map<string, string>();
  const { gd } = await boot({ now, storage, prepare: prepareSave.rich });
  gd.writeLocalSave();
  return [...storage];
}

/** Adds an account with this key to the save of a headless game. The page logs in with the key and finds the save. */
export function withAccount(save: StorageEntries, key: string): StorageEntries {
  const accounts = { current: key, names: {}, saves: { [key]: HEADLESS_SAVE_NAME } };
  return [['hostAccounts', JSON.stringify(accounts)], ...save];
}
