/*
 * Tests recruiting on two levels. The first group calls the draw directly on a hub whose odds are
 * replaced, so that the hero id reveals which pool was used. The second group taps the buttons of
 * the real radio screen and checks payment, prices and the event sent on closing. Both depend on
 * the saved counter of draws, which several tests set by hand to land just before a guaranteed
 * hero.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import type { GD } from '../../src/center/GD';
import { enums } from '../../src/configs';
import { env } from '../../src/engine';
import { FakeDevice } from '../center/fakeDevice';
import { loadTables } from '../center/tables';
import { boot, type TestGame } from '../../headless/harness';

const { tipStr } = enums;
const SSR = 3;

describe('a recruited hero', () => {
  let gd: GD;
  // Builds a new hub each time, so companions, shards and counters start afresh. The weight at
  // index i belongs to pool i + 1, and `more` is spread last so that it can replace pools.
  const setOdds = (weights: number[], more: object = {}): void => {
    const pools = { pool1: [2], pool2: [6], pool3: [8], pool4: [], floorPool: [9], floorPool2: [7], ...more };
    gd = loadTables(new FakeDevice().hubBeforeInit(), {
      gameCfg_roleGachaInfo: { 1: { probability: weights, ...pools } },
    });
  };

  it('is guaranteed to be rare after many common ones, and a rare hero resets the counter', () => {
    setOdds([1, 0, 0]);
    const recruits = gd.recruit(100).map(({ rId }) => rId);
    const places = (hero: number): number[] => recruits.flatMap((id, i) => (id === hero ? [i + 1] : []));
    // Hero 9 comes from the guarantee at 50 draws, hero 7 from the one at 24. Draw 50 restarts
    // both counts, so hero 7 returns at 74 (50 + 24) and not at 72.
    expect([places(9), places(7)]).toEqual([
      [50, 100],
      [24, 48, 74, 98],
    ]);
    setOdds([0, 0, 1]);
    // The first draw is number 49 and gives a rare hero from the normal pool. Without the reset,
    // the second would be number 50 and give hero 9 instead of 8.
    gd.netData.roleGachaNum = 48;
    expect(gd.recruit(2).map(({ rId }) => rId)).toEqual([8, 8]);
    expect([gd.netData.roleGachaNum, gd.netData.roleGachaNum2]).toEqual([0, 0]);
  });

  it('is converted to shards if the player already has him, even from the same draw', () => {
    setOdds([0, 1, 0]);
    expect(gd.recruit(2)).toEqual([
      { rType: 1, rId: 6, rNum: 18 },
      { rType: 2, rId: 6, rNum: 18 },
    ]);
    // Both results report 18, but the first one is the hero himself. The bag therefore holds 18
    // shards, not 36.
    expect([Object.keys(gd.netData.friendInfo), gd.netData.roleSuiPianBag]).toEqual([['1'], { 6: 18 }]);
  });

  it("is never the player's own hero while the player has no companion", () => {
    // Hero 1 fills three of the four places, so the first draw would usually pick him if he
    // weren't excluded. Once hero 2 has joined, 40 draws practically can't miss him.
    setOdds([1], { pool1: [1, 1, 1, 2] });
    expect(gd.recruit(1)).toMatchObject([{ rType: 1, rId: 2 }]);
    expect(new Set(gd.recruit(40).map(({ rId }) => rId))).toContain(1);
  });

  it('is never the hero from the first-purchase gift before that gift is claimed', () => {
    setOdds([1], { pool1: [15, 2, 15] });
    expect(new Set(gd.recruit(40).map(({ rId }) => rId))).not.toContain(15);
    gd.netData.firsGiftReward = 1;
    expect(new Set(gd.recruit(40).map(({ rId }) => rId))).toContain(15);
    // All the weight is on the fourth pool, which is empty. Such draws return nothing and must not
    // advance the counter.
    setOdds([0, 0, 0, 1]);
    gd.netData.roleGachaNum = 7;
    env.error = () => {};
    expect([gd.recruit(3), gd.netData.roleGachaNum]).toEqual([[], 7]);
  });
});

describe('the recruitment radio', () => {
  let game: TestGame;
  beforeEach(async () => {
    game = await boot();
    await game.open('layer_roleGacha');
    // The layer with the draw animation loads separately, and the tests wait for it before tapping
    // a draw button.
    await game.until(() => game.gd.mgr_res.getLayer('layer_roleGachaEffect'));
  });

  /** Closes offers that may have opened after a message about missing gems. */
  async function closeOffers(): Promise<void> {
    await game.until(() => !game.node('nodeTouchLimit').live);
    for (const offer of ['layer_newPlayerGift', 'layer_showChapter'] as const)
      game.gd.emit('onShowUI', { name: offer, isShow: false });
  }

  it('takes phones if there are enough of them, otherwise gems', async () => {
    const { gd } = game;
    const { netData } = gd;
    // One phone and one gem short of a tenfold draw, which costs 10 phones or 2700 gems. The two
    // aren't combined, so the 9 phones remain untouched when gems pay.
    Object.assign(netData, { talkPhone: 9, gem: 2699 });
    game.tap('btn_gacha10');
    await game.until(() => game.texts().includes(tipStr.gemNotEnough));
    await closeOffers();
    netData.gem++;
    game.tap('btn_gacha10');
    // A second tap during a running draw must be ignored, otherwise it would take one of the 9
    // phones.
    game.tap('btn_gacha1');
    expect([netData.talkPhone, netData.gem]).toEqual([9, 0]);
    await game.until(() => game.texts().includes('点击继续'));
    game.tap('layer_roleGachaEffect/n_bg');
    // The label counts down the draws left until the guarantee at 50.
    expect(Number(game.text('lbl_rewardNum'))).toBe(50 - netData.roleGachaNum);
    await closeOffers();
    await game.until(() => gd.mgr_res.getLayer('layer_roleGachaEffect'));
    game.tap('btn_gacha1');
    expect(netData.talkPhone).toBe(8);
  });

  it('updates the price on its buttons as soon as the player gets more phones', () => {
    const { gd } = game;
    gd.netData.talkPhone = 0;
    for (const [phones, cost] of [
      [1, '(1/1)'],
      [9, '(10/10)'],
    ] as const) {
      // Amounts add up: 1 phone, then 1 + 9 = 10. The layer stays open throughout, so the labels
      // must follow the balance.
      gd.addTopValue(phones, enums.topValueType.talkPhone);
      expect(game.text(phones > 1 ? 'lbl_cost1' : 'lbl_cost0')).toBe(cost);
    }
  });

  it('reports to the hero screen whether there is a new hero', async () => {
    const { gd } = game;
    const heard: boolean[] = [];
    gd.mgr_event.on('onUpdateRoleSuiPian', (isOnlyShards) => void heard.push(isOnlyShards), heard);
    // Closing without a draw must report nothing: the listener is already attached, yet just two
    // reports are expected at the end.
    game.tap('layer_roleGacha/btn_close');
    for (const isEverybodyThere of [false, true]) {
      const rows = Object.values(gd.mgr_table.getT_roleConfig());
      if (isEverybodyThere) for (const { id } of rows) if (!gd.gameTool.isHaveRoleInMyself(id)) gd.addFriend(id);
      gd.netData.talkPhone = 1;
      // The next draw is number 50 and thus guarantees a rare hero, whom a player without
      // companions can't have yet. In the second round the player owns everybody, so the draw can
      // give nothing but shards.
      if (!isEverybodyThere) gd.netData.roleGachaNum = 49;
      await game.open('layer_roleGacha');
      game.tap('btn_gacha1');
      await game.until(() => game.texts().includes('点击继续'));
      game.tap('layer_roleGachaEffect/n_bg');
      game.tap('layer_roleGacha/btn_close');
    }
    expect(heard).toEqual([false, true]);
    expect(Object.values(gd.netData.friendInfo)[0].curQuality).toBe(SSR);
  });
});
