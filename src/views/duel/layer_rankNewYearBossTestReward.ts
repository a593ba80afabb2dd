/*
 * Supplies the spring trial's row of the shared configuration table to RankRewardsView, which does
 * the drawing.
 */
import { otherRow } from '../../configs';
import type { RankRewards } from '../../center/ladders/duelModes';
import { RankRewardsView, rankRewardsPopup } from './rankRewards';

/** Rewards for the ranks in the spring trial. */
export class layer_rankNewYearBossTestReward extends RankRewardsView {
  static readonly prefab = rankRewardsPopup('layer_rankNewYearBossTestReward');

  /**
   * Called once by the inherited start, so the table is read when the popup opens.
   */
  protected override rewards(): readonly RankRewards[] {
    return this.gd.mgr_table.getT_otherConfig()[otherRow.springTrialRanks].data;
  }
}
