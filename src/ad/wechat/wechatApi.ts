/* The parts of WeChat's mini-game API that this game uses. */

interface Answers<Answer> {
  success?(answer: Answer): void;
  fail?(error: unknown): void;
}

export interface ScreenBox {
  left: number;
  top: number;
  width: number;
  /**
   * Optional because a box may fix only position and width: `createGridAd` in `wechat_base` passes
   * no height, while `placeOf` fills in all four values.
   */
  height?: number;
}

interface Overlay {
  show(): unknown;
  hide(): unknown;
  destroy(): void;
}

/** A native button on top of the game. */
export interface OverlayButton extends Overlay {
  onTap(tapped: (answer: UserInfo) => void): void;
}

interface Ad {
  onLoad(loaded: () => void): void;
  onError(failed: (error: unknown) => void): void;
}

export interface BannerAd extends Ad, Overlay {
  /**
   * The box values can be assigned after creation, but `realWidth` and `realHeight` can only be
   * read.
   */
  readonly style: ScreenBox & { readonly realWidth: number; readonly realHeight: number };
  onResize(resized: () => void): void;
}

export type GridAd = Ad & Overlay;

export interface InterstitialAd extends Ad {
  /**
   * A rejected promise is how `showInterstitialAd` learns that showing failed. It then drops the
   * ad, so the next request creates a new one.
   */
  show(): Promise<unknown>;
  destroy(): void;
  onClose(closed: () => void): void;
}

export interface VideoAd extends InterstitialAd {
  /**
   * `showVideo` waits for this promise before it calls `show()`. A rejection of either one ends in
   * `failVideo`, which answers the caller with `false, true`.
   */
  load(): Promise<unknown>;
  /** Old versions of WeChat call `closed` without an argument. */
  onClose(closed: (end?: { isEnded: boolean }) => void): void;
}

/** The player's profile. `userInfo` is missing if the player has declined to share it. */
export interface UserInfo {
  userInfo?: object;
  encryptedData?: string;
  iv?: string;
}

interface ShareMessage {
  title: string;
  imageUrl: string;
  /**
   * Written without a leading question mark, for example `shareId=7&lupo_invite=5` for share id 7
   * and invite 5.
   */
  query: string;
}

interface LaunchOptions {
  query: Record<string, string>;
}

interface Modal extends Answers<{ confirm: boolean }> {
  title: string;
  content: string;
  showCancel?: boolean;
  confirmText?: string;
}

interface UpdateManager {
  onCheckForUpdate(checked: (answer: { hasUpdate: boolean }) => void): void;
  onUpdateReady(ready: () => void): void;
  onUpdateFailed(failed: () => void): void;
  applyUpdate(): void;
}

interface AdUnit {
  adUnitId: string;
  adIntervals?: number;
}

/**
 * Members are declared as present, but an older WeChat may lack some of them. Callers therefore
 * test with `isSupportedAPI` or `?.` before using newer ones.
 */
export interface WeChatApi {
  getSystemInfoSync(): {
    system: string;
    screenWidth: number;
    screenHeight: number;
    /**
     * `isStatusBar` counts a missing area as a top of 0. A top of 20 gives false, 21 gives true.
     */
    safeArea?: { top: number };
  };
  getLaunchOptionsSync(): LaunchOptions;
  getNetworkType(call: Answers<{ networkType: string }>): void;
  showModal(modal: Modal): void;
  restartMiniProgram(): void;
  getUpdateManager(): UpdateManager;
  vibrateLong(call: object): void;
  vibrateShort(call: object): void;
  getOpenDataContext(): { postMessage(message: object): void };

  login(call: Answers<{ code: string }>): void;
  /**
   * An entry that is undefined means the player hasn't been asked, which `getSetting` in
   * `wechat_base` turns into null. False means refused.
   */
  getSetting(call: Answers<{ authSetting: Record<string, boolean | undefined> }>): void;
  getUserInfo(call: Answers<UserInfo> & { withCredentials: boolean }): void;
  createUserInfoButton(look: { type: 'text'; text: string; style: ScreenBox }): OverlayButton;
  createGameClubButton(look: { type: 'text'; text: string; icon: string; style: ScreenBox }): OverlayButton;
  createFeedbackButton(look: { type: 'image'; style: object }): OverlayButton;
  openCustomerServiceConversation(call: { sessionFrom: string }): void;

  showShareMenu(menu: object): void;
  onShareAppMessage(answer: () => ShareMessage): void;
  shareAppMessage(message: ShareMessage): void;

  createBannerAd(ad: AdUnit & { style: ScreenBox }): BannerAd;
  createRewardedVideoAd(ad: AdUnit & { multiton: boolean }): VideoAd;
  createInterstitialAd(ad: AdUnit): InterstitialAd;
  createGridAd(ad: AdUnit & { adTheme: 'white'; gridCount: number; style: ScreenBox }): GridAd;

  /**
   * Reports an event to "ald", an analytics service that only some builds include. `aldStage` reports which stages
   * players reach.
   */
  aldSendEvent?(name: string, params?: object): void;
  aldStage?: { onStart(stage: object): void; onEnd(stage: object): void };
}
