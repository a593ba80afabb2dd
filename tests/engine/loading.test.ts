/*
 * Loads bundles, scenes and sounds from an in-memory source instead of the network. Each request
 * to that source passes through a wrapper that records its path in `requested` and fails as often
 * as `failuresLeft` says, so tests set their failures first, then open the bundle, then compare
 * what was delivered with what was requested. Many results arrive later through promises, which is
 * why assertions often wait with `vi.waitFor`. The setup replaces the asset source and the error
 * and timeout hooks of `env` before each test; some tests then wrap or replace them again.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import {
  assets,
  audio,
  Component,
  component,
  director,
  env,
  requests,
  memorySource,
  Node,
  scenes,
  SilentSpeaker,
  Sprite,
  type AssetSource,
  type Bundle,
} from '../../src/engine';
import { fitViewport } from '../../src/engine/viewport';
import { startOfSound } from '../../src/engine/web-speaker';

/**
 * The index maps the path a test asks for to a file in the bundle, so `Tables/gameCfg` is fetched
 * as `async/gameCfg.json`. `bgm` lists two formats, which lets a test fail the first and fall back
 * to the second.
 */
const files = {
  'async/index.json': {
    pages: ['a.webp'],
    frames: { 'img/box': [0, 0, 0, 200, 100, 2] },
    skeletons: { 'spine/mon/mon_1': 'mon_1.json' },
    json: { 'Tables/gameCfg': 'gameCfg.json', 'Tables/editer': 'editer.json', 'Other/x': 'x.json' },
    audio: { bgm: ['bgm.ogg', 'bgm.mp3'], btn: ['btn.wav'] },
  },
  'async/gameCfg.json': { a: 1 },
  'async/editer.json': { b: 2 },
  'async/mon_1.json': {
    name: 'mon_1',
    width: 1,
    height: 1,
    bones: [{ name: 'root', parent: -1 }],
    slots: [],
    attachments: { body: { body: { frame: 'img/box', width: 1, height: 1 } } },
    clips: {},
  },
};
/** The number of upcoming requests that will fail, by path. */
let failuresLeft: Record<string, number>;
let requested: string[];
let errors: string[];

beforeEach(() => {
  director._reset();
  failuresLeft = {};
  requested = [];
  errors = [];
  const memory = memorySource(files);
  const request = (path: string): void => {
    requested.push(path);
    // With a count of 2, two attempts throw and the third succeeds. The path is recorded before
    // the failure, so failed attempts show up in `requested` too.
    if (failuresLeft[path] && failuresLeft[path]-- > 0) throw new Error(`no network for ${path}`);
  };
  assets.source = {
    json: async (path) => (request(path), memory.json(path)),
    image: async (path) => (request(path), memory.image(path)),
    bytes: async (path) => (request(path), memory.bytes(path)),
  } satisfies AssetSource;
  env.error = (...args) => void errors.push(args.join(' '));
  // Ignores the delay and runs the callback as a microtask, so waits before a retry take no real
  // time.
  env.setTimeout = (fn) => (queueMicrotask(fn), 0);
});

const open = (name = 'async'): Promise<Bundle> =>
  new Promise((done, fail) => assets.loadBundle(name, (error, bundle) => (error ? fail(error) : done(bundle))));

it('a download is cancelled once it has stalled for seven seconds, not counting time that the phone was asleep', async () => {
  let [now, runTimer] = [0, (): void => {}];
  // Keeps the interval callback instead of running it, so that the test decides when it fires and
  // how far the clock has moved by then.
  Object.assign(env, { now: () => now, setInterval: (fn: () => void) => ((runTimer = fn), 1), clearTimer: () => {} });
  director._reset();
  const givenUp = vi.fn();
  requests.withTimeout(() => new Promise(() => {})).catch(givenUp);
  const runTimers = async (times: number): Promise<void> => {
    for (let i = 0; i < times; i++, now += 500) runTimer();
    await Promise.resolve();
  };
  // The sleeping phone: the clock leaps an hour with no timer run in between. After it, 13 runs at
  // 0.5 s count for 6.5 s, and the 14th completes the seven.
  now += 3_600_000;
  await runTimers(13);
  expect(givenUp).not.toHaveBeenCalled();
  await runTimers(1);
  expect(givenUp).toHaveBeenCalledOnce();
});

describe('a bundle', () => {
  it('immediately delivers files that are already loaded, and others when they arrive', async () => {
    const bundle = await open();
    const received: string[] = [];
    const loadAll = (): void => {
      bundle.load('frame', 'img/box', (_, frame) => received.push(frame!.name));
      bundle.load('skeleton', 'spine/mon/mon_1', (_, mon) => received.push(mon!.source.name));
      bundle.load('json', 'Tables/gameCfg', (_, table) => received.push(table!.name));
      // Its place tells the two cases apart: first in the list when the loads are still pending,
      // last when all three callbacks ran inside `load`.
      received.push('asked');
    };
    loadAll();
    await vi.waitFor(() => expect(received).toHaveLength(4));
    expect(received[0]).toBe('asked');
    loadAll();
    expect(received.slice(4)).toEqual(['box', 'mon_1', 'gameCfg', 'asked']);
    // No path occurs twice: the second round asked for nothing, and the frame and the skeleton
    // share one download of the page.
    expect(new Set(requested).size).toBe(requested.length);
  });

  it('delivers a skeleton when its pictures have loaded, or earlier if only its data is requested', async () => {
    let arrive = (): void => {};
    const { source } = assets;
    const slow = new Promise<void>((go) => (arrive = go));
    // Holds back pictures until `arrive` is called, while JSON still comes through. The complete
    // skeleton is requested first below, yet has to be delivered second.
    assets.source = { ...source, image: (path) => slow.then(() => source.image(path)) };
    const bundle = await open();
    const received: string[] = [];
    for (const kind of ['skeleton', 'skeletonWithoutTextures'] as const) {
      bundle.load(kind, 'spine/mon/mon_1', (_, mon) => received.push(`${kind} ${mon!.source.name}`));
    }
    await vi.waitFor(() => expect(received).toEqual(['skeletonWithoutTextures mon_1']));
    arrive();
    await vi.waitFor(() => expect(received[1]).toBe('skeleton mon_1'));
    expect(requested).toEqual([...new Set(requested)]);
  });

  it('also loads the high-resolution version of an atlas page if the phone is rotated to portrait during the download', async () => {
    const { source } = assets;
    fitViewport(640, 360);
    // Rotates the phone in the middle of the request: the low-resolution page was chosen for 640 ×
    // 360 and no longer suffices when it arrives.
    assets.source = { ...source, image: (path) => (fitViewport(1080, 1920), source.image(path)) };
    const bundle = await open();
    await new Promise<void>((done) => bundle.load('frame', 'img/box', () => done()));
    expect(requested.slice(1)).toEqual(['async/low-res-a.webp', 'async/a.webp']);
    expect(bundle.frame('img/box')!.texture.isLowRes).toBe(false);
  });

  it('loads a whole folder', async () => {
    const bundle = await open();
    const tables = await new Promise((done) => bundle.loadFolder('json', 'Tables', (_, all) => done(all)));
    // In the order of the index, with names that leave out the folder; `Other/x` stays out.
    expect(tables).toEqual([
      { name: 'gameCfg', json: { a: 1 } },
      { name: 'editer', json: { b: 2 } },
    ]);
  });

  it('retries a failed download once before it reports an error, and tries again on the next request', async () => {
    failuresLeft['async/index.json'] = 1;
    // One attempt plus one retry use up both failures, so the first request reports an error. The
    // next request starts afresh and finds the count at 0.
    failuresLeft['async/gameCfg.json'] = 2;
    const bundle = await open();
    const loadTable = (path: string): Promise<unknown> =>
      new Promise((done) => bundle.load('json', path, (error, asset) => done(error ? error.message : asset.json)));
    expect(await loadTable('Tables/gameCfg')).toContain('no network');
    expect(await loadTable('Tables/gameCfg')).toEqual({ a: 1 });
    expect(await loadTable('Tables/none')).toContain('no json "Tables/none"');
  });

  it('imports each prefab only once, unless the prefab has been released', async () => {
    let loads = 0;
    const load = async () => (loads++, { name: 'layer_a', spec: { name: 'layer_a' } });
    assets.registerPrefabs('delay', 'uiPrefabs/layers', { layer_a: load });
    const bundle = await open('delay');
    const loadScreen = (): Promise<unknown> =>
      new Promise((done) => bundle.load('prefab', 'uiPrefabs/layers/layer_a', (_, prefab) => done(prefab?.name)));
    await loadScreen();
    expect([await loadScreen(), loads]).toEqual(['layer_a', 1]);
    bundle.release('prefab', 'uiPrefabs/layers/layer_a');
    await loadScreen();
    // Registered prefabs come from their import functions, so not even an index is requested for
    // this bundle.
    expect([loads, requested]).toEqual([2, []]);
  });

  it('gives waiting sprites their pictures once it has loaded, and reports the name of a missing picture', async () => {
    const sprite = new Node().addComponent(Sprite, { picture: 'img/box' });
    new Node().addComponent(Sprite, { picture: 'img/bxo' });
    expect(sprite.node.width).toBe(0);
    await open();
    await vi.waitFor(() => expect(errors).toEqual(['no picture "img/bxo"']));
    expect([sprite.frame?.name, sprite.node.width]).toEqual(['box', 100]);
  });
});

describe('scenes', () => {
  it('destroy the previous scene, then load all components before the first one starts', async () => {
    const log: string[] = [];
    class Part extends Component {
      override onLoad(): void {
        log.push(`${this.node.name} load`);
      }
      override start(): void {
        log.push(`${this.node.name} start`);
      }
      override onDestroy(): void {
        log.push(`${this.node.name} end`);
      }
    }
    const part = (name: string) => ({ name, components: [component(Part)] });
    scenes.register('loading', async () => ({ name: 'loading', spec: part('old') }));
    scenes.register('game', async () => ({ name: 'game', spec: { children: [part('a'), part('b')] } }));
    scenes.load('loading');
    await vi.waitFor(() => expect(log).toEqual(['old load']));
    await new Promise((done) => scenes.preload('game', done));
    scenes.load('game');
    // Even a preloaded scene doesn't replace the current one inside `load`; the switch comes
    // later.
    expect(scenes.current).toBe('loading');
    await vi.waitFor(() => expect(scenes.current).toBe('game'));
    director.step(0.01);
    expect(log.slice(1)).toEqual(['old end', 'a load', 'b load', 'a start', 'b start']);
  });
});

it("scenes that can't be loaded are reported, and can be requested again", async () => {
  let failures = 2;
  const prefab = { name: 'far', spec: { name: 'far' } };
  scenes.register('far', async () => {
    if (failures-- > 0) throw new Error('offline');
    return prefab;
  });
  const onLoadError = vi.spyOn(scenes, 'onLoadError');
  scenes.load('far');
  await vi.waitFor(() => expect(onLoadError).toHaveBeenCalledOnce());
  // The first argument of `onLoadError` is a function that repeats the request. The load and its
  // automatic retry have used up both failures, so the third attempt succeeds.
  onLoadError.mock.calls[0][0]();
  await vi.waitFor(() => expect(scenes.current).toBe('far'));
});

describe('sound', () => {
  it('starts at the attack, and skips the silence and the pre-echo that the encoder added', () => {
    const ring = (loud: number) => (_: unknown, i: number) => loud * Math.sin(i * 1.3 + 0.5);
    const samples = Float32Array.of(...Array(40).fill(0), ...Array.from({ length: 200 }, ring(0.02)));
    const bang = Float32Array.of(...samples, ...Array.from({ length: 300 }, ring(0.8)), ...Array(60).fill(0));
    // At 1000 samples per second, 40 silent samples and 200 quiet ones put the attack at sample
    // 240, or 0.24 s; the result may be off by less than 4 samples.
    const start = startOfSound({ sampleRate: 1000, getChannelData: () => bang });
    expect(Math.abs(start - 0.24)).toBeLessThan(0.004);
  });

  it('starts requested music as soon as it has loaded, even if the first format fails', async () => {
    const speaker = (audio.speaker = new SilentSpeaker());
    failuresLeft['async/bgm.ogg'] = 2;
    audio.playMusic('bgm');
    // Before the sounds have loaded, music is remembered, but a sound effect is dropped and
    // returns 0: the final list has no play of `btn` from this call.
    expect([speaker.played, audio.playSound('btn')]).toEqual([[], 0]);
    await audio.load(await open());
    expect([...speaker.looping]).toEqual(['bgm']);
    const first = audio.playSound('btn');
    expect(audio.playSound('btn')).not.toBe(first);
    audio.stopMusic();
    expect([speaker.played, speaker.looping.size]).toEqual([['bgm', 'btn', 'btn'], 0]);
  });

  it("that couldn't be loaded is requested again when it is played later", async () => {
    const speaker = (audio.speaker = new SilentSpeaker());
    let now = 0;
    env.now = () => now;
    for (const file of ['bgm.ogg', 'bgm.mp3', 'btn.wav']) failuresLeft[`async/${file}`] = 2;
    await audio.load(await open());
    expect([speaker.has('bgm'), speaker.has('btn')]).toEqual([false, false]);
    const { length } = requested;
    audio.playSound('btn');
    // Too soon after the failure for another download. Once 6 s have passed, five plays still
    // cause just one request, and `bgm.mp3` isn't needed because `bgm.ogg` now succeeds.
    expect(requested).toHaveLength(length);
    now += 6000;
    for (let i = 0; i < 5; i++) audio.playSound('btn');
    audio.playMusic('bgm');
    await vi.waitFor(() => expect([...speaker.looping]).toEqual(['bgm']));
    expect(audio.playSound('btn')).toBeGreaterThan(0);
    expect(requested.slice(length).sort()).toEqual(['async/bgm.ogg', 'async/btn.wav']);
  });

  it('starts requested music as soon as a retry of its download succeeds', async () => {
    const speaker = (audio.speaker = new SilentSpeaker());
    let now = 0;
    const later: (() => void)[] = [];
    env.now = () => now;
    for (const file of ['bgm.ogg', 'bgm.mp3']) failuresLeft[`async/${file}`] = 2;
    audio.playMusic('bgm');
    const { setTimeout } = env;
    // Holds back delays of more than a second until the test runs them by hand. Shorter ones still
    // go to the microtask version, so the test doesn't have to wait for them.
    env.setTimeout = (fn, ms) => (ms > 1000 ? later.push(fn) : setTimeout(fn, ms));
    await audio.load(await open());
    expect([speaker.looping.size, later.length]).toEqual([0, 1]);
    now += 10_000;
    later[0]();
    await vi.waitFor(() => expect([...speaker.looping]).toEqual(['bgm']));
  });
});
