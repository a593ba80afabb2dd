/*
 * Plays the crystal screens of a booted game with taps and drags, and compares the saved data with
 * what the screens show. Helpers add crystals directly to the save before a screen opens, so that
 * its list contains them. Screens open with a delay, so the cases wait for them and advance the
 * game's time by hand. Each case boots its own game, because crystals and tickets are used up.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { prepareSave } from '../../scripts/lib/shots/saves';
import type { CrystalPiece } from '../../src/center/record/heroes';
import { env, input, type Node } from '../../src/engine';
import { boot, type TestGame } from '../../headless/harness';

let game: TestGame;
beforeEach(async () => {
  game = await boot({ prepare: prepareSave.middle });
});
/**
 * Returns the records in the save itself, not copies, so a case can read later changes such as
 * isEquip from them.
 */
const addCrystals = (...qualities: number[]): CrystalPiece[] =>
  qualities.map((quality) => game.gd.netData.crystalDt[game.gd.addCrystal(quality)]);
/**
 * The children change as crystals come and go, so fetch them again after each action.
 */
const cells = (list: string): Node[] => game.node(list).children;

describe('the crystal board', () => {
  // Cells are 68 apart, and the centre of the first one is at (-136, 133). The thumb must be 64
  // plus half a cell lower than the target. For row 1, column 2 that gives (0, -33).
  const thumbAt = (row: number, column: number): { x: number; y: number } =>
    // A dragged crystal is drawn above the thumb.
    game.node('n_inlay').toWorld(-136 + 68 * column, 133 - 68 * row - 64 - 34);

  /** Drags a crystal. Returns the number of cells that were highlighted under it. */
  const drag = (from: { x: number; y: number }, to: { x: number; y: number }): number => {
    input.down(1, from.x, from.y);
    // The finger has to rest first, because a short touch counts as a tap and doesn't lift the
    // crystal.
    game.step(0.25);
    input.move(1, (from.x + to.x) / 2, (from.y + to.y) / 2);
    game.step();
    input.move(1, to.x, to.y);
    game.step(0.3);
    // Counted before the finger is lifted, while the crystal still hovers over the board.
    const glow = game.node('n_inlay').children.filter(({ name, active }) => /glow/.test(name) && active).length;
    input.up(1, to.x, to.y);
    game.step(0.3);
    return glow;
  };

  it('places a crystal on the highlighted cells, moves it, and returns it to the list', async () => {
    const [one] = addCrystals(6);
    await game.open('ui_crystal');
    const { playerInfo } = game.gd.netData;
    // The drop is 20 off in both directions, which is less than half a cell, so the crystal still
    // snaps to this cell.
    const { x, y } = thumbAt(1, 2);
    expect(drag(game.screenPosition(cells('content')[0]), { x: x + 20, y: y - 20 })).toBe(1);
    expect([one.isEquip, playerInfo.crystalBag.embedDt[1][2], playerInfo.crystalBag.level]).toEqual([true, one.id, 6]);
    expect(cells('content')).toHaveLength(0);
    // Sorting the texts makes the check independent of which label shows the bonus.
    expect(['lab_Hp', 'lab_Def', 'lab_long', 'lab_Me'].map((name) => game.text(name)).sort()[3]).toBe('：3%');

    // This is the centre of row 1, column 2. To pick up a crystal, the finger touches the cell
    // itself, so the thumb's offset doesn't apply.
    const there = game.node('n_inlay').toWorld(0, 65);
    drag(there, thumbAt(3, 0));
    expect([playerInfo.crystalBag.embedDt[1][2], playerInfo.crystalBag.embedDt[3][0]]).toEqual([0, one.id]);
    // A crystal keeps its place if it is dropped outside the board or only tapped.
    const here = game.node('n_inlay').toWorld(-136, -71);
    // The point is off the board, so nothing is highlighted and the crystal returns to row 3,
    // column 0.
    expect(drag(here, { x: 300, y: 560 })).toBe(0);
    input.down(1, here.x, here.y);
    game.step(0.3);
    input.up(1, here.x, here.y);
    expect(playerInfo.crystalBag.embedDt[3][0]).toBe(one.id);
    // A crystal also keeps its place if a phone call interrupts the drag.
    input.down(1, here.x, here.y);
    game.step(0.3);
    input.move(1, thumbAt(0, 0).x, thumbAt(0, 0).y);
    game.step(0.3);
    // The crystal hovers over a free cell now. Lifting the finger would place it there, but a
    // cancelled touch must not.
    input.cancel(1);
    game.step(0.3);
    expect(playerInfo.crystalBag.embedDt[3][0]).toBe(one.id);

    const list = game.node('n_cView');
    // Dropping a crystal on the list takes it off the board, and its level no longer counts.
    drag(here, list.toWorld(0, -200));
    expect([one.isEquip, playerInfo.crystalBag.level, cells('content').length]).toEqual([false, 0, 1]);
    expect(game.errors).toEqual([]);
  });

  it("never places a crystal on top of another, and shows a crystal's bonus after a short tap", async () => {
    // Fixes the random choices, so that both crystals get the same known shape, which covers three
    // cells.
    env.random = () => 0;
    const [large, other] = addCrystals(4, 4);
    await game.open('ui_crystal');
    const { crystalBag } = game.gd.netData.playerInfo;
    const first = (): { x: number; y: number } => game.screenPosition(cells('content')[0]);
    // Aims at row 2, column 2. Here 102 is half the height of three cells, just as 34 is half of
    // one.
    drag(first(), game.node('n_inlay').toWorld(0, -3 - 64 - 102));
    expect(crystalBag.embedDt.flat().filter(Boolean)).toHaveLength(3);
    // Fills the free cells with a key that belongs to no crystal, so that there is no room left.
    for (const row of [0, 1, 2, 3, 4]) crystalBag.embedDt[row] = crystalBag.embedDt[row].map((key) => key || 99);
    // The bag is changed in place, so a comparison needs a copy from before the drag.
    const before = JSON.stringify(crystalBag);
    expect(drag(first(), game.node('n_inlay').toWorld(-68, -3 - 64 - 102))).toBe(0);
    expect([JSON.stringify(crystalBag), large.isEquip && other.isEquip]).toEqual([before, false]);
    const { x, y } = first();
    input.down(1, x, y);
    // Much shorter than the hold in drag, so this counts as a tap and opens the bonus panel.
    game.step(0.05);
    input.up(1, x, y);
    game.step();
    expect(game.texts(game.node('pre_crystalShow'))).toContain('生命+2.4%');
    game.tap('pre_crystalShow/btn_close');
    expect(game.find('pre_crystalShow')).toBeNull();
  });

  // The crystal lies on the first board. The second one is empty, so switching to it shows level
  // 0.
  it('contributes its level only while it is selected', async () => {
    addCrystals(6);
    await game.open('ui_crystal');
    drag(game.screenPosition(cells('content')[0]), thumbAt(0, 0));
    game.tap('btn_plan');
    await game.until(() => game.find('layer_crystalPlanChange'));
    game.step(0.1);
    game.tap('btn_plan2');
    game.tap('layer_crystalPlanChange/btn_close');
    expect([game.gd.netData.playerInfo.curSelectCrystalBag, game.text('lab_level')]).toEqual([2, '0']);
  });
});

describe('merging', () => {
  const open = async (): Promise<void> => {
    await game.open('layer_crystalCompose');
  };
  const closeRewards = async (): Promise<void> => {
    await game.until(() => game.find('layer_commonGet'));
    // Lets the rewards finish appearing before the tap that closes them.
    game.step(10);
    game.tap('layer_commonGet/n_bg');
  };

  it('accepts only three crystals of the same quality', async () => {
    const pieces = addCrystals(5, 5, 5, 5, 2);
    await open();
    const { crystalDt } = game.gd.netData;
    const [first, second, third, , plain] = cells('n_eListContent');
    // The crystal of quality 2 isn't accepted between the others, so only two are chosen and the
    // first attempt to merge changes nothing.
    for (const cell of [first, plain, second]) game.tap(cell);
    game.tap('btn_compose');
    expect(Object.keys(crystalDt)).toHaveLength(5);
    game.tap(third);
    game.tap('btn_compose');
    // Whole-number keys are listed in rising order. The new 6 comes before the 2, so it has
    // received a lower key than the crystal that was added last.
    expect(Object.values(crystalDt).map(({ quality }) => quality)).toEqual([5, 6, 2]);
    expect(pieces).toHaveLength(5);
    await closeRewards();
    expect(game.errors).toEqual([]);
  });

  // Nine of the ten crystals are free. They become three of quality 2, and those become one of
  // quality 3.
  it('all at once also merges the results, but leaves out crystals that are on a board', async () => {
    const { crystalDt } = game.gd.netData;
    addCrystals(1, 1, 1, 1, 1, 1, 1, 1, 1, 1);
    // Marks the tenth crystal as worn without placing it on a board.
    crystalDt[10].isEquip = true;
    await open();
    game.tap('btn_composeAuto');
    expect(Object.values(crystalDt).map(({ quality }) => quality)).toEqual([3, 1]);
    await closeRewards();
  });
});

describe('the crystal draw', () => {
  it('costs one ticket per crystal, and every 200th crystal is of high quality', async () => {
    const { netData } = game.gd;
    // From a count of 195, the fifth crystal of the draw is the 200th, which is index 4 below.
    Object.assign(netData.crystalGacha, { gachaPoint: 19, gachaNum: 195 });
    await game.open('layer_crystalGacha');
    game.tap('btn_gacha10');
    // The first tap leaves 9 tickets, so the second one can't pay for ten more and draws nothing.
    game.tap('btn_gacha10');
    const qualities = Object.values(netData.crystalDt).map(({ quality }) => quality);
    expect([qualities.length, qualities[4], Math.max(...qualities.filter((_, i) => i !== 4)) < 3]).toEqual([
      10,
      4,
      true,
    ]);
    // The count starts again after the 200th crystal, and the other five of the draw bring it to
    // 5. That leaves 195 to the next one, as the label shows.
    expect(netData.crystalGacha).toEqual({ gachaPoint: 9, gachaNum: 5 });
    expect(game.text('lbl_rewardNum')).toBe('195');
    await game.until(() => game.find('layer_commonGet'));
    game.step(10);
    game.tap('layer_commonGet/n_bg');
    // Nine tickets still don't pay for ten crystals, so only the single draw goes through and
    // leaves 8.
    game.tap('btn_gacha10');
    game.tap('btn_gacha1');
    expect(netData.crystalGacha.gachaPoint).toBe(8);
  });
});
