/**
 * Defines the rewards that each table may contain. The rules exist for three reasons: some tables support only plain
 * resources, a box with a choice is lost if the page closes after a fight or a draw, and players can own each skin and
 * pet only once.
 */

import { DRAW_EVENTS, STACKABLE_ITEMS, type ItemInfo } from '../../src/configs';

/** The table for each kind of reward. Crystals (kind 19) have no table. */
export const KIND_TABLES: Readonly<Record<number, string>> = {
  1: 'gameCfg_weaponInfo',
  2: 'gameCfg_weaponInfo',
  3: 'gameCfg_armorInfo',
  4: 'gameCfg_beltInfo',
  5: 'gameCfg_helmetInfo',
  6: 'gameCfg_ornamentInfo',
  7: 'gameCfg_itemInfo',
  8: 'gameCfg_playerInfo',
  9: 'gameCfg_playerInfo',
  10: 'gameCfg_slugInfo',
  11: 'gameCfg_roleSkin',
  12: 'gameCfg_petInfo',
  13: 'gameCfg_roleTitleInfo',
  14: 'gameCfg_cardInfo',
  15: 'gameCfg_cardInfo',
  16: 'gameCfg_propInfo',
  17: 'gameCfg_propInfo',
  18: 'gameCfg_playerHeadFrameInfo',
};
const GEAR = [1, 2, 3, 4, 5, 6];
const ITEM = 7;
const CHIP = 10;

const parseRanges = (text: string): number[] =>
  text.split(' ').flatMap((part) => {
    const [from, to = from] = part.split('-').map(Number);
    return Array.from({ length: to - from + 1 }, (_, i) => from + i);
  });

/** Items that every table may contain. */
const STACKABLE_ITEM_IDS = Object.values<ItemInfo>(STACKABLE_ITEMS).map(([id]) => id);

interface RewardRules {
  /** Ids of the allowed boxes and tickets, such as "16-20 40". */
  boxes?: string;
  /** Allowed kinds of rewards besides items. */
  kinds?: number[];
}

const GEAR_BOXES = '16-20 27-31';
const CHOICE_BOXES = '22 23 26 34';
const GEAR_OR_CHIP = [...GEAR, CHIP];
const PRIZES = [...GEAR_OR_CHIP, 11, 12];
/** Rewards that can be paid after any fight or sweep. */
const fight: RewardRules = { kinds: GEAR, boxes: `${GEAR_BOXES} 40` };
const rankingRewards: RewardRules = { kinds: [...GEAR, 13], boxes: `${GEAR_BOXES} 21 40 42 43` };
const fightOrChip: RewardRules = { ...fight, kinds: GEAR_OR_CHIP };
const stackableItemsOnly: RewardRules = {};
const gearOnly: RewardRules = { kinds: GEAR };
const exchange: RewardRules = { kinds: PRIZES, boxes: `18 27 28 38 65-67 ${CHOICE_BOXES}` };
const wheel: RewardRules = { kinds: GEAR_OR_CHIP, boxes: `${GEAR_BOXES} 38` };
const exchangeTicket: RewardRules = { kinds: PRIZES, boxes: `${GEAR_BOXES} ${CHOICE_BOXES}` };
const milestones: RewardRules = { kinds: PRIZES, boxes: `${GEAR_BOXES} 40 ${CHOICE_BOXES} 39` };
const dailyGift: RewardRules = { kinds: GEAR_OR_CHIP, boxes: `18 27 28 38 ${CHOICE_BOXES}` };

/** Rules by table. If the fields of a table have different rules, the key is "table.field". */
const RULES_BY_TABLE: Readonly<Record<string, RewardRules>> = {
  ...Object.fromEntries(
    Object.values(DRAW_EVENTS).flatMap(({ name }) => [
      [`gameCfg_${name}`, wheel],
      [`gameCfg_${name}Sign`, gearOnly],
      [`gameCfg_${name}Shop`, exchange],
    ]),
  ),
  gameCfg_shopInfo: { kinds: GEAR_OR_CHIP },
  gameCfg_growthRewardInfo: gearOnly,
  gameCfg_sixDayActivityInfo: gearOnly,
  gameCfg_openBlindBoxSign: gearOnly,
  gameCfg_openBoxSign: gearOnly,
  gameCfg_celebrateSign: gearOnly,
  'gameCfg_openBlindBoxSign.spReward': milestones,
  'gameCfg_openBoxSign.cengReward': milestones,
  'gameCfg_celebrateSign.cengReward': { kinds: [...GEAR_OR_CHIP, 12], boxes: `${GEAR_BOXES} ${CHOICE_BOXES} 60` },
  gameCfg_turnTable: wheel,
  gameCfg_openBox: { kinds: GEAR_OR_CHIP, boxes: GEAR_BOXES },
  gameCfg_openBlindBox: { kinds: GEAR_OR_CHIP, boxes: `${GEAR_BOXES} 21 38 40` },
  'gameCfg_celebration.commonReward': { kinds: GEAR_OR_CHIP },
  'gameCfg_celebration.supperReward': dailyGift,
  gameCfg_turnTableShop: exchange,
  gameCfg_blindBoxShop: exchange,
  gameCfg_celebrationShop: exchange,
  gameCfg_carnivalReward: { kinds: GEAR_OR_CHIP, boxes: '18 21-23 26-31' },
  gameCfg_killActionChange: { kinds: GEAR_OR_CHIP, boxes: `18 19 27 28 ${CHOICE_BOXES}` },
  gameCfg_pvpShop: { kinds: [...GEAR, 13], boxes: `${GEAR_BOXES} 21 40 42 43 ${CHOICE_BOXES}` },
  gameCfg_snakeGift: { kinds: GEAR_OR_CHIP, boxes: `18 27 28 38 40 ${CHOICE_BOXES}` },
  gameCfg_cardPassCheck: { kinds: [...GEAR_OR_CHIP, 8, 9, 13], boxes: `18 27 28 38 ${CHOICE_BOXES}` },

  gameCfg_mapLoad: stackableItemsOnly,
  'gameCfg_mapLoad2.firstReward': fightOrChip,
  'gameCfg_mapLoad2.quickRewardList': fight,
  'gameCfg_mapLoad3.levelReward': stackableItemsOnly,
  'gameCfg_mapLoad3.reward': { boxes: '21 29-31 42' },
  gameCfg_mapLoad4: fightOrChip,
  gameCfg_taskInfo: { boxes: `${GEAR_BOXES} 39 ${CHOICE_BOXES}` },
  gameCfg_gameModeRewardInfo: { kinds: GEAR, boxes: '16-21 27 28 30 31 40' },
  gameCfg_gameRankMapInfo: rankingRewards,
  gameCfg_gamePvPMapInfo: rankingRewards,
  // Rows of content/economy/other.ts.
  'gameCfg_other.5': stackableItemsOnly,
  'gameCfg_other.7': stackableItemsOnly,
  'gameCfg_other.8': stackableItemsOnly,
  'gameCfg_other.16': stackableItemsOnly,
  'gameCfg_other.21': exchangeTicket,
  'gameCfg_other.22': dailyGift,
  'gameCfg_other.23': { ...dailyGift, boxes: `${dailyGift.boxes} 40` },
  'gameCfg_other.24': stackableItemsOnly,
  'gameCfg_other.27': fight,
  'gameCfg_other.28': rankingRewards,
  'gameCfg_other.29': fight,
  'gameCfg_other.30': exchangeTicket,
  'gameCfg_other.31': fight,
  'gameCfg_other.32': rankingRewards,
  'gameCfg_other.33': { kinds: GEAR_OR_CHIP, boxes: '18 22 23 26-31 34 38 40' },
  'gameCfg_other.34': fight,
  'gameCfg_other.35': rankingRewards,
};

/** Returns the rules for "table" or "table.field". A field without its own rules uses those of its table. */
export const rulesOf = (name: string): RewardRules | undefined =>
  RULES_BY_TABLE[name] ?? RULES_BY_TABLE[name.split('.')[0]];

/** Returns why the rules forbid the reward, or null if they allow it. */
export function rewardFault({ boxes = '', kinds = [] }: RewardRules, kind: number, id: number): string | null {
  if (kind !== ITEM) return kinds.includes(kind) ? null : `can't contain rewards of kind ${kind}`;
  const isAllowed = STACKABLE_ITEM_IDS.includes(id) || (boxes && parseRanges(boxes).includes(id));
  return isAllowed ? null : `can't contain item ${id}`;
}
