import { env, type TimerHandle } from '../../engine';
import type { BannerAd } from './wechatApi';
import { WeChatPlatform, once } from './platform';

/** How often WeChat replaces the ad in a banner, in seconds. */
export const AD_INTERVAL = 30;
const TICK = 1000;

/** Horizontal position at the bottom of the screen: 0 centre, 1 right, 2 left. */
export type BannerPosition = 0 | 1 | 2;

type Done = (worked: boolean) => void;
const nobody: Done = () => {};

interface BannerSlot {
  ad: BannerAd | null;
  position: BannerPosition;
  /** Whether the banner is visible or will be shown once it has loaded. */
  isShown: boolean;
  /** Milliseconds for which the banner was visible before `lastShowTime`. */
  addUpTime: number;
  lastShowTime: number;
}

const emptySlot = (): BannerSlot => ({ ad: null, position: 0, isShown: false, addUpTime: 0, lastShowTime: 0 });

/** Shows banners at the bottom of the screen. Several banners take turns, and each stays visible for a minimum time. */
export class Banners extends WeChatPlatform {
  /**
   * Both in milliseconds. While banners are visible, they are swapped at most once per `refleshBannerTime`, and only
   * after the current one has been visible for `showBannerTime`.
   */
  private refleshBannerTime = 30_000;
  private showBannerTime = 8000;
  private slots: BannerSlot[] = [];
  private current = 0;
  /** Whether the alternating banners are visible. `isBannerShow` applies to the single banner. */
  private isShowBanner = false;
  private lastRefleshTime = 0;
  private ticker: TimerHandle = 0;

  /** Creates a banner for every ad unit. */
  initPreCreBanner(): void {
    if (!this.isSupportedAPI('createBannerAd')) return;
    this.slots.forEach(({ ad }) => ad?.destroy());
    this.slots = this.settings.bannerUnits.map(emptySlot);
    this.slots.forEach((_, i) => this.showBanner(i, false));
    this.current = 0;
  }

  /** Starts alternating the banners. Both times are in milliseconds. */
  initBannerInterval(refresh = this.refleshBannerTime, showTime = this.showBannerTime): void {
    if (!this.isEnvirOk()) return;
    this.refleshBannerTime = refresh;
    this.showBannerTime = showTime;
    env.clearTimer(this.ticker);
    this.ticker = env.setInterval(() => this.turnBanner(), TICK);
  }

  showCurBanner(isShown: boolean, position: BannerPosition = 0, done = nobody): void {
    const slot = this.slots[this.current];
    if (!slot) return done(false);
    this.isShowBanner = isShown;
    if (!slot.ad) return this.showBanner(this.current, isShown, done, position);
    if (isShown) {
      this.startShow(slot);
      slot.position = position;
      this.putBanner(slot.ad, position);
    } else {
      if (slot.isShown) slot.addUpTime += env.now() - slot.lastShowTime;
      slot.isShown = false;
      slot.ad.hide();
      if (slot.addUpTime > this.showBannerTime) this.nextBanner();
    }
    done(true);
  }

  /** Replaces the banner in a slot with a new one. */
  showBanner(index: number, isShown: boolean, done = nobody, position: BannerPosition = 0): void {
    const slot = this.slots[index];
    slot.ad?.destroy();
    const ad = this.api!.createBannerAd({
      adUnitId: this.settings.bannerUnits[index],
      adIntervals: AD_INTERVAL,
      style: { left: 0, top: 0, width: 300, height: 80 },
    });
    Object.assign(slot, emptySlot(), { ad, position, isShown });
    const answer = once(done);
    const start = once(() => {
      if (slot.isShown) this.startShow(slot, true);
    });
    ad.onResize(() => this.putBanner(ad, slot.position));
    ad.onLoad(() => {
      if (slot.ad === ad) start();
      answer(slot.ad === ad);
    });
    ad.onError((error) => {
      env.error('banner', error);
      if (slot.ad === ad) {
        ad.destroy();
        Object.assign(slot, emptySlot());
      }
      answer(false);
    });
  }

  private startShow(slot: BannerSlot, isNew = !slot.isShown): void {
    if (isNew) slot.lastShowTime = env.now();
    slot.isShown = true;
    slot.ad!.show();
  }

  private nextBanner(): void {
    this.showBanner(this.current, false);
    this.addBanArIndex();
  }
  /** Switches to the next banner. */
  addBanArIndex(): void {
    this.current = (this.current + 1) % this.slots.length;
  }

  private turnBanner(): void {
    const slot = this.slots[this.current];
    const now = env.now();
    if (!slot || !this.isShowBanner || now - this.lastRefleshTime < this.refleshBannerTime) return;
    const { position } = slot;
    if (!slot.ad) {
      this.lastRefleshTime = now;
      this.showCurBanner(true, position);
    } else if (slot.addUpTime + now - slot.lastShowTime > this.showBannerTime) {
      this.lastRefleshTime = now;
      this.nextBanner();
      env.setTimeout(() => this.isShowBanner && this.showCurBanner(true, position), TICK);
    }
  }

  private putBanner({ style }: BannerAd, position: BannerPosition, margin = 0.01): void {
    const { screenWidth, screenHeight } = this.systemInfo!;
    const free = screenWidth - style.realWidth;
    style.top = screenHeight - style.realHeight - 0.2;
    style.left = [free / 2, free, screenWidth * margin][position];
  }

  // A single banner that doesn't alternate

  private bannerAd: BannerAd | null = null;
  private isBannerShow = false;

  /** Shows a single banner. If it can't be loaded, retries once. */
  createBannerAd(done: Done, position: BannerPosition = 0, tries = 2): void {
    this.hideBanner(true);
    const adUnitId = this.getOneKey(this.settings.bannerUnits);
    if (!adUnitId || !this.isSupportedAPI('createBannerAd')) return done(false);
    this.isBannerShow = true;
    const ad = this.api!.createBannerAd({ adUnitId, adIntervals: AD_INTERVAL, style: { left: 0, top: 0, width: 240 } });
    this.bannerAd = ad;
    ad.onResize(() => this.putBanner(ad, position, 0.05));
    const end = once((hasCome: boolean) => {
      const isWanted = this.isBannerShow && this.bannerAd === ad;
      if (isWanted && !hasCome && tries > 1) return this.createBannerAd(done, position, tries - 1);
      if (isWanted && hasCome) ad.show();
      else if (isWanted) this.hideBanner(true);
      done(isWanted && hasCome);
    });
    ad.onLoad(() => end(true));
    ad.onError((error) => {
      env.error('banner', error);
      end(false);
    });
  }

  hideBanner(isOver = false): void {
    this.isBannerShow = false;
    if (!isOver) return void this.bannerAd?.hide();
    this.bannerAd?.destroy();
    this.bannerAd = null;
  }
}
