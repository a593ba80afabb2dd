import { enums } from '../configs';
import type { CommonGetDt } from '../libs/payloads';
import { rewardState } from './record';

export const trackKind = { free: 0, paid: 1 } as const;
export type TrackKind = (typeof trackKind)[keyof typeof trackKind];

/** A reward on a track, and whether it can be claimed. */
export interface TrackReward {
  reward: CommonGetDt;
  /** A value of `rewardState`. */
  state: number;
  /** Whether the player must watch a video to claim the reward. */
  byVideo?: boolean;
}

/** A step of a reward track, such as a sign-in day or a level, with its free and paid rewards. */
export interface TrackStep {
  /** The day, level or count at which the step is reached. */
  goal: number;
  isReached: boolean;
  free: readonly TrackReward[];
  paid: readonly TrackReward[];
}

/** Identifies the free or the paid rewards of a step, which are claimed together. */
export interface TrackPlace {
  track: TrackKind;
  goal: number;
}

/** Returns the free or paid rewards of a step that can be claimed now. */
export function claimableRewards(steps: readonly TrackStep[], track: TrackKind, goal: number): CommonGetDt[] {
  const step = steps.find((one) => one.goal === goal);
  const rewards = (track === trackKind.free ? step?.free : step?.paid) ?? [];
  return rewards.filter(({ state }) => state === rewardState.claimable).map(({ reward }) => reward);
}

/** Returns all places with rewards that can be claimed without watching a video. */
export function claimablePlaces(steps: readonly TrackStep[]): TrackPlace[] {
  const isClaimable = (rewards: readonly TrackReward[]): boolean => {
    const waiting = rewards.filter(({ state }) => state === rewardState.claimable);
    return waiting.length > 0 && !waiting.some(({ byVideo }) => byVideo);
  };
  return steps.flatMap(({ goal, free, paid }) => [
    ...(isClaimable(free) ? [{ track: trackKind.free, goal }] : []),
    ...(isClaimable(paid) ? [{ track: trackKind.paid, goal }] : []),
  ]);
}

/** Combines rewards from several claims, adding up amounts of the same resource. */
export function mergeItems(rewards: readonly CommonGetDt[]): CommonGetDt[] {
  const sums = new Map<number, CommonGetDt>();
  return rewards.flatMap((reward) => {
    const sum = reward.cType === enums.commonType.item && sums.get(reward.cId);
    if (sum) {
      sum.cNum += reward.cNum;
      return [];
    }
    const first = { ...reward };
    if (reward.cType === enums.commonType.item) sums.set(reward.cId, first);
    return [first];
  });
}
