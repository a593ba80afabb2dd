import { GD } from '../../../center/GD';
import type { Component } from '../../../engine';

/** Interval at which paused actions check whether the pause has ended, in seconds. */
export const PAUSE_CHECK_INTERVAL = 0.03;

/**
 * Calls `act` after this many seconds. If the game is paused at that time, the call is delayed until the pause ends.
 */
export function scheduleUnpaused(unit: Component, act: () => void, seconds = 0): void {
  const run = (): void => {
    if (GD.instance.mgr_game.isPause) unit.scheduleOnce(run, PAUSE_CHECK_INTERVAL);
    else act();
  };
  unit.scheduleOnce(run, seconds);
}
