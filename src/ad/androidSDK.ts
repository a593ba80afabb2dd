import type { GD } from '../center/GD';
import type { Order } from '../center/hub/orders';
import { removeSave } from '../center/record/store';
import { defines, enums, settings } from '../configs';
import { app, director, env, scenes } from '../engine';
import { PageHost } from './host/pageHost';

/** What the host application does for the game. Records travel as JSON texts. */
export interface HostApi {
  login(): void;
  exit(): void;
  changeLogin(): void;
  cancelAccount(): void;
  querySubscription(): void;
  /** Tells of a new player; `upLoadRoleInfo` tells who plays. */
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

/** What is to be paid for; the price in yuan. */
export interface HostGoods {
  goodsId: string | number;
  goodsName: string;
  /** The game's own number of the order; "cp" is the content provider. */
  cpOrderId: string;
  price: number;
  goodsdesc: string;
}

type VideoAnswer = ((result: unknown) => void) | null;
type VideoFailure = ((result: unknown, isLoaded: boolean) => void) | null;

let bridge: androidSDK | null = null;
director._onTestReset(() => (bridge = null));

/**
 * The bridge to the host application: what the game asks of it, and what it calls back. The host finds this object as
 * `androidSDK.getInstance()`, so the names are the host's, not ours.
 */
export class androidSDK {
  static getInstance(): androidSDK {
    return (bridge ??= new androidSDK());
  }

  userInfo: HostUser | null = null;
  /** The account service's name for the player; 0 until it has checked the login. */
  userId: number | string = 0;
  private gd: GD | null = null;
  private readonly pageHost = new PageHost(this);
  /** The last order, for which the host takes the money. */
  private lastOrder = '';
  /** The service is being asked whether something was paid already, or for an order. */
  private isAsking = false;
  private videoDone: VideoAnswer = null;
  private videoFailed: VideoFailure = null;

  /** A new launch: nobody is logged in. */
  setGd(gd: GD): void {
    this.gd = gd;
    this.userInfo = null;
    this.userId = 0;
    this.isAsking = false;
  }

  // To the host

  /** The host application where there is one, else the page itself; none for a game that is only a page. */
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
  /** A host may end the program at once. A page goes back to its cover. */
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
  /** Asks what the player has subscribed to. Nothing calls it. */
  getShopItem(): void {
    this.host?.querySubscription();
  }
  uploadRoleInfoBegan(): void {
    this.host?.upLoadRoleInfoBegan(this.playerInfo());
  }
  uploadRoleInfo(): void {
    this.host?.upLoadRoleInfo(this.playerInfo());
  }
  /** The failure hears whether a video was there at all. Nothing calls it: the game asks `AD.showVideo`. */
  showRewardVideoAd(done: VideoAnswer, failed: VideoFailure): void {
    this.videoDone = done;
    this.videoFailed = failed;
    this.host?.ShowRewardVideo();
  }

  /** A phone's host shows its status bar over the game. */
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

  /** HTTP headers by which services know the player. */
  identityHeaders(): Record<string, string> {
    return this.gd?.identity() ?? {};
  }

  /** The account is gone, and its record with it. */
  deleteSave(): void {
    const gd = this.gd!;
    // Nothing is saved any more.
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

  /** Every purchase starts here. A voucher pays one yuan; whoever has enough of them is asked first. */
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
    // It may be paid for already, though nobody has told the game.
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
    // There are no parts of a voucher: what is begun is paid.
    const vouchers = Math.ceil(gd.productIdToReward[id].price / 100);
    // Vouchers that buy vouchers would never end.
    const isVoucher = defines.daiJinQuanList.includes(id);
    if (!allowVoucher || isVoucher || vouchers > gd.netData.djq) {
      this.sendPayInfo(id);
      return;
    }
    const answer = (withVouchers: boolean): void => {
      if (!withVouchers) return this.sendPayInfo(id);
      // The question may have stood there for long.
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

  /** Opens the host's payment for a trial, without an order. Nothing calls it. */
  startPay(): void {
    this.host?.Payment('1', 'gift_1');
  }

  // From the host

  sendLogin(uid: string, username: string, token: string, channelId: number | string): void {
    env.log('sendLogin', uid, username, channelId);
    const { gd, userInfo, userId } = this;
    // A host that calls before it was asked is asked soon.
    if (!gd) return;
    const isRunning = userInfo !== null && userId !== 0;
    if (isRunning && (userInfo.uid !== uid || userInfo.channelId !== channelId)) {
      this.startAgain(gd.cacheName);
      return;
    }
    this.userInfo = { uid, channelId, token, username };
    if (isRunning) {
      // The host's account may have become another player, after a cancellation for instance.
      const { cacheName } = gd;
      gd.loginFunc = () => {
        gd.loginFunc = null;
        if (this.userId !== userId) this.startAgain(cacheName);
      };
    }
    gd.checkUserInfo_req();
  }

  /** No part of the host's own calls: it could not log in. `why`: words for the player. */
  sendLoginFail(why?: string): void {
    this.gd?.loginFunc?.(false, why);
  }

  /** Somebody else plays now. The record goes where it belongs, and the whole program starts from its beginning. */
  private startAgain(cacheName: string): void {
    const gd = this.gd!;
    gd.cacheName = cacheName;
    if (scenes.current === 'game') gd.writeBeforeExit();
    // Nothing is saved any more.
    gd.isBanGame();
    app.restart();
  }

  /** The money has gone through; the account service lists the order as paid, or will soon. */
  sendPayRward(payOrderId: string, goodsOrderId: string): void {
    env.log('sendPayRward', payOrderId, goodsOrderId);
    const payment = this.gd?.payments.get(this.lastOrder);
    if (payment) payment.paidAt = env.now();
    this.gd?.ad.lunXunQueryOrder();
  }
  /** No part of the host's own calls: it doesn't know whether the last order was paid. If that hasn't come, `missing`. */
  checkLastOrder(missing: () => void): void {
    const gd = this.gd!;
    const { lastOrder } = this;
    gd.vorn_queryLunXun(gd.withWaitTip(() => void (gd.payments.has(lastOrder) && missing())));
  }
  /** The host calls this, too; there is nothing to do. */
  sendPayRwardLoad(): void {}

  openQuitGame(): void {
    this.gd?.open('layer_quitGame');
  }

  /** As little to do as in `sendPayRwardLoad`. */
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
