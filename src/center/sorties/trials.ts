import type { GD } from '../GD';

/** Asks the server for the time, and whether another boss has come since the last look. */
export function refreshRound(gd: GD, done: (isNew: boolean) => void): void {
  gd.withServerTime(() => {
    const { lastWaveNum } = gd.netData.bossTestDt;
    gd.bossTestIdByTime();
    done(gd.netData.bossTestDt.lastWaveNum !== lastWaveNum);
  });
}
