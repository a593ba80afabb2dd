import { readFileSync } from 'node:fs';
import { build, type BuildOptions, type Plugin, type Rolldown } from 'vite';
import { hash } from '../../art/build/cache.ts';
import { lowResPath } from '../../src/engine/bundle-index.ts';
import type { PrefetchedFiles } from '../../src/page/prefetch.ts';
import { ART } from './art.ts';

/** Names of the code files that the start panel needs. */
const PANEL_CODE = ['hub', 'loading', 'screen-host'];
/** Names of the code files that the camp needs, in this order. */
const CAMP_CODE = ['actions', 'pieces', 'hud'];

const read = (file: string): string => readFileSync(`${ART}/assets/${file}`, 'utf8');

function listFiles(html: string, chunks: Rolldown.OutputChunk[]): PrefetchedFiles {
  const { pages } = JSON.parse(read('start/index.json')) as { pages: string[] };
  const { json } = JSON.parse(read('async/index.json')) as { json: Record<string, string> };
  const codeOf = (name: string): string => chunks.find((file) => file.name === name)!.fileName;
  const tablesOf = (folder: string): string[] =>
    Object.keys(json).flatMap((name) => (name.startsWith(folder) ? `assets/async/${json[name]}` : []));
  const inStart = (name: string): string => `assets/start/${name}`;
  // If there is an update server, the phone may already have newer versions of these files. The game would then never
  // read the prefetched responses, and each of them would keep a connection busy.
  const mayBeNewer = 'manifestUrl' in JSON.parse(process.env.VITE_SETTINGS ?? '{}');
  const lists = ['async', 'resRemote'].map((bundle) => `assets/${bundle}/index.json`);
  return {
    buildId: hash(html, ...['start', 'async', 'resRemote'].map((bundle) => read(`${bundle}/index.json`))),
    panel: [
      ...(mayBeNewer ? [] : [...PANEL_CODE.map(codeOf), ...lists, ...tablesOf('Tables/')]),
      inStart('index.json'),
    ],
    pictures: pages.map(inStart),
    lowResPictures: pages.map(lowResPath).map(inStart),
    camp: mayBeNewer ? [] : [...CAMP_CODE.map(codeOf), ...tablesOf('Levels/')],
  };
}

/** Bundles src/page/prefetch.ts into one small script. */
async function buildScript(files: PrefetchedFiles, target: BuildOptions['target']): Promise<string> {
  const output = await build({
    configFile: false,
    logLevel: 'warn',
    publicDir: false,
    define: { FILES: JSON.stringify(files) },
    build: { target, write: false, rolldownOptions: { input: 'src/page/prefetch.ts', output: { format: 'iife' } } },
  });
  return (output as Rolldown.RolldownOutput).output[0].code.trim();
}

let target: BuildOptions['target'];

/** Adds a script to the page that requests the first files early, and inlines the font's styles. */
export const prefetchStart: Plugin = {
  name: 'prefetch-start',
  apply: 'build',
  configResolved: (config) => {
    target = config.build.target;
  },
  transformIndexHtml: {
    order: 'post',
    handler: async (html, { path, bundle = {} }) => {
      // Benchmark pages load all code at once.
      if (path !== '/index.html') return html;
      const [extra] = /(hub|actions|pieces|hud)-[^"]*js/.exec(html) ?? [];
      if (extra) throw new Error(`the page loads ${extra} at the start, because a file in "core" imports it`);
      const chunks = Object.values(bundle).filter((file) => file.type === 'chunk');
      const script = await buildScript(listFiles(html, chunks), target);
      const font = read('font/font.css').trim().replaceAll('url(', 'url(assets/font/');
      const fontLinks = (font.match(/assets\/font\/(latin|start)[^)]*/g) ?? []).map(
        (file) => `<link rel="preload" as="font" type="font/woff2" crossorigin href="${file}" />`,
      );
      return html
        .replace(/<link rel="stylesheet" href="[^"]*font\.css"[^>]*>/, `${fontLinks.join('')}<style>${font}</style>`)
        .replace('<script type="module"', () => `<script id="prefetch">${script}</script>\n    <script type="module"`);
    },
  },
};
