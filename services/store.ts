import { mkdir, open, readFile, rename, rm } from 'node:fs/promises';
import { dirname, join } from 'node:path';

/** Keeps texts by name, such as "accounts/1001". */
export interface Store {
  read(name: string): Promise<string | null>;
  write(name: string, text: string): Promise<void>;
  remove(name: string): Promise<void>;
}

export const memoryStore = (texts = new Map<string, string>()): Store => ({
  read: async (name) => texts.get(name) ?? null,
  write: async (name, text) => void texts.set(name, text),
  remove: async (name) => void texts.delete(name),
});

/** One file for each name. A cut while writing leaves the old one whole. */
export function fileStore(folder: string): Store {
  const fileOf = (name: string): string => join(folder, `${name}.json`);
  return {
    async read(name) {
      try {
        return await readFile(fileOf(name), 'utf8');
      } catch (error) {
        if ((error as NodeJS.ErrnoException).code === 'ENOENT') return null;
        throw error;
      }
    },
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
  };
}
