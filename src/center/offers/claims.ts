import { defines } from '../../configs';
import { addOnce, removeFrom } from '../hub/bags';
import { hubMixin } from '../hub/mixin';

/** Index of the best gem pack for players with too few gems. */
const LAST_GRADE = 6;
/** State of the first gift if nothing can be claimed, but more tiers can be bought. */
export const NO_OPEN_REWARD = 4;

/** Records which offers the player has seen, bought and claimed. */
export const claims = hubMixin({
  // The first gift, tier by tier

  setShowFirstGift(): void {
    this.netData.isShowFirstGift = true;
    this.sendNetData();
  },
  /** Sets the number of bought tiers, which never decreases, even if an order is delivered late or twice. */
  setFirsGiftGet(n: number): void {
    this.netData.firsGiftGet = Math.max(this.netData.firsGiftGet, n);
    this.sendNetData();
  },
  /** Sets the number of claimed tiers. */
  setFirsGiftReward(n: number): void {
    this.netData.firsGiftReward = n;
    this.sendNetData();
  },

  /**
   * State of the first gift.
   * 1: all tiers bought, some claimable.
   * 2: all tiers claimed.
   * 3: some tiers claimable, more to buy.
   * 4: no tier claimable, more to buy.
   */
  isHaveFirstGift(): 1 | 2 | 3 | 4 {
    const { firsGiftGet, firsGiftReward } = this.netData;
    const isWaiting = firsGiftGet > firsGiftReward;
    if (firsGiftGet >= defines.firstGiftIDList.length) return isWaiting ? 1 : 2;
    return isWaiting ? 3 : NO_OPEN_REWARD;
  },

  /**
   * Updates the badge of the first gift. If nothing can be claimed, viewing the gift hides the badge for the rest of
   * the day.
   */
  isTodayFirstGiftRedTime(): void {
    const state = this.isHaveFirstGift();
    const wasSeen = this.mgr_tool.isToday(this.netData.isFirstGiftRedTime, this.serverTime);
    this.mgr_game.isFirstGiftRed = state === NO_OPEN_REWARD ? !wasSeen : state !== 2;
  },
  setIsFirstGiftRedTime(): void {
    this.netData.isFirstGiftRedTime = this.serverTime;
    this.sendNetData();
  },

  // Gems: the first purchase of each pack is doubled. After each purchase, players with too few gems are offered a
  // better pack

  setShopDouble(product: string): void {
    if (!addOnce(this.netData.doubleGemList, product)) return;
    this.emit('onCheckDoubleBuy', product);
    this.sendNetData();
  },

  /** Called after the purchase of an offered pack. The next offer is a better pack, up to the best one. */
  upPlayerGiftGet(): void {
    const { newPlayerGiftGet } = this.netData;
    if (newPlayerGiftGet.giftGrade < LAST_GRADE) newPlayerGiftGet.giftGrade++;
    else newPlayerGiftGet.getNum++;
    this.sendNetData();
  },
  /** Saves which gem pack was offered last. */
  upGiftCode(product: string): void {
    this.netData.newPlayerGift = product;
    this.sendNetData();
  },

  // One-time rewards

  /** Marks the chest of a story day as claimed. */
  setRewardPartBoxList(day: number): void {
    if (addOnce(this.netData.rewardPartBoxList, day)) this.sendNetData();
  },
  /** Marks a level of the hard mode as completed. */
  setRewardHardLevelID(level: number): void {
    if (addOnce(this.netData.rewardHardLevelID, level)) this.sendNetData();
  },

  // Notices and favourite heroes

  /** Saves which update notice the player read last. */
  addUpdateNoticeNum(notice: number): void {
    this.netData.updateNoticeVersion = notice;
    this.sendNetData();
  },
  addConcernRole(uid: number): void {
    addOnce(this.netData.concernRole, uid);
    this.sendNetData();
  },
  cancelConcernRole(uid: number): void {
    removeFrom(this.netData.concernRole, uid);
    this.sendNetData();
  },
});
