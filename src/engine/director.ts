import type { Component } from './component';
import { env } from './env';
import { Node } from './node';
import { clearTimers, runTimers } from './scheduler';
import { clearTweens, stepTweens } from './tween';

/** Longest step of one frame, in seconds: after a pause of the device nobody jumps across the map. */
const MAX_STEP = 0.1;
/** Milliseconds after which `hasTime` says no. */
const FRAME_TIME = 16;
/**
 * Above 90 frames a second units no longer act in each of them. A screen with 90 reports 89 and 91 in turns, since
 * browsers round their times, and everybody would stumble: frames of about that length all count as a little longer
 * than a ninetieth.
 */
const FRAME_AT_90_HZ = 0.01112;
const FRAME_TOLERANCE = 0.0002;

/**
 * One frame: starts, layouts, timers, updates, tweens, late updates, collisions, layouts again, drawing.
 * Systems hook into the named moments; within one they run in order of arrival.
 */
export type Phase = 'layout' | 'collide' | 'draw';

class Director {
  /** Engine time runs this many times faster than the clock. */
  speed = 1;
  /** Root of the running scene. */
  scene: Node | null = null;
  /** Seconds of engine time since the launch, and of the running frame. */
  time = 0;
  dt = 0;
  /** Unscaled length of the running frame. */
  realDt = 0;
  /** When the running frame began, by the clock. */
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

  /** Replaces the running scene. All components of the new one load before the first of them starts. */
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

  /** @internal A component became active: its start and its updates are due. */
  _activate(c: Component): void {
    if (!c._started) this.starting.push(c);
    if (c.update && !this.updating.includes(c)) this.updating.push(c);
    if (c.lateUpdate && !this.lateUpdating.includes(c)) this.lateUpdating.push(c);
  }

  /** For long work that can be spread over frames: false when the rest should wait for the next one. */
  hasTime(): boolean {
    return env.perfNow() - this.frameStart < FRAME_TIME;
  }

  /** Plays one frame of `seconds` on the clock. */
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

  /** What joins during these starts waits for the next frame. */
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

  /** @internal For the harness: as if the program had just been started. */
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

  /** @internal For modules with state of their own: clears it for the next test. */
  _onTestReset(forget: () => void): void {
    this.resets.push(forget);
  }
}

export const director = new Director();
