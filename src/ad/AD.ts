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
 * Milliseconds from a payment to the queries for its order: by an interval, and at two more moments, which count
 * towards the interval's end. So they go out after 0, 3, 5, 6 and 10 seconds.
 */
const ASK_EVERY = 3000;
const ASK_TIMES = 3;
const ASK_AGAIN = [5000, 10_000];
/** So long a query for orders keeps the next one from going out. */
const QUERY_GUARD = 10_000;

/** Of both only `effect` is ever changed: it switches all sound. */
interface AudioSwitch {
  effect: 0 | 1;
  bg: 0 | 1;
}

function storedAudioSwitch(): AudioSwitch {
  try {
    const stored = JSON.parse(env.storage.get(AUDIO_KEY) ?? 'null') as Partial<AudioSwitch> | null;
    if (stored?.effect === 0 || stored?.effect === 1) return { effect: stored.effect, bg: stored.bg === 0 ? 0 : 1 };
  } catch {
    // What can't be read was never stored.
  }
  return { effect: 1, bg: 1 };
}

let facade: AD | null = null;
director._onTestReset(() => (facade = null));

/** The platform as the game sees it: host application, remote switches, sound switch, orders that may have been paid. */
export class AD implements Platform {
  static get instance(): AD {
    return (facade ??= new AD());
  }

  readonly channel = androidSDK.getInstance();
  disanfang = new Switches();
  wechat: wechat_base | null = null;
  /** 1 while the main screen is open. Nothing reads it. */
  showUiNum = 0;
  private gd: GD | null = null;
  private audioCfg = storedAudioSwitch();
  private orderTimers: TimerHandle[] = [];
  private queryTimer: TimerHandle = 0;

  /** Once for every launch, before anybody uses `gd.ad`. */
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

  /** This build has videos, statistics and vibration: those of WeChat. */
  isEnvirOk(): boolean {
    return settings.wechat !== null;
  }

  get hasServices(): boolean {
    return settings.hasServices;
  }

  isStatusBar(): boolean {
    return this.channel.isStatusBar();
  }

  // Iphones stop and wake the music themselves.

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

  /** Where there are no videos everybody has seen them, and so has the owner of the permanent card. */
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

  /** For a host that has ads of its own; nothing calls it. */
  showAd(type: number, isShow = true, func?: ShowAdRequest['func'], num = 1): void {
    this.gd!.emit('onShowAd', { type, isShow, func, num });
  }

  /** Nothing calls it: there is no such button yet. */
  initGameClubButton(corner: Point, w: number, h: number): void {
    this.wechat?.createGameClubButton(corner, w, h);
  }

  // Statistics

  toStats(event: string, props?: Record<string, unknown>): void {
    env.log(event, props ?? '');
    publisherSdk()?.analytics.track(event, props);
  }
  /** To the second kit of the build for WeChat. Nothing calls this and the next two. */
  toUMain(event: string): void {
    env.log(event);
    this.wechat?.aldSendEvent(event);
  }
  um_reportId(id: number | string): void {
    this.toUMain(`event${id}`);
  }
  /** From now on every event tells how the player stands, and what he gains and spends is counted. */
  initStatsDynamicProperties(): void {
    const gd = this.gd!;
    gd.initEvenItem();
    publisherSdk()?.analytics.setDynamicProperties(() => gd.statsProperties?.() ?? {});
  }

  dealVaxSwitch(answer: Record<string, unknown>): boolean {
    return this.disanfang.dealVaxSwitch(answer);
  }

  /** A payment went through. Its order may be listed as paid only after some seconds. */
  lunXunQueryOrder(): void {
    this.orderTimers.forEach((timer) => env.clearTimer(timer));
    let attempts = 0;
    const gd = this.gd!;
    const tick = (): void => {
      gd.vorn_queryLunXun();
      if (++attempts >= ASK_TIMES) env.clearTimer(interval);
    };
    // Who has paid and gets nothing must know that it will come.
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
