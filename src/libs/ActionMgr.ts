import type { Node } from '../engine';

type Moved = 'x' | 'y' | 'angle' | 'scale' | 'scaleX' | 'scaleY' | 'width' | 'height' | 'opacity';
type Numbers = Partial<Record<Moved, number>>;

interface Step {
  duration: number;
  props: Numbers;
  next?: () => void;
}

/** Steps that move numbers of one node in straight lines. */
export class ActionBox {
  isOver = false;

  private steps: Step[] = [];
  private rounds = 1;
  private isKept = false;
  private isRunning = false;
  private isPaused = false;
  private roundsLeft = 1;
  private index = 0;
  private time = 0;
  /** Values at the beginning of the running step. */
  private from: Numbers | null = null;
  private changed?: () => void;
  private done?: () => void;

  constructor(readonly target: Node) {}

  /** Brings the numbers to these values, then calls `next`. */
  to(duration: number, props: Numbers, next?: () => void): this {
    this.steps.push({ duration, props, next });
    return this;
  }

  /** How often all steps run; -1 is for ever. */
  repeat(rounds: number): this {
    this.rounds = rounds;
    return this;
  }

  /** Hears every move. */
  setChangeFunc(changed: () => void): this {
    this.changed = changed;
    return this;
  }

  /** Stays when it has ended, to be played again. */
  setDelDiy(isKept = true): this {
    this.isKept = isKept;
    return this;
  }

  start(done?: () => void): this {
    this.done = done;
    this.roundsLeft = this.rounds;
    this.index = 0;
    this.time = 0;
    this.from = null;
    this.isPaused = false;
    this.isOver = false;
    this.isRunning = this.steps.length > 0;
    return this;
  }

  pause(): void {
    this.isPaused = true;
  }
  resume(): void {
    this.isPaused = false;
  }

  /** Plays one other step in place of its own. */
  rePlay(props: Numbers, done?: () => void, duration = this.steps[0]?.duration ?? 0): this {
    this.steps = [{ duration, props }];
    return this.start(done);
  }

  destroy(): void {
    this.isOver = true;
    this.isRunning = false;
  }

  update(dt: number): void {
    if (!this.target.valid) this.destroy();
    if (!this.isRunning || this.isPaused) return;
    const { duration, props, next } = this.steps[this.index];
    const { target } = this;
    const keys = Object.keys(props) as Moved[];
    const from = (this.from ??= Object.fromEntries(keys.map((key) => [key, target[key]])));
    this.time += dt;
    const progress = this.time < duration ? this.time / duration : 1;
    for (const key of keys)
      target[key] = progress < 1 ? from[key]! + (props[key]! - from[key]!) * progress : props[key]!;
    this.changed?.();
    if (progress < 1 || !this.isRunning) return;

    this.index++;
    this.time = 0;
    this.from = null;
    next?.();
    // `next` may have started it anew.
    if (this.isOver || this.index < this.steps.length) return;
    if (--this.roundsLeft) {
      this.index = 0;
      return;
    }
    this.isRunning = false;
    this.isOver = !this.isKept;
    this.done?.();
  }
}

/** Boxes of steps. The game uses tweens instead: whoever fills a box also calls `update`. */
export class ActionMgr {
  private readonly boxes = new Set<ActionBox>();

  /** `replace` ends what the node has. */
  getBox(target: Node, replace = false): ActionBox {
    if (replace) this.destroyTargetAct(target);
    const box = new ActionBox(target);
    this.boxes.add(box);
    return box;
  }

  update(dt: number): void {
    for (const box of [...this.boxes]) {
      box.update(dt);
      if (box.isOver) this.boxes.delete(box);
    }
  }

  pauseAll(): void {
    for (const box of this.boxes) box.pause();
  }
  resumeAll(): void {
    for (const box of this.boxes) box.resume();
  }

  destroyAllBox(): void {
    for (const box of this.boxes) box.destroy();
    this.boxes.clear();
  }

  /** Ends all steps that run on this node. */
  destroyTargetAct(target: Node): void {
    for (const box of this.boxes) {
      if (box.target !== target) continue;
      box.destroy();
      this.boxes.delete(box);
    }
  }
}
