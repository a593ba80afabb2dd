import type { UiName } from '../configs';
import { env, type Component } from '../engine';
import type { BusEvent, EventArgs } from '../libs/Emitter';
import type { ShowUIRequest } from '../libs/payloads';
import type { GD } from './GD';

/** A screen that is told what to show. */
interface Filled extends Component {
  initShow(...what: never[]): void;
}
/** One whose file nobody needs to know. */
interface AnyFilled extends Component {
  initShow(...what: unknown[]): void;
}

/** What every manager without a node of its own shares: the hub, the bus, toasts and the device's storage. */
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

  showUI(name: UiName, isShow = true, zIndex?: number | null, func?: ShowUIRequest['func']): void {
    this.emit('onShowUI', { name, isShow, func, zIndex });
  }

  /** Opens a screen and calls its `initShow`. */
  showFilled<View extends Filled = AnyFilled>(name: UiName, ...what: Parameters<View['initShow']>): void {
    this.showUI(name, true, null, (node) => node.getComponent<View>(name)?.initShow(...what));
  }

  showTip(text: string): void {
    this.gd.mgr_res.showTip(text);
  }

  emit<Event extends BusEvent>(event: Event, ...args: EventArgs<Event>): void {
    this.gd.mgr_event.emit(event, ...args);
  }

  /** The callback's `this` is this object; `listener` is the key under which it can be taken back. */
  on<Event extends BusEvent>(
    event: Event,
    callback: (this: this, ...args: EventArgs<Event>) => void,
    listener: object = this,
  ): void {
    const bound: (...args: EventArgs<Event>) => void = callback.bind(this);
    this.gd.mgr_event.on(event, bound, listener);
  }
}
