import { decodeAtlasPage, env, NotFound, type AssetSource } from '../engine';

/** Storage key of the names of the updates' folders. */
const FOLDERS_KEY = 'HotUpdateSearchPaths';
/** Storage key of the build for which the updates were downloaded. */
const BUILD_ID = 'HotUpdateEdition';
/** Each update has a folder of its own, which is used once it is complete. */
const FOLDER = 'remote-asset';
export const nextFolder = (): string => `${FOLDER}-${updateFolders().length}`;

/** Where downloaded files lie: the browser's Cache Storage, by URL. */
export interface Folder {
  match(url: string): Promise<Response | undefined>;
  put(url: string, file: Response): Promise<void>;
}
export interface FolderStore {
  open(name: string): Promise<Folder>;
  delete(name: string): Promise<boolean>;
}

/** Null in a browser that forbids it, or on an address without https. */
export async function folderStore(): Promise<FolderStore | null> {
  const { caches } = globalThis as { caches?: FolderStore };
  try {
    await caches?.open(FOLDER);
    return caches ?? null;
  } catch {
    return null;
  }
}

/** Whether so many bytes more can be stored. True where the browser doesn't say. */
export async function hasSpace(bytes: number): Promise<boolean> {
  const estimate = await globalThis.navigator?.storage?.estimate?.().catch(() => undefined);
  return (estimate?.quota ?? Infinity) - (estimate?.usage ?? 0) > bytes;
}

function storedFolders(): string[] {
  try {
    const folders: unknown = JSON.parse(env.storage.get(FOLDERS_KEY) ?? '[]');
    return Array.isArray(folders) ? folders.filter((name) => typeof name === 'string') : [];
  } catch {
    return [];
  }
}

/** Identifies this page with its tables and pictures, see src/page/prefetch.ts. */
const buildId = (): string => (globalThis as { buildId?: string }).buildId ?? '';

/**
 * Names of the folders (caches) with updates, the newest first: their files replace those of the page. An update needs
 * the other files of the page for which it was downloaded, so it isn't used with another.
 */
export const updateFolders = (): string[] => ((env.storage.get(BUILD_ID) ?? '') === buildId() ? storedFolders() : []);

export function setUpdateFolders(folders: readonly string[]): void {
  env.storage.set(FOLDERS_KEY, JSON.stringify([...new Set(folders)]));
  env.storage.set(BUILD_ID, buildId());
}

/** Everything that was ever downloaded. */
export async function deleteUpdates(store: FolderStore): Promise<void> {
  const old = storedFolders();
  setUpdateFolders([]);
  for (const name of old) await store.delete(name);
}

/** The page's files, or newer ones where an update has them. */
export function updatedSource(source: AssetSource, assets = 'assets/'): AssetSource {
  async function find<Found>(path: string, read: (file: Response) => Promise<Found>, readOwn: () => Promise<Found>) {
    const folders = updateFolders();
    const store = folders.length ? await folderStore() : null;
    for (const name of store ? folders : []) {
      const file = await (await store!.open(name)).match(assets + path);
      if (file) return read(file);
    }
    try {
      return await readOwn();
    } catch (error) {
      // The update needs a file that is gone: the next start uses the page's own files.
      if (error instanceof NotFound && store) await deleteUpdates(store);
      throw error;
    }
  }
  return {
    json: (path, signal) =>
      find<unknown>(
        path,
        (file) => file.json(),
        () => source.json(path, signal),
      ),
    bytes: (path, signal) =>
      find(
        path,
        (file) => file.arrayBuffer(),
        () => source.bytes(path, signal),
      ),
    image: (path, signal, isReducible) =>
      find(
        path,
        async (file) => decodeAtlasPage(await file.blob(), isReducible),
        () => source.image(path, signal, isReducible),
      ),
  };
}
