import { settings } from '../../configs';
import { env } from '../../engine';
import { loginMgr } from '../../libs/LoginMgr';
import {
  publisherSdk,
  requestBySdk,
  type SdkProduct,
  type SdkReply,
  type PublisherSdk,
} from '../../libs/network/publisherSdk';
import type { GD } from '../GD';
import { answerOf, readServerSave, succeeded, type MaybeAnswer } from './account';
import { hubMixin } from './mixin';

/** Response codes for a banned player, from the game service and from the account service. */
const BANNED = 98;
const ACCOUNT_BANNED = 5;

interface SdkLogin {
  userId: number | string;
  timestamp?: number;
  /** The stored save, in the account service's format. */
  data: string;
}

/** Returns the SDK, which must already be loaded. */
const requireSdk = (): PublisherSdk => publisherSdk()!;
const wechatSettings = (): NonNullable<typeof settings.wechat> => settings.wechat!;

const errorHandler =
  (what: string, done: () => void) =>
  (error: unknown): void => {
    env.error(what, error);
    done();
  };

function launch(gd: GD, platform: keyof PublisherSdk['Platform'], done: (ready: boolean) => void): void {
  const sdk = requireSdk();
  const { appId, channelKey } = wechatSettings();
  const start = {
    isPreview: false,
    platform: sdk.Platform[platform],
    engine: sdk.engine,
    appId,
    channelKey,
    uuid: '',
    resolution: { width: 720, height: 1280 },
    sharePath: `${channelKey}=001`,
  };
  const noStart = errorHandler('VKInit', () => {
    gd.severDate = null;
    done(false);
  });
  sdk.init(start).then(() => done(true), noStart);
}

/** Handles the response to a login. Returns whether the player is allowed to play. */
function takeLogin(gd: GD, sdk: PublisherSdk, reply: SdkReply | null): boolean {
  if (reply?.header.dax_token) sdk.Info.token = reply.header.dax_token;
  const response = answerOf<SdkLogin | number>(reply);
  if (typeof response === 'object' && response.code === BANNED) {
    sdk.setUserId(response.data as number);
    gd.dealReturnCode({ code: ACCOUNT_BANNED, data: { user_id: response.data } });
    return false;
  }
  if (!succeeded(response) || !response.data) return false;
  const { userId, timestamp, data } = response.data as SdkLogin;
  sdk.setUserId(userId);
  gd.ad.channel.userId = userId;
  gd.getServerTimeOff(timestamp);
  gd.severDate = readServerSave(data);
  return true;
}

/** Requests one of the operator's tables. `done` receives the table, or null if it isn't available. */
function getConfig<Table>(gd: GD, key: string, done: (table: Table | null) => void): void {
  gd.askGameService<Record<string, Table>>('/default/extra/getNewConfigs', [{ key, version: '1' }], (response) =>
    done((succeeded(response) && response.data?.[key]) || null),
  );
}

/** Splits CSV text into rows of fields. Quoted fields may contain commas, line breaks and escaped quotes (""). */
function readCsv(text: string): string[][] {
  const rows: string[][] = [[]];
  for (const [, quoted, plain, end] of text.matchAll(/(?:"((?:[^"]|"")*)"|([^,\r\n]*))(,|\r?\n|$)/g)) {
    rows[rows.length - 1].push(quoted?.replaceAll('""', '"') ?? plain);
    if (!end) break;
    if (end !== ',') rows.push([]);
  }
  return rows;
}

/**
 * Login, saves, codes and purchases through the publisher's SDK. Only the WeChat build has these methods. They are
 * currently unused, because that build uses the account service, like all other builds.
 */
export const publisher = hubMixin({
  // Start

  VKInit(done: (ready: boolean) => void): void {
    launch(this, 'miniGame', (ready) => {
      if (ready) this.VKPayInit!();
      done(ready);
    });
  },
  /** `VKInit2` and `VKInit3` start the SDK on its other platforms. */
  VKInit2(done: (ready: boolean) => void): void {
    launch(this, 'usual', done);
  },
  VKInit3(done: (ready: boolean) => void): void {
    launch(this, 'android', done);
  },

  /** Starts the SDK's statistics. */
  VKInitSdk(done: (ready: boolean) => void): void {
    const sdk = requireSdk();
    const { appId, channelKey, events, growth } = wechatSettings();
    const { EventTracker, GrowthTracker } = sdk.analytics;
    const tracker = new EventTracker({
      appId: events.appId,
      serverUrl: events.serverUrl,
      enableEncrypt: true,
      secretKey: { publicKey: events.publicKey, version: 0 },
      enableLog: false,
      debugMode: 'none',
      autoTrack: { appHide: true, appShow: true },
    });
    sdk.analytics.addTracker(tracker);
    sdk.analytics.addTracker(new GrowthTracker(growth.accessToken, false));
    const noStart = errorHandler('VKInitSdk', () => done(false));
    sdk.preregist(appId, channelKey).then(() => done(true), noStart);
  },

  /** Logs in and loads the server's copy of the save. */
  VKLogin(done: (loggedIn: boolean) => void): void {
    const sdk = requireSdk();
    const login = (): void => {
      const { openId, channelId, scene, nickname, avatar } = sdk.Info;
      if (!openId) return done(false);
      sdk.initRewardVideoAd(wechatSettings().videoUnits);
      const player = { openid: openId, channel: channelId, scence: scene, nickname, headicon: avatar, verify: 1 };
      requestBySdk(sdk, '/default/login/reqLogin', player, (reply) => done(takeLogin(this, sdk, reply)));
    };
    sdk.getOpenId(login, true, true);
  },

  /**
   * Uploads the save. `done` receives whether the service accepted it. `guanqia` is meant for the player's current
   * stage, but receives the game day.
   */
  VKRequsetDt(save: string, done: (accepted: boolean) => void): void {
    const body = { userId: requireSdk().Info.uid, data: save, guanqia: this.netData.surviveDay, dataQm: 1 };
    this.askGameService('/default/game/reqSaveUser', body, (response) => done(succeeded(response)));
  },

  // The operator's tables. `done` receives whether they have been loaded

  /**
   * Loads the remote switches. The first row of their table contains the names, and the third row contains the values.
   */
  VKgetConfigsByVersion(done: (known: boolean) => void): void {
    getConfig<string>(this, 'controlSwCfg', (text) => {
      const [names, , values] = readCsv(text ?? '');
      if (values)
        this.areSwitchesLoaded = this.ad.dealVaxSwitch(Object.fromEntries(names.map((name, i) => [name, values[i]])));
      done(values !== undefined);
    });
  },

  /** Loads the exchange codes and their rewards. */
  VKgetConfigsCdk(done: (known: boolean) => void): void {
    type Codes = { ExchangeCode_rewardList?: Record<string, { code: string; rewards: string }> };
    getConfig<Codes>(this, 'ExchangeCode', (table) => {
      const rows = table?.ExchangeCode_rewardList;
      if (rows) {
        this.mgr_game.allCdkReward = Object.fromEntries(Object.values(rows).map((row) => [row.code, row.rewards]));
      }
      done(rows !== undefined);
    });
  },

  VKgetConfigsPassCheck(done: (known: boolean) => void): void {
    type Pass = ReturnType<typeof this.mgr_table.getT_tongxingConfig>;
    getConfig<Pass>(this, 'gameTongxCfg', (table) => {
      const isLoaded = table?.gameTongxCfg_tongxingInfo !== undefined;
      if (isLoaded) {
        this.mgr_table.replace('tongxingInfo', table);
        this.upDatePassCheck();
      }
      done(isLoaded);
    });
  },

  // Exchange codes

  VKgiftCodeCheck(code: string, done: (response: MaybeAnswer) => void): void {
    const body = { userId: requireSdk().Info.uid, giftCode: code, capsLock: true };
    this.askGameService('/default/fun/checkExchangeCode', body, done);
  },
  VKgiftCodeSend(code: string, done: (response: MaybeAnswer) => void): void {
    const body = { userId: requireSdk().Info.uid, giftCode: code, capsLock: true };
    this.askGameService('/default/fun/exchangeCode', body, done);
  },

  // Purchases

  VKPayInit(): void {
    const sdk = requireSdk();
    const { offerId, shareTitles, shareImages } = wechatSettings();
    sdk.setPayment({ offerId, isDebug: false, isVersion2: true });
    sdk.setShare({ title: shareTitles[0] ?? '', imageUrl: shareImages[0] ?? '' });
  },

  /** Adds the products defined in the SDK to the catalogue. */
  VKShowShopProducts(done: (products: SdkProduct[] | null) => void): void {
    const addToCatalogue = (products: SdkProduct[]): void => {
      for (const product of products) {
        const [first] = product.itemList;
        if (first) this.productIdToReward[product.productId] = { ...product, rewardNum: first.itemNum };
      }
      done(products);
    };
    const noShop = errorHandler('VKShowShopProducts', () => done(null));
    requireSdk().getProducts().then(addToCatalogue, noShop);
  },

  /** Buys a product. `done` is called after the next delivery. */
  VKBuyItem({ productId, productDesc, price }: SdkProduct, done: () => void): void {
    this.payNextFunc = done;
    requireSdk().pay({ product: productId, amount: 1, description: productDesc, price });
  },

  VK_getUserPurchase(done: (purchase: unknown) => void): void {
    const body = { openid: requireSdk().Info.openId };
    this.askGameService<{ data?: unknown }>('/default/product/getUserPurchase', body, (response) =>
      done((succeeded(response) && response.data?.data) || null),
    );
  },

  /** Deletes the player's data stored at `settings.storedValuesUrl`. */
  clearDB(): void {
    loginMgr.setInfo({ value1: '' });
  },
});
