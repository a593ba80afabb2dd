import { buyFromEventShop } from '../../center/actions/events';
import type { ActionResult } from '../../center/actions/result';
import type { ExchangeGoods } from '../../center/events/events';
import type { ShopEventId } from '../../center/events/table';
import { component, instantiate, ScrollView, type NodeSpec } from '../../engine';
import { list, virtualList, type ListOptions } from '../../ui';
import { BaseView } from '../host/baseView';
import { ClaimGuard } from '../shop/claimGuard';
import { SHOP_ROW_SIZE, ShopRow } from '../shop/shopRow';

/** A shop that sells goods for coins. */
export interface ExchangeShop {
  goods(): readonly ExchangeGoods[];
  /**
   * Buys an item, and calls `done` after the rewards have been shown. For some goods, the player must choose the reward
   * first.
   */
  buy(id: number, done: () => void): ActionResult;
}

/**
 * Lists the goods of an event shop, or of another shop that accepts coins. Usage: `this.find('n_goods',
 * ExchangeList).show('carnival')`.
 */
export class ExchangeList extends BaseView {
  private readonly list = virtualList<number>(this.node.getComponent(ScrollView)!, {
    ...SHOP_ROW_SIZE,
    make: () => instantiate(ShopRow.prefab, ShopRow),
    fill: (row, id) => {
      const goods = this.shop.goods().find((one) => one.id === id)!;
      row.getComponent(ShopRow)!.show(goods, () => this.buy(id));
    },
  });
  private shop!: ExchangeShop;
  private readonly claims = new ClaimGuard(this);

  override onLoad(): void {
    this.on('onTopValueChange', this.refresh);
    this.on('onUpdateDayTime', this.refresh);
  }

  show(shop: ShopEventId | ExchangeShop): void {
    const { gd } = this;
    this.shop =
      typeof shop === 'string'
        ? { goods: () => gd.eventShopGoods(shop), buy: (id, done) => buyFromEventShop(gd, shop, id, done) }
        : shop;
    this.list.refill(this.shop.goods().map(({ id }) => id));
  }

  private refresh(): void {
    this.list.refill();
  }

  private buy(id: number): void {
    this.claims.run((done) => this.shop.buy(id, done));
  }
}

export const exchangeList = (name: string, layout: Partial<ListOptions>): NodeSpec =>
  list(name, {
    w: SHOP_ROW_SIZE.w + 12,
    y: -(layout.h ?? 0) / 2,
    columns: 1,
    cell: SHOP_ROW_SIZE.w,
    gap: 10,
    pad: 6,
    ...layout,
    components: [component(ExchangeList)],
  });
