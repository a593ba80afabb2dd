/** Frame rate above which units are updated in fixed steps. */
const FAST_FRAME_RATE = 90;
const STEP = 0.016;
/** Velocities are in pixels per frame at this frame rate. */
const RATE = 60;

/** The time step of all fighting units. It usually lasts one frame, but has a fixed length at high frame rates. */
export class FixedStep {
  /** Duration of the current step in seconds. */
  dt = 0;
  /** Duration of the current step in frames at 60 fps. Multiply a unit's velocity by this. */
  framesAt60 = 0;
  /** Frame time that hasn't been used for a step yet, in seconds. */
  private accumulated = 0;

  /** Adds the time of a frame. Returns whether to update the units now. */
  next(dt: number): boolean {
    if (1 / dt <= FAST_FRAME_RATE) {
      this.dt = dt;
      this.framesAt60 = RATE * dt;
      return true;
    }
    this.accumulated += dt;
    if (this.accumulated < STEP) return false;
    this.accumulated -= STEP;
    this.dt = STEP;
    this.framesAt60 = 1;
    return true;
  }
}
