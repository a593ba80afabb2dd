import type { GD } from '../center/GD';
import type { Platform } from '../center/platform';
import { settings } from '../configs';
import { app, env, type TimerHandle } from '../engine';
import { androidSDK } from './androidSDK';
import { Switches } from './switches';

const AUDIO_KEY = 'audioSwitchEx';

/* Milliseconds after a payment at which the order may be paid: an interval that ends by its count, and two more. */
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

/** The platform as the game sees it: host application, remote switches, sound switch, orders that may have been paid. */
export class AD implements Platform {
  private static facade: AD | null = null;
  static get instance(): AD {
    return (this.facade ??= new AD());
  }

  readonly channel = androidSDK.getInstance();
  disanfang = new Switches();
  private gd: GD | null = null;
  private audioCfg = storedAudioSwitch();
  private asking: TimerHandle[] = [];
  private guard: TimerHandle = 0;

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
  }

  get isNative(): boolean {
    return settings.native;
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
    if (!isIOS()) this.gd?.emit('onAudioSwitchChange');
  }

  isOpenAudio(): boolean {
    return this.audioCfg.effect === 1;
  }

  changeAudioSwitch(): boolean {
    this.audioCfg.effect = this.isOpenAudio() ? 0 : 1;
    try {
      env.storage.set(AUDIO_KEY, JSON.stringify(this.audioCfg));
    } catch (error) {
      env.error('音效开关存储失败', error);
    }
    this.gd!.emit('onAudioSwitchChange');
    return this.isOpenAudio();
  }

  /** There are no videos in this build: everybody has seen them. */
  showVideo(_page: string, _point: string, done: (granted: boolean) => void): void {
    done(true);
  }

  toStats(event: string, props?: Record<string, unknown>): void {
    env.log(event, props ?? '');
  }

  dealVaxSwitch(answer: Record<string, unknown>): void {
    this.disanfang.dealVaxSwitch(answer);
  }

  /** A payment went through. Its order may be listed as paid only after some seconds. */
  lunXunQueryOrder(): void {
    this.asking.forEach((timer) => env.clearTimer(timer));
    let asked = 0;
    const ask = (): void => this.gd!.vorn_queryLunXun();
    const tick = (): void => {
      ask();
      if (++asked >= ASK_TIMES) env.clearTimer(interval);
    };
    ask();
    const interval = env.setInterval(tick, ASK_EVERY);
    this.asking = [interval, ...ASK_AGAIN.map((ms) => env.setTimeout(tick, ms))];
  }

  setQueryOrderTime(inFlight: boolean): void {
    const gd = this.gd!;
    env.clearTimer(this.guard);
    gd.isQueryPendingOrder = inFlight;
    if (inFlight) this.guard = env.setTimeout(() => (gd.isQueryPendingOrder = false), QUERY_GUARD);
  }
}

const isIOS = (): boolean => /iP(hone|ad|od)/.test(globalThis.navigator?.userAgent ?? '');
