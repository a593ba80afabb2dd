import { distance, type Node, type Point } from '../../../engine';

/** Seconds for which a hit holds a figure, and until it stands as before; and how fast it swings meanwhile. */
const HOLD_SECONDS = 0.03;
const RETURN_SECONDS = 0.2;
const SWINGS = 5;
/** Seconds for which a dying figure flies, and how high. */
const FLING_TIME = 0.4;
const FLING_HEIGHT = 18;

const away: Point = { x: 0, y: 0 };
/**
 * Direction from the attacker to the victim, with length 1; 0 when the attacker's place is unknown. The result is
 * reused.
 */
export function awayFrom(from: Readonly<Point> | null | undefined, to: Readonly<Point>): Readonly<Point> {
  const length = (from && distance(from, to)) || 1;
  away.x = from ? (to.x - from.x) / length : 0;
  away.y = from ? (to.y - from.y) / length : 0;
  return away;
}

/**
 * How a figure reacts: a hit throws it back and squashes it, a shot's recoil kicks it, death flings it away. Only the
 * picture moves; the unit stays where it is.
 */
export class HitReaction {
  private x = 0;
  private y = 0;
  private squash = 0;
  private time = 0;
  private duration = 0;
  private isFlung = false;

  /** `normalScale` is the figure's scale when nothing happens to it. */
  constructor(
    private readonly node: Node,
    public normalScale = node.scaleY,
  ) {}

  /**
   * Moves it by so many pixels and squashes it by a share of its height. A weaker hit doesn't soften a stronger one.
   */
  hit(x: number, y: number, squash: number): void {
    const left = this.time / (this.duration || 1);
    if (this.isFlung || squash < this.squash * left * left) return;
    this.begin(x, y, squash, RETURN_SECONDS);
  }

  /** For a deadly hit: the figure flies away and doesn't come back. */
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

  /** For every step of play. */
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

  /** Stands as before. */
  reset(): void {
    const { node, normalScale } = this;
    this.time = 0;
    this.isFlung = false;
    node.setPosition(0, 0);
    node.scaleY = normalScale;
    node.scaleX = Math.sign(node.scaleX) * normalScale;
  }
}
