import { otherRow } from '../../configs';
import type { RankRewards } from '../../center/ladders/duelModes';
import { RankRewardsView, rankRewardsPopup } from './rankRewards';

/** Rewards for the ranks in the boss trial. They are never paid, because its leaderboard is unused. */
export class layer_rankBossTestReward extends RankRewardsView {
  static readonly prefab = rankRewardsPopup('layer_rankBossTestReward');

  protected override rewards(): readonly RankRewards[] {
    return this.gd.mgr_table.getT_otherConfig()[otherRow.bossTrialRanks].data;
  }
}
