import { defines, toRecord, DRAW_EVENTS, TASK_EVENT_NAMES } from '../../configs';
import { randomInArray } from '../../libs/tool/values';
import type { PassRewardCell } from './offers';
import type { Dict, Time } from './parts';

/** One of an event's ten daily tasks. In the names of these types and fields, "activity" means event. */
export interface ActivityTaskEntry {
  id: number;
  /** 0: in progress. 1: done. 2: reward claimed. */
  state: number;
  /** Currently unused. */
  type: number;
  /** Progress towards the task's goal. */
  num: number;
}

export interface ActivityTaskPoints {
  /** Number of boxes that the player can open. */
  num: number;
  /** Points towards the next box. */
  vitality: number;
  /** Time when the daily tasks were last renewed. */
  time: Time;
}

/**
 * State of an event's sign-in rewards. `freeReward` and `moneyReward` contain the days whose reward has been claimed.
 * `superGift` is true if the player has bought the paid rewards.
 */
export interface ActivitySignState {
  superGift: boolean;
  freeReward: number[];
  moneyReward: number[];
  signDay: number;
}

/** A reward on the celebration's board. `sort` is its weight in the draw. */
export interface CelebrationReward {
  type: number;
  id: number;
  num: number;
  sort: number;
}

export interface CelebrationInfo {
  /** Number of the event's run to which this record belongs. The records of other events have the same field. */
  curVersion: number;
  /** Current row of the event's table. The records of other events have the same field. */
  id: number;
  /** Rewards of the opened cells, by cell. */
  unLockCommonId: Dict<CelebrationReward>;
  /** Milestones whose reward has been claimed. */
  getFloorReward: number[];
  /** Unopened cells that a draw can open. */
  canSelectCommonId: number[];
  /**
   * Lines of the board. A line gives a great reward when all its cells (`lockIdList`) are open. `status` is 0 for
   * incomplete, 1 for complete and 2 for claimed.
   */
  superRewardList: Dict<{ index: number; status: number; lockIdList: number[]; reward: CelebrationReward }>;
  allSuperReward: CelebrationReward[];
  /** Currently unused. */
  isGetFinalReward: boolean;
  drawNum: number;
  drawTicket: number;
  lastLoginTime: Time;
  celebrateSignInfo: {
    superGift: boolean;
    freeReward: Dict<PassRewardCell>;
    moneyReward: Dict<PassRewardCell[]>;
    signDay: number;
  };
  /** Number of draws towards the next chest. `boxRewardNum` is the number of unopened chests. */
  allDrawNum: number;
  boxRewardNum: number;
  /** Silver and gold coins for the event's shop. */
  coinZiNum: number;
  coinGoldNum: number;
  /** Number of purchases in the event's shop, by offer. */
  exchangeReward: Dict<number>;
}

/**
 * The carnival. Its tasks give trophies (`giftNum`), which can be spent in its shop. `curTargetNum` is the progress of
 * a task.
 */
export interface CarnivalInfo {
  /** Number of the ten-day round to which this record belongs. */
  curVersion: number;
  giftNum: number;
  task: Dict<{ curTargetNum: number; isGet: boolean }>;
  exchangeReward: Dict<number>;
}

/** The open-box event, which has several floors with pots to break. */
export interface OpenBoxInfo {
  curVersion: number;
  id: number;
  /** Numbers of the broken pots, from 1. */
  unLockId: number[];
  /** Milestones whose reward has been claimed. */
  getBigReward: number[];
  drawTicket: number;
  floorNum: number;
  lastLoginTime: Time;
  /** Number of great rewards won on this floor. `drawNum` is the number of pots broken there. */
  superRewardNum: number;
  drawNum: number;
  /** Whether the player has found the key to the next floor. */
  isGetKey: boolean;
  /** `isRobot` and `isRole` are currently unused. */
  isRobot: boolean;
  isRole: boolean;
  openBoxSignInfo: ActivitySignState;
}

/** The event in which zombies drop a special currency. */
export interface KillRewardInfo {
  curVersion: number;
  partMoney: number;
  /** Number of purchases in the event's shop, by offer. */
  rewardGetDt: Dict<number>;
  /** Amount of the currency that zombies have dropped today. */
  moneyNumOneDay: number;
  moneyNumTime: Time;
}

export interface TurnTableInfo {
  curVersion: number;
  id: number;
  drawCoin: number;
  /** Number of spins in this run of the event. `curDrawNum` counts only those of the current wheel. */
  allDrawNum: number;
  curDrawNum: number;
  /** Number of great rewards won on the current wheel. */
  superRewardNum: number;
  freeGiftNum: number;
  lastLoginTime: Time;
  /** Slots whose reward the player has won. */
  curGetList: number[];
  /** Whether the player has used all spins of the current wheel. */
  isCanNext: boolean;
  /**
   * Slots of the wheel, such as "1_3". The first number is 1 for a great reward and 0 for a common one. The second
   * number is the index in the list of these rewards.
   */
  curRewardList: string[];
  /** The event's shop: the player's coins (`exchangeItem`), and the number of purchases by offer. */
  turnTableShop: { exchangeItem: number; exchangeReward: Dict<number> };
  /** Number of spins towards the next chest. `rewardNum` is the number of unopened chests. */
  drawNum: number;
  rewardNum: number;
}

/** The record of an event from `configs/drawEvents`. */
export interface DrawEventInfo extends ActivitySignState {
  curVersion: number;
  drawNum: number;
  coinZiNum: number;
  coinGoldNum: number;
  keyNum: number;
  exchangeReward: Dict<number>;
  lastLoginTime: Time;
  /** Number of draws towards the next chest. `boxRewardNum` is the number of unopened chests. */
  boxDrawNum: number;
  boxRewardNum: number;
}

type DrawEventFields = (typeof DRAW_EVENTS)[keyof typeof DRAW_EVENTS];
/** These fields use older names of the events. For example, `openBoxTwoInfo` is the record of `keyDraw`. */
type FieldsByEventName = Record<`${DrawEventFields['name']}Info`, DrawEventInfo> &
  Record<`${DrawEventFields['tasksName']}TaskDt`, ActivityTaskPoints> &
  Record<`${(typeof TASK_EVENT_NAMES)[keyof typeof TASK_EVENT_NAMES]['tasksName']}TaskRecord`, ActivityTaskEntry[]>;

export interface BlindBoxInfo extends ActivitySignState {
  curVersion: number;
  /** Number of completed boards. */
  getAll: number;
  /** Current floor, from 1 to 3. The first board starts on floor 2. */
  floor: number;
  drawNum: number;
  /** Number of draws required on each floor of this board. `allFloorNum` contains the draws made there. */
  alltoNextFloorNum: number[];
  allFloorNum: number[];
  /** Contents of the opened boxes, by cell. `isGet` is true if the player has claimed them. */
  getReward: Dict<{ type: number; id: number; num: number; isGet: boolean }>;
  /** Number of tickets. */
  itemNum: number;
  lastLoginTime: Time;
  getBigReward: number[];
  /** Number of draws towards the next chest. `boxRewardNum` is the number of unopened chests. */
  allDrawNum: number;
  boxRewardNum: number;
  silverCoinNum: number;
  goldCoinNum: number;
  exchangeReward: Dict<number>;
}

export interface ActivitiesRecord extends FieldsByEventName {
  celebrationInfo: CelebrationInfo;
  carnivalInfo: CarnivalInfo;
  openBoxInfo: OpenBoxInfo;
  killRewardInfo: KillRewardInfo;
  turnTableInfo: TurnTableInfo;
  openBlindBoxDt: BlindBoxInfo;
  blindBoxTaskDt: ActivityTaskPoints;
  celebrationBoxTaskDt: ActivityTaskPoints;
  turnTableTaskDt: ActivityTaskPoints;
  /** Currently unused, because the lucky bags (`layer_openBoxThree`) use `openBoxTwoInfo`. */
  openBoxThreeInfo: DrawEventInfo;
}

/* Each run of an event starts with a new record. */

export const newCelebrationInfo = (curVersion: number): CelebrationInfo => ({
  curVersion,
  id: 1,
  unLockCommonId: {},
  getFloorReward: [],
  canSelectCommonId: [],
  superRewardList: {},
  allSuperReward: [],
  isGetFinalReward: false,
  drawNum: 0,
  drawTicket: 0,
  lastLoginTime: 0,
  celebrateSignInfo: { superGift: false, freeReward: {}, moneyReward: {}, signDay: 1 },
  allDrawNum: 0,
  boxRewardNum: 0,
  coinZiNum: 0,
  coinGoldNum: 0,
  exchangeReward: {},
});

export const newOpenBoxInfo = (curVersion: number): OpenBoxInfo => ({
  curVersion,
  id: 1,
  unLockId: [],
  getBigReward: [],
  drawTicket: 0,
  floorNum: 1,
  lastLoginTime: 0,
  superRewardNum: 0,
  drawNum: 0,
  isGetKey: false,
  isRobot: true,
  isRole: true,
  openBoxSignInfo: { superGift: false, freeReward: [], moneyReward: [], signDay: 1 },
});

export const newKillRewardInfo = (curVersion: number): KillRewardInfo => ({
  curVersion,
  partMoney: 0,
  rewardGetDt: {},
  moneyNumOneDay: 0,
  moneyNumTime: 0,
});

export const newTurnTableInfo = (curVersion: number): TurnTableInfo => ({
  curVersion,
  id: 1,
  drawCoin: 0,
  allDrawNum: 0,
  curDrawNum: 0,
  superRewardNum: 0,
  freeGiftNum: 0,
  lastLoginTime: 0,
  curGetList: [],
  isCanNext: false,
  curRewardList: [],
  turnTableShop: { exchangeItem: 0, exchangeReward: {} },
  drawNum: 0,
  rewardNum: 0,
});

export const newDrawEventInfo = (curVersion: number, lastLoginTime: Time): DrawEventInfo => ({
  curVersion,
  drawNum: 0,
  coinZiNum: 0,
  coinGoldNum: 0,
  keyNum: 0,
  exchangeReward: {},
  superGift: false,
  freeReward: [],
  moneyReward: [],
  signDay: 1,
  lastLoginTime,
  boxDrawNum: 0,
  boxRewardNum: 0,
});

/** Returns the number of draws required on each floor of a new blind-box board. */
export const selectFloorNeedNum = (): number[] => defines.blindBoxDrawNeed.map((counts) => randomInArray(counts) ?? 0);

export const newBlindBoxInfo = (curVersion: number, lastLoginTime: Time): BlindBoxInfo => ({
  curVersion,
  getAll: 0,
  floor: 2,
  drawNum: 0,
  alltoNextFloorNum: selectFloorNeedNum(),
  allFloorNum: [0, 0, 0],
  getReward: {},
  itemNum: 0,
  superGift: false,
  freeReward: [],
  moneyReward: [],
  signDay: 1,
  lastLoginTime,
  getBigReward: [],
  allDrawNum: 0,
  boxRewardNum: 0,
  silverCoinNum: 0,
  goldCoinNum: 0,
  exchangeReward: {},
});

export const newTaskPoints = (): ActivityTaskPoints => ({ num: 0, vitality: 0, time: 0 });

/** Creates the ten tasks for a new day. */
export const newActivityTasks = (): ActivityTaskEntry[] =>
  Array.from({ length: 10 }, (_, id) => ({ id, state: 0, type: 0, num: 0 }));

export const activities = (now: Time): ActivitiesRecord => ({
  celebrationInfo: newCelebrationInfo(1),
  carnivalInfo: { curVersion: 1, giftNum: 0, task: {}, exchangeReward: {} },
  openBoxInfo: newOpenBoxInfo(1),
  killRewardInfo: newKillRewardInfo(1),
  turnTableInfo: newTurnTableInfo(1),
  ...toRecord(
    Object.values(DRAW_EVENTS).map(({ name }) => `${name}Info` as const),
    () => newDrawEventInfo(1, now),
  ),
  ...toRecord(
    Object.values(DRAW_EVENTS).map(({ tasksName }) => `${tasksName}TaskDt` as const),
    newTaskPoints,
  ),
  ...toRecord(
    Object.values(TASK_EVENT_NAMES).map(({ tasksName }) => `${tasksName}TaskRecord` as const),
    () => [],
  ),
  openBlindBoxDt: newBlindBoxInfo(1, now),
  blindBoxTaskDt: newTaskPoints(),
  celebrationBoxTaskDt: newTaskPoints(),
  turnTableTaskDt: newTaskPoints(),
  openBoxThreeInfo: newDrawEventInfo(1, now),
});
