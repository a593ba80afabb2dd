import { GD } from '../../../center/GD';
import type { Component } from '../../../engine';

/** Seconds between two checks whether the game goes on. */
export const PAUSE_CHECK_INTERVAL = 0.03;

/** Calls `act` after so many seconds, but never while the game is paused. */
export function scheduleUnpaused(unit: Component, act: () => void, seconds = 0): void {
  const run = (): void => {
    if (GD.instance.mgr_game.isPause) unit.scheduleOnce(run, PAUSE_CHECK_INTERVAL);
    else act();
  };
  unit.scheduleOnce(run, seconds);
}
