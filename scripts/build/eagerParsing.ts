import type { Plugin } from 'vite';

/**
 * Browsers parse a function when it is first called, so each new screen and the first fight would stutter. If a file
 * begins with this line, Chromium parses all functions of the file in another thread while it loads.
 */
const EAGER_PARSING = '//# allFunctionsCalledOnLoad\n';

export const eagerParsing: Plugin = {
  name: 'eager-parsing',
  apply: 'build',
  generateBundle: {
    order: 'post',
    // Chromium only recognizes the line at the very beginning of a file.
    handler(_, bundle) {
      for (const file of Object.values(bundle)) if (file.type === 'chunk') file.code = EAGER_PARSING + file.code;
    },
  },
};
