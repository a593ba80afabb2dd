import { Camera } from '../camera';
import { director } from '../director';
import { env } from '../env';
import type { Node, Point } from '../node';
import { viewport } from '../viewport';

/** One finger on the screen, or the mouse. Design units from the screen's centre, y up. */
export interface Finger {
  readonly id: number;
  x: number;
  y: number;
  readonly startX: number;
  readonly startY: number;
  /** Movement in the running event; 0 for a finger that rests. */
  dx: number;
  dy: number;
}

export type TouchType = 'touchstart' | 'touchmove' | 'touchend' | 'touchcancel';
const TYPES: readonly TouchType[] = ['touchstart', 'touchmove', 'touchend', 'touchcancel'];

/** What a node's touch handlers get. */
export class FingerEvent {
  /** @internal */ stopped = false;

  constructor(
    readonly type: TouchType,
    private readonly finger: Finger,
    /** Everybody on the same node, in order of arrival; at the end of a touch those that stay, if any. */
    readonly fingers: readonly Finger[],
    /** The node that took the touch. */
    readonly node: Node,
    /** Cancelled by the device, a list or a screen, not by lifting the finger. */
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

  /** Keeps the event from the parents of the node. */
  stop(): void {
    this.stopped = true;
  }
}

/** Gets all touches on its node and on nodes in it, and may take them over: a list that scrolls. */
export interface GestureHandler {
  readonly enabled: boolean;
  /** True takes the finger before anybody else gets it. */
  onTouch(finger: Finger): boolean;
  /** True takes the finger over: for everybody else the touch is cancelled. */
  shouldCapture(finger: Finger): boolean;
  onDrag(finger: Finger): void;
  onRelease(finger: Finger): void;
  /** False leaves the wheel to whoever is around it. */
  onWheel(dx: number, dy: number): boolean;
}

interface TouchTarget {
  node: Node;
  /** Of group "ui": its place is one on the screen, not in the world. */
  isUi: boolean;
}

interface TrackedFinger extends Finger {
  targets: TouchTarget[];
  handlers: GestureHandler[];
  capturedBy: GestureHandler | null;
  isAfterChange: boolean;
}

/** A finger that is nearer than this to where it came down is a tap, wherever it was meanwhile. */
const TAP_DISTANCE = 16;
/** Milliseconds within which a second tap at the same place belongs to the first one. */
const DOUBLE_TAP_TIME = 500;
/** Milliseconds that it takes to see a new screen: an earlier tap was meant for what was there before. */
const GUARD_TIME = 150;
/** The same where players tap quickly, as they tap rewards away. */
const LONG_GUARD_TIME = 500;
const NO_TAP = { x: 0, y: 0, at: -Infinity, isStale: false };

const worldPoint: Point = { x: 0, y: 0 };
const hasTouchListeners = (node: Node): boolean => TYPES.some((type) => node.hasListener(type));
const isTouchable = (node: Node): boolean => node._gestureHandler !== null || hasTouchListeners(node);

/** What a fingertip covers. */
const FINGERTIP_SIZE = 88;
/** Not a target of its own: a list, a layer that lets touches through, the panel behind the buttons. */
const isBackdrop = (node: Node): boolean =>
  node.isTouchThrough || node.yieldsToNearbyButtons || !hasTouchListeners(node);

/**
 * Hands touches and keys to the game. A touch belongs to the topmost node with handlers under its start until the
 * finger is lifted: inside the node, or where it came down, that is an end, elsewhere a cancel. Events climb to the
 * parents until a handler stops them.
 */
class Input {
  private isMultiTouch = true;
  private fingers: TrackedFinger[] = [];
  /** Fingers that are still down, though a screen has ended their touches. */
  private readonly resting = new Set<number>();
  private keys = new Set<string>();
  private keyHandlers: ((key: string, down: boolean) => void)[] = [];
  private readonly screenRoots: Node[] = [];
  /** The last tap, none after a drag, and whether something else lies at its place since. */
  private lastTap = { ...NO_TAP };
  /** What has just appeared, and until when taps on it don't count. */
  private readonly guarded = new Map<Node, number>();
  private justChangedUntil = -Infinity;
  /** The finger whose handlers run. */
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

  /** Off: only one finger counts, and the touches of those on the screen are cancelled. */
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

  /** The screen above has gone: a thumb that has stayed down can steer on. */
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

  /** The device took the finger away. */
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

  /** From now on every tap counts again. */
  clearTapGuards(): void {
    this.lastTap = { ...NO_TAP };
    this.justChangedUntil = -Infinity;
    this.guarded.clear();
  }

  /**
   * For a node that now covers others: cancels the touches of fingers that rest on those. `onlyTaps` spares fingers
   * that have moved, such as a thumb on a stick.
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

  /** For a button that now does something else, or costs more: cancels the touches of fingers that rest on it. */
  cancelTouchesOn(node: Node): void {
    for (const finger of [...this.fingers]) {
      if (finger.targets.some((target) => isWithin(target.node, node))) this.cancel(finger.id);
    }
  }

  /** Something else lies under the finger now: the second of two quick taps wasn't meant for it. */
  ignoreDoubleTap(): void {
    this.lastTap.isStale = true;
  }

  /** Ignores taps on a new node until the player can have seen it. */
  guardFromTaps(node: Node): void {
    this.clearOldTapGuards();
    this.guarded.set(node, env.perfNow() + GUARD_TIME);
  }
  private clearOldTapGuards(): void {
    for (const [node, until] of this.guarded) if (!node.valid || env.perfNow() >= until) this.guarded.delete(node);
  }

  /**
   * Something else stands under the finger than before: the next taps may still have been meant for what is gone. They
   * arrive, but buy nothing; for longer where players tap quickly.
   */
  noteScreenChange(isLonger = false): void {
    this.justChangedUntil = Math.max(this.justChangedUntil, env.perfNow() + (isLonger ? LONG_GUARD_TIME : GUARD_TIME));
  }

  /** The tap that is being handled may have been meant for what stood under the finger just before: it buys nothing. */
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
    // Gone before its handlers run: they may close screens and cancel whatever is still down.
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

  /** A drag belongs to the first layer that can be dragged; below it only taps count. */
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

  /** What lies there for a finger: the topmost node that takes touches. */
  nodeAt(x: number, y: number): Node | null {
    return this.hitTest(x, y, 0)[0]?.node ?? null;
  }

  /** Whether a click here presses something, and doesn't merely fall on the ground behind everything. */
  isButtonAt(x: number, y: number): boolean {
    const node = this.nodeAt(x, y);
    return !!node && !isBackdrop(node) && node.hasListener('touchend') && node.width < viewport.width;
  }

  /** Who takes a touch here. Where only a backdrop lies, a small button close by was meant. */
  private findTouchTargets(x: number, y: number): TouchTarget[] {
    const targets = this.hitTest(x, y, 0);
    if (!targets.every(({ node }) => isBackdrop(node))) return targets;
    const near = this.hitTest(x, y, FINGERTIP_SIZE);
    return near.every(({ node }) => isBackdrop(node)) ? targets : near;
  }

  /** The topmost node, and those above it that let it through. Smaller buttons of the screen count as `min` large. */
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

  /** Roots of what the screen shows without the camera, in draw order. */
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

  /** Scrolls the list under the mouse; where none can scroll, the topmost node gets a "wheel" event. */
  wheel(x: number, y: number, dx: number, dy: number): void {
    const targets = this.findTouchTargets(x, y);
    const isScrolled = gestureHandlersOf(targets).some((handler) => handler.enabled && handler.onWheel(dx, dy));
    if (!isScrolled) targets[0]?.node.emit('wheel', { dx, dy });
  }

  // --- keys --------------------------------------------------------------------------------------------------------

  /** Hears keys by their place on the keyboard: "w", "a", "s", "d". Returns a function that stops it. */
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

/** Innermost first. */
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
