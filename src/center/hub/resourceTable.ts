import { enums, type TopValueType } from '../../configs';
import type { GameTool } from '../gameTool/GameTool';
import type { NetData } from '../record';

/** Where a resource is stored in the save, and what happens when its balance changes. */
export interface Resource {
  holder(netData: NetData): object;
  field: string;
  /** Whether gains are rounded down. Expenses are always rounded down. */
  roundsDown?: boolean;
  /** Whether the balance can become negative. All other balances stop at 0. */
  canGoNegative?: boolean;
  /** Whether `getTopValueNumByType` returns 0 instead of the balance. `balanceOf` always returns the balance. */
  readsAsZero?: boolean;
  /** Badges to update after a change. */
  badgeChecks?: readonly BadgeCheck[];
  /** Key under which changes are reported to the account service. By default, they aren't reported. */
  reportKey?: string;
  /** Whether the reported amounts are rounded down. */
  reportsInteger?: boolean;
  /** Whether open shops refresh after a change. */
  refreshesShops?: boolean;
  /** If true, gains aren't reported and don't refresh the shops. */
  reportsSpendingOnly?: boolean;
  /** The newcomers' task that counts how much of the resource is spent. */
  task?: 'costGold' | 'costD';
  statisticsEvents?: StatisticsEvents;
}

/** Name and fields of the statistics events for gains and expenses. */
interface StatisticsEvents {
  got(amount: number, source: number): readonly [event: string, fields: Record<string, number>];
  spent(amount: number): readonly [event: string, fields: Record<string, number>];
}

type BadgeCheck = keyof {
  [Name in keyof GameTool as GameTool[Name] extends () => void ? Name : never]: true;
};

type NumberField<Holder> = { [Field in keyof Holder]: Holder[Field] extends number ? Field : never }[keyof Holder] &
  string;

/** Describes a resource. The types ensure that the record has the field. */
const stored = <Holder extends object>(
  holder: (netData: NetData) => Holder,
  field: NumberField<Holder>,
  rules: Omit<Resource, 'holder' | 'field'> = {},
): Resource => ({ holder, field, ...rules });

const root = (netData: NetData): NetData => netData;
const celebration = (netData: NetData): NetData['celebrationInfo'] => netData.celebrationInfo;
const keyDraw = (netData: NetData): NetData['openBoxTwoInfo'] => netData.openBoxTwoInfo;
const blindBox = (netData: NetData): NetData['openBlindBoxDt'] => netData.openBlindBoxDt;

const tokenEvents = (id: number, counted = (amount: number): number => amount): StatisticsEvents => ({
  got: (amount, source) => [
    'Token_Acquisition',
    { Acquired_Token_ID: id, Acquisition_Source: source, Amount_Acquired: amount },
  ],
  spent: (amount) => ['Token_Consumption', { Consumed_Token_ID: id, Amount_Consumed: counted(amount) }],
});

const GEAR_HINTS = 'upDateAllCanUpLevelEquipRole';
const LEVEL_UP = 'isHaveRoleCanUpLevel';
const BREAKTHROUGH = 'isHaveRoleCanbreak';
const CRATES = 'isHaveFreeGachaRed_equip';
const HEROES = 'isHaveFreeGachaRed_role';

/**
 * Resources with their own field in the save. All others are stored in `stock`, or have special rules
 * (`SPECIAL_RESOURCES`).
 */
const RESOURCE_TABLE: Partial<Record<keyof typeof enums.topValueType, Resource>> = {
  food: stored(root, 'food', { roundsDown: true }),
  material: stored(root, 'material', { roundsDown: true, badgeChecks: [GEAR_HINTS] }),
  bullet: stored(root, 'bullet', { roundsDown: true }),
  gold: stored(root, 'gold', { roundsDown: true, badgeChecks: [GEAR_HINTS, LEVEL_UP, BREAKTHROUGH], task: 'costGold' }),
  gem: stored(root, 'gem', { roundsDown: true, reportKey: 'Gem', task: 'costD' }),
  blueKey: stored(root, 'blueKey', { roundsDown: true, badgeChecks: [CRATES], reportKey: 'blueKey' }),
  talkPhone: stored(root, 'talkPhone', { roundsDown: true, badgeChecks: [HEROES], reportKey: 'talkPhone' }),
  purpleKey: stored(root, 'purpleKey', { roundsDown: true, badgeChecks: [CRATES], reportKey: 'purpleKey' }),
  goldKey: stored(root, 'goldKey', { roundsDown: true, reportKey: 'goldKey' }),
  bandage: stored(root, 'bandage', { roundsDown: true, reportKey: 'bandage', reportsSpendingOnly: true }),
  instituteCore: stored(root, 'instituteCore', { roundsDown: true, reportKey: 'instituteCore' }),
  instituteDNA: stored(root, 'instituteDNA', {
    badgeChecks: ['isHaveCardUpLevelRed'],
    reportKey: 'instituteDNA',
    reportsInteger: true,
  }),
  breakItem: stored(root, 'breakItem', { badgeChecks: [BREAKTHROUGH], reportKey: 'breakItem' }),
  breakUpLevelItem: stored(root, 'breakUpLevelItem', { badgeChecks: [LEVEL_UP] }),
  propUpLevelItem: stored(root, 'propUpLevelItem'),
  propPurpleKey: stored(root, 'propPurpleKey', { readsAsZero: true }),
  propGoldKey: stored(root, 'propGoldKey', { readsAsZero: true }),
  refineItem: stored(root, 'refineItem', {
    readsAsZero: true,
    reportKey: 'refineItem',
    statisticsEvents: {
      got: (amount) => ['study_Acquisition', { Amount_Acquire: amount }],
      spent: (amount) => ['study_Consumption', { Amount_Consume: amount }],
    },
  }),
  refineLockItem: stored(root, 'refineLockItem', {
    readsAsZero: true,
    reportKey: 'refineLockItem',
    statisticsEvents: {
      got: (amount) => ['lock_Acquisition', { Amount_Acquir: amount }],
      spent: (amount) => ['lock_Consumption', { Amount_Consum: amount }],
    },
  }),
  pvpPoint: stored(root, 'pvpPoint', { readsAsZero: true }),
  daiJinQuan: stored(root, 'djq', { roundsDown: true, readsAsZero: true, reportKey: 'daiJinQuan' }),

  // Events
  ticket: stored(celebration, 'drawTicket', {
    readsAsZero: true,
    reportKey: 'celebrationInfo_drawTicket',
    statisticsEvents: tokenEvents(2),
  }),
  celebrationSilverCoin: stored(celebration, 'coinZiNum', { roundsDown: true, refreshesShops: true }),
  celebrationGoldCoin: stored(celebration, 'coinGoldNum', { roundsDown: true, refreshesShops: true }),
  gift: stored((netData) => netData.carnivalInfo, 'giftNum', { readsAsZero: true, statisticsEvents: tokenEvents(1) }),
  partKillReward: stored((netData) => netData.killRewardInfo, 'partMoney', { readsAsZero: true }),
  openBoxHammer: stored((netData) => netData.openBoxInfo, 'drawTicket', { canGoNegative: true, readsAsZero: true }),
  turnTabelCoin: stored((netData) => netData.turnTableInfo, 'drawCoin', {
    canGoNegative: true,
    readsAsZero: true,
    reportKey: 'turnTableInfo_drawCoin',
    statisticsEvents: tokenEvents(3),
  }),
  turnTableShopStar: stored((netData) => netData.turnTableInfo.turnTableShop, 'exchangeItem', {
    canGoNegative: true,
    refreshesShops: true,
    reportsSpendingOnly: true,
  }),
  openBoxTwoKey: stored(keyDraw, 'keyNum', {
    readsAsZero: true,
    reportKey: 'openBoxTwoInfo_keyNum',
    statisticsEvents: tokenEvents(4),
  }),
  openBoxTwoZiCoin: stored(keyDraw, 'coinZiNum', { refreshesShops: true, reportsSpendingOnly: true }),
  openBoxTwoGoldCoin: stored(keyDraw, 'coinGoldNum', { refreshesShops: true, reportsSpendingOnly: true }),
  // Other ids for the `openBoxTwo…` resources, with the same balances.
  openBoxThreeKey: stored(keyDraw, 'keyNum', { readsAsZero: true, refreshesShops: true, reportKey: 'newYearTicket' }),
  openBoxThreeZiCoin: stored(keyDraw, 'coinZiNum', { refreshesShops: true }),
  openBoxThreeGoldCoin: stored(keyDraw, 'coinGoldNum', { refreshesShops: true }),
  blindBoxTicket: stored(blindBox, 'itemNum', {
    readsAsZero: true,
    reportKey: 'blindBoxTicket',
    statisticsEvents: tokenEvents(5, Math.floor),
  }),
  blindBoxZiCoin: stored(blindBox, 'silverCoinNum', { roundsDown: true, refreshesShops: true }),
  blindBoxGoldCoin: stored(blindBox, 'goldCoinNum', { roundsDown: true, refreshesShops: true }),
  crystalGachaPoint: stored((netData) => netData.crystalGacha, 'gachaPoint', {
    refreshesShops: true,
    reportsSpendingOnly: true,
  }),
};

export const RESOURCES = new Map(
  Object.entries(RESOURCE_TABLE).map(([name, resource]) => [
    enums.topValueType[name as keyof typeof enums.topValueType] as TopValueType,
    resource,
  ]),
);
