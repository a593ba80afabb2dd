import { defines, enums, otherRow } from '../../configs';
import { callResult } from '../../libs/network/http';
import { claim } from '../actions/claims';
import type { ActionResult } from '../actions/result';
import type { GD } from '../GD';
import { parseReward } from '../gameTool/rewards';
import { rewardsAt } from '../ladders/duelModes';
import { grantRewards } from './rewards';
import { resendRunResults } from './reports';

/** States of the reward for a defeated boss. */
const REWARD_READY = 1;
const REWARD_CLAIMED = 2;

/** State of the bosses, which all players fight together. */
export interface SpringTrialStatus {
  /** Fraction of its health that the current boss has left. */
  life: number;
  /** Whether the boss that the player saw last has been defeated since then. */
  wasBossKilled: boolean;
  /** Number of days of the season so far, including today. */
  days: number;
}

/**
 * Fetches the bosses and makes the rewards for defeated bosses claimable. `done` gets null if the service can't be
 * reached.
 */
export function fetchBosses(gd: GD, done: (status: SpringTrialStatus | null) => void): void {
  const fetch = (): void =>
    gd.getNewYearBossTestDt(0, (result, data) => {
      const days = (result === callResult.success && data?.bossInfos) || [];
      const today = days[days.length - 1];
      if (!today) {
        done(null);
        return;
      }
      const { killRewardRecord } = gd.netData.newYearBossTest;
      days.forEach(({ hps }, day) =>
        hps.forEach((hp, boss) => {
          const key = `${day}_${boss}`;
          if (hp <= 0 && killRewardRecord[key] === 0) gd.getNewYearBossKillReward(key, REWARD_READY);
        }),
      );
      gd.gameTool.isHaveNewYearBossKillRewardRed();

      const { mgr_game } = gd;
      const { hps, ohps, day } = today;
      const seen = mgr_game.lastSelectNewYearBoss;
      const alive = hps.findIndex((hp) => hp > 0);
      const boss = alive < 0 ? hps.length - 1 : alive;
      mgr_game.curNewYearBossHP = Math.max(hps[boss], 0);
      mgr_game.curNewYearBossSelectNum = mgr_game.lastSelectNewYearBoss = boss + 1;
      mgr_game.curNewBossTestId = defines.newYearbossTestIdList[boss];
      mgr_game.curSelectNewYearBossDay = day;
      done({
        life: mgr_game.curNewYearBossHP / ohps[boss],
        wasBossKilled: seen > 0 && hps[seen - 1] <= 0,
        days: days.length,
      });
    });
  gd.withServerTime(() => resendRunResults(gd, enums.gameMode.newYearBossTest, fetch));
}

export type KillRewardState = 0 | typeof REWARD_READY | typeof REWARD_CLAIMED;
const keyOf = (day: number, boss: number): string => `${day}_${boss}`;

/** State of a boss's reward. `day` and `boss` start at 0. */
export const killRewardState = ({ netData }: GD, day: number, boss: number): KillRewardState =>
  (netData.newYearBossTest.killRewardRecord[keyOf(day, boss)] ?? 0) as KillRewardState;

export const killRewards = ({ mgr_table }: GD): readonly (readonly string[])[] =>
  mgr_table.getT_otherConfig()[otherRow.springTrialBosses].data;

/** Claims the reward for a defeated boss. Every player can claim it. */
export function claimKillReward(gd: GD, day: number, boss: number, onClaimed: () => void): ActionResult {
  return claim(gd, {
    rewards: killRewards(gd)[boss].map(parseReward),
    isClaimable: () => killRewardState(gd, day, boss) === REWARD_READY,
    markClaimed: () => {
      gd.getNewYearBossKillReward(keyOf(day, boss), REWARD_CLAIMED);
      gd.gameTool.isHaveNewYearBossKillRewardRed();
      onClaimed();
    },
  });
}

/**
 * Called when the trial's screen opens. Starts a new season if one is due. The reward of the last season can still be
 * claimed.
 */
export function beginSpringTrialSeasonIfDue(gd: GD): void {
  gd.resetNianModeDt();
  gd.initNewYearBossTestRewardCanGet();
}

/**
 * Credits the reward for the player's rank in the last finished season, unless the player already has it. This also
 * works after the next season has begun.
 */
export function grantSpringRankReward(gd: GD, onFail: () => void): void {
  const trial = gd.netData.newYearBossTest;
  if (trial.isLastBalance) return;
  const hasNextBegun = trial.lastWaveNum !== trial.curSeason;
  gd.getCurRankListDt_NewYearBossTest(hasNextBegun ? 1 : 0, (result, data) => {
    if (result === callResult.noAnswer) onFail();
    if (result !== callResult.success || !data || trial.isLastBalance) return;
    trial.isLastBalance = true;
    const rewards = rewardsAt(gd.mgr_table.getT_otherConfig()[otherRow.springTrialRanks].data, data.userRank);
    const { granted } = grantRewards(gd, rewards.map(parseReward));
    gd.sendNetData();
    gd.gameTool.showRewards(granted);
  });
}
