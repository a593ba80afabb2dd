/*
 * Checks how progress turns into claimable rewards in daily tasks, the main chain of tasks, event
 * tasks, small passes and the battle pass. Each test gets a hub with the game's tables loaded but
 * without init, so it calls the setup method of its own feature first. Tests that need small,
 * predictable goals replace single tables through loadTables and then let the hub read them.
 * Progress lives in netData, and moving device.now makes periods expire.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { GD } from '../../src/center/GD';
import { passKind } from '../../src/center/hub/passes';
import { enums } from '../../src/configs';
import { FakeDevice } from './fakeDevice';
import { loadTables } from './tables';

const DAY = 86_400_000;
const { task, dayTaskType } = enums;
let device: FakeDevice;
let gd: GD;
beforeEach(() => {
  device = new FakeDevice();
  gd = loadTables(device.hubBeforeInit());
});

describe('a daily task', () => {
  it('is completed once when it reaches its goal, and never counts beyond the goal', () => {
    gd.initDayTask();
    // The reference stays usable because addTask and upGetTask change the entries in place.
    const { dayTaskLoad } = gd.netData;
    const goal = gd.mgr_table.getT_dayTaskConfig()[dayTaskType.goOut].targetNum;
    gd.addTask(0, dayTaskType.goOut, goal - 1);
    expect(dayTaskLoad[dayTaskType.goOut]).toEqual({ targetNum: goal - 1, getState: 0 });
    // One step was missing, so adding 5 would overshoot by 4. The count stops at the goal, and the
    // state becomes 1.
    gd.addTask(0, dayTaskType.goOut, 5);
    expect(dayTaskLoad[dayTaskType.goOut]).toEqual({ targetNum: goal, getState: 1 });
    gd.upGetTask(0, dayTaskType.goOut, 2);
    // Further progress must not turn state 2 back into 1, or the reward could be claimed again.
    gd.addTask(0, dayTaskType.goOut, 1);
    expect(dayTaskLoad[dayTaskType.goOut]).toEqual({ targetNum: goal, getState: 2 });
  });

  it("that doesn't exist is reported and changes nothing", () => {
    gd.initDayTask();
    gd.addTask(0, 77, 1);
    expect(device.errors).toHaveLength(1);
  });
});

describe('the main chain of tasks', () => {
  // Despite its name, isLock = 1 marks an enabled task, and 0 makes the chain skip it.
  const row = (id: number, type: number, taskTarget: number, isLock = 1) => ({ id, type, taskTarget, isLock });
  // Rows are keyed by position from 1, and each call replaces the whole task table. The record in
  // netData survives, so a second call acts like a game update for an existing player. The table
  // must be loaded before initTaskL reads it.
  const startChain = (...rows: object[]) => {
    loadTables(gd, { gameCfg_taskInfo: Object.fromEntries(rows.map((r, i) => [i + 1, r])) });
    gd.initTaskL();
    return gd.netData;
  };

  it('advances from task to task, skips disabled tasks, and stops at its end', () => {
    const { netData } = gd;
    startChain(row(1, task.gachaRole, 3), row(2, task.killMon, 9, 0), row(3, task.useBandage, 1));
    expect(netData.taskRecord).toEqual({ id: 1, state: 1, type: task.gachaRole, num: 0 });
    gd.addTaskRecordNum(2);
    expect(netData.taskRecord).toMatchObject({ state: 1, num: 2 });
    // This makes 4 of 3, which completes the task: state 2 means that the reward can be claimed.
    gd.addTaskRecordNum(2);
    expect(netData.taskRecord.state).toBe(2);
    // Claiming moves the chain on. Task 2 has isLock 0, so task 3 follows with its count at 0.
    gd.getTaskRecord();
    expect(netData.taskRecord).toEqual({ id: 3, state: 1, type: task.useBandage, num: 0 });
    gd.addTaskRecordNum(1);
    gd.getTaskRecord();
    // The chain has ended with state 3 and keeps the id of its last task. Progress of either kind
    // must leave that alone, because the id shows where the chain resumes when tasks are added.
    gd.addTaskRecordNum(1);
    gd.addSpecialTaskRecordNum(99, 1);
    expect(netData.taskRecord).toMatchObject({ id: 3, state: 3 });
    // A later version adds tasks to the chain.
    startChain(
      row(1, task.gachaRole, 3),
      row(2, task.killMon, 9, 0),
      row(3, task.useBandage, 1),
      row(4, task.compose, 1),
    );
    expect(netData.taskRecord).toMatchObject({ id: 4, state: 1 });
  });

  // The actions are functions because the rows are built while tests are collected, before
  // beforeEach has assigned gd. Reaching day 8 means 7 completed days, and day 11 means 10. A
  // challenge counts if its level reaches the goal of 5 and its type is 1.
  it.each<[string, number, number, () => void, object]>([
    ['completed days', task.stageClear, 10, () => gd.setPassDay(8), { state: 1, num: 7 }],
    ['enough completed days', task.stageClear, 10, () => gd.setPassDay(11), { state: 2, num: 10 }],
    ['enough challenges', task.clearChallenge, 5, () => gd.addSpecialTaskRecordNum(7, 1), { state: 2 }],
    ['too few challenges', task.clearChallenge, 5, () => gd.addSpecialTaskRecordNum(4, 1), { state: 1 }],
    ['challenges of another type', task.clearChallenge, 5, () => gd.addSpecialTaskRecordNum(7, 2), { state: 1 }],
    ['levels of the cataclysm', task.cataclysm, 2, () => gd.setCataclysmMaxLevel(2), { state: 2 }],
    ['searched containers, from day 2000 on', task.explore, 99, () => gd.setPassDay(2000), { state: 2 }],
  ])('counts earlier progress: %s', (_, type, goal, before, expected) => {
    // The progress has to exist before the chain starts, since this checks what a task takes over
    // at its beginning.
    before();
    expect(startChain(row(1, type, goal)).taskRecord).toMatchObject(expected);
  });

  it.each<[string, object, object]>([
    [
      'a task for days, some of which are already completed',
      row(1, task.stageClear, 9),
      { state: 1, type: task.stageClear, num: 4 },
    ],
    ['a task of another type', row(1, task.compose, 9), { state: 2 }],
    ['the same task with a lower goal', row(1, task.gachaRole, 2), { state: 2, num: 2 }],
    ['the same task with a higher goal', row(1, task.gachaRole, 9), { state: 1, num: 2 }],
  ])('continues if its current task is replaced by %s', (_, changed, expected) => {
    const { netData } = gd;
    startChain(row(1, task.gachaRole, 3));
    gd.addTaskRecordNum(2);
    // Only the case with the task for days depends on this: on day 5, 4 days are complete, which
    // replaces the old count of 2.
    netData.surviveDay = 5;
    startChain(changed, row(2, task.killMon, 9));
    // The id stays 1 in all cases, so a replaced task is never skipped and its reward isn't lost.
    expect(netData.taskRecord).toMatchObject({ id: 1, ...expected });
  });

  it('completes a task only through progress of its own type', () => {
    const { netData } = gd;
    startChain(row(1, task.equipChip, 2));
    gd.useSlug(0, 1);
    // The 5 would exceed the goal of 2, but it belongs to another kind of task. Only the two
    // useSlug calls count, one each.
    gd.addSpecialTaskRecordNum(5, 1);
    expect(netData.taskRecord.state).toBe(1);
    gd.useSlug(0, 1);
    expect(netData.taskRecord.state).toBe(2);
  });
});

describe('event tasks', () => {
  it('count only while the event is active, and their points fill boxes', () => {
    gd.renewEventTasks();
    // The event isn't active yet, so this progress is dropped rather than saved for later.
    gd.countEventTask('turnTable', 0, 1);
    expect(gd.netData.turnTableTaskRecord[0].num).toBe(0);
    gd.mgr_game.turnTableInfo.isInTime = true;
    // The task needs only 1, so the other 4 are cut off.
    gd.countEventTask('turnTable', 0, 5);
    expect(gd.netData.turnTableTaskRecord[0]).toMatchObject({ num: 1, state: 1 });

    // Points add up across calls: 250 + 100 = 350 fills one box of 300 and leaves 50. The
    // celebration's box takes 100, so 150 also leaves 50.
    for (const points of [250, 100]) gd.addTopValue(points, enums.topValueType.turnTablePoint);
    expect(gd.netData.turnTableTaskDt).toMatchObject({ num: 1, vitality: 50 });
    gd.addEventPoints('celebration', 150);
    expect(gd.netData.celebrationBoxTaskDt).toMatchObject({ num: 1, vitality: 50 });
    // Emptying removes the filled boxes but keeps the points collected towards the next one.
    gd.emptyTaskBoxes('turnTable');
    expect(gd.netData.turnTableTaskDt).toMatchObject({ num: 0, vitality: 50 });
  });
});

describe('a small pass', () => {
  const { zombCard, material, heroBreakthrough } = passKind;
  // Runs after the outer beforeEach, so gd is already set. The levels cost 5, 10 and 10 points, 25
  // in total, and the identical rows let a pass move to another period without changing its costs.
  beforeEach(() => {
    const row = { point: [5, 10, 10], commonReward: [], supperReward: [] };
    loadTables(gd, { gameCfg_cardPassCheck: { 1: row, 2: row, 3: row, 4: row } });
  });

  it('advances to the level that its points allow, and gains points twice as fast once it is bought', () => {
    // 17 - 5 - 10 leaves 2 points at level 2.
    gd.addCardPassCheckPoint(17);
    expect(gd.netData.cardPassCheckInfo).toMatchObject({ level: 2, pointNum: 2 });
    gd.unlockPaidTrack(zombCard);
    // The repeated purchase has no effect, or autoDayNum would be 14.
    gd.unlockPaidTrack(zombCard);
    // The bought pass doubles 10 to 20. With the 2 left over that makes 22, level 3 takes 10, and
    // the other 12 remain because there is no fourth level.
    gd.addCardPassCheckPoint(10);
    expect(gd.netData.cardPassCheckInfo).toMatchObject({ level: 3, pointNum: 12, autoDayNum: 7 });
  });

  it('restarts in a later period if all available rewards have been claimed', () => {
    const pass = gd.netData.roleBreakPassCheckInfo;
    pass.id = gd.passPeriod(heroBreakthrough);
    gd.unlockPaidTrack(heroBreakthrough);
    gd.addRoleBreakPassCheckPoint(99);
    for (const level of [1, 2, 3]) gd.getPassCheckTypeReward(heroBreakthrough, 0, level);
    // Level 2 of the paid track is left unclaimed on purpose, which has to hold back the restart
    // even though the period is over.
    for (const level of [1, 3]) gd.getPassCheckTypeReward(heroBreakthrough, 1, level);
    device.now += 3 * DAY;
    gd.isCanNextRoleBreakPassCheck();
    expect([pass.level, gd.passLevelToClaim(heroBreakthrough)]).toEqual([3, 2]);
    // Back in the first period, everything gets claimed, but the pass must wait until the period
    // ends. Each condition is thus tested without the other.
    device.now -= 3 * DAY;
    gd.getPassCheckTypeReward(heroBreakthrough, 1, 2);
    gd.isCanNextRoleBreakPassCheck();
    expect(pass.level).toBe(3);
    device.now += 3 * DAY;
    gd.isCanNextRoleBreakPassCheck();
    const empty = { level: 0, pointNum: 0, isBuySpecial: false, getFreeList: [], getMoneyList: [] };
    // The reset happens in the same object, so this reference sees it. The purchase doesn't carry
    // over to the new period.
    expect(pass).toEqual({ id: gd.passPeriod(heroBreakthrough), ...empty });
  });

  it('for materials opens on day 96', () => {
    gd.setPassDay(95.5);
    // Day 95.5 is still too early, so these points are discarded and don't appear once the pass
    // opens.
    gd.addMaterialPassCheckPoint(5);
    gd.setPassDay(96);
    expect(gd.passRecord(material).pointNum).toBe(0);
    gd.addMaterialPassCheckPoint(5);
    expect(gd.passRecord(material).level).toBe(1);
  });

  it('adds seven days of automatic research per purchase, starting today if the earlier days have expired', () => {
    gd.unlockPaidTrack(zombCard);
    // Eight days outlast the seven that were bought, so the next purchase counts from today.
    device.now += 8 * DAY;
    // A pass that is already bought ignores another purchase, so the flag is cleared to allow one.
    gd.netData.cardPassCheckInfo.isBuySpecial = false;
    gd.unlockPaidTrack(zombCard);
    expect(gd.netData.cardPassCheckInfo).toMatchObject({ buySeverTime: device.now, autoDayNum: 7 });
    gd.netData.cardPassCheckInfo.isBuySpecial = false;
    gd.unlockPaidTrack(zombCard);
    expect(gd.netData.cardPassCheckInfo.autoDayNum).toBe(14);
  });

  it('gives serum instead of cores once the lab is fully upgraded', () => {
    loadTables(gd, { gameCfg_instituteInfo: { 1: {} } });
    const core = `7_${enums.topValueType.instituteCore}`;
    const row = { point: [5], commonReward: [`${core}_2`], supperReward: [[`${core}_3`, '7_5_10']] };
    // Each load starts from the unmodified tables, so the lab's single level must be given again
    // along with the pass.
    loadTables(gd, { gameCfg_instituteInfo: { 1: {} }, gameCfg_cardPassCheck: { 1: row } });
    expect(gd.passRewards(zombCard).free[0][0]).toMatchObject({ cId: 45, cNum: 2 });
    // Level 1 is the highest in the shortened table, so the lab now counts as fully upgraded. Each
    // core becomes 5 serum: 2 give 10 and 3 give 15. The reward with id 5 isn't a core and stays
    // the same.
    gd.addCampBuild('campBuild_8', 1, 0, 8, 0);
    const { free, paid } = gd.passRewards(zombCard);
    expect([...free[0], ...paid[0]].map(({ cId, cNum }) => [cId, cNum])).toEqual([
      [44, 10],
      [44, 15],
      [5, 10],
    ]);
  });
});

describe('the battle pass', () => {
  // Read anew on each call, so the checks don't depend on whether the next pass reuses this
  // object.
  const pass = () => gd.netData.passCheckInfo!;
  // Rewards are keyed by level, and integer keys come in ascending order, so index 0 is level 1.
  // Status 0 means that the track isn't bought, 1 that the level isn't reached, 2 that the reward
  // can be claimed, and 3 that it was claimed.
  const statuses = (track: number) => Object.values(pass().passList[track].reward).map(({ status }) => status);
  beforeEach(() => gd.upDatePassCheck());

  it('unlocks rewards level by level, and buying a track unlocks its rewards for earlier levels', () => {
    const listener = vi.fn();
    gd.on('onUpdateAllCanGetPassCheckReward', listener);
    gd.addPassCheckPoint(30);
    expect([pass().level, pass().pointNum]).toEqual([3, 5]);
    expect(statuses(1).slice(0, 4)).toEqual([2, 2, 2, 1]);
    expect(statuses(3).slice(0, 2)).toEqual([0, 0]);
    gd.activationPassCheck(3);
    gd.activationPassCheck(3);
    // Neither the repeated purchase nor activating track 1 may add the bonus again: addMaxOil
    // stays at 5, which raises the maximum from 30 to 35.
    gd.activationPassCheck(1);
    expect(statuses(3).slice(0, 4)).toEqual([2, 2, 2, 1]);
    expect(pass()).toMatchObject({ addMaxOil: 5, addOffLineTime: 1, isDouble: true });
    expect(gd.getMaxOil()).toBe(35);
    // Points now count double, so 5 become 10, and the 5 left over make 15, enough for level 4.
    gd.addPassCheckPoint(5);
    expect(pass().level).toBe(4);

    // Listeners hear about a change in whether anything can be claimed, not about each reward. The
    // second call comes when the last reward is claimed.
    expect(listener).toHaveBeenCalledOnce();
    for (const level of [1, 2, 3, 4]) for (const track of [1, 3]) gd.getPassCheckReward(track, level);
    expect([gd.mgr_game.isCanGetPassCheckReward, listener.mock.calls.length]).toEqual([false, 2]);
  });

  it('is followed by the next pass only after it is completed and its four days are over', () => {
    gd.addPassCheckPoint(425);
    expect(pass().level).toBe(30);
    // The time is over, but unclaimed rewards keep the pass open.
    device.now += 4 * DAY;
    gd.isCanNextPassCheck();
    expect(pass().rewardId).toBe(1);
    // Claiming track 1 is enough, because the tracks that weren't bought have nothing to claim.
    for (let level = 1; level <= 30; level++) gd.getPassCheckReward(1, level);
    device.now -= 4 * DAY;
    gd.isCanNextPassCheck();
    expect(pass().rewardId).toBe(1);
    device.now += 4 * DAY;
    gd.isCanNextPassCheck();
    expect(pass()).toMatchObject({ rewardId: 2, level: 0, addMaxOil: 0 });
  });

  it('adopts changed rewards, and remembers which were claimed', () => {
    gd.addPassCheckPoint(5);
    gd.getPassCheckReward(1, 1);
    const cell = pass().passList[1].reward[1];
    const { type, id, num } = cell;
    // Imitates a save whose reward differs from the current table. The update must restore type,
    // id and num in place, yet keep status 3, or the reward could be claimed twice.
    Object.assign(cell, { type: 9, id: 9, num: 9 });
    gd.upDatePassCheck();
    expect(cell).toEqual({ type, id, num, status: 3, isNeedVideo: 0 });
  });
});
