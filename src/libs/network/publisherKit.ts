import { settings } from '../../configs';
import { withTimeout, type Reply } from './http';

/** Values by which the kit knows where it runs. */
type KitValue = string | number;

export interface KitProduct {
  productId: string;
  productName: string;
  /** In fen. */
  price: number;
  productDesc: string;
  itemList: { itemId: string; itemName: string; itemNum: number }[];
}

interface KitAnswer {
  statusCode: number;
  header?: Record<string, string>;
  data: unknown;
}

/** The publisher's kit for mini-games, as far as the game calls it. */
export interface PublisherKit {
  readonly Platform: { readonly miniGame: KitValue; readonly usual: KitValue; readonly android: KitValue };
  readonly engine: KitValue;
  /** Who plays. */
  readonly Info: {
    openId: string;
    channelId: KitValue;
    scene: KitValue;
    nickname: string;
    avatar: string;
    uid: number | string;
    token: string;
  };
  init(start: {
    isPreview: boolean;
    platform: KitValue;
    engine: KitValue;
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
    success(answer: KitAnswer): void;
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
  getProducts(): Promise<KitProduct[]>;
  pay(item: { product: string; amount: number; description: string; price: number }): void;
}

/** There only in a mini-game. */
export const publisherKit = (): PublisherKit | null =>
  settings.miniGame && ((globalThis as { VK?: PublisherKit }).VK ?? null);

export interface KitReply extends Reply {
  header: Record<string, string>;
}

/** A call of the game service by the kit's own way; answers as `withTimeout` does. */
export function requestByKit(
  kit: PublisherKit,
  route: string,
  data: unknown,
  done: (reply: KitReply | null) => void,
): void {
  const url = settings.gameUrl + route;
  const coming = new Promise<KitReply>((go, fail) =>
    kit.request({
      url,
      method: 'POST',
      data,
      success: ({ statusCode, header = {}, data: json }) => go({ status: statusCode, json, header }),
      fail,
    }),
  );
  withTimeout(url, coming, done);
}
