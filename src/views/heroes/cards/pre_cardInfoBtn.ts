import { enums } from '../../../configs';
import { Sprite } from '../../../engine';
import { CELL, image, node } from '../../../ui';
import { BaseView } from '../../host/baseView';

/** A card in the catalogue. */
export class pre_cardInfoBtn extends BaseView {
  static readonly prefab = node('pre_cardInfoBtn', { w: CELL, h: CELL }, [image('img_icon', null, { scale: 1.15 })]);

  private cardId = 0;

  /** `_mode` is always the catalogue mode, because no other screen uses this cell. */
  show(card: number, _mode: number): void {
    this.cardId = card;
    this.gd.gameTool.getZombCardImg_ui(card, this.find('img_icon', Sprite));
    this.bindBtn(this.node, this.btn_cb);
  }

  private btn_cb(): void {
    const { cardId } = this;
    this.gd.open('layer_cardDetails', cardId, enums.cardDetails.catalogue);
  }

  clearMySelf(): void {
    this.clearBindBtn(this.node);
    this.gd.mgr_pool.delCardInfoBtnToPool(this.node);
  }
}
