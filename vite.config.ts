import { existsSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join, resolve, sep } from 'node:path';
import { fileURLToPath } from 'node:url';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import type { Plugin } from 'vite';
import { defineConfig } from 'vitest/config';
import { Cache, CACHE, hash } from './art/build/cache.ts';
import { applySettings } from './src/configs/settings.ts';
import { LOW_PIXEL_RATIO, lowResPath } from './src/engine/bundle-index.ts';
import { bundledGame } from './tests/bundled-game.ts';

// Throws for a name that doesn't exist.
applySettings(JSON.parse(process.env.VITE_SETTINGS ?? '{}'));

const keepNames = { class: true, function: false };

/** Imports of the built game wait for their files, see `fetchCode`. The build names all files of an import. */
const retriedImports: Plugin = {
  name: 'retried-imports',
  apply: 'build',
  enforce: 'pre',
  load: {
    filter: { id: /vite\/preload-helper/ },
    handler: () => `
      import { fetchCode } from ${JSON.stringify(fileURLToPath(new URL('src/engine/render/browser-source.ts', import.meta.url)))};
      const { imports = {} } = JSON.parse(document.querySelector('script[type=importmap]')?.textContent ?? '{}');
      const addressOf = (file, from) => (file in imports ? new URL(imports[file], document.baseURI) : new URL(file, from)).href;
      export const __vitePreload = (load, files, from) =>
        fetchCode((files ?? []).map((file) => addressOf(file, from))).then(load);
      export const __vitePreloadThunk = (...all) => __vitePreload(...all).then((thunk) => thunk?.());`,
  },
};

const ART = 'generated/public';

/** Code that the start panel needs. */
const PANEL_CODE = ['hub', 'loading', 'screen-host'];
/** What comes one after the other while a slow phone is still busy with the panel. */
const CAMP_CODE = ['actions', 'pieces', 'hud'];
/** Milliseconds for which the start's pictures have the line to themselves, from their first bytes on. */
const PICTURES_HEAD_START = 800;

/**
 * What the start panel waits for comes along with the page's first code, not after it (`prefetched` in browser-source.ts takes
 * it): the line is never idle while the phone is busy. Pictures are the last: the code logs the player in meanwhile.
 */
const prefetchStart: Plugin = {
  name: 'prefetch-start',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler: (html, { path, bundle = {} }) => {
      // Pages for measuring begin with all code.
      if (path !== '/index.html') return html;
      const [extra] = /(hub|actions|pieces|hud)-[^"]*js/.exec(html) ?? [];
      if (extra) throw new Error(`the page begins with ${extra}: something of "core" imports it`);
      const read = (file: string): string => readFileSync(`${ART}/assets/${file}`, 'utf8');
      const { pages: atlasPages } = JSON.parse(read('start/index.json')) as { pages: string[] };
      const { json } = JSON.parse(read('async/index.json')) as { json: Record<string, string> };
      // Where updates are kept on the phone, what is asked for here might be read by nobody, and keep its connection.
      const mayBeNewer = 'manifestUrl' in JSON.parse(process.env.VITE_SETTINGS ?? '{}');
      const chunks = Object.values(bundle).filter((file) => file.type === 'chunk');
      const codeOf = (name: string): string => chunks.find((file) => file.name === name)!.fileName;
      const tablesOf = (folder: string): string[] =>
        Object.keys(json).flatMap((name) => (name.startsWith(folder) ? `assets/async/${json[name]}` : []));
      const first = [
        ...PANEL_CODE.map(codeOf),
        ...['async', 'resRemote'].map((name) => `assets/${name}/index.json`),
        ...tablesOf('Tables/'),
      ];
      const camp = [...CAMP_CODE.map(codeOf), ...tablesOf('Levels/')];
      const filesOf = (names: string[]): string => JSON.stringify(names.map((name) => `assets/start/${name}`));
      const prefetchScript = `const request = (priority, files, after) => files.map((file) => {
        const controller = new AbortController();
        const cache = /index.json/.test(file) ? 'no-cache' : 'default';
        const get = () => fetch(file, { cache, priority, signal: controller.signal });
        const response = (after ? after.then(get) : get()).catch(() => null);
        prefetched[file] = { controller, response };
        return response;
      });
      request('high', ${JSON.stringify([...(mayBeNewer ? [] : first), 'assets/start/index.json'])});
      const headStart = () => new Promise((resolve) => setTimeout(resolve, ${PICTURES_HEAD_START}));
      // As "fitViewport" counts them.
      const density = devicePixelRatio * (innerWidth * 3 <= innerHeight * 2 ? innerWidth / 720 : innerHeight / 1280);
      const pictures = density <= ${LOW_PIXEL_RATIO} || navigator.deviceMemory <= 2 ? ${filesOf(atlasPages.map(lowResPath))} : ${filesOf(atlasPages)};
      let last = Promise.all(request('low', pictures)).then(headStart);
      for (const file of ${JSON.stringify(mayBeNewer ? [] : camp)}) [last] = request('low', [file], last);`;
      const font = read('font/font.css').trim().replaceAll('url(', 'url(assets/font/');
      const fontLinks = (font.match(/assets\/font\/(latin|start)[^)]*/g) ?? []).map(
        (file) => `<link rel="preload" as="font" type="font/woff2" crossorigin href="${file}" />`,
      );
      // What an update is kept for, see hotupdate/store.ts: another page names other files.
      const buildId = hash(html, ...['start', 'async', 'resRemote'].map((bundle) => read(`${bundle}/index.json`)));
      return html
        .replace(/<link rel="stylesheet" href="[^"]*font\.css"[^>]*>/, `${fontLinks.join('')}<style>${font}</style>`)
        .replace(
          '<script type="module"',
          `<script>var buildId = '${buildId}', prefetched = {}; ${prefetchScript}</script>\n    $&`,
        );
    },
  },
};

/**
 * Browsers read a function only when it is first called: each first screen and first fight would begin with a stutter. Those
 * that know this line read all of them while the file comes, beside the game's own thread.
 */
const EAGER_PARSING = '//# allFunctionsCalledOnLoad\n';

const eagerParsing: Plugin = {
  name: 'eager-parsing',
  apply: 'build',
  generateBundle: {
    order: 'post',
    // It counts only as the first line, before all that others put there.
    handler(_, bundle) {
      for (const file of Object.values(bundle)) if (file.type === 'chunk') file.code = EAGER_PARSING + file.code;
    },
  },
};

/** The page for browsers that know no import maps: its code names files as they are. */
const OLD_PAGE = 'old.html';

/**
 * A file that imports others by their hashed names changes whenever one of them does: one changed word would make players
 * fetch all code again. So files import each other by bare names, and only the page's import map has the hashed ones.
 */
const importMap: Plugin = {
  name: 'import-map',
  apply: 'build',
  enforce: 'post',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      const page = bundle['index.html'];
      // Pages for measuring stay as they are.
      if (page?.type !== 'asset') return;
      const old = String(page.source);
      this.emitFile({ type: 'asset', fileName: OLD_PAGE, source: old });
      const chunks = Object.values(bundle).filter((file) => file.type === 'chunk');
      // Two of one name keep their order.
      chunks.sort((a, b) => (a.moduleIds.join() < b.moduleIds.join() ? -1 : 1));
      const names = new Map<string, string>();
      const taken = new Set<string>();
      for (const { fileName, name } of chunks) {
        let own = name;
        for (let n = 2; taken.has(own); n++) own = `${name}${n}`;
        taken.add(own);
        names.set(fileName, own);
      }
      const imports: Record<string, string> = {};
      for (const { fileName, code } of chunks) {
        const source = code.replace(/(["'`])\.\/([\w.-]+\.js)\1/g, (all, quote: string, file: string) => {
          const own = names.get(`assets/${file}`);
          return own ? quote + own + quote : all;
        });
        const name = names.get(fileName)!;
        imports[name] = `./assets/${name}-${hash(source).slice(0, 8)}.js`;
        this.emitFile({ type: 'asset', fileName: imports[name].slice(2), source });
      }
      const leave = `HTMLScriptElement.supports?.('importmap') || location.replace('${OLD_PAGE}' + location.search + location.hash)`;
      const list = `<script>${leave}</script><script type="importmap">${JSON.stringify({ imports })}</script>`;
      page.source = old
        .replace(/assets\/[\w.-]+\.js/g, (file) => (names.has(file) ? imports[names.get(file)!].slice(2) : file))
        // Before the first file of code is asked for.
        .replace('<script>var buildId', (first) => list + first);
    },
  },
};

const LICENCES = [
  'art/fluent-emoji-license.txt',
  'art/font/nunito-license.txt',
  'node_modules/@fontsource/zcool-kuaile/LICENSE',
  'node_modules/fflate/LICENSE',
  'node_modules/js-md5/LICENSE.txt',
];

/** The credits and licences of everything that is part of the game, beside it. */
const credits: Plugin = {
  name: 'credits',
  apply: 'build',
  generateBundle() {
    const source = ['CREDITS.md', ...LICENCES].map((file) => readFileSync(file, 'utf8').trim()).join('\n\n\n');
    this.emitFile({ type: 'asset', fileName: 'credits.txt', source });
  },
};

/** Milliseconds for which files of earlier builds stay. */
const KEEP_OLD = 3 * 86_400_000;
/** By file name, since when no build has it. */
const UNUSED_SINCE = 'generated/left.json';

/** Keeps the files of earlier builds for a while: pages that are open go on working after an update. */
const earlierFiles: Plugin = {
  name: 'earlier-files',
  apply: 'build',
  writeBundle: {
    order: 'post',
    sequential: true,
    handler({ dir }, bundle) {
      if (dir !== resolve('dist')) return;
      const unusedSince: Record<string, number> = existsSync(UNUSED_SINCE)
        ? JSON.parse(readFileSync(UNUSED_SINCE, 'utf8'))
        : {};
      for (const file of readdirSync(dir, { recursive: true, encoding: 'utf8' })) {
        const name = file.replaceAll(sep, '/');
        const plain = name.replace(/\.(br|gz)$/, '');
        const path = join(dir, file);
        const isNew = plain in bundle || existsSync(join(ART, plain));
        if (isNew || statSync(path).isDirectory()) delete unusedSince[name];
        else if (Date.now() - (unusedSince[name] ??= Date.now()) > KEEP_OLD || name.endsWith('.manifest')) {
          rmSync(path);
          delete unusedSince[name];
        }
      }
      writeFileSync(UNUSED_SINCE, JSON.stringify(unusedSince));
    },
  },
};

const TEXT_FILE = /\.(html|js|css|json|svg)$/;
/** Below that packing costs more than it saves. */
const MIN_SIZE = 1000;

/** Texts are packed once, as small as can be, and lie beside the plain files: a server sends them as they are. */
const precompressed: Plugin = {
  name: 'precompressed',
  apply: 'build',
  writeBundle: {
    order: 'post',
    sequential: true,
    async handler({ dir }) {
      const cache = new Cache(`${CACHE}/packed`);
      const pack = {
        br: (text: Buffer) => promisify(brotliCompress)(text, { params: { [constants.BROTLI_PARAM_QUALITY]: 11 } }),
        gz: (text: Buffer) => promisify<Buffer, object, Buffer>(gzip)(text, { level: 9 }),
      };
      const files = readdirSync(dir!, { recursive: true, encoding: 'utf8' }).filter((name) => TEXT_FILE.test(name));
      await Promise.all(
        files.map(async (name) => {
          const text = readFileSync(join(dir!, name));
          if (text.length < MIN_SIZE) return;
          for (const kind of ['br', 'gz'] as const) {
            const key = `${hash(text)}.${kind}`;
            let packed = cache.read(key);
            if (!packed) cache.write(key, (packed = await pack[kind](text)));
            writeFileSync(join(dir!, `${name}.${kind}`), packed);
          }
        }),
      );
    },
  },
};

export default defineConfig({
  base: './',
  plugins: [retriedImports, prefetchStart, eagerParsing, importMap, credits, earlierFiles, precompressed],
  publicDir: ART,
  build: {
    emptyOutDir: false,
    // The oldest phones that are still about: they know no static blocks, for one.
    target: ['chrome92', 'safari15.4'],
    chunkSizeWarningLimit: 1500,
    // Components are found by their class names. (`output.keepNames` would cost time at every closure.)
    rolldownOptions: {
      checks: { bundlerTimings: false },
      // Fields are plain assignments. What these phones would get instead makes every new node ten times as slow.
      transform: { assumptions: { setPublicClassFields: true } },
      output: {
        // Short ones are given out in turn: one more would change whoever uses any.
        minifyInternalExports: false,
        minify: {
          compress: { keepNames },
          mangle: { keepNames },
          codegen: { removeWhitespace: true },
        },
        codeSplitting: {
          groups: [
            // What the page itself begins with must ask for none of the others.
            {
              name: 'core',
              test: /src\/(engine|configs|libs|ui|ad\/(androidSDK|host)|center\/record\/store)[/.]|preload-helper/,
              priority: 2,
            },
            // What the start screen needs besides, with all that this asks for.
            {
              name: 'hub',
              test: /src\/(center\/(?!actions|sorties|bestParty|hub\/(publisher|statistics))|(ad\/AD|views\/host\/(baseView|registry))[/.])/,
              priority: 1,
            },
            // What a player can do only in the camp.
            { name: 'actions', test: /src\/center\/(actions|sorties|bestParty)/ },
            // What battle and lists are made of is needed together: one file instead of many.
            { name: 'pieces', test: /src\/views\/(.*\/pre_|units\/|effects\/)/ },
            // What opens screens, and the notices of a lost network, come with the start panel, the main screen after it.
            {
              name: 'screen-host',
              test: /src\/views\/(host\/(layer_uis|ui_tip)|start\/layer_moreLoadTip)/,
              priority: 1,
            },
            { name: 'hud', test: /src\/views\/(hud\/(top|boss|ui_gameTop|day\/idleIncome)|host\/ui_)/ },
          ],
        },
      },
    },
  },
  server: { host: true },
  test: {
    // Only for what hangs: a busy machine may take as long as it needs.
    testTimeout: 1_800_000,
    hookTimeout: 1_800_000,
    pool: 'threads',
    projects: [
      {
        extends: true,
        plugins: [bundledGame()],
        test: {
          name: 'unit',
          include: ['tests/**/*.test.ts'],
          exclude: ['tests/browser/**'],
          globalSetup: 'tests/warn-old-assets.ts',
          setupFiles: 'tests/reset-between-files.ts',
          isolate: false,
        },
      },
      {
        extends: true,
        test: {
          name: 'browser',
          include: ['tests/browser/**/*.test.ts'],
        },
      },
    ],
  },
});
