/*
 * Tests the rules of events, offers, seasons and side modes directly on the game's central object,
 * without scenes or screens. Before each test `beforeEach` builds a new device and a new `gd`, and
 * the tests move time by changing `device.now`. The usual pattern is to initialise an event's
 * record, call the `gd` methods or actions that a screen would use, and compare the saved record
 * in `gd.netData`. Several records are held in a variable across resets, which works because the
 * game updates them in place.
 */
import { breakPots } from '../../src/center/actions/draws';
import { beforeEach, describe, expect, it, test, vi } from 'vitest';
import type { GD } from '../../src/center/GD';
import { claimEventDay, buyFromEventShop, openTaskBoxes, openDrawChests } from '../../src/center/actions/events';
import { balanceOf } from '../../src/center/actions/result';
import { claimTask } from '../../src/center/actions/tasks';
import { BLIND_BOX_CELLS } from '../../src/center/events/blindBox';
import { EVENT_IDS, EVENTS, TASK_EVENTS, type ShopEventId, type SignEventId } from '../../src/center/events/table';
import { enums } from '../../src/configs';
import { env } from '../../src/engine';
import { FakeDevice } from './fakeDevice';
import { loadTables } from './tables';

const DAY = 86_400_000;
let device: FakeDevice;
let gd: GD;
beforeEach(() => {
  device = new FakeDevice();
  gd = loadTables(device.hubBeforeInit());
  gd.netData.surviveDay = 5;
});

describe('an event', () => {
  // Sets up a turntable event that began a day ago and lasts two days, applies the case's changes
  // on top, and asks whether it is on. `changes` may be empty, because some cases edit the save
  // data instead.
  const isOn = (changes?: object | void): boolean => {
    const { headInfo } = gd.ad.disanfang;
    Object.assign(headInfo, { turnTableStartTime: device.now - DAY, turnTableRunTime: 2 }, changes ?? {});
    gd.openEvents();
    return gd.isEventOn('turnTable');
  };
  // Fills all ten entries with the same pair, so the result doesn't depend on which entry belongs
  // to the event. Mode 1 compares with the game day and mode 2 with the login day.
  const gate = (mode: number, day: number) => ({ daysControl: Array.from({ length: 10 }, () => [mode, day]) });

  // The changes are functions because the table is built before `beforeEach` creates `device` and
  // `gd`. The start is exclusive and the end inclusive: at exactly two days the event is still on,
  // and one millisecond later it is off.
  it.each<[string, boolean, () => object | void]>([
    ['is active between its start and its end', true, () => ({})],
    ["isn't active yet at its exact start time", false, () => ({ turnTableStartTime: device.now })],
    ['is active until its exact end time', true, () => ({ turnTableStartTime: device.now - 2 * DAY })],
    ["isn't active after its end time", false, () => ({ turnTableStartTime: device.now - 2 * DAY - 1 })],
    ["isn't active before the night of day 4 is over", false, () => void (gd.netData.surviveDay = 4.5)],
    ["isn't active before its game day", false, () => gate(1, 6)],
    ["isn't active before its login day", false, () => gate(2, 2)],
    ['is active from its login day on', true, () => gate(2, 1)],
  ])('%s', (_, expected, changes) => expect(isOn(changes())).toBe(expected));

  it('stays active until a screen notices that it has ended', () => {
    isOn();
    device.now += DAY - 1000;
    expect(gd.eventTimeLeft('turnTable')).toBe('0天 00:00:01');
    device.now += 1000;
    // The order of the two calls matters. At its exact end the event would still count as active,
    // but asking for the time left finds zero and switches it off, and the second call sees that.
    expect([gd.eventTimeLeft('turnTable'), gd.isEventOn('turnTable')]).toEqual(['0天 00:00:00', false]);
  });
});

describe('events', () => {
  const shops = EVENT_IDS.filter((id): id is ShopEventId => !!EVENTS[id].shop);
  it.each(shops)("%s sells an item for its price, up to the item's limit", (id) => {
    // Takes goods that go straight to the player: rewards that require a choice would need another
    // argument.
    const goods = gd.eventShopGoods(id).filter(({ reward }) => reward.cType === 7 && !gd.gameTool.isChoice(reward));
    const { id: row, price, coin, limit } = goods[0];
    expect(buyFromEventShop(gd, id, row).ok).toBe(false);
    // Provides money for one purchase more than the limit allows. The last refusal can therefore
    // only come from the limit, and exactly one price is left over.
    gd.addTopValue(price * (limit + 1), coin);
    const answers = Array.from({ length: limit + 1 }, () => buyFromEventShop(gd, id, row).ok);
    expect(answers).toEqual([...Array(limit).fill(true), false]);
    expect(balanceOf(gd, coin)).toBe(price);
  });

  it.each(TASK_EVENTS)('%s rewards each task once, and gives tickets for boxes and chests', (id) => {
    const { ticket, tasks } = EVENTS[id];
    const { listField, boxProgressField, perBox } = tasks;
    const { gem } = gd.netData;
    // At this point no finished task has been entered, so the claim must give nothing.
    claimTask(gd, id, 0);
    expect(gd.netData.gem).toBe(gem);
    // State 1 means finished but unclaimed. The claim is repeated to show that the reward is paid
    // once.
    gd.netData[listField] = [{ id: 0, state: 1, type: 0, num: 1 }];
    claimTask(gd, id, 0);
    claimTask(gd, id, 0);
    const [gems, won] = gd.mgr_table.getT_blindBoxTaskConfig()[1].reward;
    expect(gd.netData.gem).toBe(gem + gems);
    // Progress is stored as full boxes plus a remainder. Multiplying the boxes by `perBox` and
    // adding the remainder gives back the points won, even if they completed a box.
    expect(gd.netData[boxProgressField].num * perBox + gd.netData[boxProgressField].vitality).toBe(won);

    gd.netData[boxProgressField].num = 3;
    openTaskBoxes(gd, id);
    openTaskBoxes(gd, id);
    expect(balanceOf(gd, ticket)).toBe(3);
    const { drawsPerChest, tickets } = EVENTS[id].chest;
    // Counts four draws more than a chest needs. One chest is opened, its tickets join the 3 from
    // the boxes, and the 4 extra draws stay for the next chest.
    gd.countDrawsForChest(id, drawsPerChest + 4);
    openDrawChests(gd, id);
    openDrawChests(gd, id);
    expect([balanceOf(gd, ticket), gd.eventChest(id).draws]).toEqual([3 + tickets, 4]);
  });

  const tracks = EVENT_IDS.filter((id): id is SignEventId => !!EVENTS[id].sign);
  it.each(tracks)("%s gives each day's reward once, and the paid rewards only to buyers", (id) => {
    const { sign, availability } = EVENTS[id];
    availability!.prepare(gd);
    // The first state belongs to the free reward and the rest to the paid ones. The values are 0
    // for not bought, 1 for a day not reached yet, 2 for claimable and 3 for claimed.
    const states = (day: number) => sign.rewards(gd, day).map(({ state }) => state);
    // Only the length of `paid` matters: `fill` overwrites its contents for each expectation, and
    // the spread copies them at once.
    const [, ...paid] = states(1);
    expect([states(1), states(2)]).toEqual([
      [2, ...paid.fill(0)],
      [1, ...states(2).slice(1).fill(0)],
    ]);
    // The third argument is the track, 0 for free and 1 for paid, and the fourth is the day. The
    // paid claim comes before the purchase and has to be ignored.
    claimEventDay(gd, id, 0, 1);
    claimEventDay(gd, id, 1, 1);
    expect(states(1)).toEqual([3, ...paid.fill(0)]);
    gd.unlockPaidEventTrack(id);
    expect(states(1)).toEqual([3, ...paid.fill(2)]);
    claimEventDay(gd, id, 1, 1);
    // Day 2 hasn't been reached, so this claim must leave its state at 1. The paid claim just
    // before takes all paid rewards of day 1 together.
    claimEventDay(gd, id, 0, 2);
    expect([states(1), states(2)[0]]).toEqual([[3, ...paid.fill(3)], 1]);
  });

  it('that are switched off show a countdown but never begin', () => {
    Object.assign(gd.ad.disanfang.headInfo, {
      openBoxStartdTime: device.now - DAY,
      NewhuntTwoStartTime: device.now - DAY,
    });
    gd.openEvents();
    expect([gd.isEventOn('openBox'), gd.isEventOn('killDrop')]).toEqual([false, false]);
    expect(gd.eventTimeLeft('openBox')).toBe('4天 00:00:00');
  });
});

describe('the turntable', () => {
  const info = () => gd.netData.turnTableInfo;
  beforeEach(() => gd.initTurnTable());

  // A slot is written as a kind and an index into the reward list of that kind: '1_' marks a great
  // reward and '0_' a common one.
  it('has 16 different slots, including all great rewards, but no chips for newcomers', () => {
    const [row] = Object.values(gd.mgr_table.getT_turnTableConfig());
    const { curRewardList } = info();
    expect(new Set(curRewardList).size).toBe(16);
    expect(curRewardList.filter((slot) => slot.startsWith('1_'))).toHaveLength(row.supperReward.length);

    // Puts 20 chip rewards first, so a common slot with an index below 20 is a chip. The 15 others
    // can't fill the board without the great rewards, but with them a board without chips is
    // possible.
    const chips = { ...row, commonReward: [...Array(20).fill('10_1_1_900'), ...Array(15).fill('7_5_1_1')] };
    loadTables(gd, { gameCfg_turnTable: { 1: chips } });
    const isChip = (slot: string) => slot.startsWith('0_') && Number(slot.slice(2)) < 20;
    const build = (day: number) => {
      gd.netData.surviveDay = day;
      gd.initTurnTableReward();
      gd.initTurnTableList();
      return info().curRewardList.some(isChip);
    };
    expect([build(19), build(20)]).toEqual([false, true]);
  });

  it('awards each slot only once, and great rewards only up to their limit', () => {
    // The value 1 allows two great rewards: another one can be drawn while at most one has been won.
    gd.mgr_game.turnTableInfo.supperCfg = [100, 1];
    const slots = Array.from({ length: 10 }, () => {
      // The draw is counted before its slot is selected, as the limits depend on the number of
      // draws and wins so far.
      gd.addTurnTableDrawNum(1);
      return gd.selectTurnTableReward();
    });
    expect(new Set(slots).size).toBe(10);
    expect(slots.filter((slot) => info().curRewardList[slot].startsWith('1_'))).toHaveLength(2);
    expect(info()).toMatchObject({ isCanNext: true, turnTableShop: { exchangeItem: 10 } });
    // The first call starts a new board, and the second is refused because nothing has been drawn
    // from it. The total of draws survives the change, while the board's own counters go back to
    // zero.
    expect([gd.nextTurnTable(), gd.nextTurnTable()]).toEqual([true, false]);
    expect(info()).toMatchObject({ curDrawNum: 0, superRewardNum: 0, curGetList: [], allDrawNum: 10 });
  });

  it('has one free gift a day', () => {
    gd.mgr_game.turnTableInfo.isInTime = true;
    gd.isCanGetTurnTableFree();
    expect(info().freeGiftNum).toBe(1);
    // Setting the number to 0 stands for taking the gift. A second check on the same day must not
    // refill it; one a day later must.
    info().freeGiftNum = 0;
    gd.isCanGetTurnTableFree();
    expect(info().freeGiftNum).toBe(0);
    device.now += DAY;
    gd.isCanGetTurnTableFree();
    expect(info().freeGiftNum).toBe(1);
  });
});

test('a blind box is opened floor by floor, and a larger box follows when everything is collected', () => {
  gd.initOpenBlindBox();
  const info = gd.netData.openBlindBoxDt;
  // Plays one floor to its end. The cell at the ring's end leads onwards and must appear exactly
  // at draw `target`, neither earlier nor later. The remaining cells are then opened as well,
  // because a new box requires everything to be collected.
  const playFloor = (): void => {
    const { floor } = info;
    const ringEnd = gd.blindBoxRingEnds()[floor - 1];
    // A function and not a list, since each opened cell has to be missing from the next selection.
    const closed = () => BLIND_BOX_CELLS[floor - 1].filter((cell) => !info.getReward[cell]);
    const target = info.alltoNextFloorNum[floor - 1];
    for (let draw = 1; draw <= target; draw++) {
      expect(gd.nextBlindBoxFloor()).toBe(true);
      gd.addOpenBlindBoxDrawNum(1, floor);
      const cell = gd.selectNextIndex(closed(), ringEnd, floor);
      expect(cell === ringEnd).toBe(draw === target);
      if (cell !== ringEnd) gd.selectBlindBoxReward(floor, cell);
    }
    for (const cell of closed()) if (cell !== ringEnd) gd.selectBlindBoxReward(floor, cell);
    gd.addFloorNum();
  };
  expect(info.floor).toBe(2);
  playFloor();
  playFloor();
  // All floors are finished, but their 14 rewards haven't been collected yet, so the box can't be
  // replaced. Once `isGet` is set on each of them, the same call resets the record and counts one
  // completed box.
  expect([info.floor, Object.keys(info.getReward).length, gd.nextBlindBoxFloor()]).toEqual([3, 14, false]);
  for (const reward of Object.values(info.getReward)) reward.isGet = true;
  expect(gd.nextBlindBoxFloor()).toBe(true);
  expect(info).toMatchObject({ getAll: 1, floor: 1, getReward: {}, allFloorNum: [0, 0, 0] });
  playFloor();
  // One floor of the second box already yields 19 rewards, more than the whole first box.
  expect([info.floor, Object.keys(info.getReward).length]).toEqual([2, 19]);
});

test('the rewards of the key draw depend on the number of draws, and every 350 draws earn a chest', () => {
  // Each list holds one reward, and `supperConfig` is 0 in the first row and 1 in the second, so
  // the result is certain. Draws 0 to 9 use the first row and give the common reward; from 10 on,
  // the second gives the great one.
  const row = { commonReward: ['7_5_1_1'], supperReward: ['7_9_2_1'], supperConfig: 0, drawTime: [0, 9] };
  loadTables(gd, { gameCfg_openBoxTwo: { 1: row, 2: { ...row, supperConfig: 1, drawTime: [10, 99] } } });
  gd.initOpenBoxTwo();
  expect(gd.selectOpenBoxTwoReward()).toEqual({ type: 7, id: 5, num: 1, rewardType: 0 });
  gd.netData.openBoxTwoInfo.drawNum = 10;
  expect(gd.selectOpenBoxTwoReward()).toEqual({ type: 7, id: 9, num: 2, rewardType: 1 });
  // 349 + 5 = 354 draws: the 350th earns a chest, and 4 count towards the next.
  gd.countDrawsForChest('keyDraw', 349);
  gd.countDrawsForChest('keyDraw', 5);
  expect(gd.netData.openBoxTwoInfo).toMatchObject({ boxRewardNum: 1, boxDrawNum: 4 });
});

test("an event's check-in advances by one day per visit, even after a longer absence", () => {
  const info = gd.netData.openBlindBoxDt;
  gd.initOpenBlindBox();
  gd.countEventVisit('blindBox');
  expect(info.signDay).toBe(1);
  device.now += 7 * DAY;
  gd.countEventVisit('blindBox');
  // A second visit on the same day must not advance the check-in. The week's absence before it was
  // worth one day, not seven.
  gd.countEventVisit('blindBox');
  expect(info.signDay).toBe(2);
  const days = gd.mgr_table.getT_openBlindBoxSignConfig()[1].freeReward.length;
  // Far more calls than the table has days, to show that the day stops at the last one.
  for (let i = 0; i < 99; i++) gd.openNextSignInDay('blindBox');
  expect(info.signDay).toBe(days);
});

describe('the carnival', () => {
  it('restarts every ten days', () => {
    const start = gd.defines.startCarnivalTime;
    const versionAt = (day: number) => {
      // One millisecond after the day begins, so that day 11 is just past the boundary of the
      // first ten days and belongs to version 2.
      device.now = start + (day - 1) * DAY + 1;
      gd.isNeedInitCarnivalNum();
      return gd.netData.carnivalInfo.curVersion;
    };
    expect([1, 10, 11, 20, 21].map(versionAt)).toEqual([1, 1, 2, 2, 3]);
    expect(gd.mgr_game.isInCarnivalTime).toBe(true);
  });

  it('counts progress towards its tasks only while it is active', () => {
    gd.isNeedInitCarnivalNum();
    const [{ id, type }] = Object.values(gd.mgr_table.getT_carnivalTaskConfig());
    gd.addCarnivalTask(type, 130);
    // Switches the flag off by hand. The second 130 must be lost, so the task stays at 130 and
    // doesn't reach 260.
    gd.mgr_game.isInCarnivalTime = false;
    gd.addCarnivalTask(type, 130);
    expect(gd.netData.carnivalInfo.task[id]).toEqual({ curTargetNum: 130, isGet: false });
  });
});

describe('the celebration', () => {
  const info = () => gd.netData.celebrationInfo;
  beforeEach(() => {
    gd.initCelebrationInfo();
    gd.mgr_game.initCommonReward();
  });
  /** Opens every cell that can be drawn. */
  const openAll = () => {
    // The loop ends because unlocking a cell removes it from the list of cells that can still be
    // drawn.
    while (info().canSelectCommonId.length) {
      gd.unLockCommonId(gd.selectCommonRewardBySort(), gd.selectCelebrationCommonId());
    }
  };

  it('has three lines to complete, and extra cells that complete no other line', () => {
    expect([0, 5, 6, 10, 11].map((line) => gd.getIdListCelebration(line).join(' '))).toEqual([
      '1 2 3 4 5',
      '1 7 13 19 25',
      '5 10 15 20 25',
      '1 6 11 16 21',
      '5 9 13 17 21',
    ]);
    // Boards are random, so the rule is checked on fifty of them.
    for (let board = 0; board < 50; board++) {
      gd.initCelebrationReward();
      const { superRewardList, canSelectCommonId } = info();
      const lines = Object.values(superRewardList);
      // The three lines may cross, and a shared cell counts once. With the three extra cells this
      // gives the number of cells that can be drawn.
      const inPlay = new Set(lines.flatMap(({ lockIdList }) => lockIdList));
      expect([lines.length, canSelectCommonId.length]).toEqual([3, inPlay.size + 3]);
      for (let line = 0; line < 12; line++) {
        const isOpen = gd.getIdListCelebration(line).every((id) => canSelectCommonId.includes(id));
        // Holds in both directions for all 12 lines: the chosen ones can be completed, and the
        // extra cells must not make up a further one by accident.
        expect(isOpen).toBe(line in superRewardList);
      }
    }
  });

  it('starts a new board only after the last line is claimed', () => {
    // Despite its name, the method returns true while lines are still incomplete, and false once
    // every cell in play is open.
    expect(gd.isUnlockAllSuperReward()).toBe(true);
    openAll();
    expect(gd.isUnlockAllSuperReward()).toBe(false);
    const [first, second, third] = Object.keys(info().superRewardList).map(Number);
    gd.changeSuperRewardStatus(first);
    gd.changeSuperRewardStatus(second);
    // Two claims must leave the board in place with the third line still claimable. The third
    // claim clears the unlocked cells and deals a new board.
    expect(info().superRewardList[third].status).toBe(1);
    gd.changeSuperRewardStatus(third);
    expect(info().unLockCommonId).toEqual({});
    expect(gd.isUnlockAllSuperReward()).toBe(true);
  });

  it('unlocks the paid rewards of all days reached so far when the player buys them', () => {
    // Brings the check-in to day 2. The free reward of day 1 is then claimed, so after the
    // purchase the free track shows 3, 2, 1, while the paid one is claimable for days 1 and 2 and
    // still locked for day 3.
    gd.addCelebrateSignDay();
    gd.upDateRewardSatuts(0, 1);
    gd.activationCelebrateSign();
    const { freeReward, moneyReward } = info().celebrateSignInfo;
    expect([1, 2, 3].map((day) => [freeReward[day].status, moneyReward[day][0].status])).toEqual([
      [3, 2],
      [2, 2],
      [1, 1],
    ]);
  });
});

describe('the pot event', () => {
  it('reveals the key in the last pot at the latest, and then continues on the next floor', () => {
    gd.initOpenBox();
    const info = gd.netData.openBoxInfo;
    for (let floor = 1; floor <= 30; floor++) {
      let found = gd.selectReward();
      // Selecting a reward doesn't open a pot by itself, so each round also records the pot and
      // counts the draw. Type 2 is the key and ends the floor.
      for (let pot = 1; found.rewardType !== 2; found = gd.selectReward(), pot++) {
        gd.getBoxReward(pot);
        info.drawNum++;
        expect(info.superRewardNum).toBeLessThanOrEqual(gd.mgr_game.activeInfo.supperConfig[2]);
      }
      // A floor has 20 pots, so at most 19 can be broken before the one with the key.
      expect(info.drawNum).toBeLessThan(20);
      // Receiving the key as an ordinary item is what sets `isGetKey`, and this in turn makes
      // `initOpenBox` move on to the next floor instead of keeping the current one.
      gd.addTopValue(found.num, enums.topValueType.openBoxKey);
      expect(info.isGetKey).toBe(true);
      gd.initOpenBox();
      expect(info).toMatchObject({ floorNum: floor + 1, drawNum: 0, unLockId: [], isGetKey: false });
    }
    expect(info.id).toBe(2);
  });

  it('charges no hammers for the remaining pots of a row once the key is found', () => {
    gd.initOpenBox();
    const { openBoxHammer } = enums.topValueType;
    gd.addTopValue(5, openBoxHammer);
    // Pretend that 17 of the floor's 20 pots are broken, so that the key must be in the third pot of this row.
    gd.netData.openBoxInfo.drawNum = 17;
    env.random = () => 0.99;
    const broken = breakPots(gd, 0, true);
    expect(broken.ok && broken.pots.map(({ prizeKind }) => prizeKind)).toEqual([0, 0, 2]);
    // Two ordinary pots and the one with the key cost 3 of the 5 hammers. The rest of the row is
    // neither broken nor charged.
    expect(balanceOf(gd, openBoxHammer)).toBe(2);
  });

  it('offers to break only the unbroken pots of a row', () => {
    // Recording a pot counts from 1, but the row query counts from 0. Pot 7 is therefore index 6,
    // the one missing from the row of 5 to 9.
    gd.getBoxReward(7);
    expect(gd.getAllCanSelectBox(7)).toEqual([5, 7, 8, 9]);
  });

  // The result counts places from 1. At 420 with four claimed, the fifth milestone is waiting, so
  // 5; with none claimed, the first is, so 1. At 60 the only milestone reached is already claimed
  // and the place stays 1, and at 10 none has been reached, which gives 0.
  it.each([
    [420, [50, 100, 200, 300], 5],
    [420, [], 1],
    [60, [50], 1],
    [10, [], 0],
  ])('with progress %i and %j claimed, shows its milestones starting at index %i', (progress, claimed, place) => {
    gd.mgr_game.activeInfo.spReward = ['50_7_5_1', '100_7_5_1', '200_7_5_1', '300_7_5_1', '400_7_5_1'];
    Object.assign(gd.netData.openBoxInfo, { floorNum: progress, getBigReward: claimed });
    expect(gd.milestoneToShow('openBox')).toBe(place);
  });
});

describe('offers', () => {
  // Two purchases unlock all three tiers here. The second claim of tier 1 on the same day must
  // change nothing, so its counter stays at 1, and the screen remains available because tier 2 is
  // unclaimed.
  it('that last three days can be claimed once a day in each tier', () => {
    gd.buyThreeDayGift('64');
    gd.buyThreeDayGift('66');
    const gift = gd.netData.threeDayGift;
    expect(gift).toMatchObject({ giftFlag: [1, 1, 1], canGetNum: [1, 1, 1] });
    gd.getThreeDayGift(0);
    gd.getThreeDayGift(1);
    gd.getThreeDayGift(1);
    expect([gift.canGetNum, gift.overGetNum]).toEqual([
      [0, 0, 1],
      [1, 1, 0],
    ]);
    expect(gd.isShowThreeDayUI()).toBe(true);
  });

  it.each([
    [7, 7, 2],
    [7, 6, 1],
    [3, 3, 4],
    [3, 2, 3],
  ])('the first gift with %i tiers bought and %i claimed is in state %i', (bought, claimed, state) => {
    gd.setFirsGiftGet(bought);
    gd.setFirsGiftReward(claimed);
    expect(gd.isHaveFirstGift()).toBe(state);
    gd.isTodayFirstGiftRedTime();
    const first = gd.mgr_game.isFirstGiftRed;
    gd.setIsFirstGiftRedTime();
    gd.isTodayFirstGiftRedTime();
    // Looking at the offer hides the badge for the day in state 4, where nothing is waiting. In
    // states 1 and 3 it comes back regardless, and in state 2 it isn't shown at all.
    expect([first, gd.mgr_game.isFirstGiftRed]).toEqual([state !== 2, state === 1 || state === 3]);
  });

  it.each([
    ['normalMonthCard', '14', 1, true, false],
    ['normalMonthCard', '14', 6, true, false],
    ['normalMonthCard', '14', 7, false, false],
    ['superMonthCard', '15', 29, true, false],
    ['superMonthCard', '15', 30, false, false],
    ['eternityCard', '153', 999, true, false],
    ['normalMonthCard', '14', 0, true, true],
  ] as const)(
    '%s (product %s), %i days after its purchase: active %s, claimed today %s',
    (card, product, days, isOwned, isClaimed) => {
      gd.showShopProducts();
      gd.sendPayRewards(product);
      // Calls the claims of all three cards although one is owned, so the others must do nothing.
      // The methods are taken off their object, so `call` has to supply `this`.
      for (const claim of [gd.upNormalMonthCard, gd.upSuperMonthCard, gd.upEntrnalCard]) claim.call(gd);
      device.now += days * DAY;
      // The purchase day counts as the first: a 7-day card is active on day 6 and gone on day 7, a
      // 30-day card on days 29 and 30 likewise. On any later day the reset also clears today's
      // claim.
      gd.resetMonthCard();
      expect(gd.netData[card]).toMatchObject({ getState: isOwned, isGet: isClaimed });
    },
  );

  it('of the day stay unlocked for seven days of play if all were bought together', () => {
    gd.buyDailyDealGift('95');
    gd.buyDailyDealGift('94');
    const left = Array.from({ length: 7 }, () => {
      gd.getDailyDealGift(2);
      // Two days pass between visits, but a visit uses up one day of the seven. The check runs
      // twice to show that a second one on the same day uses up nothing more.
      device.now += 2 * DAY;
      gd.isCanAddDailyDealGift();
      gd.isCanAddDailyDealGift();
      const { isBuyAll, getOverReward, buyGiftList } = gd.netData.dailyDealInfo;
      return [isBuyAll, getOverReward.length + buyGiftList.length];
    });
    expect(left).toEqual([...Array(6).fill([true, 0]), [false, 0]]);
  });

  it('of the special fund become available again when both tracks are fully claimed', () => {
    gd.buyGrowthFund(7);
    gd.buyGrowthFund(8);
    for (let i = 1; i <= 20; i++) gd.getGrowthLevel(7, i * 50);
    // Stops at level 950, one short of the last. The first reset must therefore be refused, and
    // claiming level 1000 afterwards makes the second one succeed.
    for (let i = 1; i < 20; i++) gd.getGrowthLevel(8, i * 50);
    gd.resetSpecialFund();
    expect(gd.netData.isSpecialFundBuy).toMatchObject({ normal: true, high: true });
    gd.getGrowthLevel(8, 1000);
    gd.resetSpecialFund();
    expect(gd.netData).toMatchObject({ isSpecialFundBuy: { normal: false, high: false }, specialFundOil: 0 });
  });

  it('for newcomers improve with each purchase until the last offer is reached', () => {
    // Makes more calls than there are offers left, so the grade has to stay at its last value of
    // 6.
    for (let i = 0; i < 7; i++) gd.upPlayerGiftGet();
    expect(gd.netData.newPlayerGiftGet).toEqual({ giftGrade: 6, getNum: 1 });
  });
});

describe('seasons', () => {
  it("of the ladder keep the player's team, but reset his claimed rewards and his attempts", () => {
    const ladder = gd.netData.pvpModeDt;
    Object.assign(ladder, { curSeason: 1, curUseNum: 4, followList: [0, 1, 2, 3, 4, 5], getRewardSeason: [1] });
    // The server announces season 2 while the save is still in season 1, which triggers the reset.
    Object.assign(gd.ad.disanfang.headInfo, { rankNumber: 2, rankNumberTime: device.now + DAY });
    gd.updatePvPModeDt();
    const kept = { curSeason: 2, followList: [0, 1, 2, 3, 4, 5], getRewardSeason: [] };
    expect(ladder).toMatchObject({ ...kept, curUseNum: 10 });
    gd.ad.disanfang.headInfo.isOpenPeopleGame = true;
    device.now += 2 * DAY;
    // The season is unchanged this time, so only the new day has an effect: with the ladder open,
    // the attempts go to 0 and the day is stored.
    gd.updatePvPModeDt();
    expect(ladder).toMatchObject({ ...kept, curUseNum: 0, dayTime: device.now });
  });

  it('of the boss trial last three days, and its pass gives two additional attempts', () => {
    gd.bossTestIdByTime();
    const trial = gd.netData.bossTestDt;
    // A negative change far beyond what is left must stop at 0 instead of going below it, and it
    // counts as one use for the task record.
    gd.costBossTestNum(-9);
    expect([trial.curUseNum, gd.netData.specialTaskRecord.bossC]).toEqual([0, 1]);
    // The same trial is still running, so it must not be set up again; otherwise the used attempts
    // would come back.
    expect(gd.initBossTestDt()).toBe(false);
    gd.netData.roleBreakPassCheckInfo.isBuySpecial = true;
    trial.maxRecordNum = 9;
    device.now += 3 * DAY;
    gd.bossTestIdByTime();
    expect(trial).toMatchObject({ curUseNum: 7, maxRecordNum: 0 });
  });

  it("the game stops if it can't get the server's time for a minute, but never during a fight", async () => {
    const stop = vi.spyOn(gd, 'stopGame').mockImplementation(() => {});
    const ask = vi.spyOn(gd, 'VKServerTime');
    const { camp, outMap } = enums.uiWindowType;
    for (const [window, tries] of [
      [camp, 20],
      [outMap, 200],
    ] as const) {
      gd.mgr_game.curUiWindow = window;
      let left = tries;
      // Fails `tries` times and then succeeds, because `!left--` becomes true once the counter has
      // reached 0. In the camp 20 failures are tolerated; on the outer map even 200 must not stop
      // the game.
      ask.mockImplementation((done) => done(!left--));
      // Resolves when the continuation runs, so the test gets past this line only if the time was
      // confirmed in the end.
      await new Promise<void>((then) => gd.withServerTime(then));
      expect(stop).not.toHaveBeenCalled();
    }
    gd.mgr_game.curUiWindow = camp;
    // From here on no request succeeds, which must stop the game exactly once.
    ask.mockImplementation((done) => done(false));
    gd.bossTestIdByTime(true);
    await vi.waitFor(() => expect(stop).toHaveBeenCalledOnce());
  });
});

describe('a side mode', () => {
  const { challenge, endLessDef3, brokenBridge, cataclysm, normal } = enums.gameMode;

  it('keeps its team when its attempts and best results are overwritten', () => {
    gd.addGameModeList(endLessDef3, 4);
    const record = gd.netData.gameModeEndLessDt;
    // The empty `followList` in the new values must be ignored: heroes join or leave through their
    // own methods, and this call copies only the numbers.
    gd.setGameMode(endLessDef3, { ...record, curUseNum: 2, maxRecordNum3: 17, followList: [] });
    expect(record).toMatchObject({ curUseNum: 2, maxRecordNum: 0, maxRecordNum3: 17, followList: [4] });
    gd.setGameMode(challenge, { ...record, maxRecordNum: 5 });
    expect(gd.netData.gameMode1Dt).toMatchObject({ maxRecordNum: 5, followList: [] });
    // The endless mode has a record field that the challenge mode lacks. Copying must not add it
    // there.
    expect(gd.netData.gameMode1Dt).not.toHaveProperty('maxRecordNum3');
  });

  it('closes gaps in its team, unless the heroes have fixed places', () => {
    // Hero 8 is added twice but must take one place. After his removal one list closes up to 7 and
    // 9, while the bridge keeps a gap, which the next hero added fills. Empty places hold -1
    // because 0 is the uid of a real hero.
    for (const uid of [7, 8, 8, 9]) for (const mode of [cataclysm, brokenBridge]) gd.addGameModeList(mode, uid);
    for (const mode of [cataclysm, brokenBridge]) gd.delGameModeList(mode, 8);
    gd.addGameModeList(brokenBridge, 0);
    expect(gd.netData.gameModeCataclysmDt.followList).toEqual([7, 9]);
    expect(gd.netData.brokenBridge.followList).toEqual([7, 0, 9, -1, -1, -1]);
  });

  it('returns former members to its team while there is room', () => {
    gd.setGameModeLoadfollowList(cataclysm, [1, 2, 3, 4, 5, 6]);
    // Hero 9 wasn't in the remembered team and is refused, hero 1 joins once despite two calls,
    // and hero 6 finds the five places taken.
    for (const uid of [9, 1, 1, 2, 3, 4, 5, 6]) gd.isGameModeAutoLoadFollow(cataclysm, uid);
    expect(gd.netData.gameModeCataclysmDt.followList).toEqual([1, 2, 3, 4, 5]);
    gd.doSave(1);
    gd.addGameModeList(normal, 1);
    // Saving has cleared the flag, and the normal mode keeps no team here, so adding a hero to it
    // must not request another save.
    expect(gd.isWaitSave).toBe(false);
  });

  it('gives a chest for every tenth win at the bridge', () => {
    // Eleven wins lead from bridge 1 to 12. The tenth earns the chest, and the eleventh is the
    // first one towards the next.
    for (let win = 0; win < 11; win++) gd.passBrokenBrigde();
    expect(gd.netData.brokenBridge).toMatchObject({ curBrokenBridgeId: 12, boxNum: 1, nextBoxNum: 1 });
  });
});

test('automatic research counts down, and ends when the server confirms the time', () => {
  const ask = vi.spyOn(gd, 'VKServerTime').mockImplementation((done) => done(true));
  expect(gd.autoTime()).toBe('00:00:00');
  gd.addAutoResearchDays();
  expect(gd.autoTime()).toBe('168:00:00');
  device.now += 7 * DAY - 90_000;
  // While time is left the display is calculated locally, without a request to the server.
  expect([gd.autoTime(), ask.mock.calls.length]).toEqual(['00:01:30', 0]);
  device.now += 90_000;
  // At zero the method asks the server, and its confirmation clears the stored purchase time. The
  // array is evaluated in order, so the reset is already visible in the second entry.
  expect([gd.autoTime(), gd.netData.cardPassCheckInfo.buySeverTime]).toEqual(['00:00:00', 0]);
});
