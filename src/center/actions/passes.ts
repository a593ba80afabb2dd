import { enums } from '../../configs';
import type { GD } from '../GD';
import { PASSES, passKind, type PassKind } from '../hub/passes';
import { mergeItems, claimableRewards, type TrackPlace } from '../rewardTracks';
import { failure, type ActionResult } from './result';

/** Claims levels of a small pass. `done` runs when all pop-ups are closed. */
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
  // A level with something that the player owns already stays unclaimed as a whole.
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

/** The pass's screen was closed: a finished pass may be replaced by the next one. */
export function renewFinishedPass(gd: GD, kind: PassKind): void {
  gd.renewPass(kind);
  gd.gameTool[PASSES[kind].badge]();
  // Buyers of the boss trial's pass have more attempts.
  gd.emit('onUpdateBossTestNum');
}

/** The same for the screen of the battle pass, which also holds the material pass. */
export function renewFinishedPasses(gd: GD): void {
  gd.isCanNextPassCheck();
  renewFinishedPass(gd, passKind.material);
}
