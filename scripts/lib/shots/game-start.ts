/** Loads the font and starts the hub, for pages that show the game. */
import whole from '@fontsource/zcool-kuaile/files/zcool-kuaile-chinese-simplified-400-normal.woff2?url';
import type { GD } from '../../../src/center/GD';
import { env, memoryStore } from '../../../src/engine';

type Done = (error: Error | null) => void;
const finished = (run: (done: Done) => void): Promise<void> =>
  new Promise((go, fail) => run((error) => (error ? fail(error) : go())));

/** Loads the complete font. The game's own font files only contain the glyphs that its texts need. */
export async function loadFont(): Promise<void> {
  const font = new FontFace('ZCOOL KuaiLe', `url(${whole})`, { unicodeRange: 'U+2000-FFFF' });
  document.fonts.add(font);
  await font.load();
}

/**
 * Starts the game's hub with all its files and an empty save. The only service that responds is the clock, because the
 * game requires it.
 */
export async function startHub(): Promise<GD> {
  env.storage = memoryStore();
  const originalFetch = env.fetch;
  env.fetch = async (url, init) => {
    if (/^(\/assets|.*\/code)\//.test(url)) return originalFetch(url, init);
    if (url.endsWith('/api/getServerTime')) return Response.json({ code: 0, data: env.now() });
    throw new Error('offline');
  };
  const [center] = await Promise.all([import('../../../src/center/GD'), import('../../../src/views/host/registry')]);
  const gd = center.GD.instance;
  await finished((done) => gd.mgr_res.loadAsyncBundle(done));
  await finished((done) => gd.mgr_res.loadRemoteBundle(done));
  await finished((done) => gd.mgr_res.loadDelayBundle(done));
  await finished((done) => gd.init(done));
  await finished((done) => gd.loadLevels(done));
  return gd;
}
