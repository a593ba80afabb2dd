/*
 * Shows a leaderboard whose score is a completed level instead of a number. Both the listed
 * players and the player's own row get their text from `reached`.
 */
import type { ProgressEntry, ProgressBoard } from '../../center/hub/scoreLadder';
import { Leaderboard, leaderboard, rankedWithoutScore, LAST_SHOWN_RANK, validEntries } from './ranking';

/** Leaderboard of the cataclysm, by completed levels. Currently unused. */
export class ui_rankList2 extends Leaderboard {
  static readonly prefab = leaderboard('ui_rankList2', '灾变排行', null);

  show({ userRank, rankList }: ProgressBoard<ProgressEntry & { maxLevel: number }>): void {
    const { curLevelId } = this.gd.netData.gameModeCataclysmDt;
    const ranked = validEntries(rankList).map((entry, i) => ({
      ...rankedWithoutScore(entry, i),
      score: this.reached(entry.maxLevel),
    }));
    // Rank 100 is still shown as a number, while 101, 0 or a player without a completed level
    // gives "100+".
    const isListed = userRank > 0 && userRank <= LAST_SHOWN_RANK && curLevelId > 0;
    this.fill(ranked, { rank: isListed ? String(userRank) : `${LAST_SHOWN_RANK}+`, score: this.reached(curLevelId) });
  }

  private reached(level: number): string {
    // A level without a config row, such as one not yet reached, falls back to the text for none.
    const row = this.gd.mgr_table.getT_cataclysmConfig()[level];
    return row ? `通关${row.partNum}_${row.levelId}` : '无';
  }
}
