import { component, Skeleton, stopTweens, tween, type DrawTransform, type Node, type NodeSpec } from '../../../engine';
import { image, node, QUALITY_COLOR, type LayoutProps } from '../../../ui';
import type { BaseView } from '../../host/baseView';
import { UpgradeShine } from '../../rewards/upgradeShine';

/*
 * Duration of each phase in seconds. The pieces start slowly and then fly to the result, which flashes white and
 * settles.
 */
const START_TIME = 0.1;
const FLIGHT_TIME = 0.08;
const FLASH_TIME = 0.06;
const SETTLE_TIME = 0.14;

/** Fraction of the distance that the pieces cover in the slow phase. */
const START_DISTANCE = 0.3;
const RESULT_SIZE = 132;

/**
 * Creates the nodes that `MergeAnimation` needs. `n_skip` covers the whole pop-up, so that a tap anywhere skips the
 * animation.
 */
export const mergeAnimationParts = (result: NodeSpec, { x, y }: LayoutProps): NodeSpec[] => [
  image('img_ring', 'card', { x, y, w: RESULT_SIZE + 12, h: RESULT_SIZE + 12, opacity: 0 }),
  node('sp_shine', { x, y, scale: 1.3, active: false }, [], [component(Skeleton)]),
  result,
  image('img_white', 'card', { x, y, w: RESULT_SIZE, h: RESULT_SIZE, opacity: 0 }),
  node('n_skip', { left: 0, right: 0, top: 0, bottom: 0, zIndex: 1, active: false }),
];

/** Makes three pieces fly together and merge into one. A tap skips the animation. */
export class MergeAnimation {
  private readonly ring: Node;
  private readonly white: Node;
  private readonly cover: Node;
  private readonly shine: UpgradeShine;
  private done: (() => void) | null = null;

  constructor(
    view: BaseView,
    private readonly slots: readonly Node[],
    private readonly result: Node,
  ) {
    [this.ring, this.white, this.cover] = ['img_ring', 'img_white', 'n_skip'].map((name) => view.find(name));
    this.shine = new UpgradeShine(view, view.find('sp_shine', Skeleton));
    this.cover.on('touchstart', () => this.end());
  }

  play(quality: number, done: () => void): void {
    const { ring, white, result, cover } = this;
    this.done = done;
    cover.active = true;
    for (const slot of this.slots) this.fly(slot);
    tween(white)
      .delay(START_TIME + FLIGHT_TIME)
      .call(() => {
        white.opacity = 255;
        this.shine.play();
      })
      .delay(FLASH_TIME)
      .to(SETTLE_TIME / 2, { opacity: 0 })
      .start();
    const madeAt = START_TIME + FLIGHT_TIME + FLASH_TIME;
    ring.color = QUALITY_COLOR[quality];
    tween(ring)
      .delay(madeAt)
      .call(() => (ring.opacity = 255))
      .to(SETTLE_TIME, { opacity: 0, scale: 1.6 })
      .start();
    tween(result)
      .delay(madeAt)
      .call(() => (result.scale = 1.5))
      .to(SETTLE_TIME, { scale: 1 })
      .call(() => this.end())
      .start();
  }

  /** Makes the piece in a slot fly to the result and disappear. Only the drawing moves, not the node itself. */
  private fly(slot: Node): void {
    const transform: DrawTransform = { alpha: 1, camera: { x: 0, y: 0, zoom: 1 } };
    const distance = { x: slot.x - this.result.x, y: slot.y - this.result.y };
    slot.drawTransform = transform;
    tween(transform.camera, slot)
      .to(START_TIME, { x: distance.x * START_DISTANCE, y: distance.y * START_DISTANCE })
      .to(FLIGHT_TIME, distance)
      .call(() => (transform.alpha = 0))
      .start();
  }

  /** Ends the animation immediately if it is still running. */
  end(): void {
    const { done, ring, white, result, cover, slots } = this;
    if (!done) return;
    this.done = null;
    for (const node of [ring, white, result, ...slots]) stopTweens(node);
    for (const slot of slots) slot.drawTransform = null;
    ring.opacity = white.opacity = 0;
    ring.scale = result.scale = 1;
    cover.active = false;
    done();
  }
}
