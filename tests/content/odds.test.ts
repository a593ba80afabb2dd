/*
 * Checks the long-run odds, in percent, of weighted draws with guarantees.
 */
import { expect, test } from 'vitest';
import { oddsWithGuarantees } from '../../content/economy/odds';

/**
 * By default, only the guaranteed tier itself resets the counter. `guarantee(4, 1)` with weights 1
 * and 0 makes every fourth draw rare, hence 25 percent.
 */
const guarantee = (every: number, tier: number, resetBy = [tier]) => ({ every, tier, resetBy });

test.each([
  ['nothing is guaranteed', [75, 25], [], [75, 25]],
  ['only the guarantee gives the rare reward', [1, 0], [guarantee(4, 1)], [75, 25]],
  ['a lucky draw resets the counter', [1, 1], [guarantee(2, 1)], [33.3, 66.7]],
  ['the rarer guarantee has priority', [1, 0, 0], [guarantee(10, 2), guarantee(5, 1, [1, 2])], [80, 10, 10]],
])('the odds are correct if %s', (_, weights, guarantees, expected) => {
  expect(oddsWithGuarantees(weights, guarantees)).toEqual(expected);
});
