import { env, type Node, type Point } from '../../engine';
import type { WxLogin } from '../../libs/LoginMgr';
import { randomInArray } from '../../libs/tool/values';
import { AD_INTERVAL, Banners } from './banners';
import type { GridAd, InterstitialAd, OverlayButton, UserInfo, VideoAd } from './wechatApi';
import { once } from './platform';

/**
 * Minimum time in milliseconds that sharing takes. If the player returns sooner, the game assumes that nothing was
 * shared.
 */
const SHARE_TIME = 3000;

type Answer = (worked: boolean) => void;
/** `isMissing` is true if no video was available. */
type VideoAnswer = (granted: boolean, isMissing?: boolean) => void;
type Done<Value> = (value: Value | null) => void;

/**
 * The game's interface to WeChat: login, sharing, ads, native buttons and updates. The game currently uses only
 * `gameShow`, `openCustomerService` and the methods for the game club button. Video ads come from the publisher's SDK
 * instead.
 */
export class wechat_base extends Banners {
  // Login

  login(): Promise<string> {
    return new Promise((resolve, reject) => {
      if (!this.api) return reject(new Error('not running in WeChat'));
      this.api.login({ success: ({ code }) => resolve(code), fail: reject });
    });
  }
  wetchatLogin(done: Done<string>): void {
    this.login().then(done, () => done(null));
  }

  /**
   * Whether the player allows access to the profile. Null if the player hasn't been asked yet, or if WeChat doesn't
   * report it.
   */
  getSetting(done: Done<boolean>): void {
    if (!this.isSupportedAPI('getSetting')) return done(null);
    this.api!.getSetting({
      success: ({ authSetting }) => done(authSetting['scope.userInfo'] ?? null),
      fail: () => done(null),
    });
  }
  getUserInfo(done: Done<UserInfo>, withCredentials = false): void {
    this.getSetting((isAllowed) => {
      if (!isAllowed) return done(null);
      this.api!.getUserInfo({ withCredentials, success: done, fail: () => done(null) });
    });
  }

  /**
   * Checks whether the player has granted access to the profile. If not, places a native button over the node to ask
   * for it.
   */
  wx_shouquan(node: Node, done: (login: WxLogin | boolean | null) => void): void {
    if (!this.isEnvirOk()) return done(false);
    this.getSetting((isAllowed) => (isAllowed ? done(true) : this.addShouquanBtn(node, done)));
  }
  /** Places a native button over the node. A tap on it requests access to the player's profile. */
  addShouquanBtn(node: Node, done: Done<WxLogin>): void {
    const agreed = ({ encryptedData = '', iv = '' }: UserInfo): void =>
      this.wetchatLogin((wxcode) => done(wxcode ? { wxcode, encryptedData, iv } : null));
    this.createAuthorizeBtnByNode(node, agreed, () => done(null));
  }

  private userInfoButton: OverlayButton | null = null;

  /** WeChat asks players for access to their profile only when they tap a native button like this one. */
  createAuthorizeBtnByNode(node: Node, agreed: (info: UserInfo) => void, refused: () => void): void {
    this.destroyAuthorizeBtn();
    if (!this.isSupportedAPI('createUserInfoButton')) return refused();
    const w = node.width + 10;
    const h = node.height + 10;
    const middle = node.toWorld((0.5 - node.anchorX) * node.width, (0.5 - node.anchorY) * node.height);
    const style = this.placeOf({ x: middle.x - w / 2, y: middle.y + h / 2 }, w, h);
    this.userInfoButton = this.api!.createUserInfoButton({ type: 'text', text: '', style });
    const tapped = once((info: UserInfo) => {
      this.destroyAuthorizeBtn();
      if (info.userInfo) agreed(info);
      else refused();
    });
    this.userInfoButton.onTap(tapped);
  }
  showInfoButton(): void {
    this.userInfoButton?.show();
  }
  hideInfoButton(): void {
    this.userInfoButton?.hide();
  }
  destroyAuthorizeBtn(): void {
    this.userInfoButton?.destroy();
    this.userInfoButton = null;
  }

  // Sharing

  /** Set while the player is sharing: the callback to run afterwards, and the time when sharing started. */
  private sharedData: { next: Answer; lastTime: number } | null = null;

  /** Enables sharing through WeChat's menu. */
  initSharedPage(): void {
    this.api?.showShareMenu({});
    this.api?.onShareAppMessage(() => this.shareMessage());
  }
  /**
   * Lets the player share the game. `next` is called afterwards, with true if the player has probably shared it.
   * `invite` is added to the link.
   */
  doShared(next: Answer, invite = 0): void {
    if (!this.api) return next(false);
    this.sharedData?.next(false);
    this.sharedData = { next, lastTime: env.now() };
    this.api.shareAppMessage(this.shareMessage(`&lupo_invite=${invite}`));
  }
  /** Call this when the player returns to the game. */
  gameShow(): void {
    const { sharedData } = this;
    this.sharedData = null;
    sharedData?.next(env.now() - sharedData.lastTime > SHARE_TIME);
  }
  private shareMessage(more = ''): { title: string; imageUrl: string; query: string } {
    const { shareTitles, shareImages, shareId } = this.settings;
    return {
      title: randomInArray(shareTitles) ?? '',
      imageUrl: randomInArray(shareImages) ?? '',
      query: `shareId=${shareId}${more}`,
    };
  }

  // The device

  getLaunchOptionsSync(done?: Done<Record<string, string>>): { query: Record<string, string> } | undefined {
    const options = this.api?.getLaunchOptionsSync();
    done?.(options?.query ?? null);
    return options;
  }
  getNetworkType(done: (isOnline: boolean) => void): void {
    if (!this.api) return done(true);
    this.api.getNetworkType({ success: ({ networkType }) => done(networkType !== 'none'), fail: () => done(false) });
  }
  vibrateLong(): void {
    this.api?.vibrateLong({});
  }
  vibrateShort(): void {
    this.api?.vibrateShort({});
  }
  /** Sends a message to WeChat's open data context, the sandbox that can read data about the player's friends. */
  postMessage(message: string, value: unknown): void {
    this.api?.getOpenDataContext().postMessage({ message, value });
  }

  // Videos and other ads

  private rewardedVideoAd: VideoAd | null = null;
  private videoNextFunc: VideoAnswer | null = null;

  showVideo(done: VideoAnswer): void {
    if (!this.api) return done(this.isBrowser());
    this.endVideo(false);
    this.videoNextFunc = done;
    const video = this.createRewardedVideoAd();
    if (!video) return this.endVideo(false, true);
    video
      .load()
      .then(() => video.show())
      .catch((error: unknown) => this.failVideo(error));
  }
  private createRewardedVideoAd(): VideoAd | null {
    if (this.rewardedVideoAd) return this.rewardedVideoAd;
    const adUnitId = this.getOneKey(this.settings.videoUnits);
    if (!adUnitId || !this.api?.createRewardedVideoAd) return null;
    const video = this.api.createRewardedVideoAd({ adUnitId, multiton: true });
    video.onClose((end) => this.endVideo(end?.isEnded ?? true));
    video.onError((error) => this.failVideo(error));
    return (this.rewardedVideoAd = video);
  }
  private failVideo(error: unknown): void {
    env.error('video', error);
    this.endVideo(false, true);
  }
  private endVideo(...answer: Parameters<VideoAnswer>): void {
    const { videoNextFunc } = this;
    this.videoNextFunc = null;
    videoNextFunc?.(...answer);
  }
  delVideoAd(): void {
    this.rewardedVideoAd?.destroy();
    this.rewardedVideoAd = null;
    this.endVideo(false);
  }

  private interstitialAd: InterstitialAd | null = null;

  showInterstitialAd(done: Answer): void {
    const answer = once(done);
    const forget = (worked: boolean): void => {
      this.interstitialAd = null;
      answer(worked);
    };
    const fail = (error: unknown): void => {
      env.error('interstitial', error);
      forget(false);
    };
    if (!this.interstitialAd) {
      const adUnitId = this.getOneKey(this.settings.interstitialUnits);
      if (!adUnitId || !this.api?.createInterstitialAd) return done(false);
      this.interstitialAd = this.api.createInterstitialAd({ adUnitId });
      this.interstitialAd.onError(fail);
      this.interstitialAd.onClose(() => forget(true));
    }
    this.interstitialAd.show().then(() => answer(true), fail);
  }

  private gridAd: GridAd | null = null;

  createGridAd(): void {
    const [adUnitId] = this.settings.gridUnits;
    if (!adUnitId || !this.isSupportedAPI('createGridAd')) return;
    const { screenWidth, screenHeight } = this.systemInfo!;
    const style = { left: 0, top: screenHeight / 10, width: screenWidth };
    this.gridAd = this.api!.createGridAd({ adUnitId, adIntervals: AD_INTERVAL, adTheme: 'white', gridCount: 5, style });
    this.gridAd.onError((error) => env.error('grid', error));
  }
  gridAdShow(): void {
    if (!this.gridAd) this.createGridAd();
    this.gridAd?.show();
  }
  gridAdHide(): void {
    this.gridAd?.hide();
  }
  gridAdDestroy(): void {
    this.gridAd?.destroy();
    this.gridAd = null;
  }

  // Buttons for the game club and for feedback

  private gameClub: OverlayButton | null = null;
  private feedbackButton: OverlayButton | null = null;

  /** Creates a button that opens the game club. `corner` is its upper left corner. */
  createGameClubButton(corner: Point, w: number, h: number): void {
    if (this.gameClub || !this.api?.createGameClubButton) return;
    const style = this.placeOf(corner, w, h);
    this.gameClub = this.api.createGameClubButton({ type: 'text', text: '', icon: '', style });
  }
  showGameClub(): void {
    this.gameClub?.show();
  }
  hideGameClub(): void {
    this.gameClub?.hide();
  }

  async createFeedbackButton(): Promise<OverlayButton> {
    if (!this.isSupportedAPI('createFeedbackButton')) throw new Error('feedback buttons are not supported');
    return (this.feedbackButton = this.api!.createFeedbackButton({ type: 'image', style: {} }));
  }
  showFeedbackButton(): void {
    this.feedbackButton?.show();
  }
  hideFeedbackButton(): void {
    this.feedbackButton?.hide();
  }

  openCustomerService(): void {
    this.api?.openCustomerServiceConversation({ sessionFrom: this.settings.name });
  }

  // Updates

  /** Shows a dialog with a single button. */
  private insist(title: string, content: string, next: () => void, confirmText?: string): void {
    this.api?.showModal({ title, content, showCancel: false, confirmText, success: next });
  }
  private readonly restart = (): void => this.api?.restartMiniProgram();

  showNotGetConfiger(): void {
    this.insist('提示', '网络不稳定，连接服务器失败，请重试', this.restart, '重试');
  }
  onCheckForUpdate(done: (hasUpdate: boolean) => void): void {
    if (!this.api) return done(false);
    this.api.getUpdateManager().onCheckForUpdate(({ hasUpdate }) => done(hasUpdate));
  }
  onUpdateReady(): void {
    const manager = this.api?.getUpdateManager();
    manager?.onUpdateReady(() =>
      this.insist('更新提示', '新版本已经准备好，是否重启应用？', () => manager.applyUpdate()),
    );
  }
  onUpdateFailed(): void {
    const manager = this.api?.getUpdateManager();
    manager?.onUpdateFailed(() => this.insist('更新提示', '新版本更新失败，是否重启应用？', this.restart));
  }

  // Statistics

  aldSendEvent(name: string, params?: object): void {
    if (params) this.api?.aldSendEvent?.(name, params);
    else this.api?.aldSendEvent?.(name);
  }
  aldStageStart(stageId: number, stageName = `关卡${stageId}`, userId?: string): void {
    this.api?.aldStage?.onStart({ stageId, stageName, userId });
  }
  aldStageEnd(stageId: number, won: boolean, stageName = `关卡${stageId}`, desc = '正常结算', userId?: string): void {
    const event = won ? 'complete' : 'fail';
    this.api?.aldStage?.onEnd({ stageId, stageName, userId, event, params: { desc } });
  }
}
