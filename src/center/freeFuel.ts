import { enums } from '../configs';
import type { CommonGetDt } from '../libs/payloads';
import { signInDays } from './events/signIn';
import { chestsOf } from './events/taskLists';
import type { GD } from './GD';
import { passKind } from './hub/passes';
import { rewardState } from './record';
import type { TrackStep } from './rewardTracks';

interface Gift {
  /** A value of `rewardState`. */
  state: number;
  contents: readonly CommonGetDt[];
}

const onTracks = (steps: readonly TrackStep[]): Gift[] =>
  steps.flatMap(({ free, paid }) => [...free, ...paid].map(({ state, reward }) => ({ state, contents: [reward] })));

/** Gifts that may contain fuel, by the label of the button that opens their screen. */
const PLACES: Readonly<Record<string, (gd: GD) => readonly Gift[]>> = {
  通行证: (gd) => onTracks([...gd.battlePassLevels(), ...gd.passLevels(passKind.material)]),
  日常: (gd) => chestsOf(gd, 'daily'),
  签到: signInDays,
};

/** Finds fuel that the player can claim for free. Returns the first place where there is fuel, and its amount. */
export function freeFuel(gd: GD): { place: string; amount: number } | undefined {
  return Object.entries(PLACES)
    .map(([place, gifts]) => {
      const waiting = gifts(gd).flatMap(({ state, contents }) => (state === rewardState.claimable ? contents : []));
      const fuel = waiting.filter(
        ({ cType, cId }) => cType === enums.commonType.item && cId === enums.topValueType.oil,
      );
      return { place, amount: fuel.reduce((sum, { cNum }) => sum + cNum, 0) };
    })
    .find(({ amount }) => amount > 0);
}
