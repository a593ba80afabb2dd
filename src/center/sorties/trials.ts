import type { GD } from '../GD';

/** Updates the boss trial by the server's time. `done` gets whether a new round has begun. */
export function refreshRound(gd: GD, done: (isNew: boolean) => void): void {
  gd.withServerTime(() => {
    const { lastWaveNum } = gd.netData.bossTestDt;
    gd.bossTestIdByTime();
    done(gd.netData.bossTestDt.lastWaveNum !== lastWaveNum);
  });
}
