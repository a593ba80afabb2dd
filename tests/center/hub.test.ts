/*
 * Checks the basics of the hub: its single instance, a complete new save, typed events and
 * screens, the tutorial, ladder seasons and the server clock. Each test gets a hub as it is before
 * `init`, without loaded tables, and calls its methods directly.
 */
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

test('there is only one hub, and its save has all fields from the start', () => {
  expect(GD.instance).toBe(gd);
  expect(Object.keys(gd.netData)).toEqual(Object.keys(newNetData(0)));
  expect([gd.isWaitSave, gd.isWaitServerSave, gd.isSpecialSave]).toEqual([false, false, false]);
});

test('two new saves share no objects', () => {
  const shared: string[] = [];
  const compare = (a: unknown, b: unknown, path: string): void => {
    if (!(a instanceof Object)) return;
    // Both saves are walked along the same paths, so an object is noticed only if it sits at the
    // same place in both. That is why the two boards of one hero are compared separately below.
    if (a === b) shared.push(path);
    for (const [key, value] of Object.entries(a)) compare(value, (b as Record<string, unknown>)[key], `${path}.${key}`);
  };
  compare(newNetData(0), newNetData(0), '');
  const { crystalBag, crystalBag2 } = gd.netData.playerInfo;
  compare(crystalBag, crystalBag2, 'boards');
  expect(shared).toEqual([]);
});

test('names of events and screens, and event payloads, are type-checked', () => {
  const wrong = (): void => {
    // @ts-expect-error this event doesn't exist
    gd.emit('onGoldChange');
    // @ts-expect-error the payload is a number, not a name
    gd.emit('onGuideDone', 'game1');
    // @ts-expect-error this screen doesn't exist
    gd.open('layer_nothing');
    // @ts-expect-error the argument for the hero is missing
    gd.open('layer_roleUpStar');
    // @ts-expect-error the kind of gear is a number, not a name
    gd.open('layer_equipDetails', 'gun', 1);
  };
  expect(wrong).not.toThrow();
});

test('each tutorial step counts once, and the last step ends the tutorial', () => {
  const done = vi.fn();
  gd.on('onGuideDone', done);
  gd.doneGuide(1);
  // The repeated step must neither be stored again nor send the event again.
  gd.doneGuide(1);
  expect([gd.netData.guides, gd.isDoneAllGuide()]).toEqual([[1], false]);
  gd.doneGuide(10);
  expect([gd.isNewGuide, gd.isDoneAllGuide()]).toEqual([false, true]);
  // This fills in the steps that were skipped and reports step 10 once more, which explains the
  // third event.
  gd.doneAllGuide();
  expect([...gd.netData.guides].sort((a, b) => a - b)).toEqual(Object.values(enums.guide));
  expect(done.mock.calls).toEqual([[1], [10], [10]]);
});

test('ladder attempts never fall below zero, and each round is rewarded once', () => {
  const { pvpModeDt } = gd.netData;
  gd.setPvPModePlayNum(1);
  gd.setPvPModePlayNum(-3);
  // Rounds 0 and 8 leave no entry, and the second 7 is ignored.
  for (const round of [0, 7, 7, 8]) gd.setPvPModeGradeReward(round);
  expect(pvpModeDt).toMatchObject({ curUseNum: 0, curRecordNum: 0, getRewardSeason: [7] });
});

test('a ladder season runs from the configured start to the end of its seventh round', () => {
  gd.ad.disanfang.headInfo.rankNumberTime = 10;
  gd.mgr_game.gamePvPRoundTime = [20, 30, 40, 50, 60, 70];
  // The time lies after the start, but the end of the seventh round isn't known yet, so there is
  // no season.
  expect(gd.isInPvPSeason(15)).toBe(false);
  gd.mgr_game.gamePvPRoundTime.push(80);
  expect([9, 10, 80, 81].map((time) => gd.isInPvPSeason(time))).toEqual([false, true, true, false]);
});

test("the game follows the phone's clock until the server sends its time", () => {
  gd.getServerTimeOff(0);
  expect(gd.serverTime).toBe(env.now());
  gd.getServerTimeOff(device.now + 5000);
  // The hub must remember the difference of 5000, not the server's time itself, so its time moves
  // on with the phone's clock.
  device.now += 100;
  expect(gd.serverTime).toBe(device.now + 5000);
});
