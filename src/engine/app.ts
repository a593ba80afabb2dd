import { director } from './director';

/**
 * `contextlost`: the graphics card has lost all textures, as on some phones after a call. `contextrestored`: all that
 * are needed are back, or have been waited for long enough.
 */
type AppEvent = 'hide' | 'show' | 'contextlost' | 'contextrestored';
const handlers: Record<AppEvent, (() => void)[]> = { hide: [], show: [], contextlost: [], contextrestored: [] };
director._onTestReset(() => Object.values(handlers).forEach((list) => (list.length = 0)));

/** The application as the device sees it. The page that shows it fills in `restart` and `openUrl`. */
export const app = {
  on(event: AppEvent, handler: () => void): void {
    handlers[event].push(handler);
  },
  emit(event: AppEvent): void {
    for (const handler of handlers[event]) handler();
  },
  /** Starts the whole program again. */
  restart: (): void => {},
  /** Opens an address in the device's own browser. */
  openUrl: (_url: string): void => {},
};
