import { enums, type TopValueType } from '../../configs';
import { input } from '../../engine';
import { failure, type ActionFailure } from '../actions/result';
import type { GD } from '../GD';

const { tipStr, topValueType } = enums;

/** What a run or a sweep takes. */
export interface Cost {
  oil: number;
  food?: number;
}

export interface Shortage extends ActionFailure {
  /** He can get more of it. */
  needsOil?: boolean;
}

/** What he has too little of. */
export const missingFor = ({ netData }: GD, { oil, food = 0 }: Cost): TopValueType[] => [
  ...(netData.food < food ? [topValueType.food] : []),
  ...(netData.oil < oil ? [topValueType.oil] : []),
];

export function shortage(gd: GD, cost: Cost): Shortage | undefined {
  if (input.isTapTooSoon) return failure();
  const [missing] = missingFor(gd, cost);
  if (missing === topValueType.food) return failure(tipStr.foodEnough);
  return missing ? { ...failure(tipStr.oilEnough), needsOil: true } : undefined;
}

export function spendCost(gd: GD, { oil, food }: Cost): void {
  if (food) gd.costTopValue(food, topValueType.food);
  gd.costPower(oil);
}
