/*
 * Tests the profile pop-up with its titles and portraits. Each test sets progress in the saved
 * data, opens the pop-up, selects cells, and checks both the labels and what was stored. Claiming
 * a reward and equipping are separate actions with separate refusals, so the tests try each of
 * them with and without ownership.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { enums } from '../../src/configs';
import type { Node } from '../../src/engine';
import { boot, type TestGame } from '../../headless/harness';

const { tipStr } = enums;

let game: TestGame;
beforeEach(async () => {
  game = await boot();
});
const cells = (list = 'n_content'): readonly Node[] => game.node(`layer_playerInfo/${list}`).children;

describe("the player's profile", () => {
  it('pays the reward of a title once, and equips titles that the player owns', async () => {
    const { gd } = game;
    const { netData } = gd;
    netData.surviveDay = 12;
    gd.mgr_game.updateDay();
    gd.addRoleTitle(8);
    gd.addRoleTitle(2);
    await game.open('layer_playerInfo');
    // The better one of the two owned titles comes first.
    expect(game.text('lbl_condition')).toContain('第7天');
    game.tap('btn_getReward');
    game.step(0.1);
    // Claiming pays 50 gems, marks the title as claimed with 2, and hides the reward, so it can't
    // be claimed again.
    expect([netData.gem, netData.roleTitleBag[2].unLockType, game.node('n_reward').live]).toEqual([50, 2, false]);
    await game.until(() => game.texts().includes('点击继续'));
    // The reward pop-up is dismissed first, so that the next tap is made on the profile.
    game.tap('layer_commonGet/n_bg');
    game.step(0.1);
    game.tap('btn_equip');
    expect(netData.curUseRoleTitle).toBe(2);
    game.tap('btn_equip');
    await game.waitForText(tipStr.roleTitleSame);
    game.step(1);
    // Select the next title that has a reward. The player doesn't own it yet.
    cells()
      .slice(Object.keys(netData.roleTitleBag).length)
      .find((cell) => {
        // The search works by its side effect: it taps cell after cell and stops at the first one
        // showing a reward, which stays selected for the claim below.
        game.tap(cell);
        return game.node('n_reward').live;
      });
    game.tap('btn_getReward');
    await game.waitForText(tipStr.lockOfReward);
    expect(netData.gem).toBe(50);
  });

  it('shows the progress in days, kills and heroes', async () => {
    const { gd } = game;
    Object.assign(gd.netData, { surviveDay: 12, roleTitleRecordDt: { killNum: 9_999_999 } });
    gd.mgr_game.updateDay();
    await game.open('layer_playerInfo');
    const progress = [0, 1, 2].map((i) => {
      game.tap(cells()[i]);
      return game.text('lbl_progress');
    });
    // Progress is capped at the target, so 9,999,999 kills read as 200000 of 200000.
    expect(progress).toEqual(['解锁进度:(0/1)', '解锁进度:(12/600)', '解锁进度:(200000/200000)']);
    game.tap('btn_head');
    expect(game.text('lbl_progress')).toBe('');
    game.tap(cells('n_heads')[1]);
    expect(game.text('lbl_progress')).toBe('解锁进度:(0/1)');
    game.tap('btn_equip');
    await game.waitForText(tipStr.noPlayerHead);
    // The refused portrait must not replace the one in use.
    expect(gd.netData.playerHeadId).toBe(1);
  });
});
