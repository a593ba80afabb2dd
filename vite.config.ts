import { defineConfig } from 'vitest/config';
import { ART } from './scripts/build/art.ts';
import { credits } from './scripts/build/credits.ts';
import { eagerParsing } from './scripts/build/eagerParsing.ts';
import { earlierFiles } from './scripts/build/earlierFiles.ts';
import { importMap } from './scripts/build/importMap.ts';
import { precompressed } from './scripts/build/precompressed.ts';
import { prefetchStart } from './scripts/build/prefetchStart.ts';
import { retriedImports } from './scripts/build/retriedImports.ts';
import { applySettings } from './src/configs/settings.ts';
import { bundledGame } from './headless/bundled-game.ts';

// Throws for a name that doesn't exist.
applySettings(JSON.parse(process.env.VITE_SETTINGS ?? '{}'));

const keepNames = { class: true, function: false };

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
