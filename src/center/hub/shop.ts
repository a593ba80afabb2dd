import type { ShopSlot, Time } from '../record';
import { hubMixin } from './mixin';

/** State of the shop's six changing goods. */
export const shop = hubMixin({
  /** Whether the first slot may hold free gems for a video: once a day, and until they are taken. */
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

  /** Sets how often the goods were replaced for a video today. */
  updateRefreshShopNum(n: number): void {
    this.netData.refreshRefreShopNum = n;
    this.sendNetData();
  },
});
