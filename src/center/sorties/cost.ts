import { enums, type TopValueType } from '../../configs';
import { input } from '../../engine';
import { failure, type ActionFailure } from '../actions/result';
import type { GD } from '../GD';

const { tipStr, topValueType } = enums;

/** Price of a run or a sweep. */
export interface Cost {
  oil: number;
  food?: number;
}

/** Why a run or a sweep doesn't start. */
export interface RunRefusal extends ActionFailure {
  /** Whether the screen can offer oil for sale. */
  needsOil?: boolean;
}

/** Resources that the player is short of. */
export const missingFor = ({ netData }: GD, { oil, food = 0 }: Cost): TopValueType[] => [
  ...(netData.food < food ? [topValueType.food] : []),
  ...(netData.oil < oil ? [topValueType.oil] : []),
];

export function whyNotAffordable(gd: GD, cost: Cost): RunRefusal | undefined {
  // The tap was meant for the previous screen, so the player pays nothing.
  if (input.hasScreenJustChanged) return failure();
  const [missing] = missingFor(gd, cost);
  if (missing === topValueType.food) return failure(tipStr.foodEnough);
  return missing ? { ...failure(tipStr.oilEnough), needsOil: true } : undefined;
}

export function spendCost(gd: GD, { oil, food }: Cost): void {
  if (food) gd.costTopValue(food, topValueType.food);
  gd.costPower(oil);
}
