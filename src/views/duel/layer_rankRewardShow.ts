import { TierRewardsView, tierRewards } from './rankRewards';

/** What both ladders with tiers pay at the end of a round. */
export class layer_rankRewardShow extends TierRewardsView {
  static readonly prefab = tierRewards('layer_rankRewardShow');
}
