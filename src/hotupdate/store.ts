import { env, type AssetSource } from '../engine';

const SEARCH_PATHS = 'HotUpdateSearchPaths';
/** Each update has a folder of its own, which counts once it is complete. */
const FOLDER = 'remote-asset';
export const nextFolder = (): string => `${FOLDER}-${searchPaths().length}`;

/** Where downloaded files lie: the browser's own store of answers, by address. */
export interface Folder {
  match(url: string): Promise<Response | undefined>;
  put(url: string, file: Response): Promise<void>;
}
export interface FolderStore {
  open(name: string): Promise<Folder>;
  delete(name: string): Promise<boolean>;
}

/** None in a browser that forbids it, or on an address that isn't safe. */
export async function folders(): Promise<FolderStore | null> {
  const { caches } = globalThis as { caches?: FolderStore };
  try {
    await caches?.open(FOLDER);
    return caches ?? null;
  } catch {
    return null;
  }
}

/** Folders that are asked before the files that came with the page, the newest first. */
export function searchPaths(): string[] {
  try {
    const paths: unknown = JSON.parse(env.storage.get(SEARCH_PATHS) ?? '[]');
    return Array.isArray(paths) ? paths.filter((path) => typeof path === 'string') : [];
  } catch {
    return [];
  }
}

export const setSearchPaths = (paths: readonly string[]): void =>
  env.storage.set(SEARCH_PATHS, JSON.stringify([...new Set(paths)]));

/** The files that came with the page, and before them what has been updated since. */
export function updatedSource(source: AssetSource, assets = 'assets/'): AssetSource {
  const find = async (path: string): Promise<Response | undefined> => {
    const paths = searchPaths();
    const store = paths.length ? await folders() : null;
    for (const name of store ? paths : []) {
      const file = await (await store!.open(name)).match(assets + path);
      if (file) return file;
    }
    return undefined;
  };
  return {
    json: async (path, stop) => (await (await find(path))?.json()) ?? source.json(path, stop),
    bytes: async (path, stop) => (await (await find(path))?.arrayBuffer()) ?? source.bytes(path, stop),
    image: async (path, stop) => {
      const file = await find(path);
      if (!file) return source.image(path, stop);
      const pixels = await createImageBitmap(await file.blob(), { premultiplyAlpha: 'premultiply' });
      return { pixels, width: pixels.width, height: pixels.height };
    },
  };
}
