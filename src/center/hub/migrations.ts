import { enums, settings } from '../../configs';
import type { GD } from '../GD';
import type { DuelContext, RunContext, RunResult, ScoreContext } from '../record';
import { SIDE_MODES } from '../sorties/sideModes';
import { LEVELLED_BAGS, KIND_OF_EACH_BAG } from './gear';
import { hubMixin } from './mixin';

const { gameMode, task, topValueType: item } = enums;
const DONE = 2;
const CLAIMED = 3;

type TaskAhead = GD['netData']['tasksAhead'][number];

/** These come next, and then the chain behind the last of them. */
function queueTasks({ netData, mgr_table }: GD, tasks: readonly TaskAhead[]): void {
  const end = Object.keys(mgr_table.getT_taskConfig()).length;
  // From here on nothing is left out.
  let last = tasks.length - 1;
  while (last > 0 && tasks[last - 1].id === tasks[last].id - 1 && !tasks[last].num) last--;
  netData.tasksAhead = tasks.slice(0, last + 1);
  if (tasks.at(-1)?.id !== end) netData.tasksAhead.push({ id: end, state: CLAIMED, num: 0 });
  netData.taskRecord.state = CLAIMED;
}

/**
 * The chain of main tasks has become another. Whoever was in the middle of the first one gets each prize that he hasn't had,
 * and none again: what he has earned first, then what was passed by, then the chain from where he stands.
 */
function rebuildTaskQueue(gd: GD): void {
  const { netData, mgr_table } = gd;
  const { id, state, type, num } = netData.taskRecord;
  if (!id) return;
  const rows = Object.values(mgr_table.getT_taskConfig());
  const index = state === CLAIMED ? Infinity : id;
  const left = rows.filter(({ was }) => !was || was >= index);
  // Where a task is gone that was done, the next errand is paid in its place.
  const current =
    left.find(({ was }) => was === index) ??
    (state === DONE ? left.find((row) => row.was && row.type !== task.stageClear) : undefined);
  const others = state === DONE ? left.filter((row) => row !== current) : left;
  const toTaskAhead = (row: (typeof rows)[number]): TaskAhead =>
    row === current ? { id: row.id, state, num: row.type === type ? num : 0 } : { id: row.id, state: 1, num: 0 };
  queueTasks(gd, [...(current && state === DONE ? [current] : []), ...others].map(toTaskAhead));
}

/** Where the tasks from the sixteenth on have gone: merging and chips are asked for when there is something for them. */
const FIRST_MOVED = 16;
const NEW_TASK_IDS = [24, 16, 17, 30, 18, 28, 19, 20, 21, 22, 23, 25, 26, 27, 29];

/** Whoever stands among tasks that have changed places does each of them once, what he has done first. */
function renumberMovedTasks(gd: GD, edition: number): void {
  const { taskRecord, tasksAhead } = gd.netData;
  // The first edition's players have just found theirs.
  if (!edition || !taskRecord.id) return;
  const known = [...(taskRecord.state === CLAIMED ? [] : [taskRecord]), ...tasksAhead];
  const { id: last } = known.at(-1) ?? taskRecord;
  const later = Object.keys(gd.mgr_table.getT_taskConfig()).slice(last);
  const all = [...known, ...later.map((id): TaskAhead => ({ id: Number(id), state: 1, num: 0 }))];
  const left = all.filter(({ state }) => state !== CLAIMED);
  if (left.every(({ id }) => !NEW_TASK_IDS[id - FIRST_MOVED])) return;
  const moved = left.map(({ id, state, num }) => ({ id: NEW_TASK_IDS[id - FIRST_MOVED] ?? id, state, num }));
  queueTasks(
    gd,
    moved.sort((a, b) => b.state - a.state || a.id - b.id),
  );
}

/** Gold that levels of a golden, red and cyan piece had cost: `a * ((levels + c) ** p - c ** p)`. */
const OLD_LEVEL_COST: Readonly<Record<number, readonly [a: number, c: number, p: number]>> = {
  5: [1730, 1.9, 1.7],
  6: [2560, 2.8, 1.76],
  7: [3580, 3.2, 1.73],
};
const GOLD_PER_MATERIAL = 78;

/** Fine gear has become cheaper to raise, and a merge pays back today's price: the rest comes now. */
function refundLevels(gd: GD): void {
  const { gameTool, netData } = gd;
  for (const kind of KIND_OF_EACH_BAG) {
    for (const key of Object.keys(netData[LEVELLED_BAGS[kind]!])) {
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

/** A refined slot is worth at least what the poorest draw of its rarity brings today. */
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

/** Each ladder remembered by itself what it hadn't answered. */
function moveOpenReports(gd: GD): void {
  for (const [mode, name] of LADDERS_WITH_REPORT) {
    const record = gd.netData[name] as { sent?: Partial<RunResult & DuelContext & ScoreContext> | null };
    const { isWon = true, score = 0, ...facts } = record.sent ?? {};
    const run = { mode, isWon, level: 0, score };
    if (record.sent) {
      gd.netData.sent.push({
        run,
        facts: facts as RunContext,
        pays: SIDE_MODES[mode]!.rewards(gd, run),
        at: gd.serverTime,
      });
    }
    delete record.sent;
  }
}

/** Where their event is always on, its runs are a day longer now: whoever is in the middle of one goes on with it. */
function keepPaperCuts(gd: GD): void {
  if (settings.events.includes('killDrop')) gd.netData.killRewardInfo.curVersion = gd.eventRun('killDrop').number;
}

/** What a save needs that was played by older tables, a list for each time that they changed under it. */
const MIGRATIONS: readonly (readonly ((gd: GD, from: number) => void)[])[] = [
  [rebuildTaskQueue, refundLevels, raiseRefinedSlots],
  [raiseRefinedSlots],
  [renumberMovedTasks],
  [moveOpenReports, keepPaperCuts],
];

export const migrations = hubMixin({
  /** Nothing that was earned or paid in an older game is lost in this one. */
  migrateRecord(): void {
    const { netData } = this;
    const { edition } = netData;
    for (const steps of MIGRATIONS.slice(edition)) for (const step of steps) step(this, edition);
    netData.edition = Math.max(netData.edition, MIGRATIONS.length);
  },
});
