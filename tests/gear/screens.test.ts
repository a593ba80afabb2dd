/*
 * Tests the gear screens by tapping through them as a player would: the hero's gear, the details
 * of a piece, chips, supply crates and merging. Each test boots a game from a prepared save and
 * stores it in the shared `game`, which the helpers read, so `start` has to finish first. Tests
 * usually change the save data directly, open a screen, wait for its layer to load and step the
 * clock. They then compare labels with the data behind them.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { prepareSave } from '../../scripts/lib/shots/saves';
import { enums, type EnumValue, type ShowArgs } from '../../src/configs';
import { input, ScrollView, type Node } from '../../src/engine';
import { getBigNumString } from '../../src/libs/tool/values';
import { boot, type TestGame } from '../../headless/harness';

const { equipType } = enums;
let game: TestGame;
/**
 * Replaces the shared game. The crates need the new save, because their counters start from
 * nothing there.
 */
const start = async (save: keyof typeof prepareSave = 'middle'): Promise<void> => {
  game = await boot({ prepare: prepareSave[save] });
};
const cells = (list: string): Node[] => game.node(list).children;

describe('the gear screen', () => {
  beforeEach(() => start());

  it('has buttons that change all gear at once, but never take gear from another hero', async () => {
    const { gd } = game;
    const uid = Number(Object.keys(gd.netData.friendInfo)[0]);
    await game.open('ui_equip');
    // A copy, because the live object would change along with the gear and the comparison below
    // would prove nothing.
    const worn = { ...gd.netData.playerInfo };
    game.tap('btn_right');
    // 0 stands for the player, and companions have other ids.
    expect(gd.mgr_game.curEquipRole).not.toBe(0);
    game.tap('btn_oneOkey');
    expect(gd.gameTool.getHeroGearKeys(gd.mgr_game.curEquipRole)[0]).toBeGreaterThan(0);
    expect(gd.netData.playerInfo).toMatchObject({ weapon_melee: worn.weapon_melee, armor: worn.armor });
    expect(uid).toBeGreaterThan(0);

    const free = cells('n_eListContent').length;
    // Empty slots hold key 0 and are filtered out. Each piece that is taken off must come back as
    // one more cell in the list.
    const before = gd.gameTool.getHeroGearKeys(gd.mgr_game.curEquipRole).filter(Boolean).length;
    game.tap('btn_uninstall');
    expect(cells('n_eListContent')).toHaveLength(free + before);
    // Returns to the player before the gear is levelled up.
    game.tap('btn_left');
    const { gold, material } = gd.netData;
    game.tap('btn_autoAllLevel');
    expect([gd.netData.gold < gold, gd.netData.material < material]).toEqual([true, true]);
    expect(game.errors).toEqual([]);
  });
});

it('the details of a piece show how the stats would change, and one tap refunds the levels of all replaced pieces', async () => {
  await start();
  const { gd } = game;
  const { netData } = gd;
  // The helmet and the armour are worn with levels above 1, so that replacing them leaves levels
  // to refund.
  const helmet = gd.addHelmet(1, 5);
  gd.useGear(equipType.helmet, helmet);
  const armours = gd.mgr_table.getT_armorConfig();
  const ofQuality = (quality: number): number =>
    Number(Object.keys(armours).find((id) => armours[Number(id)].quality === quality));
  const worn = gd.addArmor(ofQuality(3), 20);
  gd.useGear(equipType.armor, worn);
  const better = gd.addArmor(ofQuality(4));
  await game.open('ui_equip');
  // The first character of the label is a separator and has to go before the text can be read as a
  // number.
  const health = (): number => Number(game.text('ui_equip/n_stats/lbl_hp').slice(1));
  const [before, gold, material] = [health(), netData.gold, netData.material];

  await game.open('layer_equipDetails', equipType.armor, better);
  const change = Number(game.text('n_exchange/lbl_hp'));
  game.tap('btn_changeEquip');
  game.step(0.1);
  // The new armour has a better quality but only level 1, against level 20 for the old one, so
  // health drops. The announced change must equal the real one.
  expect([change < 0, health() - before]).toEqual([true, change]);

  // A second swap leaves two replaced pieces with levels, so that the refund has to cover both.
  await game.open('layer_equipDetails', equipType.helmet, gd.addHelmet(1));
  game.tap('btn_changeEquip');
  game.step(0.1);
  // The text is read before the tap, because the offer disappears once the levels are refunded.
  const refund = game.text('lbl_refund');
  game.tap('btn_resetLeft');
  game.step(0.1);
  // Swapping gear costs nothing, so the difference to the amounts before the swaps is the refund
  // itself.
  const [paidGold, paidMaterial] = [netData.gold - gold, netData.material - material];
  expect([netData.armorBag[worn].level, netData.helmetBag[helmet].level, paidGold > 0]).toEqual([1, 1, true]);
  expect(refund).toBe(`重置返还${getBigNumString(paidMaterial)}材料、${getBigNumString(paidGold)}金钱`);
  expect([game.node('n_leftLevels').live, game.errors]).toEqual([false, []]);
});

it('details of a weapon show how often the hero would attack with it', async () => {
  await start();
  const { gd } = game;
  const guns = Object.values(gd.mgr_table.getT_weaponConfig()).filter(({ type }) => type === enums.weaponType.ranged);
  // Adds a new gun with this interval on each call, so even an equal interval is compared between
  // two separate pieces.
  const withInterval = (seconds: number): number => gd.addWeapon(guns.find(({ atkSpeed }) => atkSpeed === seconds)!.id);
  gd.useGear(equipType.lrW, withInterval(0.5));
  await game.open('ui_equip');
  // Gives null if the label is hidden.
  const textFor = async (seconds: number): Promise<string | null> => {
    await game.open('layer_equipDetails', equipType.lrW, withInterval(seconds));
    const text = game.node('lbl_attackRate').live ? game.text('lbl_attackRate') : null;
    game.tap('layer_equipDetails/btn_close');
    game.step(0.5);
    return text;
  };
  // An interval of 0.5 seconds means 1 / 0.5 = 2 attacks per second, and 1 second means 1. With
  // equal intervals there is no change to show.
  expect([await textFor(1), await textFor(0.5)]).toEqual(['每秒出手2次，变成1次', null]);
});

it("a finger that stays on the arrow to the next hero doesn't change who equips the piece on the screen", async () => {
  await start();
  const { gd } = game;
  await game.open('ui_equip');
  const { armor } = gd.netData.playerInfo;
  const arrow = game.screenPosition(game.node('btn_right'));
  // The finger goes down before the layer opens and is lifted only when the layer covers the
  // arrow. The release must not count as a tap on the arrow.
  input.down(2, arrow.x, arrow.y);
  gd.open('layer_equipDetails', equipType.armor, armor);
  await game.until(() => game.find('layer_equipDetails'));
  game.step(0.1);
  input.up(2);
  expect(gd.mgr_game.curEquipRole).toBe(0);
  game.tap('btn_changeEquip');
  // The player wears this armour, so the button takes it off. If the hero had changed in the
  // meantime, a companion would have put it on.
  expect(gd.netData.playerInfo.armor).toBe(0);
  const worn = gd.gameTool.allHeroes().flatMap((hero) => hero.armor || []);
  expect([worn.includes(armor), game.errors]).toEqual([false, []]);
});

it('scrolling the list of gear right after a merge causes no errors', async () => {
  await start();
  const { gd } = game;
  // Credits the armour one piece at a time, to get a long list of 120 more pieces.
  for (let i = 0; i < 120; i++) gd.gameTool.creditRewards([{ cType: equipType.armor, cId: 1, cNum: 1 }]);
  await game.open('ui_equip');
  gd.open('layer_compose', enums.mergeTab.gear);
  await game.until(() => game.find('layer_compose'));
  game.step(0.1);
  game.tap('btn_composeAuto');
  // The scroll takes half a second, so it is still running while the list changes after the merge.
  game.view('ui_equip/n_bag', ScrollView).scrollTo(3000, 0.5);
  await game.wait(1);
  expect(game.errors).toEqual([]);
});

describe('the details of a piece', () => {
  beforeEach(() => start());
  const open = async (...what: ShowArgs<'layer_equipDetails'>): Promise<void> => {
    game.gd.open('layer_equipDetails', ...what);
    await game.until(() => game.find('layer_equipDetails'));
    game.step(0.1);
  };

  it('let the player buy levels, get them refunded, and equip or remove the piece', async () => {
    const { gd } = game;
    const { netData } = gd;
    const key = gd.gameTool.findMaxSortWeapon(equipType.meleeW);
    const { level } = netData.weaponBag[key];
    await open(equipType.meleeW, key);
    const [gold, material] = [netData.gold, netData.material];
    game.tap('btn_upLevel');
    game.tap('btn_upLevelMax');
    // The first button buys one level, so the second must have bought at least one more.
    expect(netData.weaponBag[key].level).toBeGreaterThan(level + 1);
    game.tap('btn_reset');
    expect(netData.weaponBag[key].level).toBe(1);
    // The refund also covers levels that the piece had before the test, so the player can end up
    // with more than at the start.
    expect([netData.gold >= gold, netData.material >= material]).toEqual([true, true]);
    // A refund closes the details and shows the returned resources instead.
    await game.until(() => game.find('layer_commonGet') && !game.find('layer_equipDetails'));

    await open(equipType.meleeW, key);
    game.tap('btn_changeEquip');
    // The same button equips a free piece and takes off a worn one, so the second round ends with
    // an empty slot.
    expect(netData.playerInfo.weapon_melee).toBe(key);
    await open(equipType.meleeW, key);
    game.tap('btn_changeEquip');
    expect(netData.playerInfo.weapon_melee).toBe(0);
  });

  // The first two cases describe an item by type with key 0, and the last one uses a key that
  // isn't in the bag. The layer must show only its title and the message.
  it.each([
    ['an unknown kind', equipType.all, 0, 3, 1],
    ['a type that no longer exists', equipType.armor, 0, 99999, 1],
    ['a piece that no longer exists', equipType.armor, 777],
  ] as const)("for %s say that the item wasn't found, and can be closed", async (_, ...what) => {
    await open(...(what as unknown as ShowArgs<'layer_equipDetails'>));
    expect(game.texts(game.node('layer_equipDetails'))).toEqual(['装备详情', '没有找到这件物品']);
    game.tap('layer_equipDetails/btn_close');
    game.step();
    expect(game.find('layer_equipDetails')).toBeNull();
    expect(game.errors).toEqual([]);
  });

  it('the chip screen says where to get the first chip, or that all chips are in use', async () => {
    const { gd } = game;
    const hint = async (): Promise<string[]> => {
      await game.open('ui_slug');
      const texts = game.texts(game.node('ui_slug/n_empty'));
      game.tap('ui_slug/btn_close');
      game.step();
      return texts;
    };
    expect(await hint()).toEqual(['还没有芯片，去打无尽防守吧']);
    // The only chip is now in a slot. The list is as empty as before, but the hint has to be a
    // different one.
    gd.useSlug(gd.addSlug(1), 1);
    expect(await hint()).toEqual(['没有多余的芯片']);
  });

  it('chips go into two slots, and must be of different families', async () => {
    const { gd } = game;
    const { tipStr } = enums;
    const keys = [1, 1, 2, 3].map((type) => gd.addSlug(type));
    // Tries to equip a chip and returns the texts on the screen. A refused chip can leave the
    // details open, so they are closed here, and the long step lets messages disappear before the
    // next try.
    const put = async (key: number): Promise<string[]> => {
      await open(equipType.slug, key);
      game.tap('btn_changeEquip');
      await game.wait(0.2);
      const texts = game.texts();
      if (game.find('layer_equipDetails')) game.tap('layer_equipDetails/btn_close');
      game.step(2);
      return texts;
    };
    await put(keys[0]);
    expect(await put(keys[1])).toContain(tipStr.slugTheSame);
    await put(keys[2]);
    // The texts are joined because the message can be part of a longer text. The chip has a new
    // type, so only the lack of a free slot stops it.
    expect((await put(keys[3])).join()).toContain(tipStr.slugNoSpare);
    // The two refused chips have not pushed out the accepted ones.
    expect([gd.netData.playerInfo.slug1, gd.netData.playerInfo.slug2]).toEqual([keys[0], keys[2]]);
  });
});

describe('supply crates', () => {
  it('a new player gets a gift in the second draw, and the guaranteed tier in the eighth', async () => {
    await start('new');
    const { gd } = game;
    const rows = gd.mgr_table.getT_gachaConfig();
    // With a single entry in the list of probabilities, chance can only pick the first tier. Any
    // other tier must come from the gift or the guarantee.
    const unlucky = { ...rows[1], probability: [1] };
    Object.defineProperty(gd.mgr_table, 'getT_gachaConfig', { value: () => ({ ...rows, 1: unlucky }) });
    const drawn = Array.from({ length: 8 }, () => gd.gameTool.drawTier(1));
    // The second draw is at index 1 and the eighth at index 7. The guaranteed draw also sets the
    // counter back to 0.
    expect([drawn[1], drawn[7], gd.netData.gachaNum[0], gd.netData.isSecendGacha]).toEqual(['otherUp2', 'well', 0, 3]);
  });

  it('the best crate has two separate counters for guaranteed draws', async () => {
    await start('new');
    const { gd } = game;
    // Both counters are one short, at 9 of 10 and 59 of 60. A single draw completes both, gives
    // the higher guarantee and resets the two of them.
    Object.assign(gd.netData, { gachaNum: [0, 0, 0, 9], gachaPerfectNum: 59 });
    expect([gd.gameTool.drawTier(4), gd.netData.gachaNum[3], gd.netData.gachaPerfectNum]).toEqual(['legend', 0, 0]);
  });

  it('a draw from an empty pool takes the key, but other crates can still be opened', async () => {
    await start('new');
    const { gd } = game;
    Object.assign(gd.netData, { blueKey: 12, goldKey: 1, gem: 500 });
    await game.open('ui_weaponWorkshop');
    await game.until(() => gd.mgr_res.getLayer('layer_gachaEffect'));
    const rows = gd.mgr_table.getT_gachaConfig();
    // The replaced row has a probability but no pool, so the draw finds nothing to give.
    Object.defineProperty(gd.mgr_table, 'getT_gachaConfig', { value: () => ({ ...rows, 3: { probability: [1] } }) });
    // The counter is set to 0 so that no guaranteed draw is due.
    gd.netData.gachaNum[2] = 0;
    game.tap('btn_gacha_super1');
    game.step(0.2);
    // No reveal may open without a prize, although the key is spent.
    expect([game.find('layer_gachaEffect'), gd.netData.goldKey]).toEqual([null, 0]);
    game.tap('btn_gacha_normal');
    game.tap('btn_gacha_normal');
    // The two taps take ten keys together, from 12 to 2, and no gems.
    expect([gd.netData.blueKey, gd.netData.gem]).toEqual([2, 500]);
    await game.until(() => game.find('layer_gachaEffect'));
    const owned = Object.keys(gd.netData.weaponBag).length;
    expect(owned).toBeGreaterThan(0);
  });
});

describe('merging', () => {
  beforeEach(() => start());
  const open = async (tab: EnumValue<'mergeTab'>): Promise<void> => {
    game.gd.open('layer_compose', tab);
    await game.until(() => game.find('layer_compose'));
    game.step(0.1);
  };

  it('replaces three identical pieces with a better one, and refunds their levels', async () => {
    const { gd } = game;
    const { netData } = gd;
    // The bag and the player's slot are emptied together. Otherwise the slot would keep a key that
    // one of the new pieces could receive.
    netData.armorBag = {};
    netData.playerInfo.armor = 0;
    for (const level of [3, 1, 2]) gd.addArmor(1, level);
    for (let i = 0; i < 2; i++) gd.addArmor(2);
    gd.gameTool.updateEquipTypeNum();
    await open(enums.mergeTab.gear);
    game.tap('btn_equipList');
    game.tap(`btn_kind${equipType.armor}`);
    game.step();
    // Picks a cell by its place on the screen, from the top row down and from left to right, since
    // the order of the children need not match it. The list is read again for each tap because the
    // cells can move.
    const tapCell = (i: number): void =>
      game.tap([...cells('n_eListContent')].sort((a, b) => b.y - a.y || a.x - b.x)[i]);
    tapCell(0);
    expect(game.texts()).toContain(gd.mgr_table.getT_armorConfig()[gd.gameTool.getMergedType(equipType.armor, 1)].name);
    // First, tap a piece that doesn't match. Then tap the selected piece again to remove it.
    tapCell(4);
    tapCell(0);
    for (const i of [0, 1, 2]) tapCell(i);
    const gold = netData.gold;
    game.tap('layer_compose/btn_compose');
    // The merged piece comes first because it takes the lowest key that was freed. Its level
    // starts at 1 again, as the old levels were refunded.
    expect(Object.values(netData.armorBag).map(({ type, level }) => [type, level])).toEqual([
      [gd.gameTool.getMergedType(equipType.armor, 1), 1],
      [2, 1],
      [2, 1],
    ]);
    const costs = gd.mgr_table.getT_equipLevelUpCostConfig();
    // The pieces had levels 3, 1 and 2. Step 1 was paid twice and step 2 once, so that is the
    // refund.
    expect(netData.gold - gold).toBe(2 * costs[1].costNum[0][0] + costs[2].costNum[0][0]);
  });

  it('says which companion wears the third piece that is needed, unless three pieces are already free', async () => {
    const { gd } = game;
    const { netData, gameTool } = gd;
    const rows = gd.mgr_table.getT_armorConfig();
    // The armour needs a next type, as otherwise three pieces could never be merged.
    const gold = Number(Object.keys(rows).find((id) => rows[Number(id)].quality === 5 && rows[Number(id)].nextEquip));
    const friend = gd.addFriend(2);
    // The player and the companion wear one each, and two more are free. The hint must name the
    // companion, not the player.
    for (const uid of [0, friend]) gd.useGear(equipType.armor, gd.addArmor(gold), uid);
    for (let i = 0; i < 2; i++) gd.addArmor(gold);
    gameTool.updateEquipTypeNum();
    await open(enums.mergeTab.gear);
    const { name } = gameTool.getHeroStats(gd.heroOf(friend));
    expect(game.text('lbl_worn')).toBe(`卸下${name}身上的${rows[gold].name}，就能凑齐三件`);
    game.tap('layer_compose/btn_close');
    // Key 0 takes the armour off. Now three pieces are free and the hint is no longer needed.
    gd.useGear(equipType.armor, 0, friend);
    gameTool.updateEquipTypeNum();
    await open(enums.mergeTab.gear);
    expect([gameTool.isCanCompose(equipType.armor, gold), game.node('lbl_worn').live]).toEqual([true, false]);
    expect(netData.playerInfo.armor).toBeGreaterThan(0);
  });

  it('merges everything below purple with one button, including the results', async () => {
    const { gd } = game;
    gd.netData.beltBag = {};
    for (let i = 0; i < 10; i++) gd.addBelt(1);
    gd.gameTool.updateEquipTypeNum();
    await open(enums.mergeTab.gear);
    game.tap('btn_composeAuto');
    const next = (type: number): number => gd.gameTool.getMergedType(equipType.belt, type);
    // Ten belts make three better ones and leave one. Those three make one belt that is better
    // still, so two belts remain. The default sort compares numbers as text, which does no harm
    // because both sides use it.
    expect(
      Object.values(gd.netData.beltBag)
        .map(({ type }) => type)
        .sort(),
    ).toEqual([1, next(next(1))].sort());
    await game.until(() => game.find('layer_commonGet'));
    expect(game.errors).toEqual([]);
  });

  // The animation ends by itself between 0.3 and 0.5 seconds after the tap. The last two cases
  // wait only 0.05 seconds, so there the result can only come from the tap or from closing the
  // screen.
  it.each([
    ['is animated before its result is shown', () => {}, 0.3, false],
    ['ends automatically', () => {}, 0.5, true],
    ['can be skipped with a tap anywhere', () => game.tap('layer_compose/lbl_title'), 0.05, true],
    ['still shows its result if the screen is closed', () => game.tap('layer_compose/btn_close'), 0.05, true],
  ])('a merge %s', async (_, meanwhile, seconds, isTold) => {
    const { gd } = game;
    gd.netData.beltBag = {};
    for (let i = 0; i < 3; i++) gd.addBelt(1);
    gd.gameTool.updateEquipTypeNum();
    await open(enums.mergeTab.gear);
    game.step(0.2);
    game.tap('btn_composeAuto');
    meanwhile();
    game.step(seconds);
    await game.waitForAnswers();
    expect(!!game.find('layer_commonGet')).toBe(isTold);
    // If the screen was closed there are no cells left, which counts as not animated.
    const cells = game.find('layer_compose')?.children ?? [];
    // The cells are animated until the result is shown.
    expect(cells.some(({ drawTransform }) => drawTransform)).toBe(!isTold);
  });
});
