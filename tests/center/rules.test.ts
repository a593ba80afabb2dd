/*
 * Checks the rules that GameTool calculates: damage, prices, growth by days, hero order, suits,
 * and the health that results from bonuses. Some tests pass numbers straight to a calculation, and
 * others change the save through gd first and then ask tool for the result. Two tests load small
 * table rows of their own, so that the expected numbers can be followed by hand. The random source
 * is fixed at 0.5 before each test.
 */
import { beforeEach, describe, expect, it, test } from 'vitest';
import type { GD } from '../../src/center/GD';
import type { GameTool } from '../../src/center/gameTool/GameTool';
import { enums } from '../../src/configs';
import { env } from '../../src/engine';
import { FakeDevice } from './fakeDevice';
import { loadTables } from './tables';

let gd: GD;
let tool: GameTool;
beforeEach(() => {
  gd = loadTables(new FakeDevice().hubBeforeInit());
  tool = gd.gameTool;
  env.random = () => 0.5;
});

// Each calculation is a function because tool exists only once beforeEach has run. With the draw
// fixed at 0.5, a chance of 50 is a critical hit and 49 isn't. getLevelUpDt2 adds 5 for each
// started block of 500 levels above 1000, so 1501 gives 1 + 2 * 5 = 11. The bonus by days grows by
// 2 for each started block of 3 days up to 10, so day 4 gives 4.
test.each<[string, () => unknown, unknown]>([
  ['damage reduced by defence', () => tool.getFinalDamage(100, 500, 0.1), 68],
  ['minimum damage', () => tool.getFinalDamage(1, 9000, 2), 1],
  ['a critical hit', () => tool.getAtkNumByCrity(10, 50, 2), { finalAtk: 20, isCrit: true }],
  ['a normal hit', () => tool.getAtkNumByCrity(10, 49, 2), { finalAtk: 10, isCrit: false }],
  [
    'steps above level 1000',
    () => [1000, 1001, 1500, 1501, 2001].map((n) => tool.getLevelUpDt2(n, 5, 1)),
    [1, 6, 6, 11, 16],
  ],
  [
    'price of hero levels in gold',
    () => [1, 9, 10, 50, 99, 100].map((n) => tool.getRoleUpLevelCost(n)),
    [600, 5400, 10000, 500000, 2128500, 60000],
  ],
  [
    'price of hero levels in manuals',
    () => [49, 50, 99, 100].map((n) => tool.getRoleBreakUpLevelCost(n)),
    [98, 100, 990, 200],
  ],
  [
    'a bonus that grows with the days',
    () => [1, 3, 4, 13, 99].map((day) => tool.getPvPBuffNumByDay(day, 3, 2, 10)),
    [2, 2, 4, 10, 10],
  ],
  ['a skill with a missing value', () => tool.getCurSkillDt('mAtk__5'), { skillId: 'mAtk', sB: 0, sG: 5, sO: 0 }],
])('the calculation is correct: %s', (_, work, expected) => expect(work()).toEqual(expected));

test('the level of zombies and the gold in packs grow with the days, up to a maximum', () => {
  loadTables(gd, { gameCfg_other: { 13: { data: ['5_1_100', '2_1_200'] }, 14: { data: [0.5, 1, 2] } } });
  // The level starts at 1 and grows by 1 each 5 days until day 100, then by 1 each 2 days until
  // day 200. Day 130 gives 1 + 20 + 15 = 36, and 71 is the end.
  expect([1, 100, 130, 200, 900].map((day) => tool.getMonLevelByDay(day))).toEqual([1, 21, 36, 71, 71]);
  const { moneyBox1, moneyBox3 } = enums.topValueType;
  expect(tool.getMoneyBoxByDay(95, moneyBox1)).toBe(5000);
  // Equal amounts on days 700 and 5000 mean that the maximum is reached by day 700.
  expect(tool.getMoneyBoxByDay(5000, moneyBox3)).toBe(tool.getMoneyBoxByDay(700, moneyBox3));
});

test("a skin changes a hero's name and skills, but not his stats", () => {
  const [[skin, row]] = Object.entries(gd.mgr_table.getT_roleSkinConfig());
  const plain = tool.getRoleInfoByLevelAndStar(row.roleId, 3, 3, 1);
  const dressed = tool.getRoleInfoByLevelAndStar(row.roleId, 3, 3, 1, Number(skin));
  expect(dressed).toEqual({ ...plain, name: row.name, info: row.info, skillList: row.skillList });
  expect(dressed.name).not.toBe(plain.name);
});

test("the gear screen lists the player's hero first, then favourites, then the others by strength", () => {
  const uids = [2, 3, 4].map((hero, i) => gd.addFriend(hero, i + 1));
  gd.addConcernRole(uids[0]);
  tool.initRoleChangeList();
  expect(tool.roleChangList.map(({ uId }) => uId)).toEqual([0, uids[0], uids[2], uids[1]]);
  // The move swaps two places: the hero goes to place 1 and uids[0] takes his old place 3. The
  // next call changes nothing, since place 0 is kept for the player's own hero.
  tool.changeRoleListIndex(uids[1], 1);
  tool.changeRoleListIndex(uids[0], 0);
  expect(uids.map((uid) => tool.getRoleListIndex(uid))).toEqual([3, 1, 2]);
});

test('a merge refunds the cost of all levels', () => {
  const costs = gd.mgr_table.getT_equipLevelUpCostConfig();
  // A piece of level 3 has paid for levels 1 and 2, one of level 2 only for level 1, and one of
  // level 1 nothing. So the first price counts twice and the second once.
  const [gold, material] = [0, 1].map((i) => costs[1].costNum[1][i] * 2 + costs[2].costNum[1][i]);
  expect(tool.getComposeRes([1, 3, 2], 2, { 4: 1 })).toEqual({ 4: gold + 1, 2: material });
});

describe('maximum health', () => {
  // Recalculates before reading, bonuses first and then the equipment of the hero with uid 0, so
  // that maxHp reflects the changes a test has just made.
  const health = (): number => {
    tool.initBonuses();
    tool.updateRoleEquipDt(0);
    return gd.netData.playerInfo.maxHp;
  };
  let bare: number;
  beforeEach(() => {
    // At this quality, the skill that grows with the days isn't unlocked yet.
    gd.netData.playerInfo.curQuality = 2;
    bare = health();
  });

  it("equals the hero's base value without any bonus", () => {
    const { id, level, curQuality, star } = gd.netData.playerInfo;
    expect(bare).toBeCloseTo(tool.getRoleInfoByLevelAndStar(id, level, curQuality, star).hp);
  });

  it('increases with worn gear and its level', () => {
    const [type] = Object.entries(gd.mgr_table.getT_armorConfig()).find(
      ([id, row]) => id !== '0' && row.hp > 0 && row.quality < 3,
    )!;
    gd.useArmor(gd.addArmor(Number(type)));
    const worn = health();
    expect(worn).toBeCloseTo(bare + gd.mgr_table.getT_armorConfig()[type].hp);
    gd.upLevelEquip(enums.equipType.armor, 1, 4);
    expect(health() - bare).toBeCloseTo(tool.getArmorInfoByLevel(Number(type), 5).hp);
    expect(health()).toBeGreaterThan(worn);
  });

  it('increases with cards, props and refined stats', () => {
    const cards = Object.values(gd.mgr_table.getT_cardConfig());
    const owned = cards.find(({ getAdd }) => getAdd.startsWith('hp_'))!;
    gd.addZombCardToBag(owned.id);
    const [prop] = Object.values(gd.mgr_table.getT_propInfoConfig()).filter(({ selfAdd }) => selfAdd[0] === 'hp');
    gd.addProp(prop.id);
    gd.initPropBattle();
    gd.useProp(prop.id);
    gd.refineInit();
    const lines = Object.values(gd.mgr_table.getT_refineConfig()).filter(({ selfAdd }) => selfAdd[0] === 'hp');
    // The three successes set here account for the 45 in the sum below.
    gd.netData.refineInfo[lines[0].id].refineSuccessNum = 3;
    const refined = lines.reduce((sum, { selfAdd }) => sum + selfAdd[1], 0) + 45;
    const expected = bare + Number(owned.getAdd.split('_')[1]) + prop.selfAdd[1][0] + refined;
    const percent = tool.allPropEquipInfo.skillList
      .filter(({ skillId }) => skillId === 'hp')
      .reduce((sum, { sB }) => sum + sB, 0);
    // The percentages apply to the whole sum of base value and fixed bonuses, not to the base
    // value alone.
    expect(health()).toBeCloseTo(expected * (1 + percent / 100));
  });

  it('increases with the days once the hero has the required quality', () => {
    gd.netData.playerInfo.curQuality = 3;
    const [first, later] = [1, 200].map((day) => {
      gd.netData.surviveDay = day;
      return health();
    });
    const growth = gd.mgr_table.getT_roleSkillConfig()[tool.getCurRoleSkillList(0)[1]].skillStr[0];
    const [, , step, most] = growth.split('_').map(Number);
    // The ratio cancels the hero's base value. Day 1 has one step of the bonus and day 200 the
    // maximum.
    expect(later / first).toBeCloseTo((100 + most) / (100 + step));
  });

  it('includes the health cells of the active crystal board, and doubles them if the board is full', () => {
    const { playerInfo } = gd.netData;
    const cell = { id: 1, attribute: 1, x: 0, y: 0 };
    const pieces = [{ quality: 6, id: 1, isEquip: true, crystalDt: [cell, { ...cell, attribute: 2 }] }];
    Object.assign(playerInfo.crystalBag2, { isFullCharge: true, equipCrystal: pieces });
    expect(health()).toBeCloseTo(bare);
    gd.setCrystalPlan(0, 2);
    // One health cell is worth 3 percent, and the full board doubles it to 6. The cell with
    // attribute 2 adds nothing to health, and neither does the board before it is made active.
    expect(health()).toBeCloseTo(bare * 1.06);
  });
});

test('a card uses only the highest skill that it has unlocked, but a prop uses all of them', () => {
  const card = {
    selfAdd: ['mAtk', [5, 6, 7]],
    skill: [
      [1, 'hp_1'],
      [3, 'hp_3'],
      [5, 'hp_5'],
    ],
  };
  const prop = {
    selfAdd: ['def', [101]],
    skill: [
      [1, 'hp_1'],
      [3, 'speed_5_2'],
      [8, 'hp_8'],
    ],
  };
  loadTables(gd, { gameCfg_cardInfo: { 1: card }, gameCfg_propInfo: { 7: prop } });
  // Level 3 selects the third attack value, 7, and unlocks hp_1 and hp_3, of which only the later
  // remains.
  expect(tool.sumCards([[1, 3]])).toMatchObject({ mAtk: 7, skillList: [{ skillId: 'hp', sB: 3 }] });
  // The prop's 4 unlocks the skills at 1 and 3 but not at 8, and raises 101 by 15 percent to
  // 116.15, which is rounded up to 117.
  expect(tool.sumProps([[7, 1, 4]])).toMatchObject({
    def: Math.ceil(101 * 1.15),
    skillList: [
      { skillId: 'hp', ojbId: 7 },
      { skillId: 'speed', sB: 5, sG: 2, ojbId: 7 },
    ],
  });
});

test('two masterpieces activate the gold suit, and a red one counts as gold', () => {
  const rows = Object.entries(gd.mgr_table.getT_weaponConfig());
  const piece = (type: number, quality: number, firm: number) =>
    Number(rows.find(([, row]) => row.type === type && row.quality === quality && row.firmLevel === firm)![0]);
  const armor = Object.entries(gd.mgr_table.getT_armorConfig()).find(
    ([, r]) => r.quality === 5 && r.firmLevel === 1,
  )![0];
  gd.useWeapon(gd.addWeapon(piece(1, 6, 1)));
  // Here -1 means that no tier is active, and 0 is the first one. The weapon with firmLevel 2
  // doesn't count, so the red weapon stays alone until the gold armour with firmLevel 1 joins it.
  expect(tool.getSuitTiers(0)).toEqual({ gold: -1, red: -1 });
  gd.useWeapon(gd.addWeapon(piece(2, 5, 2)));
  expect(tool.getSuitTiers(0)).toEqual({ gold: -1, red: -1 });
  gd.useArmor(gd.addArmor(Number(armor)));
  expect(tool.getSuitTiers(0)).toEqual({ gold: 0, red: -1 });
  expect(tool.getSuitSkillByRole(0)).toHaveLength(1);
});
