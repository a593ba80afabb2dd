/*
 * Checks how crediting and spending change each kind of resource, with a fresh game for each test.
 * Two tables of cases describe the resources: those with a balance that can be spent, and those
 * that can only be credited. The tests turn the save into a flat list of paths and values before
 * and after a call, so a change in an unrelated field makes them fail too. The remaining tests
 * cover side effects of spending, such as oil regeneration, task progress, the card pass and the
 * statistics.
 */
import { beforeEach, expect, it, test, vi } from 'vitest';
import type { GD } from '../../src/center/GD';
import type { NetData } from '../../src/center/record';
import { enums, STACKABLE_ITEMS, type TopValueType } from '../../src/configs';
import { FakeDevice } from './fakeDevice';
import { loadTables } from './tables';

const type = enums.topValueType;
type Name = keyof typeof type;

let device: FakeDevice;
let gd: GD;
beforeEach(() => {
  device = new FakeDevice();
  // The three values of row 14 have the same ratio as the gold per unit of the three money boxes
  // below, which is 500, 1000 and 2000.
  gd = loadTables(device.hubBeforeInit(), { gameCfg_other: { 14: { data: [0.5, 1, 2] } } });
});

/**
 * Each row: the resource, its path in the save, how much is credited when 2.7 units are added, whether the balance can
 * become negative, and whether `getTopValueNumByType` supports the resource.
 */
const BALANCES: [Name, string, 2 | 2.7, 'debt' | '', 'read' | ''][] = [
  ['food', 'food', 2, '', 'read'],
  ['material', 'material', 2, '', 'read'],
  ['bullet', 'bullet', 2, '', 'read'],
  ['gold', 'gold', 2, '', 'read'],
  ['gem', 'gem', 2, '', 'read'],
  ['blueKey', 'blueKey', 2, '', 'read'],
  ['talkPhone', 'talkPhone', 2, '', 'read'],
  ['purpleKey', 'purpleKey', 2, '', 'read'],
  ['goldKey', 'goldKey', 2, '', 'read'],
  ['bandage', 'bandage', 2, '', 'read'],
  ['ticket', 'celebrationInfo.drawTicket', 2.7, '', ''],
  ['gift', 'carnivalInfo.giftNum', 2.7, '', ''],
  ['partKillReward', 'killRewardInfo.partMoney', 2.7, '', ''],
  ['openBoxHammer', 'openBoxInfo.drawTicket', 2.7, 'debt', ''],
  ['turnTabelCoin', 'turnTableInfo.drawCoin', 2.7, 'debt', ''],
  ['turnTableShopStar', 'turnTableInfo.turnTableShop.exchangeItem', 2.7, 'debt', 'read'],
  ['institutePower', 'institutePower', 2.7, '', 'read'],
  ['instituteCore', 'instituteCore', 2, '', 'read'],
  ['instituteDNA', 'instituteDNA', 2.7, '', 'read'],
  ['breakItem', 'breakItem', 2.7, '', 'read'],
  ['breakUpLevelItem', 'breakUpLevelItem', 2.7, '', 'read'],
  ['openBoxTwoKey', 'openBoxTwoInfo.keyNum', 2.7, '', ''],
  ['openBoxTwoZiCoin', 'openBoxTwoInfo.coinZiNum', 2.7, '', 'read'],
  ['openBoxTwoGoldCoin', 'openBoxTwoInfo.coinGoldNum', 2.7, '', 'read'],
  ['blindBoxTicket', 'openBlindBoxDt.itemNum', 2.7, '', ''],
  ['propUpLevelItem', 'propUpLevelItem', 2.7, '', 'read'],
  ['propPurpleKey', 'propPurpleKey', 2.7, '', ''],
  ['propGoldKey', 'propGoldKey', 2.7, '', ''],
  ['refineItem', 'refineItem', 2.7, '', ''],
  ['refineLockItem', 'refineLockItem', 2.7, '', ''],
  ['pvpPoint', 'pvpPoint', 2.7, '', ''],
  ['openBoxThreeKey', 'openBoxTwoInfo.keyNum', 2.7, '', ''],
  ['openBoxThreeZiCoin', 'openBoxTwoInfo.coinZiNum', 2.7, '', 'read'],
  ['openBoxThreeGoldCoin', 'openBoxTwoInfo.coinGoldNum', 2.7, '', 'read'],
  ['blindBoxZiCoin', 'openBlindBoxDt.silverCoinNum', 2, '', 'read'],
  ['blindBoxGoldCoin', 'openBlindBoxDt.goldCoinNum', 2, '', 'read'],
  ['celebrationSilverCoin', 'celebrationInfo.coinZiNum', 2, '', 'read'],
  ['celebrationGoldCoin', 'celebrationInfo.coinGoldNum', 2, '', 'read'],
  ['crystalGachaPoint', 'crystalGacha.gachaPoint', 2.7, '', 'read'],
  ['daiJinQuan', 'djq', 2, '', ''],
];

/**
 * Each row: the resource, and the new values in the save after 3 units are added. `costTopValue` and
 * `getTopValueNumByType` ignore these resources.
 */
const OTHERS: [Name, Record<string, unknown>][] = [
  ['all', { food: 53, material: 53, bullet: 13, gold: 3, gem: 3 }],
  ['oil', { oil: 33 }],
  ['moneyBox1', { gold: 1500 }],
  ['moneyBox2', { gold: 3000 }],
  ['moneyBox3', { gold: 6000 }],
  ['openBoxKey', { 'openBoxInfo.isGetKey': true }],
  ['openBoxPoint', { 'openBoxTaskDt.vitality': 3 }],
  ['blindBoxPoint', { 'blindBoxTaskDt.vitality': 3 }],
  ['celebrationPoint', { 'celebrationBoxTaskDt.vitality': 3 }],
  ['turnTablePoint', { 'turnTableTaskDt.vitality': 3 }],
];

/** Fields that record expenses. They are excluded from the comparison. */
const COUNTS = ['sixDayActivityDt', 'cardPassCheckInfo'];

/** Returns all values of the save, with their paths as keys. */
function flatten(record: object, path = ''): Record<string, unknown> {
  // The filter works at each depth of the recursion. Arrays are flattened by index, null stays a
  // value, and an empty object or array leaves no entry at all.
  const entries = Object.entries(record).filter(([key]) => !COUNTS.includes(key));
  return Object.assign(
    {},
    ...entries.map(([key, value]) =>
      value instanceof Object ? flatten(value, `${path}${key}.`) : { [path + key]: value },
    ),
  );
}
function setPath(netData: NetData, path: string, value: number): void {
  const keys = path.split('.');
  const last = keys.pop()!;
  // For turnTableInfo.drawCoin, the holder is turnTableInfo and the last key is drawCoin. Each
  // object on the way must already exist in the save.
  const holder = keys.reduce<unknown>((at, key) => (at as Record<string, unknown>)[key], netData);
  (holder as Record<string, number>)[last] = value;
}
/**
 * Lists values that are new or different now. A path that has disappeared isn't listed, because
 * only the current save is walked.
 */
const changes = (before: Record<string, unknown>): Record<string, unknown> =>
  Object.fromEntries(Object.entries(flatten(gd.netData)).filter(([path, value]) => before[path] !== value));

// The balance starts at 4. Adding 2.7 gives 6 for a resource that takes whole units and 6.7 for
// the others. Spending 2.7 takes 2 in both cases, and spending 8 from the remaining 2 gives 0, or
// -6 where debt is possible.
it.each(BALANCES)('%s changes only its own balance in the save', (name, path, credit, debt, read) => {
  const listener = vi.fn();
  gd.on('onTopValueChange', listener);
  setPath(gd.netData, path, 4);
  const before = flatten(gd.netData);
  expect(gd.getTopValueNumByType(type[name])).toBe(read ? 4 : 0);

  gd.addTopValue(2.7, type[name]);
  expect(changes(before)).toEqual({ [path]: 4 + credit });
  // Writing the field directly restores the balance without an event, so the listener hears only
  // the three calls.
  setPath(gd.netData, path, 4);
  gd.costTopValue(2.7, type[name]);
  expect(changes(before)).toEqual({ [path]: 2 });
  gd.costTopValue(8, type[name]);
  expect(changes(before)).toEqual({ [path]: debt ? -6 : 0 });
  expect(listener.mock.calls).toEqual([[type[name]], [type[name]], [type[name]]]);
});

it.each(OTHERS)('%s can be credited but not spent', (name, expected) => {
  const before = flatten(gd.netData);
  gd.addTopValue(3, type[name]);
  expect(changes(before)).toEqual(expected);
  gd.costTopValue(3, type[name]);
  expect(changes(before)).toEqual(expected);
  expect(gd.getTopValueNumByType(type[name])).toBe(0);
});

test("items that aren't resources can be neither credited nor spent", () => {
  const known = new Set([...BALANCES, ...OTHERS].map(([name]) => name));
  // A name that is added to the enum lands here until it gets a row in one of the tables above or
  // becomes a stackable item.
  const rest = (Object.keys(type) as Name[]).filter((name) => !known.has(name) && !(name in STACKABLE_ITEMS));
  const before = flatten(gd.netData);
  for (const name of rest) {
    gd.addTopValue(3, type[name]);
    gd.costTopValue(3, type[name]);
  }
  expect(changes(before)).toEqual({});
});

test('an amount of zero or NaN changes nothing', () => {
  const listener = vi.fn();
  gd.on('onTopValueChange', listener);
  gd.addTopValue(0, type.gem);
  gd.costTopValue(NaN, type.gem);
  expect([gd.netData.gem, gd.isWaitSave, listener.mock.calls.length]).toEqual([0, false, 0]);
  // @ts-expect-error there is no resource 52
  const wrong: TopValueType = 52;
  // The directive above makes the type check fail if 52 ever becomes a valid resource. The
  // assertion only gives the variable a use.
  expect(wrong).toBe(52);
});

// The regeneration clock starts only when the spending begins at full storage. 29 is already below
// the limit, so the time stays 0. With the eternity card, 49 isn't full but 50 is, so only the
// last call sets the time. That case comes last because it leaves lastRecoveryTime set.
test('oil starts to regenerate when storage is no longer full', () => {
  const { netData } = gd;
  netData.oil = 29;
  gd.costPower(5);
  expect(netData).toMatchObject({ oil: 24, lastRecoveryTime: 0 });

  netData.eternityCard.getState = true;
  netData.oil = 49;
  gd.costPower(5);
  expect(netData.lastRecoveryTime).toBe(0);
  netData.oil = 50;
  gd.costPower(5);
  expect(netData.lastRecoveryTime).toBe(device.now);
});

test('spending 10 oil at once counts as one for the special fund, but as 10 for the tasks and the pass', () => {
  // These spies still call the real methods, so the counts in the save change as well.
  const carnival = vi.spyOn(gd, 'addCarnivalTask');
  const pass = vi.spyOn(gd, 'addPassCheckPoint');
  gd.costPower(10);
  expect(gd.netData.specialFundOil).toBe(1);
  expect(gd.netData.sixDayActivityDt[enums.sixDayTaskType.costOil]).toBe(10);
  expect(carnival).toHaveBeenCalledWith(enums.carnivalTaskType.costOil, 10);
  expect(pass).toHaveBeenCalledWith(10);
});

test('spending serum advances the card pass by the full price, even if the player has less', () => {
  const { netData } = gd;
  gd.mgr_table.loadAll([{ name: 'gameCfg', json: { gameCfg_cardPassCheck: { 1: { point: [99] } } } }], () => {});
  netData.institutePower = 3;
  gd.costTopValue(8, type.institutePower);
  // The first payment of 8 gives 8 points although only 3 units are left. With isBuySpecial the
  // second gives 16 at a balance of 0, which makes 24.
  netData.cardPassCheckInfo.isBuySpecial = true;
  gd.costTopValue(8, type.institutePower);
  expect([netData.institutePower, netData.cardPassCheckInfo.pointNum]).toEqual([0, 24]);
});

test("spent gold and gems count towards the newcomers' event", () => {
  gd.netData.gold = 5;
  // The balances are 5 gold and 0 gems, so the counts hold the full price and not the amount
  // actually taken.
  gd.costTopValue(70, type.gold);
  gd.costTopValue(8, type.gem);
  const { costGold, costD } = enums.sixDayTaskType;
  expect(gd.netData.sixDayActivityDt).toEqual({ [costGold]: 70, [costD]: 8 });
});

test('gains and expenses are counted only after the statistics are initialised', () => {
  gd.addTopValue(5, type.gem);
  // This sets the starting point of the count, so the 5 gems added before it don't appear below
  // and only the 7 added after it do.
  gd.initEvenItem();
  gd.addTopValue(7, type.gem);
  gd.costPower(5);
  gd.addTopValue(7, type.openBoxTwoZiCoin);
  const counted = gd.upEvenItemChange().filter((entry) => entry.Resource_acquisition || entry.Resource_consumption);
  expect(counted).toEqual([
    { Resource_id: type.gem, Resource_consumption: 0, Resource_acquisition: 7 },
    { Resource_id: type.oil, Resource_consumption: 5, Resource_acquisition: 0 },
  ]);
  // Reading the statistics also clears them, so a second call reports no gains.
  expect(gd.upEvenItemChange().every((entry) => !entry.Resource_acquisition)).toBe(true);
});
