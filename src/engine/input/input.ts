import { Camera } from '../camera';
import { director } from '../director';
import { env } from '../env';
import type { Node, Point } from '../node';
import { viewport } from '../viewport';

/**
 * A finger on the screen, or the mouse. Positions are in design units from the centre of the screen, with y upwards.
 */
export interface Finger {
  readonly id: number;
  x: number;
  y: number;
  readonly startX: number;
  readonly startY: number;
  /** Movement since the previous event. 0 for a finger that hasn't moved. */
  dx: number;
  dy: number;
}

export type TouchType = 'touchstart' | 'touchmove' | 'touchend' | 'touchcancel';
const TYPES: readonly TouchType[] = ['touchstart', 'touchmove', 'touchend', 'touchcancel'];

/** The event that a node's touch handlers receive. */
export class FingerEvent {
  /** @internal */ stopped = false;

  constructor(
    readonly type: TouchType,
    private readonly finger: Finger,
    /**
     * All fingers on the same node, in the order in which they touched it. When a finger is lifted, these are the
     * remaining fingers, or only the lifted one if none remain.
     */
    readonly fingers: readonly Finger[],
    /** The node that received the touch. */
    readonly node: Node,
    /** Whether the device, a list or a screen has cancelled the touch. False if the player has lifted the finger. */
    readonly isInterrupted = false,
  ) {}

  get id(): number {
    return this.finger.id;
  }
  get x(): number {
    return this.finger.x;
  }
  get y(): number {
    return this.finger.y;
  }
  get dx(): number {
    return this.finger.dx;
  }
  get dy(): number {
    return this.finger.dy;
  }
  get startX(): number {
    return this.finger.startX;
  }
  get startY(): number {
    return this.finger.startY;
  }

  /** Stops the event from bubbling to the node's parents. */
  stop(): void {
    this.stopped = true;
  }
}

/** Receives all touches on its node and its descendants. It may capture them, as a scrolling list does. */
export interface GestureHandler {
  readonly enabled: boolean;
  /**
   * Called when a finger touches the node, before all other handlers. Return true to capture the finger immediately.
   */
  onTouch(finger: Finger): boolean;
  /** Called when the finger moves. Return true to capture it, which cancels the touch for all other handlers. */
  shouldCapture(finger: Finger): boolean;
  onDrag(finger: Finger): void;
  onRelease(finger: Finger): void;
  /** Return false to pass the wheel event to an outer handler. */
  onWheel(dx: number, dy: number): boolean;
}

interface TouchTarget {
  node: Node;
  /**
   * Whether the node belongs to group "ui". Positions of such nodes are relative to the screen instead of the world.
   */
  isUi: boolean;
}

interface TrackedFinger extends Finger {
  targets: TouchTarget[];
  handlers: GestureHandler[];
  capturedBy: GestureHandler | null;
  isAfterChange: boolean;
}

/**
 * If a finger is lifted within this distance of its starting point, the touch counts as a tap, even if the finger moved
 * further away in between.
 */
const TAP_DISTANCE = 16;
/**
 * A tap within this many milliseconds of another one in the same place is the second half of a double tap (see
 * `ignoreDoubleTap`).
 */
const DOUBLE_TAP_TIME = 500;
/**
 * Milliseconds that a player needs to notice a new screen. Taps during this time were meant for the previous screen.
 */
const GUARD_TIME = 150;
/** Longer guard time in milliseconds, for screens on which players tap quickly, for example to skip rewards. */
const LONG_GUARD_TIME = 500;
const NO_TAP = { x: 0, y: 0, at: -Infinity, isStale: false };

const worldPoint: Point = { x: 0, y: 0 };
const hasTouchListeners = (node: Node): boolean => TYPES.some((type) => node.hasListener(type));
const isTouchable = (node: Node): boolean => node._gestureHandler !== null || hasTouchListeners(node);

/** Diameter of a fingertip in design units. */
const FINGERTIP_SIZE = 88;
/**
 * Whether the node is only the background of other targets: a list, a layer that lets touches through, or the panel
 * behind the buttons.
 */
const isBackdrop = (node: Node): boolean =>
  node.isTouchThrough || node.yieldsToNearbyButtons || !hasTouchListeners(node);

/**
 * Passes touches and keys to the game. A touch starts at the topmost node with handlers, and belongs to this node until
 * the finger is lifted. If that happens inside the node or near the starting point, the node receives an end event,
 * otherwise a cancel event. Events bubble to the parents until a handler stops them.
 */
class Input {
  private isMultiTouch = true;
  private fingers: TrackedFinger[] = [];
  /** Fingers that are still on the screen although their touches were cancelled. */
  private readonly resting = new Set<number>();
  private keys = new Set<string>();
  private keyHandlers: ((key: string, down: boolean) => void)[] = [];
  private readonly screenRoots: Node[] = [];
  /** The last tap, and whether the content at its position has changed since. Reset by a drag. */
  private lastTap = { ...NO_TAP };
  /** Newly shown nodes, and the time until which taps on them are ignored. */
  private readonly guarded = new Map<Node, number>();
  private justChangedUntil = -Infinity;
  /** The finger whose event handlers are currently running. */
  private dispatching: TrackedFinger | null = null;

  constructor() {
    director._onTestReset(() => {
      this.clearTapGuards();
      this.fingers = [];
      this.resting.clear();
      this.keys.clear();
      this.keyHandlers = [];
      this.multiTouch = true;
    });
  }

  /** Whether several fingers can be used at a time. Disabling this cancels all current touches. */
  get multiTouch(): boolean {
    return this.isMultiTouch;
  }
  set multiTouch(takesAll: boolean) {
    this.isMultiTouch = takesAll;
    if (!takesAll) for (const f of [...this.fingers]) this.cancel(f.id);
  }

  down(id: number, x: number, y: number): void {
    this.cancel(id);
    if (!this.multiTouch && this.fingers.length) return;
    if (!this.isAccidental(x, y)) this.begin(id, x, y, this.findTouchTargets(x, y));
  }

  private begin(id: number, x: number, y: number, targets: TouchTarget[]): void {
    const handlers = gestureHandlersOf(targets);
    const isAfterChange = env.perfNow() < this.justChangedUntil;
    const finger: TrackedFinger = {
      id,
      x,
      y,
      startX: x,
      startY: y,
      dx: 0,
      dy: 0,
      targets,
      handlers,
      capturedBy: null,
      isAfterChange,
    };
    this.fingers.push(finger);
    for (const handler of handlers) {
      if (handler.enabled && handler.onTouch(finger) && !finger.capturedBy) finger.capturedBy = handler;
    }
    if (finger.capturedBy) targets.length = 0;
    this.dispatchAll('touchstart', finger);
  }

  move(id: number, x: number, y: number): void {
    const finger = this.fingers.find((f) => f.id === id);
    if (!finger) this.touchAgain(id, x, y);
    if (!finger || (x === finger.x && y === finger.y)) return;
    finger.dx = x - finger.x;
    finger.dy = y - finger.y;
    finger.x = x;
    finger.y = y;
    if (!finger.capturedBy) {
      const handler = finger.handlers.find((each) => each.enabled && each.shouldCapture(finger));
      if (handler) {
        this.dispatchAll('touchcancel', finger, true);
        finger.targets.length = 0;
        finger.capturedBy = handler;
      } else this.yieldToLayer(finger);
    }
    if (finger.capturedBy?.enabled) finger.capturedBy.onDrag(finger);
    this.dispatchAll('touchmove', finger);
    finger.dx = finger.dy = 0;
  }

  /**
   * Starts a new touch for a finger that stayed on the screen while a pop-up opened and closed. This lets the player
   * continue to steer without lifting his thumb, for example.
   */
  private touchAgain(id: number, x: number, y: number): void {
    const [top] = this.resting.has(id) && this.isMultiTouch ? this.hitTest(x, y, 0) : [];
    if (!top?.node.takesRestingFingers) return;
    this.resting.delete(id);
    this.begin(id, x, y, [top]);
  }

  up(id: number, x?: number, y?: number): void {
    this.resting.delete(id);
    if (x !== undefined && y !== undefined) this.move(id, x, y);
    this.release(id, false);
  }

  /** Called when the device cancels a touch. */
  cancel(id: number): void {
    this.resting.delete(id);
    this.release(id, true);
  }

  cancelAll(): void {
    for (const f of [...this.fingers]) this.cancel(f.id);
    this.resting.clear();
    for (const key of [...this.keys]) this.key(key, false);
    this.clearTapGuards();
  }

  /** Ends all periods in which taps are ignored. */
  clearTapGuards(): void {
    this.lastTap = { ...NO_TAP };
    this.justChangedUntil = -Infinity;
    this.guarded.clear();
  }

  /**
   * Cancels touches on nodes that `node` now covers. With `onlyTaps`, fingers that have moved aren't affected, such as
   * a thumb on the joystick.
   */
  cancelTouchesBelow(node: Node, onlyTaps = false): void {
    for (const finger of [...this.fingers]) {
      if (onlyTaps && !isTap(finger)) continue;
      const isBelow = this.search(node, finger.startX, finger.startY, true, [], 0);
      if (!isBelow || finger.targets.some((target) => isWithin(target.node, node))) continue;
      this.cancel(finger.id);
      this.resting.add(finger.id);
    }
  }

  /** Cancels touches on a button. Call this when the button's action or price has changed. */
  cancelTouchesOn(node: Node): void {
    for (const finger of [...this.fingers]) {
      if (finger.targets.some((target) => isWithin(target.node, node))) this.cancel(finger.id);
    }
  }

  /**
   * Ignores the second tap of a double tap. Call this when the content under the finger has changed, because the second
   * tap was meant for the previous content.
   */
  ignoreDoubleTap(): void {
    this.lastTap.isStale = true;
  }

  /** Ignores taps on a new node until the player has had time to notice it. */
  guardFromTaps(node: Node): void {
    this.clearOldTapGuards();
    this.guarded.set(node, env.perfNow() + GUARD_TIME);
  }
  private clearOldTapGuards(): void {
    for (const [node, until] of this.guarded) if (!node.valid || env.perfNow() >= until) this.guarded.delete(node);
  }

  /**
   * Call this when the content under the finger has changed, because the next taps may have been meant for the previous
   * content. They are delivered, but don't buy anything. Set `isLonger` where players tap quickly.
   */
  noteScreenChange(isLonger = false): void {
    this.justChangedUntil = Math.max(this.justChangedUntil, env.perfNow() + (isLonger ? LONG_GUARD_TIME : GUARD_TIME));
  }

  /** Whether the current tap may have been meant for the previous content. Such a tap must not buy anything. */
  get hasScreenJustChanged(): boolean {
    return this.dispatching?.isAfterChange ?? false;
  }

  private isAccidental(x: number, y: number): boolean {
    const { guarded, lastTap: last } = this;
    this.clearOldTapGuards();
    if (
      guarded.size &&
      this.findTouchTargets(x, y).some(({ node }) => [...guarded.keys()].some((one) => isWithin(node, one)))
    )
      return true;
    return (
      last.isStale && env.perfNow() - last.at < DOUBLE_TAP_TIME && Math.hypot(x - last.x, y - last.y) < FINGERTIP_SIZE
    );
  }

  private release(id: number, isInterrupted: boolean): void {
    const finger = this.fingers.find((f) => f.id === id);
    if (!finger) return;
    // Removed before its handlers run, because they may close screens, which cancels all remaining touches.
    this.fingers = this.fingers.filter((f) => f !== finger);
    if (!isInterrupted)
      this.lastTap = { ...NO_TAP, ...(isTap(finger) && { x: finger.x, y: finger.y, at: env.perfNow() }) };
    for (const handler of finger.handlers) handler.onRelease(finger);
    const wasTap = isTap(finger);
    for (const target of finger.targets) {
      const { node } = target;
      if (!node.valid) continue;
      const isTapEnd = !isInterrupted && node.live && (wasTap || this.isOver(target, finger));
      this.dispatch(isTapEnd ? 'touchend' : 'touchcancel', finger, node, isInterrupted);
    }
  }

  /** Gives a drag to the first draggable layer. Layers behind it only receive taps. */
  private yieldToLayer(finger: TrackedFinger): void {
    const { targets } = finger;
    if (targets.length < 2 || isTap(finger)) return;
    const dragged = Math.max(
      0,
      targets.findIndex(({ node }) => node.hasListener('touchmove')),
    );
    for (const { node } of targets.splice(dragged + 1))
      if (node.valid) this.dispatch('touchcancel', finger, node, true);
  }

  private isOver({ node, isUi }: TouchTarget, { x, y }: Finger): boolean {
    if (isUi) return node.contains(x, y);
    Camera.toWorld(x, y, worldPoint);
    return node.contains(worldPoint.x, worldPoint.y);
  }

  private dispatchAll(type: TouchType, finger: TrackedFinger, isInterrupted = false): void {
    for (const { node } of [...finger.targets]) if (node.valid) this.dispatch(type, finger, node, isInterrupted);
  }

  private dispatch(type: TouchType, finger: TrackedFinger, node: Node, isInterrupted = false): void {
    const together = this.fingers.filter((f) => f.targets.some((o) => o.node === node));
    const event = new FingerEvent(type, finger, together.length ? together : [finger], node, isInterrupted);
    const before = this.dispatching;
    this.dispatching = finger;
    try {
      for (let n: Node | null = node; n && !event.stopped;) {
        const parent: Node | null = n.parent;
        n.emit(type, event);
        n = parent;
      }
    } finally {
      this.dispatching = before;
    }
  }

  /** The topmost node at this position that accepts touches. */
  nodeAt(x: number, y: number): Node | null {
    return this.hitTest(x, y, 0)[0]?.node ?? null;
  }

  /** Whether there is a button or another target at this position, rather than just a background. */
  isButtonAt(x: number, y: number): boolean {
    const node = this.nodeAt(x, y);
    return !!node && !isBackdrop(node) && node.hasListener('touchend') && node.width < viewport.width;
  }

  /**
   * Finds the nodes that receive a touch at this position. If there is only a background, a small button nearby is
   * assumed to be the target.
   */
  private findTouchTargets(x: number, y: number): TouchTarget[] {
    const targets = this.hitTest(x, y, 0);
    if (!targets.every(({ node }) => isBackdrop(node))) return targets;
    const near = this.hitTest(x, y, FINGERTIP_SIZE);
    return near.every(({ node }) => isBackdrop(node)) ? targets : near;
  }

  /**
   * Finds the topmost node at this position. If it lets touches through, also finds the nodes behind it, up to the
   * first one that doesn't. Buttons of the screen are treated as if they were at least `min` wide and high.
   */
  private hitTest(x: number, y: number, min: number): TouchTarget[] {
    const targets: TouchTarget[] = [];
    const scene = director.scene;
    if (!scene) return targets;
    this.screenRoots.length = 0;
    this.collectScreenRoots(scene);
    for (let i = this.screenRoots.length - 1; i >= 0; i--) {
      if (this.search(this.screenRoots[i], x, y, true, targets, min)) return targets;
    }
    Camera.toWorld(x, y, worldPoint);
    this.search(scene, worldPoint.x, worldPoint.y, false, targets, 0);
    return targets;
  }

  /** Collects the nodes of group "ui" that have no ancestor in this group, in draw order. */
  private collectScreenRoots(node: Node): void {
    if (!node.active) return;
    if (node.group === 'ui') this.screenRoots.push(node);
    else {
      node.sortChildren();
      for (const child of node.children) this.collectScreenRoots(child);
    }
  }

  private search(node: Node, x: number, y: number, isUi: boolean, targets: TouchTarget[], min: number): boolean {
    if (!node.active || (!isUi && node.group === 'ui')) return false;
    if (!node._mask || node._mask.showsPoint(x, y)) {
      node.sortChildren();
      const { children } = node;
      for (let i = children.length - 1; i >= 0; i--) {
        if (this.search(children[i], x, y, isUi, targets, min)) return true;
      }
    }
    if (!isTouchable(node) || !node.contains(x, y, isBackdrop(node) ? 0 : min)) return false;
    targets.push({ node, isUi });
    return !node.isTouchThrough;
  }

  /** Scrolls the list under the mouse. If no list can scroll, the topmost node receives a "wheel" event. */
  wheel(x: number, y: number, dx: number, dy: number): void {
    const targets = this.findTouchTargets(x, y);
    const isScrolled = gestureHandlersOf(targets).some((handler) => handler.enabled && handler.onWheel(dx, dy));
    if (!isScrolled) targets[0]?.node.emit('wheel', { dx, dy });
  }

  // --- keys --------------------------------------------------------------------------------------------------------

  /**
   * Registers a key handler. Keys are identified by their position on the keyboard: "w", "a", "s", "d". Returns a
   * function that removes the handler.
   */
  onKey(handler: (key: string, down: boolean) => void): () => void {
    this.keyHandlers = [...this.keyHandlers, handler];
    return () => {
      this.keyHandlers = this.keyHandlers.filter((h) => h !== handler);
    };
  }

  key(key: string, down: boolean): void {
    if (down === this.keys.has(key)) return;
    if (down) this.keys.add(key);
    else this.keys.delete(key);
    for (const handler of this.keyHandlers) handler(key, down);
  }
}

const isWithin = (node: Node | null, of: Node): boolean => !!node && (node === of || isWithin(node.parent, of));
const isTap = (f: Finger): boolean => Math.hypot(f.x - f.startX, f.y - f.startY) < TAP_DISTANCE;

/** Returns the gesture handlers of the targets and their ancestors, innermost first. */
function gestureHandlersOf(targets: TouchTarget[]): GestureHandler[] {
  const found: GestureHandler[] = [];
  for (const target of targets) {
    for (let n: Node | null = target.node; n; n = n.parent) {
      if (n._gestureHandler && !found.includes(n._gestureHandler)) found.push(n._gestureHandler);
    }
  }
  return found;
}

export const input = new Input();
