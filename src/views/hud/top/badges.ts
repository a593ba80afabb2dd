import type { Node } from '../../../engine';
import { resetRedPoints, showRedPoints } from '../../../libs/tool/nodes';

/** Of a badge that can wait: something could be improved, and nothing is free to take. */
const SMALL = 0.53;

/** Shows a badge, which then pulses, or is small and rests; or hides it. */
export function showDot(dot: Node, isOn: boolean, canWait = false): void {
  dot.active = isOn;
  if (isOn && !canWait) {
    showRedPoints(dot, 1.25);
    return;
  }
  resetRedPoints(dot);
  if (canWait) dot.scale = SMALL;
}

/** The same for the badge of a button, its child "img_hongdian". */
export function setBadge(button: Node, isOn: boolean, canWait = false): void {
  const dot = button.getChildByName('img_hongdian');
  if (dot) showDot(dot, isOn, canWait);
}
