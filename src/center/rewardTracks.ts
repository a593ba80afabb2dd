import { enums } from '../configs';
import type { CommonGetDt } from '../libs/payloads';
import { rewardState } from './record';

export const track = { free: 0, paid: 1 } as const;
export type Track = (typeof track)[keyof typeof track];

/** A reward on a track, and where the player stands with it. */
export interface TrackReward {
  reward: CommonGetDt;
  /** Of `rewardState`. */
  state: number;
  /** It is given for a video. */
  byVideo?: boolean;
}

/** One step of days, levels or draws: what it gives, and gives besides to who has paid. */
export interface TrackStep {
  /** Number of the step, or its goal. */
  at: number;
  isReached: boolean;
  free: readonly TrackReward[];
  paid: readonly TrackReward[];
}

/** One track of a step: what it gives is claimed together. */
export interface TrackPlace {
  of: Track;
  at: number;
}

/** What a claim brings: all that waits on one track of a step comes together. */
export function claimableRewards(steps: readonly TrackStep[], of: Track, at: number): CommonGetDt[] {
  const step = steps.find((one) => one.at === at);
  const rewards = (of === track.free ? step?.free : step?.paid) ?? [];
  return rewards.filter(({ state }) => state === rewardState.open).map(({ reward }) => reward);
}

/** Where something waits that asks for nothing more than a tap. */
export function claimablePlaces(steps: readonly TrackStep[]): TrackPlace[] {
  const isOpen = (rewards: readonly TrackReward[]): boolean => {
    const waiting = rewards.filter(({ state }) => state === rewardState.open);
    return waiting.length > 0 && !waiting.some(({ byVideo }) => byVideo);
  };
  return steps.flatMap(({ at, free, paid }) => [
    ...(isOpen(free) ? [{ of: track.free, at }] : []),
    ...(isOpen(paid) ? [{ of: track.paid, at }] : []),
  ]);
}

/** Items of several claims: those that are alike come as one. */
export function sumItems(rewards: readonly CommonGetDt[]): CommonGetDt[] {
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
