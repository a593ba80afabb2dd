import type { Node } from '../../../engine';
import { resetRedPoints, showRedPoints } from '../../../libs/tool/look';

/** Shows the red dot of a button, its child "img_hongdian", which then pulses; or hides it. */
export function light(button: Node, isOn: boolean): void {
  const dot = button.getChildByName('img_hongdian');
  if (!dot) return;
  dot.active = isOn;
  if (isOn) showRedPoints(dot, 1.25);
  else resetRedPoints(dot);
}
