import { defines } from '../../configs';
import { addOnce, removeFrom } from '../hub/bags';
import { hubMixin } from '../hub/mixin';

/** Index of the best pack of gems for players who are short of them. */
const LAST_GRADE = 6;
/** State of the first gift while nothing waits to be claimed and more can be bought. */
export const NO_OPEN_REWARD = 4;

/** Records of what the player was offered, and has bought and claimed. */
export const claims = hubMixin({
  // The first gift, tier by tier

  setShowFirstGift(): void {
    this.netData.isShowFirstGift = true;
    this.sendNetData();
  },
  /** Number of bought tiers. It never falls, even if an order is delivered late or twice. */
  setFirsGiftGet(n: number): void {
    this.netData.firsGiftGet = Math.max(this.netData.firsGiftGet, n);
    this.sendNetData();
  },
  /** Number of claimed tiers. */
  setFirsGiftReward(n: number): void {
    this.netData.firsGiftReward = n;
    this.sendNetData();
  },

  /** 1 all bought, something to claim; 2 all claimed; 3 a claim waits, more to buy; 4 nothing waits, more to buy. */
  isHaveFirstGift(): 1 | 2 | 3 | 4 {
    const { firsGiftGet, firsGiftReward } = this.netData;
    const isWaiting = firsGiftGet > firsGiftReward;
    if (firsGiftGet >= defines.firstGiftIDList.length) return isWaiting ? 1 : 2;
    return isWaiting ? 3 : NO_OPEN_REWARD;
  },

  /** Updates the badge: with nothing to claim it shows only once a day. */
  isTodayFirstGiftRedTime(): void {
    const state = this.isHaveFirstGift();
    const wasSeen = this.mgr_tool.isToday(this.netData.isFirstGiftRedTime, this.serverTime);
    this.mgr_game.isFirstGiftRed = state === NO_OPEN_REWARD ? !wasSeen : state !== 2;
  },
  setIsFirstGiftRedTime(): void {
    this.netData.isFirstGiftRedTime = this.serverTime;
    this.sendNetData();
  },

  // Gems: the first purchase of each pack is doubled; whoever is short of them is offered a better pack each time

  setShopDouble(product: string): void {
    if (!addOnce(this.netData.doubleGemList, product)) return;
    this.emit('onCheckDoubleBuy', product);
    this.sendNetData();
  },

  /** A pack was bought: the next one that is offered is better, up to the best. */
  upPlayerGiftGet(): void {
    const { newPlayerGiftGet } = this.netData;
    if (newPlayerGiftGet.giftGrade < LAST_GRADE) newPlayerGiftGet.giftGrade++;
    else newPlayerGiftGet.getNum++;
    this.sendNetData();
  },
  /** Remembers the gem pack that was offered last. */
  upGiftCode(product: string): void {
    this.netData.newPlayerGift = product;
    this.sendNetData();
  },

  // Rewards that each come once

  /** Marks the chest of a day of the story as claimed. */
  setRewardPartBoxList(day: number): void {
    if (addOnce(this.netData.rewardPartBoxList, day)) this.sendNetData();
  },
  /** Marks a level of the hard mode as won. */
  setRewardHardLevelID(level: number): void {
    if (addOnce(this.netData.rewardHardLevelID, level)) this.sendNetData();
  },

  // Notices, and favourite heroes

  /** Notes the last notice of changes that the player has read. */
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
