import { callResult } from '../../libs/network/http';
import type { GD } from '../GD';
import type { ScoreDetails, PendingReport } from '../record';

/**
 * Reports the score of a run. Reports can be repeated safely, because only the best score counts. If the season has
 * ended, a score isn't reported again.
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
