import type { Component, Skeleton } from '../../../engine';
import { PAUSE_CHECK } from './gameTime';

type Act = () => void;

/** A clip that plays once: its moment comes at a share of its length, its end when the figure has played it. */
interface OneShot {
  at?: number;
  hit?: Act | null;
  done?: Act | null;
  speed?: number;
}

/** Pace of a figure that has met something. */
const STOPPED = 0.001;

/**
 * Plays a unit's clips: loops for how it stands and walks, and hits with a moment that counts. There is one hit at a
 * time: the next one takes its place. While the figure is held, its moment and its end wait.
 */
export class Clips {
  private hit: Act | null = null;
  private done: Act | null = null;
  /** Seconds from the moment of the hit to its end, and its pace after a stop. */
  private rest = 0;
  private pace = 1;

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
    this.rest = length * (1 - at);
    if (hit) {
      this.hit = hit;
      unit.scheduleOnce(this.land, length * at);
    }
    body.timeScale = speed;
    body.play(name);
  }

  /** When the hit lands: the figure stops for a moment as if it had met something, and still ends in time. */
  hitStop(seconds: number): void {
    const { body, unit, rest } = this;
    if (rest <= seconds || body.timeScale === STOPPED) return;
    this.pace = (body.timeScale * rest) / (rest - seconds);
    body.timeScale = STOPPED;
    unit.scheduleOnce(this.go, seconds);
  }
  private readonly go = (): void => {
    if (this.body.timeScale === STOPPED) this.body.timeScale = this.pace;
  };

  /** The hit will not land; its end still comes. */
  cancelHit(): void {
    this.unit.unschedule(this.land);
    this.hit = null;
  }

  /** Neither lands nor ends. */
  reset(): void {
    this.cancelHit();
    this.done = null;
  }

  private readonly land = (): void => {
    const { hit, unit, body } = this;
    if (body.paused) {
      unit.scheduleOnce(this.land, PAUSE_CHECK);
      return;
    }
    this.hit = null;
    hit?.();
  };
}
