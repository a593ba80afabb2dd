import { env } from './env';
import type { Node } from './node';

/* A tween is a list of steps, which run one after another in engine time. There is no easing. */

type Numbers<T> = { [K in keyof T as T[K] extends number ? K : never]?: number };

interface Step {
  duration: number;
  begin?(): void;
  /** Called with the progress of the step, from 0 to 1. */
  update?(t: number): void;
}

/**
 * Maximum time step of a tween's first frame, in seconds. Opening a screen is slow, so without this limit, its
 * animation would start in the middle.
 */
const MAX_FIRST_FRAME = 1 / 30;

const activeTweens: Tween<never>[] = [];

/** A sequence of changes to one target, which ends when its owner node is destroyed. */
export class Tween<T extends object> {
  private readonly steps: Step[] = [];
  private repeatCount = 1;
  private index = 0;
  private elapsed = 0;
  private isFirstFrame = true;
  /** @internal Whether the tween has ended or hasn't started yet. */ isStopped = true;

  constructor(
    readonly target: T,
    /** The tween ends when this node is destroyed. By default, the target itself is the owner. */
    readonly owner: Node,
  ) {}

  /** Changes properties to the given values over `duration` seconds. */
  to(duration: number, values: Numbers<T>): this {
    return this.change(duration, values, false);
  }

  /** Changes properties by the given amounts over `duration` seconds. */
  by(duration: number, amounts: Numbers<T>): this {
    return this.change(duration, amounts, true);
  }

  private change(duration: number, values: Numbers<T>, relative: boolean): this {
    const target = this.target as Record<string, number>;
    const keys = Object.keys(values);
    const targets = values as Record<string, number>;
    const from = keys.map(() => 0);
    const span = keys.map(() => 0);
    this.steps.push({
      duration,
      begin() {
        keys.forEach((k, i) => {
          from[i] = target[k];
          span[i] = relative ? targets[k] : targets[k] - from[i];
        });
      },
      update(t) {
        for (let i = 0; i < keys.length; i++) target[keys[i]] = from[i] + span[i] * t;
      },
    });
    return this;
  }

  /** Moves the target to (x, y) along a cubic Bézier curve with two control points. */
  curve(duration: number, c1: { x: number; y: number }, c2: { x: number; y: number }, x: number, y: number): this {
    const target = this.target as { x: number; y: number };
    let fx = 0;
    let fy = 0;
    this.steps.push({
      duration,
      begin() {
        fx = target.x;
        fy = target.y;
      },
      update(t) {
        const u = 1 - t;
        const a = u * u * u;
        const b = 3 * u * u * t;
        const c = 3 * u * t * t;
        const d = t * t * t;
        target.x = a * fx + b * c1.x + c * c2.x + d * x;
        target.y = a * fy + b * c1.y + c * c2.y + d * y;
      },
    });
    return this;
  }

  delay(duration: number): this {
    this.steps.push({ duration });
    return this;
  }

  call(fn: () => void): this {
    this.steps.push({ duration: 0, update: fn });
    return this;
  }

  /** Makes the target blink `times` times over `duration` seconds. */
  blink(duration: number, times: number): this {
    const node = this.target as { opacity: number };
    let shown = 255;
    this.steps.push({
      duration,
      begin: () => void (shown = node.opacity || 255),
      update: (t) => void (node.opacity = t < 1 && (t * times) % 1 < 0.5 ? 0 : shown),
    });
    return this;
  }

  /** Sets how many times the steps run in total. Without an argument, they repeat forever. */
  repeat(rounds = Infinity): this {
    this.repeatCount = rounds;
    return this;
  }

  start(): this {
    if (!this.isStopped || !this.owner.valid) return this;
    this.owner._isTweened = true;
    this.isStopped = false;
    this.index = 0;
    this.elapsed = 0;
    this.isFirstFrame = true;
    const all = activeTweens as unknown[];
    if (!all.includes(this)) all.push(this);
    this.steps[0]?.begin?.();
    return this;
  }

  stop(): void {
    this.isStopped = true;
  }

  /** @internal Whether the tween is running on a live node and will end by itself. */
  _willEnd(): boolean {
    return !this.isStopped && this.repeatCount < Infinity && this.owner.live;
  }

  /** @internal */
  step(dt: number): void {
    this.elapsed += this.isFirstFrame ? Math.min(dt, MAX_FIRST_FRAME) : dt;
    this.isFirstFrame = false;
    let idle = 0;
    while (!this.isStopped) {
      const step = this.steps[this.index];
      if (!step) {
        this.isStopped = true;
        return;
      }
      if (step.duration > 0 && this.elapsed < step.duration) {
        step.update?.(this.elapsed / step.duration);
        return;
      }
      step.update?.(1);
      this.elapsed -= step.duration;
      idle = step.duration > 0 ? 0 : idle + 1;
      if (++this.index >= this.steps.length) {
        if (--this.repeatCount <= 0 || idle > this.steps.length) {
          this.isStopped = true;
          return;
        }
        this.index = 0;
      }
      this.steps[this.index].begin?.();
    }
  }
}

/** Creates a tween for a node, or for another object that belongs to a node, such as a camera or a bar. */
export function tween(node: Node): Tween<Node>;
export function tween<T extends object>(target: T, owner: Node): Tween<T>;
export function tween(target: object, owner?: Node): Tween<object> {
  return new Tween(target, owner ?? (target as Node));
}

/** Stops all tweens of a node immediately, without running their remaining steps. */
export function stopTweens(node: Node): void {
  if (!node._isTweened) return;
  node._isTweened = false;
  for (let i = 0; i < activeTweens.length; i++) if (activeTweens[i].owner === node) activeTweens[i].isStopped = true;
}

/** Whether any running tween will end by itself. Endless animations don't count. */
export const hasFiniteTweens = (): boolean => activeTweens.some((t) => t._willEnd());

/** Removes all tweens. Used by the headless game. */
export function clearTweens(): void {
  activeTweens.length = 0;
}

export function stepTweens(dt: number): void {
  const count = activeTweens.length;
  if (!count) return;
  for (let i = 0; i < count; i++) {
    const t = activeTweens[i];
    if (t.isStopped || !t.owner.live) continue;
    try {
      t.step(dt);
    } catch (error) {
      t.isStopped = true;
      env.onError(error);
    }
  }
  let liveCount = 0;
  for (let i = 0; i < activeTweens.length; i++)
    if (!activeTweens[i].isStopped) activeTweens[liveCount++] = activeTweens[i];
  activeTweens.length = liveCount;
}
