import type { CommonGetDt } from '../../libs/payloads';
import type { Time } from '../record';
import { removeFrom } from './bags';
import { hubMixin } from './mixin';

export const MAX_CARRIED_CARDS = 5;
/** Modes of `changeZombCardBattle`. */
export const STORE_LOADOUT = 1;
export const CARRY_LOADOUT = 2;

/** Zombie cards, and the research that draws them. */
export const cards = hubMixin({
  addZombCardToBag(card: number): void {
    const { zombCardBag } = this.netData;
    if (zombCardBag[card]) return;
    zombCardBag[card] = { level: 1 };
    this.gameTool.initAllGetCardInfo();
    this.sendNetData();
  },
  upZombCardLevel(card: number, level: number): void {
    const owned = this.netData.zombCardBag[card];
    if (owned) owned.level = level;
    this.sendNetData();
  },

  // Shards of a card (SP)

  addZombCardSPToBag(card: number, n: number): void {
    const { zombCardDebrisBag } = this.netData;
    zombCardDebrisBag[card] = (zombCardDebrisBag[card] ?? 0) + n;
    this.sendNetData();
  },
  costZombCardSPToBag(card: number, n: number): void {
    const { zombCardDebrisBag } = this.netData;
    if (card in zombCardDebrisBag) zombCardDebrisBag[card] = Math.max(zombCardDebrisBag[card] - n, 0);
    this.sendNetData();
  },

  // Carried cards

  addCardUseList(card: number): void {
    const { zombCardUseList } = this.netData;
    if (zombCardUseList.length >= MAX_CARRIED_CARDS || zombCardUseList.includes(card)) return;
    zombCardUseList.push(card);
    this.sendNetData();
  },
  delCardUseList(card: number): void {
    removeFrom(this.netData.zombCardUseList, card);
    this.sendNetData();
  },

  /**
   * With `STORE_LOADOUT`, stores the active cards in the loadout. With `CARRY_LOADOUT`, activates the cards of the
   * loadout.
   */
  changeZombCardBattle(loadout: number, mode: number): void {
    const { netData } = this;
    if (mode === STORE_LOADOUT) netData.zombCardBattle[loadout] = [...netData.zombCardUseList];
    else {
      netData.zombCardUseList = [...netData.zombCardBattle[loadout]];
      netData.curZombCardBattleId = loadout;
    }
    this.sendNetData();
  },

  // Research

  setZombCardGachaNum(n: number): void {
    this.netData.zombCardGachaNum = n;
    this.sendNetData();
  },
  /** Sets the number of today's draws. If `limit` or `day` (a timestamp) is 0, the current value is kept. */
  setZombCardGachaInfo(draws: number, limit = 0, day: Time = 0): void {
    const info = this.netData.zombCardGachaInfo;
    this.netData.zombCardGachaInfo = [draws, limit || info[1], day || info[2]];
    this.sendNetData();
  },
  initZombCardGachaToday(): void {
    const [, , day] = this.netData.zombCardGachaInfo;
    if (!this.mgr_tool.isToday(day, this.serverTime)) this.setZombCardGachaInfo(0, 0, this.serverTime);
  },

  /** Adds a research result that the player hasn't seen yet. */
  pushLastInstituteGachaDt(reward: CommonGetDt): void {
    const { lastInstituteGachaDt } = this.netData;
    const same = lastInstituteGachaDt.find(({ cType, cId }) => cType === reward.cType && cId === reward.cId);
    if (same) same.cNum += reward.cNum;
    else lastInstituteGachaDt.push({ ...reward });
    this.sendNetData();
  },
  setLastInstituteGachaDt(rewards: CommonGetDt[]): void {
    this.netData.lastInstituteGachaDt = rewards;
    this.sendNetData();
  },
});
