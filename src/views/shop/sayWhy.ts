import type { Refusal } from '../../center/actions/outcome';
import type { BaseView } from '../host/baseView';
import { offerGems } from './offerGems';

/** Tells the player why something can't be done; to a second finger it says nothing. */
export function sayWhy(view: BaseView, { why, needsGems }: Refusal): void {
  if (needsGems) offerGems(view);
  else if (why) view.showTip(why);
}
