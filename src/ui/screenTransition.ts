import { Component, tween, type Snapshot, type DrawTransform, type Node, type Point } from '../engine';

/** How long it takes to darken the background of a panel, and to fade out a closed screen, in seconds. */
export const DIM_TIME = 0.12;
export const CLOSING_TIME = 0.09;
/* How long a screen takes to fade in, and how long a panel grows and then settles, in seconds. */
const FADE_TIME = 0.07;
const GROW_TIME = 0.11;
const SETTLE_TIME = 0.06;
/** Duration in seconds for sliding in the content of a screen. */
const SLIDE_TIME = 0.12;

/** Scales of a panel: when it starts to open, at its largest, and when it has closed. */
const START_SCALE = 0.88;
const PEAK_SCALE = 1.03;
const END_SCALE = 0.94;
/**
 * Distance by which content slides up, and its opacity at the start. Starting with an opacity of 0 would cause flicker.
 */
const SLIDE_FROM = 24;
const START_ALPHA = 0.3;

const drawTransform = (alpha = 1, y = 0, x = 0): DrawTransform => ({ alpha, camera: { x, y, zoom: 1 } });
/** Progress of an animation, from 0 to 1. */
const progressAt = (age: number, length: number): number => Math.min(1, age / length);

/**
 * Animates a screen that has just opened. `popup` and `screen` add this component. Only the picture moves, so buttons
 * can be tapped in their final positions immediately.
 */
export class OpeningAnimation extends Component {
  /** Whether the screen is a panel. Panels grow from their centre, and the content of full screens slides up. */
  isPanel = false;
  /** Names of children that don't move: the dark layer behind a panel, or the background and header of a screen. */
  fixed: readonly string[] = [];
  /**
   * Whether the screen belongs to a main tab. The background and header of these screens look the same, so they don't
   * fade in.
   */
  isTab = false;

  private readonly backdrop = drawTransform();
  private readonly content = drawTransform();
  private age = 0;

  /** Whether the screen hides everything behind it. */
  get isOpaque(): boolean {
    return !this.isPanel;
  }

  begin(): void {
    const backdrop = this.isTab ? null : this.backdrop;
    for (const child of this.node.children)
      child.drawTransform = this.fixed.includes(child.name) ? backdrop : this.content;
  }

  /** Advances the animation. Returns false when it has ended. */
  step(dt: number): boolean {
    const { backdrop, content, isPanel } = this;
    const age = (this.age += dt);
    backdrop.alpha = progressAt(age, isPanel ? DIM_TIME : FADE_TIME);
    content.alpha = isPanel
      ? progressAt(age, FADE_TIME)
      : START_ALPHA + (1 - START_ALPHA) * progressAt(age, SLIDE_TIME);
    if (!isPanel) content.camera.y = SLIDE_FROM * (1 - progressAt(age, SLIDE_TIME));
    else if (age < GROW_TIME)
      content.camera.zoom = START_SCALE + (PEAK_SCALE - START_SCALE) * progressAt(age, GROW_TIME);
    else content.camera.zoom = PEAK_SCALE + (1 - PEAK_SCALE) * progressAt(age - GROW_TIME, SETTLE_TIME);
    if (this.valid && age < (isPanel ? GROW_TIME + SETTLE_TIME : SLIDE_TIME)) return true;
    for (const child of this.node.children) child.drawTransform = null;
    return false;
  }
}

/** Fades out a closed screen. The screen itself has already been destroyed, so a snapshot is shown. */
export class ClosingAnimation {
  private age = 0;

  constructor(
    private readonly parent: Node,
    private readonly snapshot: Snapshot,
    private readonly opening: OpeningAnimation | null,
  ) {}

  get isOpaque(): boolean {
    return this.opening?.isOpaque ?? false;
  }

  /** Advances the animation. Returns false when it has ended. */
  step(dt: number): boolean {
    const { snapshot } = this;
    const progress = progressAt((this.age += dt), CLOSING_TIME);
    snapshot.alpha = 1 - progress;
    if (this.opening?.isPanel) snapshot.zoom = 1 + (END_SCALE - 1) * progress;
    if (progress < 1) return true;
    this.parent.removeSnapshot(snapshot);
    return false;
  }
}

/**
 * Slides in new nodes on an open screen, for example the page of another tab. `from` is where they start, relative to
 * their places.
 */
export function slideIn(nodes: readonly Node[], owner: Node, from: Point = { x: 0, y: -SLIDE_FROM }): void {
  const transform = drawTransform(START_ALPHA, -from.y, -from.x);
  for (const node of nodes) node.drawTransform = transform;
  tween(transform.camera, owner).to(SLIDE_TIME, { x: 0, y: 0 }).start();
  tween(transform, owner)
    .to(SLIDE_TIME, { alpha: 1 })
    .call(() => {
      for (const node of nodes) if (node.drawTransform === transform) node.drawTransform = null;
    })
    .start();
}

/** Animates a node that has just moved vertically. `y` is its previous position. */
export function slideFrom(node: Node, y: number): void {
  const transform = drawTransform(1, node.y - y);
  node.drawTransform = transform;
  tween(transform.camera, node)
    .to(SLIDE_TIME, { y: 0 })
    .call(() => {
      if (node.drawTransform === transform) node.drawTransform = null;
    })
    .start();
}
