import type { Node, ScrollView } from '../../engine';
import { virtualList, type VirtualList } from '../../ui';
import type { BaseView } from '../host/baseView';
import { pre_roleHead } from './cells/pre_roleHead';

interface HeroListHandlers {
  /**
   * Adds screen-specific details to a cell. Cells are reused, so this must also reset the details of the previous hero.
   */
  fillCell(cell: pre_roleHead): void;
  onTap(cell: pre_roleHead): void;
}

const cellOf = (node: Node): pre_roleHead => node.getComponent(pre_roleHead)!;

/** A list of heroes, sorted by rank. Only visible heroes have a cell. */
export class HeroList {
  private readonly list: VirtualList<number>;
  order: readonly number[] = [];

  constructor(
    private readonly view: BaseView,
    private readonly scroll: ScrollView,
    private readonly handlers: HeroListHandlers,
  ) {
    this.list = virtualList<number>(scroll, {
      make: () => this.createCell(),
      fill: (node, uid) => this.fill(cellOf(node), uid),
    });
  }

  /** Lists the heroes in descending order of rank. Heroes of equal rank keep their order. */
  show(uids: readonly number[], rankOf: (uid: number) => number): void {
    const ranks = new Map(uids.map((uid) => [uid, rankOf(uid)]));
    this.order = [...uids].sort((a, b) => ranks.get(b)! - ranks.get(a)!);
    this.list.show(this.order);
  }

  cell(uid: number): pre_roleHead | undefined {
    const node = this.list.cellOf(uid);
    return node && cellOf(node);
  }

  /** Updates the cell of a hero that has changed. */
  refillCell(uid: number): void {
    const cell = this.cell(uid);
    if (cell) this.fill(cell, uid);
  }
  refillAll(): void {
    this.list.refill();
  }

  /** World position of the cell with this index. */
  cellPosition(index: number): { x: number; y: number } {
    const { x, y } = this.list.placeOf(index);
    return this.scroll.content.toWorld(x, y);
  }

  private createCell(): Node {
    const node = this.view.gd.gameTool.getRoleHeadNode();
    this.view.bindBtn(node, () => this.handlers.onTap(cellOf(node)));
    return node;
  }

  private fill(cell: pre_roleHead, uid: number): void {
    cell.show(uid);
    this.handlers.fillCell(cell);
  }
}
