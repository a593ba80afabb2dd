/*
 * Runs the hub's methods for bags, worn gear, props, refining, free draws and merging on a
 * simulated device, and checks what they leave in `gd.netData`. A new device and hub are set up
 * before each test, so the bags start empty and their ids start at 1. Adding a piece of gear
 * returns its id in the bag, and the methods that put gear on take this id, not the type. The
 * clock stands still unless a test changes `device.now`.
 */
import { beforeEach, describe, expect, it, test, vi } from 'vitest';
import type { GD } from '../../src/center/GD';
import { fitRecordToTables } from '../../src/center/record/fitToTables';
import { enums } from '../../src/configs';
import { FakeDevice } from './fakeDevice';
import { loadTables } from './tables';

const { equipType } = enums;
let device: FakeDevice;
let gd: GD;
beforeEach(() => {
  device = new FakeDevice();
  gd = loadTables(device.hubBeforeInit());
});

describe('a bag', () => {
  it.each([
    ['addWeapon', 'delWeapon', 'weaponBag'],
    ['addArmor', 'delArmor', 'armorBag'],
    ['addOrnaments', 'delOrnament', 'ornamentsBag'],
    ['addBelt', 'delBelt', 'beltBag'],
    ['addHelmet', 'delHelmet', 'helmetBag'],
    ['addSlug', 'delSlug', 'slugsBag'],
  ] as const)('gives new pieces the lowest free ids: %s', (add, del, bag) => {
    // The four pieces get the ids 1 to 4. Id 3 is then deleted twice, and the second call must
    // change nothing. The next piece fills the gap at 3, the one after it gets 5, and type 0 adds
    // nothing and returns 0.
    for (const type of [7, 7, 8, 9]) gd[add](type);
    gd[del](3);
    gd[del](3);
    expect([gd[add](5, 12), gd[add](6, 0), gd[add](0)]).toEqual([3, 5, 0]);
    expect(Object.keys(gd.netData[bag])).toEqual(['1', '2', '3', '4', '5']);
    expect(gd.netData[bag][3]).toEqual({ id: 3, type: 5, level: 12 });
    // This piece was added with level 0, which is stored as level 1.
    expect(gd.netData[bag][5].level).toBe(1);
  });
});

test('a weapon always goes into the slot for its type, and removing it empties that slot', () => {
  const uid = gd.addFriend(2);
  const rows = Object.entries(gd.mgr_table.getT_weaponConfig()).filter(([id]) => id !== '0');
  const [club, gun] = [1, 2].map((type) => gd.addWeapon(Number(rows.find(([, row]) => row.type === type)![0])));
  const listener = vi.fn();
  gd.on('onWeaponEquip', listener);
  // Both calls pass the number of the other slot, but the weapon's own type decides: the club ends
  // up in `weapon_melee` although 2 was passed.
  gd.useWeapon(club, uid, 2);
  gd.useWeapon(gun, uid, 1);
  expect(gd.netData.friendInfo[uid]).toMatchObject({ weapon_melee: club, weapon_lr: gun });
  // Weapon id 0 has no type to go by, so here the slot number decides. Slot 2 is `weapon_lr`, so
  // the gun comes off and the club stays.
  gd.useWeapon(0, uid, 2);
  expect(gd.netData.friendInfo[uid]).toMatchObject({ weapon_melee: club, weapon_lr: 0 });
  expect(gd.netData.playerInfo).toMatchObject({ weapon_melee: 0, weapon_lr: 0 });
  expect(listener.mock.calls).toEqual([[uid], [uid], [uid]]);
  expect(gd.netData.specialTaskRecord.weaponL).toBe(1);
});

test("the first gun becomes the active weapon immediately, but a later gun doesn't replace an active blade", () => {
  const rows = Object.entries(gd.mgr_table.getT_weaponConfig());
  const guns = rows.filter(([, row]) => row.type === 2).map(([id]) => gd.addWeapon(Number(id)));
  gd.useWeapon(guns[0]);
  expect(gd.netData.weapon_atkType).toBe(2);
  gd.setWeapomAtkType(1);
  // This gun takes the slot of the first one. The active type was 1 before the call and must stay
  // 1, although the first gun switched it to 2.
  gd.useWeapon(guns[1]);
  expect(gd.netData.weapon_atkType).toBe(1);
});

test('chips have two slots, and every change counts towards the main task', () => {
  // The chip's id in the bag is 1, whatever its type, so slot 2 holds 1 afterwards. Emptying slot
  // 1, which is already empty, still counts as a change, which makes two.
  gd.useSlug(gd.addSlug(7), 2);
  gd.useSlug(0, 1);
  expect([gd.getRoleSlugId(1), gd.getRoleSlugId(2)]).toEqual([0, 1]);
  expect(gd.netData.specialTaskRecord.equipChip).toBe(2);
});

test('a hero can wear only pieces that are in the bag and that no other hero is wearing', () => {
  const uid = gd.addFriend(2);
  const club = Number(Object.entries(gd.mgr_table.getT_weaponConfig()).find(([, row]) => row.type === 1)![0]);
  const [weapon, armor, chip] = [gd.addWeapon(club), gd.addArmor(1), gd.addSlug(1)];
  gd.useWeapon(weapon);
  gd.useArmor(armor);
  gd.useSlug(chip, 1);
  const mine = { ...gd.netData.playerInfo };
  // The ids -1 and 99 belong to no hero, so these calls must neither throw nor change anything.
  // `armor + 1` is an id that isn't in the bag. The last call tries to put the player's own chip
  // into his second slot as well.
  for (const hero of [uid, -1, 99]) {
    gd.useWeapon(weapon, hero);
    gd.useArmor(armor, hero);
    gd.useArmor(armor + 1, hero);
    gd.useSlug(chip, 1, hero);
    gd.useSlug(chip, 2, 0);
  }
  expect(gd.netData.playerInfo).toEqual(mine);
  expect(gd.netData.friendInfo[uid]).toMatchObject({ weapon_melee: 0, armor: 0, slug1: 0, slug2: 0 });

  // Simulates an old save in which two heroes wear the same pieces.
  Object.assign(gd.netData.friendInfo[uid], { weapon_melee: weapon, armor, slug2: chip });
  // When two heroes claim the same piece, the player's hero keeps it and the companion's slot is
  // emptied. The chip is recognised as a duplicate even though the two heroes wear it in different
  // slots.
  fitRecordToTables(gd.netData, gd.mgr_table);
  expect(gd.netData.playerInfo).toEqual(mine);
  expect(gd.netData.friendInfo[uid]).toMatchObject({ weapon_melee: 0, armor: 0, slug1: 0, slug2: 0 });
});

test('levels are added to the piece of the given kind, and chips have no levels', () => {
  gd.addWeapon(1);
  gd.addHelmet(1);
  gd.addSlug(1);
  gd.addProp(1);
  // Guns and melee weapons share one bag, so the kind `lrW` reaches weapon 1 and raises it from 1
  // to 4. Without an amount, one level is added. The chip stays at 1, and the belt isn't in the
  // bag, so that call must do nothing.
  gd.upLevelEquip(equipType.lrW, 1, 3);
  gd.upLevelEquip(equipType.prop, 1);
  gd.upLevelEquip(equipType.slug, 1);
  gd.upLevelEquip(equipType.belt, 1);
  gd.setLevelEquip(equipType.helmet, 1, 9);
  const { weaponBag, helmetBag, slugsBag, propBag } = gd.netData;
  expect([weaponBag, helmetBag, slugsBag, propBag].map((bag) => bag[1].level)).toEqual([4, 9, 1, 2]);
});

test('a duplicate prop is converted to shards, and a loadout holds five props', () => {
  gd.addProp(3);
  gd.addProp(3);
  gd.addPropSP(3, 5);
  gd.addPropSP(4, 5);
  // The second copy of prop 3 gives 20 shards, and 5 more are added directly. Shards for prop 4,
  // which the player doesn't own, create no entry in this bag.
  expect(gd.netData.propBag).toEqual({ 3: { id: 3, level: 1, star: 1, debris: 25 } });

  gd.initPropBattle();
  // A loadout may contain the same prop twice. The first five calls fill it with [1, 2, 1, 3, 4],
  // so prop 5 is refused. The call after the loop then removes the first 1.
  for (const prop of [1, 2, 1, 3, 4, 5]) gd.useProp(prop);
  gd.useProp(1, 0);
  expect(gd.netData.propList).toEqual({ 1: [2, 1, 3, 4], 2: [], 3: [] });
});

// The second slot costs 10 attempts, so 25 leave 15, while 9 are too few and stay untouched. The
// fifth slot costs 10,000. With five slots nothing more is unlocked or paid, even with 20,000
// attempts left.
test.each([
  [1, 25, 2, 15],
  [1, 9, 1, 9],
  [4, 9999, 4, 9999],
  [4, 10000, 5, 0],
  [5, 20000, 5, 20000],
])(
  'refining with %i slots and %i attempts results in %i slots and %i attempts',
  (slots, refineNum, slotsAfter, left) => {
    gd.refineInit();
    const entry = gd.netData.refineInfo[1];
    const { 1: slot } = entry.slotInfo;
    Object.assign(entry, {
      refineNum,
      slotInfo: Object.fromEntries(Array.from({ length: slots }, (_, i) => [i + 1, slot])),
    });
    gd.isCanUnLockRefine(1);
    expect([Object.keys(entry.slotInfo).length, entry.refineNum]).toEqual([slotsAfter, left]);
  },
);

test('free draws and top-ups reset every day', () => {
  const day = 86_400_000;
  const draws = () => gd.netData.videoGachaTimeList.map(({ num }) => num);
  for (const crate of [0, 0, 1]) gd.setVideoGachaTime(crate, device.now);
  gd.resetFreeVideoGacha();
  expect(draws()).toEqual([2, 1]);
  const isFree = () => [0, 1].map((crate) => gd.isFreeVideoGacha(crate, device.now));
  // Two draws use up crate 0 for the day, and one draw uses up crate 1. On the next day, crate 0
  // is still free after one draw.
  expect(isFree()).toEqual([false, false]);
  gd.initAddResNum();
  gd.setAddResRecord(enums.topValueType.oil, 1);

  device.now += day;
  // The first draw on a new day restarts the count at 1 instead of raising it to 3. The reset that
  // follows must keep this draw and clear only crate 1, which was last used yesterday.
  gd.setVideoGachaTime(0, device.now);
  gd.resetFreeVideoGacha();
  expect(draws()).toEqual([1, 0]);
  expect(isFree()).toEqual([true, true]);
  gd.initAddResNum();
  expect(gd.netData.addResRecord[12].videoUseNum).toBe(1);
  // A repeated `initAddResNum` keeps yesterday's count of 1. This call is what clears it and
  // records the current time.
  gd.resetAddResNum();
  expect(gd.netData.addResRecord[12]).toEqual({ gemUseNum: 0, videoUseNum: 0, lastRecord: device.now });
});

test('at most five zombie cards can be equipped, and shards never fall below zero', () => {
  for (const card of [1, 2, 2, 3, 4, 5, 6]) gd.addCardUseList(card);
  expect(gd.netData.zombCardUseList).toEqual([1, 2, 3, 4, 5]);
  gd.addZombCardSPToBag(1, 4);
  gd.costZombCardSPToBag(1, 10);
  expect(gd.netData.zombCardDebrisBag).toEqual({ 1: 0 });
});

test("the number of today's research draws can be reset without changing the limit or the date", () => {
  // The three entries are the number of draws, the limit and the time of the last change of day.
  // If only one argument is passed, the limit must survive.
  gd.netData.zombCardGachaInfo = [7, 1000, device.now];
  gd.setZombCardGachaInfo(0);
  expect(gd.netData.zombCardGachaInfo).toEqual([0, 1000, device.now]);
  gd.setZombCardGachaInfo(3, 10000);
  gd.initZombCardGachaToday();
  expect(gd.netData.zombCardGachaInfo).toEqual([3, 10000, device.now]);
  device.now += 86_400_000;
  gd.initZombCardGachaToday();
  expect(gd.netData.zombCardGachaInfo).toEqual([0, 10000, device.now]);
  const got = { cType: 14, cId: 2, cNum: 1 };
  gd.pushLastInstituteGachaDt(got);
  gd.pushLastInstituteGachaDt({ ...got, cNum: 2 });
  // The second result has the same `cType` and `cId`, so it is merged into the first: 1 + 2 = 3.
  // `got` still contains 1, so the stored entry must be a copy of it.
  expect([gd.netData.lastInstituteGachaDt, got.cNum]).toEqual([[{ cType: 14, cId: 2, cNum: 3 }], 1]);
});

test('three identical pieces can be merged if no hero wears them, except at the highest quality', () => {
  const { gameTool, mgr_game, netData } = gd;
  const best = Object.values(gd.mgr_table.getT_weaponConfig()).find(({ id, nextEquip }) => id && !nextEquip)!.id;
  const changed = vi.fn();
  gd.mgr_event.on('onUpdateCanCompose', changed, {});
  for (const type of [1, 1, 1, best, best, best]) gd.addWeapon(type);
  // This is a bag id, not a type. While piece 2 is worn, only pieces 1 and 3 of type 1 are spare,
  // one too few for a merge.
  netData.playerInfo.weapon_melee = 2;
  const readState = (): unknown[] => {
    // `isCanCompose` relies on these counts, so they must be renewed after each change to the bag
    // or to worn gear.
    gameTool.updateEquipTypeNum();
    const { meleeW, lrW, armor } = enums.equipType;
    const canMerge = [meleeW, lrW, armor].map((kind) => gameTool.isCanCompose(kind, 1));
    return [canMerge, gameTool.isCanCompose(meleeW, best), mgr_game.isHaveComposeEquip, changed.mock.calls.length];
  };
  expect(readState()).toEqual([[false, false, false], false, false, 0]);
  netData.playerInfo.weapon_melee = 0;
  expect(readState()).toEqual([[true, true, false], false, true, 1]);
  // Another recount with the same result must not send the event again.
  expect(readState()[3]).toBe(1);

  for (let i = 0; i < 3; i++) gd.addSlug(1);
  // Chips are counted by a method of their own.
  gameTool.updateEquipSlugTypeNum();
  expect(gameTool.addSortNumByCompose(enums.equipType.slug, 1)).toBe(1e8);
});
