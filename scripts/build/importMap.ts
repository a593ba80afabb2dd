import type { Plugin } from 'vite';
import { hash } from '../../art/build/cache.ts';

/** The page for browsers without import maps. Its code imports files by their hashed names. */
const OLD_PAGE = 'old.html';

/**
 * If files imported each other by hashed names, a change in one file would rename all others, and players would
 * download all code again. Instead, files import each other by plain names. Only the page's import map contains the
 * hashed names.
 */
export const importMap: Plugin = {
  name: 'import-map',
  apply: 'build',
  enforce: 'post',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      const page = bundle['index.html'];
      // Benchmark pages don't get an import map.
      if (page?.type !== 'asset') return;
      const old = String(page.source);
      this.emitFile({ type: 'asset', fileName: OLD_PAGE, source: old });
      const chunks = Object.values(bundle).filter((file) => file.type === 'chunk');
      // Files can have the same plain name. A stable order ensures that each one always gets the same number.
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
        // The import map must precede the first request for code.
        .replace('<script id="prefetch">', (first) => list + first);
    },
  },
};
