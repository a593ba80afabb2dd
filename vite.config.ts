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
    // The oldest phones that are still in use. They don't support static blocks, for example.
    target: ['chrome92', 'safari15.4'],
    chunkSizeWarningLimit: 1500,
    // The game finds components by their class names. (`output.keepNames` would slow down every closure.)
    rolldownOptions: {
      checks: { bundlerTimings: false },
      // Class fields become plain assignments. The default for these phones makes each new node ten times as slow.
      transform: { assumptions: { setPublicClassFields: true } },
      output: {
        // Otherwise, one new export would rename those after it, and change every file that imports them.
        minifyInternalExports: false,
        minify: {
          compress: { keepNames },
          mangle: { keepNames },
          codegen: { removeWhitespace: true },
        },
        codeSplitting: {
          groups: [
            // The page begins with this group. It must not import any other group.
            {
              name: 'core',
              test: /src\/(engine|configs|libs|ui|ad\/(androidSDK|host)|center\/record\/store)[/.]|preload-helper/,
              priority: 2,
            },
            // What the start screen needs, too, with everything that it imports.
            {
              name: 'hub',
              test: /src\/(center\/(?!actions|sorties|bestParty|hub\/(publisher|statistics))|(ad\/AD|views\/host\/(baseView|registry))[/.])/,
              priority: 1,
            },
            // What a player can do only in the camp.
            { name: 'actions', test: /src\/center\/(actions|sorties|bestParty)/ },
            // Parts of fights and lists, which are needed together.
            { name: 'pieces', test: /src\/views\/(.*\/pre_|units\/|effects\/)/ },
            // The code that opens screens, and the notices of a lost network, load with the start panel.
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
  test: {
    // Only for tests that hang: on a busy machine, tests may take long.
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
