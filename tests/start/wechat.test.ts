/*
 * Runs the WeChat platform class against a fake `wx` global, which is installed before a test and
 * removed after it. The three ad and button factories share one mock, so `widgets` lists the fakes
 * in order of creation, and tests address them by index. A test calls the platform, fires events
 * on a fake, and compares the state of the fakes and the arguments that reached its callback.
 * Where the platform works through promises, the test has to wait for `settled` first.
 */
import { afterEach, beforeEach, describe, expect, it, test, vi } from 'vitest';
import { wechat_base } from '../../src/ad/wechat';
import { instantiate } from '../../src/engine';
import { TestGame } from '../../headless/harness';
import { wechatSettings } from '../network/fakeSdk';

const world = globalThis as { wx?: unknown };

/** A fake WeChat ad or button that records whether it is visible. Tests trigger its events with `fire`. */
class FakeWidget {
  /**
   * Holds the effect of the last call to `show`, `hide` or `destroy`. An ad that was requested but
   * not yet shown is still 'new'.
   */
  state: 'new' | 'shown' | 'hidden' | 'gone' = 'new';
  readonly style = { left: 0, top: 0, realWidth: 300, realHeight: 80 };
  /**
   * Keeps one handler per event, so a second registration replaces the first. `fire` throws if
   * none was registered for its event.
   */
  private readonly handlers: Record<string, (answer?: unknown) => void> = {};
  constructor(readonly options: { adUnitId?: string; style?: object }) {}

  load = async (): Promise<void> => {};
  show = async (): Promise<void> => void (this.state = 'shown');
  hide = (): void => void (this.state = 'hidden');
  destroy = (): void => void (this.state = 'gone');
  onLoad = (fn: () => void): void => void (this.handlers.load = fn);
  onError = (fn: () => void): void => void (this.handlers.error = fn);
  onResize = (fn: () => void): void => void (this.handlers.resize = fn);
  onClose = (fn: () => void): void => void (this.handlers.close = fn);
  onTap = (fn: () => void): void => void (this.handlers.tap = fn);
  fire(what: 'load' | 'error' | 'resize' | 'close' | 'tap', answer?: unknown): void {
    this.handlers[what](answer);
  }
}

let game: TestGame;
let widgets: FakeWidget[];
let wechat: Record<string, ReturnType<typeof vi.fn>>;
let platform: wechat_base;

beforeEach(() => {
  game = new TestGame({});
  widgets = [];
  const make = vi.fn((options: object) => {
    widgets.push(new FakeWidget(options));
    return widgets.at(-1)!;
  });
  wechat = {
    getSystemInfoSync: vi.fn(() => ({ system: 'iOS 17', screenWidth: 360, screenHeight: 640 })),
    showModal: vi.fn(),
    shareAppMessage: vi.fn(),
    createBannerAd: make,
    createRewardedVideoAd: make,
    createUserInfoButton: make,
    login: vi.fn(({ success }) => success({ code: 'c0de' })),
  };
  world.wx = wechat;
  platform = new wechat_base(wechatSettings);
});
afterEach(() => void delete world.wx);

/**
 * `setImmediate` runs after the promise callbacks that are already queued and those that they
 * queue in turn, so a chain of resolved promises has finished by then.
 */
const settled = (): Promise<unknown> => new Promise(setImmediate);

test("outside WeChat, all calls answer immediately, and positions aren't converted to screen pixels", () => {
  // The platform was created while `wx` still existed, so the answers below show that it is looked
  // up at the time of the call.
  delete world.wx;
  const answers: unknown[] = [];
  // Spreads all arguments into one list. Seven entries after seven calls mean that each callback
  // got exactly one argument.
  const record = (...answer: unknown[]): void => void answers.push(...answer);
  platform.showVideo(record);
  platform.doShared(record);
  platform.getSetting(record);
  platform.showCurBanner(true, 0, record);
  platform.createBannerAd(record);
  platform.showInterstitialAd(record);
  platform.onCheckForUpdate(record);
  expect(answers).toEqual([false, false, null, false, false, false, false]);
  expect([platform.getScreenOfPos({ x: 3, y: 4 }), platform.getScreenOfWH(3, 4)]).toEqual([{ x: 3, y: 4 }, [0, 0]]);
});

test.each([
  [3, false],
  [3.1, true],
])('a share counts only if the player returns after more than three seconds (%s s: %s)', (seconds, shared) => {
  const next = vi.fn();
  platform.doShared(next, 2);
  expect(wechat.shareAppMessage).toHaveBeenCalledWith({
    title: '来守营地',
    imageUrl: 'camp.jpg',
    query: 'shareId=5&lupo_invite=2',
  });
  // Moves the clock without running any frames. Exactly 3000 ms is still too short, and 3100 ms is
  // enough.
  game.now += seconds * 1000;
  platform.gameShow();
  // The second return to the game must not answer the same share again.
  platform.gameShow();
  expect(next.mock.calls).toEqual([[shared]]);
});

// A `close` event without an argument counts as watched. The error case passes a second argument,
// `true`, which the other cases don't have.
test.each<[string, (video: FakeWidget) => void, unknown[]]>([
  ['that was watched to the end', (video) => video.fire('close', { isEnded: true }), [true]],
  ['in an old version of WeChat', (video) => video.fire('close'), [true]],
  ['that was closed early', (video) => video.fire('close', { isEnded: false }), [false]],
  ["that can't be loaded", (video) => video.fire('error', 'none'), [false, true]],
])('a video %s reports whether the player gets the reward', async (_, end, answer) => {
  const done = vi.fn();
  platform.showVideo(done);
  await settled();
  expect([widgets[0].state, widgets[0].options.adUnitId]).toEqual(['shown', 'video 2']);
  end(widgets[0]);
  // A further `close` without an argument would count as watched, so this shows that the callback
  // is dropped after its first answer.
  widgets[0].fire('close');
  expect(done.mock.calls).toEqual([answer]);
});

test("a button above a node asks for the player's identity only once", async () => {
  const node = instantiate({ name: 'n', x: 100, y: 200, width: 90, height: 50 });
  const done = vi.fn();
  platform.addShouquanBtn(node, done);
  const [button] = widgets;
  // Screen pixels are half a unit here. The node's centre is at (100 + 360) / 2 = 230 and (640 -
  // 200) / 2 = 220. The button measures 45 × 25 plus 5 in both directions, so its corner is at 230
  // - 25 = 205 and 220 - 15 = 205.
  expect(button.options.style).toEqual({ left: 205, top: 205, width: 50, height: 30 });
  button.fire('tap', { userInfo: {}, encryptedData: 'e', iv: 'i' });
  button.fire('tap', {});
  await settled();
  expect(done.mock.calls).toEqual([[{ wxcode: 'c0de', encryptedData: 'e', iv: 'i' }]]);
  expect(button.state).toBe('gone');
});

describe('banners', () => {
  // Lists destroyed banners too, so the index of a banner doesn't change when another one replaces
  // it.
  const states = () => widgets.map(({ state, options }) => `${options.adUnitId} ${state}`);

  it('are replaced after being visible for long enough, and appear at the right position', () => {
    platform.initPreCreBanner();
    // Both times are in milliseconds. The check after 7.5 seconds comes before either has passed,
    // and the one after 10.5 seconds comes after both.
    platform.initBannerInterval(10_000, 8000);
    widgets.forEach((banner) => banner.fire('load'));
    expect(states()).toEqual(['banner 1 new', 'banner 2 new']);
    platform.showCurBanner(true, 1);
    widgets[0].fire('resize');
    // The position follows from the real size, which is used when `resize` fires: 360 - 300 = 60
    // puts the banner at the right edge, and its top is 0.2 above 640 - 80 = 560.
    expect(widgets[0].style).toMatchObject({ left: 60, top: 559.8 });
    game.step(7.5);
    expect(states()).toEqual(['banner 1 shown', 'banner 2 new']);
    game.step(3);
    expect(states()).toEqual(['banner 1 gone', 'banner 2 shown', 'banner 1 new']);
    platform.showCurBanner(false);
    // Banners are switched off by now, so a replacement that finishes loading must stay unshown.
    widgets[2].fire('load');
    expect(states()).toEqual(['banner 1 gone', 'banner 2 hidden', 'banner 1 new']);
  });

  it('are requested again if they failed to load, but report their result only once', () => {
    const done = vi.fn();
    platform.initPreCreBanner();
    widgets[0].fire('error', 'none');
    // The failed banner has already been replaced by `widgets[2]`, which is still loading, so the
    // callback has to wait for it.
    platform.showCurBanner(true, 0, done);
    expect(done).not.toHaveBeenCalled();
    widgets[2].fire('load');
    // A failure after the successful load destroys the banner, but must not call `done` a second
    // time.
    widgets[2].fire('error', 'none');
    expect(done.mock.calls).toEqual([[true]]);
    expect(states()).toEqual(['banner 1 gone', 'banner 2 new', 'banner 1 gone']);
  });
});
