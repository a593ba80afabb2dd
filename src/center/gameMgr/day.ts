import { defines, enums } from '../../configs';
import { gameMixin } from './mixin';

const { grow2UnLockDay, grow3UnLockDay } = defines;

/** The clock of the saved `surviveDay`: it counts half days, of which x.5 is the night after day x. */
export const day = gameMixin({
  /** Takes the day from the save. By day it decides which activities are on. */
  updateDay(): void {
    const { gd } = this;
    const { surviveDay, selfChooseRoleGift } = gd.netData;
    this.curDay = Math.floor(surviveDay);
    this.isNight = surviveDay - this.curDay === 0.5;
    if (this.isNight) return;
    gd.updateEventAccess();
    gd.judgeSnakeGiftStartTime();
    gd.initCarnivalTime();
    const { isOffered, getState } = selfChooseRoleGift;
    if (!isOffered && !getState && this.curDay > gd.ad.disanfang.headInfo.opencharacterday) {
      gd.changeSelfChooseGiftTime();
    }
    gd.gameTool.checkAllEventBadges();
    gd.gameTool.isHaveSnakeGiftRed();
  },

  /** To be told once the day has turned. */
  setPassDayTipStr(text: string): void {
    this.passDayTipStr = text;
  },

  toDayTime(days: number): void {
    const { gd } = this;
    gd.setPassDay(gd.netData.surviveDay + days);
    this.updateDay();
    gd.gameTool.isHaveGrowthFundRed_point();
    gd.gameTool.isHaveDiscountRed_point();
    gd.gameTool.isHaveDailyDealGiftRed();
    this.emit('onUpdateDayTime');
  },

  toNight(): void {
    if (!this.isNight) this.toDayTime(0.5);
  },

  /** The next morning. Without `advance` only a night is taken back. */
  toTomorrow(advance = true): void {
    if (!advance) {
      if (this.isNight) this.toDayTime(-0.5);
      return;
    }
    this.toDayTime(this.isNight ? 0.5 : 1);
    if (this.curDay !== grow2UnLockDay && this.curDay !== grow3UnLockDay) return;
    this.gd.netData.growthHighRed = false;
    this.gd.gameTool.isHaveGrowthFundRed_point();
    this.gd.sendNetData();
  },

  /** The day is won: whoever leaves now, or in the night that may follow, wakes up after it. */
  endDay(): void {
    const { gd } = this;
    if (gd.mgr_table.getT_campMonConfig()[this.curDay]) this.toNight();
    else this.toTomorrow();
  },

  /** The night's wave may be over: 1 a zombie of it has died, 2 the camp has fallen. Only the first end counts. */
  isCampMonWaveEnd(kind: number): void {
    if (!this.isNightWave || (kind !== 2 && (this.campMonNum || this.allloadMon.size))) return;
    this.isNightWave = false;
    if (kind === 2) {
      this.open('layer_dayEnd', 3);
      return;
    }
    this.grantBossRewards();
    this.resetGoOutItem();
    this.gd.mgr_res.showTip('天亮了，营地守住了！');
    this.endNight();
  },

  /** Won or lost, the next morning comes. */
  endNight(): void {
    this.open('ui_dayRun', this.curDay);
    this.toTomorrow();
    this.gd.setIsSaveCache(true);
    this.emit('onCampMonWaveEnd');
    this.setCameraType(1);
    this.emit('onGameCameraInit');
    this.setCurUiWindow(enums.uiWindowType.camp);
  },
});
