import { enums } from '../../configs';
import type { GD } from '../GD';
import { PASSES, passKind, type PassKind } from '../hub/passes';
import { mergeItems, claimableRewards, type TrackPlace } from '../rewardTracks';
import { failure, type ActionResult } from './result';

/** Claims level rewards of a small pass. `done` is called when all pop-ups are closed. */
export function claimPassLevels(
  gd: GD,
  kind: PassKind,
  places: readonly TrackPlace[],
  done?: () => void,
): ActionResult {
  const levels = gd.passLevels(kind);
  const waiting = places
    .map(({ track, goal }) => ({ track, goal, rewards: claimableRewards(levels, track, goal) }))
    .filter(({ rewards }) => rewards.length);
  if (!waiting.length) return failure();
  // If the player already owns one of the rewards at a place, all rewards at that place stay unclaimed.
  const open = waiting.filter(({ rewards }) => !rewards.some((reward) => gd.gameTool.isOwnedReward(reward)));
  if (!open.length) return failure(enums.tipStr.cantGet);
  const markClaimed = (): void => {
    for (const { track, goal } of open) gd.getPassCheckTypeReward(kind, track, goal);
    gd.emit('upDatePassCheckRed');
    gd.emit('upDateCardPassReward');
  };
  gd.gameTool.getCommonReward(mergeItems(open.flatMap(({ rewards }) => rewards)), markClaimed, done);
  return { ok: true };
}

/** Called when the pass's screen closes. Replaces a finished pass with the next one if possible. */
export function renewFinishedPass(gd: GD, kind: PassKind): void {
  gd.renewPass(kind);
  gd.gameTool[PASSES[kind].badge]();
  // The number of attempts in the boss trial depends on whether the player has bought its pass.
  gd.emit('onUpdateBossTestNum');
}

/** Replaces a finished battle pass and a finished material pass, which share a screen. */
export function renewFinishedPasses(gd: GD): void {
  gd.isCanNextPassCheck();
  renewFinishedPass(gd, passKind.material);
}
