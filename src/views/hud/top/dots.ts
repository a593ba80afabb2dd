import type { Node } from '../../../engine';
import { resetRedPoints, showRedPoints } from '../../../libs/tool/look';

/** Shows a red dot, which then pulses; or hides it. */
export function lightDot(dot: Node, isOn: boolean): void {
  dot.active = isOn;
  if (isOn) showRedPoints(dot, 1.25);
  else resetRedPoints(dot);
}

/** The same for the dot of a button, its child "img_hongdian". */
export function light(button: Node, isOn: boolean): void {
  const dot = button.getChildByName('img_hongdian');
  if (dot) lightDot(dot, isOn);
}
