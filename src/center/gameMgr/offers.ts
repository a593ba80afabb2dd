import { defines } from '../../configs';
import { parseCelebrationReward } from '../gameTool/rewards';
import { gameMixin } from './mixin';

/** A card in the day's chain of gifts. */
export interface SnakeGiftStep {
  /** Rewards such as "7_5_20". */
  reward: readonly string[];
  /** Row of the gift table, or 0 for the free first step. */
  id: number;
  /** Price in fen. Most steps are free. */
  price: number;
  /** Position in the chain, from 1. */
  num: number;
  proId: string;
}

/**
 * The day's chain of gifts, and the offers that are shown when a new day begins. No offers are shown while the app
 * store reviews the game (`iospb`).
 */
export const offers = gameMixin({
  /** Opens the first gift if it is due. Otherwise, continues with the next offer. */
  isShowFirstGift(): void {
    if (this.gd.ad.disanfang.headInfo.iospb) return;
    if (!this.isShowFirstGiftUi) {
      this.isShowThreeDayGift();
      return;
    }
    this.isShowFirstGiftUi = false;
    this.open('ui_firstGift');
    this.gd.setShowFirstGift();
  },

  /** Opens the three-day gift if it is due. Otherwise, continues with the pack of a new chapter. */
  isShowThreeDayGift(): void {
    if (this.gd.ad.disanfang.headInfo.iospb) return;
    if (!this.isShowThreeDayGiftUi) {
      this.isShowChapterGift();
      return;
    }
    this.isShowThreeDayGiftUi = false;
    this.open('layer_threeDayGift');
    this.gd.setShowThreeDayGift();
  },

  /**
   * `isShowSelfChooseGift` and `isShowGrowthFund` open their offer if it is due. They are only called in debug builds.
   */
  isShowSelfChooseGift(): void {
    if (this.gd.ad.disanfang.headInfo.iospb || !this.isShowSelfChooseGiftUi) return;
    this.isShowSelfChooseGiftUi = false;
    this.open('layer_selfChooseGift');
    this.gd.showSelfChooseGift();
  },

  isShowGrowthFund(): void {
    if (this.gd.ad.disanfang.headInfo.iospb || !this.isShowGrowthFundUi) return;
    this.isShowGrowthFundUi = false;
    this.open('ui_growthFund');
  },

  /** Offers a chapter's pack if the player has reached a new chapter since the game started. */
  isShowChapterGift(): void {
    if (this.gd.ad.disanfang.headInfo.iospb) return;
    if (this.curGameChapter >= this.getCurChapter() || this.curGameChapter >= defines.chapterGiftList.length) return;
    // Don't offer a pack that the player has already bought.
    if (this.gd.netData.chapterGiftIndexList.includes(this.curGameChapter)) {
      this.curGameChapter = this.getCurChapter();
      return;
    }
    this.open('layer_showChapter');
  },

  /**
   * Returns the chapter of the current day, which is the number at the start of `partName`. After the last day, returns
   * the last chapter.
   */
  getCurChapter(): number {
    const days = this.gd.mgr_table.getT_mapLoadConfig();
    const today = Math.floor(this.gd.netData.surviveDay);
    const row = days[today] ?? days[today - 1];
    return row ? parseInt(row.partName, 10) : 1;
  },

  /** Loads the common rewards for the celebration's board. */
  initCommonReward(): void {
    const { commonReward } = this.gd.mgr_table.getT_celebrationConfig()[this.gd.netData.celebrationInfo.id];
    this.allNormalReward = commonReward.map(parseCelebrationReward);
  },

  /**
   * Builds the chain of gifts. It begins with a free step, followed by the steps of each table row. In each row, only
   * the first step has a price.
   */
  initSnakeReward(): void {
    this.snakeReward = [{ reward: ['7_5_20'], id: 0, price: 0, num: 1, proId: '' }];
    for (const [key, row] of Object.entries(this.gd.mgr_table.getT_snakeGiftConfig())) {
      const id = Number(key);
      const proId = defines.snakeGiftList[id - 1];
      row.reward.forEach((reward, step) => {
        const price = step ? 0 : (this.gd.productIdToReward[proId]?.price ?? 0);
        this.snakeReward.push({ reward, id, price, num: this.snakeReward.length + 1, proId });
      });
    }
  },
});
