import { Sprite } from '../../../engine';
import { CELL, image, node } from '../../../ui';
import { BaseView } from '../../host/baseView';
import type { layer_cardDetails } from './layer_cardDetails';

/** A card in the catalogue. */
export class pre_cardInfoBtn extends BaseView {
  static readonly prefab = node('pre_cardInfoBtn', { w: CELL, h: CELL }, [image('img_icon', null, { scale: 1.15 })]);

  private cardId = 0;

  /** The catalogue is the only place that uses it. */
  initInfo(card: number, _mode: number): void {
    this.cardId = card;
    this.gd.gameTool.getZombCardImg_ui(card, this.find('img_icon', Sprite));
    this.bindBtn(this.node, this.btn_cb);
  }

  private btn_cb(): void {
    const { cardId } = this;
    this.showUI('layer_cardDetails', true, null, (details) =>
      details.getComponent<layer_cardDetails>('layer_cardDetails')?.initInfo(cardId, 2),
    );
  }

  clearMySelf(): void {
    this.clearBindBtn(this.node);
    this.gd.mgr_pool.delCardInfoBtnToPool(this.node);
  }
}
