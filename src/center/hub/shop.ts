import type { ShopSlot, Time } from '../record';
import { hubMixin } from './mixin';

/** State of the shop's six rotating offers. */
export const shop = hubMixin({
  /**
   * Whether the first slot offers free gems for watching a video. The offer appears once a day and remains until the
   * player accepts it.
   */
  isCanGetVideoShop(): boolean {
    const { refreshShopVideoTime, refreshShopDt } = this.netData;
    const [first] = refreshShopDt;
    return !this.mgr_tool.isToday(refreshShopVideoTime, this.serverTime) || (first?.id === 0 && !first.isBuy);
  },
  resetShopVideoRefreshTime(time: Time): void {
    this.netData.refreshShopVideoTime = time;
    this.sendNetData();
  },

  refreshShop(slots: readonly ShopSlot[]): void {
    this.netData.refreshShopDt = [...slots];
    this.sendNetData();
  },
  setShopItem(slot: number, isBought: boolean): void {
    const offer = this.netData.refreshShopDt[slot];
    if (!offer) return;
    offer.isBuy = isBought;
    this.sendNetData();
  },
  resetShopRefreshTime(time: Time): void {
    this.netData.refreshShopTime = time;
    this.sendNetData();
  },

  /** Sets the number of times that the player has refreshed the shop today by watching a video. */
  updateRefreshShopNum(n: number): void {
    this.netData.refreshRefreShopNum = n;
    this.sendNetData();
  },
});
