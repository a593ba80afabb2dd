/** What `npm run shots` takes pictures of: the page that its address names. */
import whole from '@fontsource/zcool-kuaile/files/zcool-kuaile-chinese-simplified-400-normal.woff2?url';
import { assets, director, instantiate, Node, type Bundle } from '../../../src/engine';
import { openWindow } from '../../../src/engine/render/window';
import { image, shade } from '../../../src/ui';
import { pages } from './pieces';

const name = location.search.slice(1);

async function showLook(): Promise<void> {
  openWindow({ assets: '/assets/' });
  const load = (bundle: string): Promise<Bundle> =>
    new Promise((done, fail) => assets.loadBundle(bundle, (error, b) => (error ? fail(error) : done(b))));
  // The game's own font holds only what the game writes.
  const font = new FontFace('ZCOOL KuaiLe', `url(${whole})`);
  document.fonts.add(font);
  await Promise.all([font.load(), load('async'), load('resRemote')]);
  const scene = new Node('Canvas');
  director.runScene(scene);
  for (let i = 0; i < 15; i++) {
    const place = { x: ((i % 3) - 1) * 400, y: ((i / 3) | 0) * 400 - 800, w: 400, h: 400, group: 'ui' };
    scene.addChild(instantiate(image('ground', 'img/floor_1', place)));
  }
  scene.addChild(instantiate({ ...shade('nodeBg'), group: 'ui' }));
  const shown = instantiate(pages[name]());
  shown.group = 'ui';
  scene.addChild(shown);
}

/** Boots the game with a rich save and opens the screen of that name. */
async function showScreen(): Promise<void> {
  throw new Error(`no page "${name}"; screens of the game can't be opened here yet`);
}

await (name in pages ? showLook() : showScreen());
(window as unknown as { ready: boolean }).ready = true;
