import { enums } from '../../configs';
import type { BaseView } from '../host/baseView';

/** The player has too few gems: says so, and offers a pack of them. */
export function offerGems(view: BaseView): void {
  const { gd } = view;
  view.showTip(enums.tipStr.gemNotEnough);
  // Nothing is sold while the store's reviewers play.
  if (!gd.ad.disanfang.headInfo.iospb) gd.open('layer_newPlayerGift');
}
