import { beforeEach, describe, expect, it } from 'vitest';
import { enums } from '../../src/configs';
import { instantiate } from '../../src/engine';
import { pre_discountGift } from '../../src/views/shop/gifts/pre_discountGift';
import { boot, type Play } from '../harness';

const { commonType, tipStr, topValueType: item } = enums;
const GEMS = [{ cType: commonType.item, cId: item.refineItem, cNum: 5 }];

let game: Play;
let paid: string[];
beforeEach(async () => {
  paid = [];
  game = await boot();
  game.gd.ad.channel.startPayItem = (id) => void paid.push(String(id));
});

function card(): pre_discountGift {
  const node = instantiate(pre_discountGift.prefab, pre_discountGift);
  node.group = 'ui';
  game.node('nodeLayerParent').addChild(node);
  return node.getComponent(pre_discountGift)!;
}

describe('a gift', () => {
  it('of a feature begins one payment at a time, and shows what has come', async () => {
    const { gd } = game;
    await game.open('layer_cardGift');
    const gifts = game.node('n_contextGift').children;
    expect(gifts).toHaveLength(4);
    game.tap(gifts[1].findDeep('btn_buy')!);
    game.tap(gifts[1].findDeep('btn_buy')!);
    await game.told(tipStr.payFrequently);
    expect(paid).toEqual(['131']);
    gd.sendPayRewards('131');
    await game.until(() => game.texts().includes('点击继续'));
    expect(game.node('layer_commonGet/n_list').children).toHaveLength(gd.productIdToReward['131'].itemList.length);
  });

  it('of an event is sold only while that goes on', async () => {
    const { gd } = game;
    gd.mgr_game.turnTableInfo.isInTime = false;
    card().initShowCelebration(gd.productIdToReward['51'], GEMS, 3);
    game.tap('btn_buy');
    await game.told(tipStr.activityTimeOver);
    expect(paid).toEqual([]);
    gd.mgr_game.turnTableInfo.isInTime = true;
    game.tap('btn_buy');
    expect(paid).toEqual(['51']);
  });

  it('that is free comes once', async () => {
    const { netData, mgr_game, productIdToReward } = game.gd;
    mgr_game.turnTableInfo.isInTime = true;
    netData.turnTableInfo.freeGiftNum = 1;
    card().initShowCelebration({ ...productIdToReward['51'], price: 0 }, GEMS, 3);
    game.tap('btn_buy');
    expect([netData.refineItem, game.text('btn_buy/lbl_cost')]).toEqual([5, '已领取']);
    await game.until(() => game.texts().includes('点击继续'));
    game.tap('layer_commonGet/n_bg');
    game.tap('btn_buy');
    await game.told(tipStr.getOver);
    expect(netData.refineItem).toBe(5);
  });

  it('for gems can be had so many times a day', async () => {
    const { netData, productIdToReward } = game.gd;
    netData.gem = 250;
    card().initShowLimit({ ...productIdToReward['51'], price: 100 }, GEMS, 5, 3, 1);
    for (const [gems, items, tip] of [
      [150, 5, ''],
      [50, 10, ''],
      [50, 10, tipStr.payLimit],
    ] as const) {
      game.tap('btn_buy');
      if (tip) await game.told(tip);
      else {
        // The pop-up may still be on its way.
        game.tap('btn_buy');
        await game.until(() => game.texts().includes('点击继续'));
        game.tap('layer_commonGet/n_bg');
      }
      expect([netData.gem, netData.refineItem]).toEqual([gems, items]);
    }
  });

  it('of the day is sold as long as some are left', async () => {
    const { gd } = game;
    gd.netData.discountGift[1] = 4;
    card().show(gd.productIdToReward['25'], 0, 4, GEMS);
    expect(game.text('lbl_left')).toBe('1/5');
    game.tap('btn_buy');
    gd.sendPayRewards('25');
    await game.until(() => game.texts().includes('点击继续'));
    game.tap('layer_commonGet/n_bg');
    game.step(3);
    expect(game.text('lbl_left')).toBe('0/5');
    game.tap('btn_buy');
    await game.told(tipStr.payLimit);
    expect(paid).toEqual(['25']);
  });
});
