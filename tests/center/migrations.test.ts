/*
 * Checks that saves written under earlier rules keep their value when `migrateRecord` brings them
 * up to date. Each test writes an old state into `gd.netData`, sometimes with an `edition` that
 * skips the first lists, and then migrates it. For main tasks, `initTaskL` must follow, and
 * claiming everything that remains shows which rewards the player still gets. Several tests
 * migrate twice, because a second run must change nothing.
 */
import { createHash } from 'node:crypto';
import { beforeEach, describe, expect, it } from 'vitest';
import type { GD } from '../../src/center/GD';
import { enums } from '../../src/configs';
import { FakeDevice } from './fakeDevice';
import { loadTables } from './tables';

const { day, treat, cook, shoot, search, hard } = {
  day: enums.task.stageClear,
  treat: enums.task.treatRole,
  cook: enums.task.upWorker,
  shoot: enums.task.killMon,
  search: enums.task.explore,
  hard: enums.task.hardMod,
};

let gd: GD;
beforeEach(() => {
  gd = loadTables(new FakeDevice().hubBeforeInit());
});

describe('a player with the original list of main tasks', () => {
  // Puts the player at a place in the old list and brings the save up to date. The migration must
  // come first, because `id` still refers to the old order.
  const goOn = (id: number, state: number, type: number, surviveDay: number, num = 0): void => {
    Object.assign(gd.netData, { surviveDay, taskRecord: { id, state, type, num } });
    gd.migrateRecord();
    gd.initTaskL();
  };
  /** Claims all remaining tasks and returns their ids. */
  const claimRemaining = (): number[] => {
    const ids: number[] = [];
    // `getTaskRecord` moves on to the next task even if the current one is still in state 1, so
    // the loop reaches the end of the list, which is state 3.
    for (; gd.netData.taskRecord.state !== 3; gd.getTaskRecord()) ids.push(gd.netData.taskRecord.id);
    return ids;
  };
  const rows = () => gd.mgr_table.getT_taskConfig();
  /** Tasks whose reward is a legendary piece of gear that the player chooses. */
  const GEAR_TASKS = [48, 72, 96].map((n) => `活过第${n}天，任选金色装备`);

  // Each place contains the old id, the state, the type, the days survived and the progress. For
  // example, a player at task 49 with 58 days has already passed day 48, so that new reward comes
  // first and is ready, and his search task follows.
  it.each<[string, [...Parameters<typeof goOn>], ready: boolean, next: string[]]>([
    ['on the first day', [1, 1, treat, 1], false, ['去医务室治疗1次', '活过第2天']],
    ['who has already recruited a companion', [4, 1, 6, 3], true, ['活过第2天', '开物资箱2次', '带上伙伴外出1次']],
    ['who has just assigned a cook', [12, 2, cook, 5], true, ['派1位伙伴去做饭', '用枪击杀20只丧尸', '再招募1位伙伴']],
    [
      'whose completed task no longer exists',
      [24, 2, shoot, 12, 150],
      true,
      ['研究丧尸卡牌3次', '活过第12天', '活过第15天'],
    ],
    [
      'whose current task no longer exists',
      [41, 2, day, 43, 42],
      true,
      ['开物资箱5次', GEAR_TASKS[0], '闯1次困难模式'],
    ],
    ['just before a new reward', [44, 1, day, 47, 46], false, [GEAR_TASKS[0], '升级人物2次', '活过第54天']],
    ['just after a new reward', [49, 1, search, 58, 45], true, [GEAR_TASKS[0], '翻出40份物资', '活过第60天']],
    [
      'who has survived many days but completed few tasks',
      [42, 1, hard, 75],
      false,
      ['开物资箱5次', GEAR_TASKS[0], '闯1次困难模式'],
    ],
    ['far down the list', [62, 1, day, 96, 95], true, [...GEAR_TASKS, '研究卡牌2次']],
  ])("%s gets every reward that he hasn't received yet", (_, place, isReady, next) => {
    goOn(...place);
    expect(gd.netData.taskRecord.state).toBe(isReady ? 2 : 1);
    const ids = claimRemaining();
    expect(ids.slice(0, next.length).map((id) => rows()[id].des)).toEqual(next);
  });

  it('gets every reward exactly once, regardless of his position in the list', () => {
    const last = Object.keys(rows()).length;
    // `oldId` is a task's position in the original list, and new tasks have none. The last row's
    // value is therefore the length of that list.
    for (let id = 1; id <= rows()[last].oldId; id++) {
      for (const state of [1, 2]) {
        gd.resetNetData();
        goOn(id, state, day, 1);
        // `goOn` has already migrated the save. Repeating both steps must neither skip a reward
        // nor offer one twice.
        gd.migrateRecord();
        gd.initTaskL();
        const ids = claimRemaining();
        gd.initTaskL();
        expect(gd.netData.taskRecord).toMatchObject({ id: last, state: 3 });
        // A player at old task 5 is owed the old tasks from 5 onwards and all new ones. Both lists
        // are compared in sorted order, because new tasks can come before the current one.
        const due = Object.values(rows()).filter(({ oldId }) => !oldId || oldId >= id);
        expect([...ids].sort((a, b) => a - b)).toEqual(due.map((row) => row.id));
      }
    }
  });

  it('gets the rewards of all new tasks after finishing the list, even if two of them are adjacent', () => {
    const [first, second] = Object.values(rows()).slice(-40);
    // Setting `oldId` to 0 makes these two neighbouring tasks count as new. The player has
    // finished the old list, so they must be opened for him one after the other.
    const taskInfo = { ...rows(), [first.id]: { ...first, oldId: 0 }, [second.id]: { ...second, oldId: 0 } };
    loadTables(gd, { gameCfg_taskInfo: taskInfo });
    goOn(62, 3, day, 1);
    expect(claimRemaining().slice(-2)).toEqual([first.id, second.id]);
  });

  /** The old order of the tasks, starting with the sixteenth. */
  const OLD_ORDER = `三合一，合成1次 活过第8天 战斗中用绷带1次 装上1枚芯片 活过第10天 升级装备5次 开物资箱3次 活过第12天
    研究丧尸卡牌3次 升级人物2次 活过第15天 参加每日挑战1次 翻出25份物资 活过第18天 活过第20天 打1次无尽防守 活过第24天`.split(
    /\s+/,
  );

  it.each(OLD_ORDER.map((text, i) => [text, i] as const))(
    'at the task %s gets each remaining reward exactly once',
    (text, i) => {
      // The first 15 tasks and the 17 reordered ones are left out, so this starts with task 33.
      const later = Object.values(rows()).slice(15 + OLD_ORDER.length);
      for (const state of [1, 2]) {
        // The second case is a save that already has task 40 waiting. The player then gets his
        // current task and everything from 40 onwards, but not the tasks in between.
        for (const ahead of [[], [{ id: 40, state: 1, num: 3 }]]) {
          gd.resetNetData();
          const num = 1;
          const place = 16 + i;
          // `edition` is the number of migration lists that were already applied to the save.
          Object.assign(gd.netData, { edition: 2, tasksAhead: ahead.map((task) => ({ ...task })) });
          goOn(place, state, treat, 1, num);
          const left = claimRemaining().map((id) => rows()[id].des);
          if (state === 2) expect(left[0]).toBe(text);
          const due = ahead.length
            ? [text, ...later.filter(({ id }) => id >= 40).map(({ des }) => des)]
            : [...OLD_ORDER.slice(i), ...later.map(({ des }) => des)];
          // Sorting ignores the order but keeps duplicates, so a reward that is offered twice
          // makes the test fail.
          expect([...left].sort()).toEqual([...due].sort());
        }
      }
    },
  );

  it('is also migrated when another phone uploads a save of the older version', () => {
    gd.migrateRecord();
    // An older version doesn't know these two fields, so its save lacks them. If the values from
    // this phone remained after the upload, the migration would be skipped.
    const { edition: _, tasksAhead: __, ...copy } = gd.netData;
    gd.resetServerNetData({ ...copy, surviveDay: 96, taskRecord: { id: 62, state: 1, type: day, num: 95 } });
    gd.migrateRecord();
    gd.initTaskL();
    expect(
      claimRemaining()
        .slice(0, GEAR_TASKS.length)
        .map((id) => rows()[id].des),
    ).toEqual(GEAR_TASKS);
  });

  it('has tasks in the order that saves rely on', () => {
    // Only survival tasks include their target. A changed amount in another task leaves the hash
    // as it is, but a changed type or position doesn't.
    const order = Object.values(rows()).map(({ type, taskTarget }) => (type === day ? `day ${taskTarget}` : type));
    // Saves refer to tasks by their position. If you change the order, add a migration and update this hash.
    expect(createHash('md5').update(order.join()).digest('hex')).toBe('7368d5b52b3bd205736f990e1988ea9c');
  });

  it('keeps the progress of a task that is postponed', () => {
    goOn(49, 1, search, 58, 30);
    // The reward for day 48 was put in front of the search task. After it is claimed, the search
    // must continue with its 30 items instead of starting from 0.
    gd.getTaskRecord();
    expect(gd.netData.taskRecord).toMatchObject({ type: search, state: 1, num: 30 });
  });
});

// The last two columns are the gold and material that the piece must still be worth.
it.each([
  [4, 31, 206_000, 1144],
  [5, 6, 40_600, 501],
  [5, 31, 608_600, 7580],
  [6, 50, 2_594_000, 32_435],
  [7, 80, 7_280_000, 91_173],
])(
  'a piece of quality %i and level %i is still worth its price after the migration',
  (quality, level, gold, material) => {
    const { netData, gameTool } = gd;
    const [type] = Object.entries(gd.mgr_table.getT_armorConfig()).find(([, row]) => row.quality === quality)!;
    netData.armorBag = { 7: { id: 7, type: Number(type), level } };
    // Starting from zero means that the balances contain nothing but the refund.
    Object.assign(netData, { gold: 0, material: 0 });
    gd.migrateRecord();
    const back = gameTool.getComposeRes([level], quality, {});
    const { gold: goldType, material: materialType } = enums.topValueType;
    // The worth is the refund plus what the piece itself gives back at current prices. Above
    // quality 4 it may exceed the price by less than 8%: for 40,600 gold, the sum must stay below
    // 43,848.
    const got = [netData.gold + back[goldType], netData.material + back[materialType]];
    for (const [i, cost] of [gold, material].entries()) {
      expect(got[i]).toBeGreaterThanOrEqual(cost);
      if (quality > 4) expect(got[i]).toBeLessThan(cost * 1.08);
    }
    const { gold: before } = netData;
    // The piece is still in the bag, so a migration that ran again in full could pay the refund a
    // second time.
    gd.migrateRecord();
    expect(netData.gold).toBe(before);
  },
);

it('the migration refunds gold once if levels have become cheaper', () => {
  const { netData, gameTool, mgr_table } = gd;
  const [type] = Object.entries(mgr_table.getT_armorConfig()).find(([, row]) => row.quality === 5)!;
  const level = 50;
  netData.armorBag = { 7: { id: 7, type: Number(type), level } };
  // With this edition the first five lists count as applied, so only later ones can pay gold.
  Object.assign(netData, { gold: 0, edition: 5 });
  gd.migrateRecord();
  const paidBefore = 1_130_300;
  const total = netData.gold + gameTool.getComposeRes([level], 5, {})[enums.topValueType.gold];
  // The sum may differ from the old price by less than 2% in either direction, which is about
  // 22,600 gold.
  expect(Math.abs(total / paidBefore - 1)).toBeLessThan(0.02);
  const { gold } = netData;
  gd.migrateRecord();
  expect(netData.gold).toBe(gold);
});

it('the migration raises refined slots to at least the current minimum', () => {
  const slot = (skillNum: number) => ({ skillId: 1, skillNum, raity: 1, status: 1 });
  // The first slot lies below the minimum and must be raised, the second must keep its 3.9, and
  // the third is empty and must stay at 0.
  const slotInfo = { 1: slot(0.1), 2: slot(3.9), 3: { skillId: 0, skillNum: 0, raity: 0, status: 0 } };
  gd.netData.refineInfo = { 1: { id: 1, refineSuccessNum: 0, refineNum: 0, slotInfo } };
  // The first two migration lists both raise the slots. Skip the first one to test the second.
  gd.netData.edition = 1;
  gd.migrateRecord();
  const [least] = gd.mgr_table.getT_refineSkillConfig()[1].qualityRate[0].split('_').map(Number);
  // `slotInfo` is the object that was put into the save, so this also requires the migration to
  // change the slots in place.
  expect(Object.values(slotInfo).map(({ skillNum }) => skillNum)).toEqual([least, 3.9, 0]);
});

it("a result that an older version didn't report to the ladder is still reported and rewarded", () => {
  const { pvpModeDt, rankModeDt } = gd.netData;
  Object.assign(pvpModeDt, { sent: { fight: 5, userId: 7, rank: 46, isWon: true } });
  Object.assign(rankModeDt, { sent: { season: 3, part: 1, score: 150 } });
  gd.migrateRecord();
  // `sent` contains the reports that the ladder hasn't answered yet.
  expect(gd.netData.sent).toMatchObject([
    { run: { mode: enums.gameMode.pvp, isWon: true }, facts: { fight: 5, userId: 7, rank: 46 } },
    { run: { mode: enums.gameMode.rank, score: 150 }, facts: { season: 3 } },
  ]);
  expect(gd.netData.sent.every(({ pays }) => pays.length > 0)).toBe(true);
});

describe('a player who fought at the broken bridge before its levels became harder', () => {
  // After the same 131 days, level 60 gives 46 levels ahead and level 12 gives 0. The number
  // therefore depends on level and days together, and it doesn't become negative for a player who
  // is behind.
  it.each([
    ['who is far ahead', 60, 131, 46],
    ['who is no further ahead than a typical player', 12, 131, 0],
    ['who has only just started', 1, 100, 0],
  ])('%s keeps his level, but fights at a difficulty that he can win', (_, level, surviveDay, levelsAhead) => {
    const { netData } = gd;
    Object.assign(netData, { surviveDay, edition: 4 });
    netData.brokenBridge.curBrokenBridgeId = level;
    gd.migrateRecord();
    expect(netData.brokenBridge).toMatchObject({ curBrokenBridgeId: level, levelsAhead });
  });
});
