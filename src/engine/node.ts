import { Component, componentName, type ComponentClass } from './component';
import type { NodeSpec } from './prefab';
import { stopTweens } from './tween';

export interface Point {
  x: number;
  y: number;
}

/** What changed since the renderer last looked. */
export const enum Dirty {
  Transform = 1,
  Look = 2,
  Children = 4,
  /** Size, anchor or what a component shows. */
  Content = 8,
}

const RAD = Math.PI / 180;

/** Nodes that a renderer must look at before it draws. Stays empty while nothing draws. */
export const changed: Node[] = [];
let drawing = false;
/** @internal */
export const setDrawing = (on: boolean): void => {
  drawing = on;
  if (!on) changed.length = 0;
};

export type Handler = (event: never) => void;
interface Listener {
  fn: (event: never) => void;
  target: object | null;
}

/**
 * One thing in the scene: place, size, look, children and components.
 * x to the right, y up, degrees counter-clockwise; children count from the anchor point.
 */
export class Node {
  name: string;
  /** For collisions and for the camera that draws it. */
  group = 'default';
  parent: Node | null = null;
  /** In draw order once `sortChildren` has run: by zIndex, then by insertion. */
  readonly children: Node[] = [];
  readonly components: Component[] = [];
  valid = true;
  /** The prefab it was made from; copies are made from it too. */
  spec: NodeSpec | null = null;

  /** @internal What the renderer draws for it. */ view: unknown = null;
  /** @internal */ _dirty = 0;
  /** @internal In the running scene, with all ancestors active. */ _live = false;
  /** @internal Order of insertion among siblings. */ _order = 0;
  /** @internal */ _unsorted = false;
  /** @internal Root of the running scene. */ _isRoot = false;

  private _active = true;
  private _x = 0;
  private _y = 0;
  private _scaleX = 1;
  private _scaleY = 1;
  private _angle = 0;
  private _width = 0;
  private _height = 0;
  private _anchorX = 0.5;
  private _anchorY = 0.5;
  private _opacity = 255;
  private _color = 0xffffff;
  private _zIndex = 0;
  private orders = 0;

  private listeners: Map<string, Listener[]> | null = null;

  /** World matrix; valid while `worldFresh`. */
  private worldFresh = false;
  private a = 1;
  private b = 0;
  private c = 0;
  private d = 1;
  private tx = 0;
  private ty = 0;
  /** @internal Rises with every change of the world matrix. */ _worldVersion = 0;

  constructor(name = '') {
    this.name = name;
  }

  // --- place -------------------------------------------------------------------------------------------------------

  get x(): number {
    return this._x;
  }
  set x(v: number) {
    if (v === this._x) return;
    this._x = v;
    this.moved();
  }
  get y(): number {
    return this._y;
  }
  set y(v: number) {
    if (v === this._y) return;
    this._y = v;
    this.moved();
  }
  setPosition(x: number, y: number): void {
    if (x === this._x && y === this._y) return;
    this._x = x;
    this._y = y;
    this.moved();
  }
  get scaleX(): number {
    return this._scaleX;
  }
  set scaleX(v: number) {
    if (v === this._scaleX) return;
    this._scaleX = v;
    this.moved();
  }
  get scaleY(): number {
    return this._scaleY;
  }
  set scaleY(v: number) {
    if (v === this._scaleY) return;
    this._scaleY = v;
    this.moved();
  }
  /** Both directions at once; reads the horizontal one. */
  get scale(): number {
    return this._scaleX;
  }
  set scale(v: number) {
    if (v === this._scaleX && v === this._scaleY) return;
    this._scaleX = v;
    this._scaleY = v;
    this.moved();
  }
  get angle(): number {
    return this._angle;
  }
  set angle(v: number) {
    if (v === this._angle) return;
    this._angle = v;
    this.moved();
  }

  // --- size and look -----------------------------------------------------------------------------------------------

  get width(): number {
    return this._width;
  }
  set width(v: number) {
    if (v === this._width) return;
    this._width = v;
    this.resized();
  }
  get height(): number {
    return this._height;
  }
  set height(v: number) {
    if (v === this._height) return;
    this._height = v;
    this.resized();
  }
  setSize(w: number, h: number): void {
    if (w === this._width && h === this._height) return;
    this._width = w;
    this._height = h;
    this.resized();
  }
  get anchorX(): number {
    return this._anchorX;
  }
  set anchorX(v: number) {
    if (v === this._anchorX) return;
    this._anchorX = v;
    this.resized();
  }
  get anchorY(): number {
    return this._anchorY;
  }
  set anchorY(v: number) {
    if (v === this._anchorY) return;
    this._anchorY = v;
    this.resized();
  }
  /** 0 to 255, for the whole subtree. 0 hides and nothing more. */
  get opacity(): number {
    return this._opacity;
  }
  set opacity(v: number) {
    v = v < 0 ? 0 : v > 255 ? 255 : v;
    if (v === this._opacity) return;
    this._opacity = v;
    this.mark(Dirty.Look);
  }
  /** Tint of a sprite, colour of a text: 0xRRGGBB. */
  get color(): number {
    return this._color;
  }
  set color(v: number) {
    if (v === this._color) return;
    this._color = v;
    this.mark(Dirty.Look);
  }
  /** Larger draws later; ties in order of insertion. */
  get zIndex(): number {
    return this._zIndex;
  }
  set zIndex(v: number) {
    if (v === this._zIndex) return;
    this._zIndex = v;
    const p = this.parent;
    if (p) {
      p._unsorted = true;
      p.mark(Dirty.Children);
    }
  }

  private moved(): void {
    this.mark(Dirty.Transform);
    if (this.worldFresh) this.staleWorld();
  }

  private resized(): void {
    this.mark(Dirty.Content);
    const p = this.parent;
    if (p && p._layout) p._layout();
    if (this._layout) this._layout();
  }

  /** @internal Set by a layout on this node: children or sizes changed. */ _layout: (() => void) | null = null;

  /** @internal */
  mark(what: number): void {
    if (!drawing) return;
    if (this._dirty === 0) changed.push(this);
    this._dirty |= what;
  }

  private staleWorld(): void {
    this.worldFresh = false;
    this._worldVersion++;
    const list = this.children;
    for (let i = 0; i < list.length; i++) if (list[i].worldFresh) list[i].staleWorld();
  }

  // --- world space -------------------------------------------------------------------------------------------------

  private freshen(): void {
    if (this.worldFresh) return;
    this.worldFresh = true;
    let a = this._scaleX;
    let b = 0;
    let c = 0;
    let d = this._scaleY;
    if (this._angle !== 0) {
      const r = this._angle * RAD;
      const cos = Math.cos(r);
      const sin = Math.sin(r);
      a = cos * this._scaleX;
      b = sin * this._scaleX;
      c = -sin * this._scaleY;
      d = cos * this._scaleY;
    }
    const p = this.parent;
    if (!p) {
      this.a = a;
      this.b = b;
      this.c = c;
      this.d = d;
      this.tx = this._x;
      this.ty = this._y;
      return;
    }
    p.freshen();
    this.a = p.a * a + p.c * b;
    this.b = p.b * a + p.d * b;
    this.c = p.a * c + p.c * d;
    this.d = p.b * c + p.d * d;
    this.tx = p.a * this._x + p.c * this._y + p.tx;
    this.ty = p.b * this._x + p.d * this._y + p.ty;
  }

  get worldX(): number {
    this.freshen();
    return this.tx;
  }
  get worldY(): number {
    this.freshen();
    return this.ty;
  }

  /** Where a point of this node's space lies in the world. Writes into `out` when given. */
  toWorld(x: number, y: number, out: Point = { x: 0, y: 0 }): Point {
    this.freshen();
    out.x = this.a * x + this.c * y + this.tx;
    out.y = this.b * x + this.d * y + this.ty;
    return out;
  }

  /** Where a point of the world lies in this node's space. */
  toLocal(x: number, y: number, out: Point = { x: 0, y: 0 }): Point {
    this.freshen();
    const det = this.a * this.d - this.b * this.c;
    const dx = x - this.tx;
    const dy = y - this.ty;
    if (det === 0) {
      out.x = 0;
      out.y = 0;
      return out;
    }
    out.x = (this.d * dx - this.c * dy) / det;
    out.y = (this.a * dy - this.b * dx) / det;
    return out;
  }

  /** How much larger a length of this node's space is in the world, along x. */
  get worldScale(): number {
    this.freshen();
    return Math.hypot(this.a, this.b);
  }

  /** Whether a point of the world lies in this node's box, edges included. */
  contains(worldX: number, worldY: number): boolean {
    const p = this.toLocal(worldX, worldY, scratch);
    const left = -this._anchorX * this._width;
    const bottom = -this._anchorY * this._height;
    return p.x >= left && p.x <= left + this._width && p.y >= bottom && p.y <= bottom + this._height;
  }

  // --- tree --------------------------------------------------------------------------------------------------------

  get active(): boolean {
    return this._active;
  }
  set active(v: boolean) {
    if (v === this._active) return;
    this._active = v;
    this.mark(Dirty.Look);
    if (this.parent?._layout) this.parent._layout();
    this.refreshLive();
  }

  /** In the running scene, with every ancestor active. */
  get live(): boolean {
    return this._live;
  }

  addChild(child: Node, zIndex?: number): void {
    if (!child.valid) return;
    if (zIndex !== undefined) child._zIndex = zIndex;
    const old = child.parent;
    if (old && old !== this) old.drop(child);
    if (old !== this) {
      child.parent = this;
      this.children.push(child);
    }
    child._order = ++this.orders;
    this._unsorted = true;
    this.mark(Dirty.Children);
    if (child.worldFresh) child.staleWorld();
    if (this._layout) this._layout();
    child.refreshLive();
  }

  private drop(child: Node): void {
    const i = this.children.indexOf(child);
    if (i >= 0) this.children.splice(i, 1);
    child.parent = null;
    this.mark(Dirty.Children);
    if (this._layout) this._layout();
  }

  removeFromParent(): void {
    const p = this.parent;
    if (!p) return;
    p.drop(this);
    if (this.worldFresh) this.staleWorld();
    this.refreshLive();
  }

  destroyAllChildren(): void {
    for (let i = this.children.length - 1; i >= 0; i--) this.children[i]?.destroy();
  }

  /** Puts the children into draw order. Cheap when little has changed. */
  sortChildren(): void {
    if (!this._unsorted) return;
    this._unsorted = false;
    const list = this.children;
    for (let i = 1; i < list.length; i++) {
      const n = list[i];
      const z = n._zIndex;
      const o = n._order;
      let j = i - 1;
      while (j >= 0) {
        const m = list[j];
        if (m._zIndex < z || (m._zIndex === z && m._order < o)) break;
        list[j + 1] = m;
        j--;
      }
      list[j + 1] = n;
    }
  }

  /** Gives the children a new order by a key, smallest first; equal keys keep theirs. */
  orderBy(key: (child: Node) => number): void {
    const keys = new Map(this.children.map((n) => [n, key(n)]));
    this.sortChildren();
    this.children.sort((m, n) => keys.get(m)! - keys.get(n)!);
    for (const n of this.children) n._order = ++this.orders;
    this._unsorted = true;
    this.mark(Dirty.Children);
    if (this._layout) this._layout();
  }

  getChildByName(name: string): Node | null {
    const list = this.children;
    for (let i = 0; i < list.length; i++) if (list[i].name === name) return list[i];
    return null;
  }

  /** The nearest descendant of that name, breadth first. */
  findDeep(name: string): Node | null {
    let level: Node[] = [this];
    while (level.length) {
      const next: Node[] = [];
      for (const n of level) {
        const hit = n.getChildByName(name);
        if (hit) return hit;
        next.push(...n.children);
      }
      level = next;
    }
    return null;
  }

  /** Ends the node with its subtree: hooks, timers, tweens, contacts. A second call does nothing. */
  destroy(): void {
    if (!this.valid) return;
    this.removeFromParent();
    this.end();
  }

  private end(): void {
    this.valid = false;
    stopTweens(this);
    const list = this.children;
    for (let i = list.length - 1; i >= 0; i--) list[i]?.end();
    for (const c of this.components) {
      c._live = false;
      if (c._loaded) c.onDestroy();
      c.unscheduleAll();
    }
    this.listeners = null;
    this.mark(Dirty.Look);
  }

  /** @internal */
  refreshLive(): void {
    const live = this.valid && this._active && (this._isRoot || (this.parent?._live ?? false));
    if (live === this._live) return;
    this._live = live;
    const { components, children } = this;
    for (let i = 0; i < components.length; i++) {
      components[i]._setLive(live);
      if (this._live !== live) return;
    }
    for (let i = 0; i < children.length; i++) {
      children[i].refreshLive();
      if (this._live !== live) return;
    }
  }

  // --- components --------------------------------------------------------------------------------------------------

  addComponent<C extends Component>(type: ComponentClass<C>, props?: Partial<C>): C {
    const c = Component._make(type, this);
    if (props) Object.assign(c, props);
    this.components.push(c);
    if (this._live) c._setLive(true);
    return c;
  }

  /** By class or by class name. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  getComponent<C extends Component>(type: (abstract new (...args: any[]) => C) | string): C | null {
    const list = this.components;
    if (typeof type === 'string') {
      for (let i = 0; i < list.length; i++) {
        if (componentName(list[i].constructor as ComponentClass) === type) return list[i] as C;
      }
      return null;
    }
    for (let i = 0; i < list.length; i++) if (list[i] instanceof type) return list[i] as C;
    return null;
  }

  removeComponent(component: Component): void {
    const i = this.components.indexOf(component);
    if (i < 0) return;
    this.components.splice(i, 1);
    component._live = false;
    if (component._loaded) component.onDestroy();
    component.unscheduleAll();
  }

  // --- events of this node -----------------------------------------------------------------------------------------

  /** Binding twice runs twice. */
  on<E>(type: string, fn: (event: E) => void, target: object | null = null): void {
    const map = (this.listeners ??= new Map());
    const list = map.get(type);
    const entry = { fn, target } as Listener;
    // Lists are replaced, never changed, so that a handler may bind and unbind while it runs.
    map.set(type, list ? [...list, entry] : [entry]);
  }

  /** Without a function every handler of that type goes, whoever bound it. */
  off<E>(type: string, fn?: (event: E) => void, target?: object | null): void {
    const list = this.listeners?.get(type);
    if (!list) return;
    const kept = fn ? list.filter((l) => l.fn !== fn || (target !== undefined && l.target !== target)) : [];
    if (kept.length) this.listeners!.set(type, kept);
    else this.listeners!.delete(type);
  }

  hasListener(type: string): boolean {
    return this.listeners?.has(type) ?? false;
  }

  emit(type: string, event: unknown): void {
    const list = this.listeners?.get(type);
    if (!list) return;
    for (const l of list) l.fn.call(l.target, event as never);
  }
}

const scratch: Point = { x: 0, y: 0 };
