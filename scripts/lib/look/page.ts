/** What `npm run shots` takes pictures of: the page or the screen that the address names. */
import whole from '@fontsource/zcool-kuaile/files/zcool-kuaile-chinese-simplified-400-normal.woff2?url';
import { assets, director, env, instantiate, memoryStore, Node, type Bundle } from '../../../src/engine';
import { openWindow } from '../../../src/engine/render/window';
import { image, shade } from '../../../src/ui';
import { parseReward } from '../../../src/center/gameTool/rewards';
import { gallery, loaded } from './gallery';
import { pages } from './pieces';

/** The screen, and whose it is. */
const [name, save = 'rich'] = location.search.slice(1).split('&');
const isGallery = name === 'gallery' || /^(img|spine)\b/.test(name);

function ground(scene: Node): void {
  for (let i = 0; i < 15; i++) {
    const place = { x: ((i % 3) - 1) * 400, y: Math.floor(i / 3) * 400 - 800, w: 400, h: 400, group: 'ui' };
    scene.addChild(instantiate(image('ground', 'img/floor_1', place)), -1);
  }
}

/** Sheets are shown one after the other, at `turn` of their number. */
const page = window as unknown as { ready: boolean; sheets?: string[]; turn?: (sheet: number) => void };

/** An empty scene with all pictures at hand. */
async function stage(): Promise<Bundle[]> {
  // The game's own font holds only what the game writes.
  const font = new FontFace('ZCOOL KuaiLe', `url(${whole})`);
  document.fonts.add(font);
  const load = (bundle: string): Promise<Bundle> => loaded((done) => assets.loadBundle(bundle, done));
  const [bundles] = await Promise.all([Promise.all(['start', 'async', 'resRemote'].map(load)), font.load()]);
  director.runScene(new Node('Canvas'));
  return bundles;
}

async function showPage(): Promise<void> {
  await stage();
  const scene = director.scene!;
  ground(scene);
  scene.addChild(instantiate({ ...shade('nodeBg'), group: 'ui' }));
  scene.addChild(instantiate({ ...pages[name](), group: 'ui' }));
}

async function showGallery(): Promise<void> {
  const sheets = await gallery(await stage(), name);
  const holder = new Node('sheet');
  holder.group = 'ui';
  director.scene!.addChild(holder);
  page.sheets = sheets.map((sheet) => sheet.name);
  page.turn = (i) => {
    holder.destroyAllChildren();
    for (const node of sheets[i].make()) holder.addChild(node);
  };
}

/** One of each sort: gear, chip, resource, hero, shards, skin, pet, title, card, prop, frame. */
const REWARDS = '7_5_200 8_3_1 1_106_1 10_5_1 9_2_30 2_14_1 11_1001_1 12_1_1 13_2_1 14_3_1 16_2_1 18_2_1'.split(' ');

/** Ten pulls: gear from grey to red, a prop, its debris, a resource. */
const DRAWN = ['1_1', '2_13', '3_1', '4_7', '5_10', '6_13', '1_106', '16_2', '17_2', '7_5'].map((text) => {
  const [eType, eID] = text.split('_').map(Number);
  return { eType, eID, eUID: 20 };
});

/** What the opener tells screens that can't choose for themselves. */
const SHOWN: Record<string, unknown[]> = {
  layer_moreLoadTip: ['网络不稳定!请重新登录!'],
  layer_updateNotice: ['营地修好了南边的围栏。'],
  layer_useDjq: [600],
  layer_commonGet: [0, REWARDS.map(parseReward)],
  layer_dayEnd: [1],
  ui_dayRun: [99],
  layer_addRes: [12],
  layer_workBuild: ['campBuild_3'],
  layer_bossBox: [REWARDS.slice(0, 5).map(parseReward)],
  layer_leaveTimeReward: [[120, 0, 30, 15000]],
  layer_happyGet: [1, DRAWN],
  layer_selectWeapon: [22],
  layer_equipDetails: [1, 1],
  layer_compose: [1],
  layer_selectItem: [39],
  layer_roleGachaEffect: [[{ rType: 1, rId: 8, rNum: 30 }]],
  layer_gachaEffect: [DRAWN, 3],
  layer_roleUpStar: [1],
  layer_roleSkinChoose: [0],
  layer_cardDetails: [1, 1],
  layer_cardUpLevelInfo: [3],
  layer_roleFollow: [1],
  layer_roleChoose: [1],
  layer_crystalPlanChange: [0, 1],
  layer_refineDetails: [5],
  layer_endLessSkillShow: [[[1, 12.5]]],
};

/** Those who are told by another name. */
const TOLD_BY: Record<string, string> = {
  layer_cardDetails: 'initInfo',
  layer_endLessSkillShow: 'initShowRefine',
  layer_atlas: 'initRoleAtlas',
  layer_roleFollow: 'initDt',
  layer_roleChoose: 'initCurWindow',
};

/** Starts the game's hub, without a network, and opens the screen as the game does. */
async function showScreen(): Promise<void> {
  env.storage = memoryStore();
  const fetched = env.fetch;
  // The game's own files come, and the server's clock; other services don't answer.
  env.fetch = async (url, init) => {
    if (url.endsWith('/api/getServerTime')) return Response.json({ code: 0, data: env.now() });
    if (!url.startsWith('/assets/')) throw new Error('offline');
    return fetched(url, init);
  };
  const [{ GD }, { layer_uis }, { saves }] = await Promise.all([
    import('../../../src/center/GD'),
    import('../../../src/views/host/layer_uis'),
    import('./saves'),
    import('../../../src/views/host/registry'),
  ]);
  const gd = GD.instance;
  type Done = (error: Error | null) => void;
  const finished = (run: (done: Done) => void): Promise<void> =>
    new Promise((go, fail) => run((error) => (error ? fail(error) : go())));
  await finished((done) => gd.mgr_res.loadAsyncBundle(done));
  await finished((done) => gd.mgr_res.loadRemoteBundle(done));
  await finished((done) => gd.mgr_res.loadDelayBundle(done));
  await finished((done) => gd.init(done));
  saves[save](gd);
  gd.mgr_pool.initAllPool();
  director.runScene(instantiate({ name: 'Canvas', children: [layer_uis.prefab] }));
  ground(director.scene!);
  director.scene!.findDeep('layer_uis')!.addComponent(layer_uis);
  type Name = Parameters<typeof gd.showUI>[0];
  await new Promise<void>((open) => {
    gd.showUI(name as Name, true, null, (node) => {
      // Whoever opens a screen also fills it.
      const view = node.getComponent(name) as unknown as Record<string, ((...page: unknown[]) => void) | undefined>;
      view[TOLD_BY[name] ?? 'initShow']?.(...(SHOWN[name] ?? []));
      open();
    });
  });
  // Many screens fill themselves, piece by piece, after they open.
  await new Promise((go) => setTimeout(go, 2000));
}

openWindow({ assets: '/assets/' });
await (isGallery ? showGallery() : name in pages ? showPage() : showScreen());
page.ready = true;
