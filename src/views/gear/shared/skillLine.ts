import { Label, Sprite, type Node, type NodeSpec } from '../../../engine';
import { COLOR, image, picturePath, type LayoutProps } from '../../../ui';
import type { SkillLine } from '../details/pieceDetails';

const SIZE = { dot: 14, lock: 22 };

/** The mark in front of a skill's text. */
export const skillMark = (name: string, layout: LayoutProps): NodeSpec =>
  image(name, 'dot', { w: SIZE.dot, h: SIZE.dot, ...layout });

/** Shows a skill of a piece. Skills that are still locked are greyed out. */
export function showSkill(mark: Node, line: Node, { text, isActive }: SkillLine): void {
  const picture = isActive ? 'dot' : 'lock';
  line.getComponent(Label)!.text = text;
  line.color = isActive ? COLOR.strong : COLOR.locked;
  mark.getComponent(Sprite)!.picture = picturePath(picture);
  mark.setSize(SIZE[picture], SIZE[picture]);
  mark.color = isActive ? COLOR.good : COLOR.locked;
}
