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

/** Makes these all main tasks that the player still has before him, in this order. */
function queueTasks({ netData, mgr_table }: GD, tasks: readonly TaskAhead[]): void {
  const end = Object.keys(mgr_table.getT_taskConfig()).length;
  const reachesEnd = tasks.at(-1)?.id === end;
  // The chain goes on behind the last one that is queued: tasks up to its end needn't be.
  let last = tasks.length - 1;
  while (reachesEnd && last > 0 && tasks[last - 1].id === tasks[last].id - 1 && !tasks[last].num) last--;
  netData.tasksAhead = tasks.slice(0, last + 1);
  if (!reachesEnd) netData.tasksAhead.push({ id: end, state: CLAIMED, num: 0 });
  netData.taskRecord.state = CLAIMED;
}

/**
 * Moves a player from the first chain of main tasks to today's. `oldId` is a task's number in the old chain. He gets
 * every reward that he hasn't had, and none twice: first a finished task, then the rest in today's order.
 */
function rebuildTaskQueue(gd: GD): void {
  const { netData, mgr_table } = gd;
  const { id, state, type, num } = netData.taskRecord;
  if (!id) return;
  const rows = Object.values(mgr_table.getT_taskConfig());
  const index = state === CLAIMED ? Infinity : id;
  const left = rows.filter(({ oldId }) => !oldId || oldId >= index);
  // If the finished task no longer exists, the next one that isn't about days is paid instead.
  const current =
    left.find(({ oldId }) => oldId === index) ??
    (state === DONE ? left.find((row) => row.oldId && row.type !== task.stageClear) : undefined);
  const others = state === DONE ? left.filter((row) => row !== current) : left;
  const toTaskAhead = (row: (typeof rows)[number]): TaskAhead =>
    row === current ? { id: row.id, state, num: row.type === type ? num : 0 } : { id: row.id, state: 1, num: 0 };
  queueTasks(gd, [...(current && state === DONE ? [current] : []), ...others].map(toTaskAhead));
}

/** New numbers of the tasks from the sixteenth on, which were put into another order. */
const FIRST_MOVED = 16;
const NEW_TASK_IDS = [24, 16, 17, 30, 18, 28, 19, 20, 21, 22, 23, 25, 26, 27, 29];

/** Updates the player's queue after tasks have been reordered: he does each one once, finished ones first. */
function renumberMovedTasks(gd: GD, edition: number): void {
  const { taskRecord, tasksAhead } = gd.netData;
  // Saves without any migration were just moved to today's chain by `rebuildTaskQueue`.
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

/** What levels used to cost in gold, by quality (gold, red, cyan): `a * ((levels + c) ** p - c ** p)`. */
const OLD_LEVEL_COST: Readonly<Record<number, readonly [a: number, c: number, p: number]>> = {
  5: [1730, 1.9, 1.7],
  6: [2560, 2.8, 1.76],
  7: [3580, 3.2, 1.73],
};
const GOLD_PER_MATERIAL = 78;

/**
 * Levels of high-quality gear have become cheaper, and a merge refunds today's price: the difference is refunded here.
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

/** By quality (gold, red, cyan): from this level on gear costs half the gold that it used to. */
const HALF_PRICE_FROM: Readonly<Record<number, number>> = { 5: 36, 6: 25, 7: 21 };

/** Pays back the gold that a merge no longer refunds. Older saves have had it from `refundLevels`. */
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

/** Raises refined values to the lowest that their rarity can have today. */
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

/** Unanswered reports used to be stored in the record of each ladder; now they are in `netData.sent`. */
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

/** Runs of the kill-drop event became a day longer where it is always on: the player's current run goes on. */
function keepKillDropRun(gd: GD): void {
  if (settings.events.includes('killDrop')) gd.netData.killRewardInfo.curVersion = gd.eventRun('killDrop').number;
}

/** Levels of the bridge that a usual player gains in a day. On its first days he wins a few more. */
const BRIDGE_LEVELS_PER_DAY = 0.45;

/** Levels of the bridge have become harder: players who stand higher than they could get today go on from where they are. */
function easeBridge({ netData }: GD): void {
  const { brokenBridge, surviveDay } = netData;
  const days = Math.max(surviveDay - defines.brokenBrigdemModeUnlockDay, 0);
  brokenBridge.levelsAhead = Math.max(brokenBridge.curBrokenBridgeId - Math.floor(1 + days * BRIDGE_LEVELS_PER_DAY), 0);
}

/**
 * Steps that bring old saves up to date, one list for each version. A save's `edition` counts the lists it has been
 * through.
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
  /** Runs the steps that this save hasn't been through. */
  migrateRecord(): void {
    const { netData } = this;
    const { edition } = netData;
    for (const steps of MIGRATIONS.slice(edition)) for (const step of steps) step(this, edition);
    netData.edition = Math.max(netData.edition, MIGRATIONS.length);
  },
});
