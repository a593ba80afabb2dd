import { readFileSync } from 'node:fs';
import type { Plugin } from 'vite';
import { hash } from '../../art/build/cache.ts';
import { LOW_PIXEL_RATIO, lowResPath } from '../../src/engine/bundle-index.ts';
import { ART } from './art.ts';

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
export const prefetchStart: Plugin = {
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
