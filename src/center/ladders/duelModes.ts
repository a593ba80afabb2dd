import { defines, enums, otherRow, type GameMode } from '../../configs';
import type { GD } from '../GD';
import type { FightLogEntry, LadderCallback, LadderEntry, LadderState } from '../hub/ladders';
import { ROUNDS_PER_SEASON } from '../hub/ladderRecords';
import type { DuelDetails, LadderRecord, PendingReport } from '../record/modes';

/** Values of `type` in reports to a ladder. */
const DUEL_BEGINS = 0;
const DUEL_ENDS = 1;
const DUEL_SWEPT = 2;

/** A range of ranks and its rewards: ["low_high", "kind_id_count", …]. */
export type RankRewards = readonly string[];

/** The player's reward for a finished round, or for the newcomers' season. */
interface DueReward {
  rewards: readonly string[];
  isClaimable(): boolean;
  markClaimed(): void;
}

/** What differs between the two duel ladders. */
export interface DuelMode {
  gameMode: GameMode;
  record(gd: GD): LadderRecord;
  dailyAttempts: number;
  /** Maximum difference between the player's rank and that of a rival. */
  maxChallengeDistance: number;
  rankedPlayers: number;
  isOpen(gd: GD): boolean;
  fetchLadder(gd: GD, showsErrors: boolean, done: LadderCallback<LadderState>): void;
  begin(gd: GD, rival: LadderEntry, done: LadderCallback): void;
  /** Reports the result of a duel, or a sweep. Only lower-ranked rivals can be swept. */
  report(gd: GD, duel: PendingReport, showsErrors: boolean, done: LadderCallback): void;
  log(gd: GD, done: LadderCallback<FightLogEntry[]>): void;
  /** Uses a dummy team as the rival. Called if no player has the challenged rank. */
  useDummyRival(gd: GD): void;
  dueReward(gd: GD, ladder: LadderState): DueReward | null;
  /** Row of `getT_otherConfig` that contains the rewards for a duel. */
  rewardRow: typeof otherRow.duels | typeof otherRow.newcomersDuels;
  /** End time of the season in milliseconds. */
  end(gd: GD): number | undefined;
  /** The player's tier, from 1. */
  tier(gd: GD, ladder: LadderState | null): number;
  /** Set only if the ladder has a single tier. */
  tierName?: string;
}

/** Returns the rewards of the first range that contains the rank. Rank 0 has none. */
export function rewardsAt(table: readonly RankRewards[], rank: number): readonly string[] {
  const row = table.find(([range]) => {
    const [first, last] = range.split('_').map(Number);
    return first <= rank && rank <= last;
  });
  return row?.slice(1) ?? [];
}

/**
 * Returns the reward for the last finished round, which depends on the player's final tier and rank and can be claimed
 * once.
 */
function roundReward(gd: GD, { season, period = 0, userRank }: LadderState): DueReward | null {
  const round = period - 1;
  if (season !== gd.ad.disanfang.headInfo.rankNumber || round < 1 || round > ROUNDS_PER_SEASON || !userRank)
    return null;
  const tier = gd.mgr_table.get_gamePvPConfig()[(userRank.lastGrade ?? 0) + 1];
  return {
    rewards: rewardsAt(tier?.seasonReward ?? [], userRank.lastRank),
    isClaimable: () => !gd.netData.pvpModeDt.getRewardSeason.includes(round),
    markClaimed: () => gd.setPvPModeGradeReward(round),
  };
}

export const DUEL_MODES: Readonly<Record<'duels' | 'newcomers', DuelMode>> = {
  duels: {
    gameMode: enums.gameMode.pvp,
    record: ({ netData }) => netData.pvpModeDt,
    dailyAttempts: defines.pvpModeGameNum,
    maxChallengeDistance: 5,
    rankedPlayers: 50,
    isOpen: (gd) => gd.ad.disanfang.headInfo.isOpenPeopleGame && gd.isInPvPSeason(gd.serverTime),
    fetchLadder(gd, showsErrors, done) {
      gd.updatePvPModeDt();
      gd.fetchSeason(() => gd.getCurRankListPvPDt(showsErrors, done));
    },
    begin: (gd, { userId, rank }, done) => gd.VK_sendMyselfPvPDt(userId, rank, DUEL_BEGINS, 0, true, done),
    report(gd, { run, facts, at }, showsErrors, done) {
      const { userId, rank, fight = 0, isSwept } = facts as DuelDetails;
      gd.VK_sendMyselfPvPDt(
        userId,
        rank,
        isSwept ? DUEL_SWEPT : DUEL_ENDS,
        Number(run.isWon),
        showsErrors,
        done,
        isSwept ? at : fight,
      );
    },
    log: (gd, done) => gd.getPvPbattleRecord(true, done),
    useDummyRival({ gameTool }) {
      gameTool.initCopyRoleDt();
      gameTool.pvpPushCopyRoleDt();
    },
    dueReward: roundReward,
    rewardRow: otherRow.duels,
    end: ({ mgr_game }) => mgr_game.gamePvPRoundTime[ROUNDS_PER_SEASON - 1],
    tier: ({ netData }, ladder) => {
      const isOver = (ladder?.period ?? 0) > ROUNDS_PER_SEASON;
      return Math.max(isOver ? (ladder!.userRank?.lastGrade ?? 0) + 1 : netData.pvpModeDt.curPart, 1);
    },
  },

  newcomers: {
    gameMode: enums.gameMode.newPlayerPvp,
    record: ({ netData }) => netData.newPvpModeDt,
    dailyAttempts: defines.newPlayerpvpModeGameNum,
    maxChallengeDistance: 10,
    rankedPlayers: 100,
    isOpen: ({ mgr_game }) => mgr_game.isInNewPlayerPvp !== 0 && mgr_game.newPlayerPvpIsOpen,
    fetchLadder: (gd, showsErrors, done) =>
      gd.getCurRankListNewPvPDt(showsErrors, (result, ladder) => {
        if (ladder?.endDate) gd.mgr_game.newPlayerPvpEndTime = ladder.endDate;
        // If there is no reward to claim, the ladder ends for this player immediately.
        if (ladder && DUEL_MODES.newcomers.dueReward(gd, ladder)?.rewards.length === 0) gd.setNewPvPModeGradeReward();
        done(result, ladder);
      }),
    begin: (gd, { userId, rank }, done) => gd.VK_sendMyselfNewPvPDt(rank, 0, userId, DUEL_BEGINS, userId, true, done),
    report(gd, { run, facts, at }, showsErrors, done) {
      const { userId, rank, openid = userId, isSwept } = facts as DuelDetails;
      const [type, target] = isSwept ? [DUEL_SWEPT, openid] : [DUEL_ENDS, userId];
      gd.VK_sendMyselfNewPvPDt(rank, Number(run.isWon), userId, type, target, showsErrors, done, at);
    },
    log: (gd, done) => gd.getNewPvPbattleRecord(true, done),
    useDummyRival({ gameTool }) {
      gameTool.initNewPvpCopyRoleDt();
      gameTool.newPlayerPvpPushCopyRoleDt();
    },
    dueReward: (gd, { status, userRank }) =>
      status || !userRank
        ? null
        : {
            rewards: rewardsAt(gd.mgr_table.getT_otherConfig()[otherRow.newcomersRanks].data, userRank.rank),
            isClaimable: () => !gd.netData.newPvpModeDt.isGetReward,
            markClaimed: () => gd.setNewPvPModeGradeReward(),
          },
    rewardRow: otherRow.newcomersDuels,
    end: ({ mgr_game }) => mgr_game.newPlayerPvpEndTime,
    tier: () => 1,
    tierName: '新手组',
  },
};
