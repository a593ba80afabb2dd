/*
 * Starts the whole game on a fake device, moves that device's clock, and checks what the save
 * contains after the first start, after a start on a later day and after changes of time zone. The
 * tables are registered once as files. Each test gets its own device, and repeated calls of
 * start() within a test share it, so a later start finds the save that the earlier one wrote.
 * Tests reach the running game through GD.instance.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { GD } from '../../src/center/GD';
import type { NetData } from '../../src/center/record';
import { enums } from '../../src/configs';
import { files, FakeDevice } from './fakeDevice';
import { tableFiles } from './tables';

const DAY = 86_400_000;
/**
 * The index maps each table name to a file, and the loop below supplies that file's content under
 * async/, so both must use the same name.
 */
const json = Object.fromEntries(Object.keys(tableFiles).map((name) => [`Tables/${name}`, `${name}.json`]));
files['async/index.json'] = { pages: [], frames: {}, skeletons: {}, audio: {}, json };
for (const [name, table] of Object.entries(tableFiles)) files[`async/${name}.json`] = table;

let device: FakeDevice;
beforeEach(() => {
  device = new FakeDevice();
});

/** Starts the game with three active events, and completes the tutorial. */
async function start(): Promise<NetData> {
  const gd = device.hubBeforeInit();
  const time = {
    turnTableStartTime: device.now - 1,
    NewcartonTwoStartTime: device.now - 1,
    openBlindBoxStartTime: device.now - 1,
  };
  const days = { turnTableRunTime: 9, NewcartonTwoRunTime: 9, openBlindBoxRunTime: 9 };
  Object.assign(gd.ad.disanfang.headInfo, time, days);
  const error = await new Promise<Error | null>((done) => gd.init(done));
  expect(error).toBeNull();
  gd.doneAllGuide();
  // The save is written explicitly, so that the next start() on the same device has these changes
  // to read.
  gd.writeLocalSave();
  return gd.netData;
}
const differences = (a: NetData, b: NetData): string[] =>
  (Object.keys(a) as (keyof NetData)[]).filter((key) => JSON.stringify(a[key]) !== JSON.stringify(b[key]));

test("a new player's save is complete after the first start, and a second start adds nothing", async () => {
  // netData is the live save, so a copy is needed to compare with after the second start.
  const first = structuredClone(await start());
  const tables = GD.instance.mgr_table;
  expect(first).toMatchObject({
    taskRecord: { id: 1, state: 1 },
    passCheckInfo: { level: 0, rewardId: 1 },
    propList: { 1: [], 2: [], 3: [] },
    zombCardBattle: { 1: [], 2: [], 3: [] },
    bossTestDt: { curUseNum: 5 },
    signInRecord: { num: 1 },
    dayTaskLoad: { [enums.dayTaskType.signIn]: { targetNum: 1, getState: 1 } },
    carnivalInfo: { task: { 1: { curTargetNum: 0 } } },
  });
  expect(Object.keys(first.refineInfo)).toEqual(Object.keys(tables.getT_refineConfig()));
  expect(Object.keys(first.weekTaskLoad)).toEqual(Object.keys(tables.getT_weekTaskConfig()));
  expect(Object.keys(first.addResRecord)).toEqual(['1', '2', '3', '12']);
  // Events are available only from the fifth day on.
  expect(first.turnTableInfo.curRewardList).toEqual([]);
  expect(device.errors).toEqual([]);

  expect(differences(first, await start())).toEqual(['isNew']);
});

test("a player who returns on a later day gets that day's rewards, and keeps his progress", async () => {
  const netData = await start();
  const gd = GD.instance;
  gd.setPassDay(30);
  gd.addFriend(2, 20);
  gd.addTopValue(500, enums.topValueType.gem);
  gd.addZombCardToBag(1);
  gd.addTask(0, enums.dayTaskType.goOut, 1);
  gd.updayilyGetRecord(0);
  gd.costBossTestNum(-2);
  gd.buyThreeDayGift('66');
  gd.getThreeDayGift(0);
  gd.writeLocalSave();
  const before = structuredClone(netData);
  device.now += DAY;
  const next = await start();
  // The gift collected on the first day shows 1 available and 1 collected after the new day, while
  // the other two show 2 available, so uncollected days accumulate.
  expect(next).toMatchObject({
    gem: 500,
    friendInfo: before.friendInfo,
    dayilyGetRecord: [],
    dayTaskLoad: { [enums.dayTaskType.goOut]: { targetNum: 0 } },
    threeDayGift: { canGetNum: [1, 2, 2], overGetNum: [1, 0, 0] },
    turnTableInfo: { freeGiftNum: 1 },
    sixDayActivityDt: { 0: 2 },
  });
  expect(next.turnTableInfo.curRewardList).toHaveLength(16);
  expect(next.openBlindBoxDt.signDay).toBe(2);
  expect(GD.instance.mgr_game.playerLoginDay).toBe(2);
  expect(device.errors).toEqual([]);
});

test("changing the phone's time zone every hour doesn't reset the daily tasks early", async () => {
  await start();
  let zone = 8;
  // The replacement reads zone at each call. With a UTC hour of 5, zone becomes 19 and the local
  // clock shows hour 0 of the next date.
  const date = vi.spyOn(Date.prototype, 'toDateString').mockImplementation(function (this: Date) {
    return new Date(this.getTime() + zone * 3_600_000).toISOString().slice(0, 10);
  });
  onTestFinished(() => date.mockRestore());
  const { netData } = GD.instance;
  const chests: number[] = [];
  for (let hour = 1; hour <= 5; hour++) {
    device.now += 3_600_000;
    // Choose a time zone in which midnight has just passed.
    zone = 24 - new Date(device.now).getUTCHours();
    // A record is added before the check, so an early reset would show as 0 instead of a count
    // that rises to 5.
    GD.instance.updayilyGetRecord(0);
    GD.instance.beginDayIfDue();
    chests.push(netData.dayilyGetRecord.length);
  }
  device.now += DAY;
  GD.instance.beginDayIfDue();
  expect([...chests, netData.dayilyGetRecord.length]).toEqual([1, 2, 3, 4, 5, 0]);
});
