import { Node, Sprite, type Frame } from '../../engine';

interface Animation {
  frames: readonly Frame[];
  /** Duration of a frame in seconds. */
  frameTime: number;
  /** How many times the animation is played, or -1 to repeat it forever. */
  repeats: number;
  repeatsLeft: number;
  index: number;
  time: number;
  /** Whether the node is destroyed at the end, rather than just hidden. */
  deleteAtEnd: boolean;
  next?: () => void;
}

/** Plays frame animations. The caller must call `update` every frame. */
export class AniMgr {
  private readonly animations = new Map<Node, Animation>();

  /**
   * Plays an animation and returns the node that shows it. At the end, the node is destroyed and `next` is called. If
   * `deleteAtEnd` is false, the node is only hidden, and `next` isn't called.
   */
  playAtlas(frames: readonly Frame[], next?: () => void, repeat = 1, frameTime = 0.1, deleteAtEnd = true): Node {
    const node = new Node('ani');
    node.addComponent(Sprite);
    this.animations.set(node, {
      frames,
      frameTime,
      repeats: repeat,
      repeatsLeft: repeat,
      index: 0,
      time: 0,
      deleteAtEnd,
      next,
    });
    this.replay(node);
    return node;
  }

  replay(node: Node): void {
    const run = this.animations.get(node);
    if (!run) return;
    run.repeatsLeft = run.repeats;
    run.time = 0;
    node.active = true;
    showFrame(node, run, 0);
  }

  /** Sets the size at which all frames are shown. */
  resetAniSize(node: Node, width: number, height: number): void {
    node.setSize(width, height);
  }

  destroyNode(node: Node): void {
    this.animations.delete(node);
    node.destroy();
  }

  /** Advances all animations, except those on hidden nodes. */
  update(dt: number): void {
    for (const [node, run] of this.animations) {
      if (!node.valid) this.animations.delete(node);
      if (!node.valid || !node.active || !node.opacity) continue;
      run.time += dt;
      if (run.time < run.frameTime) continue;
      run.time -= run.frameTime;
      if (run.index + 1 < run.frames.length) showFrame(node, run, run.index + 1);
      else if (--run.repeatsLeft) showFrame(node, run, 0);
      else if (run.deleteAtEnd) {
        this.destroyNode(node);
        run.next?.();
      } else node.active = false;
    }
  }
}

function showFrame(node: Node, run: Animation, index: number): void {
  run.index = index;
  node.getComponent(Sprite)!.frame = run.frames[index] ?? null;
}
