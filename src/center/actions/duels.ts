import { enums } from '../../configs';
import { callResult } from '../../libs/network/http';
import { lineupStrength } from '../duelStrength';
import type { ExchangeGoods } from '../events/events';
import type { GD } from '../GD';
import { parseReward } from '../gameTool/rewards';
import { UPLOADED_BY, type LadderEntry, type LadderState } from '../hub/ladders';
import type { DuelMode } from '../ladders/duelModes';
import { startRun } from '../sorties/start';
import { SIDE_MODES } from '../sorties/sideModes';
import { grantRewards } from '../sorties/rewards';
import { hasOpenReport, resendRunResults, reportRun } from '../sorties/reports';
import { claim } from './claims';
import { balanceOf, canSpend, deduct, failure, type ActionResult } from './result';

const LEADER_UID = 0;
const SEASON_OVER_TIP = '该赛季已经结束!';

/**
 * Fetches the ladder, loads the player's uploaded team from it, and pays out the reward that is due for the player's
 * rank.
 */
export function fetchLadderAndReward(
  gd: GD,
  duelMode: DuelMode,
  done: (result: number, ladder?: LadderState) => void,
): void {
  const { gameTool } = gd;
  const handleLadder = (result: number, ladder?: LadderState): void => {
    if (result !== callResult.success || !ladder) return done(result, ladder);
    const prize = duelMode.dueReward(gd, ladder);
    if (prize?.rewards.length) claim(gd, { ...prize, rewards: prize.rewards.map(parseReward) });
    if (ladder.userRank) {
      gameTool.pvpOwnInfo = gameTool.readUploadedTeam(ladder.userRank.data);
      gameTool.initPvPOwnAll();
      // A duel without fighters would never end, so the player must upload a team first.
      if (!gameTool.pvpOwnInfo) return done(callResult.noTeam);
    }
    done(result, ladder);
  };
  resendRunResults(gd, duelMode.gameMode, () => duelMode.fetchLadder(gd, true, handleLadder));
}

/**
 * Uploads the player's current team before the screen of the newcomers' ladder opens. `done` is called even if the
 * upload fails.
 */
export function uploadNewcomerTeam(gd: GD, done: () => void): void {
  const { gameTool, netData } = gd;
  if (!netData.newPvpModeDt.followList.includes(LEADER_UID)) return done();
  gameTool.initNewPvPDate();
  gd.upLoadNewPvPDt(UPLOADED_BY.game, gameTool.newPvpUpLoadInfo, false, done);
}

/** Selects the rival to view or to fight. Returns false if the rival's team can't be read. */
export function chooseRival(gd: GD, duelMode: DuelMode, entry: LadderEntry): boolean {
  const { gameTool } = gd;
  const isReal = entry.userId !== 0;
  const team = isReal ? gameTool.readUploadedTeam(entry.data) : null;
  if (isReal && !team) return false;
  gameTool.pvpRivalInfo = {
    ...entry,
    headpic: Number(entry.headpic),
    avatarFrame: Number(entry.avatarFrame),
    roleTitle: Number(entry.roleTitle) || 0,
    data: team!,
  };
  if (!isReal) duelMode.useDummyRival(gd);
  gameTool.initPvPAll();
  return true;
}

/**
 * The recommended rank for the next challenge: the best rank within reach whose holder is weaker than the player. If
 * there is none, the rank directly above the player's.
 */
export function nextRankToFightFor(gd: GD, duelMode: DuelMode, { rankList, userRank }: LadderState): number {
  const own = userRank?.rank ?? 0;
  const isInReach = ({ rank }: LadderEntry): boolean => rank < own && rank >= own - duelMode.maxChallengeDistance;
  const strengthOf = (data: string): number => {
    const team = gd.gameTool.readUploadedTeam(data);
    return team ? lineupStrength(gd, team) : 0;
  };
  const strength = (userRank?.edge ?? 1) * strengthOf(userRank?.data ?? '');
  const rivals = rankList.filter(isInReach);
  return (rivals.find(({ data }) => strengthOf(data) <= strength) ?? rivals.at(-1))?.rank ?? 0;
}

/** Checks whether the player can fight or sweep a rival right now. A failure contains the reason. */
function checkDuel(gd: GD, duelMode: DuelMode): ActionResult {
  const { curUseNum, followList } = duelMode.record(gd);
  if (!duelMode.isOpen(gd)) return failure(SEASON_OVER_TIP);
  if (curUseNum >= duelMode.dailyAttempts) return failure(enums.tipStr.challengeNotEnough);
  if (!followList.includes(LEADER_UID)) return failure(enums.tipStr.playerNotUp);
  return { ok: true };
}

/**
 * Challenges a higher-ranked rival. The duel starts if the ladder accepts the challenge and `isStillHere` then returns
 * true. `done` gets the ladder's result.
 */
export function challengeRival(
  gd: GD,
  duelMode: DuelMode,
  rival: LadderEntry,
  isStillHere: () => boolean,
  done: (result: number) => void,
): ActionResult {
  const check = checkDuel(gd, duelMode);
  if (!check.ok) return check;
  if (rival.userId && !gd.gameTool.readUploadedTeam(rival.data)) return failure('对方的阵容无法读取，换一位挑战吧');
  const { mgr_game } = gd;
  const requestId = ++mgr_game.lastDuelRequestId;
  resendRunResults(gd, duelMode.gameMode, () => {
    // The ladder handles one duel at a time. A new duel would overwrite a result that the ladder hasn't confirmed yet.
    if (hasOpenReport(gd, duelMode.gameMode)) return done(callResult.noAnswer);
    duelMode.begin(gd, rival, (result) => {
      const isDue = result === callResult.success && requestId === mgr_game.lastDuelRequestId && isStillHere();
      if (isDue && chooseRival(gd, duelMode, rival)) startRun(gd, duelMode.gameMode);
      done(result);
    });
  });
  return { ok: true };
}

/** Defeats a lower-ranked rival without a fight. The reward is paid when the ladder has accepted the result. */
export function sweepRival(
  gd: GD,
  duelMode: DuelMode,
  rival: LadderEntry,
  done: (result: number) => void,
): ActionResult {
  const check = checkDuel(gd, duelMode);
  if (!check.ok) return check;
  const { gameMode } = duelMode;
  const { attempts, rewards: rewardsOf } = SIDE_MODES[gameMode]!;
  const run = { mode: gameMode, isWon: true, level: 0, score: 0 };
  const rewards = rewardsOf(gd, run);
  const { userId, rank, openid } = rival;
  attempts!.use(gd, 1);
  reportRun(gd, run, { userId, rank, openid, isSwept: true }, rewards, (result) => {
    if (result === callResult.success) gd.gameTool.showRewards(grantRewards(gd, rewards.map(parseReward)).granted);
    else if (result !== callResult.noAnswer) attempts!.use(gd, -1);
    done(result);
  });
  return { ok: true };
}

const isTitle = ([type]: readonly (number | string)[]): boolean => Number(type) === enums.commonType.roleTitle;

/** Goods of the duel shop in display order. */
export const pointShopGoods = ({ mgr_table, netData }: GD): ExchangeGoods[] =>
  Object.values(mgr_table.get_gamePvPShopConfig())
    .sort((a, b) => a.sort - b.sort)
    .map(({ id, reward, costNum, exchangeNum }) => ({
      id,
      reward: { cType: Number(reward[0]), cId: Number(reward[1]), cNum: Number(reward[2]) },
      coin: enums.topValueType.pvpPoint,
      price: costNum,
      // The player can get a title only once, regardless of the season.
      taken: isTitle(reward) && netData.roleTitleBag[Number(reward[1])] ? exchangeNum : (netData.pvpShopLimit[id] ?? 0),
      limit: exchangeNum,
    }));

/**
 * Buys an item from the duel shop for points. `done` is called when all pop-ups of the purchase are closed, including
 * choosers.
 */
export function buyForPoints(gd: GD, id: number, done?: () => void): ActionResult {
  const goods = (): ExchangeGoods | undefined => pointShopGoods(gd).find((one) => one.id === id);
  const { reward, coin, price } = goods()!;
  const canPay = (): boolean => balanceOf(gd, coin) >= price;
  if (!canSpend(gd, [[coin, price]])) return failure(enums.tipStr.costNotEnough);
  return claim(gd, {
    rewards: [reward],
    isClaimable: () => goods()!.taken < goods()!.limit && canPay(),
    markClaimed() {
      gd.getPvPShopReward(id);
      deduct(gd, [[coin, price]]);
    },
    done,
  });
}
