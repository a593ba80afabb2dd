import type { CommonGetDt } from '../../libs/payloads';
import { enums, STACKABLE_ITEMS, type TopValueType } from '../../configs';
import { settings } from '../../configs/settings';
import { parseReward } from '../gameTool/rewards';
import { addOnce } from '../hub/bags';
import { hubMixin } from '../hub/mixin';
import { DAY, newActivityTasks, newTaskPoints, rewardState, type Time } from '../record';
import { defaultSwitches } from '../platform';
import { trackKind, claimableRewards, type TrackKind, type TrackStep } from '../rewardTracks';
import {
  EVENT_BY_ITEM,
  EVENTS,
  SCHEDULED_EVENTS,
  TASK_EVENTS,
  taskState,
  type EventId,
  type MilestoneEventId,
  type ScheduledEventId,
  type ShopEventId,
  type SignEventId,
  type TaskEventId,
} from './table';

/** An item that a shop sells for event coins or duel points. */
export interface ExchangeGoods {
  id: number;
  reward: CommonGetDt;
  coin: TopValueType;
  price: number;
  taken: number;
  limit: number;
}

/** Start of the first run for events that the settings keep on permanently. */
const FIRST_RUN = Date.parse('2025-01-06T00:00+08:00');

const MAX_TRACK_ORDERS = 20;

/** Value of each item in gems. */
const ITEM_VALUES = new Map<number, number>(Object.values(STACKABLE_ITEMS).map(([id, , , worth]) => [id, worth]));
const gems = (cNum: number): CommonGetDt => ({ cType: enums.commonType.item, cId: enums.topValueType.gem, cNum });

/** Methods shared by all events. `id` is the key of an event in `EVENTS`. */
export const events = hubMixin({
  // Schedule

  isEventOn(id: EventId): boolean {
    return EVENTS[id].isOn(this.mgr_game);
  },

  /**
   * The current run of an event, as scheduled by the operator. If the settings keep the event on, its runs follow each
   * other without a break.
   */
  eventRun(id: ScheduledEventId): { number: number; start: Time; days: number } {
    const { run } = EVENTS[id];
    if (!settings.events.includes(id)) {
      const { headInfo } = this.ad.disanfang;
      const [start, days] = run.times(headInfo);
      return { number: run.number(headInfo), start, days };
    }
    const [, days] = run.times(defaultSwitches());
    const length = (days + (run.shopDaysAfter ?? 0)) * DAY;
    const number = Math.floor((this.serverTime - FIRST_RUN) / length);
    return { number, start: FIRST_RUN + number * length, days };
  },
  isSwitchedOff(id: EventId): boolean {
    return !!EVENTS[id].offByDefault && !settings.events.includes(id);
  },

  /**
   * Opens the events that have begun, and credits unclaimed rewards of those that have ended. Called when the game
   * starts and at midnight.
   */
  openEvents(): void {
    for (const id of SCHEDULED_EVENTS) {
      const { availability } = EVENTS[id];
      if (!availability) continue;
      const { start, days } = this.eventRun(id);
      const passed = this.serverTime - start;
      const state = { startTime: start, isInTime2: passed > 0 && passed <= days * DAY };
      Object.assign(availability.state(this.mgr_game), state);
      if (this.areSwitchesLoaded && passed > days * DAY) this.grantUnclaimed(id);
    }
    this.initKillRewardStartTime();
    this.updateEventAccess();
  },

  /** Updates which events the player has unlocked. Called at the start of each game day. */
  updateEventAccess(): void {
    for (const id of SCHEDULED_EVENTS) {
      const { availability } = EVENTS[id];
      if (!availability) continue;
      const isUnlocked =
        this.netData.surviveDay >= availability.fromDay &&
        (!availability.gatedFeature || this.isFeatureOpen(availability.gatedFeature));
      const state = availability.state(this.mgr_game);
      const wasOn = state.isInTime;
      state.isInTime = state.isInTime2 && this.eventLeft(id) >= 0 && isUnlocked && !this.isSwitchedOff(id);
      if (!state.isInTime) continue;
      availability.prepare(this);
      if (EVENTS[id].sign) this.countEventVisit(id as SignEventId);
      // If an event starts while the player is in the game, that counts as a sign-in.
      if (!wasOn && EVENTS[id].tasks) this.countEventTask(id as TaskEventId, enums.eventTaskType.signIn, 1);
    }
  },

  /** Milliseconds until the end of the run. */
  eventLeft(id: ScheduledEventId): number {
    return EVENTS[id].availability!.state(this.mgr_game).startTime + this.eventRun(id).days * DAY - this.serverTime;
  },
  /**
   * Returns the remaining time, formatted like "1天 02:03:04". Closes the event when no time is left. If it closes too
   * early because the clock was wrong, it opens again later.
   */
  eventTimeLeft(id: Exclude<ScheduledEventId, 'killDrop'>): string {
    const left = this.eventLeft(id);
    if (left <= 0) EVENTS[id].availability!.state(this.mgr_game).isInTime = false;
    return this.mgr_tool.setContinuedTime3(left);
  },

  /** Resets the player's progress in each event whose run has changed. */
  clearActiveDataBySwitch(): void {
    for (const id of SCHEDULED_EVENTS) {
      const { run, tasks } = EVENTS[id];
      const { number } = this.eventRun(id);
      if (run.record(this.netData).curVersion === number) continue;
      this.grantUnclaimed(id);
      run.reset(this.netData, number);
      if (!tasks) continue;
      this.netData[tasks.boxProgressField] = newTaskPoints();
      this.netData[tasks.listField] = newActivityTasks();
    }
  },

  /**
   * Called after a run has ended. Credits rewards that the player has bought or drawn but not claimed. Everything else
   * is lost.
   */
  grantUnclaimed(id: ScheduledEventId): void {
    const { sign, takeUncollected } = EVENTS[id];
    const unclaimed = takeUncollected?.(this) ?? [];
    if (sign?.state(this.netData).superGift) {
      sign.loadRewards?.(this);
      for (const { goal } of this.eventSignInDays(id as SignEventId)) {
        const paid = claimableRewards(this.eventSignInDays(id as SignEventId), trackKind.paid, goal);
        if (paid.length) this.markEventDayClaimed(id as SignEventId, trackKind.paid, goal);
        unclaimed.push(...paid);
      }
    }
    this.grantMissed(this.expiredToGems(unclaimed, id));
  },
  /** Converts tickets and coins of events that have ended to gems of the same value. */
  expiredToGems(rewards: readonly CommonGetDt[], over?: EventId): CommonGetDt[] {
    return rewards.map((reward) => {
      const event = reward.cType === enums.commonType.item && EVENT_BY_ITEM.get(reward.cId as TopValueType);
      if (!event || (event !== over && this.isEventOn(event))) return reward;
      return gems(reward.cNum * (ITEM_VALUES.get(reward.cId) || ITEM_VALUES.get(EVENTS[event].ticket!)!));
    });
  },

  // Daily tasks: ten per event, numbered 0 to 9 and the same in all events

  /** Creates new tasks once a day. */
  renewEventTasks(): void {
    for (const id of TASK_EVENTS) {
      const { listField, boxProgressField } = EVENTS[id].tasks;
      if (this.mgr_tool.isToday(this.netData[boxProgressField].time, this.serverTime)) continue;
      this.netData[listField] = newActivityTasks();
      this.netData[boxProgressField].time = this.serverTime;
      this.sendNetData();
    }
  },

  /** Adds progress to a task in every active event. */
  countTaskInAllEvents(task: number, n: number): void {
    for (const id of TASK_EVENTS) this.countEventTask(id, task, n);
  },
  countEventTask(id: TaskEventId, task: number, n: number): void {
    const entry = this.netData[EVENTS[id].tasks.listField][task];
    if (!this.isEventOn(id) || !entry) return;
    const goal = this.mgr_table.getT_blindBoxTaskConfig()[task + 1].targetNum;
    entry.num = Math.min(entry.num + n, goal);
    if (entry.num === goal && entry.state === taskState.running) {
      entry.state = taskState.done;
      this.gameTool.checkEventBadge(id);
    }
    this.sendNetData();
  },

  /** Marks a task as claimed. */
  markEventTask(id: TaskEventId, task: number): void {
    const entry = this.netData[EVENTS[id].tasks.listField][task];
    if (!entry) return;
    entry.state = taskState.claimed;
    this.gameTool.checkEventBadge(id);
    this.sendNetData();
  },

  /** Adds points towards the next box. Fills at most one box per call and keeps the remaining points. */
  addEventPoints(id: TaskEventId, points: number): void {
    const { boxProgressField: field, perBox } = EVENTS[id].tasks;
    const record = this.netData[field];
    record.vitality += points;
    if (record.vitality >= perBox) {
      record.num++;
      record.vitality -= perBox;
    }
    this.emit('onUpdateOpenBoxTaskLiveness');
    this.sendNetData();
  },
  /** Called after the contents of the boxes have been claimed. */
  emptyTaskBoxes(id: TaskEventId): void {
    this.netData[EVENTS[id].tasks.boxProgressField].num = 0;
    this.emit('onUpdateOpenBoxTaskLiveness');
    this.sendNetData();
  },

  // Chests that the player earns with draws

  countDrawsForChest(id: TaskEventId, n: number): void {
    const { record: recordOf, drawsField, waitingField, drawsPerChest } = EVENTS[id].chest;
    const record = recordOf(this.netData) as Record<string, number>;
    record[drawsField] += n;
    if (record[drawsField] >= drawsPerChest) {
      record[waitingField]++;
      record[drawsField] -= drawsPerChest;
    }
    this.sendNetData();
  },
  /** Draws towards the next chest, number of draws per chest, and number of unopened chests. */
  eventChest(id: TaskEventId): { draws: number; drawsPerChest: number; waiting: number } {
    const { record: recordOf, drawsField, waitingField, drawsPerChest } = EVENTS[id].chest;
    const record = recordOf(this.netData) as Record<string, number>;
    return { draws: record[drawsField], drawsPerChest, waiting: record[waitingField] };
  },
  /** Called after the contents of the chests have been claimed. */
  emptyDrawChests(id: TaskEventId): void {
    const { record: recordOf, waitingField } = EVENTS[id].chest;
    (recordOf(this.netData) as Record<string, number>)[waitingField] = 0;
    this.sendNetData();
  },

  // Sign-in rewards, free and paid

  /**
   * Unlocks the rewards of one more day whenever the player signs in on a new day. The first day is unlocked from the
   * start.
   */
  countEventVisit(id: SignEventId): void {
    const record = EVENTS[id].sign.recordWithLoginTime(this.netData);
    const isFirst = !record.lastLoginTime;
    if (this.mgr_tool.isToday(record.lastLoginTime, this.serverTime)) return;
    record.lastLoginTime = this.serverTime;
    if (!isFirst) this.openNextSignInDay(id);
  },
  eventSignInDays(id: SignEventId): TrackStep[] {
    const { sign } = EVENTS[id];
    const { signDay } = sign.state(this.netData);
    return Array.from({ length: sign.days(this) }, (_, i) => {
      const [free, ...paid] = sign.rewards(this, i + 1);
      return { goal: i + 1, isReached: i < signDay, free: [free], paid };
    });
  },
  openNextSignInDay(id: SignEventId): void {
    EVENTS[id].sign.openNextDay(this);
    this.eventTrackChanged();
  },
  unlockPaidEventTrack(id: SignEventId): void {
    const { sign } = EVENTS[id];
    if (sign.state(this.netData).superGift) return;
    sign.unlockPaid(this);
    this.eventTrackChanged();
  },
  /** Records which run of the event an order for the paid rewards belongs to. */
  noteTrackOrder(id: SignEventId, gameOrder: string): void {
    const { trackOrders } = this.netData;
    // Drop the oldest entries. They are rarely needed, because most of these orders were never paid.
    for (const old of Object.keys(trackOrders).slice(0, 1 - MAX_TRACK_ORDERS)) delete trackOrders[old];
    trackOrders[gameOrder] = EVENTS[id].run.record(this.netData).curVersion;
    this.sendNetData();
  },
  isTrackOfThisRun(id: SignEventId, gameOrder?: string | null): boolean {
    const run = this.netData.trackOrders[gameOrder ?? ''];
    return this.isEventOn(id) && (run === undefined || run === EVENTS[id].run.record(this.netData).curVersion);
  },
  /** Marks the free reward or the paid rewards of a day as claimed. */
  markEventDayClaimed(id: SignEventId, track: TrackKind, day: number): void {
    EVENTS[id].sign.markClaimed(this, track, day);
    this.eventTrackChanged();
    this.emit('upDateCelebrateSignRed');
  },
  /** Refreshes open screens and saves the game. */
  eventTrackChanged(): void {
    this.emit('upDateOpenBoxSignStatus');
    this.emit('upDateOpenBoxTwoSignStatus');
    this.sendNetData();
  },

  // Shops

  eventShopGoods(id: ShopEventId): ExchangeGoods[] {
    const { rows, takenCounts, coins } = EVENTS[id].shop;
    const counts = takenCounts(this.netData);
    const sorted = Object.entries(rows(this.mgr_table)).sort(([, a], [, b]) => (b.sort ?? 0) - (a.sort ?? 0));
    return sorted.map(([key, { reward, costNum, exchangeNum }]) => {
      const [, coin, price] = typeof costNum === 'number' ? [0, coins[0], costNum] : costNum;
      return {
        id: Number(key),
        reward: parseReward(reward.join('_')),
        coin: coin as TopValueType,
        price,
        taken: counts[key] ?? 0,
        limit: exchangeNum,
      };
    });
  },
  countExchange(id: ShopEventId, row: number): void {
    const counts = EVENTS[id].shop.takenCounts(this.netData);
    counts[row] = (counts[row] ?? 0) + 1;
    this.sendNetData();
  },

  // Milestones: rewards for reaching a certain number of draws or completed floors

  /** The visible milestones. Later ones appear as the player gets closer to them. */
  eventMilestones(id: MilestoneEventId): TrackStep[] {
    const { all, progress: progressOf, claimedGoals, visibleUpTo } = EVENTS[id].milestones;
    const progress = progressOf(this.netData);
    const last = visibleUpTo.find(([below]) => progress < below)?.[1] ?? Infinity;
    const steps = all(this.mgr_game).map((text) => {
      const [first, ...reward] = text.split('_');
      const goal = Number(first);
      const isReached = goal <= progress;
      const unclaimed = isReached ? rewardState.claimable : rewardState.locked;
      const state = claimedGoals(this.netData).includes(goal) ? rewardState.claimed : unclaimed;
      return { goal, isReached, free: [{ reward: parseReward(reward.join('_')), state }], paid: [] };
    });
    return steps.filter(({ goal }) => goal <= last);
  },
  /** Marks a milestone as claimed. */
  markMilestoneClaimed(id: MilestoneEventId, goal: number): void {
    const { claimedGoals, changeEvent } = EVENTS[id].milestones;
    addOnce(claimedGoals(this.netData), goal);
    if (changeEvent) this.emit(changeEvent as 'upDateFloorRewardRed');
    this.sendNetData();
  },
  /**
   * Position of the first claimable milestone, starting at 1. If there is none, the position of the last claimed one,
   * or 0.
   */
  milestoneToShow(id: MilestoneEventId): number {
    const states = this.eventMilestones(id).map(({ free }) => free[0].state);
    const waiting = states.indexOf(rewardState.claimable);
    return 1 + (waiting >= 0 ? waiting : states.lastIndexOf(rewardState.claimed));
  },
});
