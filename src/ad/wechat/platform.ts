import type { WeChatSettings } from '../../configs';
import { viewport, type Point } from '../../engine';
import type { WeChatApi, ScreenBox } from './wechatApi';

/** Calls back the first time only. */
export function once<Answer extends unknown[]>(done: (...answer: Answer) => void): (...answer: Answer) => void {
  let isOpen = true;
  return (...answer) => {
    if (!isOpen) return;
    isOpen = false;
    done(...answer);
  };
}

/** WeChat, which carries the game, and places on its screen. */
export class WeChatPlatform {
  /** What is left of each list of ad units in this round. */
  private readonly rounds = new Map<readonly string[], string[]>();

  constructor(protected readonly settings: WeChatSettings) {}

  protected get api(): WeChatApi | undefined {
    return (globalThis as { wx?: WeChatApi }).wx;
  }
  protected get systemInfo(): ReturnType<WeChatApi['getSystemInfoSync']> | undefined {
    return this.api?.getSystemInfoSync();
  }

  /** The game runs in WeChat. */
  isEnvirOk(): boolean {
    return this.api !== undefined;
  }
  isBrowser(): boolean {
    return !this.isEnvirOk() && globalThis.document !== undefined;
  }
  isIOS(): boolean {
    return this.systemInfo?.system.startsWith('iOS') ?? false;
  }
  /** The phone has a notch or a high status bar. Nothing asks: screens go by `AD.isStatusBar`. */
  isStatusBar(): boolean {
    return (this.systemInfo?.safeArea?.top ?? 0) > 20;
  }

  /** Old versions lack some calls: then the player hears of it. */
  isSupportedAPI(call: keyof WeChatApi): boolean {
    const { api } = this;
    if (api && !api[call]) {
      api.showModal({
        title: '提示',
        content: '当前微信版本过低，无法使用该功能，请升级到最新微信版本后重试。',
      });
    }
    return api?.[call] !== undefined;
  }

  /** The next ad unit, so that each gets its turn. */
  getOneKey(units: readonly string[]): string | undefined {
    let left = this.rounds.get(units);
    if (!left?.length) this.rounds.set(units, (left = [...units]));
    return left.pop();
  }

  /** A place of the game in pixels of the phone's screen, from its upper left corner. */
  getScreenOfPos(at: Point): Point {
    const info = this.systemInfo;
    if (!info) return at;
    const { screenWidth, screenHeight } = info;
    return {
      x: Math.floor(screenWidth / 2 + (screenWidth / viewport.width) * at.x),
      y: Math.floor(screenHeight / 2 - (screenHeight / viewport.height) * at.y),
    };
  }
  /** The same for a size. */
  getScreenOfWH(w: number, h: number): [w: number, h: number] {
    const { screenWidth = 0, screenHeight = 0 } = this.systemInfo ?? {};
    return [Math.floor((screenWidth / viewport.width) * w), Math.floor((screenHeight / viewport.height) * h)];
  }
  /** Where a thing lies whose upper left corner is given. */
  protected placeOf(corner: Point, w: number, h: number): ScreenBox {
    const { x: left, y: top } = this.getScreenOfPos(corner);
    const [width, height] = this.getScreenOfWH(w, h);
    return { left, top, width, height };
  }
}
