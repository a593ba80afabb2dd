import type { Node } from '../../../engine';
import { resetRedPoints, showRedPoints } from '../../../libs/tool/nodes';

/** Of a minor badge: something could be improved, but nothing is free to take. */
const MINOR_SCALE = 0.53;

/** Shows or hides a badge. It pulses, or is small and still when it is minor. */
export function showBadge(badge: Node, isOn: boolean, rank?: 'minor'): void {
  badge.active = isOn;
  if (isOn && !rank) {
    showRedPoints(badge, 1.25);
    return;
  }
  resetRedPoints(badge);
  if (rank) badge.scale = MINOR_SCALE;
}

/** The same for the badge of a button, its child "img_hongdian". */
export function showButtonBadge(button: Node, isOn: boolean, rank?: 'minor'): void {
  const badge = button.getChildByName('img_hongdian');
  if (badge) showBadge(badge, isOn, rank);
}
