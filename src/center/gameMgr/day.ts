import { defines, enums } from '../../configs';
import { getBigNumString } from '../../libs/tool/values';
import { NIGHT_LOST } from '../sorties/day';
import type { GameMgr } from './GameMgr';
import { gameMixin } from './mixin';
import { CAMERA_ROAM } from './state';

const { grow2UnLockDay, grow3UnLockDay } = defines;
const { gold, material, talkPhone } = enums.topValueType;

/** Reasons to check whether the night is over. */
export const ZOMBIE_DIED = 1;
export const CAMP_LOST = 2;

/** Resources listed in the message after a successful night. */
const NIGHT_PAY = [gold, material, talkPhone];
function paidByNight({ gd, goOutItemList_hard }: GameMgr): string[] {
  const found = goOutItemList_hard[enums.commonType.item] ?? {};
  return NIGHT_PAY.filter((id) => found[id]).map(
    (id) => `${gd.gameTool.getCommonDtImgId(enums.commonType.item, id)[2]}+${getBigNumString(found[id])}`,
  );
}

/** The game's calendar. The save stores it in `surviveDay`: 3 is day 3, and 3.5 is the night after it. */
export const day = gameMixin({
  /** Reads the day from the save. During the day, it also updates which events are active. */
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

  /** Sets a message to show when the next day has begun. */
  setPassDayTipStr(text: string): void {
    this.passDayTipStr = text;
  },

  /** Advances the calendar. 0.5 turns day into night, or night into the next morning. */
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

  /** Advances to the next morning. If `advance` is false, returns from the night to the same day instead. */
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

  /** Called when the day is won. Starts the night if the camp is attacked on this day, otherwise the next morning. */
  startNightOrMorning(): void {
    const { gd } = this;
    if (gd.mgr_table.getT_campMonConfig()[this.curDay]) this.toNight();
    else this.toTomorrow();
  },

  /** Ends the night if the camp is lost or all zombies are dead. Takes effect only once per night. */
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
    // Save now, so that nothing is lost if the player closes the page while the result is shown.
    this.saveMorning();
    this.emit('onNightHeld', held);
  },

  /** Starts the next morning after a lost night. */
  endNight(): void {
    const { curDay } = this;
    this.saveMorning();
    this.beginMorning(curDay);
  },

  saveMorning(): void {
    this.toTomorrow();
    this.gd.setIsSaveCache(true);
  },

  /** Switches the camp back to daytime after a night. */
  beginMorning(lastDay: number): void {
    this.open('ui_dayRun', lastDay);
    this.emit('onCampMonWaveEnd');
    this.setCameraType(CAMERA_ROAM);
    this.emit('onGameCameraInit');
    this.setCurUiWindow(enums.uiWindowType.camp);
  },
});
