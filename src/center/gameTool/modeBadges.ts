import { defines } from '../../configs';
import { toolMixin } from './mixin';

const ENDLESS_ATTEMPTS = 2;
/** State of a defeated boss whose reward can be claimed. */
const REWARD_READY = 1;

/** Badges for attempts left in the endless defence and for rewards of the spring trial. */
export const modeBadges = toolMixin({
  isHaveEndlessRed(): void {
    const isOpen = this.gd.mgr_game.curDay >= defines.endLessModeUnLockDay;
    const isWaiting = isOpen && this.gd.netData.gameModeEndLessDt.curUseNum < ENDLESS_ATTEMPTS;
    this.updateBadge('isShowMapUIRed', isWaiting, 'onUpdateEndlessRed');
  },
  /** The entry of the spring trial has no badge. */
  isHaveNewYearBossRed(): void {
    this.updateBadge('isShowNewYearBossUIRed', false, 'onUpdateNewYearBossRed');
  },
  /** Lists the days with a claimable reward, which the trial's own screens show. The badge itself is always off. */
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
