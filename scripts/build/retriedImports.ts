/*
 * Replaces Vite's preload helper, so that the files of a dynamic import pass through `fetchCode`
 * before the import itself runs.
 */
import { fileURLToPath } from 'node:url';
import type { Plugin } from 'vite';

/** Makes each `import()` in the built game load its files with `fetchCode`, which retries after network errors. */
export const retriedImports: Plugin = {
  name: 'retried-imports',
  apply: 'build',
  enforce: 'pre',
  load: {
    filter: { id: /vite\/preload-helper/ },
    // Names in the import map resolve to hashed addresses relative to the page, others relative to
    // `from`. Without a map, `imports` is empty and the second way applies to each file.
    handler: () => `
      import { fetchCode } from ${JSON.stringify(fileURLToPath(new URL('../../src/engine/render/browser-source.ts', import.meta.url)))};
      const { imports = {} } = JSON.parse(document.querySelector('script[type=importmap]')?.textContent ?? '{}');
      const addressOf = (file, from) => (file in imports ? new URL(imports[file], document.baseURI) : new URL(file, from)).href;
      export const __vitePreload = (load, files, from) =>
        fetchCode((files ?? []).map((file) => addressOf(file, from))).then(load);
      export const __vitePreloadThunk = (...all) => __vitePreload(...all).then((thunk) => thunk?.());`,
  },
};
