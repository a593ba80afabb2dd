import { defines, enums, otherRow, type GameMode } from '../../configs';
import type { GD } from '../GD';
import type { FightLogEntry, LadderCallback, LadderEntry, LadderState } from '../hub/ladders';
import { ROUNDS_PER_SEASON } from '../hub/ladderRecords';
import type { DuelDetails, LadderRecord, PendingReport } from '../record/modes';

/** `type` of a duel in reports to a ladder. */
const DUEL_BEGINS = 0;
const DUEL_ENDS = 1;
const DUEL_SWEPT = 2;

/** Rewards for a range of ranks: ["low_high", "kind_id_count", …]. */
export type RankRewards = readonly string[];

/** Rewards for the player's rank (of a round, or of the newcomers' season), and how they are marked as claimed. */
interface DueReward {
  rewards: readonly string[];
  isClaimable(): boolean;
  markClaimed(): void;
}

/** What differs between the two ladders of duels. */
export interface DuelMode {
  gameMode: GameMode;
  record(gd: GD): LadderRecord;
  dailyAttempts: number;
  /** Ranks above his own that the player may challenge, and number of players in the ranking. */
  maxChallengeDistance: number;
  rankedPlayers: number;
  isOpen(gd: GD): boolean;
  fetchLadder(gd: GD, showsErrors: boolean, done: LadderCallback<LadderState>): void;
  begin(gd: GD, rival: LadderEntry, done: LadderCallback): void;
  /** Reports the result of a duel, or that a rival with a worse rank was swept. */
  report(gd: GD, duel: PendingReport, showsErrors: boolean, done: LadderCallback): void;
  log(gd: GD, done: LadderCallback<FightLogEntry[]>): void;
  /** Makes a dummy the rival, for a place that no player holds. */
  useDummyRival(gd: GD): void;
  dueReward(gd: GD, ladder: LadderState): DueReward | null;
  /** Row of the table `getT_otherConfig` with the rewards for a fight. */
  rewardRow: typeof otherRow.duels | typeof otherRow.newcomersDuels;
  /** End of the season, in milliseconds. */
  end(gd: GD): number | undefined;
  /** The player's tier, from 1. */
  tier(gd: GD, ladder: LadderState | null): number;
  /** Name of the only tier, for a ladder without several. */
  tierName?: string;
}

/** Rewards of the first range with that rank; rank 0 gets none. */
export function rewardsAt(table: readonly RankRewards[], rank: number): readonly string[] {
  const row = table.find(([range]) => {
    const [first, last] = range.split('_').map(Number);
    return first <= rank && rank <= last;
  });
  return row?.slice(1) ?? [];
}

/** The last finished round pays once, by the player's final tier and rank. */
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
        // Without a reward to claim the ladder is over for this player, too.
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
