import { enums } from '../../configs';
import type { BaseView } from '../host/baseView';

/** He has too few gems: says so, and shows where there are more. */
export function offerGems(view: BaseView): void {
  const { gd } = view;
  view.showTip(enums.tipStr.gemNotEnough);
  if (!gd.ad.disanfang.headInfo.iospb) gd.open('layer_newPlayerGift');
}
