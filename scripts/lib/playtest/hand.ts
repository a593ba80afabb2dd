import { input, viewport, type Node, type Point } from '../../../src/engine';
import type { TestGame } from '../../../headless/harness';
import { nodesWithBadge } from './visibleUi';

/** Seconds from one frame to the next: in fights as on a slow phone, in the camp fewer frames will do. */
export const FRAME_TIME = 1 / 30;
export const CALM_FRAME_TIME = 1 / 10;
/** Seconds until he taps what he sees, and for which a tap lasts. */
const REACTION = 0.3;
const TOUCH_TIME = 0.08;
/** Frames after which files that have been loaded reach the game. */
const FRAMES_PER_WAIT = 8;
/** Fingers: one steers, the other taps. */
const STICK_FINGER = 1;
const TAP_FINGER = 2;
/** Where the thumb touches the joystick, and how far it pulls. */
const STICK_CENTER = { x: -190, y: -330 };
const STICK_PULL = 90;

/** The player's two thumbs, and the time that passes while he uses them. */
export class Hand {
  private frames = 0;
  private isSteering = false;
  private stickNode: Node | null = null;
  /** Names of the nodes that he tapped last, for the report of a run that failed. */
  readonly recentTaps: string[] = [];

  constructor(
    readonly game: TestGame,
    private readonly onFrame: (seconds: number) => void,
  ) {}

  /** Lets the game run for so long. Loading takes no time of the game: how busy the machine is must not change it. */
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

  /** Its middle is on the screen, and nothing lies over it. */
  isTappable(node: Node): boolean {
    const { x, y } = this.game.screenPosition(node);
    if (Math.abs(x) > viewport.width / 2 || Math.abs(y) > viewport.height / 2) return false;
    return input['findTouchTargets'](x, y).some(({ node: hit }) => {
      for (let n: Node | null = hit; n; n = n.parent) if (n === node) return true;
      return false;
    });
  }

  /** Taps a node after his reaction time; false when it can't be tapped. */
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

  /** Drags from a skill's button into its ring, by parts of the ring's radius, and lets go there. */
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

  /** The joystick, which shows under the thumb. */
  private get stick(): Node | null {
    if (!this.stickNode?.valid) this.stickNode = this.game.find('btn_control');
    return this.stickNode;
  }

  /** Pulls the joystick in this direction; (0, 0) lets it go. After a pause the thumb has to touch it anew. */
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

  /** Whatever has a badge below this node and can be tapped. */
  tappableBadges(under: Node | null): Node[] {
    return under ? nodesWithBadge(under).filter((node) => this.isTappable(node)) : [];
  }
}
