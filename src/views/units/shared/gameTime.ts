import { GD } from '../../../center/GD';
import type { Component } from '../../../engine';

/** Seconds between two looks whether the fight goes on. */
export const PAUSE_CHECK = 0.03;

/** After so many seconds of play: what a unit has begun waits while the game is paused. */
export function afterGameTime(unit: Component, act: () => void, seconds = 0): void {
  const run = (): void => {
    if (GD.instance.mgr_game.isPause) unit.scheduleOnce(run, PAUSE_CHECK);
    else act();
  };
  unit.scheduleOnce(run, seconds);
}
