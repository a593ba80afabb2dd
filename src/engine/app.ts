import { director } from './director';

/**
 * `contextlost`: the GPU has lost all textures. This happens on some phones, for example after a call.
 * `contextrestored`: the required textures have been reloaded, or the wait for them has timed out.
 */
type AppEvent = 'hide' | 'show' | 'contextlost' | 'contextrestored';
const handlers: Record<AppEvent, (() => void)[]> = { hide: [], show: [], contextlost: [], contextrestored: [] };
director._onTestReset(() => Object.values(handlers).forEach((list) => (list.length = 0)));

/** Controls the application on the device. The page that shows the game sets `restart` and `openUrl`. */
export const app = {
  on(event: AppEvent, handler: () => void): void {
    handlers[event].push(handler);
  },
  emit(event: AppEvent): void {
    for (const handler of handlers[event]) handler();
  },
  restart: (): void => {},
  /** Opens a URL in the device's browser. */
  openUrl: (_url: string): void => {},
};
