import type { Node } from '../../../engine';
import { resetRedPoints, showRedPoints } from '../../../libs/tool/nodes';

/** Of a minor badge: something could be improved, and nothing is free to take. */
const SMALL = 0.53;

/** Shows a badge, which then pulses, or is small and rests; or hides it. */
export function showDot(dot: Node, isOn: boolean, isMinor = false): void {
  dot.active = isOn;
  if (isOn && !isMinor) {
    showRedPoints(dot, 1.25);
    return;
  }
  resetRedPoints(dot);
  if (isMinor) dot.scale = SMALL;
}

/** The same for the badge of a button, its child "img_hongdian". */
export function setBadge(button: Node, isOn: boolean, isMinor = false): void {
  const dot = button.getChildByName('img_hongdian');
  if (dot) showDot(dot, isOn, isMinor);
}
