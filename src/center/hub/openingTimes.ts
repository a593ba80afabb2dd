import { GATED_FEATURES, type GatedFeature } from '../../configs';
import { DAY } from '../record';
import { hubMixin } from './mixin';

/** Opening days of features, and countdowns to midnight. */
export const openingTimes = hubMixin({
  /**
   * Whether a feature is open. The operator decides whether this depends on the game day or on the days since the first
   * login.
   */
  isFeatureOpen(feature: GatedFeature): boolean {
    const [mode, day] = this.ad.disanfang.headInfo.daysControl[GATED_FEATURES.indexOf(feature)];
    return (mode === 1 ? this.netData.surviveDay : this.mgr_game.playerLoginDay) >= day;
  },

  /** Time until the end of the given number of days, including today. The format is "1天 02:03:04". */
  timeLeftOfDays(days: number): string {
    const now = this.serverTime;
    return this.mgr_tool.setContinuedTime3(this.mgr_tool.getZeroTimInDay(now) + days * DAY - now);
  },
});
