import { Component, tween, type Snapshot, type DrawTransform, type Node } from '../engine';

/** Seconds in which it gets dark behind a panel, and in which whatever goes is gone. */
export const DIM_TIME = 0.12;
export const CLOSING_TIME = 0.09;
/* Seconds in which a panel, or a screen's background, fades in, and in which a panel grows and settles. */
const FADE_TIME = 0.07;
const GROW_TIME = 0.11;
const SETTLE_TIME = 0.06;
/** Seconds in which a screen's content slides in. */
const SLIDE_TIME = 0.12;

/** Sizes of a panel that comes, at its largest, and that goes. */
const START_SCALE = 0.88;
const PEAK_SCALE = 1.03;
const END_SCALE = 0.94;
/** Content slides up by so much, from an opacity above 0, since otherwise it would flicker. */
const SLIDE_FROM = 24;
const START_ALPHA = 0.3;

const drawTransform = (alpha = 1, y = 0): DrawTransform => ({ alpha, camera: { x: 0, y, zoom: 1 } });
/** 0 at the beginning of an animation, 1 at its end. */
const progressAt = (age: number, length: number): number => Math.min(1, age / length);

/**
 * Animates a new screen; `popup` and `screen` add it. Only the drawing moves: buttons can be tapped in their final places
 * from the first frame on.
 */
export class OpeningAnimation extends Component {
  /** A panel grows out of its middle; the content of a full screen slides up. */
  isPanel = false;
  /** Names of children that don't move: the dark behind a panel, the ground and the header of a screen. */
  fixed: readonly string[] = [];
  /** Background and header look the same on the other tabs' screens, so they don't fade in. */
  isTab = false;

  private readonly backdrop = drawTransform();
  private readonly content = drawTransform();
  private age = 0;

  /** It hides whatever it comes over. */
  get isOpaque(): boolean {
    return !this.isPanel;
  }

  begin(): void {
    const backdrop = this.isTab ? null : this.backdrop;
    for (const child of this.node.children)
      child.drawTransform = this.fixed.includes(child.name) ? backdrop : this.content;
  }

  /** Returns whether it is still moving. */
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

/** How a screen goes: it is destroyed already, and its snapshot fades out. */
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

  /** Returns whether the snapshot is still visible. */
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

/** Slides in nodes that are new on an open screen, such as the page of another tab. */
export function slideIn(nodes: readonly Node[], owner: Node): void {
  const transform = drawTransform(START_ALPHA, SLIDE_FROM);
  for (const node of nodes) node.drawTransform = transform;
  tween(transform.camera, owner).to(SLIDE_TIME, { y: 0 }).start();
  tween(transform, owner)
    .to(SLIDE_TIME, { alpha: 1 })
    .call(() => {
      for (const node of nodes) if (node.drawTransform === transform) node.drawTransform = null;
    })
    .start();
}

/** Lets a node that has moved up or down on an open screen slide there from its old y. */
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
