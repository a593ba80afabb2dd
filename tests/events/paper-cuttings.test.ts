/*
 * Tests the pop-up where paper cuttings are exchanged for items, by tapping its real buttons.
 * `open` boots a game on the shared `storage`, so a second call within a test acts as a restart
 * from the last save. The helpers look up rows, offers and balances through the current `game`,
 * and therefore follow such a restart, while a `gd` taken earlier still belongs to the old game.
 * Each test begins with an empty storage.
 */
import { beforeEach, expect, it } from 'vitest';
import { balanceOf } from '../../src/center/actions/result';
import { enums } from '../../src/configs';
import { input, type Node } from '../../src/engine';
import { boot, type TestGame } from '../../headless/harness';

const { commonType: kind, topValueType: item } = enums;
const DAY = 86_400_000;

let game: TestGame;
let storage: Map<string, string>;

/** Opens the event's pop-up. If `paperCuttings` is given, the player's balance is set to it first. */
async function open(paperCuttings?: number): Promise<void> {
  game = await boot({
    storage,
    prepare(gd) {
      const { mgr_game, netData, serverTime } = gd;
      // A restarted game has already finished its guide, so this runs only for a new save.
      if (gd.isNewGuide) gd.doneAllGuide();
      const endTime1 = serverTime + DAY;
      mgr_game.killRewardActivityInfo = { isStart1: true, isStart2: true, endTime1, endTime2: endTime1 + DAY };
      // Without an argument the saved balance stays, which the restarts in the last test rely on.
      if (paperCuttings !== undefined) netData.killRewardInfo.partMoney = paperCuttings;
    },
  });
  await game.open('layer_killRewardPart');
  game.step(0.2);
}
/**
 * Finds a row by any text in it, as rows are identified by the name of their reward.
 */
const row = (text: string): Node =>
  game.node('n_goods/n_content').children.find((node) => game.texts(node).some((line) => line.includes(text)))!;
/** An item in one of the first rows, so that its button is visible without scrolling. */
const PLAIN_ITEM = item.talkPhone;
/**
 * Reads the offer from the table, so that the tests hold for any price, amount or limit. `count`
 * is the number of items per purchase, `limit` the number of purchases.
 */
function plainOffer(): { id: number; price: number; count: number; limit: number } {
  const [id, { reward, costNum, exchangeNum }] = Object.entries(game.gd.mgr_table.getT_killActionChange()).find(
    ([
      ,
      {
        reward: [cType, cId],
      },
    ]) => cType === kind.item && cId === PLAIN_ITEM,
  )!;
  return { id: Number(id), price: costNum, count: reward[2], limit: exchangeNum };
}
const owned = (): number => balanceOf(game.gd, PLAIN_ITEM);
const taken = (): number => game.gd.netData.killRewardInfo.rewardGetDt[plainOffer().id] ?? 0;
const buttonOf = (id: number): Node => row(game.gd.gameTool.getRewardInfo(kind.item, id).name).findDeep('btn_buy')!;
async function closeRewards(): Promise<void> {
  await game.until(() => game.find('layer_commonGet'));
  game.step(3);
  game.tap('layer_commonGet/n_bg');
  game.step(0.3);
}

beforeEach(() => {
  storage = new Map();
});

it('a player can exchange paper cuttings for an item up to its limit, and gets a message if he has too few', async () => {
  await open(1000);
  const { gd } = game;
  const { price, count, limit } = plainOffer();
  expect(game.texts(game.node('layer_killRewardPart'))).toEqual(
    expect.arrayContaining(['x1000', '今日获得数:  (0/100)', '任务', '礼包']),
  );
  // Exactly enough for one purchase, so the second tap has to fail for lack of paper cuttings.
  gd.netData.killRewardInfo.partMoney = price;
  const before = owned();
  game.tap(buttonOf(PLAIN_ITEM));
  await closeRewards();
  expect([owned() - before, gd.netData.killRewardInfo.partMoney, taken()]).toEqual([count, 0, 1]);
  game.tap(buttonOf(PLAIN_ITEM));
  await game.waitForText('剪纸不足');
  expect(taken()).toBe(1);

  // Now the limit is reached while the balance would pay for another purchase, so only the limit
  // can stop the next tap.
  gd.netData.killRewardInfo.rewardGetDt[plainOffer().id] = limit;
  gd.addTopValue(price, item.partKillReward);
  game.step(0.2);
  game.tap(buttonOf(PLAIN_ITEM));
  game.step(0.3);
  expect([taken(), gd.netData.killRewardInfo.partMoney, game.find('layer_commonGet')]).toEqual([limit, price, null]);
  expect(game.errors).toEqual([]);
});

it("a tap with two fingers buys only one item, and changing tabs doesn't duplicate rows", async () => {
  await open();
  const { gd } = game;
  const { price, count } = plainOffer();
  gd.netData.killRewardInfo.partMoney = 3 * price;
  // Announces the balance that the line above wrote directly into the save data.
  gd.emit('onTopValueChange', item.partKillReward);
  const before = owned();
  const rows = game.node('n_goods/n_content').children.length;
  // Two fingers need separate input events, so the button's position is looked up instead of using
  // `game.tap`.
  const { x, y } = game.screenPosition(buttonOf(PLAIN_ITEM));
  for (const finger of [1, 2]) input.down(finger, x, y);
  game.step(0.05);
  for (const finger of [1, 2]) input.up(finger, x, y);
  // The tabs are changed before the rewards are closed, so the rows are rebuilt or shown again
  // while the purchase is still being presented.
  for (const tab of ['btn_gifts', 'btn_goods', 'btn_gifts', 'btn_goods']) game.tap(`n_tabs/${tab}`);
  await closeRewards();
  // Only one of three affordable purchases went through, which leaves 2 × `price`.
  expect([owned() - before, gd.netData.killRewardInfo.partMoney, taken()]).toEqual([count, 2 * price, 1]);
  expect(game.node('n_goods/n_content').children.length).toBe(rows);
  // Multi-touch is off while the page is open, and closing the page must turn it on again for the
  // rest of the game.
  expect(input.multiTouch).toBe(false);
  game.tap('layer_killRewardPart/btn_close');
  game.step(0.3);
  expect(input.multiTouch).toBe(true);
});

it('a player who closes the page before choosing his reward loses nothing, and a completed purchase is saved', async () => {
  await open(1000);
  const { gd } = game;
  // These items let the player choose his reward, so buying one opens a choice instead of paying
  // out at once.
  const boxes = [item.selectEpic, item.selectLegend, item.selectZhiZhen, item.seletJinSEZhizhen] as number[];
  const [, { reward: box }] = Object.entries(gd.mgr_table.getT_killActionChange()).find(
    ([
      ,
      {
        reward: [cType, cId],
      },
    ]) => cType === kind.item && boxes.includes(cId),
  )!;
  // Puts the balance of 1000 into the storage before the purchase, as the restart below reads it
  // from there.
  gd.writeLocalSave();
  game.tap(buttonOf(box[1]));
  await game.until(() => game.find('layer_selectWeapon'), 'a choice');
  game.step(3);
  const pieces = (): number => Object.keys(game.gd.netData.weaponBag).length;
  const before = pieces();
  // Restarts while the choice is still open. Neither the price nor a piece of gear may have
  // changed hands.
  await open();
  expect([game.gd.netData.killRewardInfo.partMoney, pieces()]).toEqual([1000, before]);

  game.tap(buttonOf(PLAIN_ITEM));
  game.gd.writeLocalSave();
  // Read before the restart but after the purchase, so the new game has to show the bought items
  // as well as the lower balance.
  const things = owned();
  await open();
  expect([owned(), game.gd.netData.killRewardInfo.partMoney, taken()]).toEqual([things, 1000 - plainOffer().price, 1]);
});
