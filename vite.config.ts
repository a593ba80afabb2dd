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

// Throws if a setting doesn't exist.
applySettings(JSON.parse(process.env.VITE_SETTINGS ?? '{}'));

const keepNames = { class: true, function: false };

export default defineConfig({
  base: './',
  plugins: [retriedImports, prefetchStart, eagerParsing, importMap, credits, earlierFiles, precompressed],
  publicDir: ART,
  build: {
    emptyOutDir: false,
    // The browsers of the oldest supported phones. For example, they don't support static blocks in classes.
    target: ['chrome92', 'safari15.4'],
    chunkSizeWarningLimit: 1500,
    // The game looks up components by class name, so class names must be kept. (`output.keepNames` would slow down
    // every closure.)
    rolldownOptions: {
      checks: { bundlerTimings: false },
      // Compiles class fields to plain assignments. With the default for these browsers, creating a node takes ten
      // times as long.
      transform: { assumptions: { setPublicClassFields: true } },
      output: {
        // With short export names, adding an export would rename the ones after it, and change every file that imports
        // them.
        minifyInternalExports: false,
        minify: {
          compress: { keepNames },
          mangle: { keepNames },
          codegen: { removeWhitespace: true },
        },
        codeSplitting: {
          groups: [
            // The page loads this group first, so it must not import any other group.
            {
              name: 'core',
              test: /src\/(engine|configs|libs|ui|ad\/(androidSDK|host)|center\/record\/store)[/.]|preload-helper/,
              priority: 2,
            },
            // Additional code for the start screen, with all its imports.
            {
              name: 'hub',
              test: /src\/(center\/(?!actions|sorties|bestParty|hub\/(publisher|statistics))|(ad\/AD|views\/host\/(baseView|registry))[/.])/,
              priority: 1,
            },
            // Actions that are only possible in the camp.
            { name: 'actions', test: /src\/center\/(actions|sorties|bestParty)/ },
            // Parts of fights and lists, which are always needed together.
            { name: 'pieces', test: /src\/views\/(.*\/pre_|units\/|effects\/)/ },
            // The code that opens screens, and the messages about a lost connection. This chunk loads with the start
            // panel.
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
    // These limits only stop tests that hang. On a busy machine, tests can take a long time.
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
