import type { BrowserContext, Page } from 'playwright-core';
import { SLOW } from './trace';

declare global {
  interface Window {
    /** On the graphics card, with their bytes. */
    textures: number;
    cardBytes(): number;
  }
}

/** Drawing happens in the browser's graphics process, as on phones, not in the page's. */
export const GRAPHICS = ['--ignore-gpu-blocklist', '--use-angle=swiftshader'];
export const SCREEN = { width: 360, height: 640 };

/** An empty page of a cheap phone, for measuring: one that runs as slowly, or so many times faster. */
export async function openPage(phone: BrowserContext, faster = SLOW): Promise<Page> {
  const page = await phone.newPage();
  if (faster < SLOW) {
    const browser = await phone.newCDPSession(page);
    await browser.send('Emulation.setCPUThrottlingRate', { rate: SLOW / faster });
  }
  page.on('pageerror', (error) => console.error(error.stack));
  await page.addInitScript((times) => {
    // Without a graphics card, drawing would take all processors.
    for (const { prototype } of [WebGLRenderingContext, WebGL2RenderingContext]) {
      prototype.drawElements = prototype.generateMipmap = () => {};
    }
    // Whoever takes a share of a frame gets as much done in it as on a phone.
    const now = performance.now.bind(performance);
    performance.now = () => now() * times;
    const { createTexture, deleteTexture, bindTexture, texStorage2D } = WebGL2RenderingContext.prototype;
    const sizes = new Map<WebGLTexture | null, number>();
    let bound: WebGLTexture | null = null;
    window.cardBytes = () => [...sizes.values()].reduce((sum, bytes) => sum + bytes, 0);
    WebGL2RenderingContext.prototype.bindTexture = function (target, texture) {
      bindTexture.call(this, target, (bound = texture));
    };
    WebGL2RenderingContext.prototype.texStorage2D = function (target, levels, format, width, height) {
      // With its smaller copies.
      sizes.set(bound, (width * height * 16) / 3);
      texStorage2D.call(this, target, levels, format, width, height);
    };
    window.textures = 0;
    WebGL2RenderingContext.prototype.createTexture = function () {
      window.textures++;
      return createTexture.call(this);
    };
    WebGL2RenderingContext.prototype.deleteTexture = function (texture) {
      if (texture) window.textures--;
      sizes.delete(texture);
      deleteTexture.call(this, texture);
    };
  }, faster);
  return page;
}
