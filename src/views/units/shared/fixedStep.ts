/** On screens with more frames a second, units act in fixed steps. */
const FAST_FRAME_RATE = 90;
const STEP = 0.016;
/** Speeds of units are written for this many steps a second. */
const RATE = 60;

/** The time step of everybody who fights: a frame, or a fixed step on fast screens. */
export class FixedStep {
  /** Seconds of the current step. */
  dt = 0;
  /** The same in frames, at 60 a second: a unit moves by its velocity times this. */
  framesAt60 = 0;
  /** Time of frames that haven't made a step yet. */
  private accumulated = 0;

  /** Takes the frame's time. Returns whether units act now. */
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
