import { distance, type Node, type Point } from '../../../engine';

/**
 * A figure that has been hit stays displaced for `HOLD_SECONDS` and is back to normal after `RETURN_SECONDS`. `SWINGS`
 * determines how fast it oscillates on the way back.
 */
const HOLD_SECONDS = 0.03;
const RETURN_SECONDS = 0.2;
const SWINGS = 5;
/** A killed figure flies for `FLING_TIME` seconds and up to `FLING_HEIGHT` pixels high. */
const FLING_TIME = 0.4;
const FLING_HEIGHT = 18;

const away: Point = { x: 0, y: 0 };
/**
 * Returns the unit vector from the attacker to the victim, or a zero vector if the attacker's position is unknown.
 * Every call returns the same object.
 */
export function awayFrom(from: Readonly<Point> | null | undefined, to: Readonly<Point>): Readonly<Point> {
  const length = (from && distance(from, to)) || 1;
  away.x = from ? (to.x - from.x) / length : 0;
  away.y = from ? (to.y - from.y) / length : 0;
  return away;
}

/**
 * Moves a figure after hits and shots. A hit pushes it back and squashes it, recoil kicks it, and a deadly hit flings
 * it away. The position of the unit doesn't change.
 */
export class HitReaction {
  private x = 0;
  private y = 0;
  private squash = 0;
  private time = 0;
  private duration = 0;
  private isFlung = false;

  /** `normalScale` is the figure's scale without a reaction. */
  constructor(
    private readonly node: Node,
    public normalScale = node.scaleY,
  ) {}

  /**
   * Moves the figure by this offset in pixels and squashes it by this fraction of its height. A weaker hit doesn't
   * replace a stronger one.
   */
  hit(x: number, y: number, squash: number): void {
    const left = this.time / (this.duration || 1);
    if (this.isFlung || squash < this.squash * left * left) return;
    this.begin(x, y, squash, RETURN_SECONDS);
  }

  /** Flings the figure away after a deadly hit. It stays where it lands. */
  fling(x: number, y: number): void {
    this.begin(x, y, 0, FLING_TIME);
    this.isFlung = true;
  }

  private begin(x: number, y: number, squash: number, seconds: number): void {
    this.x = x;
    this.y = y;
    this.squash = squash;
    this.time = this.duration = seconds;
  }

  update(dt: number): void {
    if (this.time <= 0) return;
    this.time = Math.max(this.time - dt, 0);
    const { node, normalScale } = this;
    const left = this.time / this.duration;
    if (this.isFlung) {
      const progress = 1 - left * left;
      node.setPosition(this.x * progress, this.y * progress + FLING_HEIGHT * 4 * left * (1 - left));
      return;
    }
    const swingLeft = Math.min(this.time / (RETURN_SECONDS - HOLD_SECONDS), 1);
    const amount = swingLeft * swingLeft;
    const squash = this.squash * amount * Math.cos((1 - swingLeft) * SWINGS);
    node.setPosition(this.x * amount, this.y * amount);
    node.scaleY = normalScale * (1 - squash);
    node.scaleX = Math.sign(node.scaleX) * normalScale * (1 + squash);
  }

  /** Returns the figure to its normal position and scale. */
  reset(): void {
    const { node, normalScale } = this;
    this.time = 0;
    this.isFlung = false;
    node.setPosition(0, 0);
    node.scaleY = normalScale;
    node.scaleX = Math.sign(node.scaleX) * normalScale;
  }
}
