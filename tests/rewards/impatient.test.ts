/*
 * Checks that hurried taps and failed loads of a pop-up don't spend gems, confirm a choice or
 * block a screen. The timing tests send raw presses with `quickTap`, because `game.tap` would
 * clear the very guards they examine. Most of them repeat the ignored tap later and expect it to
 * work, which proves that the first was blocked and didn't simply miss. The last group replaces
 * the resource loader with one that fails for a single name.
 */
import { describe, expect, it } from 'vitest';
import { parseReward } from '../../src/center/gameTool/rewards';
import { enums } from '../../src/configs';
import { input, type Node } from '../../src/engine';
import { layer_signIn } from '../../src/views/events/layer_signIn';
import { boot, type TestGame } from '../../headless/harness';

const { topValueType: item } = enums;

/** Like `game.tap`, but doesn't clear the tap guards first, so the game may ignore the tap. */
function quickTap(game: TestGame, target: string | Node): void {
  // The press is held for 0.05 seconds and the release gets a step of its own, so each call also
  // moves game time forward. Count this in when changing the delays between taps.
  const { x, y } = game.screenPosition(typeof target === 'string' ? game.node(target) : target);
  input.down(1, x, y);
  game.step(0.05);
  input.up(1, x, y);
  game.step();
}

describe('tapping quickly through rewards', () => {
  it('buys nothing for half a second after a pop-up has closed', async () => {
    const game = await boot({ prepare: ({ netData }) => Object.assign(netData, { gem: 5000, refineItem: 0 }) });
    const { netData, gameTool } = game.gd;
    await game.open('layer_refineGift');
    gameTool.getCommonReward(parseReward(`7_${item.bandage}_1`));
    await game.waitForText('点击继续');
    quickTap(game, 'layer_commonGet/n_bg');
    // The first purchase attempt falls inside the half second after closing. The further 0.5
    // seconds below bring the second attempt safely past it.
    game.step(0.2);
    const { gem } = netData;
    quickTap(game, 'layer_refineGift/btn_buy');
    expect(netData.gem).toBe(gem);
    game.step(0.5);
    quickTap(game, 'layer_refineGift/btn_buy');
    expect(netData.gem).toBeLessThan(gem);
  });

  it('chooses nothing in the pop-up behind the rewards', async () => {
    const game = await boot();
    const { gameTool } = game.gd;
    gameTool.getCommonReward(parseReward('7_22_1'));
    await game.until(() => game.find('layer_selectWeapon')?.live);
    // Granted while the chooser is still open, so this pop-up lies on top of it.
    gameTool.getCommonReward(parseReward(`7_${item.bandage}_1`));
    await game.waitForText('点击继续');
    quickTap(game, 'layer_commonGet/n_bg');
    game.step(0.2);
    quickTap(game, 'layer_selectWeapon/btn_yes');
    // Long enough for the guard to run out, and also for a wrongly accepted confirmation to close
    // the chooser, which the next line would notice.
    await game.wait(0.5);
    expect(game.find('layer_selectWeapon')?.live).toBe(true);
    quickTap(game, 'layer_selectWeapon/btn_yes');
    await game.wait(1);
    // A closed chooser may be gone from the tree or merely not live. Both count as closed.
    expect(game.find('layer_selectWeapon')?.live ?? false).toBe(false);
  });

  it("doesn't confirm the next chooser by accident", async () => {
    const game = await boot();
    const { gd } = game;
    // Two choices follow each other, so the second tap on the confirm button, about 0.2 seconds
    // after the first, meets the next chooser. Had it counted, both choices would be made and the
    // rewards would appear.
    gd.gameTool.getCommonReward(parseReward('7_22_2'), undefined, undefined, { cannotCloseChooser: true });
    const choices = (): readonly Node[] | undefined => game.find('layer_selectWeapon/n_context')?.children;
    game.tap((await game.until(choices))[4]);
    quickTap(game, 'layer_selectWeapon/btn_yes');
    await game.wait(0.2);
    quickTap(game, 'layer_selectWeapon/btn_yes');
    await game.wait(1);
    expect([game.find('layer_commonGet'), game.find('layer_selectWeapon')?.live]).toEqual([null, true]);
  });
});

it('a tap while a pop-up is closing buys nothing below it', async () => {
  const game = await boot({ prepare: ({ netData }) => Object.assign(netData, { gem: 5000, refineItem: 0 }) });
  const { netData } = game.gd;
  await game.open('layer_refineGift');
  const above = await game.open('layer_signIn');
  const { gem } = netData;
  // Closing by a direct call means that no earlier tap is involved, so the block must come from
  // the closing itself.
  above.getComponent(layer_signIn)!.closeSelf();
  quickTap(game, 'layer_refineGift/btn_buy');
  expect(netData.gem).toBe(gem);
  game.step(0.2);
  quickTap(game, 'layer_refineGift/btn_buy');
  expect(netData.gem).toBeLessThan(gem);
});

describe("if a pop-up can't be loaded", () => {
  const failLoading = (game: TestGame, name: string): void => {
    // Taken before the replacement below, which would otherwise call itself, and bound so that the
    // method keeps its `this`.
    const load = game.gd.mgr_res.loadResPb.bind(game.gd.mgr_res);
    game.gd.mgr_res.loadResPb = (asked, done) => (asked === name ? done(null) : load(asked, done));
  };
  // The replacement is a property of the object itself. Deleting it uncovers the inherited method
  // again.
  const restoreLoading = (game: TestGame): void => void delete (game.gd.mgr_res as { loadResPb?: unknown }).loadResPb;

  it('the player can still draw more crystals', async () => {
    const game = await boot({ prepare: ({ netData }) => void (netData.crystalGacha.gachaPoint = 2) });
    const { netData } = game.gd;
    await game.open('layer_crystalGacha');
    failLoading(game, 'layer_commonGet');
    // The points go from 2 to 1 to 0. The second draw is the real check, as it follows a draw
    // whose pop-up failed to load.
    for (const left of [1, 0]) {
      game.tap('layer_crystalGacha/btn_gacha1');
      await game.wait(1);
      expect(netData.crystalGacha.gachaPoint).toBe(left);
    }
    restoreLoading(game);
  });

  it('no gear disappears from the list', async () => {
    const game = await boot({ prepare: (gd) => void gd.gameTool.creditRewards([parseReward('1_1_1')]) });
    await game.open('ui_equip');
    failLoading(game, 'layer_compose');
    const cells = (): number => game.node('ui_equip/n_eListContent').children.length;
    const before = cells();
    game.tap('ui_equip/btn_compose');
    await game.wait(1);
    // Without `before > 0`, an empty list would pass as unchanged.
    expect([before > 0, cells()]).toEqual([true, before]);
  });
});
