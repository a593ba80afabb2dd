import type { Node } from './node';
import { director } from './director';
import { env } from './env';
import { schedule, unschedule, unscheduleAll, type Timer } from './scheduler';

export type ComponentClass<C extends Component = Component> = (new (node: Node) => C) & { readonly typeName?: string };
type AnyComponentClass<C> = abstract new (...args: never[]) => C;

/**
 * Behaviour of a node. Life: constructed with its node and children already there; `onLoad` inside the call that puts
 * the node into the running scene; `start` before the first update; `update` every frame while active; `onDestroy`
 * once, if it was ever loaded.
 */
export class Component {
  /** Switched off, a component gets no updates; its timers go on. */
  enabled = true;

  /** @internal */ _timers: Timer[] | null = null;
  /** @internal */ _loaded = false;
  /** @internal */ _started = false;
  /** @internal In the running scene and active. */ _live = false;

  constructor(readonly node: Node) {}

  onLoad(): void {}
  start(): void {}
  update?(dt: number): void;
  lateUpdate?(dt: number): void;
  onDestroy(): void {}

  get valid(): boolean {
    return this.node.valid;
  }

  /** A node of this prefab by name, at any depth, or its component. What is missing fails at once, with both names. */
  find(name: string): Node;
  find<C extends Component>(name: string, type: AnyComponentClass<C>): C;
  find<C extends Component>(name: string, type?: AnyComponentClass<C>): Node | C {
    const node = this.node.name === name ? this.node : this.node.findDeep(name);
    if (!node) throw new Error(`${this.constructor.name}: no node "${name}" in "${this.node.name}"`);
    if (!type) return node;
    const component = node.getComponent(type);
    if (!component) throw new Error(`${this.constructor.name}: node "${name}" has no ${type.name}`);
    return component;
  }

  getComponent<C extends Component>(type: AnyComponentClass<C>): C | null {
    return this.node.getComponent(type);
  }

  /**
   * Calls `fn` every `interval` seconds of engine time: first after `delay` (one interval unless given), `runs` times
   * in all (for ever unless given). A function that is already scheduled gets the new interval and number of runs; its
   * next call comes no later than it would have.
   */
  schedule(fn: (dt: number) => void, interval: number, runs = Infinity, delay = interval): void {
    schedule(this, fn, interval, runs, delay);
  }

  scheduleOnce(fn: (dt: number) => void, delay = 0): void {
    schedule(this, fn, delay, 1, delay);
  }

  unschedule(fn: (dt: number) => void): void {
    unschedule(this, fn);
  }

  unscheduleAll(): void {
    unscheduleAll(this);
  }

  /** @internal */
  _setLive(live: boolean): void {
    if (live === this._live) return;
    this._live = live;
    if (!live) return;
    if (!this._loaded) {
      this._loaded = true;
      try {
        this.onLoad();
      } catch (error) {
        env.onError(error);
      }
    }
    if (this._live) director._activate(this);
  }

  /** @internal */
  _dispose(): void {
    this._live = false;
    try {
      if (this._loaded) this.onDestroy();
    } catch (error) {
      env.onError(error);
    }
    this.unscheduleAll();
  }
}

/** The name by which a component is found: its class's, unless it sets another. */
export const componentName = (type: { name: string; typeName?: string }): string => type.typeName ?? type.name;
