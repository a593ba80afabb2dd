import { distance, type Node, type Point } from '../../../engine';

/** Seconds for which a hit holds a figure, until it stands again as it did, and how often it swings on its way there. */
const HOLD_SECONDS = 0.03;
const RETURN_SECONDS = 0.2;
const SWINGS = 5;
/** Seconds of a fall, and how high it leads. */
const FALL = 0.4;
const FALL_HEIGHT = 18;

const away: Point = { x: 0, y: 0 };
/** From whoever struck to whom he hit, with length 1; nowhere when nobody knows where he is. Good until the next call. */
export function awayFrom(from: Readonly<Point> | null | undefined, to: Readonly<Point>): Readonly<Point> {
  const length = (from && distance(from, to)) || 1;
  away.x = from ? (to.x - from.x) / length : 0;
  away.y = from ? (to.y - from.y) / length : 0;
  return away;
}

/**
 * How a figure answers: a hit throws it back and squashes it, a shot kicks it, death flings it away. Only what is seen
 * moves; the unit stays where it is.
 */
export class HitReaction {
  private x = 0;
  private y = 0;
  private squash = 0;
  private time = 0;
  private length = 0;
  private isFlung = false;

  /** `size` is the figure's scale when nothing happens to it. */
  constructor(
    private readonly node: Node,
    public size = node.scaleY,
  ) {}

  /** By so many pixels, and pressed down by that share of its height. A weaker one doesn't soften a stronger one. */
  hit(x: number, y: number, press: number): void {
    const left = this.time / (this.length || 1);
    if (this.isFlung || press < this.squash * left * left) return;
    this.begin(x, y, press, RETURN_SECONDS);
  }

  /** It won't stand up again. */
  fling(x: number, y: number): void {
    this.begin(x, y, 0, FALL);
    this.isFlung = true;
  }

  private begin(x: number, y: number, press: number, seconds: number): void {
    this.x = x;
    this.y = y;
    this.squash = press;
    this.time = this.length = seconds;
  }

  /** For every step of play. */
  pass(dt: number): void {
    if (this.time <= 0) return;
    this.time = Math.max(this.time - dt, 0);
    const { node, size } = this;
    const left = this.time / this.length;
    if (this.isFlung) {
      const progress = 1 - left * left;
      node.setPosition(this.x * progress, this.y * progress + FALL_HEIGHT * 4 * left * (1 - left));
      return;
    }
    const free = Math.min(this.time / (RETURN_SECONDS - HOLD_SECONDS), 1);
    const amount = free * free;
    const press = this.squash * amount * Math.cos((1 - free) * SWINGS);
    node.setPosition(this.x * amount, this.y * amount);
    node.scaleY = size * (1 - press);
    node.scaleX = Math.sign(node.scaleX) * size * (1 + press);
  }

  /** As if nothing had happened. */
  reset(): void {
    const { node, size } = this;
    this.time = 0;
    this.isFlung = false;
    node.setPosition(0, 0);
    node.scaleY = size;
    node.scaleX = Math.sign(node.scaleX) * size;
  }
}
