/*
 * Supplies one row of the shared configuration table to RankRewardsView, which does the drawing.
 */
import { otherRow } from '../../configs';
import type { RankRewards } from '../../center/ladders/duelModes';
import { RankRewardsView, rankRewardsPopup } from './rankRewards';

/** Rewards at the end of the newcomers' ladder. */
export class layer_newPlayerRankReward extends RankRewardsView {
  static readonly prefab = rankRewardsPopup('layer_newPlayerRankReward');

  /**
   * Called by start in the base class, so the table is read when the popup opens.
   */
  protected override rewards(): readonly RankRewards[] {
    return this.gd.mgr_table.getT_otherConfig()[otherRow.newcomersRanks].data;
  }
}
