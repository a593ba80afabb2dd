import { beforeEach, describe, expect, it } from 'vitest';
import { takeTurntableGift } from '../../src/center/actions/shop';
import { OFFERS } from '../../src/center/offers/table';
import { enums } from '../../src/configs';
import { instantiate } from '../../src/engine';
import { offerInfoOf, OfferCard, type OfferInfo } from '../../src/views/shop/offer';
import { boot, type TestGame } from '../../headless/harness';

const { commonType, tipStr, topValueType: item } = enums;

let game: TestGame;
let paid: string[];
beforeEach(async () => {
  paid = [];
  game = await boot();
  game.gd.ad.channel.startPayItem = (id) => void paid.push(String(id));
});

function offer(info: OfferInfo): void {
  const node = instantiate(OfferCard.prefab, OfferCard);
  node.group = 'ui';
  game.node('nodeLayerParent').addChild(node);
  node.getComponent(OfferCard)!.show(info);
  game.step(0.1);
}

/** Waits for the list of received rewards, and closes it. */
async function closeRewards(): Promise<void> {
  await game.until(() => game.texts().includes('点击继续'));
  game.tap('layer_commonGet/n_bg');
  game.step(0.1);
}

describe('an offer', () => {
  it('starts only one payment at a time, and shows the purchased items', async () => {
    const { gd } = game;
    await game.open('layer_cardGift');
    const offers = game.node('n_offers').children;
    expect(offers).toHaveLength(4);
    game.tap(offers[1].findDeep('btn_buy')!);
    game.tap(offers[1].findDeep('btn_buy')!);
    await game.waitForText(tipStr.payFrequently);
    expect(paid).toEqual(['131']);
    gd.sendPayRewards('131');
    await game.until(() => game.texts().includes('点击继续'));
    expect(game.node('layer_commonGet/n_list').children).toHaveLength(gd.productIdToReward['131'].itemList.length);
  });

  it('is sold only while its event is active', async () => {
    const { gd } = game;
    gd.mgr_game.turnTableInfo.isInTime = false;
    offer(offerInfoOf(gd, '51')!);
    game.tap('btn_buy');
    await game.waitForText(tipStr.activityTimeOver);
    expect(paid).toEqual([]);
    gd.mgr_game.turnTableInfo.isInTime = true;
    game.tap('btn_buy');
    expect(paid).toEqual(['51']);
  });

  it('can be bought again on Monday if it has a weekly limit', async () => {
    const { gd } = game;
    OFFERS.propPacks.weeklyLimit = 1;
    offer(offerInfoOf(gd, '161')!);
    expect(game.text('lbl_left')).toBe('1/1');
    game.tap('btn_buy');
    gd.sendPayRewards('161');
    await closeRewards();
    game.step(3);
    game.tap('btn_buy');
    await game.waitForText('本周购买次数不足');
    expect([paid, game.text('lbl_left')]).toEqual([['161'], '0/1']);
    gd.netData.liveness.lastWeekRecord -= 7 * 86_400_000;
    gd.resetDaily();
    expect(gd.whyNotSold('161')).toBeNull();
    delete OFFERS.propPacks.weeklyLimit;
  });

  it('can be claimed only once if it is free', async () => {
    const { gd } = game;
    const { turnTableInfo } = gd.netData;
    gd.mgr_game.turnTableInfo.isInTime = true;
    turnTableInfo.freeGiftNum = 1;
    const price = (): string => (turnTableInfo.freeGiftNum ? '免费' : '已领取');
    const contents = [{ cType: commonType.item, cId: item.turnTabelCoin, cNum: 1 }];
    offer({ name: '每日星币礼包', contents, price, claim: (done) => takeTurntableGift(gd, contents, done) });
    game.tap('btn_buy');
    expect([turnTableInfo.drawCoin, game.text('btn_buy/lbl_cost')]).toEqual([1, '已领取']);
    await closeRewards();
    game.tap('btn_buy');
    await game.waitForText(tipStr.getOver);
    expect(turnTableInfo.drawCoin).toBe(1);
  });

  it('has a daily limit if it costs gems', async () => {
    const { netData } = game.gd;
    netData.gem = 1300;
    await game.open('layer_refineGift');
    const [, second] = game.node('n_offers').children;
    const buy = (): void => game.tap(second.findDeep('btn_buy')!);
    buy();
    // Tap again while the pop-up may still be loading.
    buy();
    await closeRewards();
    buy();
    await closeRewards();
    buy();
    await game.waitForText(tipStr.payLimit);
    expect([netData.gem, netData.refineLockItem]).toEqual([100, 2]);
    expect(game.texts(second)).toContain('0/2');
  });

  it('is no longer sold once its limit is reached', async () => {
    const { gd } = game;
    gd.netData.discountGift[1] = 4;
    offer(offerInfoOf(gd, '25')!);
    expect(game.text('lbl_left')).toBe('1/5');
    game.tap('btn_buy');
    gd.sendPayRewards('25');
    await closeRewards();
    game.step(3);
    expect(game.text('lbl_left')).toBe('0/5');
    game.tap('btn_buy');
    await game.waitForText(tipStr.payLimit);
    expect(paid).toEqual(['25']);
  });
});
