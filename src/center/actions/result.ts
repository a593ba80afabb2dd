import { enums, type TopValueType } from '../../configs';
import { input } from '../../engine';
import type { GD } from '../GD';
import type { Price } from '../gameTool/heroGrowth';
import { resourceOf } from '../hub/resources';

const { tipStr } = enums;

/** The result of a refused action. `why` is shown to the player as a toast, unless it is empty. */
export interface ActionFailure {
  ok: false;
  why: string;
  /** Set if the player has too few gems, so that the screen can offer some for sale. */
  needsGems?: boolean;
}

/** Result of a player's action. Contains data for the screen on success, or the reason for a failure. */
export type ActionResult<Result = unknown> = ({ ok: true } & Result) | ActionFailure;

export const failure = (why = ''): ActionFailure => ({ ok: false, why });
export const gemsMissing: ActionFailure = { ok: false, why: tipStr.gemNotEnough, needsGems: true };

/** The player's actual balance. `getTopValueNumByType` returns 0 for some resources. */
export function balanceOf(gd: GD, type: TopValueType): number {
  const resource = resourceOf(type);
  if (!resource) return gd.getTopValueNumByType(type);
  return (resource.holder(gd.netData) as Record<string, number>)[resource.field];
}

/** Deducts a price without checking the balance. Plays a sound, except during a fight. */
export function deduct(gd: GD, price: Price): void {
  if (price.some(([, amount]) => amount) && !gd.mgr_game.isInBattle()) gd.mgr_game.playAudio(enums.audioType.coin);
  for (const [type, amount] of price) gd.costTopValue(amount, type);
}

/**
 * Whether the player can pay. Also false if the screen has just changed, because the tap may have been meant for the
 * previous one.
 */
export const canSpend = (gd: GD, price: Price): boolean =>
  !input.hasScreenJustChanged && price.every(([type, amount]) => balanceOf(gd, type) >= amount);

/** Deducts the whole price or nothing. Returns whether the price was paid. */
export function spend(gd: GD, price: Price): boolean {
  const isPaid = canSpend(gd, price);
  if (isPaid) deduct(gd, price);
  return isPaid;
}

/** How each list of tasks counts a player's action. */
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

/** Adds `times` to the progress of the given tasks. `tasks` contains the types of the tasks for each list. */
export function countForTasks(
  gd: GD,
  tasks: Partial<Record<TaskCounter, number | readonly number[]>>,
  times = 1,
): void {
  for (const list of Object.keys(tasks) as TaskCounter[])
    for (const task of [tasks[list]!].flat()) TASK_COUNTERS[list](gd, task, times);
}
