import { settings } from '../../configs';
import { withTimeout, type Reply } from './http';

/** Values by which the SDK knows where it runs. */
type SdkValue = string | number;

export interface SdkProduct {
  productId: string;
  productName: string;
  /** In fen. */
  price: number;
  productDesc: string;
  itemList: { itemId: string; itemName: string; itemNum: number }[];
}

interface RawSdkResponse {
  statusCode: number;
  header?: Record<string, string>;
  data: unknown;
}

/** The publisher's SDK for mini-games, as far as the game calls it. */
export interface PublisherSdk {
  readonly Platform: { readonly miniGame: SdkValue; readonly usual: SdkValue; readonly android: SdkValue };
  readonly engine: SdkValue;
  /** Who plays. */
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
  /** Reports a reward when the player has seen enough. */
  showRewardVideoAd(video: { tag: string; byVideo: true; page: string }): Promise<{ reward?: unknown } | undefined>;

  readonly analytics: {
    /** The two collectors bring a class each. */
    readonly EventTracker: new (options: object) => object;
    readonly GrowthTracker: new (accessToken: string, isDebug: boolean) => object;
    addTracker(tracker: object): void;
    track(event: string, props?: object): void;
    /** What goes along with every event. */
    setDynamicProperties(read: () => object): void;
  };

  setPayment(options: { offerId: string; isDebug: boolean; isVersion2: boolean }): void;
  setShare(message: { title: string; imageUrl: string }): void;
  getProducts(): Promise<SdkProduct[]>;
  pay(item: { product: string; amount: number; description: string; price: number }): void;
}

/** There only in a mini-game. */
export const publisherSdk = (): PublisherSdk | null =>
  settings.wechat && ((globalThis as { VK?: PublisherSdk }).VK ?? null);

export interface SdkReply extends Reply {
  header: Record<string, string>;
}

/** A call of the game service by the SDK's own way; answers as `withTimeout` does. */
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
