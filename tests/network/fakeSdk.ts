/*
 * Provides an in-memory SDK for the WeChat tests, together with settings that switch WeChat on.
 * Most calls end in `note`, which appends them to `calls`, where tests check their order and
 * arguments. Calls with a promise go through `promise`, which `isBroken` makes fail, while
 * requests are answered from `replies` through callbacks. Nothing here delivers goods or shows a
 * video.
 */
import { vi } from 'vitest';
import type { WeChatSettings } from '../../src/configs';
import type { PublisherSdk } from '../../src/libs/network/publisherSdk';

/**
 * The texts differ from one another, so a test can see which setting ended up in which call. With
 * a single share title and image, the choice is predictable.
 */
export const wechatSettings: WeChatSettings = {
  name: '夜营',
  appId: 'app',
  channelKey: 'channel',
  offerId: 'offer',
  videoUnits: ['video 1', 'video 2'],
  bannerUnits: ['banner 1', 'banner 2'],
  interstitialUnits: ['picture'],
  gridUnits: ['grid'],
  shareTitles: ['来守营地'],
  shareImages: ['camp.jpg'],
  shareId: '5',
  events: { appId: 'events', serverUrl: 'https://events.test', publicKey: 'public' },
  growth: { accessToken: 'growth' },
};

/** Replaces the publisher's SDK. Records most calls, and answers requests with `replies`. */
export class FakeSdk implements PublisherSdk {
  /**
   * The first element is the method's name or, for a request, its route.
   */
  readonly calls: [name: string, ...args: unknown[]][] = [];
  /** Answers of the game service, by route. Requests to all other routes fail. */
  replies: Record<string, { code: number; data?: unknown }> = {};
  /**
   * Sent along with each answered request. The login test puts the player's token here.
   */
  header: Record<string, string> = {};
  /** If true, all calls that return a promise fail. */
  isBroken = false;

  readonly Platform = { miniGame: 'mini', usual: 'usual', android: 'android' };
  readonly engine = 'own';
  /**
   * Shared state that the game changes too: after a login, tests expect the user id and token
   * here. An empty `openId` plays a player without a WeChat id.
   */
  readonly Info = {
    openId: 'open',
    channelId: 3,
    scene: 1001,
    nickname: '阿守',
    avatar: 'a.jpg',
    uid: 0 as number | string,
    token: '',
  };
  /**
   * The trackers keep their constructor arguments as fields, so that tests can compare them.
   */
  readonly analytics = {
    EventTracker: class {
      constructor(readonly options: object) {}
    },
    GrowthTracker: class {
      constructor(readonly accessToken: string) {}
    },
    addTracker: (tracker: object) => this.note('addTracker', tracker),
    track: (event: string, props?: object) => this.note('track', event, props),
    // Reads the properties at once and records that result, not the function.
    setDynamicProperties: (read: () => object) => this.note('setDynamicProperties', read()),
  };

  private note(...call: [string, ...unknown[]]): void {
    this.calls.push(call);
  }
  /**
   * Records the call before it fails, so broken calls appear in `calls` as well. Being async, it
   * turns the error into a rejection.
   */
  private async promise<Value>(value: Value, ...call: [string, ...unknown[]]): Promise<Value> {
    this.note(...call);
    if (this.isBroken) throw new Error('broken');
    return value;
  }

  init = (start: object) => this.promise(null, 'init', start);
  preregist = (...who: string[]) => this.promise(null, 'preregist', ...who);
  /**
   * Calls back synchronously and isn't recorded, so `calls` stays empty if a login stops here.
   */
  getOpenId = (done: (openId?: string) => void) => done(this.Info.openId);
  setUserId = (userId: number | string) => void (this.Info.uid = userId);
  /**
   * Answers synchronously and ignores `isBroken`; a request fails when its route has no reply. The
   * status is 200 even for refusals, whose code is in the data.
   */
  request: PublisherSdk['request'] = ({ url, data, success, fail }) => {
    this.note(url, data);
    const reply = this.replies[url];
    if (reply) success({ statusCode: 200, header: this.header, data: reply });
    else fail('no network');
  };
  initRewardVideoAd = (units: readonly string[]) => this.note('initRewardVideoAd', units);
  /**
   * A mock, so that a test can give it another result. Such a result replaces this function, and
   * those calls are no longer recorded in `calls`.
   */
  showRewardVideoAd = vi.fn((video: object) => this.promise({ reward: 1 as unknown }, 'showRewardVideoAd', video));
  setPayment = (options: object) => this.note('setPayment', options);
  setShare = (message: object) => this.note('setShare', message);
  getProducts: PublisherSdk['getProducts'] = () =>
    this.promise(
      [
        {
          productId: '900',
          productName: '一包钻石',
          price: 600,
          productDesc: '60钻石',
          itemList: [{ itemId: 'diamond', itemName: '钻石', itemNum: 60 }],
        },
      ],
      'getProducts',
    );
  /**
   * Only records the purchase. A test reports the delivery itself through `sendPayRewards`.
   */
  pay = (item: object) => this.note('pay', item);
}
