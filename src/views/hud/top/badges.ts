import type { Node } from '../../../engine';
import { resetRedPoints, showRedPoints } from '../../../libs/tool/nodes';

/**
 * Scale of a minor badge. Such a badge means that the player can improve something, but that there is nothing to claim.
 */
const MINOR_SCALE = 0.53;

/** Shows or hides a badge. Normal badges pulse. Minor badges are small and don't move. */
export function showBadge(badge: Node, isOn: boolean, rank?: 'minor'): void {
  badge.active = isOn;
  if (isOn && !rank) {
    showRedPoints(badge, 1.25);
    return;
  }
  resetRedPoints(badge);
  if (rank) badge.scale = MINOR_SCALE;
}

/** Shows or hides the badge of a button, which is its child "img_hongdian". */
export function showButtonBadge(button: Node, isOn: boolean, rank?: 'minor'): void {
  const badge = button.getChildByName('img_hongdian');
  if (badge) showBadge(badge, isOn, rank);
}
