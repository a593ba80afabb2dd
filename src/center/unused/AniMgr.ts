import { Node, Sprite, type Frame } from '../../engine';

interface Run {
  frames: readonly Frame[];
  /** Seconds that each picture shows. */
  pace: number;
  /** -1 is for ever. */
  rounds: number;
  roundsLeft: number;
  index: number;
  time: number;
  /** Gone at the end, not only hidden. */
  isLost: boolean;
  next?: () => void;
}

/** Plays pictures one after the other. Whoever uses it calls `update`. */
export class AniMgr {
  private readonly runs = new Map<Node, Run>();

  /** Returns the node that shows them. At the end it is destroyed, and `next` called; or only hidden. */
  playAtlas(frames: readonly Frame[], next?: () => void, repeat = 1, frameRate = 0.1, deleteAtEnd = true): Node {
    const node = new Node('ani');
    node.addComponent(Sprite);
    this.runs.set(node, {
      frames,
      pace: frameRate,
      rounds: repeat,
      roundsLeft: repeat,
      index: 0,
      time: 0,
      isLost: deleteAtEnd,
      next,
    });
    this.replay(node);
    return node;
  }

  replay(node: Node): void {
    const run = this.runs.get(node);
    if (!run) return;
    run.roundsLeft = run.rounds;
    run.time = 0;
    node.active = true;
    show(node, run, 0);
  }

  /** All pictures in one size. */
  resetAniSize(node: Node, width: number, height: number): void {
    node.setSize(width, height);
  }

  destroyNode(node: Node): void {
    this.runs.delete(node);
    node.destroy();
  }

  /** Who can't be seen stands still. */
  update(dt: number): void {
    for (const [node, run] of this.runs) {
      if (!node.valid) this.runs.delete(node);
      if (!node.valid || !node.active || !node.opacity) continue;
      run.time += dt;
      if (run.time < run.pace) continue;
      run.time -= run.pace;
      if (run.index + 1 < run.frames.length) show(node, run, run.index + 1);
      else if (--run.roundsLeft) show(node, run, 0);
      else if (run.isLost) {
        this.destroyNode(node);
        run.next?.();
      } else node.active = false;
    }
  }
}

function show(node: Node, run: Run, index: number): void {
  run.index = index;
  node.getComponent(Sprite)!.frame = run.frames[index] ?? null;
}
