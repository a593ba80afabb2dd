import { exchange } from '../../center/actions/events';
import type { ShopEvent } from '../../center/events/table';
import { component, instantiate, NodePool, ScrollView, type NodeSpec } from '../../engine';
import { list, longList, type ListOptions } from '../../ui';
import { BaseView } from '../host/baseView';
import { SHOP_ROW, ShopRow } from '../shop/shopRow';

/** What an event gives for its coins: `this.find('n_goods', ExchangeList).show('carnival')`. */
export class ExchangeList extends BaseView {
  private readonly free = new NodePool();
  private readonly rows = new Map<number, ShopRow>();
  private readonly list = longList<number>(this.node.getComponent(ScrollView)!, {
    ...SHOP_ROW,
    take: (id) => {
      const node = this.free.get() ?? instantiate(ShopRow.prefab, ShopRow);
      const row = node.getComponent(ShopRow)!;
      this.rows.set(id, row);
      this.fill(row, id);
      return node;
    },
    give: (node) => {
      for (const [id, row] of this.rows) if (row.node === node) this.rows.delete(id);
      this.free.put(node);
    },
  });
  private event!: ShopEvent;
  /** Something is being given, or chosen. */
  private isBusy = false;

  override onLoad(): void {
    this.on('onTopValueChange', this.refresh);
    this.on('onUpdateDayTime', this.refresh);
  }

  override onDestroy(): void {
    this.free.clear();
    super.onDestroy();
  }

  show(event: ShopEvent): void {
    this.event = event;
    this.list.show(this.gd.eventOffers(event).map(({ id }) => id));
    this.refresh();
  }

  private refresh(): void {
    for (const [id, row] of this.rows) this.fill(row, id);
  }

  private fill(row: ShopRow, id: number): void {
    const goods = this.gd.eventOffers(this.event).find((one) => one.id === id)!;
    row.show(goods, () => this.buy(id));
  }

  private buy(id: number): void {
    if (this.isBusy) return;
    this.isBusy = true;
    const done = (): void => void (this.isBusy = false);
    if (!exchange(this.gd, this.event, id, done).ok) done();
  }
}

export const exchangeList = (name: string, place: Partial<ListOptions>): NodeSpec =>
  list(name, {
    w: SHOP_ROW.w + 12,
    y: -(place.h ?? 0) / 2,
    columns: 1,
    cell: SHOP_ROW.w,
    gap: 10,
    pad: 6,
    ...place,
    with: [component(ExchangeList)],
  });
