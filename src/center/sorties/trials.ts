import { defines } from '../../configs';
import type { GD } from '../GD';

/** Updates the boss trial by the server's time. `done` gets whether a new round has begun. */
export function refreshRound(gd: GD, done: (isNew: boolean) => void): void {
  gd.withServerTime(() => {
    const { lastWaveNum } = gd.netData.bossTestDt;
    gd.bossTestIdByTime();
    done(gd.netData.bossTestDt.lastWaveNum !== lastWaveNum);
  });
}

/** The spring trial (`newYearBoss…`, `Nian…`) lasts ten days a season. */
export function isSpringTrialOpen({ ad, mgr_tool, serverTime }: GD): boolean {
  const day = mgr_tool.sixDayStartNum(ad.disanfang.headInfo.NianTwoStartTime, serverTime);
  return day >= 1 && day <= defines.newYearBossTestDayNum;
}

/** Why no boss can be fought now. */
export function springLockReason(gd: GD): string | undefined {
  const { curNewYearBossHP, curNewYearBossSelectNum } = gd.mgr_game;
  if (!isSpringTrialOpen(gd) || (curNewYearBossHP <= 0 && !curNewYearBossSelectNum)) return '活动未开放';
  return curNewYearBossHP <= 0 ? '年兽已全部击杀' : undefined;
}
