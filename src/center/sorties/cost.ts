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

/** Why a run or a sweep does not start. */
export interface RunRefusal extends ActionFailure {
  /** The screen may offer to buy oil. */
  needsOil?: boolean;
}

/** Resources of which the player has too little. */
export const missingFor = ({ netData }: GD, { oil, food = 0 }: Cost): TopValueType[] => [
  ...(netData.food < food ? [topValueType.food] : []),
  ...(netData.oil < oil ? [topValueType.oil] : []),
];

export function whyNotAffordable(gd: GD, cost: Cost): RunRefusal | undefined {
  // A tap that was meant for the screen before pays nothing.
  if (input.hasScreenJustChanged) return failure();
  const [missing] = missingFor(gd, cost);
  if (missing === topValueType.food) return failure(tipStr.foodEnough);
  return missing ? { ...failure(tipStr.oilEnough), needsOil: true } : undefined;
}

export function spendCost(gd: GD, { oil, food }: Cost): void {
  if (food) gd.costTopValue(food, topValueType.food);
  gd.costPower(oil);
}
