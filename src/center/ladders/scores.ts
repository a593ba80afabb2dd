import { callResult } from '../../libs/network/http';
import type { GD } from '../GD';
import type { ScoreDetails, PendingReport } from '../record';

/**
 * Reports the score of a run. It is safe to report a score again, because only the best one counts, but there is no
 * point once the season has ended.
 */
export function reportScore(
  gd: GD,
  { run, facts }: PendingReport,
  isFirstTry: boolean,
  done: (result: number) => void,
): void {
  const isStillOn = (facts as ScoreDetails).season === gd.netData.rankModeDt.curSeason;
  if (isFirstTry || (isStillOn && gd.isInRankSeason(gd.serverTime))) gd.VK_sendMyselfRankDt(run.score, done);
  else done(callResult.refused);
}
