import { TierRewardsView, tierRewardsPopup } from './rankRewards';

/** Rewards at the end of a round, for both ladders with tiers. */
export class layer_rankRewardShow extends TierRewardsView {
  static readonly prefab = tierRewardsPopup('layer_rankRewardShow');
}
