import type { Node } from '../../../engine';
import { resetRedPoints, showRedPoints } from '../../../libs/tool/look';

/** Of a dot that can wait: something could be improved, and nothing is free to take. */
const SMALL = 0.53;

/** Shows a red dot, which then pulses, or is small and rests; or hides it. */
export function lightDot(dot: Node, isOn: boolean, canWait = false): void {
  dot.active = isOn;
  if (isOn && !canWait) {
    showRedPoints(dot, 1.25);
    return;
  }
  resetRedPoints(dot);
  if (canWait) dot.scale = SMALL;
}

/** The same for the dot of a button, its child "img_hongdian". */
export function light(button: Node, isOn: boolean, canWait = false): void {
  const dot = button.getChildByName('img_hongdian');
  if (dot) lightDot(dot, isOn, canWait);
}
