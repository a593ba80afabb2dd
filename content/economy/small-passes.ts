/** The four small passes. Each counts a different activity of the player. */
import type { Table } from '../table';
import { table } from '../table';
import type { Item } from './items';
import { rewardTexts } from './items';

export interface SmallPassRow {
  /** Points that each level requires. */
  point: number[];
  /** The free reward and the paid rewards of each level. */
  commonReward: string[];
  supperReward: string[][];
}

type ItemAmounts = Partial<Record<Item, number>>;

/** Creates a pass. Its levels pay the rewards in `steps` in rotation, and the last level pays `end`. */
function pass(
  points: number[],
  steps: [free: ItemAmounts, paid: ItemAmounts][],
  end: [free: ItemAmounts, paid: ItemAmounts],
): SmallPassRow {
  const levels = points.map((_, i) => (i === points.length - 1 ? end : steps[i % steps.length]));
  return {
    point: points,
    commonReward: levels.map(([free]) => rewardTexts(free)[0]),
    supperReward: levels.map(([, paid]) => rewardTexts(paid)),
  };
}

const equalLevels = (levels: number, points: number): number[] => Array<number>(levels).fill(points);

const rows: Record<number, SmallPassRow> = {
  // Points for spent serum. About 180 units regenerate per day.
  1: pass(
    equalLevels(15, 15),
    [
      [{ institutePower: 10 }, { institutePower: 40, gem: 60 }],
      [{ instituteDNA: 20 }, { instituteDNA: 80, gem: 60 }],
      [{ instituteCore: 3 }, { instituteCore: 10, institutePower: 30 }],
    ],
    [{ gem: 100 }, { gem: 500, instituteCore: 30 }],
  ),
  // Points for the boss trial. A run gives ten points, and players have five runs in three days.
  2: pass(
    equalLevels(10, 10),
    [
      [{ breakItem: 40 }, { breakItem: 200, gem: 80 }],
      [{ breakUpLevelItem: 80 }, { breakUpLevelItem: 400, gem: 80 }],
    ],
    [{ talkPhone: 1 }, { talkPhone: 3, breakItem: 500 }],
  ),
  // Points for killed zombies.
  3: pass(
    equalLevels(20, 120),
    [
      [{ material: 400 }, { material: 3000, gem: 60 }],
      [{ bullet: 300 }, { bullet: 2000, gem: 60 }],
      [{ oil: 5 }, { moneyBox3: 1, gem: 60 }],
      [{ propUpLevelItem: 20 }, { propUpLevelItem: 100, gem: 60 }],
    ],
    [{ goldKey: 1 }, { goldKey: 3, gem: 300 }],
  ),
  // Points for drawn props.
  4: pass(
    [...equalLevels(5, 2), ...equalLevels(5, 3), ...equalLevels(5, 4)],
    [
      [{ propUpLevelItem: 30 }, { propUpLevelItem: 300, gem: 100 }],
      [{ propPurpleKey: 1 }, { propPurpleKey: 5, gem: 100 }],
    ],
    [{ propGoldKey: 1 }, { propGoldKey: 10, gem: 500 }],
  ),
};

export const smallPassTable: Table = table('gameCfg_cardPassCheck', rows, (row, check, id) => {
  const levels = row.point.length;
  check.assert(id >= 1 && id <= 4, 'the id must be from 1 to 4');
  check.length(row.commonReward, levels, 'free track');
  check.length(row.supperReward, levels, 'paid track');
  for (const reward of [...row.commonReward, ...row.supperReward.flat()]) check.reward(reward, 'gameCfg_cardPassCheck');
  check.assert(
    row.supperReward.every((rewards) => rewards.length > 0),
    'a paid level without a reward can never be claimed',
  );
});
