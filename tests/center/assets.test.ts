/*
 * Checks how prefabs, pictures and pooled nodes behave when loading is slow, fails or is repeated.
 * Before each test a hook builds a new hub and points `assets.source` at an in-memory source,
 * whose failures and delays the tests control through `lost` and `finishLoading`. Both take effect
 * while a request runs, so a test can change them between calls and then look at the hub's answer,
 * `loads` or `errors`. The pool tests pass their prefabs in directly instead of loading them.
 */
import { beforeEach, describe, expect, it, test, vi } from 'vitest';
import type { GD } from '../../src/center/GD';
import { POOLS } from '../../src/center/poolMgr';
import { enums } from '../../src/configs';
import { assets, Component, env, memorySource, Node, Sprite, type AssetSource, type Prefab } from '../../src/engine';
import { FakeDevice } from './fakeDevice';

const frame = [0, 0, 0, 10, 10, 1];
/**
 * The first number of a frame selects its page: `box` is on `a.webp` and `can` on `b.webp`. That
 * lets `can` arrive while `box` is still held back.
 */
const art = {
  'async/index.json': {
    pages: ['a.webp', 'b.webp'],
    frames: { 'img/item/box': frame, 'img/item/can': [1, 0, 0, 10, 10, 1] },
    skeletons: {},
    json: {},
    audio: {},
  },
};

let gd: GD;
/** Files that currently fail to load. */
let lost: string[];
let errors: string[];
/** Finishes loading the page `a.webp`. */
let finishLoading: () => void;
/** Number of times that each prefab was loaded. */
let loads: Record<string, number>;

beforeEach(() => {
  const device = new FakeDevice();
  gd = device.hubBeforeInit();
  errors = device.errors;
  lost = [];
  loads = {};
  // The promise runs its callback at once, so `finishLoading` is already set when the hook ends.
  // Until a test calls it, requests for `a.webp` stay pending.
  const slow = new Promise<void>((done) => (finishLoading = done));
  const memory = memorySource(art);
  // Reads `lost` on each call, so a test can assign a new list at any time. Inside the async
  // functions the throw becomes a rejected promise.
  const failIfLost = (path: string): void => {
    if (lost.includes(path)) throw new Error(`no network for ${path}`);
  };
  assets.source = {
    json: async (path) => (failIfLost(path), memory.json(path)),
    image: async (path) => {
      if (path === 'async/a.webp') await slow;
      return memory.image(path);
    },
    bytes: async (path) => (failIfLost(path), memory.bytes(path)),
  } satisfies AssetSource;
  const prefab = (name: string) => async (): Promise<Prefab> => {
    failIfLost(name);
    // Counted after the failure check, so failed attempts don't appear in `loads`.
    loads[name] = (loads[name] ?? 0) + 1;
    return { name, spec: { name } };
  };
  const screens = (...names: string[]) => Object.fromEntries(names.map((name) => [name, prefab(name)]));
  assets.registerPrefabs('delay', 'uiPrefabs/layers', screens('layer_setting', 'layer_moreLoadTip'));
  assets.registerPrefabs(
    'delay',
    'uiPrefabs/uis',
    screens('ui_tip', 'ui_res', 'ui_gameTop', 'ui_bossHpList', 'ui_audio'),
  );
  assets.registerPrefabs('delay', 'prefabs', { pre_effect: prefab('pre_effect') });
});

/**
 * Turns a callback into a promise. If the callback is never called, the awaiting test times out.
 */
const callbackValue = <T>(ask: (done: (value: T) => void) => void): Promise<T> => new Promise(ask);
const sprite = (): Sprite => new Node().addComponent(Sprite);

test('a bundle that fails to load is reported, and can be requested again', async () => {
  lost = ['async/index.json'];
  expect(await callbackValue((done) => gd.mgr_res.loadAsyncBundle(done))).toBeInstanceOf(Error);
  // A missing `ui_res` is reported, too: the game can't start without it.
  for (lost = ['pre_effect', 'ui_res']; lost.length; lost.shift()) {
    // The first pass lacks both prefabs. `shift` then drops `pre_effect`, so the second pass lacks
    // only `ui_res` and must still give an error.
    expect(await callbackValue((done) => gd.mgr_res.loadDelayBundle(done))).toBeInstanceOf(Error);
  }
  lost = [];
  expect(await callbackValue((done) => gd.mgr_res.loadAsyncBundle(done))).toBeNull();
  expect(await callbackValue((done) => gd.mgr_res.loadDelayBundle(done))).toBeNull();
  expect(gd.mgr_res.getPrefab('pre_effect')?.name).toBe('pre_effect');
});

test("a screen's prefab is loaded only once while the screen is open", async () => {
  const open = () => callbackValue<Prefab | null>((done) => gd.mgr_res.loadResPb('layer_setting', done));
  lost = ['layer_setting'];
  // A failed load answers with null instead of an error, and must not be remembered, because the
  // next request has to succeed.
  expect(await open()).toBeNull();
  lost = [];
  expect((await open())?.name).toBe('layer_setting');
  await open();
  expect(loads.layer_setting).toBe(1);
  // Releasing drops the loaded prefab, so the next opening raises the count from 1 to 2.
  gd.mgr_res.releasePb('layer_setting');
  await open();
  expect(loads.layer_setting).toBe(2);
});

test('once everything has been preloaded, screens open immediately and stay loaded', async () => {
  finishLoading();
  const error = await callbackValue((done) => gd.mgr_res.init(done, enums.resLoadType.totalAdd));
  expect(error).toBeNull();
  // After a total preload, a release must not unload the screen: `getLayer` has to return it
  // directly, without a callback.
  gd.mgr_res.releasePb('layer_setting');
  expect(gd.mgr_res.getLayer('layer_setting')?.name).toBe('layer_setting');
});

describe('a picture', () => {
  it('that arrives late never replaces a newer one or changes a destroyed node', async () => {
    const [cell, gone] = [sprite(), sprite()];
    // Both requests for `box` wait for `a.webp`. Meanwhile one node is destroyed and the other
    // cell gets `can` from the page that isn't delayed.
    gd.mgr_res.getImg('box', cell, 'item/');
    gd.mgr_res.getImg('box', gone, 'item/');
    gone.node.destroy();
    gd.mgr_res.getImg('can', cell, 'item/');
    await vi.waitFor(() => expect(cell.frame?.name).toBe('can'));
    finishLoading();
    // Waiting for the same picture gives the two older requests time to finish, so a wrong late
    // change would be visible in the next check.
    await callbackValue((done) => gd.mgr_res.getImgByCb('box', done, 'item/'));
    expect([cell.frame?.name, gone.frame]).toEqual(['can', null]);

    // The page is loaded by now, so the frame is set before `getImg` returns and nothing is
    // awaited.
    gd.mgr_res.getImg('box', cell, 'item/');
    expect(cell.frame?.name).toBe('box');
  });

  it("that doesn't exist leaves the cell empty, is logged, and doesn't stop the game", async () => {
    const cell = sprite();
    gd.mgr_res.getImg('nothing', cell);
    expect(await callbackValue((done) => gd.mgr_res.getImgByCb('nothing', done))).toBeNull();
    expect([cell.frame, gd.isGameBan]).toEqual([null, false]);
    expect(errors.join()).toContain('img/nothing');
  });

  it('that failed to load offline appears when the connection is back, but only in cells that still need it', async () => {
    const later: (() => void)[] = [];
    // Short delays run almost immediately, while delays of a second or more are collected in
    // `later`, so the test decides when a retry happens.
    env.setTimeout = (fn, ms) => (ms < 1000 ? queueMicrotask(fn) : later.push(fn), 0);
    lost = ['async/index.json'];
    const [cell, reused] = [sprite(), sprite()];
    const answers: (string | undefined)[] = [];
    gd.mgr_res.getImg('can', cell, 'item/');
    gd.mgr_res.getImg('box', reused, 'item/');
    // Inside `withoutRetry` a failure is answered once with no frame and nothing is scheduled,
    // which is why `later` holds two entries for three requests.
    gd.mgr_res.withoutRetry(() => gd.mgr_res.getImgByCb('can', (frame) => answers.push(frame?.name), 'item/'));
    await vi.waitFor(() => expect(later).toHaveLength(2));
    // `splice(0)` empties the list before the callbacks run. The connection is still lost, so each
    // of the two retries fails and schedules another.
    for (const ask of later.splice(0)) ask();
    await vi.waitFor(() => expect(later).toHaveLength(2));

    lost = [];
    finishLoading();
    // `reused` asks for a different picture before its old retry for `box` runs. That retry must
    // not overwrite `can`, although `box` could be loaded now.
    gd.mgr_res.getImg('can', reused, 'item/');
    for (const ask of later.splice(0)) ask();
    await vi.waitFor(() => expect([cell.frame?.name, reused.frame?.name]).toEqual(['can', 'can']));
    expect([answers, later]).toEqual([[undefined], []]);
  });
});

describe('a pool', () => {
  class Effect extends Component {}
  beforeEach(() => {
    gd.mgr_pool.initEffectPool({ name: 'pre_effect', spec: { name: 'pre_effect' }, type: Effect });
  });

  it('reuses the most recently returned node before it creates a new one', () => {
    const pool = gd.mgr_pool;
    const [a, b] = [pool.createN_effect(), pool.createN_effect()];
    expect(a.getComponent(Effect)).not.toBeNull();
    new Node().addChild(b);
    // The pool doesn't reset a node's properties: the opacity of 7 is still there when `b` is
    // handed out again.
    b.opacity = 7;
    pool.delEffectToPool(a);
    pool.delEffectToPool(b);
    expect(b.parent).toBeNull();
    // `b` was returned last, so it comes out first. The pool is then empty and the next call has
    // to create a node.
    expect([pool.createN_effect(), pool.createN_effect()]).toEqual([b, a]);
    expect(b.opacity).toBe(7);
    expect([a, b]).not.toContain(pool.createN_effect());
  });

  it('removes summoned zombies from the field one at a time', () => {
    vi.useFakeTimers();
    const { mgr_game, mgr_pool } = gd;
    mgr_pool.initCallZombie({ name: 'pre_callZombie', spec: { name: 'pre_callZombie' } });
    const field = new Node();
    for (let i = 0; i < 3; i++) field.addChild(mgr_pool.createN_callZombie());
    // Loops over a copy, so removing a zombie from the field can't make the loop skip its
    // neighbour.
    for (const zombie of [...field.children]) mgr_game.clearMonLoad(zombie);
    // Time adds up across the steps: 40 ms leaves two zombies, 80 ms one and 480 ms none. No timer
    // may remain afterwards.
    const left = [40, 40, 400].map((ms) => (vi.advanceTimersByTime(ms), field.children.length));
    expect([left, vi.getTimerCount()]).toEqual([[2, 1, 0], 0]);
    vi.useRealTimers();
  });

  it("is named in the error if it wasn't set up, and shares no method names with other pools", () => {
    expect(() => gd.mgr_pool.createN_floor()).toThrow('pre_floor');
    const names = Object.values(POOLS).flat();
    // A set drops duplicates, so its size would be smaller than the list if two pools shared a
    // method name.
    expect(new Set(names).size).toBe(names.length);
  });
});
