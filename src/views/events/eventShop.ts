import { exchange } from '../../center/actions/events';
import { balanceOf } from '../../center/actions/outcome';
import { EVENTS, type ShopEvent } from '../../center/events/table';
import { instantiate, Label, NodePool, ScrollView, type NodeSpec } from '../../engine';
import { getBigNumString } from '../../libs/tool/values';
import { list, longList, pill, popup, type PictureName } from '../../ui';
import { BaseView } from '../host/baseView';
import { openRewardTip } from '../rewards/pre_rewardShow';
import { SHOP_ROW, ShopRow } from '../shop/shopRow';

const HEIGHT = 770;

export const eventShop = (name: string, event: ShopEvent): NodeSpec =>
  popup({ name, w: 672, title: '兑换' }, [
    EVENTS[event].shop.coins.map((coin) => pill(`lbl_coin${coin}`, `img/item/img_item_${coin}` as PictureName)),
    list('n_goods', { w: SHOP_ROW.w + 12, h: HEIGHT, y: -HEIGHT / 2, columns: 1, cell: SHOP_ROW.w, gap: 10, pad: 6 }),
  ]);

/** Gives things for the coins that an event has brought. */
export abstract class EventShop extends BaseView {
  protected abstract readonly event: ShopEvent;

  private readonly free = new NodePool();
  private readonly rows = new Map<number, ShopRow>();
  private readonly list = longList<number>(this.find('n_goods', ScrollView), {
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
  /** Something is being given, or chosen. */
  private isBusy = false;

  override onLoad(): void {
    this.on('showGiftRewardDesc', (tip) => openRewardTip(this, tip));
    this.on('upDateTurnTableShop', this.refresh);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  override start(): void {
    this.list.show(this.gd.eventOffers(this.event).map(({ id }) => id));
    this.refresh();
  }

  override onDestroy(): void {
    this.free.clear();
    super.onDestroy();
  }

  private refresh(): void {
    for (const [id, row] of this.rows) this.fill(row, id);
    for (const coin of EVENTS[this.event].shop.coins) {
      this.find(`lbl_coin${coin}`, Label).text = getBigNumString(balanceOf(this.gd, coin));
    }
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
    this.refresh();
  }

  private btn_close_cb(): void {
    const { gd, event } = this;
    this.closeSelf();
    for (const told of EVENTS[event].shop.onClose) gd.emit(told as 'upDateActiveTime');
  }
}
