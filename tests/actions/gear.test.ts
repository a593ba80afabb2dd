/*
 * Runs the actions for gear, crates, crystals and props, and compares both the returned result and
 * what the save holds afterwards. `beforeEach` builds a new `gd` for each test, so tests don't
 * build on each other. The steps within a test do: later calls work on what earlier ones wore,
 * spent or merged. Several tests repeat a call to check that the second one is refused.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { openCrate } from '../../src/center/actions/crates';
import { drawCrystals } from '../../src/center/actions/crystals';
import {
  levelUpPiece,
  levelUpWornGear,
  mergeAll,
  mergePieces,
  equipPiece,
  fillEmptySlots,
  resetPiece,
  unequipPiece,
} from '../../src/center/actions/gear';
import { claimDailyPropKeys, openPropCrate, raisePropStar } from '../../src/center/actions/props';
import type { GD } from '../../src/center/GD';
import { enums } from '../../src/configs';
import { FakeDevice } from '../center/fakeDevice';
import { loadTables } from '../center/tables';

const { equipType: kind, tipStr } = enums;
const refused = (why = ''): object => ({ ok: false, why });

let gd: GD;
beforeEach(() => {
  gd = loadTables(new FakeDevice().hubBeforeInit());
});

describe('a piece of gear', () => {
  it('can be worn by only one hero at a time', () => {
    const uid = gd.addFriend(2);
    const armor = gd.addArmor(1);
    expect(equipPiece(gd, 0, kind.armor, armor).ok).toBe(true);
    // When the player taps a button, the screen below the pop-up may already show another hero, or none.
    const late = [
      equipPiece(gd, uid, kind.armor, armor),
      unequipPiece(gd, uid, kind.armor, armor),
      unequipPiece(gd, -1, kind.armor, armor),
    ];
    expect(late).toEqual([refused(), refused(), refused()]);
    expect([gd.heroOf().armor, gd.heroOf(uid).armor]).toEqual([armor, 0]);
    expect(unequipPiece(gd, 0, kind.armor, armor).ok).toBe(true);
    gd.delArmor(armor);
    // The key of the deleted piece is still in `armor`, so this tries to equip something that is
    // no longer in the bag.
    expect([equipPiece(gd, 0, kind.armor, armor), fillEmptySlots(gd, -1)]).toEqual([refused(), refused()]);
    expect(gd.heroOf().armor).toBe(0);
  });

  it('is recommended if it is better than the worn piece, but never replaces it automatically', () => {
    const [finer] = Object.entries(gd.mgr_table.getT_armorConfig()).find(([, { quality }]) => quality > 1)!;
    const worn = gd.addArmor(1);
    expect(fillEmptySlots(gd, 0)).toEqual({ ok: true });
    expect(fillEmptySlots(gd, 0)).toEqual(refused('背包里没有能补上空位的装备'));
    gd.addArmor(Number(finer));
    const hint = '带红点的装备品质更高，点开看换上后的变化';
    // The armor slot is taken, so there is nothing to fill, and the hint about the finer armor
    // becomes the reason for the refusal. Once a helmet fits an empty slot, the call succeeds and
    // the same text comes back as `hint`.
    expect(fillEmptySlots(gd, 0)).toEqual(refused(hint));
    gd.addHelmet(1);
    expect(fillEmptySlots(gd, 0)).toEqual({ ok: true, hint });
    expect(gd.heroOf().armor).toBe(worn);
  });

  it('triggers the hint about guns and melee weapons only if it is the first gun that the player equips', () => {
    const gun = Object.entries(gd.mgr_table.getT_weaponConfig()).find(([, { type }]) => type !== 1)![0];
    const [first, second] = [1, 2].map(() => gd.addWeapon(Number(gun)));
    expect(equipPiece(gd, 0, kind.lrW, first)).toEqual({ ok: true, hint: expect.stringMatching(/远程.*近战/) });
    unequipPiece(gd, 0, kind.lrW, first);
    // `toEqual` would fail on an extra `hint`, so this also checks that the second gun brings
    // none.
    expect(equipPiece(gd, 0, kind.lrW, second)).toEqual({ ok: true });
  });

  it('costs gold and material for each level, and refunds them when it is reset', () => {
    const armor = gd.addArmor(1);
    equipPiece(gd, 0, kind.armor, armor);
    const unpaid = refused(tipStr.costNotEnough);
    expect([levelUpPiece(gd, kind.armor, armor), levelUpWornGear(gd, 0)]).toEqual([unpaid, unpaid]);
    // `Object.assign` copies the amounts, so `purse` still holds the starting sums when the refund
    // is compared with it.
    const purse = { gold: 1e5, material: 1e5 };
    Object.assign(gd.netData, purse);
    expect(levelUpPiece(gd, kind.armor, armor, true).ok).toBe(true);
    // A single level would give 2, so a higher value shows that the last argument buys several at
    // once.
    expect(gd.netData.armorBag[armor].level).toBeGreaterThan(2);
    expect(gd.netData.gold).toBeLessThan(purse.gold);
    expect(resetPiece(gd, kind.armor, armor).ok).toBe(true);
    expect(gd.netData).toMatchObject(purse);
    expect(resetPiece(gd, kind.armor, armor)).toEqual(refused());
  });

  it('completes the levelling task when all worn gear has reached its maximum level', () => {
    const { netData } = gd;
    const rows = Object.values(gd.mgr_table.getT_taskConfig());
    // A target above 1 keeps the task open after the single level bought below, where `num` is 1
    // and `state` is still 1.
    const { id, type } = rows.find((row) => row.type === enums.task.upEquip && row.taskTarget > 1)!;
    equipPiece(gd, 0, kind.armor, gd.addArmor(1));
    // Gear of companions outside the party doesn't count.
    equipPiece(gd, gd.addFriend(2), kind.belt, gd.addBelt(1));
    Object.assign(netData, { gold: 1e5, material: 1e5, taskRecord: { id, state: 1, type, num: 0 } });
    expect(levelUpPiece(gd, kind.armor, gd.heroOf().armor).ok).toBe(true);
    expect(netData.taskRecord).toMatchObject({ state: 1, num: 1 });
    netData.taskRecord.num = 0;
    expect(levelUpWornGear(gd, 0).ok).toBe(true);
    expect(netData.taskRecord.state).toBe(2);
    // While all worn gear is at its maximum level, a new levelling task is complete from the start.
    netData.taskRecord = { id: id - 1, state: 2, type: 0, num: 0 };
    // The record holds the task before `id`, already finished, so this call moves on to `id`.
    gd.getTaskRecord();
    expect(netData.taskRecord).toMatchObject({ id, state: 2 });
  });

  it('counts once per level towards the levelling task, even if one tap buys several levels', () => {
    const { netData } = gd;
    const { id, type } = Object.values(gd.mgr_table.getT_taskConfig()).find((row) => row.type === enums.task.upEquip)!;
    equipPiece(gd, 0, kind.armor, gd.addArmor(7));
    Object.assign(netData, { gold: 1e4, material: 1e5, taskRecord: { id, state: 1, type, num: 0 } });
    expect(levelUpWornGear(gd, 0).ok).toBe(true);
    // A piece starts at level 1, so reaching level 5 would mean 4 levels bought and a `num` of 4.
    const levels = netData.armorBag[gd.heroOf().armor].level - 1;
    expect(levels).toBeGreaterThan(1);
    expect(netData.taskRecord.num).toBe(levels);
  });

  it('counts towards the next merging task if it is merged before that task begins', () => {
    const { netData } = gd;
    const rows = Object.values(gd.mgr_table.getT_taskConfig()).filter((row) => row.type === enums.task.compose);
    const merge = (): void =>
      void mergePieces(
        gd,
        kind.armor,
        [1, 2, 3].map(() => gd.addArmor(1)),
      );
    merge();
    // Both rounds work on the same save, in order. The earlier merge completes the first task and
    // is used up by it, so the second task starts open, with state 1.
    const states = rows.slice(0, 2).map(({ id }) => {
      netData.taskRecord = { id: id - 1, state: 2, type: 0, num: 0 };
      gd.getTaskRecord();
      return netData.taskRecord.state;
    });
    expect(states).toEqual([2, 1]);
    merge();
    expect(netData.taskRecord.num).toBe(1);
  });

  it('can be merged only once, and the cost of its levels is refunded only once', () => {
    const keys = [1, 2, 3].map(() => gd.addArmor(1));
    const gold = (gd.netData.gold = 1e5);
    gd.netData.material = 1e5;
    levelUpPiece(gd, kind.armor, keys[0]);
    const { nextEquip } = gd.gameTool.getGearRow(kind.armor, 1)!;
    const merged = mergePieces(gd, kind.armor, keys);
    expect(merged).toMatchObject({ ok: true, made: [{ cType: kind.armor, cId: nextEquip, cNum: 1 }] });
    expect([mergePieces(gd, kind.armor, keys), mergeAll(gd, true)]).toEqual([
      refused(tipStr.notEnough),
      refused(tipStr.notEnough3),
    ]);
    // One armor is left: the three merged pieces are gone, and the refused calls added no second
    // one.
    expect(Object.values(gd.netData.armorBag).map(({ type }) => type)).toEqual([nextEquip]);
    // Paying for a level lowered the gold, and the merge brought it back to 1e5. A second refund
    // would push it above that.
    expect(gd.netData.gold).toBe(gold);
  });
});

it("nothing is drawn if the player can't pay or storage is full", () => {
  const none = [openCrate(gd, 1, false), openPropCrate(gd, 1, 1), drawCrystals(gd, 1)];
  // The reasons are in the order of the calls. Without a blue key the crate asks for gems, so the
  // first reason names those.
  const whys = [tipStr.gemNotEnough, tipStr.propPurpleKeyNotEnough, tipStr.crystalPointNotEnough];
  expect(none).toMatchObject(whys.map(refused));
  Object.assign(gd.netData, { blueKey: 1, propPurpleKey: 1 });
  const first = [openCrate(gd, 1, false), openPropCrate(gd, 1, 1)];
  expect(first.map((opened) => opened.ok && opened.drawn.length)).toEqual([1, 1]);
  expect([openCrate(gd, 1, false), openPropCrate(gd, 1, 1)].map(({ ok }) => ok)).toEqual([false, false]);
  for (let i = 0; i < 1000; i++) gd.addArmor(1);
  // The crate can be paid for again, so full storage is what stops it. The last check makes sure
  // that the refusal doesn't cost the key.
  gd.netData.blueKey = 1;
  expect(openCrate(gd, 1, false)).toEqual(refused(tipStr.equipTooMuch));
  expect(gd.netData.blueKey).toBe(1);
});

it("a second tap neither gives a prop another star for free nor pays out the day's keys again", () => {
  const prop = gd.addProp(1);
  const owned = gd.netData.propBag[prop];
  // Exactly the price of the first star, which leaves 0 debris for the second tap.
  owned.debris = gd.defines.propUpStarCost[0];
  expect([raisePropStar(gd, prop), raisePropStar(gd, prop)]).toEqual([{ ok: true }, refused(tipStr.costNotEnough)]);
  expect(owned).toMatchObject({ star: 2, debris: 0 });
  Object.assign(gd.netData.propEquityCard, { num: 7, isCanGet: true });
  expect([claimDailyPropKeys(gd), claimDailyPropKeys(gd)]).toEqual([{ ok: true }, refused(tipStr.gotReward)]);
  // One claim takes `num` from 7 to 6 and pays one key of each kind. A second payout would show up
  // as two keys.
  expect(gd.netData).toMatchObject({ propPurpleKey: 1, propGoldKey: 1, propEquityCard: { num: 6 } });
});
