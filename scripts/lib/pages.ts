import { createServer, type ViteDevServer } from 'vite';

/** Serves the sources to a browser of our own, with the built art. */
export async function servePages(): Promise<ViteDevServer> {
  const server = await createServer({
    configFile: false,
    publicDir: 'generated/public',
    logLevel: 'error',
    optimizeDeps: { noDiscovery: true },
    server: { port: 0, hmr: false, watch: null },
  });
  return server.listen();
}
