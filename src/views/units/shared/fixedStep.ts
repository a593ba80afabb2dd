/** Faster screens than this get units that act in fixed steps. */
const FAST_FRAME_RATE = 90;
const STEP = 0.016;
/** Speeds of units are written for this many steps a second. */
const RATE = 60;

/** The rhythm of everybody who fights: how much of a frame counts as a step of play. */
export class FixedStep {
  /** Seconds of the step that runs. */
  dt = 0;
  /** How many sixtieths of a second it is: a unit moves its velocity times this. */
  factor = 0;
  /** What fast frames have added up to. */
  private waiting = 0;

  /** Takes the frame's time. Returns whether units act now. */
  next(dt: number): boolean {
    if (1 / dt <= FAST_FRAME_RATE) {
      this.dt = dt;
      this.factor = RATE * dt;
      return true;
    }
    this.waiting += dt;
    if (this.waiting < STEP) return false;
    this.waiting -= STEP;
    this.dt = STEP;
    this.factor = 1;
    return true;
  }
}
