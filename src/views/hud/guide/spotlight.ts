import { Component, component, stopTweens, tween, viewport, type Node, type NodeSpec } from '../../../engine';
import { image, node, sprite } from '../../../ui';

/** Edges of a bright opening in design units, relative to the centre of the screen. */
export interface Opening {
  left: number;
  right: number;
  low: number;
  high: number;
}

/** Seconds for moving to another target, and for darkening or brightening the screen. */
const MOVE_TIME = 0.24;
const FADE_TIME = 0.16;
/**
 * Distance by which the frame extends beyond the opening. This way, its rounded corners cover the square corners of the
 * opening.
 */
const FRAME_OVERLAP = 11;

const SIDES = ['img_above', 'img_below', 'img_left', 'img_right'] as const;
const darkSide = (name: string): NodeSpec =>
  node(name, { color: 0x10161c, opacity: 150 }, [], [sprite('img/ui/color_default')]);

const wholeScreen = (): Opening => {
  const { width, height } = viewport;
  return { left: -width / 2, right: width / 2, low: -height / 2, high: height / 2 };
};

/** Returns the opening for a target. Its frame stays on the screen, even if the target is at the edge. */
export function openingAt(x: number, y: number, w: number, h: number): Opening {
  const maxX = viewport.width / 2 - FRAME_OVERLAP;
  const maxY = viewport.height / 2 - FRAME_OVERLAP;
  return {
    left: Math.max(x - w / 2, -maxX),
    right: Math.min(x + w / 2, maxX),
    low: Math.max(y - h / 2, -maxY),
    high: Math.min(y + h / 2, maxY),
  };
}

/** Places four nodes above, below, left and right of an opening, so that they cover the rest of the screen. */
export function surround(sides: readonly Node[], { left, right, low, high }: Opening): void {
  const screen = wholeScreen();
  const boxes = [
    [screen.left, screen.right, high, screen.high],
    [screen.left, screen.right, screen.low, low],
    [screen.left, left, low, high],
    [right, screen.right, low, high],
  ];
  sides.forEach((side, i) => {
    const [x0, x1, y0, y1] = boxes[i];
    side.setSize(Math.max(x1 - x0, 0), Math.max(y1 - y0, 0));
    side.setPosition((x0 + x1) / 2, (y0 + y1) / 2);
  });
}

/**
 * Rounds the position of an edge between two dark areas to a whole pixel. Otherwise, a thin bright line would be
 * visible between them.
 */
const atPixelEdge = (at: number, screenLength: number): number =>
  Math.round((at + screenLength / 2) * viewport.pixelRatio) / viewport.pixelRatio - screenLength / 2;

function fade(node: Node, opacity: number): void {
  stopTweens(node);
  tween(node).to(FADE_TIME, { opacity }).start();
}

/** Darkens the screen around a target, and moves smoothly from one target to the next. It doesn't block touches. */
export class Spotlight extends Component {
  private readonly n_dark = this.find('n_dark');
  private readonly sides = SIDES.map((name) => this.find(name));
  private readonly frame = this.find('img_spotlight');

  private target = wholeScreen();
  /** The opening at the start of the current movement, and the one that is visible now. */
  private origin = this.target;
  private shown = this.target;
  private readonly movement = { progress: 1 };

  /** Starts to move to a new target. If none was visible, the opening shrinks from the edges of the screen. */
  moveOn(): void {
    this.origin = this.frame.opacity ? this.shown : wholeScreen();
    this.movement.progress = 0;
    stopTweens(this.node);
    tween(this.movement, this.node).to(MOVE_TIME, { progress: 1 }).start();
    fade(this.n_dark, 255);
    fade(this.frame, 255);
  }

  /** Sets the target. It can change at any time, because targets in the camp move with the camera. */
  aim(target: Opening): void {
    this.target = target;
    this.update();
  }

  /** Removes the darkness, but not the frame. */
  brighten(): void {
    fade(this.n_dark, 0);
  }

  fadeOut(): void {
    this.brighten();
    fade(this.frame, 0);
  }

  showFrame(isShown: boolean): void {
    this.frame.active = isShown;
  }

  override update(): void {
    const { origin, target, frame } = this;
    // Slows down towards the end.
    const rest = (1 - this.movement.progress) ** 2;
    const between = (edge: keyof Opening, screenLength: number): number =>
      atPixelEdge(target[edge] + (origin[edge] - target[edge]) * rest, screenLength);
    const { width, height } = viewport;
    const left = between('left', width);
    const right = between('right', width);
    const low = between('low', height);
    const high = between('high', height);
    this.shown = { left, right, low, high };
    surround(this.sides, this.shown);
    frame.setSize(right - left + 2 * FRAME_OVERLAP, high - low + 2 * FRAME_OVERLAP);
    frame.setPosition((left + right) / 2, (low + high) / 2);
  }
}

export const spotlight = (name: string): NodeSpec =>
  node(
    name,
    {},
    [node('n_dark', { opacity: 0 }, SIDES.map(darkSide)), image('img_spotlight', 'select', { opacity: 0 })],
    [component(Spotlight)],
  );
