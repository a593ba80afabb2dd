import { defines, enums } from '../../configs';
import { getBigNumString } from '../../libs/tool/values';
import { NIGHT_LOST } from '../sorties/day';
import type { GameMgr } from './GameMgr';
import { gameMixin } from './mixin';
import { CAMERA_ROAM } from './state';

const { grow2UnLockDay, grow3UnLockDay } = defines;
const { gold, material, talkPhone } = enums.topValueType;

/** Why the end of a night is checked. */
export const ZOMBIE_DIED = 1;
export const CAMP_LOST = 2;

/** What is worth a word when a night was held. */
const NIGHT_PAY = [gold, material, talkPhone];
function paidByNight({ gd, goOutItemList_hard }: GameMgr): string[] {
  const found = goOutItemList_hard[enums.commonType.item] ?? {};
  return NIGHT_PAY.filter((id) => found[id]).map(
    (id) => `${gd.gameTool.getCommonDtImgId(enums.commonType.item, id)[2]}+${getBigNumString(found[id])}`,
  );
}

/** The day clock, saved as `surviveDay`: 3 is day 3, 3.5 the night after it. */
export const day = gameMixin({
  /** Reads the day from the save. By day it also updates which events are on. */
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

  /** A text that is shown once the next day has begun. */
  setPassDayTipStr(text: string): void {
    this.passDayTipStr = text;
  },

  /** Moves the clock on by so many days; 0.5 is from day to night, or from night to morning. */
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

  /** Goes on to the next morning. Without `advance` a night turns back into its day. */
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

  /** The day is won. It is followed by a night if the camp is attacked on it, else by the next morning. */
  startNightOrMorning(): void {
    const { gd } = this;
    if (gd.mgr_table.getT_campMonConfig()[this.curDay]) this.toNight();
    else this.toTomorrow();
  },

  /** Checks whether the night is over. It ends only once. */
  isCampMonWaveEnd(reason: typeof ZOMBIE_DIED | typeof CAMP_LOST): void {
    if (!this.isNightWave || (reason !== CAMP_LOST && (this.zombiesToCome || this.allloadMon.size))) return;
    this.isNightWave = false;
    if (reason === CAMP_LOST) {
      this.open('layer_dayEnd', NIGHT_LOST);
      return;
    }
    this.grantBossRewards();
    const held = { lastDay: this.curDay, message: `营地守住了！${paidByNight(this).join(' ')}` };
    this.resetGoOutItem();
    // Nothing can be lost any more while the player still looks at what has happened.
    this.saveMorning();
    this.emit('onNightHeld', held);
  },

  /** A lost night is followed by the next morning. */
  endNight(): void {
    const { curDay } = this;
    this.saveMorning();
    this.beginMorning(curDay);
  },

  saveMorning(): void {
    this.toTomorrow();
    this.gd.setIsSaveCache(true);
  },

  /** The camp is as by day again. */
  beginMorning(lastDay: number): void {
    this.open('ui_dayRun', lastDay);
    this.emit('onCampMonWaveEnd');
    this.setCameraType(CAMERA_ROAM);
    this.emit('onGameCameraInit');
    this.setCurUiWindow(enums.uiWindowType.camp);
  },
});
