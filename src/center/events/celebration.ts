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
/**
 * Cell numbers of each line. Cells are numbered row by row, starting at 1. The order of the lines is: rows, a diagonal,
 * columns from the right, the other diagonal.
 */
const LINES: readonly (readonly number[])[] = [
  ...indices.map((row) => indices.map((i) => row * GRID_SIZE + i + 1)),
  indices.map((i) => i * (GRID_SIZE + 1) + 1),
  ...indices.map((column) => indices.map((row) => (row + 1) * GRID_SIZE - column)),
  indices.map((i) => (i + 1) * (GRID_SIZE - 1) + 1),
];
/** Number of lines with a great reward. `DECOYS` is the number of cells outside these lines that draws can open. */
const ACTIVE_LINES = 3;
const DECOYS = 3;
/** State of a line: incomplete, complete but not claimed, claimed. */
const lineState = { locked: 0, claimable: 1, claimed: 2 } as const;

const parseCell = (text: string): PassRewardCell => {
  const [type, id, num] = text.split('_').map(Number);
  return { type, id, num, status: rewardState.locked, isNeedVideo: 0 };
};

/**
 * The celebration. Each draw opens a cell of a board, and three lines of the board give a great reward when complete.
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
  /** Loads the rewards that the player gets after certain numbers of draws. */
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

  /** Picks `n` different lines, weighted by their rewards. */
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
   * Lets draws also open some cells outside the active lines. At least one cell of each inactive line stays closed, so
   * that the line is never completed.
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
  /** Draws a common reward by weight. */
  selectCommonRewardBySort(): CelebrationReward {
    const rewards = this.withoutLockedChips(this.mgr_game.allNormalReward, ({ type }) => type);
    return rewards[pickByWeight(rewards.map(({ sort }) => sort))];
  },
  /** A random cell that draws can still open, or 0 if there is none. */
  selectCelebrationCommonId(): number {
    return randomInArray(this.netData.celebrationInfo.canSelectCommonId) ?? 0;
  },
  /** Opens a cell of the board and saves its reward. */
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
  /** Returns random closed cells for the moving light to pass over before it stops. */
  getNumByOther1(cells: number, n: number): number[] {
    const { unLockCommonId } = this.netData.celebrationInfo;
    const all = Array.from({ length: cells }, (_, i) => i + 1);
    return shuffle(all.filter((id) => !(id in unLockCommonId))).slice(0, n);
  },

  /** Whether an active line is still incomplete. If not, the player must claim the rewards before the next draw. */
  isUnlockAllSuperReward(): boolean {
    return Object.values(this.netData.celebrationInfo.superRewardList).some(
      ({ status }) => status === lineState.locked,
    );
  },
  /** Marks a line's reward as claimed. After the last line, a new board begins. */
  changeSuperRewardStatus(index: number): void {
    const won = this.netData.celebrationInfo.superRewardList[index];
    if (won?.status === lineState.claimable) won.status = lineState.claimed;
    this.isCanNext();
    this.sendNetData();
  },
  /** Creates a new board if all lines are claimed. */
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

  // Sign-in rewards. The save contains each reward with its state.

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
  /** Makes the rewards of all reached days claimable. */
  upDateCelebrateSignReward(): void {
    const { signDay, freeReward, moneyReward } = this.netData.celebrationInfo.celebrateSignInfo;
    for (let day = 1; day <= signDay; day++) {
      for (const reward of [freeReward[day] ?? [], moneyReward[day] ?? []].flat()) {
        if (reward.status === rewardState.locked) reward.status = rewardState.claimable;
      }
    }
    this.emit('upDateCelebrateSignStatus');
  },
  /** Unlocks the paid rewards after their purchase. */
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
  /** Marks the free reward (`kind` 0) or the paid rewards of a day as claimed. */
  upDateRewardSatuts(kind: number, day: number): void {
    const { freeReward, moneyReward } = this.netData.celebrationInfo.celebrateSignInfo;
    for (const reward of [(kind === 0 ? freeReward : moneyReward)[day] ?? []].flat())
      reward.status = rewardState.claimed;
    this.sendNetData();
  },
});
