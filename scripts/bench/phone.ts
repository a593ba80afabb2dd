import type { BrowserContext, Page } from 'playwright-core';
import { PHONE_SLOWDOWN } from './trace';

declare global {
  interface Window {
    /** Number of textures on the GPU, and their total size in bytes. */
    textureCount: number;
    textureBytes(): number;
    /** The highest value of `textureBytes` so far. */
    peakTextureBytes: number;
  }
}

/** Browser options for drawing in a separate process, as phones do. */
export const GPU_ARGS = ['--ignore-gpu-blocklist', '--use-angle=swiftshader'];
export const SCREEN = { width: 360, height: 640 };

/**
 * Opens an empty page for measurements, in which nothing is drawn. `slowdown` is the factor that converts the measured
 * times to those of a cheap phone. If it is below `PHONE_SLOWDOWN`, the page is throttled to make up the difference.
 */
export async function openMeasuringPage(context: BrowserContext, slowdown = PHONE_SLOWDOWN): Promise<Page> {
  const page = await context.newPage();
  if (slowdown < PHONE_SLOWDOWN) {
    const browser = await context.newCDPSession(page);
    await browser.send('Emulation.setCPUThrottlingRate', { rate: PHONE_SLOWDOWN / slowdown });
  }
  page.on('pageerror', (error) => console.error(error.stack));
  await page.addInitScript((times) => {
    // Disable drawing. Without a GPU, it would occupy all processors.
    for (const { prototype } of [WebGLRenderingContext, WebGL2RenderingContext]) {
      prototype.drawElements = prototype.generateMipmap = () => {};
    }
    // Speed up the clock by `slowdown`. Jobs with a time limit per frame then get as much done as on a phone.
    const now = performance.now.bind(performance);
    performance.now = () => now() * times;
    const { createTexture, deleteTexture, bindTexture, texStorage2D } = WebGL2RenderingContext.prototype;
    const sizes = new Map<WebGLTexture | null, number>();
    let bound: WebGLTexture | null = null;
    window.peakTextureBytes = 0;
    window.textureBytes = () => [...sizes.values()].reduce((sum, bytes) => sum + bytes, 0);
    WebGL2RenderingContext.prototype.bindTexture = function (target, texture) {
      bindTexture.call(this, target, (bound = texture));
    };
    WebGL2RenderingContext.prototype.texStorage2D = function (target, levels, format, width, height) {
      // A pixel takes four bytes. Mipmaps add a third.
      sizes.set(bound, width * height * (levels > 1 ? 16 / 3 : 4));
      window.peakTextureBytes = Math.max(window.peakTextureBytes, window.textureBytes());
      texStorage2D.call(this, target, levels, format, width, height);
    };
    window.textureCount = 0;
    WebGL2RenderingContext.prototype.createTexture = function () {
      window.textureCount++;
      return createTexture.call(this);
    };
    WebGL2RenderingContext.prototype.deleteTexture = function (texture) {
      if (texture) window.textureCount--;
      sizes.delete(texture);
      deleteTexture.call(this, texture);
    };
  }, slowdown);
  return page;
}
