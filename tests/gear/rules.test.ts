/*
 * Tests the gear rules without any screen: sort order, best grade, levelling up everything, and
 * merging. Each test gets a new hub on a fake device with the game tables loaded, fills the bags
 * through the add methods and then asks the rules for a plan or carries it out. Bags number their
 * pieces from 1 in the order of adding, and many expected values are these keys. Some tests
 * replace a table to get round prices or a missing merge result.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import type { GD } from '../../src/center/GD';
import type { ComposeTriple } from '../../src/center/gameTool/merging';
import { enums, type EquipType } from '../../src/configs';
import { FakeDevice } from '../center/fakeDevice';
import { loadTables } from '../center/tables';

const { all, meleeW, lrW, armor, belt, helmet, ornament, slug } = enums.equipType;
let gd: GD;
beforeEach(() => {
  gd = loadTables(new FakeDevice().hubBeforeInit());
});
/** Replaces a table for the current test. */
const setTable = (
  getter: 'getT_equipLevelConfig' | 'getT_equipLevelUpCostConfig' | 'getT_slugInfoConfig',
  rows: object,
) => Object.defineProperty(gd.mgr_table, getter, { value: () => rows });

/**
 * Returns the type of the first weapon or armour of this kind and quality. `firmLevel` is 1 for a masterpiece, and 2
 * for a reinforced piece.
 */
const typeOf = (kind: EquipType, quality: number, firmLevel = 0): number => {
  const { mgr_table: tables, gameTool } = gd;
  // Only the two weapon kinds have an entry here. For other kinds `rows` is undefined, and the
  // armour table is used.
  const rows = { [meleeW]: tables.getT_weaponConfig(), [lrW]: tables.getT_weaponConfig() }[kind as number];
  const ids = Object.keys(rows ?? tables.getT_armorConfig()).map(Number);
  return ids.find((id) => {
    const row = gameTool.getGearRow(kind, id)!;
    const isKind = !rows || gameTool.kindOfWeapon(id) === kind;
    // Id 0 is skipped, as it stands for no piece. Both weapon kinds share one table, so the kind
    // of each weapon has to be checked as well.
    return id && isKind && row.quality === quality && row.firmLevel === firmLevel;
  })!;
};

describe('the sort order of gear', () => {
  it.each([
    [4.2, helmet, 15, 412, 42_215_412],
    [3, slug, 1, 27, 30_701_027],
    [2, enums.equipType.prop, 3, 1, 20_003_001],
  ])('comes from a single number: grade %d, kind %i, level %i and type %i give %i', (grade, kind, level, type, key) => {
    // The digits are grade times ten, one digit for the kind, two for the level and three for the
    // type. Grade 4.2, a helmet, level 15 and type 412 give 42, 2, 15 and 412, so 42,215,412. A
    // higher grade therefore outweighs any difference in the later digits.
    expect(gd.gameTool.getSortNumByEquip(grade, kind, level, type)).toBe(key);
  });

  it('depends on grade, reinforcement, kind and level, and then on the order in which the player got the pieces', () => {
    const [blue, purple] = [3, 4].map((quality) => typeOf(meleeW, quality));
    const firm = typeOf(meleeW, 4, 2);
    const gun = typeOf(lrW, 4);
    const coat = typeOf(armor, 4);
    gd.addWeapon(blue, 30);
    for (const type of [purple, purple]) gd.addWeapon(type, 2);
    gd.addWeapon(gun, 9);
    gd.addWeapon(purple, 3);
    gd.addWeapon(firm);
    gd.addArmor(coat);
    const order = (kind?: EquipType): unknown[] =>
      gd.gameTool.getUnwornPieces(kind).map((piece) => [piece.kind, piece.key]);
    // Key 6 is reinforced, key 5 has level 3, and keys 2 and 3 are equal and stay in the order of
    // adding. The gun has level 9 but comes after the blades, because kind counts before level.
    // The blue blade is last in spite of level 30.
    const blades = [6, 5, 2, 3].map((key) => [meleeW, key]);
    expect(order()).toEqual([...blades, [lrW, 4], [armor, 1], [meleeW, 1]]);
    expect(order(all)).toEqual(order());
    expect(order(lrW)).toEqual([[lrW, 4]]);

    gd.useWeapon(6, gd.addFriend(2));
    gd.useWeapon(4);
    const best = [meleeW, lrW, armor, belt, slug].map((kind) => gd.gameTool.findMaxSortWeapon(kind));
    // Keys 6 and 4 are now worn, so the best free blade is 5 and no gun is left. 0 means that
    // there is no free piece of that kind.
    expect(best).toEqual([5, 0, 1, 0, 0]);
    // Blades and guns share a bag and its keys, so the kind must match too: key 6 is worn as a
    // blade, not as a gun.
    expect([gd.gameTool.isRoleEquip(meleeW, 6), gd.gameTool.isRoleEquip(lrW, 6)]).toEqual([true, false]);
  });
});

it("a reinforced piece counts as half a quality better when the player's best gear is determined", () => {
  const reaches = (): boolean[] => [4, 4.5, 5].map((grade) => gd.gameTool.isWellQualityEquip(grade));
  // Chips don't count towards the best grade, not even the last one in the table.
  gd.addSlug(Number(Object.keys(gd.mgr_table.getT_slugInfoConfig()).at(-1)));
  expect(reaches()).toEqual([false, false, false]);
  gd.addArmor(typeOf(armor, 4, 1));
  expect(reaches()).toEqual([true, false, false]);
  // Reinforcement level 2 turns quality 4 into 4.5, while level 1 in the step before left it at 4.
  // Worn pieces count as well.
  gd.useArmor(gd.addArmor(typeOf(armor, 4, 2)));
  expect(reaches()).toEqual([true, true, false]);
});

describe('the button that levels up all gear', () => {
  const { gold, material } = enums.topValueType;
  /**
   * Limits gear of the lowest quality to level 3. Each level costs 10 gold, 5 material and the given number of manuals.
   */
  const setPrices = (manuals = 0): void => {
    setTable('getT_equipLevelConfig', { 1: { maxLevel: 3 } });
    const row = manuals
      ? { costItem: [[gold, material, 48]], costNum: [[10, 5, manuals]] }
      : { costItem: [[gold, material]], costNum: [[10, 5]] };
    setTable('getT_equipLevelUpCostConfig', { 1: row, 2: row });
  };
  beforeEach(() => {
    // The weapon starts at level 2 and the other two at level 1. With a limit of 3, at most 1 + 2
    // + 2 = 5 levels can be bought.
    gd.useWeapon(gd.addWeapon(typeOf(meleeW, 1), 2));
    gd.useArmor(gd.addArmor(1));
    gd.useHelmet(gd.addHelmet(1));
  });

  // The lowest level is raised first, and armour comes before the helmet when they are equal. With
  // 35 gold, the armour, the helmet and then the weapon get one level each for 30, and the last 5
  // gold are too little. With 9 material only one level is possible, however much gold there is.
  it.each([
    [35, 100, [1, 1, 1], { [gold]: 30, [material]: 15 }],
    [10, 100, [0, 1, 0], { [gold]: 10, [material]: 5 }],
    [1000, 9, [0, 1, 0], { [gold]: 10, [material]: 5 }],
    [1000, 1000, [1, 2, 2], { [gold]: 50, [material]: 25 }],
    [0, 0, [0, 0, 0], {}],
  ])(
    'buys the levels that the player can afford with %i gold and %i material',
    (ownGold, ownMaterial, levels, price) => {
      setPrices();
      Object.assign(gd.netData, { gold: ownGold, material: ownMaterial });
      const plan = gd.gameTool.getCurEquipUpLevelAndCost_ave(0);
      expect(plan.price).toEqual(price);
      // Pieces that gain nothing can be absent from the plan, which counts as 0.
      const gained = [meleeW, armor, helmet].map((kind) => plan.gains.find((gain) => gain.kind === kind)?.levels ?? 0);
      expect(gained).toEqual(levels);
      gd.levelUpGear(plan);
      const spent: Record<number, number> = price;
      expect([gd.netData.gold, gd.netData.material]).toEqual([
        ownGold - (spent[gold] ?? 0),
        ownMaterial - (spent[material] ?? 0),
      ]);
      expect(gd.netData.armorBag[1].level).toBe(1 + levels[1]);
    },
  );

  it('buys no more levels when one of the resources runs out', () => {
    setPrices(2);
    // Each level needs 2 manuals, so 5 manuals pay for two levels. That leaves 1 manual and 1000 -
    // 20 = 980 gold.
    Object.assign(gd.netData, { gold: 1000, material: 1000, breakUpLevelItem: 5 });
    gd.levelUpGear(gd.gameTool.getCurEquipUpLevelAndCost_ave(0));
    expect([gd.netData.breakUpLevelItem, gd.netData.gold]).toEqual([1, 980]);
  });
});

describe('automatic merging', () => {
  // `autoCompose` returns its result by filling the two objects that it is given, so each call
  // needs new ones.
  const plan = (types: number[], kind: EquipType): [ComposeTriple[], Record<number, number>] => {
    const refund = {};
    const plans: ComposeTriple[] = [];
    gd.gameTool.autoCompose(types, kind, refund, plans);
    return [plans, refund];
  };

  it('uses the first three free pieces of each type, and refunds their levels', () => {
    const [blade, gun] = [typeOf(meleeW, 1), typeOf(lrW, 1)];
    for (const level of [3, 1, 2, 1, 1]) gd.addWeapon(blade, level);
    for (let i = 0; i < 3; i++) gd.addWeapon(gun);
    // Key 2 is worn and must be passed over, so the blades 1, 3 and 4 are merged and 5 is left.
    gd.useWeapon(2);
    const rows = gd.mgr_table.getT_weaponConfig();
    const [plans, refund] = plan([blade, gun], meleeW);
    expect(plans).toEqual([
      [1, 3, 4, rows[blade].nextEquip],
      [6, 7, 8, rows[gun].nextEquip],
    ]);
    const cost = gd.mgr_table.getT_equipLevelUpCostConfig();
    // The merged blades have levels 3, 2 and 1. The first paid for steps 1 and 2, the second for
    // step 1 and the third for nothing, which makes two times step 1 plus step 2.
    const sum = (i: number): number => 2 * cost[1].costNum[0][i] + cost[2].costNum[0][i];
    expect(refund).toEqual({ 4: sum(0), 2: sum(1) });
  });

  it('merges only pieces below purple, or below gold if the player chooses this', () => {
    for (const quality of [3, 4, 5]) for (let i = 0; i < 3; i++) gd.addArmor(typeOf(armor, quality));
    gd.gameTool.updateEquipTypeNum();
    const below = (limit?: number): number[] => gd.gameTool.getAllComposeAuto(limit).composeList[1];
    // The limit itself is excluded. Without an argument only quality 3 is merged, and with 5 also
    // quality 4. Quality 5 stays out in both cases.
    expect([below(), below(5)]).toEqual([[typeOf(armor, 3)], [typeOf(armor, 3), typeOf(armor, 4)]]);
  });

  it("skips chips that can't be merged", () => {
    const { nextSlug } = gd.mgr_table.getT_slugInfoConfig()[1];
    for (let i = 0; i < 3; i++) gd.addSlug(1);
    expect(plan([1], slug)[0]).toEqual([[1, 2, 3, nextSlug]]);
    const rows = gd.mgr_table.getT_slugInfoConfig();
    // A next type of 0 means that the chip has no better version. The rows are copied so that the
    // loaded table isn't changed.
    setTable('getT_slugInfoConfig', { ...rows, 1: { ...rows[1], nextSlug: 0 } });
    gd.gameTool.updateEquipSlugTypeNum();
    expect([gd.gameTool.isCanCompose(slug, 1), plan([1], slug)[0], gd.composePieces(slug, [1, 2, 3])]).toEqual([
      false,
      [],
      0,
    ]);
    expect(Object.keys(gd.netData.slugsBag)).toHaveLength(3);
  });

  it('merges complete sets of three crystals, up to the third quality', () => {
    const piece = (quality: number, isEquip = false) => ({ id: 1, quality, isEquip, crystalDt: [] });
    gd.netData.crystalDt = Object.fromEntries([1, 1, 1, 1, 2, 4, 4, 4].map((quality, i) => [i + 1, piece(quality)]));
    gd.netData.crystalDt[2].isEquip = true;
    const { isCanAutoCompose, composeList } = gd.gameTool.getAllComposeCrystalAuto();
    // Crystal 2 is equipped, so the first quality offers 1, 3 and 4. Single crystals are listed
    // too, but only a full set makes the merge possible. The three crystals of quality 4 are above
    // the limit and don't appear.
    expect([isCanAutoCompose, composeList]).toEqual([true, { 1: [1, 3, 4], 2: [5], 3: [] }]);
    const plans: ComposeTriple[] = [];
    // Of the four keys only the first three form a set, and 9 is left over. The last number of a
    // plan is the resulting quality, one higher than before. Quality 4 yields no plan.
    for (const quality of [1, 2, 4]) gd.gameTool.autoComposeCrytsal([1, 3, 4, 9], quality, plans);
    expect(plans).toEqual([
      [1, 3, 4, 2],
      [1, 3, 4, 3],
    ]);
  });
});

it("three pieces that don't match can't be merged, and aren't lost", () => {
  for (const type of [1, 1, 1, 1, 2]) gd.addBelt(type);
  // Belts 1 to 4 have the same type and 5 has another. Belt 4 is worn by a companion, so it isn't
  // free.
  gd.useBelt(4, gd.addFriend(2));
  // In order: a repeated key, a worn belt, a different type, too few keys, one unknown key, and
  // only unknown keys.
  for (const keys of [
    [1, 1, 2],
    [1, 2, 4],
    [1, 2, 5],
    [1, 2],
    [1, 2, 9],
    [9, 9, 9],
  ]) {
    expect(gd.composePieces(belt, keys)).toBe(0);
  }
  expect(Object.keys(gd.netData.beltBag)).toHaveLength(5);
  // The merged belts free their keys, and the new belt takes key 1.
  expect(gd.composePieces(belt, [1, 2, 3])).toBe(1);
  expect(gd.netData.beltBag[1]).toEqual({ id: 1, type: gd.gameTool.getMergedType(belt, 1), level: 1 });
  expect(gd.gameTool.getMergedType(ornament, 0)).toBe(0);
});
