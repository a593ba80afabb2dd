import { defines } from '../../configs';
import { parseCelebrationReward } from '../gameTool/rewards';
import { gameMixin } from './mixin';

/** One card of the day's chain of gifts, which winds over its screen like a snake. */
export interface SnakeGiftStep {
  /** Texts like "7_5_20". */
  reward: readonly string[];
  /** Row of the chain; 0 the first step. */
  id: number;
  /** In fen; most are free. */
  price: number;
  /** The card's place in the chain, from 1. */
  num: number;
  proId: string;
}

/**
 * Offers that are shown after a day, one screen after the other, but not while the store's reviewers play (`iospb`); and
 * the day's chain of gifts.
 */
export const offers = gameMixin({
  /** Opens the first gift if it is due, else goes on to the next offer. */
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

  /** Opens it if it is due, else the pack of a new chapter. */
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

  /** This and the next open theirs if it is due. Only debug builds call them. */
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

  /** The pack of a chapter that the player has reached since the game was started. */
  isShowChapterGift(): void {
    if (this.gd.ad.disanfang.headInfo.iospb) return;
    if (this.curGameChapter >= this.getCurChapter() || this.curGameChapter >= defines.chapterGiftList.length) return;
    // A pack that was bought isn't offered again.
    if (this.gd.netData.chapterGiftIndexList.includes(this.curGameChapter)) {
      this.curGameChapter = this.getCurChapter();
      return;
    }
    this.open('layer_showChapter');
  },

  /** Chapter of the current day, with whose number `partName` begins. After the last day it is the last chapter. */
  getCurChapter(): number {
    const days = this.gd.mgr_table.getT_mapLoadConfig();
    const today = Math.floor(this.gd.netData.surviveDay);
    const row = days[today] ?? days[today - 1];
    return row ? parseInt(row.partName, 10) : 1;
  },

  /** Loads the common rewards of the celebration's board. */
  initCommonReward(): void {
    const { commonReward } = this.gd.mgr_table.getT_celebrationConfig()[this.gd.netData.celebrationInfo.id];
    this.allNormalReward = commonReward.map(parseCelebrationReward);
  },

  /** A free step, then the steps of each row: the first one is paid, the others are free. */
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
