import type { Node } from './node';
import { director } from './director';
import { env } from './env';
import { schedule, unschedule, unscheduleAll, type Timer } from './scheduler';

export type ComponentClass<C extends Component = Component> = (new (node: Node) => C) & { readonly typeName?: string };
type AnyComponentClass<C> = abstract new (...args: never[]) => C;

/**
 * Behaviour of a node. Life cycle:
 * - The constructor runs when the node and its children already exist.
 * - `onLoad` runs when the node is added to the running scene.
 * - `start` runs before the first update.
 * - `update` runs in every frame while the component is active.
 * - `onDestroy` runs once, but only if `onLoad` has run.
 */
export class Component {
  /** A disabled component isn't updated, but its timers continue. */
  enabled = true;

  /** @internal */ _timers: Timer[] | null = null;
  /** @internal */ _loaded = false;
  /** @internal */ _started = false;
  /** @internal Whether the node is in the running scene and active. */ _live = false;

  constructor(readonly node: Node) {}

  onLoad(): void {}
  start(): void {}
  update?(dt: number): void;
  lateUpdate?(dt: number): void;
  onDestroy(): void {}

  get valid(): boolean {
    return this.node.valid;
  }

  /**
   * Finds this node or a descendant by name. With `type`, returns that node's component of this type instead. Throws if
   * the node or the component is missing.
   */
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
   * Calls `fn` every `interval` seconds of engine time. The first call is after `delay` seconds, by default one
   * interval. `runs` is the total number of calls, by default unlimited. Scheduling a function again updates its
   * interval and number of runs, but never postpones its next call.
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

/** The name by which `getComponent` finds a component: its `typeName` if it defines one, otherwise its class name. */
export const componentName = (type: { name: string; typeName?: string }): string => type.typeName ?? type.name;
