import { defines } from '../../configs';
import { randomInArray } from '../../libs/tool/values';
import { pickByWeight, shuffle } from '../gameTool/random';
import { parseCelebrationReward } from '../gameTool/rewards';
import { rewardState, type CelebrationReward, type PassRewardCell } from '../record';
import { removeFrom } from '../hub/bags';
import { hubMixin } from '../hub/mixin';
import { rowIdAt } from './turnTable';

const GRID_SIZE = defines.celebrationRowColumn;
const indices = Array.from({ length: GRID_SIZE }, (_, i) => i);
/** Cells of each line, numbered from 1 row by row: rows, a diagonal, columns from the right, the other diagonal. */
const LINES: readonly (readonly number[])[] = [
  ...indices.map((row) => indices.map((i) => row * GRID_SIZE + i + 1)),
  indices.map((i) => i * (GRID_SIZE + 1) + 1),
  ...indices.map((column) => indices.map((row) => (row + 1) * GRID_SIZE - column)),
  indices.map((i) => (i + 1) * (GRID_SIZE - 1) + 1),
];
/** Lines with a great reward, and cells that draws may open besides those lines. */
const ACTIVE_LINES = 3;
const DECOYS = 3;
/** State of a line: incomplete, complete and not claimed yet, claimed. */
const lineState = { locked: 0, claimable: 1, claimed: 2 } as const;

const parseCell = (text: string): PassRewardCell => {
  const [type, id, num] = text.split('_').map(Number);
  return { type, id, num, status: rewardState.locked, isNeedVideo: 0 };
};

/**
 * The celebration: each draw opens a cell of a board, and three of its lines pay a great reward.
 */
export const celebration = hubMixin({
  initCelebrationInfo(): void {
    const info = this.netData.celebrationInfo;
    if (!info.lastLoginTime) {
      info.lastLoginTime = this.serverTime;
      this.initCelebrateSign();
      this.initCelebrationReward();
    }
    this.initFloorReward();
    this.mgr_game.initCommonReward();
  },
  /** Loads the rewards for a number of draws. */
  initFloorReward(): void {
    this.mgr_game.allFloorReward = this.mgr_table.getT_celebrateSignConfig()[1].cengReward;
  },

  // The board

  initCelebrationReward(): void {
    const info = this.netData.celebrationInfo;
    info.allSuperReward = shuffle(
      this.mgr_table.getT_celebrationConfig()[info.id].supperReward.map(parseCelebrationReward),
    );
    const chosen = this.selectSuperRewardBySort(ACTIVE_LINES);
    info.superRewardList = Object.fromEntries(
      chosen.map((index) => {
        const reward = info.allSuperReward[index];
        return [index, { index, status: lineState.locked, lockIdList: this.getIdListCelebration(index), reward }];
      }),
    );
    info.canSelectCommonId = [...new Set(chosen.flatMap((index) => LINES[index]))];
    this.disturb();
  },

  /** Picks `n` different lines by the weights of their rewards. */
  selectSuperRewardBySort(n: number): number[] {
    const { allSuperReward } = this.netData.celebrationInfo;
    const left = allSuperReward.map((_, index) => index);
    const picked: number[] = [];
    while (picked.length < n && left.length) {
      picked.push(...left.splice(pickByWeight(left.map((index) => allSuperReward[index].sort)), 1));
    }
    return picked;
  },
  getIdListCelebration(index: number): number[] {
    return [...LINES[index]];
  },

  /**
   * Adds cells outside the active lines. Every other line keeps one cell that no draw opens, so it is never completed.
   */
  disturb(): void {
    const { canSelectCommonId: cells } = this.netData.celebrationInfo;
    const closed = LINES.map((list) => list.filter((id) => !cells.includes(id))).filter((list) => list.length > 1);
    for (let i = 0; i < DECOYS; i++) {
      const last = closed.filter((list) => list.length === 1).flat();
      const open = closed.map((list) => list.filter((id) => !last.includes(id))).filter((list) => list.length);
      const decoy = randomInArray(randomInArray(open) ?? []);
      if (!decoy) return;
      cells.push(decoy);
      for (const list of closed) removeFrom(list, decoy);
    }
  },
  /** Draws one of the common rewards by their weights. */
  selectCommonRewardBySort(): CelebrationReward {
    const rewards = this.withoutLockedChips(this.mgr_game.allNormalReward, ({ type }) => type);
    return rewards[pickByWeight(rewards.map(({ sort }) => sort))];
  },
  /** A random cell that a draw can still open; 0 when there is none. */
  selectCelebrationCommonId(): number {
    return randomInArray(this.netData.celebrationInfo.canSelectCommonId) ?? 0;
  },
  /** Opens a cell of the board, and notes what it paid. */
  unLockCommonId(reward: CelebrationReward, id: number): void {
    const info = this.netData.celebrationInfo;
    removeFrom(info.canSelectCommonId, id);
    info.unLockCommonId[id] = reward;
    this.checkCanUnlock();
  },
  checkCanUnlock(): void {
    const { superRewardList, unLockCommonId } = this.netData.celebrationInfo;
    for (const one of Object.values(superRewardList)) {
      if (one.status === lineState.locked && one.lockIdList.every((id) => id in unLockCommonId))
        one.status = lineState.claimable;
    }
  },
  /** Random closed cells that the light runs over before it stops. */
  getNumByOther1(cells: number, n: number): number[] {
    const { unLockCommonId } = this.netData.celebrationInfo;
    const all = Array.from({ length: cells }, (_, i) => i + 1);
    return shuffle(all.filter((id) => !(id in unLockCommonId))).slice(0, n);
  },

  /** Whether a line in play is still incomplete. Otherwise the rewards must be claimed before the next draw. */
  isUnlockAllSuperReward(): boolean {
    return Object.values(this.netData.celebrationInfo.superRewardList).some(
      ({ status }) => status === lineState.locked,
    );
  },
  /** A line's reward was claimed. The last one brings a new board. */
  changeSuperRewardStatus(index: number): void {
    const won = this.netData.celebrationInfo.superRewardList[index];
    if (won?.status === lineState.claimable) won.status = lineState.claimed;
    this.isCanNext();
    this.sendNetData();
  },
  /** Brings a new board when all lines are claimed. */
  isCanNext(): void {
    const lines = Object.values(this.netData.celebrationInfo.superRewardList);
    if (lines.every(({ status }) => status === lineState.claimed)) this.resetCelebration();
  },
  resetCelebration(): void {
    const info = this.netData.celebrationInfo;
    info.id = rowIdAt(this.mgr_table.getT_celebrationConfig(), info.drawNum);
    info.unLockCommonId = {};
    this.initCelebrationReward();
    this.mgr_game.initCommonReward();
  },

  // Sign-in rewards. The save keeps each with its state

  initCelebrateSign(): void {
    const { freeReward, moneyReward } = this.mgr_table.getT_celebrateSignConfig()[1];
    const parsePaidCell = (text: string): PassRewardCell => ({ ...parseCell(text), status: rewardState.notBought });
    this.netData.celebrationInfo.celebrateSignInfo = {
      superGift: false,
      signDay: 1,
      freeReward: Object.fromEntries(freeReward.map((text, i) => [i + 1, parseCell(text)])),
      moneyReward: Object.fromEntries(moneyReward.map((texts, i) => [i + 1, texts.map(parsePaidCell)])),
    };
    this.upDateCelebrateSignReward();
  },
  /** Opens the rewards of the days that were reached. */
  upDateCelebrateSignReward(): void {
    const { signDay, freeReward, moneyReward } = this.netData.celebrationInfo.celebrateSignInfo;
    for (let day = 1; day <= signDay; day++) {
      for (const reward of [freeReward[day] ?? [], moneyReward[day] ?? []].flat()) {
        if (reward.status === rewardState.locked) reward.status = rewardState.claimable;
      }
    }
    this.emit('upDateCelebrateSignStatus');
  },
  /** The paid days were bought. */
  activationCelebrateSign(): void {
    const { celebrateSignInfo } = this.netData.celebrationInfo;
    if (celebrateSignInfo.superGift) return;
    celebrateSignInfo.superGift = true;
    for (const reward of Object.values(celebrateSignInfo.moneyReward).flat()) reward.status = rewardState.locked;
    this.upDateCelebrateSignReward();
    this.emit('upDateCelebrateSignRed');
    this.sendNetData();
  },
  addCelebrateSignDay(): void {
    const { celebrateSignInfo } = this.netData.celebrationInfo;
    if (celebrateSignInfo.signDay < Object.keys(celebrateSignInfo.freeReward).length) celebrateSignInfo.signDay++;
    this.upDateCelebrateSignReward();
  },
  /** Claimed: 0 the free reward of a day, else the bought ones. */
  upDateRewardSatuts(kind: number, day: number): void {
    const { freeReward, moneyReward } = this.netData.celebrationInfo.celebrateSignInfo;
    for (const reward of [(kind === 0 ? freeReward : moneyReward)[day] ?? []].flat())
      reward.status = rewardState.claimed;
    this.sendNetData();
  },
});
