import { supplyPrice, buySupplies } from '../../../center/actions/shop';
import { freeFuel } from '../../../center/freeFuel';
import { defines, enums, type TopValueType } from '../../../configs';
import { input, Label, Sprite } from '../../../engine';
import { button, cell, label, popup } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { showFailure } from '../../shop/showFailure';

const { topValueType } = enums;
const OIL_MINUTES = defines.recoverPowerTime / 60_000;

/** Sells food, material, bullets or oil for gems. The price rises with each purchase on the same day, up to a limit. */
export class layer_addRes extends BaseView {
  static readonly prefab = popup({ name: 'layer_addRes', w: 520, title: ' ' }, [
    cell('n_goods', { size: 150, icon: 'img_res', quality: 3 }),
    label('lbl_gemRes', '', { style: 'heading', size: 36 }),
    label('lbl_free', '', { size: 26 }),
    button('btn_get', '购买', {
      tone: 'green',
      size: 'large',
      price: { icon: 'img/item/img_item_5', text: 0, name: 'lbl_gemCost' },
    }),
  ]);

  private type: TopValueType = topValueType.food;

  override onLoad(): void {
    this.gd.mgr_game.pauseGame();
    this.bindBtn(this.find('btn_get'), this.btn_get_cb);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
    // The price is reset on a new day.
    this.on('onUpdateDayTime', this.showPrice);
  }

  show(type: TopValueType): void {
    this.type = type;
    const { gd } = this;
    const { title, gemRes } = this.row;
    this.find('lbl_title', Label).text = title;
    this.find('lbl_gemRes', Label).text = `x${gemRes}`;
    this.find('lbl_free', Label).text = this.otherWay;
    gd.gameTool.getImgByMaterial(type, this.find('img_res', Sprite));
    gd.gameTool.getFrameImg_ui(gd.mgr_table.getT_itemConfig()[type].quality, this.find('n_goods', Sprite));
    this.showPrice();
  }

  private get row() {
    return this.gd.mgr_table.getT_addResConfig()[this.type];
  }

  /** A hint about how to get the resource for free. */
  private get otherWay(): string {
    if (this.type !== topValueType.oil) return '外出探索也能翻到';
    const storedFuel = freeFuel(this.gd);
    return storedFuel ? `${storedFuel.place}里有${storedFuel.amount}点等你领` : `每${OIL_MINUTES}分钟自动恢复1点`;
  }

  private showPrice(): void {
    input.cancelTouchesOn(this.find('btn_get'));
    this.find('lbl_gemCost', Label).text = String(supplyPrice(this.gd, this.type));
  }

  private btn_get_cb(): void {
    const result = buySupplies(this.gd, this.type);
    if (!result.ok) return showFailure(this, result);
    this.showPrice();
    // The player hasn't read the new price yet, so a double tap must not buy again.
    input.ignoreDoubleTap();
  }

  private btn_close_cb(): void {
    this.gd.mgr_game.resumeGame();
    this.closeSelf();
  }
}
