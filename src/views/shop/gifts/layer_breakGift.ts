/*
 * Fills the shared gift pop-up with one of three product lists and announces its closing with an
 * event.
 */
import { defines } from '../../../configs';
import { GiftList, giftPopup } from './giftList';

/** What breakthroughs, battle props and refining take. */
export class layer_breakGift extends GiftList {
  static readonly prefab = giftPopup('layer_breakGift');

  show(kind = 0): void {
    const lists = [defines.breakGiftList, defines.propGiftList, defines.refineGiftList];
    // An unknown `kind` falls back to the breakthrough gifts.
    this.sell(lists[kind] ?? lists[0], 5, 2);
  }

  protected override btn_close_cb(): void {
    const { gd } = this;
    super.btn_close_cb();
    gd.emit('onUpdateRoleUpStar');
  }
}
