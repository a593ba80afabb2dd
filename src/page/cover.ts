import { app, director, env, requests } from '../engine';
import { NoGraphics } from '../engine/render/graphics-device';

/*
 * The cover hides the game until a complete screen can be shown. It is part of the page's HTML (see index.html), so it
 * is visible immediately.
 */
const element = document.getElementById('cover')!;

const WELCOME = '正在点燃营火……';
export const NETWORK_TROUBLE = '网络不稳定';
const NO_GRAPHICS_MESSAGE = '这个浏览器画不出游戏\n请在它的设置里打开硬件加速（WebGL），或换一个浏览器';
/** Seconds to wait for the cover to fade out. Slightly longer than the transition in index.html. */
const FADE_TIME = 0.5;

const say = (text: string): void => void (element.querySelector('p')!.textContent = text);
const waitForTap = (): Promise<unknown> =>
  new Promise((resolve) => element.addEventListener('pointerup', resolve, { once: true }));

async function askToRetry(trouble: string): Promise<void> {
  say(requests.isPageOutdated ? '游戏已更新 · 点一下屏幕刷新' : `${trouble} · 点一下屏幕重试`);
  await waitForTap();
  if (requests.isPageOutdated) app.restart();
  say(WELCOME);
}

export const cover = {
  setShown: (isShown: boolean): void => void element.classList.toggle('gone', !isShown),

  /** Shows a text and waits for a tap. */
  async askToContinue(text: string): Promise<void> {
    say(text);
    await waitForTap();
    say(WELCOME);
  },
  askToRetry,
  /** Runs `attempt` until it succeeds. After each failure, waits for a tap. */
  async retryUntilDone(trouble: string, attempt: () => unknown): Promise<void> {
    for (;;) {
      try {
        await attempt();
        return;
      } catch (error) {
        env.error('start', error);
        if (error instanceof NoGraphics) await cover.askToContinue(NO_GRAPHICS_MESSAGE);
        else await askToRetry(trouble);
      }
    }
  },

  /** Shows a copy of the current screen on the cover. */
  freezePicture(): void {
    // A canvas can only be copied immediately after drawing.
    director.step(0);
    const shown = document.querySelector('canvas')!;
    const picture = document.createElement('canvas');
    picture.width = shown.width;
    picture.height = shown.height;
    picture.getContext('2d')?.drawImage(shown, 0, 0);
    element.classList.add('frozen-picture');
    element.prepend(picture);
  },
  removePicture(): void {
    element.classList.remove('frozen-picture');
    element.querySelector('canvas')?.remove();
  },
  removePictureAfterFade: (): void => void env.setTimeout(cover.removePicture, FADE_TIME * 1000),
};
