import { beforeAll, expect, it } from 'vitest';
import type { GD } from '../../src/center/GD';
import type { TopValueType } from '../../src/configs';
import { FakeDevice } from './fakeDevice';
import { loadTables } from './tables';

let gd: GD;
beforeAll(() => void (gd = loadTables(new FakeDevice().open())));

const NOBODY = 9999;

it.each<[string, () => unknown]>([
  ['a companion', () => gd.addFriend(NOBODY)],
  ['a weapon', () => gd.useWeapon(NOBODY)],
  ['a line of refining', () => gd.isCanUnLockRefine(NOBODY)],
  ['a crate', () => gd.setVideoGachaTime(NOBODY, 1)],
  ['a free crate', () => gd.isFreeVideoGacha(NOBODY, 1)],
  ['a resource', () => gd.setAddResRecord(NOBODY as TopValueType, 1)],
  ['a crystal', () => gd.changeCrystalState(true, NOBODY)],
  ['a daily task', () => gd.upGetTask(0, NOBODY, 1)],
  ['a task of the newcomers’ days', () => gd.upGetTask(2, 1, 1, NOBODY)],
  ['a task of an event', () => gd.getBlindBoxTaskReward(NOBODY)],
  ['a task of the carnival', () => gd.completeTask(NOBODY)],
  ['an offer of the shop', () => gd.setShopItem(NOBODY, true)],
])('%s that doesn’t exist changes nothing', (_, call) => {
  const before = JSON.stringify(gd.netData);
  expect(call() || false).toBe(false);
  expect(JSON.stringify(gd.netData) === before).toBe(true);
});
