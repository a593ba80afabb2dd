/*
 * Checks how crystals get their shape and key, how they are placed on the boards, and when the
 * merge badge changes. Every test starts with a new hub that has the game tables loaded. Shapes
 * depend on random numbers, so those tests replace `env.random` first. The board tests add a
 * crystal, place it under its key and then compare the board's level, list and cells.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { GD } from '../../src/center/GD';
import { env } from '../../src/engine';
import { FakeDevice } from './fakeDevice';
import { loadTables } from './tables';

let gd: GD;
beforeEach(() => {
  gd = loadTables(new FakeDevice().hubBeforeInit());
});
/**
 * Returns the values in turn and starts again after the last one, so a single value makes every
 * draw the same.
 */
const mockRandom = (...values: number[]): void => {
  let i = 0;
  env.random = () => values[i++ % values.length];
};
/**
 * Builds a separate array for each row, so writing to one row doesn't change the others.
 */
const grid = (key: number): number[][] => Array.from({ length: 5 }, () => Array<number>(5).fill(key));

describe('a crystal', () => {
  // Each row contains the cell from which the crystal grows, and the cells that it covers at sizes 4, 5 and 6.
  it.each([
    [1, '1478', '14578', '145678'],
    [2, '2578', '24578', '124578'],
    [3, '3568', '35678', '345678'],
    [4, '4578', '45678', '345678'],
    [5, '4578', '14578', '124578'],
    [6, '2356', '23568', '235678'],
    [7, '5678', '35678', '235678'],
    [8, '3568', '23568', '123568'],
    [9, '2369', '23569', '235689'],
  ])('grows from cell %i', (start, ...shapes) => {
    // Aims at the middle of the wanted ninth to stay clear of rounding. For cell 5 this is 4.5 / 9
    // = 0.5, which falls in the fifth of nine equal parts.
    mockRandom((start - 0.5) / 9);
    // In each row of the table, a larger size keeps the cells of the smaller one and adds one
    // more.
    expect([4, 5, 6].map((count) => gd.getRandomCrystalPosition(count).join(''))).toEqual(shapes);
  });

  it.each([
    [6, [[0.5, 0.5]], [1]],
    [
      5,
      [
        [0.5, 0.5],
        [0.5, 1.5],
      ],
      [0, 1],
    ],
    [
      4,
      [
        [0.5, -0.5],
        [0.5, 0.5],
        [0.5, 1.5],
      ],
      [0, 1, 2],
    ],
  ])('of quality %i has the expected shape', (quality, places, ids) => {
    mockRandom(0);
    const { crystalDt } = gd.netData.crystalDt[gd.addCrystal(quality)];
    expect(crystalDt.map(({ x, y }) => [x, y])).toEqual(places);
    expect(crystalDt.map(({ id }) => id)).toEqual(ids);
    expect(crystalDt.every(({ attribute }) => attribute === 1)).toBe(true);
  });

  it('gets the first free key, which is also stored in `crystalComposeUID` after a merge', () => {
    for (let i = 0; i < 4; i++) gd.addCrystal(1);
    gd.delCrystal(3);
    // Deleting a key that is already gone must do no harm. Keys 1, 2 and 4 remain, so the next
    // crystals get 3 and then 5.
    gd.delCrystal(3);
    expect([gd.addCrystal(2, true), gd.addCrystal(2)]).toEqual([3, 5]);
    // Only the crystal added with `true` is recorded, so 5 is missing here.
    expect(gd.mgr_game.crystalComposeUID).toEqual([3]);
  });
});

describe('a board', () => {
  // Adds a crystal and places it on board `plan`. Nonzero cells are replaced by the new key and
  // zeros stay free, so `grid(1)` fills the board and `grid(0)` covers nothing.
  const placeNew = (quality: number, plan: number, cells: number[][], uid = 0): number => {
    const key = gd.addCrystal(quality);
    gd.useCrystal(
      gd.netData.crystalDt[key],
      cells.map((row) => row.map((cell) => cell && key)),
      plan,
      key,
      true,
      uid,
    );
    return key;
  };

  it('is fully charged when no cell is free, and lists its crystals', () => {
    const board = gd.netData.playerInfo.crystalBag2;
    const key = placeNew(5, 2, grid(1));
    expect(board).toMatchObject({ isFullCharge: true, level: 10, equipCrystal: [{ id: key }] });
    const piece = gd.netData.crystalDt[key];
    // Placing a crystal that is already on the board, with `false`, must neither raise the level
    // again nor list it twice.
    gd.useCrystal(piece, grid(key), 2, key, false);
    expect(board).toMatchObject({ level: 10, equipCrystal: [{ id: key }] });

    gd.unEquipCrystal(piece, grid(0), 2, key);
    expect(board).toEqual({ isFullCharge: false, level: 0, equipCrystal: [], embedDt: grid(0) });
    expect(piece.isEquip).toBe(false);
  });

  it('never exceeds the maximum level', () => {
    // The level rises even though no cell is covered, so thirty crystals fit on one board and
    // reach the limit.
    for (let i = 0; i < 30; i++) placeNew(6, 1, grid(0));
    expect(gd.netData.playerInfo.crystalBag.level).toBe(150);
  });

  it('returns only its own crystals when it is cleared', () => {
    const [here, there] = [placeNew(6, 1, grid(1)), placeNew(6, 3, grid(1))];
    gd.clearEquipCrystal(1);
    expect([here, there].map((key) => gd.netData.crystalDt[key].isEquip)).toEqual([false, true]);
    expect(gd.netData.playerInfo.crystalBag.embedDt).toEqual(grid(0));
    gd.clearEquipCrystal(1);
    // Writes to the cleared board to prove that it has its own cells. If clearing had assigned the
    // shared `floorPointList2`, the 7 would show up there.
    gd.netData.playerInfo.crystalBag.embedDt[0][0] = 7;
    expect(gd.defines.floorPointList2[0][0]).toBe(0);
  });

  it("is ignored if its number isn't between 1 and 3", () => {
    gd.setCrystalPlan(0, 3);
    // Board 4 is rejected, so the selection stays at 3. Placing a crystal there must not throw
    // either.
    gd.setCrystalPlan(0, 4);
    gd.useCrystal({ quality: 1, id: 1, isEquip: false, crystalDt: [] }, grid(1), 4, 1, true);
    expect(gd.netData.playerInfo.curSelectCrystalBag).toBe(3);
  });
});

it('three unused crystals of the same quality can be merged, and the badge is updated only once', () => {
  const listener = vi.fn();
  gd.on('onShowCrystalComposeRedPoint', listener);
  for (let i = 0; i < 3; i++) gd.addCrystal(2);
  gd.gameTool.updateEquipCrystalTypeNum();
  gd.gameTool.updateEquipCrystalTypeNum();
  expect([gd.mgr_game.isHaveComposeCrystal, listener.mock.calls.length]).toEqual([true, 1]);
  // With one of the three in use, two are left, which is too few to merge. The state changes, so
  // the listener is called a second time.
  gd.netData.crystalDt[2].isEquip = true;
  gd.gameTool.updateEquipCrystalTypeNum();
  expect([gd.mgr_game.isHaveComposeCrystal, listener.mock.calls.length]).toEqual([false, 2]);
});
