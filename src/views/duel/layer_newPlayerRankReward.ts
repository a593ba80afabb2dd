import type { RankRewards } from '../../center/ladders/arenas';
import { RankRewardsView, rankRewards } from './rankRewards';

/** What the newcomers' ladder pays at its end. */
export class layer_newPlayerRankReward extends RankRewardsView {
  static readonly prefab = rankRewards('layer_newPlayerRankReward');

  protected override rewards(): readonly RankRewards[] {
    return this.gd.mgr_table.getT_otherConfig()[35].data;
  }
}
