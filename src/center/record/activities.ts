import { defines, toRecord, DRAW_EVENTS, TASK_EVENT_NAMES } from '../../configs';
import { randomInArray } from '../../libs/tool/values';
import type { PassRewardCell } from './offers';
import type { Dict, Time } from './parts';

/** One of the ten daily tasks of an event: "activity" in these names means an event. */
export interface ActivityTaskEntry {
  id: number;
  /** 0 running, 1 done, 2 its reward was taken. */
  state: number;
  /** Nothing reads it. */
  type: number;
  /** Its progress. */
  num: number;
}

export interface ActivityTaskPoints {
  /** Boxes to be opened. */
  num: number;
  /** Points towards the next box. */
  vitality: number;
  /** When the tasks were last renewed, as they are every day. */
  time: Time;
}

/**
 * State of an event's sign-in rewards. `freeReward` and `moneyReward` list the claimed days; `superGift`: paid ones are
 * bought.
 */
export interface ActivitySignState {
  superGift: boolean;
  freeReward: number[];
  moneyReward: number[];
  signDay: number;
}

/** A reward of the celebration's board; `sort` is its weight in the draw. */
export interface CelebrationReward {
  type: number;
  id: number;
  num: number;
  sort: number;
}

export interface CelebrationInfo {
  /** Number of the event's run to which the record belongs; so in the other events. */
  curVersion: number;
  /** Row of the event's table that is in use; so in the other events. */
  id: number;
  /** Opened cells and what each paid. */
  unLockCommonId: Dict<CelebrationReward>;
  /** Claimed milestones. */
  getFloorReward: number[];
  /** Cells that a draw can still open. */
  canSelectCommonId: number[];
  /**
   * Lines of the board that pay a great reward when all their cells are open. `lockIdList`: all cells of the line.
   * `status`: 0 incomplete, 1 complete, 2 its reward was taken.
   */
  superRewardList: Dict<{ index: number; status: number; lockIdList: number[]; reward: CelebrationReward }>;
  allSuperReward: CelebrationReward[];
  /** Nothing reads it. */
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
  /** Draws towards the next chest, and chests that wait. */
  allDrawNum: number;
  boxRewardNum: number;
  /** The usual coins of its shop, and the better ones. */
  coinZiNum: number;
  coinGoldNum: number;
  /** Purchases in its shop. */
  exchangeReward: Dict<number>;
}

/** The carnival: its tasks pay trophies (`giftNum`), which its shop takes. A task's `curTargetNum` is its progress. */
export interface CarnivalInfo {
  /** Number of the round, of ten days, to which the record belongs. */
  curVersion: number;
  giftNum: number;
  task: Dict<{ curTargetNum: number; isGet: boolean }>;
  exchangeReward: Dict<number>;
}

/** Floors of pots to break. */
export interface OpenBoxInfo {
  curVersion: number;
  id: number;
  /** Broken pots. */
  unLockId: number[];
  /** Claimed milestones. */
  getBigReward: number[];
  drawTicket: number;
  floorNum: number;
  lastLoginTime: Time;
  /** Great rewards won on this floor, and pots broken on it. */
  superRewardNum: number;
  drawNum: number;
  /** The key to the next floor was found. */
  isGetKey: boolean;
  /** Nothing reads these two. */
  isRobot: boolean;
  isRole: boolean;
  openBoxSignInfo: ActivitySignState;
}

/** The event in which killed zombies drop a money of its own. */
export interface KillRewardInfo {
  curVersion: number;
  partMoney: number;
  /** Purchases in its shop. */
  rewardGetDt: Dict<number>;
  /** Dropped today. */
  moneyNumOneDay: number;
  moneyNumTime: Time;
}

export interface TurnTableInfo {
  curVersion: number;
  id: number;
  drawCoin: number;
  /** Spins in this run, and of this wheel. */
  allDrawNum: number;
  curDrawNum: number;
  /** Great rewards won on this wheel. */
  superRewardNum: number;
  freeGiftNum: number;
  lastLoginTime: Time;
  /** Slots that were won. */
  curGetList: number[];
  /** All spins of this wheel are made. */
  isCanNext: boolean;
  /** Slots of the wheel, like "1_3": great (1) or common (0), and the index in that list of rewards. */
  curRewardList: string[];
  /** Coins for its shop (`exchangeItem`), and purchases there by offer. */
  turnTableShop: { exchangeItem: number; exchangeReward: Dict<number> };
  /** Spins towards the next chest, and chests that wait. */
  drawNum: number;
  rewardNum: number;
}

/** Record of an event from `configs/drawEvents`. */
export interface DrawEventInfo extends ActivitySignState {
  curVersion: number;
  drawNum: number;
  coinZiNum: number;
  coinGoldNum: number;
  keyNum: number;
  exchangeReward: Dict<number>;
  lastLoginTime: Time;
  /** Draws towards the next chest, and chests that wait. */
  boxDrawNum: number;
  boxRewardNum: number;
}

type DrawEventFields = (typeof DRAW_EVENTS)[keyof typeof DRAW_EVENTS];
/** Events are called by older names here: `openBoxTwoInfo` is the record of `keyDraw`. */
type FieldsByEventName = Record<`${DrawEventFields['name']}Info`, DrawEventInfo> &
  Record<`${DrawEventFields['tasksName']}TaskDt`, ActivityTaskPoints> &
  Record<`${(typeof TASK_EVENT_NAMES)[keyof typeof TASK_EVENT_NAMES]['tasksName']}TaskRecord`, ActivityTaskEntry[]>;

export interface BlindBoxInfo extends ActivitySignState {
  curVersion: number;
  /** Number of finished boards. */
  getAll: number;
  /** The floor on which draws are made, from 1 to 3. The first board begins on the second. */
  floor: number;
  drawNum: number;
  /** Draws that each floor takes on this board, and those made. */
  alltoNextFloorNum: number[];
  allFloorNum: number[];
  /** What was in the opened boxes, by cell. `isGet`: the player has claimed it. */
  getReward: Dict<{ type: number; id: number; num: number; isGet: boolean }>;
  /** Tickets. */
  itemNum: number;
  lastLoginTime: Time;
  getBigReward: number[];
  /** Draws towards the next chest, and chests that wait. */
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
  /** Nothing reads it: the lucky bags (`layer_openBoxThree`) have `openBoxTwoInfo`. */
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

/** How many draws the floors of a new blind-box board take. */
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

/** The ten tasks of a new day. */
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
