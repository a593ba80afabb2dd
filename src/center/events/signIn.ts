import { otherRow } from '../../configs';
import type { CommonGetDt } from '../../libs/payloads';
import type { GD } from '../GD';
import { parseItem } from '../gameTool/rewards';
import { rewardState } from '../record';

interface SignInDay {
  /** A value of `rewardState`. */
  state: number;
  contents: CommonGetDt[];
}

/** The seven sign-in gifts. On each day of play, the player can claim the next one, so missed days don't matter. */
export function signInDays({ mgr_table, netData }: GD): SignInDay[] {
  const { isFirstSignWeek, signInRecord } = netData;
  const { num, signInnum } = signInRecord;
  const gifts =
    mgr_table.getT_otherConfig()[isFirstSignWeek ? otherRow.firstSignInWeek : otherRow.laterSignInWeeks].data;
  return gifts.map((gift, day) => {
    const next = day === signInnum && num > 0 ? rewardState.claimable : rewardState.locked;
    return { state: day < signInnum ? rewardState.claimed : next, contents: [gift].flat().map(parseItem) };
  });
}
