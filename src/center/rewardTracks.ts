import { enums } from '../configs';
import type { CommonGetDt } from '../libs/payloads';
import { rewardState } from './record';

export const trackKind = { free: 0, paid: 1 } as const;
export type TrackKind = (typeof trackKind)[keyof typeof trackKind];

/** A reward on a track, and whether it can be claimed. */
export interface TrackReward {
  reward: CommonGetDt;
  /** Of `rewardState`. */
  state: number;
  /** It is only given after a rewarded video. */
  byVideo?: boolean;
}

/** One step of sign-in days, levels or draws, with its free and its paid rewards. */
export interface TrackStep {
  /** The day, level or number of draws that reaches it. */
  goal: number;
  isReached: boolean;
  free: readonly TrackReward[];
  paid: readonly TrackReward[];
}

/** The free or the paid rewards of one step, which are claimed together. */
export interface TrackPlace {
  track: TrackKind;
  goal: number;
}

/** What a claim brings: everything on one track of a step that waits to be claimed. */
export function claimableRewards(steps: readonly TrackStep[], track: TrackKind, goal: number): CommonGetDt[] {
  const step = steps.find((one) => one.goal === goal);
  const rewards = (track === trackKind.free ? step?.free : step?.paid) ?? [];
  return rewards.filter(({ state }) => state === rewardState.claimable).map(({ reward }) => reward);
}

/** Where something can be claimed by a tap, without a video. */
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

/** Adds up equal items of several claims. */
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
