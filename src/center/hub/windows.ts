import { GATES, type Gate } from '../../configs';
import { DAY } from '../record';
import { hubMixin } from './mixin';

/** From when on a feature is open, and for how long. */
export const windows = hubMixin({
  /** Whether the player is far enough, by game days or by days on which he could have played. */
  isGateOpen(feature: Gate): boolean {
    const [mode, day] = this.ad.disanfang.headInfo.daysControl[GATES.indexOf(feature)];
    return (mode === 1 ? this.netData.surviveDay : this.mgr_game.playerLoginDay) >= day;
  },

  /** Until the midnight that ends so many days, today being the first, as "1天 02:03:04". */
  timeLeftOfDays(days: number): string {
    const now = this.serverTime;
    return this.mgr_tool.setContinuedTime3(this.mgr_tool.getZeroTimInDay(now) + days * DAY - now);
  },
});
