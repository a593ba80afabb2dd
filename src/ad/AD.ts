import type { GD } from '../center/GD';
import type { Platform } from '../center/platform';
import { enums, settings, type WeChatSettings } from '../configs';
import { app, director, env, requests, type Point, type TimerHandle } from '../engine';
import { saveText } from '../libs/saveText';
import { publisherSdk } from '../libs/network/publisherSdk';
import type { ShowAdRequest, ShowUIRequest } from '../libs/payloads';
import { androidSDK } from './androidSDK';
import type { wechat_base } from './wechat';
import { Switches } from './switches';

const AUDIO_KEY = 'audioSwitchEx';
const SHAKE_KEY = 'shakeSwitch';

/*
 * Delays in milliseconds between a payment and the queries for its order. The interval and the two timers share one
 * counter, which ends the interval when it reaches `ASK_TIMES`. As a result, queries are sent after 0, 3, 5, 6 and 10
 * seconds.
 */
const ASK_EVERY = 3000;
const ASK_TIMES = 3;
const ASK_AGAIN = [5000, 10_000];
/** Maximum time in milliseconds for which a running query blocks the next one. */
const QUERY_GUARD = 10_000;

/** Whether music and sound effects are on. `effect` controls both, and `bg` never changes. */
interface AudioSwitch {
  effect: 0 | 1;
  bg: 0 | 1;
}

function storedAudioSwitch(): AudioSwitch {
  try {
    const stored = JSON.parse(env.storage.get(AUDIO_KEY) ?? 'null') as Partial<AudioSwitch> | null;
    if (stored?.effect === 0 || stored?.effect === 1) return { effect: stored.effect, bg: stored.bg === 0 ? 0 : 1 };
  } catch {
    // An invalid value is treated as missing.
  }
  return { effect: 1, bg: 1 };
}

let facade: AD | null = null;
director._onTestReset(() => (facade = null));

/**
 * The game's interface to its platform. It combines the host application, the operator's switches, the sound settings,
 * and queries for paid orders.
 */
export class AD implements Platform {
  static get instance(): AD {
    return (facade ??= new AD());
  }

  readonly channel = androidSDK.getInstance();
  disanfang = new Switches();
  wechat: wechat_base | null = null;
  /** 1 while the main screen is open. Currently unused. */
  showUiNum = 0;
  private gd: GD | null = null;
  private audioCfg = storedAudioSwitch();
  private orderTimers: TimerHandle[] = [];
  private queryTimer: TimerHandle = 0;

  /** Call this at every start, before `gd.ad` is used. */
  init(gd: GD): void {
    if (!this.gd) {
      app.on('hide', () => this.onHide());
      app.on('show', () => this.onShow());
    }
    this.gd = gd;
    gd.ad = this;
    this.disanfang = new Switches();
    this.audioCfg = storedAudioSwitch();
    this.channel.setGd(gd);
    this.showUiNum = 0;
    gd.mgr_event.on('onShowAdUi', this.onShowAdUi, this);
    this.wechat = null;
    if (settings.wechat) void this.loadWechat(gd, settings.wechat);
  }

  private async loadWechat(gd: GD, wechatSettings: WeChatSettings): Promise<void> {
    try {
      const { startWechat } = await requests.withRetry(() => import('./wechat'));
      this.wechat = startWechat(gd, wechatSettings);
    } catch (error) {
      env.error('WeChat', error);
    }
  }

  private onShowAdUi({ name, isShow = true }: ShowUIRequest): void {
    if (name === 'ui_gameTop') this.showUiNum += isShow ? 1 : -1;
  }

  /** Whether this build supports WeChat's videos, statistics and vibration. */
  isEnvirOk(): boolean {
    return settings.wechat !== null;
  }

  get hasServices(): boolean {
    return settings.hasServices;
  }

  isStatusBar(): boolean {
    return this.channel.isStatusBar();
  }

  // While the game is in the background, the music stops. iPhones do this themselves.

  private onHide(): void {
    this.gd?.emit('onReturnHide');
    if (!isIOS()) this.gd?.emit('closeBgm');
  }
  private onShow(): void {
    this.gd?.emit('onReturnShow');
    this.wechat?.gameShow();
    if (!isIOS()) this.gd?.emit('onAudioSwitchChange');
  }

  isOpenAudio(): boolean {
    return this.audioCfg.effect === 1;
  }

  changeAudioSwitch(): boolean {
    this.audioCfg.effect = this.isOpenAudio() ? 0 : 1;
    saveText(AUDIO_KEY, JSON.stringify(this.audioCfg));
    this.gd!.emit('onAudioSwitchChange');
    return this.isOpenAudio();
  }

  isOpenShake(): boolean {
    return !this.isEnvirOk() || env.storage.get(SHAKE_KEY) !== 'close';
  }
  changeShakeSwitch(): void {
    if (!this.isEnvirOk()) return;
    saveText(SHAKE_KEY, this.isOpenShake() ? 'close' : 'open');
    this.gd!.emit('onShakeSwitchChange');
  }

  /**
   * Shows a rewarded video. The reward is granted immediately if there are no videos, or if the player owns the
   * permanent month card.
   */
  showVideo(page: string, point: string, done: (granted: boolean) => void): void {
    const gd = this.gd!;
    const sdk = publisherSdk();
    if (!sdk || gd.netData.eternityCard.getState) return done(true);
    const end = (granted: boolean): void => {
      done(granted);
      gd.emit('onAudioSwitchChange');
    };
    gd.emit('closeBgm');
    sdk.showRewardVideoAd({ tag: point, byVideo: true, page }).then(
      (report) => end(Boolean(report?.reward)),
      (error: unknown) => {
        env.error('video', error);
        end(false);
      },
    );
  }

  /** Requests an ad from a host that has its own ads. Currently unused. */
  showAd(type: number, isShow = true, func?: ShowAdRequest['func'], num = 1): void {
    this.gd!.emit('onShowAd', { type, isShow, func, num });
  }

  /** Creates a button that leads to the players' club. Currently unused. */
  initGameClubButton(corner: Point, w: number, h: number): void {
    this.wechat?.createGameClubButton(corner, w, h);
  }

  // Statistics

  toStats(event: string, props?: Record<string, unknown>): void {
    env.log(event, props ?? '');
    publisherSdk()?.analytics.track(event, props);
  }
  /**
   * Sends an event to the second statistics service of the WeChat build. This method and the next two are currently
   * unused.
   */
  toUMain(event: string): void {
    env.log(event);
    this.wechat?.aldSendEvent(event);
  }
  um_reportId(id: number | string): void {
    this.toUMain(`event${id}`);
  }
  /** Adds the player's progress to every further event, and starts to count gains and expenses. */
  initStatsDynamicProperties(): void {
    const gd = this.gd!;
    gd.initEvenItem();
    publisherSdk()?.analytics.setDynamicProperties(() => gd.statsProperties?.() ?? {});
  }

  dealVaxSwitch(answer: Record<string, unknown>): boolean {
    return this.disanfang.dealVaxSwitch(answer);
  }

  /**
   * Queries the service for paid orders. Call this after a payment. It may take some seconds until the service lists
   * the order as paid.
   */
  lunXunQueryOrder(): void {
    this.orderTimers.forEach((timer) => env.clearTimer(timer));
    let attempts = 0;
    const gd = this.gd!;
    const tick = (): void => {
      gd.vorn_queryLunXun();
      if (++attempts >= ASK_TIMES) env.clearTimer(interval);
    };
    // If there is no answer, the player is told that the goods will arrive later.
    gd.vorn_queryLunXun(gd.withWaitTip((hasAnswered) => hasAnswered || gd.showTip(enums.tipStr.paidLater)));
    const interval = env.setInterval(tick, ASK_EVERY);
    this.orderTimers = [interval, ...ASK_AGAIN.map((ms) => env.setTimeout(tick, ms))];
  }

  setQueryOrderTime(inFlight: boolean): void {
    const gd = this.gd!;
    env.clearTimer(this.queryTimer);
    gd.isQueryPendingOrder = inFlight;
    if (inFlight) this.queryTimer = env.setTimeout(() => (gd.isQueryPendingOrder = false), QUERY_GUARD);
  }
}

const isIOS = (): boolean => /iP(hone|ad|od)/.test(globalThis.navigator?.userAgent ?? '');
