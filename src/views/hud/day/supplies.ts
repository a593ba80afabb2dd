import { defines, enums } from '../../../configs';
import { env } from '../../../engine';
import { BaseView } from '../../host/baseView';

const { food, material, bullet, gold } = enums.topValueType;
const { recoverPowerTime: OIL, workRewardTime: HOUR } = defines;
const { camp, outMap } = enums.uiWindowType;

/** Seconds. */
const OIL_TICK = 1;
const WORK_TICK = 0.5;

/** Oil grows back and the workshops pay by the hour: while the game runs, and for the time away. */
export class Supplies extends BaseView {
  /** Seconds towards the next oil. */
  private offTime = 0;
  /** The server is being asked for the time. */
  private isAsking = false;

  override start(): void {
    this.on('onSetWorkRewardTimeStart', this.onSetWorkRewardTimeStart_cb);
    this.on('onReturnShow', this.onReturnShow);
    this.gd.withServerTime(() => {
      if (!this.valid) return;
      this.initPowerDt();
      this.initWorkRewardTimeDt();
    });
  }

  // Oil

  private initPowerDt(): void {
    const { gd } = this;
    const { netData, serverTime: now } = gd;
    // Nobody has been told when it was last full: it grows from now on.
    if (!netData.lastRecoveryTime || netData.lastRecoveryTime > now) gd.setLastRecoveryTime(now);
    const passed = now - netData.lastRecoveryTime;
    const due = Math.floor(passed / OIL);
    const grown = Math.max(Math.min(due, gd.getMaxOil() - netData.oil), 0);
    // What is over is lost when the store is full.
    const rest = grown < due ? 0 : passed - grown * OIL;
    if (grown) {
      gd.setLastRecoveryTime(now - rest);
      gd.addPower(grown);
    }
    this.offTime = Math.floor(rest / 1000);
    this.startAddPower();
  }

  /** No second was counted while the phone slept. */
  private onReturnShow(): void {
    this.gd.VKServerTime((isKnown) => {
      if (isKnown && this.valid) this.initPowerDt();
    });
  }

  private startAddPower(): void {
    this.unschedule(this.addPower);
    this.schedule(this.addPower, OIL_TICK);
  }

  private addPower(): void {
    const { gd } = this;
    if (gd.netData.oil >= gd.getMaxOil()) this.offTime = 0;
    else if (++this.offTime >= OIL / 1000) {
      this.offTime = 0;
      gd.setLastRecoveryTime(gd.serverTime);
      gd.addPower(1);
    }
  }

  // Workshops

  /** Whole hours that have passed, and what is left of the running one. */
  private readHours(): { hours: number; rest: number } {
    const { serverTime, netData } = this.gd;
    const passed = Math.max(serverTime - netData.lastWorkRewardTime, 0);
    return { hours: Math.floor(passed / HOUR), rest: passed % HOUR };
  }

  /** The server has just told the time: a stamp that lies ahead is wrong, whoever's clock made it. */
  private checkStamp(): void {
    const { gd } = this;
    if (gd.netData.lastWorkRewardTime > gd.serverTime) gd.setLastWorkRewardTime(gd.serverTime);
  }

  private initWorkRewardTimeDt(): void {
    const { gd } = this;
    if (!gd.netData.lastWorkRewardTime) return;
    this.checkStamp();
    const { hours, rest } = this.readHours();
    if (hours) {
      const made = gd.gameTool.creditWork(hours, true);
      gd.setLastWorkRewardTime(gd.serverTime - rest);
      this.showMade([food, material, bullet, gold].map((type) => made[type] ?? 0));
    }
    this.startAddWorkRewardTime();
  }

  private showMade(amounts: readonly number[]): void {
    this.gd.open('layer_leaveTimeReward', amounts);
  }

  /** The first workshop works: its first hour begins by the server's clock, not by the phone's. */
  private onSetWorkRewardTimeStart_cb(): void {
    const { gd } = this;
    gd.withServerTime(() => {
      if (!this.valid) return;
      gd.setLastWorkRewardTime(gd.serverTime);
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
    if (gd.mgr_game.curUiWindow === outMap) return;
    const { hours, rest } = this.readHours();
    // Before the hour's own beginning: somebody has turned the phone's clock, and the server knows better.
    if (hours || gd.netData.lastWorkRewardTime > gd.serverTime) this.payHours();
    this.tell(rest, 0);
  }

  private payHours(): void {
    const { gd } = this;
    if (this.isAsking) return;
    this.isAsking = true;
    gd.VKServerTime((isKnown) => {
      this.isAsking = false;
      if (!isKnown) {
        env.error('服务器时间校正失败,资源不增加');
        return;
      }
      if (!this.valid) return;
      this.checkStamp();
      const { hours, rest } = this.readHours();
      if (!hours) return;
      gd.gameTool.creditWork(hours, false);
      gd.setLastWorkRewardTime(gd.serverTime - rest);
      this.tell(rest, hours * gd.gameTool.getWorkFactor());
    });
  }

  private tell(rest: number, paid: number): void {
    if (this.gd.mgr_game.curUiWindow !== camp) return;
    this.emit('onUpdateWorkReward', { timePro: -rest / HOUR, addRewardNum: paid });
  }
}
