import { exchange } from '../../center/actions/events';
import type { ActionResult } from '../../center/actions/result';
import type { ShopOffer } from '../../center/events/events';
import type { ShopEvent } from '../../center/events/table';
import { component, instantiate, ScrollView, type NodeSpec } from '../../engine';
import { list, virtualList, type ListOptions } from '../../ui';
import { BaseView } from '../host/baseView';
import { ClaimGuard } from '../shop/claimGuard';
import { SHOP_ROW, ShopRow } from '../shop/shopRow';

/** Anybody who gives things for coins. */
export interface ExchangeShop {
  offers(): readonly ShopOffer[];
  /** `done` when nothing of it is open any more: some things let the player choose. */
  buy(id: number, done: () => void): ActionResult;
}

/** What an event, or another counter, gives for its coins: `this.find('n_goods', ExchangeList).show('carnival')`. */
export class ExchangeList extends BaseView {
  private readonly list = virtualList<number>(this.node.getComponent(ScrollView)!, {
    ...SHOP_ROW,
    make: () => instantiate(ShopRow.prefab, ShopRow),
    fill: (row, id) => {
      const offer = this.shop.offers().find((one) => one.id === id)!;
      row.getComponent(ShopRow)!.show(offer, () => this.buy(id));
    },
  });
  private shop!: ExchangeShop;
  private readonly sales = new ClaimGuard(this);

  override onLoad(): void {
    this.on('onTopValueChange', this.refresh);
    this.on('onUpdateDayTime', this.refresh);
  }

  show(at: ShopEvent | ExchangeShop): void {
    const { gd } = this;
    this.shop =
      typeof at === 'string' ? { offers: () => gd.eventOffers(at), buy: (id, done) => exchange(gd, at, id, done) } : at;
    this.list.refill(this.shop.offers().map(({ id }) => id));
  }

  private refresh(): void {
    this.list.refill();
  }

  private buy(id: number): void {
    this.sales.run((done) => this.shop.buy(id, done));
  }
}

export const exchangeList = (name: string, layout: Partial<ListOptions>): NodeSpec =>
  list(name, {
    w: SHOP_ROW.w + 12,
    y: -(layout.h ?? 0) / 2,
    columns: 1,
    cell: SHOP_ROW.w,
    gap: 10,
    pad: 6,
    ...layout,
    components: [component(ExchangeList)],
  });
