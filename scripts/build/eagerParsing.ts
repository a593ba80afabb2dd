import type { Plugin } from 'vite';

/**
 * Browsers read a function only when it is first called: each first screen and first fight would begin with a stutter. Those
 * that know this line read all of them while the file comes, beside the game's own thread.
 */
const EAGER_PARSING = '//# allFunctionsCalledOnLoad\n';

export const eagerParsing: Plugin = {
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
