import type { GD } from '../GD';
import type { EventRewards } from '../gameMgr/features';
import type { GameMgr } from '../gameMgr/GameMgr';
import { parseReward } from '../gameTool/rewards';
import { addOnce } from '../hub/bags';
import type { TrackKind, TrackReward } from '../rewardTracks';
import { rewardState, type ActivitySignState, type NetData, type Time } from '../record';

/** Sign-in rewards of an event. Each day on which the player signs in unlocks one free reward and several paid ones. */
export interface SignTrack {
  /** The products that unlock the paid rewards. Either of them is enough. */
  product: string;
  secondProduct?: string;
  /** Price in gems for unlocking the next day early. */
  dayPrice: number;
  state(netData: NetData): { superGift: boolean; signDay: number };
  /** The part of the save that contains the time of the last counted sign-in. */
  recordWithLoginTime(netData: NetData): { lastLoginTime: Time };
  days(gd: GD): number;
  /** Rewards of a day, starting with the free one. `day` starts at 1. */
  rewards(gd: GD, day: number): TrackReward[];
  unlockPaid(gd: GD): void;
  openNextDay(gd: GD): void;
  /** Loads the rewards, even after the end of the event. */
  loadRewards?(gd: GD): void;
  markClaimed(gd: GD, track: TrackKind, day: number): void;
}

type TrackSale = Pick<SignTrack, 'product' | 'secondProduct' | 'dayPrice' | 'recordWithLoginTime'>;

/** Creates the sign-in rewards of an event. The save lists the days whose rewards have been claimed. */
export function usualSignTrack(
  sale: TrackSale,
  state: (netData: NetData) => ActivitySignState,
  rewardsOf: (game: GameMgr) => EventRewards,
  loadRewards: (gd: GD) => void,
): SignTrack {
  const stateOf = (signState: ActivitySignState, claimed: readonly number[], day: number): number => {
    if (claimed.includes(day)) return rewardState.claimed;
    return signState.signDay >= day ? rewardState.claimable : rewardState.locked;
  };
  const days = (gd: GD): number => rewardsOf(gd.mgr_game).signReward.length;
  return {
    ...sale,
    state,
    loadRewards,
    days,
    rewards(gd, day) {
      const signState = state(gd.netData);
      const { signReward, signBuyReward } = rewardsOf(gd.mgr_game);
      const paid = signState.superGift ? stateOf(signState, signState.moneyReward, day) : rewardState.notBought;
      return [
        { reward: parseReward(signReward[day - 1]), state: stateOf(signState, signState.freeReward, day) },
        ...(signBuyReward[day] ?? []).map((text) => ({ reward: parseReward(text), state: paid })),
      ];
    },
    unlockPaid(gd) {
      state(gd.netData).superGift = true;
    },
    openNextDay(gd) {
      const signState = state(gd.netData);
      if (signState.signDay < days(gd)) signState.signDay++;
    },
    markClaimed(gd, track, day) {
      const { freeReward, moneyReward } = state(gd.netData);
      addOnce(track ? moneyReward : freeReward, day);
    },
  };
}

/** Creates the sign-in rewards of the celebration. The save contains each reward with its state. */
export const celebrationTrack = (sale: TrackSale): SignTrack => ({
  ...sale,
  state: (netData) => netData.celebrationInfo.celebrateSignInfo,
  days: (gd) => Object.keys(gd.netData.celebrationInfo.celebrateSignInfo.freeReward).length,
  rewards(gd, day) {
    const { freeReward, moneyReward } = gd.netData.celebrationInfo.celebrateSignInfo;
    return [freeReward[day] ?? [], moneyReward[day] ?? []].flat().map(({ type, id, num, status }) => ({
      reward: { cType: type, cId: id, cNum: num },
      state: status,
    }));
  },
  unlockPaid: (gd) => gd.activationCelebrateSign(),
  openNextDay: (gd) => gd.addCelebrateSignDay(),
  markClaimed: (gd, track, day) => gd.upDateRewardSatuts(track, day),
});
