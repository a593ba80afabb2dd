import { env, scenes } from '../../engine';

/** Time budget for jobs in milliseconds per frame. `COVERED_BUDGET` applies while a loading screen covers the game. */
const FRAME_BUDGET = 4;
const COVERED_BUDGET = 16;

type Job = () => void;

/**
 * Runs small jobs in order, as many per frame as the time budget allows. If a job fails, the error is logged and the
 * next job runs anyway.
 */
export class FrameJobs {
  private jobs: Job[] = [];
  private next = 0;

  add(...jobs: readonly Job[]): void {
    this.jobs.push(...jobs);
  }

  clear(): void {
    this.jobs = [];
    this.next = 0;
  }

  /** Runs jobs until the time budget of this frame is used up. */
  run(): void {
    const end = env.perfNow() + (scenes.isGameCovered ? COVERED_BUDGET : FRAME_BUDGET);
    while (this.next < this.jobs.length && env.perfNow() < end) {
      const job = this.jobs[this.next++];
      try {
        job();
      } catch (error) {
        env.error('地图搭建出错:', error);
      }
    }
    if (this.next && this.next === this.jobs.length) this.clear();
  }
}
