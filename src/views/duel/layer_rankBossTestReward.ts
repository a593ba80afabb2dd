import type { RankRewards } from '../../center/ladders/arenas';
import { RankRewardsView, rankRewards } from './rankRewards';

/** What the boss trial pays by rank. */
export class layer_rankBossTestReward extends RankRewardsView {
  static readonly prefab = rankRewards('layer_rankBossTestReward');

  protected override rewards(): readonly RankRewards[] {
    return this.gd.mgr_table.getT_otherConfig()[28].data;
  }
}
