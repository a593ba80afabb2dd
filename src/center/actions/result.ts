import { enums, type TopValueType } from '../../configs';
import { input } from '../../engine';
import type { GD } from '../GD';
import type { Price } from '../gameTool/heroGrowth';
import { resourceOf } from '../hub/resources';

const { tipStr } = enums;

/** Why an action was refused, as a toast for the player; empty when he needs no answer. */
export interface ActionFailure {
  ok: false;
  why: string;
  /** The screen may offer to buy gems. */
  needsGems?: boolean;
}

/** Result of a player's action: done, with what the screen shows of it, or why not. */
export type ActionResult<Result = unknown> = ({ ok: true } & Result) | ActionFailure;

export const failure = (why = ''): ActionFailure => ({ ok: false, why });
export const gemsMissing: ActionFailure = { ok: false, why: tipStr.gemNotEnough, needsGems: true };

/** The player's real balance. `getTopValueNumByType` reads 0 for some resources. */
export function balanceOf(gd: GD, type: TopValueType): number {
  const resource = resourceOf(type);
  if (!resource) return gd.getTopValueNumByType(type);
  return (resource.holder(gd.netData) as Record<string, number>)[resource.field];
}

/** Takes a price that the player is known to have. What he pays himself is heard, unless in a fight, which is loud enough. */
export function deduct(gd: GD, price: Price): void {
  if (price.some(([, amount]) => amount) && !gd.mgr_game.isInBattle()) gd.mgr_game.playAudio(enums.audioType.coin);
  for (const [type, amount] of price) gd.costTopValue(amount, type);
}

/** The player can pay, and his tap wasn't meant for what stood under the finger just before. */
export const canSpend = (gd: GD, price: Price): boolean =>
  !input.hasScreenJustChanged && price.every(([type, amount]) => balanceOf(gd, type) >= amount);

/** Takes the whole price or nothing. Returns whether it was paid. */
export function spend(gd: GD, price: Price): boolean {
  const isPaid = canSpend(gd, price);
  if (isPaid) deduct(gd, price);
  return isPaid;
}

/** How each list of tasks counts something that the player has done. */
const TASK_COUNTERS = {
  main(gd: GD, task: number, times: number): void {
    if (gd.netData.taskRecord.type === task) gd.addTaskRecordNum(times);
  },
  day: (gd: GD, task: number, times: number) => gd.addTask(0, task, times),
  week: (gd: GD, task: number, times: number) => gd.addTask(1, task, times),
  sixDay: (gd: GD, task: number, times: number) => gd.addSixDayTask(task, times),
  carnival: (gd: GD, task: number, times: number) => gd.addCarnivalTask(task, times),
  event: (gd: GD, task: number, times: number) => gd.countTaskInAllEvents(task, times),
};
type TaskCounter = keyof typeof TASK_COUNTERS;

/** Counts something that the player has done, `times` times. `tasks` has the number of the task in each list. */
export function countForTasks(
  gd: GD,
  tasks: Partial<Record<TaskCounter, number | readonly number[]>>,
  times = 1,
): void {
  for (const list of Object.keys(tasks) as TaskCounter[])
    for (const task of [tasks[list]!].flat()) TASK_COUNTERS[list](gd, task, times);
}
