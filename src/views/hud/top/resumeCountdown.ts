import { component, director, Label } from '../../../engine';
import { label, node } from '../../../ui';
import { BaseView } from '../../host/baseView';

/** Number of steps in the countdown, and seconds per step. */
const STEPS = 3;
const STEP_TIME = 0.5;
const POP_SCALE = 0.35;

/** Counts down before a fight resumes after an interruption, such as a phone call, so that the player can get ready. */
export class ResumeCountdown extends BaseView {
  private readonly count = this.find('lbl_resumeCountdown', Label);
  /** Engine time at which the fight resumes; 0 if no countdown is running. */
  private endTime = 0;

  override onLoad(): void {
    this.on('onReturnShow', this.begin);
    this.on('onTurnedUpright', this.begin);
  }

  private begin(): void {
    const { mgr_game } = this.gd;
    // There is no countdown outside a fight, or if the game is already paused.
    if (!mgr_game.playerTs || mgr_game.isPause) return;
    mgr_game.pauseGame();
    this.endTime = director.time + STEPS * STEP_TIME;
    this.count.node.active = true;
  }

  override update(): void {
    if (!this.endTime) return;
    const left = (this.endTime - director.time) / STEP_TIME;
    if (left > 0) {
      this.count.text = String(Math.ceil(left));
      this.count.node.scale = 1 + POP_SCALE * (left % 1);
      return;
    }
    this.endTime = 0;
    this.count.node.active = false;
    this.gd.mgr_game.resumeGame();
  }
}

export const resumeCountdown = node(
  'n_resumeCountdown',
  { y: 190 },
  [label('lbl_resumeCountdown', '', { style: 'big', size: 120, outline: 9, active: false })],
  [component(ResumeCountdown)],
);
