/**
 * The page that `npm run shots` opens. The query of its URL selects the content: a screen, a page of UI elements, or a
 * gallery.
 */
import { assets, director, env, instantiate, Node, preloadTextures, type Bundle } from '../../../src/engine';
import { showInPage } from '../../../src/engine/render/window';
import { image, dimmer } from '../../../src/ui';
import type { GD } from '../../../src/center/GD';
import type { UiName } from '../../../src/configs';
import { EVENT_IDS } from '../../../src/center/events/table';
import { applySettings } from '../../../src/configs/settings';
import { loadFont, startHub } from './game-start';
import { openWithSamples } from './sample-screens';
import { gallery, promised } from '../shots/gallery';
import { sampleSheets } from './pieces';

/** What to show, and the save to use for it. */
const [name, save = 'rich'] = location.search.slice(1).split('&');
const isGallery = name === 'gallery' || /^(img|spine)\b/.test(name);

function addGround(scene: Node): void {
  for (let i = 0; i < 15; i++) {
    const place = { x: ((i % 3) - 1) * 400, y: Math.floor(i / 3) * 400 - 800, w: 400, h: 400, group: 'ui' };
    scene.addChild(instantiate(image('ground', 'img/floor_1', place)), -1);
  }
}

/**
 * Functions for scripts/shots.ts. `turn` shows the contact sheet with this number, and `show` opens the screen with
 * this name.
 */
const page = window as unknown as {
  ready: boolean;
  sheets?: string[];
  turn?: (sheet: number) => void;
  show?: (screen: string) => Promise<void>;
};

/** Loads all bundles and runs an empty scene. */
async function openEmptyScene(): Promise<Bundle[]> {
  const load = (bundle: string): Promise<Bundle> => promised((done) => assets.loadBundle(bundle, done));
  const [bundles] = await Promise.all([Promise.all(['start', 'async', 'resRemote'].map(load)), loadFont()]);
  director.runScene(new Node('Canvas'));
  return bundles;
}

async function showPage(): Promise<void> {
  await openEmptyScene();
  const scene = director.scene!;
  addGround(scene);
  scene.addChild(instantiate({ ...dimmer('nodeBg'), group: 'ui' }));
  scene.addChild(instantiate({ ...sampleSheets[name](), group: 'ui' }));
}

async function showGallery(): Promise<void> {
  const sheets = await gallery(await openEmptyScene(), name);
  const holder = new Node('sheet');
  holder.group = 'ui';
  director.scene!.addChild(holder);
  page.sheets = sheets.map((sheet) => sheet.name);
  page.turn = (i) => {
    holder.destroyAllChildren();
    for (const node of sheets[i].make()) holder.addChild(node);
  };
}

async function startSave(): Promise<GD> {
  applySettings({ events: EVENT_IDS });
  const [gd, { prepareSave }] = await Promise.all([startHub(), import('./saves')]);
  prepareSave[save](gd);
  gd.mgr_pool.initAllPool();
  return gd;
}
let startedHub: Promise<GD> | undefined;

/** Opens a screen as the game does. */
async function showScreen(name: string): Promise<void> {
  const gd = await (startedHub ??= startSave());
  const [{ layer_uis }, { isScreenName }] = await Promise.all([
    import('../../../src/views/host/layer_uis'),
    import('../../../src/views/host/registry'),
  ]);
  if (!isScreenName(name)) throw new Error(`there is no screen "${name}"`);
  director.runScene(instantiate({ name: 'Canvas', children: [layer_uis.prefab] }));
  addGround(director.scene!);
  director.scene!.findDeep('layer_uis')!.addComponent(layer_uis);
  await openWithSamples(gd, name as UiName);
  // Wait until everything has loaded. Many screens add content after they open, and pictures fade in.
  for (let calm = 0; calm < 8; calm = preloadTextures(director.scene!) ? calm + 1 : 0) {
    await new Promise((go) => setTimeout(go, 100));
  }
}

// Turn off the time limits per frame, so that textures and texts aren't spread over several frames.
env.perfNow = () => 0;
showInPage({ assets: '/assets/' });
page.show = showScreen;
await (isGallery ? showGallery() : name in sampleSheets ? showPage() : showScreen(name));
page.ready = true;
