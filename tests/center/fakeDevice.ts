import { randomGenerator } from '../../content/world/random';
import { GD } from '../../src/center/GD';
import type { SaveEnvelope } from '../../src/center/record';
import { enums } from '../../src/configs';
import { assets, component, director, env, instantiate, memorySource, memoryStore } from '../../src/engine';
import { layer_storage } from '../../src/views/host/layer_storage';

const perLevel = ['atk1', 'atk2', 'def', 'speed', 'crit', 'critDamage', 'dodge', 'work'];
const factors = [[1], [1], [2]];

const tables = {
  gameCfg_playerInfo: {
    1: { id: 1, quality: 3, hp: [150, 160], ...Object.fromEntries(perLevel.map((stat) => [stat, [1, 2]])) },
  },
  gameCfg_roleQualityInfo: { 3: { hp: factors, mAtk: factors, lrAtk: factors, def: factors, work: [1] } },
  gameCfg_payItemInfo: {
    1: { productId: '1', productName: '一包钻石', price: 600, productDesc: '60', itemList: ['diamond*钻石*60'] },
    35: { productId: '35', productName: '', price: 0, productDesc: '', itemList: [] },
  },
  gameCfg_refine: { 4: { id: 4, selfAdd: ['mAtk', 20] } },
};

export const files: Record<string, unknown> = {
  'async/index.json': { pages: [], frames: {}, skeletons: {}, audio: {}, json: { 'Tables/gameCfg': 'gameCfg.json' } },
  'async/gameCfg.json': tables,
};

const MINUTE = 60_000;
const { setInterval } = env;

/**
 * Simulates a device without a browser: its storage, clock, random numbers and error log. The storage is kept when the
 * game restarts.
 */
export class FakeDevice {
  readonly storage = new Map<string, string>();
  readonly errors: string[] = [];
  now = Date.parse('2026-03-02T12:00+08:00');

  constructor() {
    env.now = () => this.now;
    env.random = randomGenerator(1);
    env.error = (...words) => void this.errors.push(words.join(' '));
    env.setTimeout = (fn) => (queueMicrotask(fn), 0);
    // Intervals of a minute or more never run, because they would continue during later tests.
    env.setInterval = (fn, ms) => (ms < MINUTE ? setInterval(fn, ms) : 0);
  }

  /** Starts the game and returns its hub. The save is loaded and all features are set up. */
  async launch(server: SaveEnvelope | null = null): Promise<GD> {
    const gd = this.hubBeforeInit();
    gd.severDate = structuredClone(server);
    const error = await new Promise<Error | null>((done) => gd.init(done));
    if (error) throw error;
    return gd;
  }

  /** Returns a hub with an empty save and without tables, as it is before `init`. */
  hubBeforeInit(): GD {
    director._reset();
    assets.source = memorySource(files);
    env.storage = memoryStore(this.storage);
    env.log = () => {};
    return GD.instance;
  }

  /** Enters the game scene, in the camp. */
  enterCamp(gd: GD): void {
    gd.mgr_game.curMapType = enums.mapType.camp;
    director.runScene(instantiate({ name: 'Canvas', components: [component(layer_storage)] }));
  }

  play(seconds: number): void {
    for (let i = 0; i < Math.round(seconds * 10); i++) {
      this.now += 100;
      director.step(0.1);
    }
  }
}

/** Returns a copy of the save with the tutorial completed and the given changes applied. */
export function saveOf(gd: GD, changes: object = {}): SaveEnvelope {
  const netData = { ...structuredClone(gd.netData), guides: Object.values(enums.guide), ...changes };
  return { v: netData.v, netData, hm: '' };
}
