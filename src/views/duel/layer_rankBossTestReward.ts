import { otherRow } from '../../configs';
import type { RankRewards } from '../../center/ladders/duelModes';
import { RankRewardsView, rankRewardsPopup } from './rankRewards';

/** Rewards of the boss trial by rank. Nobody gets them: the trial has no ranking. */
export class layer_rankBossTestReward extends RankRewardsView {
  static readonly prefab = rankRewardsPopup('layer_rankBossTestReward');

  protected override rewards(): readonly RankRewards[] {
    return this.gd.mgr_table.getT_otherConfig()[otherRow.bossTrialRanks].data;
  }
}
