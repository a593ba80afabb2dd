import { GATED_FEATURES, type GatedFeature } from '../../configs';
import { DAY } from '../record';
import { hubMixin } from './mixin';

/** When features open, and countdowns to midnight. */
export const openingTimes = hubMixin({
  /** Whether a feature has opened, by the game day or by days since the first login, as the operator has set it. */
  isFeatureOpen(feature: GatedFeature): boolean {
    const [mode, day] = this.ad.disanfang.headInfo.daysControl[GATED_FEATURES.indexOf(feature)];
    return (mode === 1 ? this.netData.surviveDay : this.mgr_game.playerLoginDay) >= day;
  },

  /** Time until the midnight after so many days, including today, as "1天 02:03:04". */
  timeLeftOfDays(days: number): string {
    const now = this.serverTime;
    return this.mgr_tool.setContinuedTime3(this.mgr_tool.getZeroTimInDay(now) + days * DAY - now);
  },
});
