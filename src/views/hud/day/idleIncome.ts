import { beginWork, addIdleOil, addOneOil, creditWorkshops, workHours } from '../../../center/actions/idleIncome';
import { defines, enums } from '../../../configs';
import { director, env } from '../../../engine';
import { BaseView } from '../../host/baseView';

const { food, material, bullet, gold } = enums.topValueType;
/** `OIL_TIME` is the time in which one unit of oil regenerates, and `HOUR` is an hour of work, both in milliseconds. */
const { recoverPowerTime: OIL_TIME, workRewardTime: HOUR } = defines;
const { camp, campMonWave, outMap } = enums.uiWindowType;

/** Timer intervals in seconds. */
const OIL_TICK = 1;
const WORK_TICK = 0.5;
const DATE_TICK = 5;
/**
 * When the phone wakes up, the game asks the server for the time. If there is no answer, it asks again after this
 * number of seconds.
 */
const CLOCK_INTERVAL = 10;

/**
 * Regenerates oil and credits the hourly output of the workshops, both during play and for the time when the game was
 * closed. Also starts new days.
 */
export class IdleIncome extends BaseView {
  /** Seconds that have already passed towards the next unit of oil. */
  private offTime = 0;
  /** Whether the server has been asked for the time and hasn't answered yet. */
  private isAsking = false;
  /**
   * True from the moment the phone wakes up until the server has reported the time. Meanwhile, neither oil nor hours of
   * work are credited.
   */
  private wasAsleep = false;

  override start(): void {
    this.on('onSetWorkRewardTimeStart', this.onSetWorkRewardTimeStart_cb);
    this.on('onReturnShow', this.onReturnShow);
    this.gd.withServerTime(() => {
      if (!this.valid) return;
      this.initPowerDt();
      this.initWorkRewardTimeDt();
      this.schedule(this.checkDate, DATE_TICK);
    });
  }

  private get isFighting(): boolean {
    const { curUiWindow } = this.gd.mgr_game;
    return curUiWindow === outMap || curUiWindow === campMonWave;
  }

  /** Starts a new day when it is due, according to the server's clock, not the phone's. */
  private checkDate(): void {
    const { gd } = this;
    if (this.isFighting || this.isAsking || !gd.hasDayChanged()) return;
    this.askServerTime(() => gd.beginDayIfDue());
  }

  private askServerTime(then: () => void, failed?: () => void): void {
    this.isAsking = true;
    this.gd.VKServerTime((isTimeKnown) => {
      this.isAsking = false;
      if (!this.valid) return;
      if (isTimeKnown) then();
      else failed?.();
    });
  }

  // Oil

  private initPowerDt(): void {
    const { gd } = this;
    const remainder = addIdleOil(gd);
    this.offTime = Math.floor(remainder / 1000);
    this.startAddPower();
  }

  /**
   * Treats the time when the phone was asleep as if the game had been closed. Retries if the server doesn't answer,
   * because the network often takes longer to wake up than the phone.
   */
  private onReturnShow(): void {
    this.wasAsleep = true;
    const back = (): void => {
      this.wasAsleep = false;
      this.initPowerDt();
      if (!this.isFighting) this.initWorkRewardTimeDt();
    };
    this.askServerTime(back, () => this.scheduleOnce(this.onReturnShow, CLOCK_INTERVAL));
  }

  private startAddPower(): void {
    this.unschedule(this.addPower);
    this.schedule(this.addPower, OIL_TICK);
  }

  private addPower(): void {
    const { gd } = this;
    if (this.wasAsleep) return;
    if (gd.netData.oil >= gd.getMaxOil()) this.offTime = 0;
    // Some fights run faster than real time, but oil regenerates in real time.
    else if ((this.offTime += OIL_TICK / director.speed) >= OIL_TIME / 1000) {
      this.offTime = 0;
      addOneOil(gd);
    }
  }

  // Workshops

  private initWorkRewardTimeDt(): void {
    const { gd } = this;
    if (!gd.netData.lastWorkRewardTime) return;
    // The player was away during these hours, so only a limited number of them count.
    const { hours, made } = creditWorkshops(gd, true);
    if (hours) {
      this.showIncome([food, material, bullet, gold].map((type) => made[type] ?? 0));
    }
    this.startAddWorkRewardTime();
  }

  private showIncome(amounts: readonly number[]): void {
    this.gd.open('layer_leaveTimeReward', amounts);
  }

  /**
   * Called when the first workshop starts working. Its first hour begins according to the server's clock, not the
   * phone's.
   */
  private onSetWorkRewardTimeStart_cb(): void {
    const { gd } = this;
    gd.withServerTime(() => {
      if (!this.valid) return;
      beginWork(gd);
      this.startAddWorkRewardTime();
    });
  }

  private startAddWorkRewardTime(): void {
    this.unschedule(this.addWork);
    this.schedule(this.addWork, WORK_TICK);
  }

  /** Credits completed hours of work. Hours that end during a sortie are credited afterwards. */
  private addWork(): void {
    const { gd } = this;
    if (this.wasAsleep || gd.mgr_game.curUiWindow === outMap) return;
    const { hours, remainder } = workHours(gd);
    // If the hour seems to have begun in the future, the phone's clock has been changed. The server is then asked for
    // the correct time.
    if (hours || gd.netData.lastWorkRewardTime > gd.serverTime) this.grantHours();
    this.emitReward(remainder, 0);
  }

  private grantHours(): void {
    const { gd } = this;
    if (this.isAsking) return;
    this.isAsking = true;
    gd.VKServerTime((isTimeKnown) => {
      this.isAsking = false;
      if (!isTimeKnown) {
        env.error('服务器时间校正失败,资源不增加');
        return;
      }
      if (!this.valid) return;
      const { hours, remainder } = creditWorkshops(gd, false);
      if (hours) this.emitReward(remainder, hours * gd.gameTool.getMonthCardFactor());
    });
  }

  private emitReward(remainder: number, paid: number): void {
    if (this.gd.mgr_game.curUiWindow !== camp) return;
    this.emit('onUpdateWorkReward', { timePro: -remainder / HOUR, addRewardNum: paid });
  }
}
