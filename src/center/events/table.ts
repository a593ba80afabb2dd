import {
  defines,
  toRecord,
  enums,
  DRAW_EVENT_IDS,
  DRAW_EVENTS,
  eventSwitchesOf,
  type DrawEventId,
  type GatedFeature,
  type ScreenWithoutArgs,
  type TopValueType,
} from '../../configs';
import type { BusEvent } from '../../libs/Emitter';
import type { CommonGetDt } from '../../libs/payloads';
import type { TableMgr } from '../../libs/TableMgr';
import type { ColorIcon } from '../../ui';
import type { GD } from '../GD';
import type { ActivityWindow } from '../gameMgr/features';
import type { GameMgr } from '../gameMgr/GameMgr';
import type { BusEventWithoutArgs, BadgeFlag } from '../gameTool/badges';
import type { HeadInfo } from '../platform';
import {
  DAY,
  newBlindBoxInfo,
  newCelebrationInfo,
  newDrawEventInfo,
  newKillRewardInfo,
  newOpenBoxInfo,
  newTurnTableInfo,
  type ActivitiesRecord,
  type Dict,
  type DrawEventInfo,
  type NetData,
  type Time,
} from '../record';
import { usualSignTrack, celebrationTrack, type SignTrack } from './signTrack';

/** Events with daily tasks, and with chests that players earn with draws. */
export type TaskEventId = 'turnTable' | 'blindBox' | 'celebration' | DrawEventId;
export type TicketEventId = TaskEventId | 'openBox';
export type SignEventId = 'blindBox' | 'openBox' | 'celebration' | DrawEventId;
export type MilestoneEventId = 'blindBox' | 'openBox' | 'celebration';
export type ShopEventId = TaskEventId | 'carnival' | 'killDrop';
export type EventId = ShopEventId | 'openBox';
/** Events whose runs the operator schedules. The carnival restarts automatically. */
export type ScheduledEventId = Exclude<EventId, 'carnival'>;

/** State of a task. `over` means that the event ended before the task was completed. */
export const taskState = { running: 0, done: 1, claimed: 2, over: 3 } as const;

interface EventAvailability {
  state(game: GameMgr): ActivityWindow;
  /**
   * First game day on which players see the event. For events with a `gatedFeature`, the operator can set a later day.
   */
  fromDay: number;
  gatedFeature?: GatedFeature;
  /** Loads the event's data. Called by `updateEventAccess` while the event is active. */
  prepare(gd: GD): void;
}

/**
 * A run of an event. The operator sets its number and its times. At the start of each run, the player's progress in the
 * event is reset.
 */
interface EventRun {
  number(switches: HeadInfo): number;
  times(switches: HeadInfo): readonly [start: Time, days: number];
  record(netData: NetData): { curVersion: number };
  reset(netData: NetData, run: number): void;
  /** Number of days for which the shop stays open after the end. */
  shopDaysAfter?: number;
}

/** Ten tasks per day. They give gems and points, and the points fill boxes that contain tickets. */
interface EventTaskRules {
  /** Fields of the save: the list of tasks, and the points with the number of filled boxes. */
  listField: Extract<keyof ActivitiesRecord, `${string}TaskRecord`>;
  boxProgressField: Extract<keyof ActivitiesRecord, `${string}TaskDt`>;
  /** Number of points per box. */
  perBox: number;
  /** The item that represents the points. */
  pointItem: TopValueType;
  /** Bus events that are emitted when the screen with the tasks closes. */
  onClose: readonly BusEvent[];
}

/** A chest with tickets for every `drawsPerChest` draws. */
interface EventChest {
  drawsPerChest: number;
  tickets: number;
  record(netData: NetData): object;
  /** Fields of the record: the number of draws towards the next chest, and the number of unopened chests. */
  drawsField: string;
  waitingField: string;
}

interface EventShopRules {
  rows(tables: TableMgr): Readonly<Record<string, EventShopRow>>;
  /** Number of purchases by row. */
  takenCounts(netData: NetData): Dict<number>;
  /** Items that the shop accepts as coins. */
  coins: readonly TopValueType[];
  /** Toast for players with too few coins. */
  tooFewTip?: string;
  onClose: readonly BusEvent[];
}
interface EventShopRow {
  reward: readonly [kind: number, id: number, n: number];
  /** Price: an amount of the shop's first coin, or [ignored, coin, amount]. */
  costNum: number | readonly [number, number, number];
  /** Maximum number of purchases per player. */
  exchangeNum: number;
  /** Rows with a larger value are listed first. */
  sort?: number;
}

/**
 * Rewards for reaching a certain number of draws or completed floors. For example, "50_7_5_100" gives the reward
 * "7_5_100" at 50.
 */
interface EventMilestones {
  all(game: GameMgr): readonly string[];
  progress(netData: NetData): number;
  claimedGoals(netData: NetData): number[];
  /** While the progress is below the first number, only milestones up to the second number are visible. */
  visibleUpTo: readonly (readonly [progress: number, last: number])[];
  changeEvent?: BusEvent;
}

interface EventBadge {
  /** The flag that stores whether the badge is visible. Only older events have one. */
  flag?: BadgeFlag;
  changeEvent: BusEventWithoutArgs;
  /** Whether the badge also appears after the event. Completed tasks can be claimed until the next run begins. */
  alsoWhenOver?: boolean;
  /** Whether anything apart from tasks and sign-in rewards can be claimed. */
  isWaiting?(gd: GD): boolean;
}

/** A button at the side of the camp. */
export interface CampButton {
  name: string;
  text: string;
  icon: ColorIcon;
  opens: ScreenWithoutArgs;
  side: 'left' | 'right';
}

interface GameEvent {
  title: string;
  /** Set for events that only run if the settings list them, whatever the operator's schedule says. */
  offByDefault?: boolean;
  isOn(game: GameMgr): boolean;
  entry: CampButton;
  badge?: EventBadge;
  /** The item that a draw costs. */
  ticket?: TopValueType;
  availability?: EventAvailability;
  run?: EventRun;
  tasks?: EventTaskRules;
  chest?: EventChest;
  sign?: SignTrack;
  shop?: EventShopRules;
  milestones?: EventMilestones;
  /** Products that are sold only during the event. */
  gifts: readonly string[];
  /** Returns rewards that were drawn but not collected, and marks them as collected. */
  takeUncollected?(gd: GD): CommonGetDt[];
}

type Has<Id, Those, Part extends keyof GameEvent> = Id extends Those ? Required<Pick<GameEvent, Part>> : unknown;

type Events = {
  readonly [Id in EventId]: GameEvent &
    Has<Id, ScheduledEventId, 'run'> &
    Has<Id, TicketEventId, 'ticket'> &
    Has<Id, TaskEventId, 'tasks' | 'chest'> &
    Has<Id, SignEventId, 'sign'> &
    Has<Id, ShopEventId, 'shop'> &
    Has<Id, MilestoneEventId, 'milestones'>;
};

const item = enums.topValueType;
const DEFAULT_CHEST = { drawsPerChest: 350, tickets: 60, waitingField: 'boxRewardNum' };
/** `visibleUpTo` of events whose milestones count draws. */
const VISIBLE_DRAW_MILESTONES = [
  [600, 700],
  [1300, 1400],
  [1800, 2000],
] as const;

/** Creates an event from `configs/drawEvents`. */
function createDrawEvent(id: DrawEventId): Events[DrawEventId] {
  const { title, button, screen, name, tasksName, ticket, coins, point, trackProducts, gifts } = DRAW_EVENTS[id];
  const [number, start, days] = eventSwitchesOf(id);
  const [product, secondProduct] = trackProducts as readonly [string, string?];
  /** Only the first event of this kind has a badge flag and an opening day that the operator can set. */
  const isOld = id === 'keyDraw';
  const infoOf = (netData: NetData): DrawEventInfo => netData[`${name}Info`];
  return {
    title,
    isOn: (game) => game.drawEventStates[id].isInTime,
    entry: { name: `btn_${name}`, text: button, icon: id, opens: screen, side: 'left' },
    badge: { changeEvent: 'onUpdateOpenBoxTwoRed', flag: isOld ? 'isShowOpenBoxTwoRed' : undefined },
    availability: {
      state: (game) => game.drawEventStates[id],
      fromDay: defines.openBoxTwoStartDay,
      gatedFeature: isOld ? 'keyDraw' : undefined,
      prepare: (gd) => gd.initDrawEvent(id),
    },
    run: {
      number: (switches) => switches[number],
      times: (switches) => [switches[start], switches[days]],
      record: infoOf,
      reset(netData, run) {
        Object.assign(infoOf(netData), newDrawEventInfo(run, 0));
        for (const name of [ticket, ...coins]) delete netData.stock[item[name]];
      },
    },
    ticket: item[ticket],
    tasks: {
      listField: `${tasksName}TaskRecord`,
      boxProgressField: `${tasksName}TaskDt`,
      perBox: 300,
      pointItem: item[point],
      onClose: ['upDateOpenBoxTaskRed'],
    },
    chest: { ...DEFAULT_CHEST, record: infoOf, drawsField: 'boxDrawNum' },
    sign: usualSignTrack(
      { product, secondProduct, dayPrice: defines.openBoxTwoSignCost, recordWithLoginTime: infoOf },
      infoOf,
      (game) => game.drawEventStates[id],
      (gd) => gd.initDrawEvent(id),
    ),
    shop: {
      rows: (tables) => tables.drawEventTables(id).shop,
      takenCounts: (netData) => infoOf(netData).exchangeReward,
      coins: coins.map((coin) => item[coin]),
      onClose: ['upDateTurnTableTicket'],
    },
    gifts,
  };
}

/** All events. Those in `configs/drawEvents` are added automatically. Any other event needs a row here and a screen. */
export const EVENTS: Events = {
  turnTable: {
    title: '幸运转盘',
    isOn: (game) => game.turnTableInfo.isInTime,
    entry: { name: 'btn_turnTable', text: '转盘', icon: 'wheel', opens: 'layer_turnTable', side: 'left' },
    badge: {
      flag: 'isShowTurnTableRed',
      changeEvent: 'onUpdateTurnTableRed',
      isWaiting: (gd) => gd.netData.turnTableInfo.freeGiftNum >= 1,
    },
    availability: {
      state: (game) => game.turnTableInfo,
      fromDay: defines.turnTableStartDay,
      gatedFeature: 'turnTable',
      prepare(gd) {
        gd.initTurnTable();
        gd.isCanGetTurnTableFree();
      },
    },
    run: {
      number: (switches) => switches.turnTableNum,
      times: (switches) => [switches.turnTableStartTime, switches.turnTableRunTime],
      record: (netData) => netData.turnTableInfo,
      reset: (netData, run) => (netData.turnTableInfo = newTurnTableInfo(run)),
    },
    ticket: item.turnTabelCoin,
    tasks: {
      listField: 'turnTableTaskRecord',
      boxProgressField: 'turnTableTaskDt',
      perBox: 300,
      pointItem: item.turnTablePoint,
      onClose: ['upDateTurnTableTaskRed', 'updateTurnTableRewardNum'],
    },
    chest: {
      drawsPerChest: 175,
      tickets: 30,
      record: (netData) => netData.turnTableInfo,
      drawsField: 'drawNum',
      waitingField: 'rewardNum',
    },
    shop: {
      rows: (tables) => tables.getT_turnTableShopConfig(),
      takenCounts: (netData) => netData.turnTableInfo.turnTableShop.exchangeReward,
      coins: [item.turnTableShopStar],
      onClose: ['upDateTurnTableTicket'],
    },
    gifts: defines.turnTableGiftList,
  },

  ...toRecord(DRAW_EVENT_IDS, createDrawEvent),

  blindBox: {
    title: '惊喜盲盒',
    isOn: (game) => game.blindBoxInfo.isInTime,
    entry: { name: 'btn_openBlindBox', text: '盲盒', icon: 'dice', opens: 'layer_openBlindBox', side: 'left' },
    badge: {
      flag: 'isShowOpenBlindBoxRed',
      changeEvent: 'onUpdateOpenBlindBoxRed',
      isWaiting: (gd) => Object.values(gd.netData.openBlindBoxDt.getReward).some(({ isGet }) => !isGet),
    },
    availability: {
      state: (game) => game.blindBoxInfo,
      fromDay: defines.openBlindBoxStartDay,
      gatedFeature: 'blindBox',
      prepare: (gd) => gd.initOpenBlindBox(),
    },
    run: {
      number: (switches) => switches.openBlindBoxNum,
      times: (switches) => [switches.openBlindBoxStartTime, switches.openBlindBoxRunTime],
      record: (netData) => netData.openBlindBoxDt,
      reset: (netData, run) => (netData.openBlindBoxDt = newBlindBoxInfo(run, 0)),
    },
    ticket: item.blindBoxTicket,
    tasks: {
      listField: 'blindBoxTaskRecord',
      boxProgressField: 'blindBoxTaskDt',
      perBox: 300,
      pointItem: item.blindBoxPoint,
      onClose: ['upDateActiveTime', 'upDateBlindBoxTaskRed'],
    },
    chest: { ...DEFAULT_CHEST, record: (netData) => netData.openBlindBoxDt, drawsField: 'allDrawNum' },
    sign: usualSignTrack(
      {
        product: defines.openBlindBoxSignGift,
        dayPrice: defines.openBoxTwoSignCost,
        recordWithLoginTime: (netData) => netData.openBlindBoxDt,
      },
      (netData) => netData.openBlindBoxDt,
      (game) => game.blindBoxInfo,
      (gd) => gd.initOpenBlindBoxReward(),
    ),
    shop: {
      rows: (tables) => tables.getT_blindBoxShopConfig(),
      takenCounts: (netData) => netData.openBlindBoxDt.exchangeReward,
      coins: [item.blindBoxZiCoin, item.blindBoxGoldCoin],
      onClose: ['upDateTurnTableTicket', 'upDateActiveTime'],
    },
    milestones: {
      all: (game) => game.blindBoxInfo.spReward,
      progress: (netData) => netData.openBlindBoxDt.drawNum,
      claimedGoals: (netData) => netData.openBlindBoxDt.getBigReward,
      visibleUpTo: VISIBLE_DRAW_MILESTONES,
    },
    gifts: defines.openBlindBoxGiftList,
    takeUncollected({ netData: { openBlindBoxDt } }) {
      const open = Object.values(openBlindBoxDt.getReward).filter(({ isGet }) => !isGet);
      for (const box of open) box.isGet = true;
      return open.map(({ type, id, num }) => ({ cType: type, cId: id, cNum: num }));
    },
  },

  carnival: {
    title: '嘉年华',
    isOn: (game) => game.isInCarnivalTime,
    entry: { name: 'btn_carnival', text: '嘉年华', icon: 'tent', opens: 'layer_carnival', side: 'right' },
    badge: {
      flag: 'isCanCarnivalTask',
      changeEvent: 'onUpdateCarnival_cb',
      alsoWhenOver: true,
      isWaiting: (gd) => gd.isCarnivalTaskDone(),
    },
    shop: {
      rows: (tables) => tables.getT_carnivalRewardConfig(),
      takenCounts: (netData) => netData.carnivalInfo.exchangeReward,
      coins: [item.gift],
      onClose: [],
    },
    gifts: defines.carnivalGiftList,
  },

  celebration: {
    title: '庆典',
    offByDefault: true,
    isOn: (game) => game.celebrationWindow.isInTime,
    entry: { name: 'btn_celebrate', text: '庆典', icon: 'celebrate', opens: 'layer_celebrations', side: 'right' },
    badge: {
      flag: 'isCanShowCelebrationRed',
      changeEvent: 'onUpdateCelebrateSignIn',
      isWaiting: (gd) => gd.gameTool.isHaveCelebrateDrawRed(),
    },
    availability: {
      state: (game) => game.celebrationWindow,
      fromDay: defines.celebrationStarDay,
      gatedFeature: 'celebration',
      prepare: (gd) => gd.initCelebrationInfo(),
    },
    run: {
      number: (switches) => switches.qingdNum,
      times: (switches) => [switches.qingdTime, defines.celebrateTime / DAY],
      record: (netData) => netData.celebrationInfo,
      reset: (netData, run) => (netData.celebrationInfo = newCelebrationInfo(run)),
    },
    ticket: item.ticket,
    tasks: {
      listField: 'celebrationTaskRecord',
      boxProgressField: 'celebrationBoxTaskDt',
      perBox: 100,
      pointItem: item.celebrationPoint,
      onClose: ['upDateTurnTableTicket', 'upDateCelerationTaskRed'],
    },
    chest: { ...DEFAULT_CHEST, record: (netData) => netData.celebrationInfo, drawsField: 'allDrawNum' },
    sign: celebrationTrack({
      product: defines.celebrateSignGift,
      dayPrice: defines.celebrateSignCost,
      recordWithLoginTime: (netData) => netData.celebrationInfo,
    }),
    shop: {
      rows: (tables) => tables.getT_celebrationShopConfig(),
      takenCounts: (netData) => netData.celebrationInfo.exchangeReward,
      coins: [item.celebrationSilverCoin, item.celebrationGoldCoin],
      onClose: ['upDateTurnTableTicket'],
    },
    milestones: {
      all: (game) => game.allFloorReward,
      progress: (netData) => netData.celebrationInfo.drawNum,
      claimedGoals: (netData) => netData.celebrationInfo.getFloorReward,
      visibleUpTo: VISIBLE_DRAW_MILESTONES,
      changeEvent: 'upDateFloorRewardRed',
    },
    gifts: defines.celebrateGiftList,
    takeUncollected({ netData: { celebrationInfo } }) {
      const complete = Object.values(celebrationInfo.superRewardList).filter(({ status }) => status === 1);
      // 2 means claimed.
      for (const line of complete) line.status = 2;
      return complete.map(({ reward: { type, id, num } }) => ({ cType: type, cId: id, cNum: num }));
    },
  },

  openBox: {
    title: '砸罐子',
    offByDefault: true,
    isOn: (game) => game.activeInfo.isInTime,
    entry: { name: 'btn_openBox', text: '砸罐子', icon: 'pot', opens: 'layer_openBox', side: 'right' },
    badge: {
      flag: 'isShowOpenBoxRed',
      changeEvent: 'onUpdateOpenBoxSignRed',
      isWaiting: (gd) => gd.gameTool.hasClaimableMilestone('openBox'),
    },
    ticket: item.openBoxHammer,
    availability: {
      state: (game) => game.activeInfo,
      fromDay: defines.openBoxStartDay,
      prepare: (gd) => gd.initOpenBox(),
    },
    run: {
      number: (switches) => switches.openBoxNum,
      times: (switches) => [switches.openBoxStartdTime, switches.openBoxRunTime],
      record: (netData) => netData.openBoxInfo,
      reset: (netData, run) => (netData.openBoxInfo = newOpenBoxInfo(run)),
    },
    sign: usualSignTrack(
      {
        product: defines.openBoxSignGift,
        dayPrice: defines.openBoxSignCost,
        recordWithLoginTime: (netData) => netData.openBoxInfo,
      },
      (netData) => netData.openBoxInfo.openBoxSignInfo,
      (game) => game.activeInfo,
      (gd) => gd.initOpenBoxReward(),
    ),
    milestones: {
      all: (game) => game.activeInfo.spReward,
      progress: (netData) => netData.openBoxInfo.floorNum,
      claimedGoals: (netData) => netData.openBoxInfo.getBigReward,
      visibleUpTo: [[40, 50]],
      changeEvent: 'upDateFloorRewardRed',
    },
    gifts: defines.openBoxGiftList,
  },

  /** Zombies drop paper cuttings. */
  killDrop: {
    title: '剪纸换好礼',
    offByDefault: true,
    isOn: (game) => game.killRewardActivityInfo.isStart2,
    entry: { name: 'btn_killReward', text: '剪纸', icon: 'zombie', opens: 'layer_killRewardPart', side: 'right' },
    run: {
      number: (switches) => switches.NewhuntTwoNum,
      times: (switches) => [switches.NewhuntTwoStartTime, switches.NewhuntTwoRunTime],
      record: (netData) => netData.killRewardInfo,
      reset: (netData, run) => (netData.killRewardInfo = newKillRewardInfo(run)),
      shopDaysAfter: 1,
    },
    shop: {
      rows: (tables) => tables.getT_killActionChange(),
      takenCounts: (netData) => netData.killRewardInfo.rewardGetDt,
      coins: [item.partKillReward],
      tooFewTip: enums.tipStr.killPartMoneyNotEnough,
      onClose: [],
    },
    gifts: defines.killGiftList,
  },
};

export const EVENT_IDS = Object.keys(EVENTS) as EventId[];
export const SCHEDULED_EVENTS = EVENT_IDS.filter((id): id is ScheduledEventId => !!EVENTS[id].run);
export const TASK_EVENTS = EVENT_IDS.filter((id): id is TaskEventId => !!EVENTS[id].tasks);

/**
 * Maps each ticket and coin to its event. Throws if two events share an item, because players would lose it whenever
 * either event restarts.
 */
export function indexEventItems(
  events: Readonly<Record<string, Pick<GameEvent, 'ticket' | 'shop'>>>,
): Map<TopValueType, EventId> {
  const owners = new Map<TopValueType, EventId>();
  for (const [id, { ticket, shop }] of Object.entries(events)) {
    for (const type of [...(ticket ? [ticket] : []), ...(shop?.coins ?? [])]) {
      const other = owners.get(type);
      if (other && other !== id) {
        const name = Object.entries(item).find(([, number]) => number === type)?.[0];
        throw new Error(`the events ${other} and ${id} share the item ${name}`);
      }
      owners.set(type, id as EventId);
    }
  }
  return owners;
}
// The ticket for the key draw has a second item id.
export const EVENT_BY_ITEM = indexEventItems(EVENTS).set(item.openBoxTwoKey, 'keyDraw');
