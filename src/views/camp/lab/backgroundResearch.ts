import { canResearch, researchCard, researchAndCountForTasks } from '../../../center/actions/camp';
import { defines } from '../../../configs';
import { BaseView } from '../../host/baseView';

/** Continues automatic research after the player has left the lab. */
export class BackgroundResearch extends BaseView {
  override onLoad(): void {
    this.on('onInstituteGachaPlay', this.onInstituteGachaPlay_cb);
  }

  /** `instituteGachaNum` is the number of remaining draws. 0 ends the research. */
  private onInstituteGachaPlay_cb(): void {
    const { gd } = this;
    this.unschedule(this.isPlayInstituteGacha);
    const row = gd.labRow();
    if (gd.mgr_game.instituteGachaNum <= 0 || !row) return;
    this.schedule(this.isPlayInstituteGacha, (defines.instituteSpeed - 1) / row.spineSpeed + 1);
  }

  /** Draws the next card. */
  private isPlayInstituteGacha(): void {
    const { gd } = this;
    const { mgr_game } = gd;
    const research = mgr_game.isResearchSeriesStart ? researchAndCountForTasks : researchCard;
    if (research(gd, true).ok) {
      mgr_game.instituteGachaNum--;
      mgr_game.isResearchSeriesStart = false;
    }
    if (!canResearch(gd).ok) mgr_game.instituteGachaNum = 0;
    if (mgr_game.instituteGachaNum <= 0) this.unschedule(this.isPlayInstituteGacha);
  }
}
