import type { Screens, ShowArgs, UiName } from '../configs';
import { env } from '../engine';
import type { BusEvent, EventArgs } from '../libs/Emitter';
import type { GD } from './GD';
import { ScreenRequest } from './screenRequest';

/**
 * Base class of the hub and its managers. It gives them access to the hub, the event bus, toasts and the device's
 * storage.
 */
export class BaseData {
  gd!: GD;

  bindGD(hub: GD): void {
    this.gd = hub;
  }

  getItem(key: string): string | null {
    return env.storage.get(key);
  }

  setItem(key: string, value: string): void {
    env.storage.set(key, value);
  }

  /** Opens a screen or pop-up. The other arguments are passed to its `show` method. */
  open<Name extends UiName>(name: Name, ...args: ShowArgs<Name>): ScreenRequest<Screens[Name]> {
    const request = new ScreenRequest<Screens[Name]>();
    this.emit('onShowUI', { name, args, done: (view) => request.settle(view as Screens[Name] | null) });
    return request;
  }

  showTip(text: string): void {
    this.gd.mgr_res.showTip(text);
  }

  emit<Event extends BusEvent>(event: Event, ...args: EventArgs<Event>): void {
    this.gd.mgr_event.emit(event, ...args);
  }

  /**
   * Listens for an event. The callback is bound to this object. `listener` is only needed to remove the callback later.
   */
  on<Event extends BusEvent>(
    event: Event,
    callback: (this: this, ...args: EventArgs<Event>) => void,
    listener: object = this,
  ): void {
    const bound: (...args: EventArgs<Event>) => void = callback.bind(this);
    this.gd.mgr_event.on(event, bound, listener);
  }
}
