import { callResult } from '../../libs/network/http';
import type { GD } from '../GD';
import type { ScoreDetails, PendingReport } from '../record';

/** Reports a run's score. Repeating it does no harm, since the best one counts; scores of an old season are dropped. */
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
