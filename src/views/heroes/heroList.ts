import type { Node, ScrollView } from '../../engine';
import { virtualList, type VirtualList } from '../../ui';
import type { BaseView } from '../host/baseView';
import { pre_roleHead } from './cells/pre_roleHead';

interface HeroListHandlers {
  /** Shows on a cell whatever the screen adds to the hero. Cells are used again for other heroes. */
  fillCell(cell: pre_roleHead): void;
  onTap(cell: pre_roleHead): void;
}

const cellOf = (node: Node): pre_roleHead => node.getComponent(pre_roleHead)!;

/** Heroes in a list, by rank. Only those in sight have a cell. */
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

  /** By falling rank; equals stay in the order in which they came. */
  show(uids: readonly number[], rankOf: (uid: number) => number): void {
    const ranks = new Map(uids.map((uid) => [uid, rankOf(uid)]));
    this.order = [...uids].sort((a, b) => ranks.get(b)! - ranks.get(a)!);
    this.list.show(this.order);
  }

  cell(uid: number): pre_roleHead | undefined {
    const node = this.list.cellOf(uid);
    return node && cellOf(node);
  }

  /** Shows a hero who has changed. */
  refillCell(uid: number): void {
    const cell = this.cell(uid);
    if (cell) this.fill(cell, uid);
  }
  refillAll(): void {
    this.list.refill();
  }

  /** Of the cell with this index, in the world. */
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
