import { enums } from '../../configs';
import { input } from '../../engine';
import { refuse, type Refusal } from '../actions/outcome';
import type { GD } from '../GD';

const { tipStr, topValueType } = enums;

/** What a run or a sweep takes. */
export interface Cost {
  oil: number;
  food?: number;
}

export interface Shortage extends Refusal {
  /** He can get more of it. */
  needsOil?: boolean;
}

export function shortage({ netData }: GD, { oil, food = 0 }: Cost): Shortage | undefined {
  if (input.isHasty) return refuse();
  if (netData.food < food) return refuse(tipStr.foodEnough);
  return netData.oil < oil ? { ...refuse(tipStr.oilEnough), needsOil: true } : undefined;
}

export function charge(gd: GD, { oil, food }: Cost): void {
  if (food) gd.costTopValue(food, topValueType.food);
  gd.costPower(oil);
}
