import { defines, enums, otherRow } from '../../configs';
import { callResult } from '../../libs/network/http';
import { claim } from '../actions/claims';
import type { ActionResult } from '../actions/result';
import type { GD } from '../GD';
import { parseReward } from '../gameTool/rewards';
import { rewardsAt } from '../ladders/duelModes';
import { grantRewards } from './rewards';
import { resendRunResults } from './reports';

/** States of a boss's reward, after it was killed. */
const REWARD_READY = 1;
const REWARD_CLAIMED = 2;

/** State of the bosses, whom all players fight together. */
export interface SpringTrialStatus {
  /** Share of health that the current boss has left. */
  life: number;
  /** The boss whom the player saw last was killed since. */
  wasBossKilled: boolean;
  /** Days of the season so far. */
  days: number;
}

/** Fetches the bosses and updates whose rewards can be claimed; null when the service can't be reached. */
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

/** State of a boss's reward; day and boss are counted from 0. */
export const killRewardState = ({ netData }: GD, day: number, boss: number): KillRewardState =>
  (netData.newYearBossTest.killRewardRecord[keyOf(day, boss)] ?? 0) as KillRewardState;

export const killRewards = ({ mgr_table }: GD): readonly (readonly string[])[] =>
  mgr_table.getT_otherConfig()[otherRow.springTrialBosses].data;

/** Claims the reward that every player gets for a killed boss. */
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

/** Called when the trial's screen opens: begins a new season, and keeps the last one's reward due. */
export function beginSpringTrialSeasonIfDue(gd: GD): void {
  gd.resetNianModeDt();
  gd.initNewYearBossTestRewardCanGet();
}

/** Pays the reward for the rank in a finished season, once, even if the next one has begun. */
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
