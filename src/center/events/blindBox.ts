import { defines, enums } from '../../configs';
import { randomInArray } from '../../libs/tool/values';
import { drawReward } from '../gameTool/rewards';
import { selectFloorNeedNum } from '../record';
import { hubMixin } from '../hub/mixin';

const TOP_FLOOR = 3;
const cellNumbers = (first: number, n: number): number[] => Array.from({ length: n }, (_, i) => first + i);

/** Cell numbers of each floor. */
export const BLIND_BOX_CELLS = [cellNumbers(1, 20), cellNumbers(101, 12), cellNumbers(201, 4)] as const;
/**
 * The exit of each floor: the cell that ends the floor and contains no reward. The first board of a run starts on the
 * second floor, so its first floor has no exit.
 */
const EXIT_CELLS = { first: [0, 111, 203], later: [17, 102, 203] } as const;

/** The blind box event. Its board has three floors of hidden cells. */
export const blindBox = hubMixin({
  initOpenBlindBox(): void {
    this.initOpenBlindBoxReward();
  },

  /** Loads the rewards, which depend on the number of boards that the player has finished. */
  initOpenBlindBoxReward(): void {
    const { getAll } = this.netData.openBlindBoxDt;
    const rows = this.mgr_table.getT_openBlindBoxConfig();
    const row = Object.values(rows).find(({ drawAllNum }) => getAll <= drawAllNum) ?? rows[1];
    const sign = this.mgr_table.getT_openBlindBoxSignConfig()[1];
    if (!row || !sign) return;
    Object.assign(this.mgr_game.blindBoxInfo, {
      reward: { 0: row.whiteReward, 1: row.greenReward, 2: row.supperReward },
      signReward: sign.freeReward,
      signBuyReward: Object.fromEntries(sign.moneyReward.map((rewards, i) => [i + 1, rewards])),
      spReward: sign.spReward,
    });
  },

  blindBoxRingEnds(): readonly number[] {
    return this.netData.openBlindBoxDt.getAll ? EXIT_CELLS.later : EXIT_CELLS.first;
  },

  /**
   * Returns whether the player can draw now. Replaces a finished board with a new one if all of its rewards have been
   * collected.
   */
  nextBlindBoxFloor(): boolean {
    const { floor, allFloorNum, alltoNextFloorNum, getReward } = this.netData.openBlindBoxDt;
    const top = TOP_FLOOR - 1;
    if (floor < TOP_FLOOR || allFloorNum[top] < alltoNextFloorNum[top]) return true;
    const ringEnd = this.blindBoxRingEnds()[top];
    if (BLIND_BOX_CELLS[top].some((cell) => cell !== ringEnd && !getReward[cell]?.isGet)) return false;
    this.nextBlindBoxAll();
    return true;
  },
  nextBlindBoxAll(): void {
    const info = this.netData.openBlindBoxDt;
    const board = { floor: 1, alltoNextFloorNum: selectFloorNeedNum(), allFloorNum: [0, 0, 0], getReward: {} };
    Object.assign(info, board, { getAll: info.getAll + 1 });
    this.initOpenBlindBoxReward();
    this.sendNetData();
  },
  addFloorNum(): void {
    const info = this.netData.openBlindBoxDt;
    if (info.floor >= TOP_FLOOR) return;
    info.floor++;
    this.sendNetData();
  },

  /**
   * Returns the cell that a draw opens. The last draw of a floor opens the exit. Count the draw before calling this.
   */
  selectNextIndex(closed: readonly number[], exit: number, floor: number): number {
    const { allFloorNum, alltoNextFloorNum } = this.netData.openBlindBoxDt;
    if (allFloorNum[floor - 1] >= alltoNextFloorNum[floor - 1]) return exit;
    return randomInArray(closed.filter((cell) => cell !== exit)) ?? exit;
  },

  /** Draws the contents of a cell and saves them. */
  selectBlindBoxReward(floor: number, cell: number): void {
    const { cType, cId, cNum } = drawReward(this.mgr_game.blindBoxInfo.reward[floor - 1]);
    this.netData.openBlindBoxDt.getReward[cell] = { type: cType, id: cId, num: cNum, isGet: false };
    this.sendNetData();
  },

  /** `kind` is 1 for purple coins and 2 for gold ones. */
  addOpenBoxCoin(n: number, kind: number): void {
    const { blindBoxZiCoin, blindBoxGoldCoin } = enums.topValueType;
    this.addTopValue(n, kind === 1 ? blindBoxZiCoin : blindBoxGoldCoin);
  },
  addOpenBlindBoxDrawNum(n: number, floor: number): void {
    const info = this.netData.openBlindBoxDt;
    info.drawNum += n;
    if (info.drawNum % defines.blindBoxLimitNum === 0) this.addOpenBoxCoin(1, 2);
    info.allFloorNum[floor - 1] += n;
    this.sendNetData();
  },
});
