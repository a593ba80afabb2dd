import type { Plugin } from 'vite';

/**
 * Browsers parse a function only when it is first called, so each new screen and the first fight would begin with a stutter.
 * If a file begins with this line, Chromium parses all functions while the file loads, in another thread.
 */
const EAGER_PARSING = '//# allFunctionsCalledOnLoad\n';

export const eagerParsing: Plugin = {
  name: 'eager-parsing',
  apply: 'build',
  generateBundle: {
    order: 'post',
    // It works only as the first line of the file.
    handler(_, bundle) {
      for (const file of Object.values(bundle)) if (file.type === 'chunk') file.code = EAGER_PARSING + file.code;
    },
  },
};
