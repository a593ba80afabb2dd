import { defineConfig } from 'vitest/config';

const keep = { class: true, function: false };

export default defineConfig({
  base: './',
  publicDir: 'generated/public',
  build: {
    // The oldest phones that are still about: they know no static blocks, for one.
    target: ['chrome92', 'safari15.4'],
    chunkSizeWarningLimit: 1500,
    // Components are found by their class names. (`output.keepNames` would cost time at every closure.)
    rolldownOptions: {
      output: {
        minify: { compress: { keepNames: keep }, mangle: { keepNames: keep }, codegen: { removeWhitespace: true } },
        codeSplitting: {
          groups: [
            { name: 'core', test: /src\/(engine|configs|libs|ui|center)\//, priority: 1 },
            // What battle and lists are made of is needed together: one file instead of two hundred.
            { name: 'pieces', test: /src\/views\/(\w+\/pre_|units\/|effects\/)/ },
          ],
        },
      },
    },
  },
  server: { host: true },
  test: {
    projects: [
      {
        extends: true,
        test: { name: 'unit', include: ['tests/**/*.test.ts'], exclude: ['tests/browser/**'] },
      },
      {
        extends: true,
        test: {
          name: 'browser',
          include: ['tests/browser/**/*.test.ts'],
          fileParallelism: false,
          testTimeout: 60_000,
          hookTimeout: 60_000,
        },
      },
    ],
  },
});
