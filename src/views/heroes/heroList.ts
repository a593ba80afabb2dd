import type { Node, ScrollView } from '../../engine';
import { virtualList, type VirtualList } from '../../ui';
import type { BaseView } from '../host/baseView';
import { pre_roleHead } from './cells/pre_roleHead';

interface Cells {
  /** Everything that the list shows besides the hero: cells are used again for others. */
  fillCell(cell: pre_roleHead): void;
  tapped(cell: pre_roleHead): void;
}

const cellOf = (node: Node): pre_roleHead => node.getComponent(pre_roleHead)!;

/** Heroes in a list, the foremost first. Only those in sight have a cell. */
export class HeroList {
  private readonly list: VirtualList<number>;
  order: readonly number[] = [];

  constructor(
    private readonly view: BaseView,
    private readonly scroll: ScrollView,
    private readonly does: Cells,
  ) {
    this.list = virtualList<number>(scroll, {
      make: () => this.make(),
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

  /** After a change. */
  refill(uid: number): void {
    const cell = this.cell(uid);
    if (cell) this.fill(cell, uid);
  }
  refillAll(): void {
    this.list.refill();
  }

  /** Where a cell of the list stands on the screen, from 0. */
  spotOf(index: number): { x: number; y: number } {
    const { x, y } = this.list.placeOf(index);
    return this.scroll.content.toWorld(x, y);
  }

  private make(): Node {
    const node = this.view.gd.gameTool.getRoleHeadNode();
    this.view.bindBtn(node, () => this.does.tapped(cellOf(node)));
    return node;
  }

  private fill(cell: pre_roleHead, uid: number): void {
    cell.show(uid);
    this.does.fillCell(cell);
  }
}
