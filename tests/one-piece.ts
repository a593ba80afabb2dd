import { mkdirSync, mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { join, relative } from 'node:path';
import { fileURLToPath } from 'node:url';
import { build, type InlineConfig, type Plugin } from 'vite';

const root = fileURLToPath(new URL('..', import.meta.url));
const GAME = join(root, 'src');
/** Only what lies below `node_modules` is loaded as it is: anything else would be built anew for each file of tests. */
const BUILT = join(root, 'node_modules/.cache/night-camp');
/** What only a browser can run. */
const PAGE = /^src\/(main|engine\/render\/fetch-worker)\.ts$/;

/** How the game is built to run in Node.js. */
export const headless = {
  configFile: false,
  root,
  logLevel: 'error',
  publicDir: false,
  ssr: { noExternal: true },
} satisfies InlineConfig;

/** Puts the whole game into one file, with a door for each module. Nothing in it runs before it is asked for. */
async function bind(): Promise<string> {
  mkdirSync(BUILT, { recursive: true });
  const folder = mkdtempSync(join(BUILT, 'game-'));
  process.on('exit', () => rmSync(folder, { recursive: true, force: true }));
  const modules = readdirSync(GAME, { recursive: true, encoding: 'utf8' })
    .map((path) => join('src', path).replaceAll('\\', '/'))
    .filter((path) => path.endsWith('.ts') && !PAGE.test(path));
  await build({
    ...headless,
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

/** Tests get the game in one piece: each of their files loads it anew, and seven hundred modules take seconds. */
export function onePiece(): Plugin {
  let bound: Promise<string> | undefined;
  let isWatching = false;
  return {
    name: 'one-piece',
    enforce: 'pre',
    configResolved: ({ test }) => {
      isWatching = test?.watch ?? false;
    },
    async resolveId(source, importer, options) {
      if (isWatching || !importer || !/^[./]/.test(source)) return null;
      const found = await this.resolve(source, importer, { ...options, skipSelf: true });
      if (!found?.id.startsWith(GAME) || found.id.includes('?')) return found;
      return join(await (bound ??= bind()), `${relative(root, found.id)}.mjs`);
    },
  };
}
