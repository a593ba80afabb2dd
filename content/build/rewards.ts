/** Which rewards the game can really pay out from each table. */

import { DRAW_EVENTS, STACKABLE_ITEMS, type ItemInfo } from '../../src/configs';

/** The table of each kind of reward. Crystals (19) have none. */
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

/** Any table may pay these, in any number. */
const STACKABLE_ITEM_IDS = Object.values<ItemInfo>(STACKABLE_ITEMS).map(([id]) => id);

interface RewardRules {
  /** Credits 'count' pieces, or 'one' whatever the count says. */
  gear?: 'count' | 'one';
  chip?: 'count' | 'one';
  /** Boxes and tickets credited by count. */
  boxes?: string;
  /** Boxes that give one piece whatever the count says. */
  single?: string;
  /** Other kinds credited. */
  kinds?: number[];
}

const GEAR_BOXES = '16-20 27-31';
const CHOICE_BOXES = '22 23 26 34';
/** Safe wherever a fight or a sweep ends. */
const fight: RewardRules = { gear: 'count', boxes: `${GEAR_BOXES} 40` };
const rankingRewards: RewardRules = { gear: 'count', boxes: `${GEAR_BOXES} 21 40 42 43`, kinds: [13] };
const fightOrChip: RewardRules = { ...fight, chip: 'count' };
const stackableItemsOnly: RewardRules = {};
const oneGear: RewardRules = { gear: 'one' };
const exchange: RewardRules = {
  gear: 'one',
  chip: 'one',
  boxes: '65-67',
  single: `18 27 28 38 ${CHOICE_BOXES}`,
  kinds: [11, 12],
};
const wheel: RewardRules = { gear: 'count', chip: 'one', boxes: `${GEAR_BOXES} 38` };
const exchangeTicket: RewardRules = {
  gear: 'one',
  chip: 'count',
  boxes: `${GEAR_BOXES} ${CHOICE_BOXES}`,
  kinds: [11, 12],
};
const dailyGift: RewardRules = { gear: 'one', chip: 'one', boxes: `18 26-28 34 38 22 23` };

/** By table, or by table and field where the fields of one table differ. */
const RULES_BY_TABLE: Readonly<Record<string, RewardRules>> = {
  ...Object.fromEntries(
    Object.values(DRAW_EVENTS).flatMap(({ name }) => [
      [`gameCfg_${name}`, wheel],
      [`gameCfg_${name}Sign`, oneGear],
      [`gameCfg_${name}Shop`, exchange],
    ]),
  ),
  gameCfg_shopInfo: { gear: 'count', chip: 'count' },
  gameCfg_growthRewardInfo: oneGear,
  gameCfg_sixDayActivityInfo: oneGear,
  gameCfg_openBlindBoxSign: oneGear,
  gameCfg_openBoxSign: oneGear,
  gameCfg_celebrateSign: oneGear,
  'gameCfg_openBlindBoxSign.spReward': {
    gear: 'one',
    chip: 'count',
    boxes: `${GEAR_BOXES} 40 ${CHOICE_BOXES} 39`,
    kinds: [11, 12],
  },
  'gameCfg_openBoxSign.cengReward': {
    gear: 'one',
    chip: 'count',
    boxes: `${GEAR_BOXES} 40 ${CHOICE_BOXES} 39`,
    kinds: [11, 12],
  },
  'gameCfg_celebrateSign.cengReward': {
    gear: 'one',
    chip: 'count',
    boxes: `${GEAR_BOXES} ${CHOICE_BOXES} 60`,
    kinds: [12],
  },
  gameCfg_turnTable: wheel,
  gameCfg_openBox: { gear: 'count', chip: 'one', boxes: GEAR_BOXES },
  gameCfg_openBlindBox: { gear: 'count', chip: 'one', boxes: `${GEAR_BOXES} 21 38 40` },
  'gameCfg_celebration.commonReward': { gear: 'one', chip: 'one' },
  'gameCfg_celebration.supperReward': { gear: 'one', chip: 'one', boxes: CHOICE_BOXES, single: '18 27 28 38' },
  gameCfg_turnTableShop: exchange,
  gameCfg_blindBoxShop: exchange,
  gameCfg_celebrationShop: exchange,
  gameCfg_carnivalReward: { gear: 'one', chip: 'one', boxes: '21 29-31 22 23 26', single: '18 27 28' },
  gameCfg_killActionChange: { gear: 'one', chip: 'one', boxes: CHOICE_BOXES, single: '18 19 27 28' },
  gameCfg_pvpShop: { gear: 'count', boxes: `${GEAR_BOXES} 21 40 42 43 ${CHOICE_BOXES}`, kinds: [13] },
  gameCfg_snakeGift: { gear: 'one', chip: 'one', boxes: '18 27 28 38 40', single: CHOICE_BOXES },
  gameCfg_cardPassCheck: {
    gear: 'count',
    chip: 'count',
    boxes: CHOICE_BOXES,
    single: '18 27 28 38',
    kinds: [8, 9, 13],
  },

  gameCfg_mapLoad: stackableItemsOnly,
  'gameCfg_mapLoad2.firstReward': fightOrChip,
  'gameCfg_mapLoad2.quickRewardList': fight,
  'gameCfg_mapLoad3.levelReward': stackableItemsOnly,
  'gameCfg_mapLoad3.reward': { boxes: '21 29-31 42' },
  gameCfg_mapLoad4: fightOrChip,
  gameCfg_colInfo: stackableItemsOnly,
  gameCfg_taskInfo: { boxes: `${GEAR_BOXES} 39`, single: CHOICE_BOXES },
  gameCfg_roleTitleInfo: stackableItemsOnly,
  'gameCfg_monsterInfo.reward': stackableItemsOnly,
  'gameCfg_monsterInfo.reward2': { gear: 'count', boxes: GEAR_BOXES },
  gameCfg_gameModeRewardInfo: { gear: 'count', boxes: '16-20' },
  gameCfg_gameRankMapInfo: rankingRewards,
  'gameCfg_gameRankMapInfo.killReward': fightOrChip,
  'gameCfg_gameRankMapInfo.box': { boxes: `16-21 27-31 40 42 43` },
  gameCfg_gamePvPMapInfo: rankingRewards,
  gameCfg_gachaInfo: { boxes: '16' },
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
  'gameCfg_other.33': { gear: 'one', chip: 'one', boxes: '18 22 23 26-31 34 38 40' },
  'gameCfg_other.34': fight,
  'gameCfg_other.35': rankingRewards,
};

/** By table or "table.field"; a field without rules of its own has those of its table. */
export const rulesOf = (name: string): RewardRules | undefined =>
  RULES_BY_TABLE[name] ?? RULES_BY_TABLE[name.split('.')[0]];

/** Why the game would not credit this by these rules, or null when it does. */
export function rewardFault(rules: RewardRules, kind: number, id: number, count: number): string | null {
  const { gear, chip, boxes = '', single = '', kinds = [] } = rules;
  const one = (): string | null => (count === 1 ? null : 'gives one piece whatever the count says: write 1');
  if (GEAR.includes(kind) && gear) return gear === 'one' ? one() : null;
  if (kind === CHIP && chip) return chip === 'one' ? one() : null;
  if (kind === ITEM) {
    if (STACKABLE_ITEM_IDS.includes(id) || (boxes && parseRanges(boxes).includes(id))) return null;
    if (single && parseRanges(single).includes(id)) return one();
    return `does not credit item ${id}`;
  }
  return kinds.includes(kind) ? null : `does not credit kind ${kind}`;
}
