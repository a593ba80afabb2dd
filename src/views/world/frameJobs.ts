import { env, scenes } from '../../engine';

/** Milliseconds of a frame for these jobs, and while a loading screen covers everything. */
const FRAME_BUDGET = 4;
const COVERED_BUDGET = 16;

type Job = () => void;

/**
 * Runs small jobs in their order, as many in a frame as its time allows. One that fails is reported, and the next one
 * runs.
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

  /** The work of one frame. */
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
