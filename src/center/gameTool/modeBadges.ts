import { defines } from '../../configs';
import { toolMixin } from './mixin';

const ENDLESS_ATTEMPTS = 2;
/** Of a boss that is dead: its reward waits. */
const REWARD_READY = 1;

/** Attempts for the day, and rewards of the trials. */
export const modeBadges = toolMixin({
  isHaveEndlessRed(): void {
    const isOpen = this.gd.mgr_game.curDay >= defines.endLessModeUnLockDay;
    const isWaiting = isOpen && this.gd.netData.gameModeEndLessDt.curUseNum < ENDLESS_ATTEMPTS;
    this.updateBadge('isShowMapUIRed', isWaiting, 'onUpdateEndlessRed');
  },
  /** The spring trial has no badge at its entry. */
  isHaveNewYearBossRed(): void {
    this.updateBadge('isShowNewYearBossUIRed', false, 'onUpdateNewYearBossRed');
  },
  /** Lists the days with a reward, which the trial's own screens mark. Its flag stays off. */
  isHaveNewYearBossKillRewardRed(): void {
    const { gd } = this;
    const { NianTwoStartTime: start } = gd.ad.disanfang.headInfo;
    const day = gd.mgr_tool.costDay(start, gd.serverTime);
    const isOn = gd.serverTime >= start && day <= defines.newYearBossTestDayNum;
    const waiting = Object.entries(gd.netData.newYearBossTest.killRewardRecord).filter(
      ([, state]) => state === REWARD_READY,
    );
    gd.mgr_game.newYearBossKillRedDay = isOn ? [...new Set(waiting.map(([key]) => parseInt(key, 10)))] : [];
    this.updateBadge('isShowNewYearBossKillRed', false, 'onUpdateNianKillReward');
    this.emit('onUpdateNianKillRewardDayBtnRed');
  },
});
