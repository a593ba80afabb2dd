import type { RankRewards } from '../../center/ladders/arenas';
import { RankRewardsView, rankRewards } from './rankRewards';

/** What the spring trial pays by rank. */
export class layer_rankNewYearBossTestReward extends RankRewardsView {
  static readonly prefab = rankRewards('layer_rankNewYearBossTestReward');

  protected override rewards(): readonly RankRewards[] {
    return this.gd.mgr_table.getT_otherConfig()[32].data;
  }
}
