import type { Node } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import type { BaseView } from '../host/baseView';
import { cellMode, pre_commonGet } from './pre_commonGet';

/** Shows rewards in a `row` or a list. A tap on a reward opens its description. */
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

  /** Returns the cells to their pool. */
  clear(): void {
    for (const cell of this.cells.splice(0)) cell.closeMySelf();
  }
}
