import type { RecurringTaskRow } from '../../../content/economy/daily-tasks';
import { toRecord, enums, rowsById, otherRow, type LinkTarget } from '../../configs';
import type { CommonGetDt } from '../../libs/payloads';
import type { GD } from '../GD';
import { parseItem } from '../gameTool/rewards';
import { rewardState, type Dict, type TaskLoadEntry } from '../record';
import { EVENTS, TASK_EVENTS, taskState, type TaskEventId } from './table';

export type SixDay = 1 | 2 | 3 | 4 | 5 | 6;
export type TaskListId = 'daily' | 'weekly' | 'carnival' | TaskEventId | `newcomerDay${SixDay}`;
/** Lists whose points unlock chests. The six newcomer days share one set of chests. */
export type ChestsId = 'daily' | 'weekly' | 'sixDays';

export interface Task {
  id: number;
  text: string;
  /** Progress towards the goal, never above it. */
  progress: number;
  goal: number;
  /** A value of `taskState`. */
  state: number;
  /** Points that the task adds towards the list's chests. */
  points: number;
  rewards: readonly CommonGetDt[];
  link?: LinkTarget;
}

interface TaskSource {
  tasks(gd: GD): Task[];
  /** Marks the task as claimed and adds its points. The caller credits the rewards. */
  markClaimed(gd: GD, task: Task): void;
  /** Whether claimable tasks are listed first and claimed ones last. */
  isSorted: boolean;
}

/** Chests unlocked by the points of a list. */
interface Chests {
  goals: readonly number[];
  points(gd: GD): number;
  opened(gd: GD): readonly number[];
  contents(gd: GD, chest: number): CommonGetDt[];
  markOpened(gd: GD, chest: number): void;
}
export interface TaskChest {
  goal: number;
  /** A value of `rewardState`. */
  state: number;
  contents: CommonGetDt[];
}

const item = (cId: number, cNum: number): CommonGetDt => ({ cType: enums.commonType.item, cId, cNum });
const { gem, gift } = enums.topValueType;

/** Descriptions of the newcomers' tasks, and links to where the player can do them. */
const SIX_DAY_TASKS = rowsById<keyof typeof enums.sixDayTaskType, [text: (n: number) => string, link?: LinkTarget]>(
  enums.sixDayTaskType,
  {
    signIn: [(n) => `登录${n}天`],
    pass: [(n) => `通过主线${n}关`, 'streets'],
    kill: [(n) => `累积击杀${n}个敌人`, 'streets'],
    buyShop: [(n) => `商城购买物品${n}次`, 'shop'],
    openBox: [(n) => `累积装备工坊抽奖${n}次`, 'crates'],
    costGold: [(n) => `累积消耗${n}金币`, 'heroes'],
    costD: [(n) => `累积消耗${n}钻石`, 'crates'],
    gachaRole: [(n) => `累积抽取人物${n}次`, 'recruits'],
    costOil: [(n) => `累积消耗体力${n}点`, 'streets'],
    upWeapon: [(n) => `累积升级${n}次武器`, 'gear'],
    upRole: [(n) => `累积升级${n}次人物`, 'heroes'],
  },
);
const SIX_DAY_GEMS = 10;

/** Creates the list of daily tasks (`kind` 0) or weekly tasks (`kind` 1). */
const recurringTasks = (
  kind: 0 | 1,
  rows: (gd: GD) => Readonly<Record<string, RecurringTaskRow>>,
  records: (gd: GD) => Dict<TaskLoadEntry>,
): TaskSource => ({
  isSorted: true,
  tasks: (gd) =>
    Object.values(rows(gd)).map(({ id, info, targetNum, reward, place }) => {
      const { targetNum: progress = 0, getState = 0 } = records(gd)[id] ?? {};
      const state = getState;
      return { id, text: info, progress, goal: targetNum, state, points: reward, rewards: [], link: place };
    }),
  markClaimed(gd, { id, points }) {
    gd.addLiveness(points, kind);
    gd.upGetTask(kind, id, taskState.claimed);
  },
});

/** Number of the current newcomer day. It continues to rise after the sixth day, and is 0 before the first one. */
export const newcomerDay = ({ mgr_tool, netData, serverTime }: GD): number =>
  netData.sixDayStartTime ? Math.max(1, mgr_tool.sixDayStartNum(netData.sixDayStartTime, serverTime)) : 0;

/** Tasks of one newcomer day. All days use the same counters, but the goals rise from day to day. */
const newcomerTasks = (day: SixDay): TaskSource => ({
  isSorted: true,
  tasks(gd) {
    const { target, reward } = gd.mgr_table.getT_sixDayActivityConfig()[day];
    const { sixDayActivityDt, sixDayTaskLoad } = gd.netData;
    return target.map((goal, id) => {
      const progress = Math.min(sixDayActivityDt[id] ?? 0, goal);
      const isClaimed = sixDayTaskLoad[day]?.[id]?.getState === taskState.claimed;
      const isDone = progress >= goal && day <= newcomerDay(gd);
      const state = isClaimed ? taskState.claimed : isDone ? taskState.done : taskState.running;
      const [text, link] = SIX_DAY_TASKS[id];
      return {
        id,
        text: text(goal),
        progress,
        goal,
        state,
        points: reward[id],
        rewards: [item(gem, SIX_DAY_GEMS)],
        link,
      };
    });
  },
  markClaimed(gd, { id, points }) {
    gd.addLiveness(points, 2);
    gd.upGetTask(2, id, taskState.claimed, day);
  },
});

const eventTasks = (id: TaskEventId): TaskSource => ({
  isSorted: false,
  tasks: (gd) =>
    Object.entries(gd.mgr_table.getT_blindBoxTaskConfig()).map(([row, { info, targetNum, reward, place }]) => {
      const slot = Number(row) - 1;
      const { num = 0, state = 0 } = gd.netData[EVENTS[id].tasks.listField][slot] ?? {};
      const [gems, points] = reward;
      return {
        id: slot,
        text: info,
        progress: num,
        goal: targetNum,
        state,
        points: 0,
        rewards: [item(EVENTS[id].tasks.pointItem, points), item(gem, gems)],
        link: place,
      };
    }),
  markClaimed(gd, task) {
    gd.markEventTask(id, task.id);
  },
});

export const TASK_LISTS: Readonly<Record<TaskListId, TaskSource>> = {
  daily: recurringTasks(
    0,
    (gd) => gd.mgr_table.getT_dayTaskConfig(),
    (gd) => gd.netData.dayTaskLoad,
  ),
  weekly: recurringTasks(
    1,
    (gd) => gd.mgr_table.getT_weekTaskConfig(),
    (gd) => gd.netData.weekTaskLoad,
  ),
  newcomerDay1: newcomerTasks(1),
  newcomerDay2: newcomerTasks(2),
  newcomerDay3: newcomerTasks(3),
  newcomerDay4: newcomerTasks(4),
  newcomerDay5: newcomerTasks(5),
  newcomerDay6: newcomerTasks(6),
  ...toRecord(TASK_EVENTS, eventTasks),
  carnival: {
    isSorted: true,
    tasks: (gd) =>
      Object.values(gd.mgr_table.getT_carnivalTaskConfig()).map(({ id, info, targetNum, reward, place }) => {
        const { curTargetNum = 0, isGet = false } = gd.netData.carnivalInfo.task[id] ?? {};
        const open = gd.isEventOn('carnival') ? taskState.running : taskState.over;
        return {
          id,
          text: info,
          progress: Math.min(curTargetNum, targetNum),
          goal: targetNum,
          // Completed tasks can still be claimed after a round of the carnival has ended, until the next one begins.
          state: isGet ? taskState.claimed : curTargetNum >= targetNum ? taskState.done : open,
          points: 0,
          // Trophies, the currency of the carnival's shop.
          rewards: [item(gift, reward)],
          link: place,
        };
      }),
    markClaimed(gd, { id }) {
      gd.completeTask(id);
      gd.gameTool.upDateCarnivalRedPoint();
    },
  },
};

export const CHESTS: Readonly<Record<ChestsId, Chests>> = {
  daily: {
    goals: [20, 40, 60, 80, 100],
    points: (gd) => gd.netData.liveness.dailyL,
    opened: (gd) => gd.netData.dayilyGetRecord,
    contents: (gd, chest) => gd.mgr_table.getT_otherConfig()[otherRow.dailyTaskChests].data[chest].map(parseItem),
    markOpened: (gd, chest) => gd.updayilyGetRecord(chest),
  },
  weekly: {
    goals: [20, 40, 60, 80, 100],
    points: (gd) => gd.netData.liveness.weekL,
    opened: (gd) => gd.netData.weekGetRecord,
    contents: (gd, chest) => gd.mgr_table.getT_otherConfig()[otherRow.weeklyTaskChests].data[chest].map(parseItem),
    markOpened: (gd, chest) => gd.upweekGetRecord(chest),
  },
  sixDays: {
    goals: [100, 200, 350, 500, 650, 800],
    points: (gd) => gd.netData.sixDayLiveness,
    opened: (gd) => gd.netData.sixDayGetRecord,
    contents(gd, chest) {
      const [cType, cId, cNum] = gd.mgr_table.getT_sixDayActivityConfig()[chest + 1].boxReward;
      return [{ cType, cId, cNum }];
    },
    markOpened: (gd, chest) => gd.upSixDayGet(chest),
  },
};

/** The tasks of a list with their progress, in display order. */
export function tasksOf(gd: GD, id: TaskListId): Task[] {
  const { tasks, isSorted } = TASK_LISTS[id];
  const order = [taskState.done, taskState.running, taskState.claimed, taskState.over];
  const rank = ({ state }: Task): number => order.indexOf(state as (typeof order)[number]);
  const all = tasks(gd);
  return isSorted ? all.sort((a, b) => rank(a) - rank(b)) : all;
}

export function isChestWaiting(gd: GD, id: ChestsId): boolean {
  const { goals, points, opened } = CHESTS[id];
  return goals.some((goal, chest) => points(gd) >= goal && !opened(gd).includes(chest));
}

export function chestsOf(gd: GD, id: ChestsId): TaskChest[] {
  const { goals, points, opened, contents } = CHESTS[id];
  return goals.map((goal, chest) => {
    const reached = points(gd) >= goal ? rewardState.claimable : rewardState.locked;
    return { goal, state: opened(gd).includes(chest) ? rewardState.claimed : reached, contents: contents(gd, chest) };
  });
}
