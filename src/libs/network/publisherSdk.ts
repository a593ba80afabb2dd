import { settings } from '../../configs';
import { withTimeout, type Reply } from './http';

/** An identifier that the SDK defines, for example for a platform or an engine. */
type SdkValue = string | number;

export interface SdkProduct {
  productId: string;
  productName: string;
  /** Price in fen. */
  price: number;
  productDesc: string;
  itemList: { itemId: string; itemName: string; itemNum: number }[];
}

interface RawSdkResponse {
  statusCode: number;
  header?: Record<string, string>;
  data: unknown;
}

/** The parts of the publisher's mini-game SDK that the game uses. */
export interface PublisherSdk {
  readonly Platform: { readonly miniGame: SdkValue; readonly usual: SdkValue; readonly android: SdkValue };
  readonly engine: SdkValue;
  /** Data of the current player. */
  readonly Info: {
    openId: string;
    channelId: SdkValue;
    scene: SdkValue;
    nickname: string;
    avatar: string;
    uid: number | string;
    token: string;
  };
  init(start: {
    isPreview: boolean;
    platform: SdkValue;
    engine: SdkValue;
    appId: string;
    channelKey: string;
    uuid: string;
    resolution: { width: number; height: number };
    sharePath: string;
  }): Promise<unknown>;
  preregist(appId: string, channelKey: string): Promise<unknown>;
  getOpenId(done: (openId?: string) => void, isNew: true, isQuiet: true): void;
  setUserId(userId: number | string): void;
  request(call: {
    url: string;
    method: 'POST';
    data: unknown;
    success(answer: RawSdkResponse): void;
    fail(error: unknown): void;
  }): void;

  initRewardVideoAd(units: readonly string[]): void;
  /** Shows a rewarded video. The result contains a reward if the player has watched enough of it. */
  showRewardVideoAd(video: { tag: string; byVideo: true; page: string }): Promise<{ reward?: unknown } | undefined>;

  readonly analytics: {
    /** The SDK can send events to two statistics services. Each has its own tracker class. */
    readonly EventTracker: new (options: object) => object;
    readonly GrowthTracker: new (accessToken: string, isDebug: boolean) => object;
    addTracker(tracker: object): void;
    track(event: string, props?: object): void;
    /** Sets a function that returns additional data for every event. */
    setDynamicProperties(read: () => object): void;
  };

  setPayment(options: { offerId: string; isDebug: boolean; isVersion2: boolean }): void;
  setShare(message: { title: string; imageUrl: string }): void;
  getProducts(): Promise<SdkProduct[]>;
  pay(item: { product: string; amount: number; description: string; price: number }): void;
}

/** The publisher's SDK, or null if the game isn't running as a mini-game. */
export const publisherSdk = (): PublisherSdk | null =>
  settings.wechat && ((globalThis as { VK?: PublisherSdk }).VK ?? null);

export interface SdkReply extends Reply {
  header: Record<string, string>;
}

/** Calls the game service through the SDK. For `done`, see `withTimeout`. */
export function requestBySdk(
  sdk: PublisherSdk,
  route: string,
  data: unknown,
  done: (reply: SdkReply | null) => void,
): void {
  const url = settings.gameUrl + route;
  const pendingReply = new Promise<SdkReply>((resolve, reject) =>
    sdk.request({
      url,
      method: 'POST',
      data,
      success: ({ statusCode, header = {}, data: json }) => resolve({ status: statusCode, json, header }),
      fail: reject,
    }),
  );
  withTimeout(url, pendingReply, done);
}
