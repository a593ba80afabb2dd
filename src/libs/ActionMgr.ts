import type { Node } from '../engine';

type Moved = 'x' | 'y' | 'angle' | 'scale' | 'scaleX' | 'scaleY' | 'width' | 'height' | 'opacity';
type Numbers = Partial<Record<Moved, number>>;

interface Step {
  duration: number;
  props: Numbers;
  next?: () => void;
}

/** Animates properties of a node in linear steps. */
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
  /** Property values at the start of the current step. */
  private from: Numbers | null = null;
  private changed?: () => void;
  private done?: () => void;

  constructor(readonly target: Node) {}

  /** Adds a step that changes properties to the given values. `next` is called at its end. */
  to(duration: number, props: Numbers, next?: () => void): this {
    this.steps.push({ duration, props, next });
    return this;
  }

  /** Sets how many times the steps run in total. -1 means forever. */
  repeat(rounds: number): this {
    this.rounds = rounds;
    return this;
  }

  /** Sets a function that is called after every change. */
  setChangeFunc(changed: () => void): this {
    this.changed = changed;
    return this;
  }

  /** Keeps the box after it has ended, so that it can be started again. */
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

  /** Replaces all steps with a single one, and starts it. */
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
    // `next` may have restarted or destroyed the box.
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

/**
 * Manages action boxes. The game itself uses tweens, so nothing calls `update` yet. If you use action boxes, call it
 * every frame.
 */
export class ActionMgr {
  private readonly boxes = new Set<ActionBox>();

  /** Creates a box for a node. Set `replace` to end the node's existing boxes. */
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

  /** Ends all boxes of a node. */
  destroyTargetAct(target: Node): void {
    for (const box of this.boxes) {
      if (box.target !== target) continue;
      box.destroy();
      this.boxes.delete(box);
    }
  }
}
