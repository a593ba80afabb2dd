import { GD } from '../../../center/GD';
import type { Component } from '../../../engine';

/** Seconds between two looks whether the fight goes on. */
export const LOOK = 0.03;

/** After so many seconds of play: what a unit has begun waits while the game rests. */
export function later(unit: Component, act: () => void, seconds = 0): void {
  const run = (): void => {
    if (GD.instance.mgr_game.isPause) unit.scheduleOnce(run, LOOK);
    else act();
  };
  unit.scheduleOnce(run, seconds);
}
