import { defineConfig } from 'vitest/config';

export default defineConfig({
  base: './',
  publicDir: 'generated/public',
  build: {
    target: 'es2022',
    chunkSizeWarningLimit: 1500,
    // Components are found by their class names.
    rolldownOptions: { output: { keepNames: true } },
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
