import { exchange } from '../../center/actions/events';
import type { Outcome } from '../../center/actions/outcome';
import type { ShopOffer } from '../../center/events/events';
import type { ShopEvent } from '../../center/events/table';
import { component, instantiate, NodePool, ScrollView, type NodeSpec } from '../../engine';
import { list, longList, type ListOptions } from '../../ui';
import { BaseView } from '../host/baseView';
import { sayWhy } from '../shop/sayWhy';
import { SHOP_ROW, ShopRow } from '../shop/shopRow';

/** Anybody who gives things for coins. */
export interface Counter {
  offers(): readonly ShopOffer[];
  /** `done` when nothing of it is open any more: some things let the player choose. */
  buy(id: number, done: () => void): Outcome;
}

/** What an event, or another counter, gives for its coins: `this.find('n_goods', ExchangeList).show('carnival')`. */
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
  private counter!: Counter;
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

  show(at: ShopEvent | Counter): void {
    const { gd } = this;
    this.counter =
      typeof at === 'string' ? { offers: () => gd.eventOffers(at), buy: (id, done) => exchange(gd, at, id, done) } : at;
    this.list.show(this.counter.offers().map(({ id }) => id));
    this.refresh();
  }

  private refresh(): void {
    for (const [id, row] of this.rows) this.fill(row, id);
  }

  private fill(row: ShopRow, id: number): void {
    row.show(
      this.counter.offers().find((one) => one.id === id)!,
      () => this.buy(id),
    );
  }

  private buy(id: number): void {
    if (this.isBusy) return;
    this.isBusy = true;
    const done = (): void => void (this.isBusy = false);
    const out = this.counter.buy(id, done);
    if (out.ok) return;
    done();
    sayWhy(this, out);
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
