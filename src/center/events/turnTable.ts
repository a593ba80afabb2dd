import { defines, enums } from '../../configs';
import { env } from '../../engine';
import { pickByWeight, shuffle, weightOf } from '../gameTool/random';
import { parseReward } from '../gameTool/rewards';
import type { CommonGetDt } from '../../libs/payloads';
import { addOnce } from '../hub/bags';
import { hubMixin } from '../hub/mixin';

const SLOT_COUNT = 16;
export const SPINS_PER_WHEEL = 10;

/** Id of the first row whose `drawTime` range includes `progress`, or 1 if there is none. */
export function rowIdAt(rows: Readonly<Record<string, { drawTime: readonly number[] }>>, progress: number): number {
  const found = Object.keys(rows).find((id) => rows[id].drawTime[0] <= progress && progress <= rows[id].drawTime[1]);
  return Number(found ?? 1);
}

/**
 * The turntable. Each wheel has 16 slots, and the player wins ten of them. The slot "1_3" contains the fourth great
 * reward.
 */
export const turnTable = hubMixin({
  initTurnTable(): void {
    this.initTurnTableReward();
    if (!this.netData.turnTableInfo.curRewardList.length) this.initTurnTableList();
    this.nextTurnTable();
  },

  /** Loads the possible rewards of the player's wheel from the table. */
  initTurnTableReward(): void {
    const row = this.mgr_table.getT_turnTableConfig()[this.netData.turnTableInfo.id];
    if (!row) return;
    this.mgr_game.turnTableInfo.reward = { 0: row.commonReward, 1: row.supperReward };
    this.mgr_game.turnTableInfo.supperCfg = row.supperCfg;
  },

  /** Fills the wheel with all great rewards and random common ones. */
  initTurnTableList(): void {
    const { 0: common = [], 1: great = [] } = this.mgr_game.turnTableInfo.reward;
    const all = common.map((_, i) => i);
    let left = [...this.withoutLockedChips(all, (i) => parseReward(common[i]).cType)];
    const wheel = great.map((_, i) => `1_${i}`);
    while (wheel.length < SLOT_COUNT && all.length) {
      // If the table has too few rewards, some of them appear several times.
      if (!left.length) left = [...all];
      const [picked] = left.splice(pickByWeight(left.map((i) => weightOf(common[i]))), 1);
      wheel.push(`0_${picked}`);
    }
    this.netData.turnTableInfo.curRewardList = shuffle(wheel);
    this.sendNetData();
  },

  turnTableSlots(): { reward: CommonGetDt; isBest: boolean; isWon: boolean }[] {
    const { curRewardList, curGetList } = this.netData.turnTableInfo;
    const { reward: tiers } = this.mgr_game.turnTableInfo;
    // The last great reward in the list is the rarest one.
    const best = `1_${tiers[1].length - 1}`;
    return curRewardList.map((slot, index) => {
      const [tier, i] = slot.split('_').map(Number);
      const isWon = curGetList.includes(index);
      return { reward: parseReward(tiers[tier][i]), isBest: slot === best, isWon };
    });
  },

  /**
   * Removes chips from the rewards while the player can't use them yet. Boxes of chips are kept. A list that contains
   * only chips is returned unchanged.
   */
  withoutLockedChips<T>(rewards: readonly T[], kindOf: (reward: T) => number): readonly T[] {
    if (this.netData.surviveDay >= defines.endLessModeUnLockDay) return rewards;
    const others = rewards.filter((reward) => kindOf(reward) !== enums.commonType.slug);
    return others.length ? others : rewards;
  },

  /** Draws the slot that this spin wins and marks it as won. */
  selectTurnTableReward(): number {
    const info = this.netData.turnTableInfo;
    const { reward, supperCfg } = this.mgr_game.turnTableInfo;
    const [chance, maxGreatBefore] = supperCfg;
    const weights = (tier: number): number[] =>
      info.curRewardList.map((slot, index) => {
        const [of, i] = slot.split('_').map(Number);
        return of === tier && !info.curGetList.includes(index) ? weightOf(reward[of][i]) : 0;
      });
    const isGreat = info.superRewardNum <= maxGreatBefore && 100 * env.random() <= chance;
    const chosen = weights(isGreat ? 1 : 0);
    const isAvailable = chosen.some((weight) => weight > 0);
    const slot = pickByWeight(isAvailable ? chosen : weights(isGreat ? 0 : 1));
    if (info.curRewardList[slot].startsWith('1_')) info.superRewardNum++;
    this.getTurnTableReward(slot);
    return slot;
  },
  /** Marks a slot as won. */
  getTurnTableReward(slot: number): void {
    addOnce(this.netData.turnTableInfo.curGetList, slot);
    this.sendNetData();
  },

  addTurnTableDrawNum(n: number): void {
    const info = this.netData.turnTableInfo;
    info.allDrawNum += n;
    this.countDrawsForChest('turnTable', n);
    info.curDrawNum += n;
    if (info.curDrawNum >= SPINS_PER_WHEEL) info.isCanNext = true;
    this.addTopValue(n, enums.topValueType.turnTableShopStar);
    this.emit('updateTurnTableRewardNum');
    this.sendNetData();
  },

  /** Creates a new wheel after the last spin of the old one. Returns whether a new wheel was created. */
  nextTurnTable(): boolean {
    const info = this.netData.turnTableInfo;
    if (!info.isCanNext) return false;
    const id = rowIdAt(this.mgr_table.getT_turnTableConfig(), info.allDrawNum);
    Object.assign(info, { id, curDrawNum: 0, superRewardNum: 0, curGetList: [], isCanNext: false });
    this.initTurnTableReward();
    this.initTurnTableList();
    return true;
  },

  /** Makes the free gift available again, once a day. */
  isCanGetTurnTableFree(): void {
    const info = this.netData.turnTableInfo;
    if (!this.mgr_game.turnTableInfo.isInTime || this.mgr_tool.isToday(info.lastLoginTime, this.serverTime)) return;
    info.freeGiftNum = 1;
    info.lastLoginTime = this.serverTime;
  },
});
