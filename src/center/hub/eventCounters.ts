import { defines } from '../../configs';
import type { Bag } from '../record';
import { addOnce } from './bags';
import { hubPart } from './part';

/** Draws that earn a chest of tickets. */
const CHEST = 350;

/** What events count besides their draws: exchanges, coins, chests, milestones. */
export const eventCounters = hubPart({
  // Exchanges by row of the event's shop

  addTurnTableShop(row: number): void {
    this.countExchange(this.netData.turnTableInfo.turnTableShop.exchangeReward, row);
  },
  addOpenBoxTwoShop(row: number): void {
    this.countExchange(this.netData.openBoxTwoInfo.exchangeReward, row);
  },
  /** Of the blind box. */
  addOpenBoxShop(row: number): void {
    this.countExchange(this.netData.openBlindBoxDt.exchangeReward, row);
  },
  addCelebrationShop(row: number): void {
    this.countExchange(this.netData.celebrationInfo.exchangeReward, row);
  },
  addCarnivalNum(row: number): void {
    this.countExchange(this.netData.carnivalInfo.exchangeReward, row);
  },
  setPartExchangeDt(row: number): void {
    this.countExchange(this.netData.killRewardInfo.rewardGetDt, row);
  },
  countExchange(counts: Bag<number>, row: number): void {
    counts[row] = (counts[row] ?? 0) + 1;
    this.sendNetData();
  },

  // Coins: 1 silver, 2 gold

  addOpenBoxCoin(n: number, kind: number): void {
    const info = this.netData.openBlindBoxDt;
    if (kind === 1) info.silverCoinNum += n;
    if (kind === 2) info.goldCoinNum += n;
    this.sendNetData();
  },
  addCelebrationCoin(n: number, kind: number): void {
    const info = this.netData.celebrationInfo;
    if (kind === 1) info.coinZiNum += n;
    if (kind === 2) info.coinGoldNum += n;
    this.sendNetData();
  },
  /** Money of the kill-drop event; negative is spent. */
  setPartMoneyNum(n: number): void {
    const info = this.netData.killRewardInfo;
    info.partMoney = Math.max(info.partMoney + n, 0);
    this.sendNetData();
  },

  /** What zombies have dropped of it today. */
  setMoneyNumOneDay(n: number): void {
    const info = this.netData.killRewardInfo;
    info.moneyNumOneDay = Math.min(info.moneyNumOneDay + n, defines.killRewardMaxMoneyOneDay);
    this.sendNetData();
  },

  // Chests for many draws

  addOpenBoxTwoBoxNum(draws: number): void {
    const info = this.netData.openBoxTwoInfo;
    info.boxDrawNum = this.countChest(info, info.boxDrawNum + draws);
  },
  addBlindBoxAllDrawNum(draws: number): void {
    const info = this.netData.openBlindBoxDt;
    info.allDrawNum = this.countChest(info, info.allDrawNum + draws);
  },
  addCelebrationAllDrawNum(draws: number): void {
    const info = this.netData.celebrationInfo;
    info.allDrawNum = this.countChest(info, info.allDrawNum + draws);
  },
  /** Answers the draws that count towards the next chest. */
  countChest(info: { boxRewardNum: number }, draws: number): number {
    this.sendNetData();
    if (draws < CHEST) return draws;
    info.boxRewardNum++;
    return draws - CHEST;
  },
  resetOpenBoxTwoBoxRewardNum(): void {
    this.netData.openBoxTwoInfo.boxRewardNum = 0;
    this.sendNetData();
  },
  resetBlindBoxnRewardNum(): void {
    this.netData.openBlindBoxDt.boxRewardNum = 0;
    this.sendNetData();
  },
  resetCelebrationRewardNum(): void {
    this.netData.celebrationInfo.boxRewardNum = 0;
    this.sendNetData();
  },

  /** Notes that the reward of a milestone was taken: 0 floors of the open box, 1 draws of the blind box. */
  getFloorReward(milestone: number, kind: number): void {
    const { openBoxInfo, openBlindBoxDt } = this.netData;
    addOnce((kind === 0 ? openBoxInfo : openBlindBoxDt).getBigReward, milestone);
    if (kind === 0) this.emit('upDateFloorRewardRed');
    this.sendNetData();
  },
  /**
   * Place from 1, in a list of milestones such as "50_7_5_100", of the first that waits to be claimed; else of the last
   * claimed one; 0 for none.
   */
  milestoneToShow(milestones: readonly string[], progress: number, claimed: readonly number[]): number {
    const goals = milestones.map((text) => parseInt(text, 10));
    const waiting = goals.findIndex((goal) => goal <= progress && !claimed.includes(goal));
    return 1 + (waiting >= 0 ? waiting : goals.indexOf(Math.max(0, ...claimed)));
  },
});
