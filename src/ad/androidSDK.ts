import type { GD } from '../center/GD';
import type { Order } from '../center/hub/orders';
import { removeSave } from '../center/record/store';
import { defines, enums, settings } from '../configs';
import { app, director, env, scenes } from '../engine';
import { PageHost } from './host/pageHost';

/** Functions that the host application provides. Objects are passed as JSON. */
export interface HostApi {
  login(): void;
  exit(): void;
  changeLogin(): void;
  cancelAccount(): void;
  querySubscription(): void;
  /** Reports a new player. `upLoadRoleInfo` reports the current player. */
  upLoadRoleInfoBegan(player: string): void;
  upLoadRoleInfo(player: string): void;
  Payment(player: string, goods: string): void;
  ShowRewardVideo(): void;
}

export interface HostUser {
  uid: string;
  channelId: number | string;
  token: string;
  username: string;
}

/** The goods for a payment. The price is in yuan. */
export interface HostGoods {
  goodsId: string | number;
  goodsName: string;
  /** The game's order number. "cp" means content provider. */
  cpOrderId: string;
  price: number;
  goodsdesc: string;
}

type VideoAnswer = ((result: unknown) => void) | null;
type VideoFailure = ((result: unknown, isLoaded: boolean) => void) | null;

let bridge: androidSDK | null = null;
director._onTestReset(() => (bridge = null));

/**
 * The bridge between the game and the host application. The host calls this object as `androidSDK.getInstance()`, so
 * the names in this class must not change.
 */
export class androidSDK {
  static getInstance(): androidSDK {
    return (bridge ??= new androidSDK());
  }

  userInfo: HostUser | null = null;
  /** The player's id at the account service. 0 until the service has confirmed the login. */
  userId: number | string = 0;
  private gd: GD | null = null;
  private readonly pageHost = new PageHost(this);
  /** Number of the last order that was passed to the host for payment. */
  private lastOrder = '';
  /** Whether a query for existing payments or the creation of an order is in progress. */
  private isAsking = false;
  private videoDone: VideoAnswer = null;
  private videoFailed: VideoFailure = null;

  /** Connects the bridge to a new hub, and resets the login. */
  setGd(gd: GD): void {
    this.gd = gd;
    this.userInfo = null;
    this.userId = 0;
    this.isAsking = false;
  }

  // To the host

  /** The host application, or the page as its replacement. Null if the game has no services. */
  private get host(): HostApi | null {
    if (!settings.hasServices) return null;
    return this.realHost ?? this.pageHost;
  }
  private get realHost(): HostApi | undefined {
    return (globalThis as unknown as Record<string, HostApi | undefined>)[settings.hostObject];
  }

  login(): void {
    this.host?.login();
  }
  /** Quits the game. A host application may close immediately, while the page returns to its cover. */
  quitGame(): void {
    this.gd?.emit('onReturnHide');
    (this.host ?? this.pageHost).exit();
  }
  changeLogin(): void {
    this.host?.changeLogin();
  }
  cancelAccount(): void {
    this.host?.cancelAccount();
  }
  /** Requests the player's subscriptions. Currently unused. */
  getShopItem(): void {
    this.host?.querySubscription();
  }
  uploadRoleInfoBegan(): void {
    this.host?.upLoadRoleInfoBegan(this.playerInfo());
  }
  uploadRoleInfo(): void {
    this.host?.upLoadRoleInfo(this.playerInfo());
  }
  /**
   * Shows a rewarded video. The second argument of `failed` is whether a video was available. Currently unused, because
   * the game calls `AD.showVideo`.
   */
  showRewardVideoAd(done: VideoAnswer, failed: VideoFailure): void {
    this.videoDone = done;
    this.videoFailed = failed;
    this.host?.ShowRewardVideo();
  }

  /** Whether the host shows the phone's status bar above the game. */
  isStatusBar(): boolean {
    return this.hasHostApplication;
  }
  get hasHostApplication(): boolean {
    return this.realHost !== undefined;
  }

  nameOfSave(userId: number | string): string {
    const usual = `brel_${userId}`;
    return this.host === this.pageHost ? this.pageHost.nameOfSave(usual) : usual;
  }

  /** HTTP headers that identify the player to the services. */
  identityHeaders(): Record<string, string> {
    return this.gd?.identity() ?? {};
  }

  /** Deletes the save of an account that has been deleted. */
  deleteSave(): void {
    const gd = this.gd!;
    // Prevent the game from saving again.
    gd.isBanGame();
    removeSave(gd.cacheName);
  }

  private playerInfo(): string {
    return JSON.stringify({
      roleName: this.gd?.netData.playerName,
      roleUId: String(this.userId),
      channelId: this.userInfo?.channelId,
    });
  }

  // Purchases

  /** Starts a purchase. Players with enough vouchers are asked whether to use them. A voucher is worth one yuan. */
  startPayItem(productId: string | number, allowVoucher = true): void {
    const gd = this.gd!;
    const id = String(productId);
    if (!gd.productIdToReward[id]) {
      env.error('该礼包数据错误 调出支付失败', productId);
      return;
    }
    const { waitNetwork, networkError } = enums.tipStr;
    if (this.isRefused(this.isAsking ? waitNetwork : gd.whyNotSold(id))) return;
    if (!gd.hasPurchaseLimit(id) || !gd.hasAccount()) {
      this.choosePayment(id, allowVoucher);
      return;
    }
    // The product may already be paid for, so the orders are queried first.
    this.isAsking = true;
    const onAnswer = (hasAnswered: boolean): void => {
      this.isAsking = false;
      if (!this.isRefused(hasAnswered ? gd.whyNotSold(id) : networkError)) this.choosePayment(id, allowVoucher);
    };
    gd.vorn_queryLunXun(gd.withWaitTip(onAnswer));
  }

  private isRefused(why: string | null): boolean {
    if (why) this.gd!.showTip(why);
    return why !== null;
  }

  private choosePayment(id: string, allowVoucher: boolean): void {
    const gd = this.gd!;
    // The price is rounded up, because vouchers can't be split.
    const vouchers = Math.ceil(gd.productIdToReward[id].price / 100);
    // Vouchers can't be bought with vouchers.
    const isVoucher = defines.daiJinQuanList.includes(id);
    if (!allowVoucher || isVoucher || vouchers > gd.netData.djq) {
      this.sendPayInfo(id);
      return;
    }
    const answer = (withVouchers: boolean): void => {
      if (!withVouchers) return this.sendPayInfo(id);
      // Conditions may have changed while the player was deciding.
      if (vouchers > gd.netData.djq || this.isRefused(gd.whyNotSold(id))) return;
      gd.costTopValue(vouchers, enums.topValueType.daiJinQuan);
      gd.sendPayRewards(id, null);
    };
    gd.open('layer_useDjq', vouchers, answer);
  }

  sendPayInfo(productId: string): void {
    const gd = this.gd!;
    env.log('调出支付:', productId);
    this.isAsking = true;
    const ordered = (order: Order | false): void => {
      this.isAsking = false;
      if (!order) {
        gd.showTip(enums.tipStr.networkError);
        return;
      }
      const product = gd.productIdToReward[order.product_id];
      if (!product) {
        env.error('订单商品不存在', order.product_id);
        return;
      }
      const goods: HostGoods = {
        goodsId: order.product_id,
        goodsName: product.productName,
        cpOrderId: order.game_order,
        price: product.price / 100,
        goodsdesc: product.productDesc,
      };
      this.lastOrder = order.game_order;
      this.host?.Payment(this.playerInfo(), JSON.stringify(goods));
    };
    gd.vorn_sendPayInfo(productId, gd.withWaitTip(ordered));
  }

  /** Opens the host's payment screen without an order, for testing. Currently unused. */
  startPay(): void {
    this.host?.Payment('1', 'gift_1');
  }

  // From the host

  sendLogin(uid: string, username: string, token: string, channelId: number | string): void {
    env.log('sendLogin', uid, username, channelId);
    const { gd, userInfo, userId } = this;
    // If the hub doesn't exist yet, nothing is lost. The game will request the login when it starts.
    if (!gd) return;
    const isRunning = userInfo !== null && userId !== 0;
    if (isRunning && (userInfo.uid !== uid || userInfo.channelId !== channelId)) {
      this.startAgain(gd.cacheName);
      return;
    }
    this.userInfo = { uid, channelId, token, username };
    if (isRunning) {
      // If the previous game account has been deleted, the same host account may now belong to another player.
      const { cacheName } = gd;
      gd.loginFunc = () => {
        gd.loginFunc = null;
        if (this.userId !== userId) this.startAgain(cacheName);
      };
    }
    gd.checkUserInfo_req();
  }

  /** Reports a failed login. `why` is shown to the player. Only called by the page, not by a host application. */
  sendLoginFail(why?: string): void {
    this.gd?.loginFunc?.(false, why);
  }

  /** Saves the previous player's game and restarts. Called when another player has logged in. */
  private startAgain(cacheName: string): void {
    const gd = this.gd!;
    gd.cacheName = cacheName;
    if (scenes.current === 'game') gd.writeBeforeExit();
    // Prevent the game from saving again.
    gd.isBanGame();
    app.restart();
  }

  /** Called after a successful payment. It may take some seconds until the account service lists the order as paid. */
  sendPayRward(payOrderId: string, goodsOrderId: string): void {
    env.log('sendPayRward', payOrderId, goodsOrderId);
    const payment = this.gd?.payments.get(this.lastOrder);
    if (payment) payment.paidAt = env.now();
    this.gd?.ad.lunXunQueryOrder();
  }
  /**
   * Checks whether the last order has been paid, and calls `missing` if it hasn't been delivered. Only called by the
   * page, not by a host application.
   */
  checkLastOrder(missing: () => void): void {
    const gd = this.gd!;
    const { lastOrder } = this;
    gd.vorn_queryLunXun(gd.withWaitTip(() => void (gd.payments.has(lastOrder) && missing())));
  }
  /** Required by the host, but does nothing. */
  sendPayRwardLoad(): void {}

  openQuitGame(): void {
    this.gd?.open('layer_quitGame');
  }

  /** Required by the host, but does nothing. */
  videoAdPlaySucessCb(): void {}
  videoAdSucessCallBack(result: unknown): void {
    const { videoDone } = this;
    this.videoDone = this.videoFailed = null;
    videoDone?.(result);
  }
  videoAdFailCallBack(result: unknown): void {
    this.failVideo(result, true);
  }
  videoAdLoadFailCb(): void {
    this.failVideo(false, false);
  }
  private failVideo(result: unknown, isLoaded: boolean): void {
    const { videoFailed } = this;
    this.videoDone = this.videoFailed = null;
    env.log('没看完下发');
    videoFailed?.(result, isLoaded);
  }
}

(globalThis as unknown as { androidSDK: typeof androidSDK }).androidSDK = androidSDK;
