/*
 * Checks that each player action advances exactly the tasks that it should. Before each test, a
 * game is booted from a filled save and the counters of the tested lists are reset. The test then
 * runs one action, and `counted` collects what moved in all lists. The comparison is exact, so a
 * task that counts by mistake fails the test just like one that doesn't count.
 */
import { beforeEach, expect, it } from 'vitest';
import { openCrate } from '../../src/center/actions/crates';
import { levelUpPiece, mergePieces } from '../../src/center/actions/gear';
import { levelUpHero, recruitHeroes, raiseHeroStar } from '../../src/center/actions/heroes';
import { openPropCrate } from '../../src/center/actions/props';
import { buySupplies } from '../../src/center/actions/shop';
import { startDaySortie } from '../../src/center/actions/sorties';
import { tasksOf, type TaskListId } from '../../src/center/events/taskLists';
import type { GD } from '../../src/center/GD';
import { endDay, WON } from '../../src/center/sorties/day';
import { SIDE_MODES } from '../../src/center/sorties/sideModes';
import { sweep } from '../../src/center/sorties/sweep';
import { enums } from '../../src/configs';
import { fillSave } from '../../scripts/lib/shots/rich';
import { boot } from '../../headless/harness';

const { equipType, gameMode, topValueType: item } = enums;
const LISTS: readonly TaskListId[] = ['daily', 'weekly', 'newcomerDay6', 'carnival', 'turnTable'];

let gd: GD;
beforeEach(async () => {
  ({ gd } = await boot({ prepare: fillSave }));
  gd.initDayTask();
  gd.initweekTask();
  gd.netData.sixDayActivityDt = {};
  // The entries are reset in place, so the tasks themselves stay. Any progress left over from the
  // filled save would appear in `counted` and break the comparison.
  for (const task of Object.values(gd.netData.carnivalInfo.task))
    Object.assign(task, { curTargetNum: 0, isGet: false });
  for (const task of gd.netData.turnTableTaskRecord) Object.assign(task, { num: 0, state: 0 });
  // Marks both timed events as running, because their tasks are among `LISTS`.
  gd.mgr_game.turnTableInfo.isInTime = gd.mgr_game.isInCarnivalTime = true;
});

/**
 * Returns the text and progress of each task that has any progress. Tasks that differ only in their goals are listed
 * once.
 */
function counted(): string[] {
  const progressByTask: Record<string, number> = {};
  for (const { text, progress } of LISTS.flatMap((list) => tasksOf(gd, list))) {
    // Drops the first number and a counter word right after it, so that a goal of 3次 and one of
    // 10次 leave the same words.
    const words = text.replace(/\d+[次天关个只]?/, '');
    // Tasks without progress are left out. Where several tasks share their words, the highest
    // progress is kept.
    if (progress) progressByTask[words] = Math.max(progressByTask[words] ?? 0, progress);
  }
  return Object.entries(progressByTask)
    .map(([words, progress]) => `${words} ${progress}`)
    .sort();
}
/**
 * Returns a function because the table below is built before `beforeEach` has assigned `gd`. For
 * the same reason, the other rows wrap their calls.
 */
const mode = (which: keyof typeof gameMode) => (): void => SIDE_MODES[gameMode[which]]!.countRunForTasks!(gd);

it.each<[string, () => unknown, string[]]>([
  ['starting a sortie', () => startDaySortie(gd), ['外出探索 1', '消耗燃料 5', '累积消耗体力点 5']],
  ['winning a day', () => endDay(gd, WON), ['通关 1', '通过主线 1']],
  ['playing a hard level', mode('hard'), ['困难模式 1', '外出探索 1']],
  ['playing a cataclysm', mode('cataclysm'), ['外出探索 1']],
  [
    'sweeping a challenge',
    () => {
      // Sets the record explicitly, so that the sweep doesn't depend on what the filled save
      // holds.
      gd.netData.gameMode1Dt.maxRecordNum = 900;
      sweep(gd, gameMode.challenge);
    },
    ['每日挑战 1'],
  ],
  ['playing the endless defence', mode('endLessDef'), ['无尽防守 1']],
  ['recruiting ten heroes', () => recruitHeroes(gd, 10), ['招募伙伴 10', '招募或开箱 10', '累积抽取人物 10']],
  [
    'opening ten crates',
    () => openCrate(gd, 1, true),
    ['开普通物资箱 10', '开物资箱 2', '招募或开箱 10', '累积装备工坊抽奖 10'],
  ],
  ['drawing a prop', () => openPropCrate(gd, 1, 1), ['抽取道具 1']],
  ['buying fuel', () => buySupplies(gd, item.oil), ['累积消耗钻石 40', '补充燃料 1']],
  [
    'levelling up a weapon',
    () => levelUpPiece(gd, equipType.meleeW, gd.addWeapon(1)),
    ['升级装备 1', '累积升级武器 1', '累积消耗金币 70'],
  ],
  ['levelling up a hero', () => levelUpHero(gd, 0), ['升级人物 1', '累积升级人物 1', '累积消耗金币 600']],
  [
    "raising a hero's star",
    () => {
      // Stores enough fragments under the hero's own id before the star is raised.
      gd.netData.roleSuiPianBag[gd.heroOf(1).id] = 1000;
      raiseHeroStar(gd, 1);
    },
    ['人物升阶 1'],
  ],
  [
    'merging gear',
    () =>
      mergePieces(
        gd,
        equipType.meleeW,
        [1, 1, 1].map((id) => gd.addWeapon(id)),
      ),
    ['合成 1'],
  ],
])('%s counts towards every task that mentions it, and towards no other task', (_, action, expected) => {
  action();
  // Both sides are in the order of a plain `sort()`, so a new row must list its texts in that
  // order too.
  expect(counted()).toEqual(expected);
});
