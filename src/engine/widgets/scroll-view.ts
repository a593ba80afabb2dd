import { Component } from '../component';
import { director } from '../director';
import type { Finger, GestureHandler } from '../input/input';
import type { Node } from '../node';
import { Mask } from '../visuals/mask';

/** A finger moves this far before the list takes it over. */
const DRAG_DISTANCE = 10;
/** Share of its speed that a released list has after a second. */
const SPEED_KEPT = 0.08;
/** How hard a list is held at its end, per second: it swings beyond and back without a halt. */
const SPRING_RATE = 14;
/** Seconds of the finger's way that count for its speed. */
const SPEED_WINDOW = 0.05;
/** Slower than this a list stands, units per second. */
const MIN_SPEED = 12;
/** Faster than this a touch only stops the list and presses nothing. */
const FLYING_SPEED = 240;
/** Seconds in which a card or a page comes to rest. */
export const SNAP_TIME = 0.3;
/** A swipe faster than this, in units per second, turns a page however short it was. */
const SWIPE_SPEED = 250;
/** A slower one turns it beyond this share of the page. */
const SNAP_SHARE = 0.3;

/**
 * A list behind a window: `node` > view (cuts what it shows) > content. The content starts at the window's upper edge or
 * left side; its y grows, or its x falls, towards the end. Emits "scrolling" on its node while the content moves.
 */
export class ScrollView extends Component implements GestureHandler {
  horizontal = false;
  /** Distance of the points at which a swipe ends: it moves the list from one card to the next. 0: it ends anywhere. */
  step = 0;
  readonly view: Node;
  readonly content: Node;

  protected isHeld = false;
  protected speed = 0;
  /** Offset at the moment of the touch. */
  private grabOffset = 0;
  /** Movement by the finger since the last frame. */
  private draggedBy = 0;
  private animation: { from: number; to: number; time: number; duration: number } | null = null;
  private lastMaxOffset = 0;
  private isSettled = true;

  constructor(node: Node) {
    super(node);
    const view = this.node.children[0];
    const content = view?.children[0];
    if (!content) throw new Error(`${this.node.name}: a scroll view needs a view with a content`);
    this.view = view;
    this.content = content;
    if (!view._mask) view.addComponent(Mask);
    this.node._gestureHandler = this;
  }

  override onDestroy(): void {
    this.node._gestureHandler = null;
  }

  /** How much of the content does not fit. */
  get maxOffset(): number {
    const { view, content } = this;
    return Math.max(0, this.horizontal ? content.width - view.width : content.height - view.height);
  }

  /** How far the list is from its start. */
  get offset(): number {
    return this.horizontal ? this.origin - this.content.x : this.content.y - this.origin;
  }
  set offset(v: number) {
    if (this.horizontal) this.content.x = this.origin - v;
    else this.content.y = this.origin + v;
  }

  private get origin(): number {
    const { view, content } = this;
    return this.horizontal
      ? content.anchorX * content.width - view.anchorX * view.width
      : (1 - view.anchorY) * view.height - (1 - content.anchorY) * content.height;
  }

  scrollToTop(seconds = 0): void {
    this.scrollTo(0, seconds);
  }

  /** So far from the start, within so many seconds. */
  scrollTo(offset: number, seconds = 0): void {
    this.speed = this.draggedBy = 0;
    this.animation = null;
    if (seconds > 0) this.animation = { from: this.offset, to: offset, time: 0, duration: seconds };
    else this.setOffset(offset);
  }

  private setOffset(offset: number): void {
    if (Math.abs(offset - this.offset) < 1e-3) return;
    this.offset = offset;
    this.node.emit('scrolling', this);
  }

  // --- fingers -----------------------------------------------------------------------------------------------------

  onTouch(): boolean {
    const flying = Math.abs(this.speed) > FLYING_SPEED;
    this.speed = 0;
    this.animation = null;
    this.draggedBy = 0;
    this.grabOffset = this.offset;
    this.isHeld = true;
    return flying;
  }

  shouldCapture(finger: Finger): boolean {
    const dx = Math.abs(finger.x - finger.startX);
    const dy = Math.abs(finger.y - finger.startY);
    return this.maxOffset > 0 && (this.horizontal ? dx > DRAG_DISTANCE && dx > dy : dy > DRAG_DISTANCE && dy >= dx);
  }

  onDrag(finger: Finger): void {
    let by = this.horizontal ? -finger.dx : finger.dy;
    const { offset, maxOffset } = this;
    // Beyond the end the list follows unwillingly.
    if ((offset < 0 && by < 0) || (offset > maxOffset && by > 0)) by *= 0.4;
    this.draggedBy += by;
    this.setOffset(offset + by);
  }

  onRelease(): void {
    const { step, isHeld } = this;
    this.isHeld = false;
    this.isSettled = false;
    if (isHeld && step)
      this.scrollTo(Math.min(Math.max(this.snapTarget(this.grabOffset, step), 0), this.maxOffset), SNAP_TIME);
  }

  /** Offset of the card or page at which a swipe ends that began near `from`. */
  protected snapTarget(from: number, step: number): number {
    const before = Math.round(from / step);
    const moved = this.offset / step - before;
    const turn =
      Math.abs(this.speed) > SWIPE_SPEED ? Math.sign(this.speed) : Math.abs(moved) > SNAP_SHARE ? Math.sign(moved) : 0;
    return (before + turn) * step;
  }

  onWheel(dx: number, dy: number): boolean {
    const by = this.horizontal ? dx || dy : dy;
    this.speed = 0;
    this.animation = null;
    this.setOffset(Math.min(Math.max(this.offset + by, 0), this.maxOffset));
    return true;
  }

  override update(): void {
    const dt = director.realDt;
    if (dt <= 0) return;
    // On a slow phone a whole flick may lie between two frames.
    if (this.isHeld || this.draggedBy) {
      this.speed += (this.draggedBy / dt - this.speed) * (1 - Math.exp(-dt / SPEED_WINDOW));
      this.draggedBy = 0;
    }
    if (this.isHeld) return;
    const { maxOffset } = this;
    if (maxOffset !== this.lastMaxOffset) {
      this.lastMaxOffset = maxOffset;
      this.isSettled = false;
    }
    if (this.animation) {
      const { animation } = this;
      animation.time += dt;
      const t = Math.min(1, animation.time / animation.duration);
      this.setOffset(animation.from + (animation.to - animation.from) * t * (2 - t));
      if (t === 1) this.animation = null;
    } else if (this.offset < 0 || this.offset > maxOffset) {
      if (!this.isSettled) this.springBack(dt, this.offset < 0 ? 0 : maxOffset);
    } else if (this.speed !== 0) {
      this.speed *= Math.pow(SPEED_KEPT, dt);
      if (Math.abs(this.speed) < MIN_SPEED) this.speed = 0;
      this.setOffset(this.offset + this.speed * dt);
    } else this.isSettled = true;
  }

  /** Back to where there is something to see. */
  private springBack(dt: number, end: number): void {
    const beyond = this.offset - end;
    const pull = (this.speed + SPRING_RATE * beyond) * dt;
    const decay = Math.exp(-SPRING_RATE * dt);
    const next = (beyond + pull) * decay;
    this.speed = (this.speed - SPRING_RATE * pull) * decay;
    this.isSettled = Math.abs(next) < 0.5 && Math.abs(this.speed) < MIN_SPEED;
    if (this.isSettled) this.speed = 0;
    this.setOffset(end + (this.isSettled ? 0 : next));
  }
}
