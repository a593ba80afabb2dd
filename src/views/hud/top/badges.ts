import type { Node } from '../../../engine';
import { resetRedPoints, showRedPoints } from '../../../libs/tool/nodes';

/** Scale of a minor badge, which means that the player can improve something but has nothing to claim. */
const MINOR_SCALE = 0.53;

/** Shows or hides a badge. Normal badges pulse, while minor ones are small and don't move. */
export function showBadge(badge: Node, isOn: boolean, rank?: 'minor'): void {
  badge.active = isOn;
  if (isOn && !rank) {
    showRedPoints(badge, 1.25);
    return;
  }
  resetRedPoints(badge);
  if (rank) badge.scale = MINOR_SCALE;
}

/** Shows or hides a button's badge, which is the button's child "img_hongdian". */
export function showButtonBadge(button: Node, isOn: boolean, rank?: 'minor'): void {
  const badge = button.getChildByName('img_hongdian');
  if (badge) showBadge(badge, isOn, rank);
}
