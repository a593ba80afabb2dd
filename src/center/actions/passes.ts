import { enums } from '../../configs';
import type { GD } from '../GD';
import type { PassKind } from '../hub/passes';
import { waitingOn, type Track } from '../tracks';
import { refuse, type Outcome } from './outcome';

/** All that a small pass holds for a level on one track. `done` when nothing of it is open any more. */
export function claimPassLevel(gd: GD, kind: PassKind, of: Track, level: number, done?: () => void): Outcome {
  const rewards = waitingOn(gd.passLevels(kind), of, level);
  if (!rewards.length) return refuse();
  // What comes only once keeps the others waiting, too.
  if (rewards.some((reward) => gd.gameTool.isOwnedReward(reward))) return refuse(enums.tipStr.cantGet);
  const got = (): void => {
    gd.getPassCheckTypeReward(kind, of, level);
    gd.emit('upDatePassCheckRed');
    gd.emit('upDateCardPassReward');
  };
  gd.gameTool.getCommonReward(rewards, got, done);
  return { ok: true };
}
