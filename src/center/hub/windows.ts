import { DAY } from '../record';
import { hubPart } from './part';

/** Places in `daysControl` of the features that open by it. */
export const gate = {
  carnival: 0,
  discount: 1,
  chapterPacks: 2,
  snakeGift: 3,
  dailyDeal: 4,
  threeDayGift: 5,
  celebration: 6,
  turnTable: 7,
  keyDraw: 8,
  blindBox: 9,
} as const;

/** From when on a feature is open, and for how long. */
export const windows = hubPart({
  /** Whether the player is far enough, by game days or by days on which he could have played. */
  isGateOpen(feature: number): boolean {
    const [mode, day] = this.ad.disanfang.headInfo.daysControl[feature];
    return (mode === 1 ? this.netData.surviveDay : this.mgr_game.playerLoginDay) >= day;
  },

  /** Until the midnight that ends so many days, today being the first, as "1天 02:03:04". */
  timeLeftOfDays(days: number): string {
    const now = this.serverTime;
    return this.mgr_tool.setContinuedTime3(this.mgr_tool.getZeroTimInDay(now) + days * DAY - now);
  },
});
