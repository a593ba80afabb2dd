import { enums, type TopValueType } from '../../configs';
import { input } from '../../engine';
import type { GD } from '../GD';
import type { Price } from '../gameTool/heroGrowth';
import { resourceOf } from '../hub/resources';

const { tipStr } = enums;

/** Why it can't be done, as the player reads it. Nothing is said to a second finger. */
export interface ActionFailure {
  ok: false;
  why: string;
  /** He can buy what is missing. */
  needsGems?: boolean;
}

/** What became of something that the player wanted: done, with what there is to celebrate, or why not. */
export type ActionResult<Result = unknown> = ({ ok: true } & Result) | ActionFailure;

export const failure = (why = ''): ActionFailure => ({ ok: false, why });
export const gemsMissing: ActionFailure = { ok: false, why: tipStr.gemNotEnough, needsGems: true };

/** What the player has of it, also where shops never ask. */
export function balanceOf(gd: GD, type: TopValueType): number {
  const resource = resourceOf(type);
  if (!resource) return gd.getTopValueNumByType(type);
  return (resource.holder(gd.netData) as Record<string, number>)[resource.field];
}

/** Takes a price that is known to be there. */
export function deduct(gd: GD, price: Price): void {
  for (const [type, amount] of price) gd.costTopValue(amount, type);
}

/** He has it, and means to pay: whoever is still tapping his way out of what he was shown doesn't. */
export const canSpend = (gd: GD, price: Price): boolean =>
  !input.isTapTooSoon && price.every(([type, amount]) => balanceOf(gd, type) >= amount);

/** Takes the price, all of it or nothing. Returns whether it did; what comes for it must hang on that. */
export function spend(gd: GD, price: Price): boolean {
  const can = canSpend(gd, price);
  if (can) deduct(gd, price);
  return can;
}

/** How each list of tasks counts a deed. */
const TASK_COUNTERS = {
  main(gd: GD, task: number, times: number): void {
    if (gd.netData.taskRecord.type === task) gd.addTaskRecordNum(times);
  },
  day: (gd: GD, task: number, times: number) => gd.addTask(0, task, times),
  week: (gd: GD, task: number, times: number) => gd.addTask(1, task, times),
  sixDay: (gd: GD, task: number, times: number) => gd.addSixDayTask(task, times),
  carnival: (gd: GD, task: number, times: number) => gd.addCarnivalTask(task, times),
  event: (gd: GD, task: number, times: number) => gd.addAllEventTasks(task, times),
};
type TaskCounter = keyof typeof TASK_COUNTERS;

/** Tells the lists of tasks that the player has done something, `times` times: by its number in each, or several. */
export function countForTasks(
  gd: GD,
  tasks: Partial<Record<TaskCounter, number | readonly number[]>>,
  times = 1,
): void {
  for (const list of Object.keys(tasks) as TaskCounter[])
    for (const task of [tasks[list]!].flat()) TASK_COUNTERS[list](gd, task, times);
}
