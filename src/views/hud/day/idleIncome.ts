import { beginWork, addIdleOil, addOneOil, creditWorkshops, workHours } from '../../../center/actions/idleIncome';
import { defines, enums } from '../../../configs';
import { director, env } from '../../../engine';
import { BaseView } from '../../host/baseView';

const { food, material, bullet, gold } = enums.topValueType;
/** Milliseconds in which one oil grows back, and of an hour of work. */
const { recoverPowerTime: OIL_TIME, workRewardTime: HOUR } = defines;
const { camp, campMonWave, outMap } = enums.uiWindowType;

/** Seconds. */
const OIL_TICK = 1;
const WORK_TICK = 0.5;
const DATE_TICK = 5;
/** Until the server is asked again for the time after the phone was asleep. */
const CLOCK_INTERVAL = 10;

/**
 * Oil grows back and the workshops pay by the hour: while the game runs, and for the time away. New days begin here,
 * too.
 */
export class IdleIncome extends BaseView {
  /** Seconds towards the next oil. */
  private offTime = 0;
  /** The server is being asked for the time. */
  private isAsking = false;
  /** The phone was asleep, and the server hasn't told yet for how long: until then nothing is counted. */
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

  /** Whether a new day has begun is decided by the server's clock, not by the phone's. */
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
   * Time asleep counts as time away, as if the game had been closed. The network often comes back later than the phone.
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
    // Some fights run faster than the clock.
    else if ((this.offTime += OIL_TICK / director.speed) >= OIL_TIME / 1000) {
      this.offTime = 0;
      addOneOil(gd);
    }
  }

  // Workshops

  private initWorkRewardTimeDt(): void {
    const { gd } = this;
    if (!gd.netData.lastWorkRewardTime) return;
    // As time away, of which only so many hours are paid.
    const { hours, made } = creditWorkshops(gd, true);
    if (hours) {
      this.showIncome([food, material, bullet, gold].map((type) => made[type] ?? 0));
    }
    this.startAddWorkRewardTime();
  }

  private showIncome(amounts: readonly number[]): void {
    this.gd.open('layer_leaveTimeReward', amounts);
  }

  /** The first workshop works: its first hour begins by the server's clock, not by the phone's. */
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

  /** A sortie's hours are paid when it is over. */
  private addWork(): void {
    const { gd } = this;
    if (this.wasAsleep || gd.mgr_game.curUiWindow === outMap) return;
    const { hours, remainder } = workHours(gd);
    // The hour began in the future: somebody has changed the phone's clock, so the server's is asked for.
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
