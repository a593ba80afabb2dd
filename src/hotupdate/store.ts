import { decodeAtlasPage, env, NotFound, type AssetSource } from '../engine';

/** Storage key for the names of the folders that contain updates. */
const FOLDERS_KEY = 'HotUpdateSearchPaths';
/** Storage key for the id of the build to which the updates belong. */
const BUILD_ID = 'HotUpdateEdition';
/** Name prefix of the folders. Each update has its own folder, which isn't used until it is complete. */
const FOLDER = 'remote-asset';
export const nextFolder = (): string => `${FOLDER}-${updateFolders().length}`;

/** A folder with downloaded files. Each folder is a cache in the browser's Cache Storage, and its keys are URLs. */
export interface Folder {
  match(url: string): Promise<Response | undefined>;
  put(url: string, file: Response): Promise<void>;
}
export interface FolderStore {
  open(name: string): Promise<Folder>;
  delete(name: string): Promise<boolean>;
}

/** Returns the browser's Cache Storage, or null if the browser blocks it or the page wasn't loaded over https. */
export async function folderStore(): Promise<FolderStore | null> {
  const { caches } = globalThis as { caches?: FolderStore };
  try {
    await caches?.open(FOLDER);
    return caches ?? null;
  } catch {
    return null;
  }
}

/** Whether there is space for this number of bytes. Also true if the browser doesn't report the available space. */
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

/** Identifies the page's build, including its tables and pictures. See src/page/prefetch.ts. */
const buildId = (): string => (globalThis as { buildId?: string }).buildId ?? '';

/**
 * Names of the folders that contain updates, newest first. Their files replace those of the page. An update contains
 * only the files that differ from those of a particular build, so it can't be used with any other build.
 */
export const updateFolders = (): string[] => ((env.storage.get(BUILD_ID) ?? '') === buildId() ? storedFolders() : []);

export function setUpdateFolders(folders: readonly string[]): void {
  env.storage.set(FOLDERS_KEY, JSON.stringify([...new Set(folders)]));
  env.storage.set(BUILD_ID, buildId());
}

export async function deleteUpdates(store: FolderStore): Promise<void> {
  const old = storedFolders();
  setUpdateFolders([]);
  for (const name of old) await store.delete(name);
}

/** Loads files from the updates, or from `source` if no update contains them. */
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
      // The update requires a file that no longer exists on the server. The next start will use the page's own files.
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
