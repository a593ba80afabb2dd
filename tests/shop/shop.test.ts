/*
 * Tests the rules of the shop and its offers on a headless game that is booted afresh for each
 * test. Most tests call the actions or `gd` directly to set up a state, and then tap on a screen
 * or read the save to see the result. Payments are skipped: `sendPayRewards` stands for a
 * completed purchase. Time passes only when a test moves `game.now`, after which it calls the
 * function that reacts to the new time.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import {
  buyGoods,
  goldPack,
  goodsAt,
  timeUntilNewGoods,
  refreshGoodsForVideo,
  rotateGoodsIfDue,
} from '../../src/center/actions/goods';
import { claimFirstGift, claimGiftChainStep } from '../../src/center/actions/offers';
import { defines, enums } from '../../src/configs';
import { boot, type TestGame } from '../../headless/harness';

const { tipStr } = enums;
const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;

let game: TestGame;
beforeEach(async () => {
  game = await boot();
  // Each video counts as watched at once, so rewards for videos arrive within the same call.
  game.gd.ad.showVideo = (_page, _point, done) => done(true);
});

async function closeRewards(): Promise<void> {
  // The window is tapped only once it shows its text for continuing, as it isn't there immediately
  // after a purchase or claim.
  await game.until(() => game.texts().includes('点击继续'));
  game.tap('layer_commonGet/n_bg');
  game.step(0.1);
}
/**
 * Turns a callback into a promise. If the callback never comes, the test runs into its time limit.
 */
const finished = (run: (done: () => void) => void): Promise<void> => new Promise((done) => run(done));

it.each([5, 45, 125, 300])('on day %i, a gem buys a similar amount of gold in all offers', (day) => {
  const { gameTool, mgr_game, mgr_table } = game.gd;
  mgr_game.curDay = day;
  // The list starts with the gold per gem of the three gold packs.
  const perGem = [0, 1, 2].map((size) => goldPack(game.gd, size)).map(({ price, reward }) => reward.cNum / price);
  const { item } = enums.commonType;
  for (const { itemId, num, cost, dayList } of Object.values(mgr_table.getT_shopConfig())) {
    // Only rows that sell this gold box on the given day count. Both ends of `dayList` belong to
    // the range.
    if (itemId !== `${item}_${enums.topValueType.moneyBox3}` || day < dayList[0] || day > dayList[1]) continue;
    const { gold } = game.gd.netData;
    // The value of a box is measured by crediting it and comparing the gold, because it depends on
    // the day.
    gameTool.creditRewards([{ cType: item, cId: enums.topValueType.moneyBox3, cNum: num }]);
    perGem.push((game.gd.netData.gold - gold) / cost);
  }
  // Before day 30 no shop row with the box applies, and later exactly one does, so day 5 gives
  // three values and the other days four.
  expect(perGem).toHaveLength(day < 30 ? 3 : 4);
  // If the worst offer gives 100 gold per gem, the best one must stay below 125.
  expect(Math.max(...perGem) / Math.min(...perGem)).toBeLessThan(1.25);
});

it('gear is no longer offered at a discount if the whole party has better gear', async () => {
  const { gd } = game;
  // Reopens the screen for each look, so the offers are worked out anew from the current
  // equipment.
  const offered = async (): Promise<string[]> => {
    await game.open('ui_discountGift');
    const names = game.texts(game.node('ui_discountGift'));
    game.tap('ui_discountGift/btn_close');
    game.step(1);
    return names;
  };
  const { productName } = gd.productIdToReward['101'];
  expect(await offered()).toContain(productName);
  const gold = Object.values(gd.mgr_table.getT_armorConfig()).find(({ quality }) => quality === 5)!;
  gd.useArmor(gd.addArmor(gold.id));
  const friend = gd.addFriend(2);
  gd.netData.followFriends = [friend];
  // The player now wears the best quality, but the friend in the party doesn't, so the armor is
  // still useful.
  expect(await offered()).toContain(productName);
  gd.useArmor(gd.addArmor(gold.id), friend);
  expect(await offered()).not.toContain(productName);
});

describe("the shop's goods", () => {
  const ids = (): number[] => game.gd.netData.refreshShopDt.map(({ id }) => id);

  it('change every half hour on a fixed schedule, even if the shop was closed', async () => {
    const { gd } = game;
    await finished((done) => rotateGoodsIfDue(gd, done));
    const first = ids();
    const begun = gd.serverTime;
    // There are six different goods, and the first has id 0, the free gems.
    expect([first.length, first[0], new Set(first).size]).toEqual([6, 0, 6]);
    // `daZhe` is the price in tenths, so 10 means the full price and 7 means 70 percent. Half of
    // the goods are discounted.
    expect(gd.netData.refreshShopDt.filter(({ daZhe }) => daZhe < 10)).toHaveLength(3);
    game.now += 29 * MINUTE;
    await finished((done) => rotateGoodsIfDue(gd, done));
    expect(ids()).toEqual(first);
    game.now += 66 * MINUTE;
    await finished((done) => rotateGoodsIfDue(gd, done));
    expect(ids()).not.toEqual(first);
    // 95 minutes have passed since the start. The last change was due after 90 minutes and the
    // next is due after 120, which leaves 25. Counting from the late visit would give 30 instead.
    expect([gd.netData.refreshShopTime, timeUntilNewGoods(gd)]).toEqual([begun + 90 * MINUTE, 25 * MINUTE]);
  });

  it('include free gems once a day, and can be replaced three times a day by watching a video', async () => {
    const { gd } = game;
    await game.open('ui_shop');
    await game.until(() => ids().length);
    expect(game.texts()).toContain('刷新倒计时: 30分钟');
    const { gem } = gd.netData;
    game.tap(game.node('n_goods').children[0].findDeep('btn_buy')!);
    // The gems are free, so the balance grows by the full 20.
    expect(gd.netData.gem).toBe(gem + 20);
    await closeRewards();
    for (let left = 3; left > 0; left--) {
      expect(game.texts()).toContain(`换一批(${left}/3)`);
      game.tap('btn_refresh');
      // Replacing the goods must not bring back the free gems, or each video would give them
      // again.
      expect(ids()).not.toContain(0);
    }
    // The fourth attempt of the day is refused before any video is shown.
    expect(refreshGoodsForVideo(gd, () => {})).toMatchObject({ ok: false, why: tipStr.refreshNotEnough });
    game.now += DAY;
    // The new day restores the three replacements. The free gems return only with the next
    // rotation of the goods.
    gd.beginDayIfDue();
    expect(game.texts()).toContain('换一批(3/3)');
    await finished((done) => rotateGoodsIfDue(gd, done));
    expect(ids()[0]).toBe(0);
  });

  it('can be bought only once, for the displayed price, and count towards the tasks', () => {
    const { gd } = game;
    const [id, row] = Object.entries(gd.mgr_table.getT_shopConfig()).find(([, { costType }]) => costType === 2)!;
    gd.refreshShop([{ id: Number(id), daZhe: 7, isBuy: false }]);
    // Discounted prices are rounded up: a cost of 25 at 70 percent is 17.5, so the player pays 18.
    const price = Math.ceil(row.cost * 0.7);
    // One gem too few has to be enough for a refusal.
    gd.netData.gem = price - 1;
    expect(buyGoods(gd, 0)).toMatchObject({ ok: false, needsGems: true });
    // The gems would pay for two purchases, so the second can fail only because the goods are
    // already bought.
    gd.netData.gem = 2 * price;
    expect([buyGoods(gd, 0).ok, buyGoods(gd, 0).ok]).toEqual([true, false]);
    expect([gd.netData.gem, goodsAt(gd, 0)]).toEqual([price, expect.objectContaining({ price, isBought: true })]);
    // The refused attempts must not count, so the task stands at 1 and not at 3.
    expect(gd.netData.dayTaskLoad[enums.dayTaskType.buyShop].targetNum).toBe(1);
  });
});

describe('a purchase that lasts a day or longer', () => {
  it('pays out unclaimed rewards on the next day', () => {
    const { gd } = game;
    gd.mgr_game.snakeGiftActiveDt.isInTime = true;
    expect(claimGiftChainStep(gd).ok).toBe(true);
    for (const product of ['82', '95', '97']) gd.sendPayRewards(product);
    // The balances are read after the purchases, so the differences below contain only what the
    // next day pays out.
    const { gem, blueKey, goldKey } = gd.netData;
    game.now += DAY;
    gd.updateOffersForToday();
    // The second call on the same day must find nothing left to pay.
    gd.updateOffersForToday();
    // The gift chain gives 25 gems, and the two daily deals give 20 and 150.
    expect(gd.netData).toMatchObject({ gem: gem + 195, blueKey: blueKey + 1, goldKey: goldKey + 1 });
    expect(gd.netData.snakeGiftInfo).toMatchObject({ getNum: 0, buyGiftIdList: [0] });
    expect(gd.netData.dailyDealInfo).toMatchObject({ buyGiftList: [], getOverReward: [] });
  });

  it('can expire while the game is running, and can then be renewed immediately', async () => {
    const { gd } = game;
    gd.sendPayRewards('14');
    await closeRewards();
    await game.open('ui_monthCard');
    expect(game.texts()).toContain('剩余天数: 6天');
    game.tap('btn_getNormal');
    // The card gives 480 gems when it is bought and 150 for the first daily claim. It can't be
    // bought again while it is active.
    expect([gd.netData.gem, gd.whyNotSold('14')]).toEqual([480 + 150, '现在不能购买！']);
    await closeRewards();
    // Six days remained besides the first one, so the card has run out after seven. The screen
    // stays open to show that its button changes too.
    game.now += 7 * DAY;
    gd.updateOffersForToday();
    game.step(0.1);
    expect([game.text('btn_getNormal'), gd.whyNotSold('14')]).toEqual(['30元 购买', null]);
  });
});

describe("the offer with a hero of the player's choice", () => {
  it('delivers the hero that was selected when the order was placed', () => {
    const { gd } = game;
    const [first, second] = defines.selfChooseRoleId.slice(1);
    gd.setSelfChooseRoleID(first);
    // Ties the current choice to this order id. The choice made afterwards must not affect the
    // order, which is delivered under the same id.
    gd.noteOrderedHero('order');
    gd.setSelfChooseRoleID(second);
    gd.sendPayRewards(defines.selfChooseGiftId, 'order');
    expect([first, second].map((hero) => gd.gameTool.isHaveRoleInMyself(hero))).toEqual([true, false]);
  });

  it('is repeated for players who never had a chance to see it', async () => {
    const storage = new Map<string, string>();
    game = await boot({ storage });
    const old = game.gd.netData.selfChooseRoleGift;
    // Describes a save in which the offer started a day ago and has ended, with no record that the
    // player was offered it.
    Object.assign(old, { startTime: game.now - DAY, isInTime: false, isOffered: undefined });
    game.gd.doneAllGuide();
    game.gd.writeLocalSave();
    const begun = (game.now += DAY);
    game = await boot({ storage, now: begun });
    expect(game.gd.heroOfferTimeLeft()).not.toBeNull();
    // Saves the repeated offer, so the next launch can tell that the player has had his chance.
    game.gd.writeLocalSave();
    game = await boot({ storage, now: begun + DAY });
    // One day later the offer is over and isn't repeated a second time.
    expect(game.gd.heroOfferTimeLeft()).toBeNull();
  });
});

describe('the first gift', () => {
  it('is claimed one tier at a time, even if all tiers are already bought', async () => {
    const { gd } = game;
    gd.sendPayRewards('20');
    await game.open('ui_firstGift');
    game.tap('btn_getReward');
    await closeRewards();
    await game.until(() => game.find('layer_roleGachaEffect'));
    // All tiers are bought, but one tap claims only the first of them, which contains this hero.
    expect([gd.netData.firsGiftReward, gd.gameTool.isHaveRoleInMyself(15)]).toEqual([1, true]);
    // If the player closes the chooser, he can still claim the gift later.
    claimFirstGift(gd, () => {});
    await game.until(() => game.find('layer_selectWeapon'));
    game.step(0.2);
    game.tap('layer_selectWeapon/btn_close');
    // `firsGiftGet` holds the tiers bought and `firsGiftReward` those claimed. Closing the chooser
    // must leave the second at 1, or the tier would be lost.
    expect(gd.netData).toMatchObject({ firsGiftReward: 1, firsGiftGet: 3 });
  });
});

describe('reward tracks', () => {
  it('pay out each battle pass reward once, and show where to buy a missing track', async () => {
    const { gd } = game;
    gd.addPassCheckPoint(5);
    gd.sendPayRewards('16');
    await game.open('ui_passCheck');
    // The cells are looked up at each use, so a tap never goes to a node from before an update of
    // the screen.
    const cells = (): ReturnType<TestGame['node']>[] => game.node('n_cells').children;
    const { gem } = gd.netData;
    game.tap(cells()[1]);
    await closeRewards();
    // The second tap on the same cell must add nothing to the 888 gems.
    game.tap(cells()[1]);
    expect(gd.netData.gem).toBe(gem + 888);
    // This cell belongs to a track that wasn't bought, so the tap leads to the screen that sells
    // it.
    game.tap(cells()[2]);
    await game.until(() => game.find('ui_activePassCheck'));
    expect(game.text('lab_name')).toBe('超级通行证');
  });

  it('pay out all available rewards with one tap, except for those that require a video', async () => {
    const { gd } = game;
    gd.addPassCheckPoint(35);
    const { passList } = gd.netData.passCheckInfo!;
    // The first reward now needs a video, which the button for claiming everything must not skip.
    passList[1].reward[1].isNeedVideo = 1;
    await game.open('ui_passCheck');
    const { gem, oil } = gd.netData;
    game.tap('btn_getAll');
    game.tap('btn_getAll');
    await closeRewards();
    game.tap('btn_getAll');
    // Status 1 is locked, 2 can be claimed and 3 is claimed. The video reward stays at 2, three
    // others are claimed, and the remaining 26 cells aren't reached yet.
    expect(Object.values(passList[1].reward).map(({ status }) => status)).toEqual([2, 3, 3, 3, ...Array(26).fill(1)]);
    expect([gd.netData.gem - gem, gd.netData.oil - oil]).toEqual([50, 0]);
  });

  it('unlock the milestones of a fund as the days pass, and pay out each of them once', async () => {
    const { gd } = game;
    gd.netData.surviveDay = 11;
    gd.mgr_game.updateDay();
    gd.sendPayRewards('31');
    await closeRewards();
    await game.open('ui_growthFund');
    const { gem } = gd.netData;
    // On day 11 the milestones of days 5 and 10 are reached and the third isn't. Each is tapped
    // twice, so a double payout would raise the total above 1000.
    for (const row of game.node('n_context').children.slice(0, 3)) {
      const [normal] = row.getChildByName('n_cells')!.children;
      game.tap(normal);
      if (game.gd.netData.gem > gem) await game.waitForAnswers();
      if (game.find('layer_commonGet')) await closeRewards();
      game.tap(normal);
      game.step(1.1);
    }
    expect([gd.netData.gem - gem, gd.netData.growthGetTarget.normalGrowthLevel]).toEqual([1000, [5, 10]]);
    game.tap(game.node('n_context').children[2].getChildByName('n_cells')!.children[0]);
    await game.waitForText(tipStr.noCompleteLevel);
  });
});
