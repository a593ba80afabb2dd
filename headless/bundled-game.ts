import { mkdirSync, mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { join, relative } from 'node:path';
import { fileURLToPath } from 'node:url';
import { build, type InlineConfig, type Plugin } from 'vite';

const root = fileURLToPath(new URL('..', import.meta.url));
const GAME = join(root, 'src');
/**
 * The bundle is stored in `node_modules` because vitest loads files from there unchanged. It would transform files in
 * any other folder again for each test file.
 */
const BUILD_FOLDER = join(root, 'node_modules/.cache/night-camp');
const BROWSER_ONLY = /^src\/(main|engine\/render\/fetch-worker)\.ts$/;

/** Options for building the game to run in Node.js. */
export const headlessBuild = {
  configFile: false,
  root,
  logLevel: 'error',
  publicDir: false,
  ssr: { noExternal: true },
} satisfies InlineConfig;

/** Bundles the whole game into one file, with one entry point per module. A module runs only when it is imported. */
async function buildGame(): Promise<string> {
  mkdirSync(BUILD_FOLDER, { recursive: true });
  const folder = mkdtempSync(join(BUILD_FOLDER, 'game-'));
  process.on('exit', () => rmSync(folder, { recursive: true, force: true }));
  const modules = readdirSync(GAME, { recursive: true, encoding: 'utf8' })
    .map((path) => join('src', path).replaceAll('\\', '/'))
    .filter((path) => path.endsWith('.ts') && !BROWSER_ONLY.test(path));
  await build({
    ...headlessBuild,
    build: {
      ssr: true,
      outDir: folder,
      target: 'node20',
      sourcemap: true,
      rolldownOptions: {
        input: Object.fromEntries(modules.map((path) => [path, path])),
        preserveEntrySignatures: 'strict',
        output: {
          entryFileNames: '[name].mjs',
          chunkFileNames: '[name].mjs',
          keepNames: true,
          strictExecutionOrder: true,
          codeSplitting: { groups: [{ name: 'game', test: /./ }] },
        },
      },
    },
  });
  return folder;
}

/** A plugin that loads the bundled game in tests. Loading its seven hundred modules separately would take seconds. */
export function bundledGame(): Plugin {
  let bundle: Promise<string> | undefined;
  let isWatching = false;
  return {
    name: 'bundled-game',
    enforce: 'pre',
    configResolved: ({ test }) => {
      isWatching = test?.watch ?? false;
    },
    async resolveId(source, importer, options) {
      if (isWatching || !importer || !/^[./]/.test(source)) return null;
      const found = await this.resolve(source, importer, { ...options, skipSelf: true });
      if (!found?.id.startsWith(GAME) || found.id.includes('?')) return found;
      return join(await (bundle ??= buildGame()), `${relative(root, found.id)}.mjs`);
    },
  };
}
