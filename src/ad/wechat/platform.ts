import type { WeChatSettings } from '../../configs';
import { viewport, type Point } from '../../engine';
import type { WeChatApi, ScreenBox } from './wechatApi';

/** Returns a function that forwards only its first call. */
export function once<Answer extends unknown[]>(done: (...answer: Answer) => void): (...answer: Answer) => void {
  let isOpen = true;
  return (...answer) => {
    if (!isOpen) return;
    isOpen = false;
    done(...answer);
  };
}

/** Access to WeChat's API, and conversion from game coordinates to screen pixels. */
export class WeChatPlatform {
  /** For each list of ad units, those that haven't been used yet in the current rotation. */
  private readonly rounds = new Map<readonly string[], string[]>();

  constructor(protected readonly settings: WeChatSettings) {}

  protected get api(): WeChatApi | undefined {
    return (globalThis as { wx?: WeChatApi }).wx;
  }
  protected get systemInfo(): ReturnType<WeChatApi['getSystemInfoSync']> | undefined {
    return this.api?.getSystemInfoSync();
  }

  /** Whether the game runs in WeChat. */
  isEnvirOk(): boolean {
    return this.api !== undefined;
  }
  isBrowser(): boolean {
    return !this.isEnvirOk() && globalThis.document !== undefined;
  }
  isIOS(): boolean {
    return this.systemInfo?.system.startsWith('iOS') ?? false;
  }
  /** Whether the phone has a notch or a tall status bar. Currently unused, because screens call `AD.isStatusBar`. */
  isStatusBar(): boolean {
    return (this.systemInfo?.safeArea?.top ?? 0) > 20;
  }

  /** Whether this version of WeChat supports `call`. If not, tells the player to update WeChat. */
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

  /** Returns the next ad unit from the list. The units are used in rotation. */
  getOneKey(units: readonly string[]): string | undefined {
    let left = this.rounds.get(units);
    if (!left?.length) this.rounds.set(units, (left = [...units]));
    return left.pop();
  }

  /** Converts a position in the game to screen pixels, measured from the upper left corner. */
  getScreenOfPos(at: Point): Point {
    const info = this.systemInfo;
    if (!info) return at;
    const { screenWidth, screenHeight } = info;
    return {
      x: Math.floor(screenWidth / 2 + (screenWidth / viewport.width) * at.x),
      y: Math.floor(screenHeight / 2 - (screenHeight / viewport.height) * at.y),
    };
  }
  /** Converts a size in the game to screen pixels. */
  getScreenOfWH(w: number, h: number): [w: number, h: number] {
    const { screenWidth = 0, screenHeight = 0 } = this.systemInfo ?? {};
    return [Math.floor((screenWidth / viewport.width) * w), Math.floor((screenHeight / viewport.height) * h)];
  }
  /** Returns the screen rectangle of an object whose upper left corner is at `corner`. */
  protected placeOf(corner: Point, w: number, h: number): ScreenBox {
    const { x: left, y: top } = this.getScreenOfPos(corner);
    const [width, height] = this.getScreenOfWH(w, h);
    return { left, top, width, height };
  }
}
