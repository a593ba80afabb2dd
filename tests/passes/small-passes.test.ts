/*
 * Runs the pass screens in a headless game and checks both the visible texts and the save behind
 * them. Each test boots its own game, grants points in `prepare`, opens a screen and taps the
 * cells that `cellsOf` finds by level number. After a claim, `closeRewards` dismisses the reward
 * window so that the test can go on with the screen.
 */
import { describe, expect, test } from 'vitest';
import { passKind } from '../../src/center/hub/passes';
import type { Node } from '../../src/engine';
import { boot, copyTables, type TestGame } from '../../headless/harness';

const DAY = 86_400_000;

/** Returns the reward cells of a level, starting with the free one. */
function cellsOf(game: TestGame, level: number): Node[] {
  const rows = game.node('n_context').children;
  // Compares whole texts, so level 1 doesn't match the row of level 15. If a level has no row, the
  // next line throws.
  const row = rows.find((node) => game.texts(node.getChildByName('lab')!).includes(String(level)))!;
  return row.getChildByName('n_cells')!.children;
}

async function closeRewards(game: TestGame): Promise<void> {
  await game.until(() => game.texts().includes('点击继续'));
  game.tap('layer_commonGet/n_bg');
  game.step(0.1);
}

describe('a small pass', () => {
  test('pays each reward once, and offers its paid rewards as soon as the track is bought', async () => {
    const game = await boot({
      prepare: (gd) => gd.addCardPassCheckPoint(35),
    });
    const { gd } = game;
    const { netData } = gd;
    await game.open('ui_cardPassCheck');
    // Of the 35 points, 5 count towards the level shown as 3, so 30 went into the levels before
    // it. That is why level 2 can already be claimed.
    expect([game.text('lab_level'), game.text('lbl_exp')]).toEqual(['3', '5/15']);
    expect(cellsOf(game, 2).map((cell) => game.texts(cell).at(-1))).toEqual(['领 取', '未激活', '未激活']);

    const { institutePower: serum, gem } = netData;
    const [free, paid] = cellsOf(game, 1);
    // The paid track isn't bought yet, so this tap must pay nothing, and the second tap on the
    // free cell must not pay again.
    game.tap(paid);
    game.tap(free);
    game.tap(free);
    await closeRewards(game);
    expect(netData.institutePower).toBe(serum + 10);
    expect(netData.cardPassCheckInfo.getFreeList).toEqual([1]);
    game.tap(free);
    expect(netData.institutePower).toBe(serum + 10);
    expect(game.texts(free)).toContain('已领取');

    // The track is bought while the screen is open. One tap then claims all paid rewards of a level.
    gd.sendPayRewards('129', null);
    game.step(0.1);
    expect(game.text('lbl_cost')).toBe('已购买');
    game.tap(cellsOf(game, 1)[2]);
    // The 50 are the 10 claimed earlier plus 40 from this tap, which also brings the 60 gems.
    expect([netData.institutePower, netData.gem]).toEqual([serum + 50, gem + 60]);
    expect(cellsOf(game, 1).map((cell) => game.texts(cell).at(-1))).toEqual(['已领取', '已领取', '已领取']);
    expect(netData.cardPassCheckInfo.getMoneyList).toEqual([1]);
  });

  test('pays nothing for a level that includes a pet the player already owns', async () => {
    const game = await boot({
      prepare: (gd) => {
        copyTables(gd);
        // Entry 0 of each reward list belongs to level 1. The pet comes second in the paid pair,
        // so the claim must be refused before the first reward is paid.
        gd.mgr_table.getT_cardPassCheckConfig()[2].commonReward[0] = '12_1_1';
        gd.mgr_table.getT_cardPassCheckConfig()[2].supperReward[0] = ['7_5_80', '12_1_1'];
        gd.addPet(1);
        gd.unlockPaidTrack(passKind.heroBreakthrough);
        gd.addRoleBreakPassCheckPoint(10);
      },
    });
    const { gem } = game.gd.netData;
    await game.open('ui_roleBreakPassCheck');
    for (const cell of cellsOf(game, 1)) game.tap(cell);
    expect(game.gd.netData.gem).toBe(gem);
    const pass = game.gd.netData.roleBreakPassCheckInfo;
    expect(pass).toMatchObject({ getFreeList: [], getMoneyList: [] });

    // The other levels can still be claimed.
    game.gd.addRoleBreakPassCheckPoint(5);
    game.tap('btn_getAll');
    await closeRewards(game);
    expect(pass).toMatchObject({ level: 3, getFreeList: [2, 3], getMoneyList: [2, 3] });
    expect(game.gd.netData.gem).toBe(gem + 160);
  });

  test('keeps its levels past the end of its period until all rewards are claimed, and then restarts', async () => {
    const game = await boot({ prepare: (gd) => gd.addCardPassCheckPoint(15 * 15) });
    const { gd } = game;
    const pass = gd.netData.cardPassCheckInfo;
    // Leaves the free reward of level 15 as the only one to claim, because the paid track isn't
    // bought.
    for (let level = 1; level < 15; level++) gd.getPassCheckTypeReward(passKind.zombCard, 0, level);
    game.now += 3 * DAY;
    await game.open('ui_cardPassCheck');
    expect([game.text('lab_level'), game.text('lbl_exp')]).toEqual(['15', '已满']);
    game.tap(cellsOf(game, 15)[0]);
    await closeRewards(game);
    expect(pass.level).toBe(15);
    game.tap('btn_close');
    // Closing the screen triggers the restart, not the last claim. `pass` was read at the start,
    // so the restart must reset that same object.
    expect(pass).toMatchObject({ level: 0, getFreeList: [], isBuySpecial: false });
  });
});
