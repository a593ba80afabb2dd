/*
 * Starts the hub on a fake device and checks the player record that results. Each test gets a
 * fresh device, whose storage holds the local save and whose clock supplies the current time.
 * Tests put a local save into storage, hand a server save to launch, or do neither, and then
 * inspect netData. Tests that must change something before startup take the hub from hubBeforeInit
 * and call init or initZB themselves. A second launch on the same device plays the part of a later
 * session.
 */
import { beforeEach, describe, expect, it, test, vi } from 'vitest';
import { newNetData, type NetData } from '../../src/center/record';
import { enums } from '../../src/configs';
import { files, FakeDevice, saveOf } from './fakeDevice';

const ALL = Object.values(enums.guide);
let device: FakeDevice;
beforeEach(() => {
  device = new FakeDevice();
});
/**
 * Storage holds text, so the record is serialized at once, and later changes to the object passed
 * in don't reach the stored save.
 */
const storeSave = (netData: object, name = 'wunpa2_gd_data'): void =>
  void device.storage.set(name, JSON.stringify({ v: 1, netData, hm: '' }));

test('a new player gets his starting resources and the tutorial', async () => {
  const gd = device.hubBeforeInit();
  // The user id and the starting oil must be set before init, which builds the new player's
  // record. The id 77 returns at the end of the expected player name.
  gd.ad.channel.userId = 77;
  gd.ad.disanfang.headInfo.startOil = 10;
  const began = vi.spyOn(gd.ad.channel, 'uploadRoleInfoBegan');
  await new Promise((done) => gd.init(done));

  expect(gd.netData).toMatchObject({
    isNew: true,
    playerName: '玩家77',
    oil: 40,
    institutePower: 60,
    xxxxxfirstLoginTime: device.now,
    firstSignInTime: device.now,
    signInRecord: { num: 1 },
    zombCardBattle: { 1: [], 2: [], 3: [] },
    refineInfo: { 4: { refineNum: 0, slotInfo: { 1: { skillId: 0 } } } },
  });
  expect(gd.netData.playerInfo).toMatchObject({ hp: 300, maxHp: 300 });
  expect(gd.isNewGuide).toBe(true);
  expect(gd.productIdToReward).toEqual({
    1: expect.objectContaining({ rewardNum: 60, itemList: [{ itemId: 'diamond', itemName: '钻石', itemNum: 60 }] }),
  });
  expect(began).toHaveBeenCalledOnce();
});

describe('the save that the game continues with', () => {
  // An omitted copy means that the device or the server has no save. Gold tells which copy won: 1
  // for the device's, 2 for the server's, and 0 for a new record.
  interface Copies {
    local?: Partial<NetData>;
    server?: Partial<NetData>;
  }
  it.each<[string, Copies, Partial<NetData>]>([
    [
      "the server's if it is newer",
      { local: { netDataDtTime: 5, gold: 1 }, server: { netDataDtTime: 6, gold: 2 } },
      { gold: 2, isNew: false },
    ],
    [
      "the device's if it is newer",
      { local: { netDataDtTime: 7, gold: 1 }, server: { netDataDtTime: 6, gold: 2 } },
      { gold: 1, isNew: false },
    ],
    [
      "the device's if both have the same timestamp",
      { local: { netDataDtTime: 6, gold: 1 }, server: { netDataDtTime: 6, gold: 2 } },
      { gold: 1 },
    ],
    [
      "the device's if the other one has no timestamp",
      { local: { netDataDtTime: 6, gold: 1 }, server: { netDataDtTime: undefined, gold: 2 } },
      { gold: 1 },
    ],
    [
      "the server's on a new device, even if it was uploaded during the first session",
      { server: { netDataDtTime: 6, gold: 2, isNew: true } },
      { gold: 2, isNew: false, playerName: 'Ann' },
    ],
    [
      'complete if the last step of the tutorial was recorded but others are missing',
      { local: { netDataDtTime: 6, gold: 1, guides: [1, 2, 10] } },
      { gold: 1, isNew: false, guides: expect.toSatisfy((g: number[]) => ALL.every((s) => g.includes(s))) as never },
    ],
    [
      'a new one if the player left the tutorial',
      { local: { netDataDtTime: 6, gold: 1, guides: [1, 2, 3] } },
      { gold: 0, isNew: true, guides: [] },
    ],
    [
      "the server's with a completed tutorial, even if the player had done only part of it",
      { server: { netDataDtTime: 6, gold: 2, guides: [1, 2, 3] } },
      { gold: 2, isNew: false, guides: ALL },
    ],
  ])('is %s', async (_, { local, server }, expected) => {
    const gd = device.hubBeforeInit();
    // The default name Ann lets a case prove that a stored record was adopted, because a new
    // player's name is built from his user id.
    const record = (changes: Partial<NetData>) => saveOf(gd, { playerName: 'Ann', ...changes });
    if (local) storeSave(record(local).netData);
    const { netData, isNewGuide } = await device.launch(server ? record(server) : null);
    expect(netData).toMatchObject(expected);
    // The flag on the hub and the field in the record must agree, whichever copy was chosen.
    expect(isNewGuide).toBe(netData.isNew);
  });

  it('has its fields in a fixed order, and gets fields that an older save lacks', async () => {
    // Dropping gem imitates a save from before that field existed. JSON keeps the order of named
    // keys, so the reversed order really reaches the hub.
    const { gem: _, ...old } = saveOf(device.hubBeforeInit(), { gold: 3 }).netData;
    storeSave(Object.fromEntries(Object.entries(old).reverse()));
    const { netData } = await device.launch();
    expect(netData).toMatchObject({ gold: 3, gem: 0 });
    // Comparing the key lists as arrays checks their order too, which toMatchObject ignores.
    expect(Object.keys(netData)).toEqual(Object.keys(newNetData(0)));
  });

  it('comes from the server if the local save is unreadable, and the unreadable text is kept', async () => {
    device.storage.set('wunpa2_gd_data', '{"v":1,"netData":{"gold":5');
    const server = saveOf(device.hubBeforeInit(), { gold: 2, netDataDtTime: 6 });
    expect((await device.launch(server)).netData.gold).toBe(2);
    expect(device.storage.get('wunpa2_gd_data_broken')).toBe('{"v":1,"netData":{"gold":5');
    // This launch gets no server save, and the damaged text can't serve as a local one, so a new
    // game begins.
    expect((await device.launch()).netData.isNew).toBe(true);
  });
});

test("tables that can't be loaded are reported, and can be requested again", async () => {
  const gd = device.hubBeforeInit();
  // The other tests share this object, so the entry has to be put back after the failed start.
  const index = files['async/index.json'];
  delete files['async/index.json'];
  const start = () => new Promise((done) => gd.init(done));
  // The callback of init receives an Error if loading fails and null if it succeeds. The same hub
  // must accept a second init after a failure.
  expect(await start()).toBeInstanceOf(Error);
  files['async/index.json'] = index;
  expect(await start()).toBeNull();
  expect(gd.mgr_table.getT_refineConfig()[4].id).toBe(4);
});

test('impossible amounts in a save are reported', async () => {
  const gd = device.hubBeforeInit();
  const report = vi.spyOn(gd, 'VKRiskReport').mockImplementation(() => {});
  const { netData } = gd;
  // The amounts have to be in place before initZB, which checks them. The 500 is reported, while
  // the 499 in the other event's record is not.
  netData.turnTableInfo.drawCoin = 500;
  netData.openBlindBoxDt.itemNum = 499;
  netData.weaponBag = { 1: { id: 1, type: 2, level: 201 }, 2: { id: 2, type: 3, level: 1 } };
  netData.playerInfo.weapon_lr = 2;
  netData.institutePower = 10_001;
  // The table's keys are the type numbers of the two pieces in the bag, so piece 2 of type 3 gets
  // quality 6, and piece 1 of type 2 gets quality 5.
  gd.mgr_table.loadAll(
    [
      {
        name: 'gameCfg',
        json: { gameCfg_weaponInfo: { 2: { quality: 5, firmLevel: 1 }, 3: { quality: 6, firmLevel: 1 } } },
      },
    ],
    () => {},
  );
  gd.initZB();
  // The second argument of each call is ignored. The order of the reports is part of the
  // expectation.
  expect(report.mock.calls.map(([key, , value]) => [key, value])).toEqual([
    ['turnTableInfo_drawCoin', 500],
    ['equipLevel', 201],
    ['equipRedBest', 1],
    ['institutePowerOver', 10_001],
  ]);
  // The excessive 10,001 is replaced by 60, the amount that a new player starts with.
  expect(netData.institutePower).toBe(60);
});

describe('a later start', () => {
  const day = 86_400_000;
  it("unlocks a new day's rewards only once", async () => {
    // This first hub only supplies default values for the save. The variable is reassigned because
    // each launch returns a new hub.
    let gd = device.hubBeforeInit();
    const yesterday = device.now - day;
    const bought = { getState: true, isGet: true, lastRecord: yesterday };
    storeSave(
      saveOf(gd, {
        xxxxxfirstLoginTime: yesterday,
        threeDayGift: { giftFlag: [1, 0, 1], canGetNum: [0, 0, 0], overGetNum: [1, 0, 2], lastTime: [0, 0, 0] },
        normalMonthCard: { ...bought, getRecord: device.now - 7 * day },
        superMonthCard: { ...bought, getRecord: device.now - 7 * day },
        gameMode1Dt: { ...gd.netData.gameMode1Dt, curUseNum: 2, lastTime: yesterday },
        discountGift: { 1: 5 },
        // The same day of the previous month.
        signInRecordTime: Date.parse('2026-02-02T12:00+08:00'),
      }).netData,
    );
    gd = await device.launch();
    // Where giftFlag is 1, canGetNum and overGetNum add up to 3: 2 + 1 and 1 + 2. The gift with
    // flag 0 stays at 0. Both cards were bought seven days ago, which ends the normal one but not
    // the super one.
    expect(gd.netData).toMatchObject({
      threeDayGift: { canGetNum: [2, 0, 1] },
      normalMonthCard: { getState: false },
      superMonthCard: { getState: true, isGet: false },
      gameMode1Dt: { curUseNum: 0 },
      discountGift: {},
    });
    // Login days count from 1, so a first login yesterday makes this day 2.
    expect(gd.mgr_game.playerLoginDay).toBe(2);

    gd.netData.superMonthCard.isGet = true;
    gd.netData.gameMode1Dt.curUseNum = 1;
    // Without this write, the next launch would read the save as it was before the two changes.
    // The clock hasn't moved, so neither value may be refreshed again.
    gd.writeLocalSave();
    gd = await device.launch();
    expect(gd.netData).toMatchObject({
      threeDayGift: { canGetNum: [2, 0, 1] },
      superMonthCard: { isGet: true },
      gameMode1Dt: { curUseNum: 1 },
    });
  });

  it("clears an event's progress only if a different run of the event is active", async () => {
    let gd = device.hubBeforeInit();
    const { turnTableInfo, openBlindBoxDt } = gd.netData;
    // Only the blind box record names another run, 7 instead of the active 1, so only its 9 items
    // are cleared.
    storeSave(
      saveOf(gd, {
        turnTableInfo: { ...turnTableInfo, drawCoin: 9 },
        openBlindBoxDt: { ...openBlindBoxDt, itemNum: 9, curVersion: 7 },
      }).netData,
    );
    gd = await device.launch();
    expect(gd.netData.turnTableInfo.drawCoin).toBe(9);
    expect(gd.netData.openBlindBoxDt).toMatchObject({ itemNum: 0, curVersion: 1 });
  });
});

test('a player who has started over is also a new player on his other phones', async () => {
  const gd = await device.launch();
  gd.doneAllGuide();
  // The clock moves so that the first login time expected below can only come from the reset, not
  // from the first launch.
  device.now += 1000;
  gd.clearCacheDB();
  const reset = JSON.parse(gd.writeLocalSave());
  // The array is built before the loop clears the storage. The first round has the stored save
  // beside the server's copy, and the second has no local save at all.
  for (const saved of [device.storage.get('wunpa2_gd_data')!, null]) {
    device.storage.clear();
    if (saved) device.storage.set('wunpa2_gd_data', saved);
    const again = await device.launch(reset);
    expect(again.netData).toMatchObject({
      isNew: true,
      guides: [],
      institutePower: 60,
      xxxxxfirstLoginTime: device.now,
    });
    expect(again.isNewGuide).toBe(true);
  }
});
