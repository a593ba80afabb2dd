/*
 * Checks how a GameTool keeps a step inside the map and finds its way between points, with a new
 * tool for each case.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import type { GameTool } from '../../src/center/gameTool/GameTool';
import { env } from '../../src/engine';
import { createHub } from './field';

let tool: GameTool;
beforeEach(() => {
  tool = createHub().gameTool;
});

// The step would lead to (54, -30), which is cut to x 50 and y -20.
it('a step always ends inside the map', () => {
  tool.gd.mgr_game.setLimitPosInCurMap([-50, 50, -20, 20]);
  expect(tool.getNextPos({ x: 45, y: 0 }, { x: 9, y: -30 })).toEqual({ x: 50, y: -20 });
});

describe('a walk through the camp', () => {
  const points = Object.fromEntries(
    Object.entries({ 1: [2], 2: [1, 3, 4], 3: [2], 4: [2, 5], 5: [4, 6], 6: [5], 7: [1] }).map(([id, neighbor]) => [
      id,
      { id, neighbor, x: 0, y: 0 },
    ]),
  );

  // Point 3 leads only back to 2. The search is repeated, so that a choice that varies between
  // calls would show.
  it('follows neighbouring points, and avoids dead ends', () => {
    for (let i = 0; i < 50; i++) expect(tool.findWayInPosList('1', '6', points)).toEqual(['1', '2', '4', '5', '6']);
  });

  // Point 7 lists 1 as its neighbour, but no point lists 7.
  it('goes straight to the goal if no path leads there', () => {
    const errors: unknown[] = [];
    env.error = (...words) => void errors.push(words);
    expect(tool.findWayInPosList('1', '7', points)).toEqual(['7']);
    expect(errors).toHaveLength(1);
  });
});
