/*
 * Calls hub methods with ids that don't exist and checks that each call reports no success and
 * leaves the player's record as it was. All cases share one hub, which works because none may
 * change it.
 */
import { beforeAll, expect, it } from 'vitest';
import type { GD } from '../../src/center/GD';
import type { TopValueType } from '../../src/configs';
import { FakeDevice } from './fakeDevice';
import { loadTables } from './tables';

let gd: GD;
beforeAll(() => void (gd = loadTables(new FakeDevice().hubBeforeInit())));

const UNKNOWN_ID = 9999;

// The calls are wrapped in functions because gd is assigned only when beforeAll runs, after these
// rows are built.
it.each<[string, () => unknown]>([
  ['a companion', () => gd.addFriend(UNKNOWN_ID)],
  ['a weapon', () => gd.useWeapon(UNKNOWN_ID)],
  ['a refined stat', () => gd.isCanUnLockRefine(UNKNOWN_ID)],
  ['a crate', () => gd.setVideoGachaTime(UNKNOWN_ID, 1)],
  ['a free crate', () => gd.isFreeVideoGacha(UNKNOWN_ID, 1)],
  ['a resource', () => gd.setAddResRecord(UNKNOWN_ID as TopValueType, 1)],
  ['a crystal', () => gd.changeCrystalState(true, UNKNOWN_ID)],
  ['a daily task', () => gd.upGetTask(0, UNKNOWN_ID, 1)],
  ["a task of the newcomers' event", () => gd.upGetTask(2, 1, 1, UNKNOWN_ID)],
  ['an event task', () => gd.getBlindBoxTaskReward(UNKNOWN_ID)],
  ['a carnival task', () => gd.completeTask(UNKNOWN_ID)],
  ['a shop offer', () => gd.setShopItem(UNKNOWN_ID, true)],
])("%s that doesn't exist changes nothing", (_, call) => {
  const before = JSON.stringify(gd.netData);
  // Any falsy result, such as undefined, counts as a refusal.
  expect(call() || false).toBe(false);
  expect(JSON.stringify(gd.netData) === before).toBe(true);
});
