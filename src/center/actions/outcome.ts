import { enums, type TopValueType } from '../../configs';
import { input } from '../../engine';
import type { GD } from '../GD';
import type { Price } from '../gameTool/heroDots';
import { resourceOf } from '../hub/resources';

const { tipStr } = enums;

/** Why it can't be done, as the player reads it. Nothing is said to a second finger. */
export interface Refusal {
  ok: false;
  why: string;
  /** He can buy what is missing. */
  needsGems?: boolean;
}

/** What became of something that the player wanted: done, with what there is to celebrate, or why not. */
export type Outcome<Result = unknown> = ({ ok: true } & Result) | Refusal;

export const refuse = (why = ''): Refusal => ({ ok: false, why });
export const gemsMissing: Refusal = { ok: false, why: tipStr.gemNotEnough, needsGems: true };

/** What the player has of it, also where shops never ask. */
export function balanceOf(gd: GD, type: TopValueType): number {
  const resource = resourceOf(type);
  if (!resource) return gd.getTopValueNumByType(type);
  return (resource.holder(gd.netData) as Record<string, number>)[resource.field];
}

/** Takes a price that is known to be there. */
export function charge(gd: GD, price: Price): void {
  for (const [type, amount] of price) gd.costTopValue(amount, type);
}

/** He has it, and means to pay: whoever is still tapping his way out of what he was shown doesn't. */
export const canPay = (gd: GD, price: Price): boolean =>
  !input.isHasty && price.every(([type, amount]) => balanceOf(gd, type) >= amount);

/** Takes the price, all of it or nothing. Answers whether it did; what comes for it must hang on that. */
export function pay(gd: GD, price: Price): boolean {
  const can = canPay(gd, price);
  if (can) charge(gd, price);
  return can;
}

/** A deed by its numbers in the lists of tasks that count it. */
interface Deed {
  main?: number;
  day?: number;
  week?: number;
  sixDay?: number;
  carnival?: number;
  event?: number;
}

/** Tells every list of tasks that the player has done something, `times` times. */
export function count(gd: GD, { main, day, week, sixDay, carnival, event }: Deed, times = 1): void {
  if (main !== undefined && gd.netData.taskRecord.type === main) gd.addTaskRecordNum(times);
  if (day !== undefined) gd.addTask(0, day, times);
  if (week !== undefined) gd.addTask(1, week, times);
  if (sixDay !== undefined) gd.addSixDayTask(sixDay, times);
  if (carnival !== undefined) gd.addCarnivalTask(carnival, times);
  if (event !== undefined) gd.addAllEventTasks(event, times);
}
