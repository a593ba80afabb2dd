/*
 * Boots a headless game for each case, puts one reward view or screen into its node tree, and
 * reads back texts, colours, opacity and positions. Views that come from `mgr_pool` are closed and
 * then requested again, because getting the same node back proves that closing returned it to the
 * pool. Screens that open asynchronously are awaited with `until` before `step` moves the game on
 * by a fixed number of seconds.
 */
import { describe, expect, it } from 'vitest';
import { parseReward } from '../../src/center/gameTool/rewards';
import { enums } from '../../src/configs';
import { instantiate } from '../../src/engine';
import { COLOR } from '../../src/ui';
import { showPickUp } from '../../src/views/rewards/pre_getTip';
import { itemCost, pre_itemCost } from '../../src/views/rewards/pre_itemCost';
import { pre_commonGet } from '../../src/views/rewards/pre_commonGet';
import { pre_rewardInfo } from '../../src/views/rewards/pre_rewardInfo';
import { openRewardTip } from '../../src/views/rewards/pre_rewardShow';
import type { layer_setting } from '../../src/views/settings/layer_setting';
import { boot } from '../../headless/harness';

it('the text for picked-up loot adds up repeated pick-ups while it rises, and then disappears', async () => {
  const game = await boot();
  const { gd } = game;
  const canvas = game.node('Canvas');
  const info = { pos: { x: 50, y: 60 }, type: 7, ID: 3, num: 12000, mapType: enums.mapType.camp };
  showPickUp({ gd, node: canvas }, info);
  const tip = game.node('pre_getTip');
  expect([game.texts(tip), tip.x, tip.y]).toEqual([['子弹+12K'], 50, 60]);
  game.step(0.2);
  // The second pick-up has to join the text that is already rising: 12000 + 12000 gives +24K in
  // the same node. A y of 100 shows that the text kept rising from 60 and didn't start again.
  showPickUp({ gd, node: canvas }, info);
  game.step(0.1);
  expect([game.texts(tip), tip.y]).toEqual([['子弹+24K'], 100]);
  game.step(0.4);
  expect(game.find('pre_getTip')).toBeNull();
  expect(gd.mgr_pool.createN_getTip()).toBe(tip);
});

it("a price is red if the player can't pay it", async () => {
  const game = await boot();
  const node = instantiate(itemCost('n_price'));
  game.node('Canvas').addChild(node);
  const price = node.getComponent(pre_itemCost)!;
  const have = node.findDeep('lbl_curNum')!;
  // One short of the price is the closest case that must turn red. Only the amount that the player
  // has changes colour, so the test looks at `lbl_curNum`.
  price.show(9, 10);
  expect([game.texts(node), have.color]).toEqual([['9', '/10'], COLOR.unaffordable]);
  price.show(12000, 10000);
  expect([game.texts(node), have.color]).toEqual([['12K', '/10K'], COLOR.light]);
});

it("a reused cell that is covered on the celebration board doesn't show its previous reward", async () => {
  const game = await boot();
  const cell = (): pre_commonGet => {
    const node = game.gd.mgr_pool.createN_commonGet();
    game.node('Canvas').addChild(node);
    return node.getComponent(pre_commonGet)!;
  };
  const first = cell();
  first.show(parseReward('7_5_30'));
  expect(game.texts(first.node)).toContain('钻石');
  first.closeMySelf();
  const covered = cell();
  covered.initShowCelebrate(0, 1);
  // Comparing `covered` with `first` makes sure that the pool really reused the cell. With a new
  // cell, an empty list of texts would prove nothing.
  expect([covered, game.texts(covered.node)]).toEqual([first, []]);
});

it('the reward of a level shows its description only on the screen that it belongs to', async () => {
  const game = await boot();
  const screen = (await game.open('layer_setting')).getComponent<layer_setting>('layer_setting')!;
  screen.on('showGiftRewardDesc', (tip) => openRewardTip(screen, tip, 'ui_cataclysm'));
  const cell = instantiate(pre_rewardInfo.prefab, pre_rewardInfo);
  screen.node.addChild(cell);
  const view = cell.getComponent(pre_rewardInfo)!;
  view.show(parseReward('7_5_30'), true, '2/5');
  game.step();
  expect([game.texts(cell), cell.findDeep('img_gou')!.opacity]).toEqual([['2/5'], 255]);
  // This tap must come before `initShowRewardDec`: it shows that a cell that hasn't been assigned
  // to a screen opens no description.
  game.tap(cell);
  expect(game.find('pre_rewardShow')).toBeNull();
  view.initShowRewardDec('ui_cataclysm');
  game.tap(cell);
  expect(game.find('pre_rewardShow')).not.toBeNull();
});

describe('a draw', () => {
  it.each([3, 10, 40])('pauses the game while it shows its %i results', async (count) => {
    const game = await boot();
    const { mgr_game, mgr_pool } = game.gd;
    // The IDs cycle from 1 to 5, so 10 results contain each ID twice, and duplicates must still
    // get cells of their own.
    const entries = Array.from({ length: count }, (_, i) => ({ eType: 1, eID: 1 + (i % 5) }));
    game.gd.open('layer_happyGet', entries);
    await game.until(() => game.find('layer_happyGet'));
    game.step(0.5);
    // The copy keeps the cells for the pool check below, even if closing the layer empties
    // `children`.
    const cells = [...game.node('n_getDtListContent').children];
    expect([cells.length, mgr_game.pauseGameNum]).toEqual([count, 1]);
    for (const cell of cells) expect(Math.abs(game.screenPosition(cell).x)).toBeLessThan(360 - 58);
    game.tap('btn_continue');
    expect([game.find('layer_happyGet'), mgr_game.pauseGameNum]).toEqual([null, 0]);
    expect(cells).toContain(mgr_pool.createN_happyGetEquip());
  });
});

it.each(Object.values(enums.boxRewards))(
  'the possible contents of box kind %i are listed with descriptions (1: pot, 2: lucky bag)',
  async (kind) => {
    const game = await boot();
    game.gd.open('layer_showBoxReward', kind);
    await game.until(() => game.find('layer_showBoxReward'));
    game.step(0.1);
    // For each kind in the enum, the first entry of `n_super` must lead to the description of item
    // 7.
    game.tap(game.node('n_super').children[0]);
    expect(game.texts()).toContain(game.gd.mgr_table.getT_itemConfig()[7].intro);
  },
);
