import { mkdir, open, readdir, readFile, rename, rm } from 'node:fs/promises';
import { dirname, join } from 'node:path';

/** Keeps texts by name, such as "accounts/1001". */
export interface Store {
  read(name: string): Promise<string | null>;
  write(name: string, text: string): Promise<void>;
  remove(name: string): Promise<void>;
  /** What is kept as "folder/…", without the folder. */
  names(folder: string): Promise<string[]>;
}

export const memoryStore = (texts = new Map<string, string>()): Store => ({
  read: async (name) => texts.get(name) ?? null,
  write: async (name, text) => void texts.set(name, text),
  remove: async (name) => void texts.delete(name),
  names: async (folder) =>
    [...texts.keys()].flatMap((name) => (name.startsWith(`${folder}/`) ? [name.slice(folder.length + 1)] : [])),
});

/** What isn't there is no fault. Everything else is: nobody may take a folder that can't be read for an empty one. */
const orMissing =
  <None>(none: None) =>
  (error: NodeJS.ErrnoException): None => {
    if (error.code === 'ENOENT') return none;
    throw error;
  };

/** One file for each name. A cut while writing leaves the old one whole. */
export function fileStore(root: string): Store {
  const fileOf = (name: string): string => join(root, `${name}.json`);
  return {
    read: (name) => readFile(fileOf(name), 'utf8').catch(orMissing(null)),
    async write(name, text) {
      const file = fileOf(name);
      const aside = `${file}.new`;
      await mkdir(dirname(file), { recursive: true });
      const handle = await open(aside, 'w', 0o600);
      try {
        await handle.writeFile(text);
        await handle.sync();
      } finally {
        await handle.close();
      }
      await rename(aside, file);
    },
    remove: (name) => rm(fileOf(name), { force: true }),
    async names(folder) {
      const files = await readdir(join(root, folder)).catch(orMissing<string[]>([]));
      return files.flatMap((file) => (file.endsWith('.json') ? [file.slice(0, -'.json'.length)] : []));
    },
  };
}
