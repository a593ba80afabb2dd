import { CHALLENGE_NUMBERS, defines } from '../../configs';
import { DAY, type MonthCardState } from '../record';
import { CARD_DAYS, DISCOUNT_DAYS, FUND_STEPS } from '../offers/funds';
import { hubMixin } from './mixin';
import { SPRING_ATTEMPTS } from './seasons';

/** Milliseconds in which a serum grows back. */
const { recoverPowerTime2: SERUM_INTERVAL } = defines;
/** Days on which a three-day gift pays. */
const GIFT_DAYS = 3;
/** Days of play for which all cards of the daily deal are bought at once. */
const DEAL_DAYS = 7;

/** Whether both times are on the same date of the device's calendar. */
const isSameDate = (a: number, b: number): boolean => new Date(a).toDateString() === new Date(b).toDateString();
/** Whether it is a later date than that of the stamp. A clock that was set back doesn't count as a new day. */
export const isNewDeviceDay = (stamp: number, now: number): boolean => now > stamp && !isSameDate(stamp, now);

/**
 * Everything that changes with time: daily and weekly resets, cards that run out. Each may be called at any time: what
 * isn't due is skipped.
 */
export const days = hubMixin({
  initPlayerLoginDay(): void {
    this.mgr_game.playerLoginDay = this.mgr_tool.sixDayStartNum(this.netData.xxxxxfirstLoginTime, this.serverTime);
  },

  // Sign-in, tasks, attempts

  initSixDayTaskRecord(): void {
    if (this.netData.firstSignInTime) return;
    for (const counter of Object.values(this.enums.sixDayTaskType)) this.netData.sixDayActivityDt[counter] = 0;
  },

  recordFirstSignIn(): void {
    this.netData.firstSignInTime ||= this.serverTime;
  },

  /** Makes the day's sign-in gift and prop keys claimable, and begins a new week of gifts after the seventh. */
  isCanGetSignIn(): void {
    const { signInRecord, propEquityCard } = this.netData;
    const now = this.serverTime;
    if (!this.mgr_tool.isToday(signInRecord.lastRecord, now)) {
      signInRecord.num = 1;
      signInRecord.lastRecord = now;
      if (propEquityCard.num > 0) propEquityCard.isCanGet = true;
    }
    if (signInRecord.signInnum >= 7 && signInRecord.num === 1) {
      signInRecord.signInnum = 0;
      this.netData.isFirstSignWeek = false;
    }
  },

  /** A new date on the device and in the game's calendar: changing the time zone doesn't bring a new day. */
  isNewDay(stamp: number): boolean {
    return isNewDeviceDay(stamp, this.serverTime) && !this.mgr_tool.isToday(stamp, this.serverTime);
  },

  /** Counts today's visit for the newcomers' days and the events. */
  countLogin(): void {
    this.initSixDayTaskLoad();
    this.addSixDaySignIn();
    this.countTaskInAllEvents(this.enums.eventTaskType.signIn, 1);
  },
  /** Once a day. The day's purchases of discount gifts are counted anew, too. */
  addSixDaySignIn(): void {
    const { netData } = this;
    const now = this.serverTime;
    if (!this.isNewDay(netData.signInRecordTime)) return;
    this.addSixDayTask(this.enums.sixDayTaskType.signIn, 1);
    netData.discountGift = {};
    netData.signInRecordTime = now;
  },

  /** New daily tasks; in a new week also new weekly ones, and products with a weekly limit can be bought again. */
  resetDaily(): void {
    const { netData } = this;
    const { liveness } = netData;
    const now = this.serverTime;
    if (now > liveness.lastWeekRecord && !this.mgr_tool.isSameWeek(liveness.lastWeekRecord, now)) {
      liveness.weekL = 0;
      liveness.lastWeekRecord = now;
      netData.weekGetRecord = [];
      netData.boughtThisWeek = {};
      this.initweekTask();
    }
    if (this.isNewDay(liveness.lastDayRecord)) {
      liveness.dailyL = 0;
      liveness.lastDayRecord = now;
      netData.dayilyGetRecord = [];
      this.initDayTask();
    }
  },

  /** Resets the daily attempts of the modes, except the ladders, and other daily limits. */
  updateGameModeByDay(): void {
    const { netData } = this;
    const now = this.serverTime;
    if (this.mgr_tool.isToday(netData.gameMode1Dt.lastTime, now)) return;
    const challenges = CHALLENGE_NUMBERS.map((number) => netData[`gameMode${number}Dt`]);
    for (const mode of [...challenges, netData.gameModeEndLessDt]) {
      mode.curUseNum = 0;
      mode.lastTime = now;
    }
    netData.newYearBossTest.curUseNum = SPRING_ATTEMPTS;
    netData.newYearBossTest.lastTime = now;
    netData.hardFreeNum = this.defines.hardFreeNum;
    netData.hardQuickNum = 20;
    netData.lookAirFlyNum = 0;
    netData.refineGfitLimit = [0, 0];
  },

  /** Begins a new day while the game is running. */
  beginDayIfDue(): void {
    if (!this.hasDayChanged()) return;
    this.beginDay();
    this.renewEventTasks();
    this.countLogin();
    this.updateOffersForToday();
    this.resetDiscountGiftTime();
    this.mgr_game.updateDay();
    this.gameTool.isHaveRed_task();
    this.gameTool.upDateCarnivalRedPoint();
    this.gameTool.isHaveEndlessRed();
    // Open screens may still show yesterday's attempts.
    for (const event of ['upDateChallengeNum', 'onUpDateEndLess', 'onUpdateMapRed'] as const) this.emit(event);
    this.emit('onUpdateDayTime');
    this.emit('onUpdateSignIn', this.netData.signInRecord.signInnum);
  },

  /** Resets the shop's refreshes for a video, once a day. */
  isCanRefreTimeShop(): void {
    if (this.mgr_tool.isToday(this.netData.refreshRefreShopTime, this.serverTime)) return;
    this.netData.refreshRefreShopTime = this.serverTime;
    this.updateRefreshShopNum(0);
  },
  resetFreeVideoGacha(): void {
    const now = this.serverTime;
    for (const [crate, { lastTime }] of this.netData.videoGachaTimeList.entries()) {
      if (!this.mgr_tool.isToday(lastTime, now)) this.setFreeDrawsUsed(crate, 0, now);
    }
  },

  // Offers

  /**
   * Every second while it is on: shows the time left, and ends it when none is left. The next round comes with
   * `beginDay`, at midnight or at the next start of the game.
   */
  isCanDoTaskTime(): void {
    this.emit('upDateCarnivalShowTime');
    if (this.carnivalTimeLeft() > 0) return;
    // The device's clock may be wrong: the server's decides.
    this.mgr_game.isInCarnivalTime = false;
    this.withServerTime(() => {
      this.initCarnivalTime();
      this.emit('upDateCarnivalInfo_cb');
    });
  },

  /** Each day that has passed allows one more claim of a bought three-day gift. */
  isCanAddThreeDayGift(): void {
    const { giftFlag, canGetNum, overGetNum, lastTime } = this.netData.threeDayGift;
    const now = this.serverTime;
    for (let gift = 0; gift < giftFlag.length; gift++) {
      if (!giftFlag[gift]) continue;
      const passed = Math.max(this.mgr_tool.costDay(lastTime[gift], now), 0);
      canGetNum[gift] += Math.min(passed, GIFT_DAYS - overGetNum[gift] - canGetNum[gift]);
      lastTime[gift] = now;
      this.sendNetData();
    }
  },

  /** Begins a new day of the daily deal. Bought cards that weren't claimed are credited. */
  isCanAddDailyDealGift(): void {
    const deal = this.netData.dailyDealInfo;
    const now = this.serverTime;
    if (!this.mgr_tool.costDay(deal.lastLoginTime, now)) return;
    this.grantMissed(this.missedDailyDeals());
    if (deal.isBuyAll && ++deal.dayNum >= DEAL_DAYS) {
      deal.isBuyAll = false;
      deal.dayNum = 0;
    }
    deal.buyGiftList = [];
    deal.getOverReward = [];
    deal.lastLoginTime = now;
    this.sendNetData();
  },

  /** Starts the offer of a hero of the player's choice. */
  changeSelfChooseGiftTime(): void {
    const gift = this.netData.selfChooseRoleGift;
    gift.startTime = this.serverTime;
    gift.isInTime = gift.isOffered = true;
    this.sendNetData();
  },

  /**
   * Ends cards that have run out, credits daily deals and steps of the gift chain that were bought and not claimed, and
   * opens what today brings. A second call on the same day changes nothing.
   */
  updateOffersForToday(): void {
    this.resetMonthCard();
    this.isCanAddThreeDayGift();
    this.isCanAddDailyDealGift();
    this.isCanRefreTimeShop();
    this.judgeSnakeGiftStartTime();
    this.numSlugAndWeaponIndex();
    this.updateOfferBadges();
    this.emit('onPurchasesChange');
  },

  /** Once both tracks are claimed to the end, the fund can be bought again. */
  resetSpecialFund(): void {
    const { normal, high } = this.netData.specialFundGetTarget;
    if (normal.length < FUND_STEPS || high.length < FUND_STEPS) return;
    this.netData.specialFundGetTarget = { normal: [], high: [] };
    this.netData.isSpecialFundBuy = { normal: false, high: false, isShow: false };
    this.netData.specialFundOil = 0;
    this.sendNetData();
  },

  /** Chooses which of the alternating chip and weapon gifts are on sale. */
  numSlugAndWeaponIndex(): void {
    const { discountStartTime, discountGiftSlugList, discountGiftWeaponList } = this.defines;
    const rotation = Math.floor(this.mgr_tool.costDay(discountStartTime, this.serverTime) / DISCOUNT_DAYS);
    this.mgr_game.discountSlugIndex = rotation % discountGiftSlugList[0].length;
    this.mgr_game.discountWeaponIndex = rotation % discountGiftWeaponList[0].length;
  },

  /** Notes the current week. Nothing reads it. */
  resetDiscountGiftTime(): void {
    const { discountGiftTime } = this.netData;
    if (discountGiftTime && this.mgr_tool.isSameWeek(discountGiftTime, this.serverTime)) return;
    this.netData.discountGiftTime = this.serverTime;
    this.sendNetData();
  },

  resetMonthCard(): void {
    const { normalMonthCard, superMonthCard, eternityCard } = this.netData;
    this.renewCard(superMonthCard, CARD_DAYS.super);
    this.renewCard(normalMonthCard, CARD_DAYS.normal);
    this.renewCard(eternityCard, Infinity);
  },

  /** Opens the day's claim of a card, or ends the card. */
  renewCard(card: MonthCardState, validDays: number): void {
    if (!card.getState) return;
    const now = this.serverTime;
    const { costDay } = this.mgr_tool;
    const isOver = costDay(card.getRecord, now) >= validDays;
    if (!isOver && costDay(card.lastRecord, now) <= 0) return;
    card.getState = !isOver;
    card.isGet = false;
    card.lastRecord = now;
    this.sendNetData();
  },

  // Default entries that a save gets once

  refineInit(): void {
    const { refineInfo } = this.netData;
    for (const { id } of Object.values(this.mgr_table.getT_refineConfig())) {
      const slotInfo = { 1: { skillId: 0, skillNum: 0, raity: 0, status: 0 } };
      refineInfo[id] ??= { id, refineSuccessNum: 0, refineNum: 0, slotInfo };
    }
  },

  /** The three loadouts of carried zombie cards. */
  initZombCardBattle(): void {
    const { zombCardBattle, zombCardUseList } = this.netData;
    zombCardBattle[1] ??= [...zombCardUseList];
    for (const loadout of [2, 3]) zombCardBattle[loadout] ??= [];
  },

  // The lab

  /** Adds the serum that has grown back since the last time. `onGained` runs afterwards. */
  recoverInstitutePower(onGained?: () => void): void {
    const missed = (): number => this.serverTime - this.netData.lastInstitutePowerTime;
    const room = (): number => this.getMaxInstitutePower() - this.netData.institutePower;
    // A stamp in the future comes from a wrong clock: it is corrected by the server's time.
    if (room() <= 0 || (missed() >= 0 && missed() < SERUM_INTERVAL)) return;
    this.VKServerTime((isTimeKnown) => {
      if (!isTimeKnown) return;
      // Of several requests at once only the first one adds serum: the others find a new stamp.
      const passed = missed();
      const due = Math.max(Math.floor(passed / SERUM_INTERVAL), 0);
      const gained = Math.min(due, Math.max(room(), 0));
      const remainder = passed < 0 || gained < due ? 0 : passed - gained * SERUM_INTERVAL;
      this.setLastInstitutePowerTime(this.serverTime - remainder);
      this.addInstitutePower(gained);
      onGained?.();
    });
  },

  /** Time left of the automatic research, as "hh:mm:ss". */
  autoTime(): string {
    const { buySeverTime, autoDayNum } = this.netData.cardPassCheckInfo;
    if (!buySeverTime) return '00:00:00';
    const leftAt = (now: number): number => buySeverTime + autoDayNum * DAY - now;
    const left = leftAt(this.serverTime);
    // It may only seem to be over because of a wrong clock: the server's time decides.
    if (left <= 0 || buySeverTime > this.serverTime) this.endAutoResearch(leftAt);
    const seconds = Math.max(Math.floor(left / 1000), 0);
    const parts = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, seconds % 60];
    return parts.map((part) => String(part).padStart(2, '0')).join(':');
  },
  endAutoResearch(leftAt: (now: number) => number): void {
    this.withServerTime(() => {
      if (leftAt(this.serverTime) <= 0) this.clearAutoTime();
    });
  },
  clearAutoTime(): void {
    Object.assign(this.netData.cardPassCheckInfo, { buySeverTime: 0, autoDayNum: 0 });
    this.sendNetData();
  },
});
