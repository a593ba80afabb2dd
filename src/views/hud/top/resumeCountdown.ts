import { component, director, Label } from '../../../engine';
import { label, node } from '../../../ui';
import { BaseView } from '../../host/baseView';

/** Seconds that somebody has who comes back into a fight, in so many steps. */
const STEPS = 3;
const STEP_TIME = 0.5;
const POP_SCALE = 0.35;

/** After a call nobody is bitten before his thumb is back. */
export class ResumeCountdown extends BaseView {
  private readonly count = this.find('lbl_breath', Label);
  /** When the fight goes on. */
  private until = 0;

  override onLoad(): void {
    this.on('onReturnShow', this.take);
    this.on('onTurnedUpright', this.take);
  }

  private take(): void {
    const { mgr_game } = this.gd;
    // Another pause is breath enough.
    if (!mgr_game.playerTs || mgr_game.isPause) return;
    mgr_game.pauseGame();
    this.until = director.time + STEPS * STEP_TIME;
    this.count.node.active = true;
  }

  override update(): void {
    if (!this.until) return;
    const left = (this.until - director.time) / STEP_TIME;
    if (left > 0) {
      this.count.text = String(Math.ceil(left));
      this.count.node.scale = 1 + POP_SCALE * (left % 1);
      return;
    }
    this.until = 0;
    this.count.node.active = false;
    this.gd.mgr_game.resumeGame();
  }
}

export const resumeCountdown = node(
  'n_breath',
  { y: 190 },
  [label('lbl_breath', '', { style: 'big', size: 120, outline: 9, active: false })],
  [component(ResumeCountdown)],
);
