import { enums } from '../../configs';
import type { BaseView } from '../host/baseView';

/** Tells the player that there aren't enough gems, and offers a pack of gems, but not during the tutorial. */
export function offerGems(view: BaseView): void {
  const { gd } = view;
  view.showTip(enums.tipStr.gemNotEnough);
  // Purchases are disabled during the app store's review.
  if (!gd.ad.disanfang.headInfo.iospb && gd.mgr_game.curGuideIndex === null) gd.open('layer_newPlayerGift');
}
