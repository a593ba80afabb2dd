import { defines, enums, settings } from '../../configs';
import type { GD } from '../GD';
import type { DuelDetails, ReportDetails, RunResult, ScoreDetails } from '../record';
import { SIDE_MODES } from '../sorties/sideModes';
import { GEAR_BAG_BY_KIND, ONE_KIND_PER_GEAR_BAG } from './gear';
import { hubMixin } from './mixin';

const { gameMode, task, topValueType: item } = enums;
const DONE = 2;
const CLAIMED = 3;

type TaskAhead = GD['netData']['tasksAhead'][number];

/** Replaces the player's remaining main tasks with the given ones, in this order. */
function queueTasks({ netData, mgr_table }: GD, tasks: readonly TaskAhead[]): void {
  const end = Object.keys(mgr_table.getT_taskConfig()).length;
  const reachesEnd = tasks.at(-1)?.id === end;
  // After the last queued task, the chain continues by itself. If the list ends with consecutive tasks, only the first
  // of them needs to be queued.
  let last = tasks.length - 1;
  while (reachesEnd && last > 0 && tasks[last - 1].id === tasks[last].id - 1 && !tasks[last].num) last--;
  netData.tasksAhead = tasks.slice(0, last + 1);
  if (!reachesEnd) netData.tasksAhead.push({ id: end, state: CLAIMED, num: 0 });
  netData.taskRecord.state = CLAIMED;
}

/**
 * Moves a player from the first chain of main tasks to the current one. `oldId` is the number of a task in the old
 * chain. Every unclaimed reward can still be claimed, and none can be claimed twice. If the player's current task is
 * finished, it remains the first one.
 */
function rebuildTaskQueue(gd: GD): void {
  const { netData, mgr_table } = gd;
  const { id, state, type, num } = netData.taskRecord;
  if (!id) return;
  const rows = Object.values(mgr_table.getT_taskConfig());
  const index = state === CLAIMED ? Infinity : id;
  const left = rows.filter(({ oldId }) => !oldId || oldId >= index);
  // If the finished task no longer exists, the next task that doesn't count days is treated as finished instead.
  const current =
    left.find(({ oldId }) => oldId === index) ??
    (state === DONE ? left.find((row) => row.oldId && row.type !== task.stageClear) : undefined);
  const others = state === DONE ? left.filter((row) => row !== current) : left;
  const toTaskAhead = (row: (typeof rows)[number]): TaskAhead =>
    row === current ? { id: row.id, state, num: row.type === type ? num : 0 } : { id: row.id, state: 1, num: 0 };
  queueTasks(gd, [...(current && state === DONE ? [current] : []), ...others].map(toTaskAhead));
}

/** New numbers of the reordered tasks, from number 16 on. */
const FIRST_MOVED = 16;
const NEW_TASK_IDS = [24, 16, 17, 30, 18, 28, 19, 20, 21, 22, 23, 25, 26, 27, 29];

/**
 * Updates the player's queue after a change in the order of tasks. No task is repeated, and finished tasks are first in
 * the queue.
 */
function renumberMovedTasks(gd: GD, edition: number): void {
  const { taskRecord, tasksAhead } = gd.netData;
  // If the save hasn't been migrated before, `rebuildTaskQueue` has just created the queue in the current order.
  if (!edition || !taskRecord.id) return;
  const remaining = [...(taskRecord.state === CLAIMED ? [] : [taskRecord]), ...tasksAhead];
  const { id: last } = remaining.at(-1) ?? taskRecord;
  const later = Object.keys(gd.mgr_table.getT_taskConfig()).slice(last);
  const all = [...remaining, ...later.map((id): TaskAhead => ({ id: Number(id), state: 1, num: 0 }))];
  const left = all.filter(({ state }) => state !== CLAIMED);
  if (left.every(({ id }) => !NEW_TASK_IDS[id - FIRST_MOVED])) return;
  const moved = left.map(({ id, state, num }) => ({ id: NEW_TASK_IDS[id - FIRST_MOVED] ?? id, state, num }));
  queueTasks(
    gd,
    moved.sort((a, b) => b.state - a.state || a.id - b.id),
  );
}

/**
 * Former price of upgrades in gold: `a * ((levels + c) ** p - c ** p)`. The key is the gear's quality: 5 (gold), 6
 * (red) or 7 (cyan).
 */
const OLD_LEVEL_COST: Readonly<Record<number, readonly [a: number, c: number, p: number]>> = {
  5: [1730, 1.9, 1.7],
  6: [2560, 2.8, 1.76],
  7: [3580, 3.2, 1.73],
};
const GOLD_PER_MATERIAL = 78;

/**
 * Levels of high-quality gear have become cheaper, and merging gear refunds only the current price. This step refunds
 * the difference.
 */
function refundLevels(gd: GD): void {
  const { gameTool, netData } = gd;
  for (const kind of ONE_KIND_PER_GEAR_BAG) {
    for (const key of Object.keys(netData[GEAR_BAG_BY_KIND[kind]!])) {
      const { quality, level } = gameTool.levelInfoOf(kind, Number(key)) ?? { quality: 0, level: 1 };
      const cost = OLD_LEVEL_COST[quality];
      if (!cost || level < 2) continue;
      const [a, c, p] = cost;
      const gold = a * ((level - 1 + c) ** p - c ** p);
      const now = gameTool.getComposeRes([level], quality, {});
      const shortfall = (paid: number, type: number): number => Math.max(0, Math.ceil(paid - (now[type] ?? 0)));
      gd.addTopValue(shortfall(gold, item.gold), item.gold);
      gd.addTopValue(shortfall(gold / GOLD_PER_MATERIAL, item.material), item.material);
    }
  }
}

/**
 * From this level on, upgrades now cost half as much gold. The key is the gear's quality: 5 (gold), 6 (red) or 7
 * (cyan).
 */
const HALF_PRICE_FROM: Readonly<Record<number, number>> = { 5: 36, 6: 25, 7: 21 };

/**
 * Levels of gear have become cheaper again. Refunds the gold that merging gear no longer refunds. If the save hasn't
 * been migrated before, `refundLevels` has already done this.
 */
function refundHalvedLevels(gd: GD, edition: number): void {
  const { gameTool, netData } = gd;
  if (!edition) return;
  for (const kind of ONE_KIND_PER_GEAR_BAG) {
    for (const key of Object.keys(netData[GEAR_BAG_BY_KIND[kind]!])) {
      const { quality, level } = gameTool.levelInfoOf(kind, Number(key)) ?? { quality: 0, level: 1 };
      for (let paid = HALF_PRICE_FROM[quality]; paid < level; paid++)
        gd.addTopValue(gameTool.getEquipUpLevelCost(paid, quality)[0], item.gold);
    }
  }
}

/** Raises refined values to the current minimum of their rarity. */
function raiseRefinedSlots({ netData, mgr_table }: GD): void {
  const skills = mgr_table.getT_refineSkillConfig();
  for (const { slotInfo } of Object.values(netData.refineInfo)) {
    for (const slot of Object.values(slotInfo)) {
      const rate = skills[slot.skillId]?.qualityRate[slot.raity - 1];
      if (rate) slot.skillNum = Math.max(slot.skillNum, Number.parseFloat(rate));
    }
  }
}

const LADDERS_WITH_REPORT = [
  [gameMode.pvp, 'pvpModeDt'],
  [gameMode.newPlayerPvp, 'newPvpModeDt'],
  [gameMode.rank, 'rankModeDt'],
] as const;

/** Moves unanswered reports to `netData.sent`. They used to be stored in the record of each ladder. */
function moveOpenReports(gd: GD): void {
  for (const [mode, name] of LADDERS_WITH_REPORT) {
    const record = gd.netData[name] as { sent?: Partial<RunResult & DuelDetails & ScoreDetails> | null };
    const { isWon = true, score = 0, ...facts } = record.sent ?? {};
    const run = { mode, isWon, level: 0, score };
    if (record.sent) {
      gd.netData.sent.push({
        run,
        facts: facts as ReportDetails,
        pays: SIDE_MODES[mode]!.rewards(gd, run),
        at: gd.serverTime,
      });
    }
    delete record.sent;
  }
}

/**
 * If the kill-drop event is always on, its runs now last a day longer. This step keeps the player's progress in the
 * current run.
 */
function keepKillDropRun(gd: GD): void {
  if (settings.events.includes('killDrop')) gd.netData.killRewardInfo.curVersion = gd.eventRun('killDrop').number;
}

/** Number of bridge levels that a typical player wins per day. Players win a few more on the first days. */
const BRIDGE_LEVELS_PER_DAY = 0.45;

/**
 * The levels of the bridge have become harder. Players who are further ahead than a typical player keep their level,
 * but get the fights of earlier levels.
 */
function easeBridge({ netData }: GD): void {
  const { brokenBridge, surviveDay } = netData;
  const days = Math.max(surviveDay - defines.brokenBrigdemModeUnlockDay, 0);
  brokenBridge.levelsAhead = Math.max(brokenBridge.curBrokenBridgeId - Math.floor(1 + days * BRIDGE_LEVELS_PER_DAY), 0);
}

/**
 * Steps that update old saves. Each version has a list of steps. A save's `edition` is the number of lists that have
 * been applied to it.
 */
const MIGRATIONS: readonly (readonly ((gd: GD, from: number) => void)[])[] = [
  [rebuildTaskQueue, refundLevels, raiseRefinedSlots],
  [raiseRefinedSlots],
  [renumberMovedTasks],
  [moveOpenReports, keepKillDropRun],
  [easeBridge],
  [refundHalvedLevels],
];

export const migrations = hubMixin({
  /** Runs all steps that haven't been applied to this save yet. */
  migrateRecord(): void {
    const { netData } = this;
    const { edition } = netData;
    for (const steps of MIGRATIONS.slice(edition)) for (const step of steps) step(this, edition);
    netData.edition = Math.max(netData.edition, MIGRATIONS.length);
  },
});
