import { Component } from '../component';
import { director } from '../director';
import type { Finger, GestureHandler } from '../input/input';
import type { Node } from '../node';
import { Mask } from '../visuals/mask';

/** Distance in design units that a finger must move before the list captures it. */
const DRAG_DISTANCE = 10;
/** Fraction of its speed that a released list keeps after one second. */
const SPEED_KEPT = 0.08;
/**
 * Rate of the spring that pulls a list back to its end, per second. The spring is critically damped, so the list
 * doesn't oscillate.
 */
const SPRING_RATE = 14;
/** Time in seconds over which the speed of a finger is averaged. */
const SPEED_WINDOW = 0.05;
/** Speed below which a list counts as stopped, in design units per second. */
const MIN_SPEED = 12;
/** Speed above which a touch only stops the list and doesn't press anything, in design units per second. */
const FLYING_SPEED = 240;
/** Duration in seconds of the movement to the nearest card or page. */
export const SNAP_TIME = 0.3;
/** Speed above which even a short swipe turns the page, in design units per second. */
const SWIPE_SPEED = 250;
/** A slower swipe turns the page if it is longer than this fraction of the page. */
const SNAP_SHARE = 0.3;

/**
 * A scrolling list. Its node contains a view, which clips the content.
 * The content starts at the upper or left edge of the view. Scrolling towards the end increases its y, or decreases its
 * x if the list is horizontal. "scrolling" is emitted on the node while the content moves.
 */
export class ScrollView extends Component implements GestureHandler {
  horizontal = false;
  /**
   * Distance between two snap positions, or 0 to disable snapping. With snapping, a swipe moves the list from card to
   * card.
   */
  step = 0;
  readonly view: Node;
  readonly content: Node;

  protected isHeld = false;
  protected speed = 0;
  /** Scroll offset at the start of the touch. */
  private grabOffset = 0;
  /** Distance that the finger has moved since the last frame. */
  private draggedBy = 0;
  private animation: { from: number; to: number; time: number; duration: number } | null = null;
  private lastMaxOffset = 0;
  private isSettled = true;

  constructor(node: Node) {
    super(node);
    const view = this.node.children[0];
    const content = view?.children[0];
    if (!content) throw new Error(`${this.node.name}: a scroll view needs a view that contains the content`);
    this.view = view;
    this.content = content;
    if (!view._mask) view.addComponent(Mask);
    this.node._gestureHandler = this;
  }

  override onDestroy(): void {
    this.node._gestureHandler = null;
  }

  /** Maximum scroll offset: the length of the content minus that of the view. */
  get maxOffset(): number {
    const { view, content } = this;
    return Math.max(0, this.horizontal ? content.width - view.width : content.height - view.height);
  }

  /** Distance that the list is scrolled from its start. */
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

  /** Scrolls to an offset from the start over `seconds`. */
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
    // Beyond its end, the list moves more slowly than the finger.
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

  /** Returns the offset at which the list stops after a swipe. `from` is the offset at the start of the swipe. */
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
    // On a slow phone, a swipe may start and end between two frames.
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

  /** Moves the list back to its end after it has been dragged too far. */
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
