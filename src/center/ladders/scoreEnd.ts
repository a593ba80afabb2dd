import type { GD } from '../GD';
import type { SentScore } from '../record/modes';
import { tierOf } from '../sorties/tiers';
import { payLate, tell, unanswered } from './told';

/** What a run pays in that tier of the ladder. */
export const scorePay = ({ mgr_table }: GD, { part, score }: Pick<SentScore, 'part' | 'score'>): readonly string[] =>
  tierOf(mgr_table.get_gameRankConfig()[part].killReward, score);

/** Tells the ladder the score of a run. */
export function tellScore(gd: GD, score: number, done: (result: number) => void): void {
  const { curSeason: season, curPart: part } = gd.netData.rankModeDt;
  tell(
    () => gd.netData.rankModeDt,
    { season, part, score },
    (told) => gd.VK_sendMyselfRankDt(score, told),
    done,
  );
}

/**
 * Before its screen opens the ladder hears who comes. A run whose answer came when the game was closed goes along, and is
 * paid: the best score counts, so it may have heard of it before. Another season has nothing to do with it.
 */
export function greetScoreLadder(gd: GD, done: (result: number) => void): void {
  const { rankModeDt } = gd.netData;
  const run = unanswered(rankModeDt);
  const isStillOn = run?.season === rankModeDt.curSeason && gd.isInRankSeason(gd.serverTime);
  gd.VK_sendMyselfRankDt(run && isStillOn ? run.score : 0, (result) => {
    done(result);
    if (run) payLate(gd, gd.netData.rankModeDt, run, result, scorePay(gd, run));
  });
}
