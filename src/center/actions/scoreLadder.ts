import { enums } from '../../configs';
import type { GD } from '../GD';
import { parseReward } from '../gameTool/rewards';
import { ROUNDS_PER_SEASON } from '../hub/ladderRecords';
import type { ScoreLadderState } from '../hub/scoreLadder';
import { rewardsAt } from '../ladders/duelModes';
import { startRun } from '../sorties/start';
import { resendRunResults } from '../sorties/reports';
import { claim } from './claims';
import { failure, type ActionResult } from './result';

const { gameMode, tipStr } = enums;

/** Whether a season is running. Runs can start only during a season. */
export const isScoreSeason = (gd: GD): boolean =>
  gd.ad.disanfang.headInfo.isOpenRankGame && gd.isInRankSeason(gd.serverTime);

/**
 * Called before the ladder's screen opens. Resends lost reports and credits the rewards of their runs, then registers
 * the player.
 */
export const resendRunsAndJoin = (gd: GD, done: (result: number) => void): void =>
  resendRunResults(gd, gameMode.rank, () => gd.VK_sendMyselfRankDt(0, done));

/** Starts a fight against the boss of the player's tier. */
export function startScoreRun(gd: GD): ActionResult {
  const { curPart } = gd.netData.rankModeDt;
  return isScoreSeason(gd)
    ? startRun(gd, gameMode.rank, gd.mgr_table.get_gameRankConfig()[curPart].targetMap)
    : failure('该赛季已经结束!');
}

/** Claims the reward of the last finished round, once. The reward depends on the player's final tier and rank. */
export function claimScoreRound(gd: GD, { season, period, userRank }: ScoreLadderState): void {
  const round = period - 1;
  if (season !== gd.ad.disanfang.headInfo.rankSeason || round < 1 || round > ROUNDS_PER_SEASON) return;
  const tier = gd.mgr_table.get_gameRankConfig()[userRank.lastGrade + 1];
  const rewards = rewardsAt(tier?.seasonReward ?? [], userRank.lastRank);
  if (!rewards.length) return;
  claim(gd, {
    rewards: rewards.map(parseReward),
    isClaimable: () => !gd.netData.rankModeDt.getRewardSeason.includes(round),
    markClaimed: () => gd.setRankModeGradeReward(round),
  });
}

/** Loads the new season if the previous one has ended while the game was open. */
export const refreshSeason = (gd: GD, done: () => unknown): void => gd.fetchSeason(done);

export const boxState = { locked: 0, ready: 1, opened: 2 } as const;

export interface ScoreBox {
  /** Number of runs in a season that the player needs to unlock the box. */
  runs: number;
  rewards: readonly string[];
  state: (typeof boxState)[keyof typeof boxState];
}

/** The three boxes that reward players for taking part. They are the same in all tiers. */
export function scoreBoxes({ netData: { rankModeDt }, mgr_table }: GD): ScoreBox[] {
  const { box1, box2, box3 } = mgr_table.get_gameRankConfig()[1];
  return [box1, box2, box3].map(([count, ...items], i) => {
    const runs = Number(count);
    const isReached = rankModeDt.curRecordNum >= runs;
    const state = rankModeDt.allGetBox.includes(i) ? boxState.opened : isReached ? boxState.ready : boxState.locked;
    return { runs, rewards: items.map((item) => `${enums.commonType.item}_${item}`), state };
  });
}

export function openScoreBox(gd: GD, i: number, done: () => void): ActionResult {
  const box = (): ScoreBox => scoreBoxes(gd)[i];
  if (box().state === boxState.locked) return failure(tipStr.lockOfReward);
  return claim(gd, {
    rewards: box().rewards.map(parseReward),
    isClaimable: () => box().state === boxState.ready,
    markClaimed: () => gd.setBoxRewardInRankMode(i),
    done,
  });
}
