import { input, viewport, type Node, type Point } from '../../../src/engine';
import type { TestGame } from '../../../headless/harness';
import { nodesWithBadge } from './visibleUi';

/**
 * Duration of a frame in seconds. Fights run at the frame rate of a slow phone. In the camp, a lower rate is enough.
 */
export const FRAME_TIME = 1 / 30;
export const CALM_FRAME_TIME = 1 / 10;
/** The player's reaction time and the duration of a tap, in seconds. */
const REACTION = 0.3;
const TOUCH_TIME = 0.08;
/** Number of frames after which the game receives loaded files. */
const FRAMES_PER_WAIT = 8;
/** Touch ids. One finger steers, the other one taps. */
const STICK_FINGER = 1;
const TAP_FINGER = 2;
/** The point where the thumb touches the joystick, and the distance of the drag. */
const STICK_CENTER = { x: -190, y: -330 };
const STICK_PULL = 90;

/** The player's two thumbs. The game continues to run while they move. */
export class Hand {
  private frames = 0;
  private isSteering = false;
  private stickNode: Node | null = null;
  /** Names of the most recently tapped nodes, for the report of a failed run. */
  readonly recentTaps: string[] = [];

  constructor(
    readonly game: TestGame,
    private readonly onFrame: (seconds: number) => void,
  ) {}

  /** Runs the game for `seconds`. Loading takes no game time, so the speed of the machine doesn't change the result. */
  async wait(seconds: number): Promise<void> {
    const { game } = this;
    for (const end = game.now + seconds * 1000 - 1; game.now < end;) {
      const from = game.now;
      game.step();
      this.onFrame((game.now - from) / 1000);
      if (++this.frames % FRAMES_PER_WAIT === 0) await this.game.waitForAnswers();
    }
    await this.game.waitForAnswers();
  }

  /** Whether the node's centre is on the screen and not covered by another node. */
  isTappable(node: Node): boolean {
    const { x, y } = this.game.screenPosition(node);
    if (Math.abs(x) > viewport.width / 2 || Math.abs(y) > viewport.height / 2) return false;
    return input['findTouchTargets'](x, y).some(({ node: hit }) => {
      for (let n: Node | null = hit; n; n = n.parent) if (n === node) return true;
      return false;
    });
  }

  /** Taps a node after the player's reaction time. Returns false if it can't be tapped. */
  async tap(target: string | Node | null): Promise<boolean> {
    const node = typeof target === 'string' ? this.game.find(target) : target;
    if (!node?.live || !this.isTappable(node)) return false;
    await this.wait(REACTION);
    if (!node.valid || !node.live) return false;
    const { x, y } = this.game.screenPosition(node);
    await this.touch(x, y, node.name);
    return true;
  }

  async touch(x: number, y: number, name: string): Promise<void> {
    this.recentTaps.push(name);
    if (this.recentTaps.length > 12) this.recentTaps.shift();
    input.down(TAP_FINGER, x, y);
    await this.wait(TOUCH_TIME);
    input.up(TAP_FINGER, x, y);
    await this.wait(TOUCH_TIME);
  }

  /**
   * Drags from a skill's button to a point in its ring and releases there. `by` is the offset as a fraction of the
   * ring's radius.
   */
  async aimSkill(target: string, by: Point): Promise<boolean> {
    const node = this.game.find(target);
    const ring = node?.findDeep('n_ring');
    if (!node?.live || !ring || !this.isTappable(node)) return false;
    const { x, y } = this.game.screenPosition(node);
    input.down(TAP_FINGER, x, y);
    await this.wait(TOUCH_TIME);
    input.move(TAP_FINGER, x + (by.x * ring.width) / 2, y + (by.y * ring.width) / 2);
    await this.wait(REACTION);
    input.up(TAP_FINGER);
    await this.wait(TOUCH_TIME);
    return true;
  }

  /** The joystick, which appears under the thumb. */
  private get stick(): Node | null {
    if (!this.stickNode?.valid) this.stickNode = this.game.find('btn_control');
    return this.stickNode;
  }

  /**
   * Pushes the joystick in the direction (x, y). (0, 0) releases it. After a pause in the game, the thumb has to touch
   * the joystick again.
   */
  steer(x: number, y: number): void {
    const length = Math.hypot(x, y);
    if (!length) {
      if (this.isSteering) input.up(STICK_FINGER);
      this.isSteering = false;
      return;
    }
    if (this.isSteering && !this.stick?.active) input.up(STICK_FINGER);
    if (!this.isSteering || !this.stick?.active) input.down(STICK_FINGER, STICK_CENTER.x, STICK_CENTER.y);
    this.isSteering = true;
    input.move(STICK_FINGER, STICK_CENTER.x + (x / length) * STICK_PULL, STICK_CENTER.y + (y / length) * STICK_PULL);
  }

  /** Returns all tappable nodes with a badge inside the node `under`. */
  tappableBadges(under: Node | null): Node[] {
    return under ? nodesWithBadge(under).filter((node) => this.isTappable(node)) : [];
  }
}
