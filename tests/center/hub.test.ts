import { beforeEach, expect, test, vi } from 'vitest';
import { GD } from '../../src/center/GD';
import { newNetData } from '../../src/center/record';
import { enums } from '../../src/configs';
import { env } from '../../src/engine';
import { FakeDevice } from './fakeDevice';

let device: FakeDevice;
let gd: GD;
beforeEach(() => {
  device = new FakeDevice();
  gd = device.hubBeforeInit();
});

test('there is one hub, with a whole record from the start', () => {
  expect(GD.instance).toBe(gd);
  expect(Object.keys(gd.netData)).toEqual(Object.keys(newNetData(0)));
  expect([gd.isWaitSave, gd.isWaitServerSave, gd.isSpecialSave]).toEqual([false, false, false]);
});

test('two fresh records share nothing', () => {
  const shared: string[] = [];
  const compare = (a: unknown, b: unknown, path: string): void => {
    if (!(a instanceof Object)) return;
    if (a === b) shared.push(path);
    for (const [key, value] of Object.entries(a)) compare(value, (b as Record<string, unknown>)[key], `${path}.${key}`);
  };
  compare(newNetData(0), newNetData(0), '');
  const { crystalBag, crystalBag2 } = gd.netData.playerInfo;
  compare(crystalBag, crystalBag2, 'boards');
  expect(shared).toEqual([]);
});

test('names of events and screens, and what an event carries, are checked', () => {
  const wrong = (): void => {
    // @ts-expect-error no such event
    gd.emit('onGoldChange');
    // @ts-expect-error a step, not its name
    gd.emit('onGuideDone', 'game1');
    // @ts-expect-error no such screen
    gd.open('layer_nothing');
    // @ts-expect-error nobody says which hero
    gd.open('layer_roleUpStar');
    // @ts-expect-error a kind of gear, not its name
    gd.open('layer_equipDetails', 'gun', 1);
  };
  expect(wrong).not.toThrow();
});

test('the tutorial: each step counts once, the last one ends it', () => {
  const done = vi.fn();
  gd.on('onGuideDone', done);
  gd.doneGuide(1);
  gd.doneGuide(1);
  expect([gd.netData.guides, gd.isDoneAllGuide()]).toEqual([[1], false]);
  gd.doneGuide(10);
  expect([gd.isNewGuide, gd.isDoneAllGuide()]).toEqual([false, true]);
  gd.doneAllGuide();
  expect([...gd.netData.guides].sort((a, b) => a - b)).toEqual(Object.values(enums.guide));
  expect(done.mock.calls).toEqual([[1], [10], [10]]);
});

test('ladders: tries never fall below none, each round is rewarded once', () => {
  const { pvpModeDt } = gd.netData;
  gd.setPvPModePlayNum(1);
  gd.setPvPModePlayNum(-3);
  for (const round of [0, 7, 7, 8]) gd.setPvPModeGradeReward(round);
  expect(pvpModeDt).toMatchObject({ curUseNum: 0, curRecordNum: 0, getRewardSeason: [7] });
});

test('a ladder’s season runs from the remote start to the end of its seventh round', () => {
  gd.ad.disanfang.headInfo.rankNumberTime = 10;
  gd.mgr_game.gamePvPRoundTime = [20, 30, 40, 50, 60, 70];
  expect(gd.isInPvPSeason(15)).toBe(false);
  gd.mgr_game.gamePvPRoundTime.push(80);
  expect([9, 10, 80, 81].map((time) => gd.isInPvPSeason(time))).toEqual([false, true, true, false]);
});

test('a clock that the service told is kept until it tells another', () => {
  gd.getServerTimeOff(0);
  expect(gd.serverTime).toBe(env.now());
  gd.getServerTimeOff(device.now + 5000);
  device.now += 100;
  expect(gd.serverTime).toBe(device.now + 5000);
});
