import type { Component } from './component';
import { env } from './env';

export interface Timer {
  owner: Component;
  fn: (dt: number) => void;
  interval: number;
  /** Seconds until the next run. */
  left: number;
  runs: number;
  dead: boolean;
}

const timers: Timer[] = [];

export function schedule(
  owner: Component,
  fn: (dt: number) => void,
  interval: number,
  runs: number,
  delay: number,
): void {
  if (!owner.valid) return;
  const ownTimers = (owner._timers ??= []);
  const existing = ownTimers.find((t) => t.fn === fn);
  if (existing) {
    existing.interval = interval;
    existing.runs = runs;
    existing.left = Math.min(existing.left, delay);
    return;
  }
  const timer: Timer = { owner, fn, interval, left: delay, runs, dead: false };
  ownTimers.push(timer);
  timers.push(timer);
}

export function unschedule(owner: Component, fn: (dt: number) => void): void {
  const i = owner._timers?.findIndex((t) => t.fn === fn) ?? -1;
  if (i >= 0) owner._timers!.splice(i, 1)[0].dead = true;
}

export function unscheduleAll(owner: Component): void {
  if (!owner._timers) return;
  for (const t of owner._timers) t.dead = true;
  owner._timers = null;
}

/** Removes all timers, including those whose owner was never in a scene. Used by the headless game. */
export function clearTimers(): void {
  timers.length = 0;
}

/**
 * Runs all due timers. If a timer's interval is shorter than a frame, it runs several times per frame, so that its
 * average rate is correct. A component's timers don't run before its `start`.
 */
export function runTimers(dt: number): void {
  const count = timers.length;
  for (let i = 0; i < count; i++) {
    const t = timers[i];
    if (t.dead || !t.owner._live || !t.owner._started) continue;
    t.left -= dt;
    while (t.left <= 1e-9 && !t.dead && t.owner._live) {
      if (--t.runs <= 0) unschedule(t.owner, t.fn);
      t.left += t.interval;
      try {
        t.fn.call(t.owner, t.interval || dt);
      } catch (error) {
        env.onError(error);
      }
      if (t.interval <= 0) break;
    }
  }
  let liveCount = 0;
  for (let i = 0; i < timers.length; i++) {
    const t = timers[i];
    if (!t.dead) timers[liveCount++] = t;
  }
  timers.length = liveCount;
}
