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
  isFilm?: boolean;
}

/** One step of days, levels or draws: what it gives, and gives besides to who has paid. */
export interface TrackStep {
  /** Number of the step, or its goal. */
  at: number;
  isReached: boolean;
  free: readonly TrackReward[];
  paid: readonly TrackReward[];
}

/** What a claim brings: all that waits on one track of a step comes together. */
export function waitingOn(steps: readonly TrackStep[], of: Track, at: number): CommonGetDt[] {
  const step = steps.find((one) => one.at === at);
  const rewards = (of === track.free ? step?.free : step?.paid) ?? [];
  return rewards.filter(({ state }) => state === rewardState.open).map(({ reward }) => reward);
}
