import { CHALLENGE_NUMBERS, defines } from '../../configs';
import { DAY, type MonthCardState } from '../record';
import { CARD_DAYS, DISCOUNT_DAYS, FUND_STEPS } from '../offers/funds';
import { hubMixin } from './mixin';
import { SPRING_ATTEMPTS } from './seasons';

/** Milliseconds that one unit of serum takes to regenerate. */
const { recoverPowerTime2: SERUM_INTERVAL } = defines;
/** Number of times that a three-day gift can be claimed, once a day. */
const GIFT_DAYS = 3;
/** Number of days covered by the bundle of all daily deals. */
const DEAL_DAYS = 7;

/** Whether both times are on the same day in the device's time zone. */
const isSameDate = (a: number, b: number): boolean => new Date(a).toDateString() === new Date(b).toDateString();
/** Whether `now` is on a later day than `stamp`. If the clock has been set back, no new day begins. */
export const isNewDeviceDay = (stamp: number, now: number): boolean => now > stamp && !isSameDate(stamp, now);

/**
 * Everything that depends on the date or time, such as daily resets and expiring cards. Most methods can be called at
 * any time, and do nothing if no change is due.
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

  /** Makes the day's sign-in gift and prop keys claimable. After the seventh gift, a new week begins. */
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

  /**
   * Whether a new day has begun both on the device and in the game's calendar. This prevents players from starting a
   * new day by changing the time zone.
   */
  isNewDay(stamp: number): boolean {
    return isNewDeviceDay(stamp, this.serverTime) && !this.mgr_tool.isToday(stamp, this.serverTime);
  },

  /** Counts today's login for the newcomers' event and all other events. */
  countLogin(): void {
    this.initSixDayTaskLoad();
    this.addSixDaySignIn();
    this.countTaskInAllEvents(this.enums.eventTaskType.signIn, 1);
  },
  /**
   * Counts the daily sign-in and resets the day's purchases of discount gifts. Further calls on the same day do
   * nothing.
   */
  addSixDaySignIn(): void {
    const { netData } = this;
    const now = this.serverTime;
    if (!this.isNewDay(netData.signInRecordTime)) return;
    this.addSixDayTask(this.enums.sixDayTaskType.signIn, 1);
    netData.discountGift = {};
    netData.signInRecordTime = now;
  },

  /** Renews the daily tasks. At the start of a week, it also renews the weekly tasks and the weekly purchase limits. */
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

  /** Resets the daily limits, including the attempts in the challenges, the endless defence and the spring trial. */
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

  /** Begins a new day if the date has changed while the game is running. */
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
    // Refresh open screens, because they may still show yesterday's attempts.
    for (const event of ['upDateChallengeNum', 'onUpDateEndLess', 'onUpdateMapRed'] as const) this.emit(event);
    this.emit('onUpdateDayTime');
    this.emit('onUpdateSignIn', this.netData.signInRecord.signInnum);
  },

  /** Resets the number of times that the player has refreshed the shop by watching a video. Takes effect once a day. */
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
   * Called every second during the carnival. Updates the remaining time, and ends the carnival when no time is left.
   * The next carnival is started by `beginDay`, at midnight or at the next start of the game.
   */
  isCanDoTaskTime(): void {
    this.emit('upDateCarnivalShowTime');
    if (this.carnivalTimeLeft() > 0) return;
    // The device's clock may be wrong, so check against the server's time.
    this.mgr_game.isInCarnivalTime = false;
    this.withServerTime(() => {
      this.initCarnivalTime();
      this.emit('upDateCarnivalInfo_cb');
    });
  },

  /** Adds one claim to a purchased three-day gift for each day that has passed. */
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

  /** Begins a new day of the daily deals. Credits deals that the player has bought but not claimed. */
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

  /** Starts the offer that lets players choose a hero. */
  changeSelfChooseGiftTime(): void {
    const gift = this.netData.selfChooseRoleGift;
    gift.startTime = this.serverTime;
    gift.isInTime = gift.isOffered = true;
    this.sendNetData();
  },

  /**
   * Updates the offers for a new day. Ends expired cards, credits unclaimed purchases (daily deals and the gift chain),
   * and opens today's offers. A second call on the same day changes nothing.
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

  /** Makes the special fund available for purchase again when all rewards of both tracks have been claimed. */
  resetSpecialFund(): void {
    const { normal, high } = this.netData.specialFundGetTarget;
    if (normal.length < FUND_STEPS || high.length < FUND_STEPS) return;
    this.netData.specialFundGetTarget = { normal: [], high: [] };
    this.netData.isSpecialFundBuy = { normal: false, high: false, isShow: false };
    this.netData.specialFundOil = 0;
    this.sendNetData();
  },

  /** Selects the current chip gift and weapon gift, which change every `DISCOUNT_DAYS` days. */
  numSlugAndWeaponIndex(): void {
    const { discountStartTime, discountGiftSlugList, discountGiftWeaponList } = this.defines;
    const rotation = Math.floor(this.mgr_tool.costDay(discountStartTime, this.serverTime) / DISCOUNT_DAYS);
    this.mgr_game.discountSlugIndex = rotation % discountGiftSlugList[0].length;
    this.mgr_game.discountWeaponIndex = rotation % discountGiftWeaponList[0].length;
  },

  /** Stores the time of the first call in each week. The value is currently unused. */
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

  /** Makes the card's daily reward claimable. If the card has expired, ends it instead. */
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

  // Default entries that are added to a save only once

  refineInit(): void {
    const { refineInfo } = this.netData;
    for (const { id } of Object.values(this.mgr_table.getT_refineConfig())) {
      const slotInfo = { 1: { skillId: 0, skillNum: 0, raity: 0, status: 0 } };
      refineInfo[id] ??= { id, refineSuccessNum: 0, refineNum: 0, slotInfo };
    }
  },

  /** Creates the three loadouts of zombie cards. */
  initZombCardBattle(): void {
    const { zombCardBattle, zombCardUseList } = this.netData;
    zombCardBattle[1] ??= [...zombCardUseList];
    for (const loadout of [2, 3]) zombCardBattle[loadout] ??= [];
  },

  // The lab

  /** Adds the serum that has regenerated since the last call, then calls `onGained`. */
  recoverInstitutePower(onGained?: () => void): void {
    const missed = (): number => this.serverTime - this.netData.lastInstitutePowerTime;
    const room = (): number => this.getMaxInstitutePower() - this.netData.institutePower;
    // A timestamp in the future comes from a wrong clock. It doesn't count as recent, so the code below corrects it.
    if (room() <= 0 || (missed() >= 0 && missed() < SERUM_INTERVAL)) return;
    this.VKServerTime((isTimeKnown) => {
      if (!isTimeKnown) return;
      // If several requests are sent at once, only the first response adds serum. The others see the updated timestamp.
      const passed = missed();
      const due = Math.max(Math.floor(passed / SERUM_INTERVAL), 0);
      const gained = Math.min(due, Math.max(room(), 0));
      const remainder = passed < 0 || gained < due ? 0 : passed - gained * SERUM_INTERVAL;
      this.setLastInstitutePowerTime(this.serverTime - remainder);
      this.addInstitutePower(gained);
      onGained?.();
    });
  },

  /** Remaining time of the automatic research, as "hh:mm:ss". */
  autoTime(): string {
    const { buySeverTime, autoDayNum } = this.netData.cardPassCheckInfo;
    if (!buySeverTime) return '00:00:00';
    const leftAt = (now: number): number => buySeverTime + autoDayNum * DAY - now;
    const left = leftAt(this.serverTime);
    // The research may only seem to have expired because the device's clock is wrong, so check against the server's
    // time.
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
