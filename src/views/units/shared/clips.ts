import type { Component, Skeleton } from '../../../engine';
import { PAUSE_CHECK_INTERVAL } from './gameTime';

type Callback = () => void;

/**
 * Options for a clip that plays once. `hit` is called after the fraction `hitAt` of the clip, and `done` at its end.
 */
interface OneShot {
  hitAt?: number;
  hit?: Callback | null;
  done?: Callback | null;
  speed?: number;
}

const HIT_STOP_SPEED = 0.001;

/**
 * Plays a unit's clips. Standing and walking are loops, and attacks play once. `hit` and `done` are delayed while the
 * figure is paused. A new one-shot clip replaces pending callbacks, but a loop doesn't, so cancel them before you start
 * a loop.
 */
export class Clips {
  private hit: Callback | null = null;
  private done: Callback | null = null;
  /**
   * `timeAfterHit` is the time in seconds from the hit to the end of the clip. `speed` is the playback speed after a
   * hit stop.
   */
  private timeAfterHit = 0;
  private speed = 1;

  constructor(
    private readonly unit: Component,
    readonly body: Skeleton,
  ) {
    body.onComplete = () => {
      const { done } = this;
      this.done = null;
      done?.();
    };
  }

  /** Starts a loop, unless it is already playing. */
  loop(name: string, speed = 1): void {
    const { body } = this;
    if (body.clip === name) return;
    body.timeScale = speed;
    body.play(name, true);
  }

  once(name: string, { hitAt = 0, hit = null, done = null, speed = 1 }: OneShot = {}): void {
    const { body, unit } = this;
    this.cancelHit();
    this.done = done;
    const length = body.clipLength(name) / speed;
    this.timeAfterHit = length * (1 - hitAt);
    if (hit) {
      this.hit = hit;
      unit.scheduleOnce(this.onHit, length * hitAt);
    }
    body.timeScale = speed;
    body.play(name);
  }

  /**
   * Pauses the clip for a moment when an attack hits, as if the weapon had met resistance. The rest of the clip plays
   * faster, so that it still ends on time.
   */
  hitStop(seconds: number): void {
    const { body, unit, timeAfterHit } = this;
    if (timeAfterHit <= seconds || body.timeScale === HIT_STOP_SPEED) return;
    this.speed = (body.timeScale * timeAfterHit) / (timeAfterHit - seconds);
    body.timeScale = HIT_STOP_SPEED;
    unit.scheduleOnce(this.endHitStop, seconds);
  }
  private readonly endHitStop = (): void => {
    if (this.body.timeScale === HIT_STOP_SPEED) this.body.timeScale = this.speed;
  };

  /** Cancels `hit`, but not `done`. */
  cancelHit(): void {
    this.unit.unschedule(this.onHit);
    this.hit = null;
  }

  /** Cancels both `hit` and `done`. */
  cancelCallbacks(): void {
    this.cancelHit();
    this.done = null;
  }

  private readonly onHit = (): void => {
    const { hit, unit, body } = this;
    if (body.paused) {
      unit.scheduleOnce(this.onHit, PAUSE_CHECK_INTERVAL);
      return;
    }
    this.hit = null;
    hit?.();
  };
}
