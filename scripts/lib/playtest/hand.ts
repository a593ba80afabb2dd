import { input, viewport, type Node, type Point } from '../../../src/engine';
import type { Play } from '../../../tests/harness';
import { redDots } from './visibleUi';

/** Seconds from one picture to the next: his phone is no fast one, and in the camp nothing hangs on it. */
export const FRAME = 1 / 30;
export const CALM_FRAME = 1 / 10;
/** Seconds from a picture to the thumb. */
const REACTION = 0.3;
const TOUCH = 0.08;
/** Most frames between two looks at what came in. */
const OFTEN = 8;
/** Fingers: one steers, the other taps. */
const STICK = 1;
const TAPPER = 2;
/** Where the thumb rests, and how far it pulls. */
const REST = { x: -190, y: -330 };
const PULL = 90;

/** The player's two thumbs, and the time that passes while he uses them. */
export class Hand {
  private frames = 0;
  private isSteering = false;
  private shown: Node | null = null;
  /** Every tap is told, for the story of a run that got stuck. */
  readonly taps: string[] = [];

  constructor(
    readonly game: Play,
    private readonly passed: (seconds: number) => void,
  ) {}

  /** Plays on. Files come at once: how busy the machine is must not change the game. */
  async pass(seconds: number): Promise<void> {
    const { game } = this;
    for (const end = game.now + seconds * 1000 - 1; game.now < end;) {
      const from = game.now;
      game.step();
      this.passed((game.now - from) / 1000);
      if (++this.frames % OFTEN === 0) await this.game.settle();
    }
    await this.game.settle();
  }

  /** A finger on its middle would touch it: it is on the screen, and nothing lies over it. */
  isFree(node: Node): boolean {
    const { x, y } = this.game.spot(node);
    if (Math.abs(x) > viewport.width / 2 || Math.abs(y) > viewport.height / 2) return false;
    return input['findOwners'](x, y).some(({ node: hit }) => {
      for (let n: Node | null = hit; n; n = n.parent) if (n === node) return true;
      return false;
    });
  }

  /** A tap on something that he sees and that nothing covers; false when it can't be tapped. */
  async tap(target: string | Node | null): Promise<boolean> {
    const node = typeof target === 'string' ? this.game.find(target) : target;
    if (!node?.live || !this.isFree(node)) return false;
    await this.pass(REACTION);
    if (!node.valid || !node.live) return false;
    const { x, y } = this.game.spot(node);
    await this.touch(x, y, node.name);
    return true;
  }

  async touch(x: number, y: number, name: string): Promise<void> {
    this.taps.push(name);
    if (this.taps.length > 12) this.taps.shift();
    input.down(TAPPER, x, y);
    await this.pass(TOUCH);
    input.up(TAPPER, x, y);
    await this.pass(TOUCH);
  }

  /** Drags from a button to a share of its ring, and lets go there. */
  async aim(target: string, by: Point): Promise<boolean> {
    const node = this.game.find(target);
    const ring = node?.findDeep('n_ring');
    if (!node?.live || !ring || !this.isFree(node)) return false;
    const { x, y } = this.game.spot(node);
    input.down(TAPPER, x, y);
    await this.pass(TOUCH);
    input.move(TAPPER, x + (by.x * ring.width) / 2, y + (by.y * ring.width) / 2);
    await this.pass(REACTION);
    input.up(TAPPER);
    await this.pass(TOUCH);
    return true;
  }

  /** What shows under a thumb that steers. */
  private get stick(): Node | null {
    if (!this.shown?.valid) this.shown = this.game.find('btn_control');
    return this.shown;
  }

  /** Pulls the joystick; a length of 0 lets it go. A thumb that came down in a pause has to come again. */
  steer(x: number, y: number): void {
    const length = Math.hypot(x, y);
    if (!length) {
      if (this.isSteering) input.up(STICK);
      this.isSteering = false;
      return;
    }
    if (this.isSteering && !this.stick?.active) input.up(STICK);
    if (!this.isSteering || !this.stick?.active) input.down(STICK, REST.x, REST.y);
    this.isSteering = true;
    input.move(STICK, REST.x + (x / length) * PULL, REST.y + (y / length) * PULL);
  }

  /** Whatever is lit below this node and can be tapped. */
  lit(under: Node | null): Node[] {
    return under ? redDots(under).filter((node) => this.isFree(node)) : [];
  }
}
