import { mkdtempSync, rmSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build, createServer, mergeConfig, preview, type InlineConfig, type ViteDevServer } from 'vite';
import { ART } from '../build/art';

/**
 * Serves the sources and the built assets, for scripts that open pages in a browser. `changes` overrides the Vite
 * options.
 */
export async function servePages(changes: InlineConfig = {}): Promise<ViteDevServer> {
  const options: InlineConfig = {
    configFile: false,
    publicDir: ART,
    logLevel: 'error',
    optimizeDeps: { noDiscovery: true },
    server: { port: 0, hmr: false, watch: null },
  };
  const server = await createServer(mergeConfig(options, changes));
  return server.listen();
}

/** Builds a page with the game's build options, but without minifying it, and serves it for benchmarks. */
export async function serveBuilt(page: string): Promise<Pick<ViteDevServer, 'resolvedUrls' | 'close'>> {
  const outDir = mkdtempSync(join(tmpdir(), 'night-camp-'));
  const output = { minify: false } as const;
  await build({
    logLevel: 'error',
    build: { outDir, assetsDir: 'code', copyPublicDir: false, rolldownOptions: { input: page, output } },
  });
  symlinkSync(join(process.cwd(), ART, 'assets'), join(outDir, 'assets'));
  const server = await preview({
    configFile: false,
    logLevel: 'error',
    build: { outDir },
    // Each process uses a different port, so that two measurements can run at the same time.
    preview: { port: 20_000 + (process.pid % 40_000) },
  });
  return {
    resolvedUrls: server.resolvedUrls,
    close: async () => {
      await server.close();
      rmSync(outDir, { recursive: true });
    },
  };
}
