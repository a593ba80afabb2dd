/*
 * Tests the host that loads, shows and closes screens, together with the buttons, toasts, reused
 * cells, effects and sound that depend on it. Several prefabs are replaced by small ones whose
 * loading finishes when a test says so, through `arrive`. Each test starts with `ui_role` open, a
 * view that counts its taps, and many tests use this count to find out whether pop-ups block the
 * screen behind them. Where a screen has to appear at once, `loadResPb` is mocked for a single
 * call.
 */
import { afterEach, beforeEach, describe, expect, it, vi, type Mock } from 'vitest';
import { AD } from '../../src/ad/AD';
import type { ScreenWithoutArgs, UiName } from '../../src/configs';
import {
  assets,
  component,
  director,
  env,
  input,
  Node,
  NodePool,
  Sprite,
  Visual,
  type Batcher,
  type Prefab,
} from '../../src/engine';
import { Renderer } from '../../src/engine/render/renderer';
import { resetRedPoints, showRedPoints } from '../../src/libs/tool/nodes';
import { BaseView } from '../../src/views/host/baseView';
import { layer_uis } from '../../src/views/host/layer_uis';
import { RequestGuard } from '../../src/views/host/requestGuard';
import { boot, letClockRunDuring, type TestGame } from '../../headless/harness';

/** A view that fills the screen and counts its taps. */
class Screen extends BaseView {
  taps = 0;
  override onLoad(): void {
    this.bindBtn(this.node, () => this.taps++);
  }
}

let game: TestGame;
/** For each screen, a function that finishes loading its prefab, or makes the loading fail. */
let arrive: Record<string, (failure?: Error) => void>;
/**
 * The entry in `arrive` is created when the game asks for the prefab, so it doesn't exist before
 * the screen has been requested. A repeated request replaces it.
 */
const later = (name: UiName, spec: Prefab['spec']): Record<string, () => Promise<Prefab>> => ({
  [name]: () =>
    letClockRunDuring(
      new Promise((go, fail) => {
        arrive[name] = (failure) => (failure ? fail(failure) : go({ name, spec }));
      }),
    ),
});
const small = { width: 100, height: 100 };

beforeEach(async () => {
  arrive = {};
  assets.registerPrefabs('delay', 'uiPrefabs/uis', {
    ...later('ui_role', { width: 720, height: 1280, components: [component(Screen)] }),
    ...later('ui_equip', small),
  });
  assets.registerPrefabs('delay', 'uiPrefabs/layers', {
    ...later('layer_clinic', small),
    ...later('layer_workBuild', small),
    ...later('layer_pause', small),
  });
  game = await boot();
  await show('ui_role');
});

/**
 * The order matters: `open` requests the prefab, which creates the function that the next line
 * calls.
 */
async function show(name: ScreenWithoutArgs): Promise<void> {
  game.gd.open(name);
  arrive[name]();
  await game.until(() => game.find(name));
}
const hide = (name: UiName): void => game.gd.emit('onShowUI', { name: name, isShow: false });

/** Whether a tap reaches the screen behind the pop-ups. */
function isScreenReached(): boolean {
  const screen = game.view('ui_role', Screen);
  const { taps } = screen;
  game.tap('ui_role');
  return screen.taps > taps;
}

it("the second of two quick taps doesn't reach the screen that the first tap has opened", () => {
  const prefab = { name: 'ui_equip', spec: { width: 720, height: 1280 }, type: Screen };
  // Answers immediately instead of after loading, so the new screen exists as soon as `open`
  // returns, and the next tap comes before any frame.
  vi.spyOn(game.gd.mgr_res, 'loadResPb').mockImplementationOnce((_, done) => done(prefab));
  game.gd.open('ui_equip');
  input.down(1, 0, 0);
  input.up(1, 0, 0);
  game.step();
  expect(game.view('ui_equip', Screen).taps).toBe(0);
  game.tap('ui_equip');
  expect(game.view('ui_equip', Screen).taps).toBe(1);
});

it('a screen accepts no taps before it is visible, even if the phone takes a long time to build it', () => {
  const prefab = { name: 'ui_equip', spec: { width: 720, height: 1280 }, type: Screen };
  vi.spyOn(game.gd.mgr_res, 'loadResPb').mockImplementationOnce((_, done) => done(prefab));
  game.gd.open('ui_equip');
  const tap = (): number => {
    input.down(1, 0, 200);
    game.step();
    input.up(1, 0, 200);
    return game.view('ui_equip', Screen).taps;
  };
  // The clock advances by 400 ms without a frame, as if building the screen had taken that long. A
  // delay counted from `open` would be partly or wholly used up before the player sees anything.
  game.now += 400;
  game.step();
  expect(tap()).toBe(0);
  game.step(0.2);
  expect(tap()).toBe(1);
});

describe('a phone that takes a long time to draw a new screen', () => {
  class Picture extends Visual {
    draw(batcher: Batcher): void {
      // Each picture adds exactly one quad, so the number of quads is the number of screens drawn.
      batcher.drawRect(0, 0, 1, 1, 0, 0, 1, 1);
    }
  }
  const renderer = new Renderer();
  const spec = { ...small, children: [{ name: 'picture', ...small, components: [component(Picture)] }] };
  /** Returns the number of screens that are drawn in each of the next frames. */
  const pictures = (frames: number): number[] =>
    Array.from({ length: frames }, () => {
      const { perfNow } = env;
      let now = 0;
      // The clock jumps by a second at each reading, so anything timed during this step seems to
      // be very slow. The real function is restored before rendering.
      env.perfNow = () => (now += 1000);
      director.step(0.016);
      env.perfNow = perfNow;
      renderer.render(director.scene);
      return renderer.batcher.quadCount;
    });
  const open = (name: ScreenWithoutArgs): void => {
    vi.spyOn(game.gd.mgr_res, 'loadResPb').mockImplementationOnce((_, done) => done({ name, spec }));
    game.gd.open(name);
  };

  it('first draws the previous content, and then the new screen in the next frame', () => {
    open('layer_clinic');
    // `ui_role` draws nothing, so 0 means that the pop-up isn't visible yet in its first frame.
    expect(pictures(3)).toEqual([0, 1, 1]);
  });

  it('keeps a screen visible until its replacement is drawn', () => {
    open('ui_equip');
    pictures(2);
    open('layer_clinic');
    hide('ui_equip');
    // In the first frame the old screen is still drawn alone. In the second, the new one appears
    // while the old one is still disappearing, which makes 2.
    expect(pictures(2)).toEqual([1, 2]);
  });
});

describe('the screen behind pop-ups', () => {
  // In the second case the prefab never arrives, so the finger is lifted while the pop-up is still
  // loading.
  it.each([
    ['opened', true],
    ['started to load', false],
  ])('ignores a finger that was already down when a pop-up %s', async (_, hasOpened) => {
    const screen = game.view('ui_role', Screen);
    input.down(7, 0, 200);
    game.gd.open('layer_clinic');
    if (hasOpened) {
      input.move(7, 0, 240);
      arrive.layer_clinic();
      await game.until(() => game.find('layer_clinic'));
    }
    input.up(7);
    expect(screen.taps).toBe(0);
  });

  it('ignores the second of two quick taps after a pop-up has closed', async () => {
    await show('layer_clinic');
    game.step(0.2);
    const screen = game.view('ui_role', Screen);
    const tap = (): void => {
      input.down(1, 0, 0);
      input.up(1, 0, 0);
    };
    tap();
    hide('layer_clinic');
    // The tap after 0.4 seconds is still ignored, and the one after 0.6 seconds counts.
    game.step(0.4);
    tap();
    expect(screen.taps).toBe(0);
    game.step(0.2);
    tap();
    expect(screen.taps).toBe(1);
  });

  it('accepts no taps until the last pop-up has closed', async () => {
    expect(isScreenReached()).toBe(true);
    await show('layer_clinic');
    await show('layer_pause');
    hide('layer_pause');
    expect([isScreenReached(), game.node('nodeBg').active]).toEqual([false, true]);
    hide('layer_clinic');
    // Closing the same pop-up twice must count once, and must leave the screen behind it usable.
    hide('layer_clinic');
    expect([isScreenReached(), game.node('nodeBg').active]).toEqual([true, false]);
  });

  it('accepts no taps while a pop-up is loading, and stays blocked by other pop-ups if this one fails', async () => {
    const fail = async (): Promise<void> => {
      game.gd.open('layer_workBuild', '');
      expect(isScreenReached()).toBe(false);
      // Loading is tried twice before it is given up. Deleting the entry makes it possible to
      // notice the second request, which creates it again.
      for (let i = 0; i < 2; i++) {
        arrive.layer_workBuild(new Error('no network'));
        delete arrive.layer_workBuild;
        if (!i) await game.until(() => arrive.layer_workBuild);
      }
      const isToastShown = (): boolean => game.texts().includes('暂时打不开，请稍后再试');
      await game.until(isToastShown);
      // Waits until the message has gone, so that the next call of `fail` can't mistake it for its
      // own.
      await game.until(() => !isToastShown());
    };
    await fail();
    expect(isScreenReached()).toBe(true);
    await show('layer_clinic');
    await fail();
    // The failed pop-up gives up its own block, but the one of `layer_clinic` remains.
    expect(isScreenReached()).toBe(false);
    hide('layer_clinic');
    expect(isScreenReached()).toBe(true);
  });

  it('is unblocked if a pop-up never loads, and the player sees a message', async () => {
    game.gd.open('layer_workBuild', '');
    // The prefab never arrives. After 1 second the player sees the loading message, and after 16
    // seconds it has given way to the error message.
    await game.wait(1);
    expect([isScreenReached(), game.texts().includes('正在打开……')]).toEqual([false, true]);
    await game.wait(15);
    expect(game.texts()).toContain('暂时打不开，请稍后再试');
    expect([isScreenReached(), game.texts().includes('正在打开……')]).toEqual([true, false]);
    // A timeout must not prevent the same pop-up from being opened later.
    game.gd.open('layer_workBuild', '');
    arrive.layer_workBuild();
    await game.until(() => game.find('layer_workBuild'));
  });

  it("isn't blocked by a pop-up that throws an error while it is created", async () => {
    class Broken extends BaseView {
      /**
       * A field initialiser runs in the constructor, so the error occurs while the view is being
       * created, and reaches the caller of `open` because the prefab is delivered synchronously.
       */
      missing = this.find('nobody');
    }
    const prefab = { name: 'layer_clinic', spec: small, type: Broken };
    vi.spyOn(game.gd.mgr_res, 'loadResPb').mockImplementationOnce((_, done) => done(prefab));
    expect(() => game.gd.open('layer_clinic')).toThrow('nobody');
    expect(isScreenReached()).toBe(true);
  });

  it('stays blocked if another full screen opens', async () => {
    await show('layer_clinic');
    await show('ui_equip');
    expect(isScreenReached()).toBe(false);
  });
});

describe('a requested screen', () => {
  const shown: unknown[] = [];
  class ShowLogger extends BaseView {
    show(...what: unknown[]): void {
      shown.push(what);
    }
  }
  // Differs from its parent class in this flag alone, so the two tests below show exactly what it
  // changes.
  class RepeatableScreen extends ShowLogger {
    override readonly canShowAgainWhileOpen = true;
  }
  /**
   * Opens a screen three times, twice while it is still loading. Returns the arguments of `show`, and the result for
   * each caller.
   */
  const openThreeTimes = async (type: typeof ShowLogger): Promise<[shown: unknown[], results: string[]]> => {
    // Empties the array in place, because `ShowLogger` writes to this same array.
    shown.length = 0;
    assets.registerPrefabs('delay', 'uiPrefabs/layers', {
      ...later('layer_workBuild', { ...small, components: [component(type)] }),
    });
    const results: string[] = [];
    const open = (who: string): void =>
      void game.gd
        .open('layer_workBuild', who)
        .onOpen(() => results.push(`${who} opened`))
        .onFail(() => results.push(`${who} failed`));
    open('a');
    open('b');
    arrive.layer_workBuild();
    await game.until(() => results.length === 2);
    // By now the screen is open, so this call covers the case after loading, while 'b' came during
    // loading.
    open('c');
    // Three calls for the same pop-up must count as one open layer, or closing it once wouldn't
    // unblock the screen behind it.
    expect(game.view('layer_uis', layer_uis).layerNum).toBe(1);
    return [shown, results];
  };

  it('opens only for the first of several calls, and the others fail', async () => {
    expect(await openThreeTimes(ShowLogger)).toEqual([[['a']], ['a opened', 'b failed', 'c failed']]);
  });

  it('shows the arguments of all calls if it supports this', async () => {
    expect(await openThreeTimes(RepeatableScreen)).toEqual([
      [['a'], ['b'], ['c']],
      ['a opened', 'b opened', 'c opened'],
    ]);
  });

  it("reports a failure if it doesn't exist", async () => {
    const failed = vi.fn();
    // The cast is needed because the name isn't among the known screens.
    game.gd.open('ui_nowhere' as ScreenWithoutArgs).onFail(failed);
    await game.until(() => failed.mock.calls.length);
    expect(game.texts()).toContain('暂时打不开，请稍后再试');
  });
});

it('the notice about a lost connection is loaded in advance', () => {
  // Nothing is awaited here, so the names can be in the list only if both prefabs are available
  // without loading.
  const here: string[] = [];
  for (const name of ['ui_tip', 'layer_moreLoadTip'] as const) {
    game.gd.mgr_res.loadResPb(name, (prefab) => here.push(prefab!.name));
  }
  expect(here).toEqual(['ui_tip', 'layer_moreLoadTip']);
});

// Follows five requests. The second is dropped because the first is pending. After the timeout the
// third is sent, and the late answer to the first is still heard, but doesn't free the guard, so
// the fourth is dropped. The fifth has a timeout message, which makes its late answer void. That
// leaves three requests sent, and the answers 1 and 3 heard.
it('only one request is sent at a time, even if an earlier one is answered after its timeout', () => {
  const guard = new RequestGuard(game.view('ui_role', Screen));
  const answers: (() => void)[] = [];
  const heard: number[] = [];
  const sendRequest = (question: number, failed?: string): void =>
    guard.ifFree(() => guard.ask((answered) => void answers.push(() => answered(() => heard.push(question))), failed));
  sendRequest(1);
  sendRequest(2);
  expect(answers).toHaveLength(1);
  game.step(3.1);
  sendRequest(3);
  answers[0]();
  sendRequest(4);
  expect([answers.length, heard]).toEqual([2, [1]]);
  answers[1]();
  // A late answer to this request is ignored, because the player has already seen its timeout message.
  sendRequest(5, '网络不稳定');
  game.step(3.1);
  answers[2]();
  expect([heard, guard.isNetSend]).toEqual([[1, 3], false]);
});

describe('a view', () => {
  const views = (n: number): Screen[] =>
    Array.from({ length: n }, () => {
      const node = new Node();
      game.node('Canvas').addChild(node);
      return node.addComponent(Screen);
    });
  // Picks out the toasts of this test, such as 'a1', from all texts on the screen.
  const toasts = (): string[] => game.texts().filter((text) => /^[abc]\d$/.test(text));

  it('shows at most one toast per second, and the newest toast is on top', async () => {
    const [a, b] = views(2);
    // The second text follows within the same second, so it isn't shown.
    for (const text of ['a1', 'a2']) a.showTip(text);
    await game.until(() => toasts().length);
    expect(toasts()).toEqual(['a1']);
    b.showTip('b1');
    await game.until(() => toasts().includes('b1'));
    expect(toasts()).toEqual(['b1']);
    game.step(1.1);
    a.showTip('a3');
    await game.until(() => toasts().includes('a3'));
  });

  it('releases its prefab and the hub when it closes', () => {
    const release = vi.spyOn(game.gd.mgr_res, 'releasePb');
    const view = game.view('ui_role', Screen);
    view.closeSelf();
    // `gd` is null after closing, so code of a view that runs later can no longer use the hub.
    expect([view.valid, view.gd, release.mock.calls]).toEqual([false, null, [['ui_role']]]);
  });

  // Both subscriptions must end with the view. The one call that is expected comes from the event
  // sent before closing.
  it('receives no events after it has closed', async () => {
    const [view] = views(1);
    const heard = vi.fn();
    view.on('onOilChange', heard);
    view.on('onMainTime', heard);
    game.gd.emit('onOilChange');
    view.closeSelf();
    game.gd.emit('onOilChange');
    game.gd.emit('onMainTime');
    expect(heard).toHaveBeenCalledOnce();
  });
});

describe('a button', () => {
  let button: Node;
  let tapped: Mock<() => void>;
  const below = vi.fn();
  beforeEach(() => {
    const parent = new Node('parent');
    parent.setSize(400, 400);
    // `mockReset` returns the mock itself, so this clears the calls of earlier tests and registers
    // it in one step.
    parent.on('touchend', below.mockReset());
    button = new Node('button');
    button.setSize(100, 100);
    button.scale = 2;
    parent.addChild(button);
    game.node('nodeLayerParent').addChild(parent);
    tapped = vi.fn();
    game.gd.mgr_ui.registerButton(button, tapped, game, 'data');
  });

  it('shrinks while it is pressed, and is triggered only if the finger is lifted on it', () => {
    const { x, y } = game.screenPosition(button);
    input.down(1, x, y);
    // The button shrinks to nine tenths of its own scale: 2 × 0.9 = 1.8.
    expect(button.scale).toBeCloseTo(1.8);
    input.up(1, x, y);
    expect(button.scale).toBe(2);
    expect(tapped.mock.calls).toEqual([[expect.anything(), 'data']]);
    expect(tapped.mock.contexts).toEqual([game]);

    input.down(1, x, y);
    // At scale 2 the button reaches 100 units from its centre, so 150 is outside it but still on
    // its parent. Even so, the parent must not receive the lifted finger.
    input.move(1, x + 150, y);
    input.up(1, x + 150, y);
    expect([button.scale, tapped.mock.calls.length, below.mock.calls.length]).toEqual([2, 1, 0]);
  });

  it('always returns to the scale that it had at its first press', () => {
    game.tap(button);
    button.scale = 3;
    game.tap(button);
    // The scale of 3 that was set in between is lost, because the scale remembered at the first
    // press is restored.
    expect([button.scale, tapped.mock.calls.length]).toEqual([2, 2]);
  });

  it('regains its size if it is registered again while it is pressed', () => {
    const { x, y } = game.screenPosition(button);
    // If the pressed size were taken for the real one at each new registration, three rounds would
    // leave the button at 2 × 0.9 × 0.9 × 0.9 = 1.458.
    for (let i = 0; i < 3; i++) {
      input.down(1, x, y);
      game.gd.mgr_ui.clearCbButton(button);
      game.gd.mgr_ui.registerButton(button, tapped, game);
      input.up(1, x, y);
    }
    expect([button.scale, tapped.mock.calls.length]).toEqual([2, 3]);
  });

  it('does nothing while it is disabled, but still blocks taps on nodes below it', () => {
    const picture = new Node().addComponent(Sprite);
    button.addChild(picture.node);
    const { mgr_ui } = game.gd;
    const looks = ([clickable, grey]: [boolean, boolean]): [number, boolean] => {
      mgr_ui.setBtnCanClick(button, clickable, grey);
      tapped.mockClear();
      game.tap(button);
      return [tapped.mock.calls.length, picture.grey];
    };
    // The order matters, because the grey look carries over: disabling without grey doesn't remove
    // it in the third step, and it goes away when the button is enabled without grey in the last
    // one.
    const uses: [boolean, boolean][] = [
      [false, false],
      [false, true],
      [false, false],
      [true, true],
      [true, false],
    ];
    expect(uses.map(looks)).toEqual([
      [0, false],
      [0, true],
      [0, true],
      [1, true],
      [1, false],
    ]);
    expect(below).not.toHaveBeenCalled();
  });
});

describe('a recycled cell', () => {
  const pool = new NodePool();
  let cell: Node;
  const add = (): void => game.node('nodeLayerParent').addChild(cell);
  // Five seconds pass while the cell is in the pool, so animations and timers that weren't stopped
  // would have time to do harm. The check of identity makes sure that the same node comes back.
  const reuse = (): void => {
    pool.put(cell);
    game.step(5);
    expect(pool.get()).toBe(cell);
    add();
  };
  beforeEach(() => {
    cell = new Node('pre_cell');
    cell.setSize(100, 100);
    cell.addComponent(Screen);
    add();
  });

  it('can show toasts again', async () => {
    const view = cell.getComponent(Screen)!;
    view.showTip('first');
    // The cell goes into the pool shortly after its first toast, and this must not hold back the
    // second one.
    game.step(0.3);
    reuse();
    view.showTip('second');
    await game.until(() => game.texts().includes('second'));
  });

  it('has a red dot of the original size, which can pulse again', () => {
    const dot = new Node();
    cell.addChild(dot);
    showRedPoints(dot);
    // The dot is enlarged at this moment, so the cell is put away in the middle of a pulse.
    game.step(0.4);
    expect(dot.scale).toBeGreaterThan(1.1);
    reuse();
    expect(dot.scale).toBe(1);
    showRedPoints(dot);
    game.step(0.4);
    expect(dot.scale).toBeGreaterThan(1.1);
    resetRedPoints(dot);
  });

  it('keeps its current size when it is tapped', () => {
    game.tap(cell);
    reuse();
    // An ordinary button would return to the scale of its first press, which was 1. A reused cell
    // has to forget it and keep 0.5.
    cell.scale = 0.5;
    game.tap(cell);
    expect(cell.scale).toBe(0.5);
    const { x, y } = game.screenPosition(cell);
    input.down(1, x, y);
    // Here the cell is put away while a finger still holds it down, and must come back unshrunk.
    reuse();
    expect(cell.scale).toBe(0.5);
  });
});

it("an effect that failed to load doesn't affect other effects, and is loaded again when it is needed", async () => {
  const { source } = assets;
  const bundle = assets.bundle('async')!;
  // Works on a copy, so the entry added below doesn't change the original index object.
  const index = structuredClone(bundle['index']);
  const { skeletons, json: files } = index;
  Object.assign(bundle, { index });
  const all = (await source.json(`async/${files.skeletons}`)) as Record<string, unknown>;
  const effect = all['spine/effect/huixue'];
  // Gives one effect a file of its own, so it can fail while the effects in the common file still
  // load.
  skeletons['spine/effect/huixue'] = 'huixue.json';
  let isBroken = true;
  const json = async (path: string): Promise<unknown> => {
    // Other paths go to the real source. This one fails until `isBroken` is cleared, and then
    // delivers the data read above.
    if (!path.includes('huixue')) return source.json(path);
    if (isBroken) throw new Error('offline');
    return effect;
  };
  assets.source = { ...source, json };
  await game.open('ui_res');
  const art = (): boolean[] => ['huixue', 'xuanyun', 'role_x'].map((name) => game.gd.uiRes.getSpine(name) !== null);
  // Waits for the failure to be reported. Otherwise `false` for this effect could just mean that
  // it is still loading.
  await game.until(() => game.errors.some((error) => error.includes('huixue')));
  await game.until(() => art().includes(true));
  expect(art()).toEqual([false, true, true]);
  isBroken = false;
  // Keeps asking for the effect until it is there, without opening the screen again.
  await game.until(() => art()[0]);
});

describe('sound', () => {
  beforeEach(async () => {
    AD.instance.init(game.gd);
    await game.open('ui_audio');
    const { has, looping } = game.speaker;
    // `has` was taken off its object, so it needs `call` to get the speaker back as `this`.
    await game.until(() => looping.size && ['btn', 'zhaguanzi'].every((clip) => has.call(game.speaker, clip)));
  });
  // `AD.instance` is shared between tests, so the sound is switched on again if a test has left it
  // off.
  afterEach(() => void (AD.instance.isOpenAudio() || AD.instance.changeAudioSwitch()));

  it('is played on request, but not while it is switched off', () => {
    const { gd, speaker } = game;
    const play = (): string[] => {
      speaker.played.length = 0;
      // The unknown clip 'nothing' must be ignored without an error, and the music isn't listed in
      // `played` although it is requested.
      for (const clip of ['btn', 'bgm', 'zhaguanzi', 'nothing']) gd.mgr_game.playAudio(clip as 'btn');
      return speaker.played;
    };
    expect([...speaker.looping]).toEqual(['bgm']);
    expect(play()).toEqual(['btn', 'zhaguanzi']);
    gd.ad.changeAudioSwitch();
    expect([speaker.looping.size, play()]).toEqual([0, []]);
    gd.ad.changeAudioSwitch();
    // The music starts again by itself once the sound is switched on.
    expect([...speaker.looping]).toEqual(['bgm']);
  });

  it('is played only once if it is repeated immediately, unless the repetition is louder', () => {
    const { gd, speaker } = game;
    speaker.played.length = 0;
    // The first call is played, and the second is dropped as a repetition. The third is louder and
    // is played, and the fourth is dropped again, which makes two.
    for (const volume of [0.5, 0.5, 1, 1]) gd.mgr_game.playAudio('btn', false, volume);
    expect(speaker.played).toHaveLength(2);
  });

  it('pauses while the page is hidden', () => {
    game.hide();
    expect(game.speaker.looping.size).toBe(0);
    game.show();
    expect([...game.speaker.looping]).toEqual(['bgm']);
  });
});
