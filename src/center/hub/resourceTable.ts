import { enums, type TopValueType } from '../../configs';
import type { GameTool } from '../gameTool/GameTool';
import type { NetData } from '../record';

/** A balance in the record, and what goes with a change of it. */
export interface Resource {
  holder(record: NetData): object;
  field: string;
  /** Credits are rounded down; spending always is. */
  whole?: boolean;
  /** Spending may leave a debt. Everything else stops at 0. */
  debt?: boolean;
  /** Shops and costs don't ask for the balance: it reads as 0. */
  unread?: boolean;
  /** What is worked out again after a change. */
  checks?: readonly Check[];
  /** Key under which the account service hears of changes. */
  risk?: string;
  /** Reported without the fraction. */
  wholeRisk?: boolean;
  /** Open shops show the balance anew. */
  shop?: boolean;
  /** Only spending is reported, and shown in shops. */
  quietCredit?: boolean;
  /** What the newcomers' event counts when it is spent. */
  task?: 'costGold' | 'costD';
  stats?: Stats;
}

/** Event and fields under which the statistics take a change. */
interface Stats {
  got(amount: number, source: number): readonly [event: string, fields: Record<string, number>];
  spent(amount: number): readonly [event: string, fields: Record<string, number>];
}

type Check = keyof {
  [Name in keyof GameTool as GameTool[Name] extends () => void ? Name : never]: true;
};

type NumberField<Holder> = { [Field in keyof Holder]: Holder[Field] extends number ? Field : never }[keyof Holder] &
  string;

/** The field's name is checked against the record that holds it. */
const stored = <Holder extends object>(
  holder: (record: NetData) => Holder,
  field: NumberField<Holder>,
  rules: Omit<Resource, 'holder' | 'field'> = {},
): Resource => ({ holder, field, ...rules });

const own = (record: NetData): NetData => record;
const celebration = (record: NetData): NetData['celebrationInfo'] => record.celebrationInfo;
const keyDraw = (record: NetData): NetData['openBoxTwoInfo'] => record.openBoxTwoInfo;
const blindBox = (record: NetData): NetData['openBlindBoxDt'] => record.openBlindBoxDt;

const token = (id: number, counted = (amount: number): number => amount): Stats => ({
  got: (amount, source) => [
    'Token_Acquisition',
    { Acquired_Token_ID: id, Acquisition_Source: source, Amount_Acquired: amount },
  ],
  spent: (amount) => ['Token_Consumption', { Consumed_Token_ID: id, Amount_Consumed: counted(amount) }],
});

const GEAR_HINTS = 'upDateAllCanUpLevelEquipRole';
const LEVEL_UP = 'isHaveRoleCanUpLevel';
const BREAK = 'isHaveRoleCanbreak';
const CRATES = 'isHaveFreeGachaRed_equip';
const HEROES = 'isHaveFreeGachaRed_role';

/** Everything that is counted and spent. What has no row is a kind of reward, has rules of
 * its own or is counted in the stock. */
const TABLE: Partial<Record<keyof typeof enums.topValueType, Resource>> = {
  food: stored(own, 'food', { whole: true }),
  material: stored(own, 'material', { whole: true, checks: [GEAR_HINTS] }),
  bullet: stored(own, 'bullet', { whole: true }),
  gold: stored(own, 'gold', { whole: true, checks: [GEAR_HINTS, LEVEL_UP, BREAK], task: 'costGold' }),
  gem: stored(own, 'gem', { whole: true, risk: 'Gem', task: 'costD' }),
  blueKey: stored(own, 'blueKey', { whole: true, checks: [CRATES], risk: 'blueKey' }),
  talkPhone: stored(own, 'talkPhone', { whole: true, checks: [HEROES], risk: 'talkPhone' }),
  purpleKey: stored(own, 'purpleKey', { whole: true, checks: [CRATES], risk: 'purpleKey' }),
  goldKey: stored(own, 'goldKey', { whole: true, risk: 'goldKey' }),
  bandage: stored(own, 'bandage', { whole: true, risk: 'bandage', quietCredit: true }),
  instituteCore: stored(own, 'instituteCore', { whole: true, risk: 'instituteCore' }),
  instituteDNA: stored(own, 'instituteDNA', {
    checks: ['isHaveCardUpLevelRed'],
    risk: 'instituteDNA',
    wholeRisk: true,
  }),
  breakItem: stored(own, 'breakItem', { checks: [BREAK], risk: 'breakItem' }),
  breakUpLevelItem: stored(own, 'breakUpLevelItem', { checks: [LEVEL_UP] }),
  propUpLevelItem: stored(own, 'propUpLevelItem'),
  propPurpleKey: stored(own, 'propPurpleKey', { unread: true }),
  propGoldKey: stored(own, 'propGoldKey', { unread: true }),
  refineItem: stored(own, 'refineItem', {
    unread: true,
    risk: 'refineItem',
    stats: {
      got: (amount) => ['study_Acquisition', { Amount_Acquire: amount }],
      spent: (amount) => ['study_Consumption', { Amount_Consume: amount }],
    },
  }),
  refineLockItem: stored(own, 'refineLockItem', {
    unread: true,
    risk: 'refineLockItem',
    stats: {
      got: (amount) => ['lock_Acquisition', { Amount_Acquir: amount }],
      spent: (amount) => ['lock_Consumption', { Amount_Consum: amount }],
    },
  }),
  pvpPoint: stored(own, 'pvpPoint', { unread: true }),
  daiJinQuan: stored(own, 'djq', { whole: true, unread: true, risk: 'daiJinQuan' }),

  // Activities
  ticket: stored(celebration, 'drawTicket', { unread: true, risk: 'celebrationInfo_drawTicket', stats: token(2) }),
  celebrationSilverCoin: stored(celebration, 'coinZiNum', { whole: true, shop: true }),
  celebrationGoldCoin: stored(celebration, 'coinGoldNum', { whole: true, shop: true }),
  gift: stored((record) => record.carnivalInfo, 'giftNum', { unread: true, stats: token(1) }),
  partKillReward: stored((record) => record.killRewardInfo, 'partMoney', { unread: true }),
  openBoxHammer: stored((record) => record.openBoxInfo, 'drawTicket', { debt: true, unread: true }),
  turnTabelCoin: stored((record) => record.turnTableInfo, 'drawCoin', {
    debt: true,
    unread: true,
    risk: 'turnTableInfo_drawCoin',
    stats: token(3),
  }),
  turnTableShopStar: stored((record) => record.turnTableInfo.turnTableShop, 'exchangeItem', {
    debt: true,
    shop: true,
    quietCredit: true,
  }),
  openBoxTwoKey: stored(keyDraw, 'keyNum', { unread: true, risk: 'openBoxTwoInfo_keyNum', stats: token(4) }),
  openBoxTwoZiCoin: stored(keyDraw, 'coinZiNum', { shop: true, quietCredit: true }),
  openBoxTwoGoldCoin: stored(keyDraw, 'coinGoldNum', { shop: true, quietCredit: true }),
  // The new year draws keys and coins from the same purse.
  openBoxThreeKey: stored(keyDraw, 'keyNum', { unread: true, shop: true, risk: 'newYearTicket' }),
  openBoxThreeZiCoin: stored(keyDraw, 'coinZiNum', { shop: true }),
  openBoxThreeGoldCoin: stored(keyDraw, 'coinGoldNum', { shop: true }),
  blindBoxTicket: stored(blindBox, 'itemNum', { unread: true, risk: 'blindBoxTicket', stats: token(5, Math.floor) }),
  blindBoxZiCoin: stored(blindBox, 'silverCoinNum', { whole: true, shop: true }),
  blindBoxGoldCoin: stored(blindBox, 'goldCoinNum', { whole: true, shop: true }),
  crystalGachaPoint: stored((record) => record.crystalGacha, 'gachaPoint', { shop: true, quietCredit: true }),
};

export const RESOURCES = new Map(
  Object.entries(TABLE).map(([name, resource]) => [
    enums.topValueType[name as keyof typeof enums.topValueType] as TopValueType,
    resource,
  ]),
);
