import { defines } from '../../configs';
import type { ActivityWindow } from '../gameMgr/features';
import { DAY, type Time } from '../record';
import { hubPart } from './part';

/** Places in `daysControl` of the features that open by it. */
export const gate = {
  carnival: 0,
  discount: 1,
  snakeGift: 3,
  dailyDeal: 4,
  threeDayGift: 5,
  turnTable: 7,
  keyDraw: 8,
  blindBox: 9,
} as const;

/**
 * When activities run. The operator's window is looked at when the game starts, the player's day with every new game
 * day, too: hence two steps each.
 */
export const windows = hubPart({
  /** Whether the player is far enough, by game days or by days on which he could have played. */
  isGateOpen(feature: number): boolean {
    const [mode, day] = this.ad.disanfang.headInfo.daysControl[feature];
    return (mode === 1 ? this.netData.surviveDay : this.mgr_game.playerLoginDay) >= day;
  },

  setWindow(window: ActivityWindow, startTime: Time, days: number): void {
    const passed = this.serverTime - startTime;
    window.startTime = startTime;
    window.isInTime2 = passed > 0 && passed <= days * DAY;
  },

  /** Answers whether the activity is on for this player. */
  setPlayerWindow(window: ActivityWindow, firstDay: number, feature: number): boolean {
    window.isInTime = window.isInTime2 && this.netData.surviveDay >= firstDay && this.isGateOpen(feature);
    return window.isInTime;
  },

  judgeTurnTableStartTime(): void {
    const { turnTableStartTime, turnTableRunTime } = this.ad.disanfang.headInfo;
    this.setWindow(this.mgr_game.turnTableInfo, turnTableStartTime, turnTableRunTime);
    this.judgeTurnTableStartTime2();
  },
  judgeTurnTableStartTime2(): void {
    if (!this.setPlayerWindow(this.mgr_game.turnTableInfo, defines.turnTableStartDay, gate.turnTable)) return;
    this.initTurnTable();
    this.isCanGetTurnTableFree();
  },

  judgeOpenBoxTwoStartTime(): void {
    const { NewcartonTwoStartTime, NewcartonTwoRunTime } = this.ad.disanfang.headInfo;
    this.setWindow(this.mgr_game.openBoxTwoActiveDt, NewcartonTwoStartTime, NewcartonTwoRunTime);
    this.judgeOpenBoxTwoStartTime2();
  },
  judgeOpenBoxTwoStartTime2(): void {
    if (!this.setPlayerWindow(this.mgr_game.openBoxTwoActiveDt, defines.openBoxTwoStartDay, gate.keyDraw)) return;
    this.initOpenBoxTwo();
    this.isCanGetOpenBoxTwoSign();
  },

  judgeOpenBlindBoxStartTime(): void {
    const { openBlindBoxStartTime, openBlindBoxRunTime } = this.ad.disanfang.headInfo;
    this.setWindow(this.mgr_game.blindBoxInfo, openBlindBoxStartTime, openBlindBoxRunTime);
    this.judgeOpenBlindBoxStartTime2();
  },
  judgeOpenBlindBoxStartTime2(): void {
    if (!this.setPlayerWindow(this.mgr_game.blindBoxInfo, defines.openBlindBoxStartDay, gate.blindBox)) return;
    this.initOpenBlindBox();
    this.isCanGetOpenBlindBoxSign();
  },

  /** The chain of small gifts begins anew every day. */
  judgeSnakeGiftStartTime(): void {
    this.mgr_game.snakeGiftActiveDt.isInTime = this.isGateOpen(gate.snakeGift);
    if (!this.mgr_game.snakeGiftActiveDt.isInTime) return;
    if (this.mgr_tool.isToday(this.netData.snakeGiftInfo.lastLoginTime, this.serverTime)) return;
    this.netData.snakeGiftInfo = { getNum: 0, buyGiftIdList: [0], lastLoginTime: this.serverTime };
    this.sendNetData();
  },

  /** Time left of a run, as "1天 02:03:04"; once it is over the window closes. */
  timeLeft(window: ActivityWindow, days: number): string {
    const left = window.startTime + days * DAY - this.serverTime;
    if (left <= 0) window.isInTime = window.isInTime2 = false;
    return this.mgr_tool.setContinuedTime3(left);
  },
  /** Until the midnight that ends so many days, today being the first; in the same form. */
  timeLeftOfDays(days: number): string {
    const now = this.serverTime;
    return this.mgr_tool.setContinuedTime3(this.mgr_tool.getZeroTimInDay(now) + days * DAY - now);
  },
  turnTableTime(): string {
    return this.timeLeft(this.mgr_game.turnTableInfo, this.ad.disanfang.headInfo.turnTableRunTime);
  },
  activeOpenBoxTwoTime(): string {
    return this.timeLeft(this.mgr_game.openBoxTwoActiveDt, this.ad.disanfang.headInfo.NewcartonTwoRunTime);
  },
  /** Of the open box. */
  activeTime(): string {
    return this.timeLeft(this.mgr_game.activeInfo, this.ad.disanfang.headInfo.openBoxRunTime);
  },
  activeOpenBlindBoxTime(): string {
    return this.timeLeft(this.mgr_game.blindBoxInfo, this.ad.disanfang.headInfo.openBlindBoxRunTime);
  },
});
