import { enums, type EnumValue } from '../../configs';
import { env } from '../../engine';
import type { Dict, TaskLoadEntry } from '../record';
import { FOOD_WORKSHOP } from './camp';
import { hubMixin } from './mixin';

/** 0: daily, 1: weekly, 2: the newcomers' six days. */
type TaskGroup = 0 | 1 | 2;
/** From this game day on, tasks to search containers are complete as soon as they start. */
const ALL_EXPLORED = 2000;
/** State of a main task whose reward has been claimed. */
const CLAIMED = 3;

const { task, taskTotal } = enums;

/** Counters for main tasks. They run from the first day, even before a task needs them. */
const COUNTERS = {
  [taskTotal.challenges]: 'dayC',
  [taskTotal.bossFights]: 'bossC',
  [taskTotal.guns]: 'weaponL',
  [taskTotal.cooks]: 'foodWork',
  [taskTotal.chips]: 'equipChip',
} as const;
const COUNTER_BY_TASK: Record<number, (typeof COUNTERS)[EnumValue<'taskTotal'>]> = {
  [task.clearChallenge]: 'dayC',
  [task.boos]: 'bossC',
  [task.equipLongWeapon]: 'weaponL',
  [task.upWorker]: 'foodWork',
  [task.equipChip]: 'equipChip',
};

const newTaskLoad = (rows: Readonly<Record<string, { id: number }>>): Dict<TaskLoadEntry> =>
  Object.fromEntries(Object.values(rows).map(({ id }) => [id, { targetNum: 0, getState: 0 }]));

/** Daily and weekly tasks, the newcomers' six days, and the main chain of tasks. */
export const tasks = hubMixin({
  initDayTask(): void {
    this.netData.dayTaskLoad = newTaskLoad(this.mgr_table.getT_dayTaskConfig());
  },
  initweekTask(): void {
    this.netData.weekTaskLoad = newTaskLoad(this.mgr_table.getT_weekTaskConfig());
  },

  /**
   * Adds progress to a daily or weekly task. Frequent callers pass false for `withRedDot`, to skip updating the badges.
   */
  addTask(kind: 0 | 1, id: number, amount: number, withRedDot = true): void {
    const { dayTaskLoad, weekTaskLoad } = this.netData;
    const rows = kind === 0 ? this.mgr_table.getT_dayTaskConfig() : this.mgr_table.getT_weekTaskConfig();
    const entry = (kind === 0 ? dayTaskLoad : weekTaskLoad)[id];
    if (!entry || !rows[id]) {
      env.error(kind === 0 ? '日常任务bug111' : '周常任务bug111', id);
      return;
    }
    const goal = rows[id].targetNum;
    entry.targetNum = Math.min(entry.targetNum + amount, goal);
    if (entry.targetNum === goal && entry.getState === 0) entry.getState = 1;
    if (withRedDot) this.gameTool.isHaveRed_task();
    this.sendNetData();
  },

  /** Adds points that unlock chests. Doesn't mark the save as changed, so call `upGetTask` afterwards. */
  addLiveness(points: number, kind: TaskGroup): void {
    const { netData } = this;
    if (kind === 0) netData.liveness.dailyL += points;
    else if (kind === 1) netData.liveness.weekL += points;
    else netData.sixDayLiveness += points;
    this.emit('onUpdateLiveness', kind);
  },

  /**
   * Sets a task's state: 1 for done, 2 for claimed. `day` is used only for the newcomers' tasks, whose ids start at 0.
   */
  upGetTask(kind: TaskGroup, id: number, state: number, day = 1): void {
    const { dayTaskLoad, weekTaskLoad, sixDayTaskLoad } = this.netData;
    const list: Record<number, TaskLoadEntry> | undefined = [dayTaskLoad, weekTaskLoad, sixDayTaskLoad[day]][kind];
    if (!list?.[id]) return;
    list[id].getState = state;
    this.gameTool.isHaveRed_task();
    this.emit('onUpdateAllDaliyRed');
    this.sendNetData();
  },

  // Claimed chests and sign-in gifts

  /** Marks a daily chest as claimed. `chest` is a zero-based index. */
  updayilyGetRecord(chest: number): void {
    this.netData.dayilyGetRecord.push(chest);
    this.sendNetData();
  },
  /** Marks a weekly chest as claimed. */
  upweekGetRecord(chest: number): void {
    this.netData.weekGetRecord.push(chest);
    this.sendNetData();
  },
  /** Marks the next sign-in gift as claimed. */
  setSignInRecord(): void {
    const { signInRecord } = this.netData;
    if (signInRecord.num < 0) return;
    signInRecord.num--;
    signInRecord.signInnum++;
    this.sendNetData();
  },

  // The newcomers' six days

  /** Starts the newcomers' six days, unless it is too early or they have already begun. */
  initSixDayTaskLoad(): void {
    const { netData } = this;
    const day = this.mgr_tool.sixDayStartNum(netData.firstSignInTime, this.serverTime);
    if (netData.sixDayStartTime || day < this.defines.qirishjian) return;
    for (const [number, { target }] of Object.entries(this.mgr_table.getT_sixDayActivityConfig())) {
      netData.sixDayTaskLoad[number] = target.map((goal) => ({ targetNum: goal, getState: 0 }));
    }
    netData.sixDayStartTime = this.serverTime;
  },
  /** Adds to a counter of the newcomers' tasks. Refunded amounts don't count again. */
  addSixDayTask(counter: number, amount: number): void {
    const { sixDayActivityDt } = this.netData;
    sixDayActivityDt[counter] = (sixDayActivityDt[counter] ?? 0) + this.deductRefunded(counter, amount);
    // Kills are too frequent to update the badge each time. It is updated when the player returns home.
    if (counter !== enums.sixDayTaskType.kill) this.gameTool.updateSixDayBadges();
    this.sendNetData();
  },
  /** Called for refunds, so that spending the refunded amount again doesn't count towards the tasks a second time. */
  dontCountAgain(counter: number, amount: number): void {
    const { sixDayAgain } = this.netData;
    sixDayAgain[counter] = (sixDayAgain[counter] ?? 0) + amount;
  },
  /**
   * Returns the part of `amount` that counts towards the tasks, which excludes refunded amounts (see `dontCountAgain`).
   */
  deductRefunded(counter: number, amount: number): number {
    const { sixDayAgain } = this.netData;
    const again = Math.min(sixDayAgain[counter] ?? 0, amount);
    if (again) sixDayAgain[counter] -= again;
    return amount - again;
  },
  /** Marks a chest of the newcomers' tasks as claimed. `chest` is a zero-based index. */
  upSixDayGet(chest: number): void {
    this.netData.sixDayGetRecord.push(chest);
    this.sendNetData();
    this.gameTool.isHaveRed_task();
  },

  // The main chain. Only one of its tasks is active at a time

  /** Starts the chain, or continues it if a newer version has added tasks since the player finished it. */
  initTaskL(): void {
    this.taskCompatible();
    const { id, state } = this.netData.taskRecord;
    if (!id || state === CLAIMED) this.startNextTask();
  },

  /** Progress of the current task. */
  getTaskNum(): number {
    const { taskRecord, specialTaskRecord } = this.netData;
    return specialTaskRecord[COUNTER_BY_TASK[taskRecord.type]] ?? taskRecord.num;
  },

  /**
   * Adapts the current task if a newer version has changed it. If that isn't possible, the task counts as done, so that
   * no player gets stuck.
   */
  taskCompatible(): void {
    const { taskRecord, surviveDay } = this.netData;
    const row = this.mgr_table.getT_taskConfig()[taskRecord.id];
    if (!row || taskRecord.state === CLAIMED) return;
    const { type, taskTarget, isLock } = row;
    // `isLock` is 1 for active tasks, despite its name.
    if (type === taskRecord.type && isLock === 1) {
      const isAllRaised = type === task.upEquip && this.gameTool.isWornGearMaxed();
      if (taskRecord.num >= taskTarget || isAllRaised) taskRecord.state = 2;
    } else if (type === task.stageClear) {
      const daysWon = Math.floor(surviveDay) - 1;
      Object.assign(taskRecord, { type, num: Math.min(daysWon, taskTarget), state: daysWon < taskTarget ? 1 : 2 });
    } else taskRecord.state = 2;
  },

  /**
   * Adds progress to the current main task. For tasks that count the days won, `amount` is the new total. The caller
   * must check the task's type.
   */
  addTaskRecordNum(amount: number): void {
    const { taskRecord } = this.netData;
    // Only the last task of the chain remains in this state.
    if (taskRecord.state === CLAIMED) return;
    taskRecord.num = taskRecord.type === task.stageClear ? amount : taskRecord.num + amount;
    if (taskRecord.num >= this.mgr_table.getT_taskConfig()[taskRecord.id]?.taskTarget) taskRecord.state = 2;
    this.emit('onTaskChange');
    this.sendNetData();
  },

  /** Adds to one of the `COUNTERS`. Completes the current task if the counter has reached the task's goal. */
  addSpecialTaskRecordNum(amount: number, total: EnumValue<'taskTotal'>): void {
    const { specialTaskRecord, taskRecord } = this.netData;
    const name = COUNTERS[total];
    specialTaskRecord[name] += amount;
    const goal = this.mgr_table.getT_taskConfig()[taskRecord.id]?.taskTarget;
    if (COUNTER_BY_TASK[taskRecord.type] === name && taskRecord.state === 1 && specialTaskRecord[name] >= goal) {
      taskRecord.state = 2;
    }
    this.emit('onTaskChange');
    this.sendNetData();
  },

  /**
   * Counts a merge. Merging everything at once counts as one. A merge that the current task doesn't need counts towards
   * the next task that does.
   */
  countMerge(): void {
    const { taskRecord, specialTaskRecord } = this.netData;
    if (taskRecord.type === task.compose && taskRecord.state === 1) this.addTaskRecordNum(1);
    else specialTaskRecord.merges++;
  },

  /** Called when the player has claimed the reward of the main task. Starts the next task. */
  getTaskRecord(): void {
    this.netData.taskRecord.state = CLAIMED;
    this.startNextTask();
    this.emit('onTaskChange');
    this.sendNetData();
  },

  /**
   * Starts the next queued task or, if the queue is empty, the next active task of the chain. The new task may already
   * be done.
   */
  startNextTask(): void {
    const { netData } = this;
    const rows = this.mgr_table.getT_taskConfig();
    const ahead = netData.tasksAhead.shift() ?? { id: netData.taskRecord.id + 1, state: 1, num: 0 };
    let { id } = ahead;
    while (rows[id] && rows[id].isLock !== 1) id++;
    if (!rows[id]) return;
    const { type, taskTarget } = rows[id];
    if (type === task.compose) {
      ahead.num += netData.specialTaskRecord.merges;
      netData.specialTaskRecord.merges = 0;
    }
    const today = Math.floor(netData.surviveDay);
    const daysWon = today - 1;
    const measured = netData.specialTaskRecord[COUNTER_BY_TASK[type]] ?? 0;
    const isDone =
      ahead.num >= taskTarget ||
      (type === task.explore && today >= ALL_EXPLORED) ||
      (type === task.upEquip && this.gameTool.isWornGearMaxed()) ||
      (type === task.stageClear && daysWon >= taskTarget) ||
      (type === task.cataclysm && netData.gameModeCataclysmDt.curLevelId >= taskTarget) ||
      (type in COUNTER_BY_TASK && measured >= taskTarget) ||
      (type === task.upWorker && Object.values(netData.friendInfo).some((hero) => hero.workBuildId === FOOD_WORKSHOP));
    const state = Math.max(ahead.state, isDone ? 2 : 1);
    netData.taskRecord = { id, state, type, num: type === task.stageClear ? daysWon : ahead.num };
    this.sendNetData();
  },
});
