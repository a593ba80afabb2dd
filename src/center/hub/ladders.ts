import { settings } from '../../configs';
import { callResult } from '../../libs/network/http';
import { publisherSdk } from '../../libs/network/publisherSdk';
import type { GD } from '../GD';
import type { PvpLineup } from '../gameTool/lineups';
import { succeeded, type MaybeAnswer } from './account';
import { hubMixin } from './mixin';

/**
 * Receives the result of a request. 1: success. 2: refused. 3: no answer from the service. 4: the ranks have changed,
 * or a team must be uploaded first.
 */
export type LadderCallback<Data = undefined> = (result: number, data?: Data) => void;

/** A player on a ladder. `data` is the player's uploaded team as JSON. */
export interface LadderEntry {
  rank: number;
  /** The player's id, or 0 if no player has this rank. The opponent is then a dummy team. */
  userId: number;
  openid?: string;
  nickname: string;
  headpic: number | string;
  avatarFrame: number | string;
  /** The title to display. In a fight, the title in the uploaded team is used instead. */
  roleTitle: number | string;
  data: string;
}

interface LadderStanding {
  rank: number;
  lastRank: number;
  lastGrade?: number;
  /**
   * The factor by which the player fights better than a simulated player whose team is equally strong. The service
   * learns it from the player's duels.
   */
  edge?: number;
  data: string;
}

/** The ladder as returned by the service: the player's rank, and the best players in the player's group. */
export interface LadderState {
  season: number;
  userRank?: LadderStanding;
  rankList: LadderEntry[];
  /**
   * Only for the seasonal ladder: the tier (from 0) and the current round. If the round is above 7, the season is over.
   */
  grade?: number;
  period?: number;
  /** Only for the newcomers' ladder: the end of the season, and a status that is 0 once the ranks are final. */
  endDate?: number;
  status?: number;
}

/**
 * A duel in the player's log, started by either side. `userId` and `rank` belong to the player, and `winner` is the
 * winner's id. All other fields describe the opponent. `target` is 0 if the opponent has left the ladder.
 */
export interface FightLogEntry {
  userId: number;
  rank: number;
  target: number;
  targetRank: number;
  nickname: string;
  headIcon: number | string;
  avatarFrame: number | string;
  winner: number;
}

const BUSY_CODE = 10;
/** A response code that has its own result for some requests. For all other requests, it is an ordinary refusal. */
interface CodeWithResult {
  code: number;
  result: number;
}
const NO_TEAM: CodeWithResult = { code: 1614, result: callResult.noTeam };
const RANKS_MOVED: CodeWithResult = { code: 1617, result: callResult.ranksMoved };

type ErrorTexts = Readonly<Record<number, string>>;
const LADDER_ERRORS: ErrorTexts = {
  1: '接口body参数异常!',
  2: '用户不存在!',
  99: '服务器系统异常!',
  1510: '赛季未开放!',
  1511: '新赛季未开始!',
  1512: '用户段位数据异常!',
  1614: '请先上传阵容!',
};
const LOG_ERRORS: ErrorTexts = { 1510: '赛季未开始!', 1511: '赛季已结束!', 1512: '用户段位数据异常!' };
const NEWCOMER_REPORT_ERRORS: ErrorTexts = {
  ...LOG_ERRORS,
  1611: '到达次数上限!',
  1612: '上报异常!',
  1613: '对方正在战斗中，请稍后再试！',
  1614: '需要先上传阵容数据!',
  1615: '不能挑战比自己低的!',
  1616: '不能扫荡比自己高的!',
  1617: '排名数据已变更!',
};
const REPORT_ERRORS: ErrorTexts = {
  ...NEWCOMER_REPORT_ERRORS,
  20: '争霸赛未配置!',
  23: '本期已经进入结算时间!',
  25: '不能挑战/扫荡自己!',
};
const NEWCOMER_UPLOAD_ERRORS: ErrorTexts = {
  29: '阵容设置频繁，稍后重试!',
  1510: '赛季未开放!',
  1511: '新赛季未开始!',
  1512: '用户段位数据异常!',
  1611: '到达次数上限!',
};
const UPLOAD_ERRORS: ErrorTexts = {
  ...NEWCOMER_UPLOAD_ERRORS,
  23: '本期已经进入结算时间!',
  1511: '赛季已经结束!',
  1610: '到达次数上限!',
};

/**
 * Converts a response into a result and passes it to `done`. If there are `errorTexts`, a toast shows why the service
 * has refused the request.
 */
export function handleResponse<Data>(
  gd: GD,
  response: MaybeAnswer<Data>,
  done: LadderCallback<Data>,
  errorTexts?: ErrorTexts | false,
  codeWithResult?: CodeWithResult,
): void {
  if (response === callResult.noAnswer) return done(callResult.noAnswer);
  if (!response.code) return done(callResult.success, response.data);
  const text = errorTexts && errorTexts[response.code];
  if (text) gd.showTip(text);
  done(response.code === codeWithResult?.code ? codeWithResult.result : callResult.refused);
}

/** Who uploads a team to the newcomers' ladder. Uploads by the game don't count towards the player's daily limit. */
export const UPLOADED_BY = { player: 0, game: 1 } as const;

/**
 * The two ladders of duels. The account service hosts the seasonal one, and the game service hosts the one for
 * newcomers.
 */
export const ladders = hubMixin({
  /** The player's id at the game service. */
  openId(): string {
    const own = publisherSdk()?.Info.openId ?? String(this.ad.channel.userId);
    return this.isDebug && settings.debugOpenId ? settings.debugOpenId : own;
  },
  /** The player's profile, as other players see it in rankings. */
  boardIdentity(): { openid: string; nickname: string; headicon: number; avatarFrame: number; roleTitle: number } {
    const { playerName, playerHeadId, playerHeadFrameId, curUseRoleTitle } = this.netData;
    return {
      openid: this.openId(),
      nickname: playerName || `玩家${this.ad.channel.userId}`,
      headicon: Number(playerHeadId || 1),
      avatarFrame: Number(playerHeadFrameId || 1),
      roleTitle: Number(curUseRoleTitle),
    };
  },

  /** Calls the account service. If it is busy, the request is repeated up to `retries` times, by default `circleNum`. */
  askLadder<Data>(
    route: `/api/${string}`,
    body: unknown,
    done: (response: MaybeAnswer<Data>) => void,
    retries?: number,
  ): void {
    const left = retries ?? this.circleNum;
    this.askAccountService<Data>(route, body, (response) => {
      const isBusy = response !== callResult.noAnswer && response.code === BUSY_CODE;
      if (isBusy && left) return this.askLadder(route, body, done, left - 1);
      if (isBusy) this.showTip('请稍后再试!');
      done(response);
    });
  },

  // Seasons, rounds, tiers

  /**
   * Called before the arena opens. The service moves the player into the new season, and into the next tier if the
   * player has earned it.
   */
  upNextGroupPvPDt(done: LadderCallback): void {
    this.askLadder('/api/reportUpgradeLevel', {}, (response) => handleResponse(this, response, (code) => done(code)));
  },

  getCurRankListPvPDt(showsErrors: boolean, done: LadderCallback<LadderState>): void {
    const handleLadder = (response: MaybeAnswer<LadderState>): void => {
      if (succeeded(response) && response.data) {
        const { season, grade = 0 } = response.data;
        this.enterSeason(season);
        this.netData.pvpModeDt.curPart = grade + 1;
        this.sendNetData();
      }
      handleResponse(this, response, done, showsErrors && LADDER_ERRORS, NO_TEAM);
    };
    this.askAccountService('/api/getUserCompetitionDetail', {}, handleLadder, { method: 'GET' });
  },

  /** Uploads the player's team so that other players can challenge it. */
  upLoadPvPDt(team: PvpLineup | null, showsErrors: boolean, done: LadderCallback): void {
    const { playerName, playerHeadId, playerHeadFrameId, curUseRoleTitle, playerInfo } = this.netData;
    const body = {
      nickname: playerName || `玩家${this.ad.channel.userId}`,
      headicon: String(playerHeadId || 1),
      data: JSON.stringify(team),
      avatar_frame: String(playerHeadFrameId || 1),
      role_title: String(curUseRoleTitle),
      role_skin_id: playerInfo.curUseSkin,
    };
    this.askLadder('/api/reportLineUpData', body, (response) =>
      handleResponse(this, response, (code) => done(code), showsErrors && UPLOAD_ERRORS),
    );
  },

  /**
   * Reports a duel with another player. `type` is 0 for the start, 1 for the end and 2 for a sweep. Reports with the
   * same `knownId` count only once.
   */
  VK_sendMyselfPvPDt(
    userId: number,
    rank: number,
    type: number,
    result: number,
    showsErrors: boolean,
    done: LadderCallback,
    knownId?: number,
  ): void {
    const { mgr_game } = this;
    const id = knownId ?? (type === 1 ? mgr_game.sendMyselfPvPDtId : 0);
    const body = { id, target: userId, target_rank: rank, type, result };
    this.askLadder<{ id?: number }>('/api/reportChallengeData', body, (response) => {
      if (succeeded(response) && response.data?.id) mgr_game.sendMyselfPvPDtId = Number(response.data.id);
      handleResponse(this, response, (code) => done(code), showsErrors && REPORT_ERRORS, RANKS_MOVED);
    });
  },

  getPvPbattleRecord(showsErrors: boolean, done: LadderCallback<FightLogEntry[]>): void {
    const read = (response: MaybeAnswer<FightLogEntry[]>): void =>
      handleResponse(this, response, done, showsErrors && LOG_ERRORS);
    this.askAccountService('/api/getChallengeReport', {}, read, { method: 'GET' });
  },

  // Newcomers

  getCurRankListNewPvPDt(showsErrors: boolean, done: LadderCallback<LadderState>): void {
    this.askGameService<LadderState>('/default/QorvXrcb/reqRank', { openid: this.openId() }, (response) => {
      if (succeeded(response) && response.data) {
        Object.assign(this.netData.newPvpModeDt, { curPart: 1, curSeason: response.data.season });
        this.sendNetData();
      }
      handleResponse(this, response, done, showsErrors && { ...LADDER_ERRORS, 1511: '赛季已结束!' }, NO_TEAM);
    });
  },

  upLoadNewPvPDt(
    force: (typeof UPLOADED_BY)[keyof typeof UPLOADED_BY],
    team: PvpLineup | null,
    showsErrors: boolean,
    done: LadderCallback,
  ): void {
    const { playerInfo } = this.netData;
    const body = {
      ...this.boardIdentity(),
      roleSkinId: playerInfo.curUseSkin,
      data: JSON.stringify(team),
      force,
    };
    this.askGameService('/default/QorvXrcb/reportHeroData', body, (response) =>
      handleResponse(this, response, (code) => done(code), showsErrors && NEWCOMER_UPLOAD_ERRORS),
    );
  },

  /**
   * Reports a duel on the newcomers' ladder. The parameters have the same meaning as in `VK_sendMyselfPvPDt`. `target`
   * is the rival's user id or, for a sweep, the rival's open id.
   */
  VK_sendMyselfNewPvPDt(
    rank: number,
    result: number,
    userId: number,
    type: number,
    target: number | string,
    showsErrors: boolean,
    done: LadderCallback,
    id = 0,
  ): void {
    const body = { openid: this.openId(), target, targetRank: rank, type, section: userId ? 1 : 0, result, id };
    this.askGameService('/default/QorvXrcb/reportHeroFight', body, (response) =>
      handleResponse(this, response, (code) => done(code), showsErrors && NEWCOMER_REPORT_ERRORS, RANKS_MOVED),
    );
  },

  getNewPvPbattleRecord(showsErrors: boolean, done: LadderCallback<FightLogEntry[]>): void {
    this.askGameService<FightLogEntry[]>('/default/QorvXrcb/reqFightLog', { openid: this.openId() }, (response) =>
      handleResponse(this, response, done, showsErrors && LOG_ERRORS),
    );
  },
});
