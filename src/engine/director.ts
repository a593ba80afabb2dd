import type { Component } from './component';
import { env } from './env';
import { Node } from './node';
import { clearTimers, runTimers } from './scheduler';
import { clearTweens, stepTweens } from './tween';

/**
 * Maximum time step of a frame, in seconds, so that units don't jump across the map after the device has been
 * suspended.
 */
const MAX_STEP = 0.1;
/** Once a frame has taken this many milliseconds, `hasTime` returns false. */
const FRAME_TIME = 16;
/**
 * Frame time of a 90 Hz screen, in seconds. Above 90 Hz, units are updated in fixed steps instead of every frame.
 * Browsers round timestamps, so the measured rate of a 90 Hz screen alternates between 89 and 91 Hz, and units would
 * stutter if the game kept switching between these two methods. Frames of about this length are therefore treated as
 * exactly this long.
 */
const FRAME_AT_90_HZ = 0.01112;
const FRAME_TOLERANCE = 0.0002;

/**
 * The phases of a frame that systems can hook into. Within a phase, systems run in the order in which they were
 * registered.
 * The order within a frame is: starts, layouts, timers, updates, tweens, late updates, collisions, layouts again,
 * drawing.
 */
export type Phase = 'layout' | 'collide' | 'draw';

class Director {
  /** Speed of engine time relative to real time. */
  speed = 1;
  /** Root of the running scene. */
  scene: Node | null = null;
  /** Seconds of engine time since the launch. */
  time = 0;
  dt = 0;
  /** Real length of the current frame in seconds, at most `MAX_STEP` and independent of the game speed. */
  realDt = 0;
  /** Real time at which the current frame began. */
  private frameStart = 0;

  private readonly systems: Record<Phase, ((dt: number) => void)[]> = { layout: [], collide: [], draw: [] };
  private starting: Component[] = [];
  private spareStarting: Component[] = [];
  private readonly updating: Component[] = [];
  private readonly lateUpdating: Component[] = [];
  private readonly resets: (() => void)[] = [];

  on(phase: Phase, system: (dt: number) => void): void {
    this.systems[phase].push(system);
  }

  /** Replaces the running scene. All components of the new scene load before the first of them starts. */
  runScene(root: Node): void {
    const old = this.scene;
    this.scene = null;
    if (old) {
      old._isRoot = false;
      old.destroy();
    }
    root._isRoot = true;
    this.scene = root;
    root.updateLive();
  }

  /** @internal Schedules the start and the updates of a component that has become active. */
  _activate(c: Component): void {
    if (!c._started) this.starting.push(c);
    if (c.update && !this.updating.includes(c)) this.updating.push(c);
    if (c.lateUpdate && !this.lateUpdating.includes(c)) this.lateUpdating.push(c);
  }

  /** Whether the current frame has time left for more work. If not, long tasks should continue in the next frame. */
  hasTime(): boolean {
    return env.perfNow() - this.frameStart < FRAME_TIME;
  }

  /** Runs one frame that lasts `seconds` of real time. */
  step(seconds: number): void {
    this.frameStart = env.perfNow();
    this.realDt = Math.abs(seconds - FRAME_AT_90_HZ) < FRAME_TOLERANCE ? FRAME_AT_90_HZ : Math.min(seconds, MAX_STEP);
    const dt = (this.dt = this.realDt * this.speed);
    this.time += dt;
    this.runStarts();
    this.run('layout', dt);
    runTimers(dt);
    this.update(this.updating, dt, false);
    stepTweens(dt);
    this.update(this.lateUpdating, dt, true);
    this.run('collide', dt);
    this.run('layout', dt);
    this.run('draw', dt);
  }

  private run(phase: Phase, dt: number): void {
    const list = this.systems[phase];
    for (let i = 0; i < list.length; i++) list[i](dt);
  }

  /** Starts new components. Components that are added in the meantime start in the next frame. */
  private runStarts(): void {
    const now = this.starting;
    if (!now.length) return;
    this.starting = this.spareStarting;
    for (let i = 0; i < now.length; i++) {
      const c = now[i];
      if (!c._live || c._started) continue;
      c._started = true;
      try {
        c.start();
      } catch (error) {
        env.onError(error);
      }
    }
    now.length = 0;
    this.spareStarting = now;
  }

  private update(list: Component[], dt: number, late: boolean): void {
    const count = list.length;
    let hasDead = false;
    for (let i = 0; i < count; i++) {
      const c = list[i];
      if (!c._live) {
        hasDead = true;
        continue;
      }
      if (!c._started || !c.enabled) continue;
      try {
        if (late) c.lateUpdate!(dt);
        else c.update!(dt);
      } catch (error) {
        env.onError(error);
      }
    }
    if (!hasDead) return;
    let liveCount = 0;
    for (let i = 0; i < list.length; i++) if (list[i]._live) list[liveCount++] = list[i];
    list.length = liveCount;
  }

  /** @internal Restores the initial state. Used by the headless game. */
  _reset(): void {
    this.scene?.destroy();
    this.scene = null;
    this.speed = 1;
    this.time = 0;
    this.starting.length = 0;
    this.updating.length = 0;
    this.lateUpdating.length = 0;
    clearTimers();
    clearTweens();
    for (const forget of this.resets) forget();
  }

  /** @internal Registers a function that resets a module's state before the next test. */
  _onTestReset(forget: () => void): void {
    this.resets.push(forget);
  }
}

export const director = new Director();
