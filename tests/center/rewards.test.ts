/*
 * Checks how rewards and purchases reach the save. Rewards are written as text of the form
 * type_id_number, parsed and passed to creditRewards, whose result lists what was given after
 * conversion, opening of boxes and removal of invalid entries. Purchases go through sendPayRewards
 * with a product and, in some tests, an order id, and the tests then read the save. Each test
 * starts with a new game, and messages sent to env.error are collected in errors, so that a test
 * can also check what was reported.
 */
import { beforeEach, describe, expect, it, test, vi } from 'vitest';
import { AD } from '../../src/ad/AD';
import type { GD } from '../../src/center/GD';
import { parseReward } from '../../src/center/gameTool/rewards';
import { defines, enums } from '../../src/configs';
import { env } from '../../src/engine';
import { FakeDevice } from './fakeDevice';
import { loadTables } from './tables';

let gd: GD;
const errors: unknown[][] = [];
beforeEach(() => {
  gd = loadTables(new FakeDevice().hubBeforeInit());
  gd.showShopProducts();
  // The array is emptied after loading, because env.error can still be the collector from the
  // previous test until the next line replaces it.
  errors.length = 0;
  env.error = (...words) => void errors.push(words);
});
const credit = (...texts: string[]) =>
  gd.gameTool.creditRewards(texts.map(parseReward)).map(({ cType, cId, cNum }) => `${cType}_${cId}_${cNum}`);
const copies = (hero: number) =>
  Object.keys(gd.netData.friendInfo).filter((uid) => gd.netData.friendInfo[uid].id === hero);

describe('rewards', () => {
  it("a hero that the player already has is converted to shards, including the player's own hero", () => {
    const own = gd.mgr_table.getT_roleConfig()[1].quality;
    const other = gd.mgr_table.getT_roleConfig()[2].quality;
    // The first copy of hero 2 joins the player and the second becomes shards. Hero 1 is the
    // player's own, so even a single copy is converted. The number of shards depends on the hero's
    // quality, which counts from 1, hence the index minus 1.
    expect(credit('8_2_2', '8_1_1')).toEqual([
      '8_2_1',
      `9_2_${defines.roleGachaNum[other - 1]}`,
      `9_1_${defines.roleGachaNum[own - 1]}`,
    ]);
    expect(copies(2)).toHaveLength(1);
  });

  it('a reward that the player already owns is converted to shards or refused', () => {
    const card = Object.values(gd.mgr_table.getT_cardConfig()).find(({ quality }) => quality === 2)!.id;
    const prop = Object.values(gd.mgr_table.getT_propInfoConfig()).find(({ quality }) => quality === 2)!.id;
    const all = [`14_${card}_1`, `16_${prop}_1`, '11_1001_1', '12_2_1'];
    expect(credit(...all)).toEqual(all);
    const tip = vi.spyOn(gd, 'showTip').mockImplementation(() => {});
    const tool = vi.spyOn(gd.gameTool, 'showTip').mockImplementation(() => {});
    // The second time, the card and the prop become shards, while the skin and the reward of type
    // 12 are refused. Each refusal shows one tip, on either of the two objects, so only the sum is
    // checked.
    expect(credit(...all)).toEqual([`15_${card}_25`, `17_${prop}_20`]);
    expect(tip.mock.calls.length + tool.mock.calls.length).toBe(2);
    expect(gd.netData.roleSkinBag).toEqual([1001]);
  });

  it.each(['7_5_-100', '7_5_0', '9_5', '7_5_x', '7_5_Infinity', '7_999_1', '99_1_1'])(
    'an invalid reward (%s) changes nothing',
    (text) => {
      const before = JSON.stringify(gd.netData);
      expect(credit(text)).toEqual([]);
      expect(JSON.stringify(gd.netData) === before).toBe(true);
    },
  );

  it.each([
    ['17', 1, 2],
    ['18', 2, 2],
    ['19', 1, 1],
    ['27', 3, 3],
    ['28', 4, 4],
    ['38', 4, 4],
    ['40', 5, 5],
    ['43', 4, 4],
  ])('gear box %s is opened immediately, and contains gear of quality %i to %i', (box, least, most) => {
    const got = credit(`7_${box}_3`);
    const tables = gd.mgr_table;
    const rows: Readonly<Record<string, { quality: number }>>[] = [
      {},
      tables.getT_weaponConfig(),
      tables.getT_weaponConfig(),
      tables.getT_armorConfig(),
      tables.getT_beltConfig(),
      tables.getT_helmetConfig(),
      tables.getT_ornamentConfig(),
    ];
    expect(got).toHaveLength(3);
    // The reward type is the index in rows, so types 1 and 2 both lead to the weapon table and
    // index 0 is a placeholder.
    for (const { cType, cId, cNum } of got.map(parseReward)) {
      const { quality } = rows[cType][cId];
      expect(cNum).toBe(1);
      expect(quality).toBeGreaterThanOrEqual(least);
      expect(quality).toBeLessThanOrEqual(most);
    }
    const { weaponBag, armorBag, beltBag, helmetBag, ornamentsBag } = gd.netData;
    const owned = [weaponBag, armorBag, beltBag, helmetBag, ornamentsBag].flatMap((bag) => Object.keys(bag));
    expect(owned).toHaveLength(3);
  });

  it.each([
    [20, [1, 2]],
    [29, [1]],
    [30, [2]],
    [31, [3]],
    [21, [4]],
  ])('chip box %i is opened immediately, and contains only chips of quality %j', (box, qualities) => {
    expect(credit(`7_${box}_4`)).toHaveLength(4);
    const chips = Object.values(gd.netData.slugsBag).map(
      ({ type }) => gd.mgr_table.getT_slugInfoConfig()[type].quality,
    );
    expect(chips).toHaveLength(4);
    expect(chips.every((quality) => qualities.includes(quality))).toBe(true);
  });

  it("a reward that isn't in any table is left out and reported", () => {
    // The three unknown rewards come first, which shows that they don't stop the valid one after
    // them. Each is reported once.
    expect(credit('1_999_1', '19_1_1', '8_0_1', '7_5_3')).toEqual(['7_5_3']);
    expect([errors.length, gd.netData.weaponBag]).toEqual([3, {}]);
  });

  it('a box of golden shards lists its shards by hero, and an ordinary shard box contains shards of only one hero', () => {
    const got = credit('7_42_30').map(parseReward);
    expect(got.reduce((sum, { cNum }) => sum + cNum, 0)).toBe(30);
    // Equality with the sorted set of ids means that each hero appears once, with all his shards
    // in a single entry.
    expect(got.map(({ cId }) => cId)).toEqual([...new Set(got.map(({ cId }) => cId))].sort((a, b) => a - b));
    expect(got.every(({ cId }) => gd.mgr_table.getT_roleConfig()[cId].quality === 3)).toBe(true);

    // The bag is emptied to remove the golden shards. The ordinary box then stays in the result as
    // a box, although its 9 shards have gone to the bag under a single hero.
    gd.netData.roleSuiPianBag = {};
    expect(credit('7_16_9')).toEqual(['7_16_9']);
    expect(Object.values(gd.netData.roleSuiPianBag)).toEqual([9]);
  });
});

test("a container never gives the same item twice, and can give more items thanks to a hero's skill", () => {
  const container = {
    rewardDay: ['1_10', '11_20'],
    rewardNum: [1, 2],
    rewardType: [
      [1, 2],
      [1, 2, 3],
    ],
    rewardChance: [60, 30, 10],
  };
  loadTables(gd, {
    gameCfg_colInfo: { 1: container },
    gameCfg_itemInfo: Object.fromEntries([1, 2, 3].map((id) => [id, { gradeNum: ['2_2', `${id}0_${id}0`] }])),
  });
  const drops = (random: number, day: number) => {
    env.random = () => random;
    return gd.gameTool.getColReward(1, day);
  };
  // The draw of 0.99 brings one item more than the 1 in rewardNum for the first range of days. On
  // day 11 the base number is 2, and 0.89 brings no more until colRewardBuff is 20, which makes it
  // 3.
  expect(drops(0.99, 0).map(({ num }) => num)).toEqual([2, 2]);
  expect(drops(0.89, 11)).toHaveLength(2);
  gd.mgr_game.colRewardBuff = 20;
  expect(drops(0.89, 11).map(({ type, num }) => num - type * 10)).toEqual([0, 0, 0]);
});

describe('purchases', () => {
  // This is a function because gd gets its value only in beforeEach, after the body of describe
  // has run.
  const catalogue = () => gd.productIdToReward;

  it('of any product in the shop change the save', () => {
    gd.upDatePassCheck();
    gd.mgr_game.playerLoginDay = 99;
    // Products are bought one after the other in the same save, so each comparison starts from the
    // state left by the previous purchases.
    const idle = Object.keys(catalogue()).filter((product) => {
      const before = JSON.stringify(gd.netData);
      gd.sendPayRewards(product);
      return JSON.stringify(gd.netData) === before;
    });
    expect(idle).toEqual([]);
    expect(errors).toEqual([]);
  });

  it('a pack of gems is doubled the first time, and includes a small bonus later', () => {
    const { rewardNum, itemList } = catalogue()[3];
    const extra = itemList.filter(({ itemId }) => itemId === 'extradiamond').reduce((n, { itemNum }) => n + itemNum, 0);
    gd.sendPayRewards(3);
    expect(gd.netData.gem).toBe(2 * rewardNum);
    gd.sendPayRewards(3);
    expect(gd.netData.gem).toBe(3 * rewardNum + extra);
    expect(extra).toBeGreaterThan(0);
  });

  it.each([
    ['106', 15],
    ['113', 17],
    ['33', 11],
  ])('the purchase of discounted product %s is counted in `discountGift[%i]`', (product, slot) => {
    gd.sendPayRewards(product);
    expect(gd.netData.discountGift).toEqual({ [slot]: 1 });
  });

  const once = '14 15 153 16 17 18 24 31 151 43 142 177 154 38 129 149 170 178 63 65 66 59 81 82 94 95 152 195'.split(
    ' ',
  );
  it.each(once)("product %s can't be bought again while it is active", (product) => {
    AD.instance.init(gd);
    gd.upDatePassCheck();
    vi.spyOn(gd, 'isEventOn').mockReturnValue(true);
    gd.netData.surviveDay = 100;
    gd.changeSelfChooseGiftTime();
    // The stub counts orders without sending them. One call in total shows both that the first
    // attempt was accepted and that the second was stopped after delivery.
    const order = vi.spyOn(gd, 'vorn_sendPayInfo').mockImplementation(() => {});
    gd.ad.channel.startPayItem(product);
    gd.sendPayRewards(product);
    gd.ad.channel.startPayItem(product);
    expect(order).toHaveBeenCalledTimes(1);
  });

  it("an avatar frame is delivered even if its screen isn't open, and is replaced by gems if the player already owns it", () => {
    gd.upDatePassCheck();
    for (const product of ['17', '31', '32']) gd.sendPayRewards(product);
    expect(gd.netData.playerHeadFrameIdBag).toEqual(expect.arrayContaining([2, 4]));
    expect(gd.netData.gem).toBe(0);
    gd.passCheckNew(2);
    // Product 17 is delivered again after passCheckNew(2). Its avatar frame is already in the bag,
    // so 588 gems come instead.
    gd.sendPayRewards('17');
    expect(gd.netData.gem).toBe(588);
  });

  it("a late delivery doesn't reduce the tier of the first gift", () => {
    for (const product of ['20', '18']) gd.sendPayRewards(product, 'order');
    expect(gd.netData.firsGiftGet).toBe(3);
  });

  it('an order is recorded as delivered when its goods are credited', () => {
    gd.initDayTask();
    gd.sendPayRewards('14', 'order');
    expect(gd.netData).toMatchObject({ gem: 480, isFirstCharge: true, normalMonthCard: { getState: true } });
    expect(gd.netData.dayTaskLoad[enums.dayTaskType.topUp].targetNum).toBe(1);
    // The record matches product and order together, so the same product with another order id
    // counts as undelivered.
    expect([gd.isDelivered('14', 'order'), gd.isDelivered('14', 'other')]).toEqual([true, false]);
  });

  it('a product that is delivered twice gives gems the second time, and a bundle unlocks only missing parts', () => {
    const gemsFor = (product: string): number => {
      const before = gd.netData.gem;
      gd.sendPayRewards(product, `${product} ${before}`);
      return gd.netData.gem - before;
    };
    gd.upDatePassCheck();
    // The first number of each pair is 0 because the product unlocks its own content, and the
    // second is the replacement in gems.
    expect(['129', '195', '31', '63', '82', '95'].map((product) => [gemsFor(product), gemsFor(product)])).toEqual([
      [0, 680],
      [0, 980],
      [0, 1280],
      [0, 120],
      [0, 10],
      [0, 30],
    ]);
    // Elements are evaluated from left to right, so the flags are read between the two deliveries.
    // Product 63 was delivered before, yet the first 66 gives no gems, since it still unlocks the
    // missing parts.
    expect([gemsFor('66'), gd.netData.threeDayGift.giftFlag, gemsFor('66')]).toEqual([0, [1, 1, 1], 980]);
  });

  it('a second month card extends the active one', () => {
    gd.sendPayRewards('15', 'a');
    const { superMonthCard } = gd.netData;
    const daysLeft = (): number => {
      const days = Array.from({ length: 100 }, (_, day) => day);
      const now = gd.serverTime;
      // Finds the first day on which costDay, counted from getRecord, reaches 30. After the second
      // purchase this is day 60, so getRecord then lies 30 days ahead.
      return days.findIndex((day) => gd.mgr_tool.costDay(superMonthCard.getRecord, now + day * 86_400_000) >= 30);
    };
    expect(daysLeft()).toBe(30);
    gd.sendPayRewards('15', 'b');
    expect(daysLeft()).toBe(60);
  });

  it("a product that this version doesn't know remains undelivered", () => {
    // Product 14 is missing from the tables, as if it were new. The other two aren't for sale.
    delete gd.productIdToReward[14];
    for (const product of ['35', '14', '9999']) gd.sendPayRewards(product, 'order');
    // An order is left out of deliveredOrders as long as nothing is credited for it, so it isn't
    // taken for a finished one.
    expect(gd.netData.deliveredOrders).toEqual([]);
  });

  it('an order without a product changes nothing', () => {
    const before = JSON.stringify(gd.netData);
    gd.sendPayRewards(0, 'order');
    expect(JSON.stringify(gd.netData)).toBe(before);
  });
});
