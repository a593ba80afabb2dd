/** What the browser's storage holds when `npm run day` opens the game. */
import { boot } from '../../../headless/harness';
import { prepareSave } from '../shots/saves';

export type StorageEntries = [key: string, text: string][];

/** `cacheName` of a game that nobody has logged in to. */
const HEADLESS_SAVE_NAME = 'wunpa2_gd_data';

/** The sample save of `npm run shots`. */
export async function sampleSave(now: number): Promise<StorageEntries> {
  const storage = new Map<string, string>();
  const { gd } = await boot({ now, storage, prepare: prepareSave.rich });
  gd.writeLocalSave();
  return [...storage];
}

/** Adds an account with this key to a headless game's save. The page logs in with it and finds the save. */
export function withAccount(save: StorageEntries, key: string): StorageEntries {
  const accounts = { current: key, names: {}, saves: { [key]: HEADLESS_SAVE_NAME } };
  return [['hostAccounts', JSON.stringify(accounts)], ...save];
}
