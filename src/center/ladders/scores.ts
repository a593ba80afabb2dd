import { callResult } from '../../libs/network/http';
import type { GD } from '../GD';
import type { ScoreContext, PendingReport } from '../record';

/**
 * Tells the score ladder how a run has ended. The best counts, so it may have heard of it before; another season has
 * nothing to do with it.
 */
export function reportScore(
  gd: GD,
  { run, facts }: PendingReport,
  isFirst: boolean,
  done: (result: number) => void,
): void {
  const isStillOn = (facts as ScoreContext).season === gd.netData.rankModeDt.curSeason;
  if (isFirst || (isStillOn && gd.isInRankSeason(gd.serverTime))) gd.VK_sendMyselfRankDt(run.score, done);
  else done(callResult.refused);
}
