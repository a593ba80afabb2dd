import type { Component, Skeleton } from '../../../engine';
import { PAUSE_CHECK } from './gameTime';

type Callback = () => void;

/** A clip that plays once: its moment comes at a share of its length, its end when the figure has played it. */
interface OneShot {
  at?: number;
  hit?: Callback | null;
  done?: Callback | null;
  speed?: number;
}

/** Pace of a figure that has met something. */
const HIT_STOP_SPEED = 0.001;

/**
 * Plays a unit's clips: loops for how it stands and walks, and hits with a moment that counts. There is one hit at a
 * time: the next one takes its place. While the figure is held, its moment and its end wait.
 */
export class Clips {
  private hit: Callback | null = null;
  private done: Callback | null = null;
  /** Seconds from the moment of the hit to its end, and its pace after a stop. */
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

  /** One that plays already goes on. */
  loop(name: string, speed = 1): void {
    const { body } = this;
    if (body.clip === name) return;
    body.timeScale = speed;
    body.play(name, true);
  }

  once(name: string, { at = 0, hit = null, done = null, speed = 1 }: OneShot = {}): void {
    const { body, unit } = this;
    this.cancelHit();
    this.done = done;
    const length = body.clipLength(name) / speed;
    this.timeAfterHit = length * (1 - at);
    if (hit) {
      this.hit = hit;
      unit.scheduleOnce(this.onHit, length * at);
    }
    body.timeScale = speed;
    body.play(name);
  }

  /** When the hit lands: the figure stops for a moment as if it had met something, and still ends in time. */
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

  /** The hit will not land; its end still comes. */
  cancelHit(): void {
    this.unit.unschedule(this.onHit);
    this.hit = null;
  }

  /** Neither lands nor ends. */
  reset(): void {
    this.cancelHit();
    this.done = null;
  }

  private readonly onHit = (): void => {
    const { hit, unit, body } = this;
    if (body.paused) {
      unit.scheduleOnce(this.onHit, PAUSE_CHECK);
      return;
    }
    this.hit = null;
    hit?.();
  };
}
