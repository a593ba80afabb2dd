/*
 * Shows a card's rewards in pooled cells and lets the player buy the card or claim its daily keys.
 * `start` fills the two reward rows once; after that only the buttons and the remaining count
 * change, and `initBtn` derives them from the player's data. It runs again on either event and
 * after a successful claim. Payment goes through `Checkout`, which keeps the popup open while it
 * is busy.
 */
import { DAILY_PROP_KEYS, claimDailyPropKeys } from '../../../center/actions/props';
import type { PayProduct } from '../../../center/offers/products';
import { defines } from '../../../configs';
import { Label } from '../../../engine';
import type { CommonGetDt } from '../../../libs/payloads';
import { button, CELL, COLOR, label, node, popup, row } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { showButtonBadge } from '../../hud/top/badges';
import { cellMode, pre_commonGet } from '../../rewards/pre_commonGet';
import { Checkout } from '../../shop/checkout';
import { showFailure } from '../../shop/showFailure';

const DAYS = 7;

/**
 * Sells a card that gives the player both kinds of keys for prop crates once a day, seven times in total. The days
 * needn't be consecutive.
 */
export class layer_propEquityCard extends BaseView {
  static readonly prefab = popup({ name: 'layer_propEquityCard', w: 560, title: '道具特权卡' }, [
    label('lbl_daily', `每天登录领1次，共${DAYS}次`, { color: COLOR.strong }),
    row('n_daily', [], { h: CELL, gap: 24 }),
    label('lbl_once', '购买立即获得', { color: COLOR.strong }),
    row('n_once', [], { h: CELL, gap: 24 }),
    label('lab_num', '', { w: 400, h: 34, color: COLOR.good }),
    node('n_buttons', { w: 280, h: 88 }, [
      button('btn_buy', '', { w: 280, price: { text: '' } }),
      button('btn_get', '领取', { w: 280, tone: 'green', badge: true, active: false }),
      button('btn_overGet', '今日已领取', { w: 280, tone: 'grey', active: false }),
    ]),
  ]);

  private readonly btn_buy = this.find('btn_buy');
  private readonly btn_get = this.find('btn_get');
  private readonly btn_overGet = this.find('btn_overGet');
  private readonly cells: pre_commonGet[] = [];
  private readonly checkout = new Checkout(this);

  override onLoad(): void {
    this.on('upDatePropCardBtn', this.initBtn);
    this.on('onUpdateDayTime', this.initBtn);
    this.bindBtn(this.btn_buy, this.btn_buy_cb);
    this.bindBtn(this.btn_get, this.btn_get_cb);
    // The grey button makes the same claim attempt as the green one, and a failed result goes to
    // `showFailure`.
    this.bindBtn(this.btn_overGet, this.btn_get_cb);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  override start(): void {
    const { product } = this;
    // The price is in hundredths of a yuan, so 1200 shows as 12元.
    this.find('lbl_cost', Label).text = product ? `${product.price / 100}元` : '暂未开售';
    this.fill('n_daily', DAILY_PROP_KEYS);
    this.fill('n_once', product ? this.gd.readProduct(product.productId) : []);
    this.initBtn();
  }

  private fill(row: string, rewards: readonly CommonGetDt[]): void {
    for (const reward of rewards) {
      const cell = this.gd.mgr_pool.createN_commonGet().getComponent(pre_commonGet)!;
      this.find(row).addChild(cell.node);
      // The copy keeps the cell from holding the shared reward object itself.
      cell.show({ ...reward }, cellMode.plain);
      this.cells.push(cell);
    }
  }

  /**
   * Undefined when the card has no product. The price label then says it isn't on sale, the second
   * reward row stays empty and `checkout.pay` receives undefined.
   */
  private get product(): PayProduct | undefined {
    return this.gd.productIdToReward[defines.propEquityCard];
  }

  /**
   * Exactly one of the three buttons is active. With `num` 0 it is the buy button; with `num` 3 it
   * is the claim button or the grey one, depending on `isCanGet`.
   */
  private initBtn(): void {
    const { num, isCanGet } = this.gd.netData.propEquityCard;
    this.btn_buy.active = num <= 0;
    this.btn_get.active = num > 0 && isCanGet;
    this.btn_overGet.active = num > 0 && !isCanGet;
    showButtonBadge(this.btn_get, this.btn_get.active);
    this.find('lab_num', Label).text = num > 0 ? `剩余天数：${num}` : '';
  }

  private btn_get_cb(): void {
    const result = claimDailyPropKeys(this.gd);
    if (result.ok) this.initBtn();
    else showFailure(this, result);
  }

  private btn_buy_cb(): void {
    this.checkout.pay(this.product?.productId);
  }

  private btn_close_cb(): void {
    if (this.checkout.isBusy) return;
    // `splice(0)` empties the array as it hands out the cells, so a second call can't return the
    // same cell twice.
    for (const cell of this.cells.splice(0)) cell.closeMySelf();
    this.emit('onUpDatePropUIRed');
    this.closeSelf();
  }
}
