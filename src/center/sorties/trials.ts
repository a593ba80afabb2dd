import { defines } from '../../configs';
import type { GD } from '../GD';

/** Starts a new round of the boss trial if one is due by server time. `done` gets true if a new round has begun. */
export function refreshRound(gd: GD, done: (isNew: boolean) => void): void {
  gd.withServerTime(() => {
    const { lastWaveNum } = gd.netData.bossTestDt;
    gd.bossTestIdByTime();
    done(gd.netData.bossTestDt.lastWaveNum !== lastWaveNum);
  });
}

/** Whether the spring trial (`newYearBoss…`, `Nian…`) is open. Each season lasts ten days. */
export function isSpringTrialOpen({ ad, mgr_tool, serverTime }: GD): boolean {
  const day = mgr_tool.sixDayStartNum(ad.disanfang.headInfo.NianTwoStartTime, serverTime);
  return day >= 1 && day <= defines.newYearBossTestDayNum;
}

/** Why the player can't fight a boss now, or undefined if he can. */
export function springLockReason(gd: GD): string | undefined {
  const { curNewYearBossHP, curNewYearBossSelectNum } = gd.mgr_game;
  if (!isSpringTrialOpen(gd) || (curNewYearBossHP <= 0 && !curNewYearBossSelectNum)) return '活动未开放';
  return curNewYearBossHP <= 0 ? '年兽已全部击杀' : undefined;
}
