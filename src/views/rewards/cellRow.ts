import type { Node } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import type { BaseView } from '../host/baseView';
import { cellMode, pre_commonGet } from './pre_commonGet';

/** Rewards side by side in a `row` or a list; each says what it is when it is touched. */
export class CellRow {
  private readonly cells: pre_commonGet[] = [];

  constructor(
    private readonly view: BaseView,
    private readonly parent: Node,
  ) {}

  show(rewards: readonly CommonGetDt[]): void {
    this.clear();
    for (const reward of rewards) {
      const cell = this.view.gd.mgr_pool.createN_commonGet().getComponent(pre_commonGet)!;
      this.parent.addChild(cell.node);
      cell.needBindShowReward();
      cell.show({ ...reward }, cellMode.plain);
      this.cells.push(cell);
    }
  }

  /** Gives the cells back to their pool. */
  clear(): void {
    for (const cell of this.cells.splice(0)) cell.closeMySelf();
  }
}
