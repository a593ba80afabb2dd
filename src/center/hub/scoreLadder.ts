import { DAY } from '../record';
import type { MaybeAnswer } from './account';
import { succeeded } from './account';
import { ROUNDS_PER_SEASON } from './ladderRecords';
import { handleResponse, type LadderCallback } from './ladders';
import { hubMixin } from './mixin';
import { ROUND_DAYS } from './seasons';

/** A player on the score ladder. `data` contains the player's skin and weapon. */
export interface ScoreEntry {
  userId: number;
  nickname: string;
  headpic: number;
  avatarFrame: number;
  roleTitle: number;
  score: number;
  data?: string;
}

export interface ScoreLadderState {
  season: number;
  /** The current round. If it is above 7, the season is over. */
  period: number;
  /**
   * The player's own result. `rank` is 0 for a player without a rank. `lastRank` and `lastGrade` are the rank and the
   * tier (from 0) in the previous round.
   */
  userRank: { rank: number; score: number; lastGrade: number; lastRank: number };
  rankList: ScoreEntry[];
}

/** A player in a ranking by levels won or damage dealt. */
export interface ProgressEntry extends Omit<ScoreEntry, 'score' | 'headpic' | 'data'> {
  headicon: number;
  roleSkinId: number;
  /** Row of the player's melee weapon in the weapon table. */
  meleeWid: number;
}
export interface ProgressBoard<Entry extends ProgressEntry> {
  userRank: number;
  rankList: Entry[];
}

const ERROR_TEXTS = {
  1: '状态异常1!',
  2: '用户数据异常!',
  3: '状态异常3!',
  99: '状态异常2!',
  1510: '赛季未开放!',
  1511: '新赛季未开始!',
  1512: '用户段位数据异常!',
};

/**
 * The score ladder, which is off by default. It ranks each player's best run of the season, separately for each tier.
 */
export const scoreLadder = hubMixin({
  // Seasons

  isInRankSeason(time: number): boolean {
    const roundEnds = this.mgr_game.gameRankRoundTime;
    return (
      roundEnds.length === ROUNDS_PER_SEASON &&
      time >= this.ad.disanfang.headInfo.rankSeasonTime &&
      time <= roundEnds[ROUNDS_PER_SEASON - 1]
    );
  },

  /**
   * Called when the game starts, at midnight, and after a season has ended. Begins a new season and resets the daily
   * attempts.
   */
  updateRankModeDt(): void {
    const { isOpenRankGame, rankSeason, rankSeasonTime } = this.ad.disanfang.headInfo;
    const { rankModeDt } = this.netData;
    this.mgr_game.gameRankRoundTime = isOpenRankGame
      ? Array.from({ length: ROUNDS_PER_SEASON }, (_, i) => rankSeasonTime + (i + 1) * ROUND_DAYS * DAY)
      : [];
    if (!isOpenRankGame) return;
    if (rankModeDt.curSeason < rankSeason) this.enterRankSeason(rankSeason);
    if (!this.isInRankSeason(this.serverTime) || this.mgr_tool.isToday(rankModeDt.dayTime, this.serverTime)) return;
    Object.assign(rankModeDt, { curUseNum: 0, dayTime: this.serverTime });
  },
  /**
   * Resets the record for a new season, but keeps the team. Called when a new season appears in the switches or in the
   * ladder's response.
   */
  enterRankSeason(season: number): void {
    const { rankModeDt } = this.netData;
    if (rankModeDt.curSeason === season) return;
    // All three attempts count as used until the daily reset adds new ones.
    const fresh = { curSeason: season, curPart: 1, curUseNum: 3, curRecordNum: 0, curRecordScore: 0, dayTime: 0 };
    Object.assign(rankModeDt, fresh, { allGetBox: [], getRewardSeason: [] });
  },

  // Requests

  /**
   * Reports the score of a run. `done` receives 1 if the service has accepted it, 2 if the service has refused it, and
   * 3 if there was no answer.
   */
  VK_sendMyselfRankDt(score: number, done: LadderCallback): void {
    const { playerInfo, weaponBag } = this.netData;
    const meleeWId = weaponBag[playerInfo.weapon_melee]?.type ?? 0;
    const body = {
      ...this.boardIdentity(),
      score,
      data: JSON.stringify({ meleeWId, roleSkinId: playerInfo.curUseSkin }),
    };
    interface ScoreAnswer {
      timestamp: number;
      grade: number;
      score: number;
      season: number;
    }
    const handleAnswer = (response: MaybeAnswer<ScoreAnswer>): void => {
      if (succeeded(response) && response.data) {
        const { timestamp, grade, season, score: best } = response.data;
        this.getServerTimeOff(timestamp);
        this.enterRankSeason(season);
        Object.assign(this.netData.rankModeDt, { curPart: grade + 1, curRecordScore: best });
        this.sendNetData();
      }
      handleResponse(this, response, (result) => done(result), ERROR_TEXTS);
    };
    this.askGameService<ScoreAnswer>('/default/qorvGradeChallenge/saveRank', body, handleAnswer);
  },

  getCurRankListDt(showsErrors: boolean, done: LadderCallback<ScoreLadderState>): void {
    this.askGameService<ScoreLadderState>(
      '/default/qorvGradeChallenge/reqRank',
      { openid: this.openId() },
      (response) => handleResponse(this, response, done, showsErrors && ERROR_TEXTS),
    );
  },
});
