import { Component, tween, type Snapshot, type DrawTransform, type Node } from '../engine';

/** Seconds in which it gets dark behind a panel, and in which whatever goes is gone. */
export const DARKENS = 0.12;
export const GOES = 0.09;
/* Of the panel, and of the ground of a screen. */
const OPAQUE = 0.07;
const SWELLS = 0.11;
const SETTLES = 0.06;
/** Of a screen's content. */
const RISES = 0.12;

/** Sizes of a panel that comes, at its largest, and that goes. */
const SMALL = 0.88;
const LARGE = 1.03;
const LEAVING = 0.94;
/** Content rises from here, and is not quite gone for a moment: that would flicker. */
const BELOW = 24;
const FAINT = 0.3;

const guise = (alpha = 1, y = 0): DrawTransform => ({ alpha, view: { x: 0, y, zoom: 1 } });
/** How much of the way is behind it after `age` seconds. */
const share = (age: number, length: number): number => Math.min(1, age / length);

/**
 * How a screen comes: `popup` and `screen` put it on what they make. Only what is drawn moves: for fingers everything
 * stands in its place from the first picture on.
 */
export class Entrance extends Component {
  /** It grows out of the middle; the content of others rises. */
  isPanel = false;
  /** Names of children that don't move: the dark behind a panel, the ground and the header of a screen. */
  still: readonly string[] = [];
  /** These look the same on the screen before, and are there at once. */
  isTab = false;

  private readonly ground = guise();
  private readonly body = guise();
  private age = 0;

  /** It hides whatever it comes over. */
  get hasGround(): boolean {
    return !this.isPanel;
  }

  begin(): void {
    const ground = this.isTab ? null : this.ground;
    for (const child of this.node.children) child.drawTransform = this.still.includes(child.name) ? ground : this.body;
  }

  /** Moves on. Answers whether it is still on its way. */
  step(dt: number): boolean {
    const { ground, body, isPanel } = this;
    const age = (this.age += dt);
    ground.alpha = share(age, isPanel ? DARKENS : OPAQUE);
    body.alpha = isPanel ? share(age, OPAQUE) : FAINT + (1 - FAINT) * share(age, RISES);
    if (!isPanel) body.view.y = BELOW * (1 - share(age, RISES));
    else if (age < SWELLS) body.view.zoom = SMALL + (LARGE - SMALL) * share(age, SWELLS);
    else body.view.zoom = LARGE + (1 - LARGE) * share(age - SWELLS, SETTLES);
    if (this.valid && age < (isPanel ? SWELLS + SETTLES : RISES)) return true;
    for (const child of this.node.children) child.drawTransform = null;
    return false;
  }
}

/** How it goes: it has ended already, and only what it looked like is seen for a moment longer. */
export class Exit {
  private age = 0;

  constructor(
    private readonly parent: Node,
    private readonly image: Snapshot,
    private readonly entrance: Entrance | null,
  ) {}

  get hasGround(): boolean {
    return this.entrance?.hasGround ?? false;
  }

  /** Moves on. Answers whether something is still to be seen. */
  step(dt: number): boolean {
    const { image } = this;
    const gone = share((this.age += dt), GOES);
    image.alpha = 1 - gone;
    if (this.entrance?.isPanel) image.zoom = 1 + (LEAVING - 1) * gone;
    if (gone < 1) return true;
    this.parent.removeSnapshot(image);
    return false;
  }
}

/** A page has turned: these are new. Drawn like the content of a screen that comes. */
export function riseIn(nodes: readonly Node[], owner: Node): void {
  const look = guise(FAINT, BELOW);
  for (const node of nodes) node.drawTransform = look;
  tween(look.view, owner).to(RISES, { y: 0 }).start();
  tween(look, owner)
    .to(RISES, { alpha: 1 })
    .call(() => {
      for (const node of nodes) if (node.drawTransform === look) node.drawTransform = null;
    })
    .start();
}
