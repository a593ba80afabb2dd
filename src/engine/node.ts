import { Component, componentName, type ComponentClass } from './component';
import { NodeEmitter } from './node-emitter';
import type { GestureHandler } from './input/input';
import type { NodeSpec } from './prefab';
import type { DrawTransform } from './render/renderer';
import { SnapshotRecorder, type Snapshot } from './render/snapshot';
import { stopTweens } from './tween';
import type { Visual } from './visual';
import type { Mask } from './visuals/mask';

export interface Point {
  x: number;
  y: number;
}

const RAD = Math.PI / 180;

/**
 * An object in the scene with a position, a size, children and components.
 * x points right and y up. Angles are in degrees, counter-clockwise. Children are positioned relative to the anchor
 * point.
 */
export class Node extends NodeEmitter {
  name: string;
  /** Tint of a sprite or colour of a label, as 0xRRGGBB. */
  color = 0xffffff;
  /**
   * Determines which other nodes this node can collide with. Nodes of group "ui" are positioned relative to the screen
   * instead of the world.
   */
  group = 'default';
  parent: Node | null = null;
  /** Children in draw order, once `sortChildren` has run. They are sorted by zIndex, then by order of insertion. */
  readonly children: Node[] = [];
  readonly components: Component[] = [];
  valid = true;
  /** The prefab data that the node was created from. `copyNode` creates copies from it. */
  spec: NodeSpec | null = null;

  /** @internal The component that draws the node. There is at most one. */ _visual: Visual | null = null;
  /** @internal Clips the drawing and the touches of the node's descendants. */ _mask: Mask | null = null;
  /** @internal Handles gestures on the node and its descendants. */ _gestureHandler: GestureHandler | null = null;
  /** Whether touches also reach the nodes behind this one. */
  isTouchThrough = false;
  /**
   * Whether a finger can continue its touch here after a screen that covered the node has closed. The touch starts
   * again when the finger moves.
   */
  takesRestingFingers = false;
  /**
   * Whether a small button nearby receives the touch instead. Set for nodes that only prevent touches from reaching the
   * nodes behind them.
   */
  yieldsToNearbyButtons = false;
  /** Changes how the node is drawn, but not its position and size. Touches aren't affected. */
  drawTransform: DrawTransform | null = null;
  /** @internal Records what the node draws, so that it can leave a snapshot when it is destroyed. */ _snapshotRecorder: SnapshotRecorder | null =
    null;
  /** @internal Snapshots of destroyed children, in draw order. */ _destroyedChildSnapshots: Snapshot[] | null = null;
  /** @internal Whether the node is in the running scene, and active together with all its ancestors. */ _live = false;
  /** @internal The node's position in the order of insertion among its siblings. */ _order = 0;
  /** @internal */ _unsorted = false;
  /** @internal Whether the node is the root of the running scene. */ _isRoot = false;
  /** @internal Whether the node may have running tweens, which must stop when it is destroyed. */ _isTweened = false;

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
  private _zIndex = 0;
  private lastOrder = 0;

  private isWorldValid = false;
  /* World matrix, valid after `_updateWorld`. */
  /** @internal */ _a = 1;
  /** @internal */ _b = 0;
  /** @internal */ _c = 0;
  /** @internal */ _d = 1;
  /** @internal */ _tx = 0;
  /** @internal */ _ty = 0;
  /** @internal Incremented whenever the world matrix changes. */ _worldVersion = 0;

  constructor(name = '') {
    super();
    this.name = name;
  }

  // --- position ----------------------------------------------------------------------------------------------------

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
  /** Scale in both directions. If the two differ, the getter returns the horizontal one. */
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
    this.requestLayout();
  }
  get anchorY(): number {
    return this._anchorY;
  }
  set anchorY(v: number) {
    if (v === this._anchorY) return;
    this._anchorY = v;
    this.requestLayout();
  }
  /** Opacity of the node and its descendants, 0 to 255. A node with opacity 0 is invisible but still active. */
  get opacity(): number {
    return this._opacity;
  }
  set opacity(v: number) {
    this._opacity = v < 0 ? 0 : v > 255 ? 255 : v;
  }
  /**
   * Siblings with larger values are drawn later, and so in front. Those with equal values are drawn in order of
   * insertion.
   */
  get zIndex(): number {
    return this._zIndex;
  }
  set zIndex(v: number) {
    if (v === this._zIndex) return;
    this._zIndex = v;
    const p = this.parent;
    if (p) {
      p._unsorted = true;
      if (p._onLayoutChange) p._onLayoutChange();
    }
  }

  private moved(): void {
    if (this.isWorldValid) this.invalidateWorld();
  }

  private resized(): void {
    this._visual?.onResize?.();
    this.requestLayout();
  }

  private requestLayout(): void {
    const p = this.parent;
    if (p && p._onLayoutChange) p._onLayoutChange();
    if (this._onLayoutChange) this._onLayoutChange();
  }

  /** @internal Set by a layout on this node. Called when children or sizes have changed. */ _onLayoutChange:
    (() => void) | null = null;

  private invalidateWorld(): void {
    this.isWorldValid = false;
    this._worldVersion++;
    const list = this.children;
    for (let i = 0; i < list.length; i++) if (list[i].isWorldValid) list[i].invalidateWorld();
  }

  // --- world space -------------------------------------------------------------------------------------------------

  /** @internal */
  _updateWorld(): void {
    if (this.isWorldValid) return;
    this.isWorldValid = true;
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
      this._a = a;
      this._b = b;
      this._c = c;
      this._d = d;
      this._tx = this._x;
      this._ty = this._y;
      return;
    }
    p._updateWorld();
    this._a = p._a * a + p._c * b;
    this._b = p._b * a + p._d * b;
    this._c = p._a * c + p._c * d;
    this._d = p._b * c + p._d * d;
    this._tx = p._a * this._x + p._c * this._y + p._tx;
    this._ty = p._b * this._x + p._d * this._y + p._ty;
  }

  get worldX(): number {
    this._updateWorld();
    return this._tx;
  }
  get worldY(): number {
    this._updateWorld();
    return this._ty;
  }

  /** Converts a point from this node's space to world coordinates. The result is written into `out`. */
  toWorld(x: number, y: number, out: Point = { x: 0, y: 0 }): Point {
    this._updateWorld();
    out.x = this._a * x + this._c * y + this._tx;
    out.y = this._b * x + this._d * y + this._ty;
    return out;
  }

  /** Converts a point from world coordinates to this node's space. */
  toLocal(x: number, y: number, out: Point = { x: 0, y: 0 }): Point {
    this._updateWorld();
    const det = this._a * this._d - this._b * this._c;
    const dx = x - this._tx;
    const dy = y - this._ty;
    if (det === 0) {
      out.x = 0;
      out.y = 0;
      return out;
    }
    out.x = (this._d * dx - this._c * dy) / det;
    out.y = (this._a * dy - this._b * dx) / det;
    return out;
  }

  /** Horizontal scale of this node's space relative to the world. */
  get worldScale(): number {
    this._updateWorld();
    return Math.sqrt(this._a * this._a + this._b * this._b);
  }

  /**
   * Whether a world position is inside the node's box or on its edge. A box with scale 0 contains nothing. Sides
   * shorter than `min` are treated as `min` long.
   */
  contains(worldX: number, worldY: number, min = 0): boolean {
    const p = this.toLocal(worldX, worldY, scratch);
    if (this._a * this._d === this._b * this._c) return false;
    const x = p.x + (this._anchorX - 0.5) * this._width;
    const y = p.y + (this._anchorY - 0.5) * this._height;
    return Math.abs(x) <= Math.max(this._width, min) / 2 && Math.abs(y) <= Math.max(this._height, min) / 2;
  }

  // --- tree --------------------------------------------------------------------------------------------------------

  get active(): boolean {
    return this._active;
  }
  set active(v: boolean) {
    if (v === this._active) return;
    this._active = v;
    if (this.parent?._onLayoutChange) this.parent._onLayoutChange();
    this.updateLive();
  }

  /** Whether the node is in the running scene, and active together with all its ancestors. */
  get live(): boolean {
    return this._live;
  }

  addChild(child: Node, zIndex?: number): void {
    if (!child.valid) return;
    if (zIndex !== undefined) child._zIndex = zIndex;
    const old = child.parent;
    if (old && old !== this) old.detach(child);
    if (old !== this) {
      child.parent = this;
      this.children.push(child);
    }
    child._order = ++this.lastOrder;
    this._unsorted = true;
    if (child.isWorldValid) child.invalidateWorld();
    if (this._onLayoutChange) this._onLayoutChange();
    child.updateLive();
  }

  private detach(child: Node): void {
    const i = this.children.indexOf(child);
    if (i >= 0) this.children.splice(i, 1);
    child.parent = null;
    if (this._onLayoutChange) this._onLayoutChange();
  }

  removeFromParent(): void {
    const p = this.parent;
    if (!p) return;
    p.detach(this);
    if (this.isWorldValid) this.invalidateWorld();
    this.updateLive();
  }

  destroyAllChildren(): void {
    for (let i = this.children.length - 1; i >= 0; i--) this.children[i]?.destroy();
  }

  /** Sorts the children into draw order. This is cheap if little has changed. */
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

  getChildByName(name: string): Node | null {
    const list = this.children;
    for (let i = 0; i < list.length; i++) if (list[i].name === name) return list[i];
    return null;
  }

  /** Returns the nearest descendant with this name, searching breadth-first. */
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

  /** Destroys the node and its descendants, including their timers, tweens and contacts. A second call does nothing. */
  destroy(): void {
    if (!this.valid) return;
    this.removeFromParent();
    this.dispose();
  }

  /** Starts recording what the node draws, as `destroyToSnapshot` requires. Takes effect in the next frame. */
  enableSnapshot(): void {
    this._snapshotRecorder = new SnapshotRecorder();
  }

  /**
   * Destroys the node, but keeps drawing its last frame until `removeSnapshot` is called. The snapshot is only a
   * picture, which can't be found or touched. Returns null if there is nothing to draw.
   */
  destroyToSnapshot(): Snapshot | null {
    const { parent } = this;
    const calls = this._snapshotRecorder?.snapshot() ?? [];
    const snapshot = { calls, alpha: 1, zoom: 1, zIndex: this._zIndex, order: this._order };
    this.destroy();
    if (!parent || !calls.length) return null;
    const snapshots = (parent._destroyedChildSnapshots ??= []);
    snapshots.push(snapshot);
    snapshots.sort((a, b) => a.zIndex - b.zIndex || a.order - b.order);
    return snapshot;
  }
  removeSnapshot(snapshot: Snapshot): void {
    const left = this._destroyedChildSnapshots?.filter((one) => one !== snapshot) ?? [];
    this._destroyedChildSnapshots = left.length ? left : null;
  }

  private dispose(): void {
    if (!this.valid) return;
    this.valid = false;
    stopTweens(this);
    const list = this.children;
    for (let i = list.length - 1; i >= 0; i--) list[i]?.dispose();
    for (const c of [...this.components]) c._dispose();
    this.removeAllListeners();
  }

  /**
   * @internal Updates `live` for the node, its components and its children. Their hooks may add or remove components
   * and children. In that case, the changed list is processed again from its start.
   */
  updateLive(): void {
    const live = this.valid && this._active && (this._isRoot || (this.parent?._live ?? false));
    if (live === this._live) return;
    this._live = live;
    const { components, children } = this;
    for (let i = 0; i < components.length; i++) {
      const c = components[i];
      c._setLive(live);
      if (this._live !== live) return;
      if (components[i] !== c) i = -1;
    }
    for (let i = 0; i < children.length; i++) {
      const child = children[i];
      child.updateLive();
      if (this._live !== live) return;
      if (children[i] !== child) i = -1;
    }
  }

  // --- components --------------------------------------------------------------------------------------------------

  addComponent<C extends Component>(type: ComponentClass<C>, props?: Partial<C>): C {
    const c = new type(this);
    if (props) Object.assign(c, props);
    this.components.push(c);
    if (this._live) c._setLive(true);
    return c;
  }

  /** Finds a component by its class or class name. */
  getComponent<C extends Component>(type: (abstract new (...args: never[]) => C) | string): C | null {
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
    if (this._visual === component) this._visual = null;
    if (this._mask === component) this._mask = null;
    component._dispose();
  }
}

const scratch: Point = { x: 0, y: 0 };
