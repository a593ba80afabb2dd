import type { ActionFailure } from '../../center/actions/result';
import { input } from '../../engine';
import type { BaseView } from '../host/baseView';
import { offerGems } from './offerGems';

/** Tells the player why an action failed. Does nothing if the tap was probably accidental. */
export function showFailure(view: BaseView, { why, needsGems }: ActionFailure): void {
  if (input.hasScreenJustChanged) return;
  if (needsGems) offerGems(view);
  else if (why) view.showTip(why);
}
