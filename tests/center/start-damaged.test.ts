/*
 * Launches the game with damaged saves and checks that it repairs them or sets entries aside. One
 * rich save is made before all tests and kept as JSON, so each start works on its own copy.
 * `start` damages that copy at the given paths, stores it on the fake device and returns the data
 * of the launched game. The last tests change the shared tables between launches to make ids
 * unknown and known again, so they must put the rows back afterwards.
 */
import { beforeAll, beforeEach, describe, expect, it, test } from 'vitest';
import { fillSave } from '../../scripts/lib/shots/rich';
import type { NetData } from '../../src/center/record';
import { files, FakeDevice } from './fakeDevice';
import { tableFiles } from './tables';

const json = Object.fromEntries(Object.keys(tableFiles).map((name) => [`Tables/${name}`, `${name}.json`]));
files['async/index.json'] = { pages: [], frames: {}, skeletons: {}, audio: {}, json };
// The files hold the same objects as `tableFiles`, not copies, so a test can change a row and then
// launch again.
for (const [name, table] of Object.entries(tableFiles)) files[`async/${name}.json`] = table;

/** The save of a player who has played for months, as JSON. */
let richSave: string;
let device: FakeDevice;
beforeAll(async () => {
  const gd = await new FakeDevice().launch();
  fillSave(gd);
  const { netData } = gd;
  // Puts cards, props, armour, a companion and a pet into use as well, so that the lists that
  // refer to the bags aren't empty and can be damaged too.
  for (const card of Object.keys(netData.zombCardBag).slice(0, 3)) gd.addCardUseList(Number(card));
  for (const prop of Object.keys(netData.propBag).slice(0, 3)) gd.useProp(Number(prop));
  gd.useArmor(1);
  gd.addFollowFriend(2);
  gd.addFollowPet(1);
  gd.addCrystal(5);
  richSave = JSON.stringify(netData);
});
beforeEach(() => void (device = new FakeDevice()));

/** Values to put into the save. The keys are paths, such as "playerInfo.hp". Undefined removes the field. */
type Damage = Readonly<Record<string, unknown>>;

async function start(damage: Damage = {}): Promise<NetData> {
  const netData = JSON.parse(richSave) as NetData;
  for (const [place, value] of Object.entries(damage)) {
    const path = place.split('.');
    const last = path.pop()!;
    // For "playerInfo.hp" this finds `playerInfo`, and the line below sets its `hp`. If a part on
    // the way is missing, the result is undefined and this damage is skipped.
    const holder = path.reduce<Record<string, unknown> | undefined>(
      (member, key) => member?.[key] as Record<string, unknown> | undefined,
      netData as unknown as Record<string, unknown>,
    );
    if (holder) holder[last] = value;
  }
  // `JSON.stringify` drops fields that are undefined, so they are really absent from the stored
  // save. In an array they become null.
  device.storage.set('wunpa2_gd_data', JSON.stringify({ v: 1, netData, hm: '' }));
  return (await device.launch()).netData;
}

/** Returns the paths of all NaN values. */
const findNaN = (value: unknown, at = ''): string[] =>
  value instanceof Object
    ? Object.entries(value).flatMap(([key, member]) => findNaN(member, `${at}.${key}`))
    : Number.isNaN(value)
      ? [at]
      : [];

type Case = [what: string, damage: Damage, read: (netData: NetData) => unknown, expected: unknown];

describe('damaged data in the save is repaired:', () => {
  // Damage is either a missing field, a null, a value out of range or a value of the wrong type.
  // Null matters because JSON stores NaN as null. The last case guards progress: without the steps
  // of the tutorial, a player on day 60 must not be taken for a new one.
  it.each<Case>([
    ["a field of the player's hero", { 'playerInfo.curQuality': undefined }, (r) => r.playerInfo.curQuality, 3],
    ['a crystal board', { 'playerInfo.crystalBag': null }, (r) => r.playerInfo.crystalBag.level, 0],
    ["a companion's health", { 'friendInfo.3.maxHp': null }, (r) => r.friendInfo[3].maxHp > 0, true],
    [
      "invalid health of the player's hero",
      { 'playerInfo.hp': null, 'playerInfo.maxHp': 0 },
      (r) => r.playerInfo.hp > 0,
      true,
    ],
    ['a negative balance', { gold: -5 }, (r) => r.gold, 0],
    ['a day number below 1', { surviveDay: 0 }, (r) => r.surviveDay, 1],
    ['the level of a weapon', { 'weaponBag.4.level': null }, (r) => r.weaponBag[4].level, 1],
    [
      'the slots of a refined stat',
      { 'refineInfo.1.slotInfo': undefined },
      (r) => r.refineInfo[1].slotInfo[1].skillId,
      0,
    ],
    ['a whole refined stat', { 'refineInfo.1': undefined }, (r) => r.refineInfo[1].refineNum, 0],
    ['a track of the pass', { 'passCheckInfo.passList.2': undefined }, (r) => r.passCheckInfo!.passList[2].status, 0],
    ['an entry of a list', { 'gachaNum.1': null }, (r) => r.gachaNum, [0, 0, 0, 0]],
    ['text in place of a bag', { petBag: 'x' }, (r) => r.petBag, {}],
    ['the steps of the tutorial', { guides: undefined }, (r) => [r.isNew, r.surviveDay], [false, 60]],
  ])('%s', async (_, damage, read, expected) => expect(read(await start(damage))).toEqual(expected));

  it('any missing part', async () => {
    const seen = new Set<string>();
    const parts: string[] = [];
    const walk = (value: object, above: string): void => {
      for (const [key, member] of Object.entries(value)) {
        const part = above + key;
        // Test only one of several similar entries.
        const shape = part.replace(/\d+/g, '#');
        // Numbers in a path are replaced by #, so "weaponBag.4" and "weaponBag.5" count as the
        // same shape and only the first is tested. Plain values are skipped, since only objects
        // and arrays are removed here.
        if (!(member instanceof Object) || seen.has(shape)) continue;
        seen.add(shape);
        parts.push(part);
        walk(member, `${part}.`);
      }
    };
    walk(JSON.parse(richSave), '');
    // Makes sure that the walk has found the save's parts, as the loop below would pass with an
    // empty list.
    expect(parts.length).toBeGreaterThan(100);
    // Ten parts are removed per launch to keep the number of launches low. A parent is listed
    // before its members, so members in the same group as their parent are skipped by `start`.
    for (let i = 0; i < parts.length; i += 10) {
      const ten = parts.slice(i, i + 10);
      expect(findNaN(await start(Object.fromEntries(ten.map((part) => [part, undefined])))), ten.join()).toEqual([]);
    }
  });
});

describe("entries whose ids aren't in any table are set aside", () => {
  const card = { level: 1 };
  const prop = { id: 999, level: 1, star: 1, debris: 0 };
  const refinedStat = { id: 999, refineSuccessNum: 0, refineNum: 0, slotInfo: {} };
  // Most cases put an unknown id both into a bag and into use. Removing the entry alone isn't
  // enough: whatever refers to it has to be cleared too, or fall back to a valid value, such as
  // hero 1.
  it.each<Case>([
    ['a card', { 'zombCardBag.999': card, 'zombCardUseList.0': 999 }, (r) => r.zombCardUseList.includes(999), false],
    ['a prop', { 'propBag.999': prop, 'propList.1.0': 999 }, (r) => r.propList[1].includes(999), false],
    ['a refined stat', { 'refineInfo.999': refinedStat }, (r) => 999 in r.refineInfo, false],
    ['armour', { 'armorBag.1.type': 999 }, (r) => [r.playerInfo.armor, 1 in r.armorBag], [0, false]],
    ['a companion', { 'friendInfo.2.id': 999 }, (r) => r.followFriends, []],
    ['a pet', { 'petBag.1.id': 999 }, (r) => r.followPets, []],
    ['a title', { curUseRoleTitle: 999 }, (r) => r.curUseRoleTitle, 0],
    ["the player's hero", { 'playerInfo.id': 999 }, (r) => [r.playerInfo.id, r.playerInfo.hp > 0], [1, true]],
    ['clothes', { roleSkinBag: [999], 'playerInfo.curUseSkin': 999 }, (r) => r.playerInfo.curUseSkin, 0],
  ])('%s', async (_, damage, read, expected) => expect(read(await start(damage))).toEqual(expected));

  test("a hero's progress beyond the tables is also set aside, until the tables contain it", async () => {
    const rows = (tableFiles.gameCfg as Record<string, Record<string, { hp: number[] }>>).gameCfg_playerInfo;
    const { hp } = rows[1];
    // All four values lie beyond the tables. The game must run with the highest valid ones, where
    // the highest level is the length of the `hp` list.
    const far = { level: 160, curQuality: 9, star: 99, breakNum: 50 };
    const damage = Object.entries(far).flatMap(([member, n]) => [
      [`playerInfo.${member}`, n],
      [`friendInfo.3.${member}`, n],
    ]);
    const netData = await start(Object.fromEntries(damage));
    for (const hero of [netData.playerInfo, netData.friendInfo[3]]) {
      expect(hero).toMatchObject({ level: hp.length, curQuality: 3, star: 10, breakNum: 30 });
      expect(hero.maxHp).toBeGreaterThan(0);
    }
    // Launches and saves once more, so that the real progress has to survive being written while
    // it is still set aside.
    (await device.launch()).writeLocalSave();
    // Doubling the list makes level 160 valid again. Nothing else is extended, so `curQuality`
    // stays at 3.
    rows[1].hp = [...hp, ...hp];
    try {
      const { playerInfo } = (await device.launch()).netData;
      expect(playerInfo).toMatchObject({ level: 160, curQuality: 3 });
    } finally {
      // The tables are shared by all tests in the file, so the row is restored even if an
      // expectation fails.
      rows[1].hp = hp;
    }
  });

  test('entries return once the tables contain them, even if their key in the save has been taken', async () => {
    const rows = (tableFiles.gameCfg as Record<string, Record<string, unknown>>).gameCfg_weaponInfo;
    const { type } = (JSON.parse(richSave) as NetData).weaponBag[5];
    const row = rows[type];
    delete rows[type];
    try {
      expect((await start()).weaponBag[5]).toBeUndefined();
      const gd = await device.launch();
      // The weapon that was set aside had key 5, and the new weapon now takes it. The old one
      // therefore needs another key when it returns.
      expect(gd.addWeapon(1)).toBe(5);
      gd.writeLocalSave();
    } finally {
      rows[type] = row;
    }
    // `strangers` contains the entries that were set aside.
    const { weaponBag, strangers } = (await device.launch()).netData;
    const back = Object.values(weaponBag).filter((piece) => piece.type === type);
    expect(back).toEqual([{ ...back[0], level: expect.any(Number) as number }]);
    // A weapon's `id` must equal its key in the bag, so it has to change together with the key.
    expect(weaponBag[back[0].id]).toBe(back[0]);
    expect(weaponBag[5].type).toBe(1);
    expect(strangers).toEqual({});
  });

  test('a companion who returns under a new key keeps his hero id, even if it was equal to his old key', async () => {
    // Here the key in `strangers` and the hero id are both 3. Unlike a weapon's id, the hero id
    // says who the companion is, so it must not follow the new key.
    const hero = { ...(JSON.parse(richSave) as NetData).friendInfo[3], id: 3 };
    const before = Object.keys((await start()).friendInfo).length;
    const { friendInfo } = await start({ strangers: { friendInfo: { 3: hero } } });
    // Integer keys are listed in ascending order, so the entries after the first `before` ones are
    // those that were added under new keys.
    expect(Object.values(friendInfo).slice(before)).toMatchObject([{ id: 3 }]);
  });
});
