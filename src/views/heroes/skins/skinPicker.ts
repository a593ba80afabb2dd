import { instantiate, Label, type Node, type NodeSpec } from '../../../engine';
import { button, COLOR, image, label, list, popup, section, setAvailableLook, setButtonText, well } from '../../../ui';
import type { BaseView } from '../../host/baseView';
import { pre_roleSkinHead } from '../cells/pre_roleSkinHead';
import { skillPanel } from '../role/skills';

interface Texts {
  name: string;
  title: string;
  list: string;
  skills: string;
  /** Name of the button that applies the skin or takes the pet along. */
  choose: string;
}

/** Vertical position of the figure's feet. */
export const GROUND_Y = 130;

/** Shows a skin or a pet with its skills, above a list to choose from. */
export const skinPicker = (
  { name, title, list: heading, skills, choose }: Texts,
  more: readonly NodeSpec[],
): NodeSpec =>
  popup({ name, w: 704, h: 1010, title }, [
    well('n_stage', { w: 664, h: 300, y: 246, color: 0x5d7688 }),
    image('img_rays', 'rays', { y: 246, scale: 0.9, opacity: 90, color: COLOR.rays }),
    label('lbl_name', '', { style: 'outlined', size: 30, x: -312, y: 366, align: 'left' }),
    ...more,
    skillPanel({ y: 22, w: 665, heading: skills }),
    label('lbl_getTip', '', { size: 24, y: -59, w: 640, color: COLOR.soft }),
    button(choose, '', { y: -122, w: 260 }),
    section('lbl_list', heading, { y: -196 }),
    list('n_scroll', { w: 664, h: 262, y: -352, columns: 5, gap: 14, gapY: 10, pad: 6, content: 'n_rListContent' }),
  ]);

/** Manages the cells of the list and the selection. */
export class SkinPicker {
  readonly cells: pre_roleSkinHead[] = [];
  chosen!: pre_roleSkinHead;

  constructor(
    private readonly view: BaseView,
    /** Called when a cell is selected. */
    private readonly show: (cell: pre_roleSkinHead) => void,
  ) {}

  add(fill: (cell: pre_roleSkinHead) => void): pre_roleSkinHead {
    const node: Node = instantiate(pre_roleSkinHead.prefab, pre_roleSkinHead);
    const cell = node.getComponent(pre_roleSkinHead)!;
    fill(cell);
    this.cells.push(cell);
    this.view.find('n_rListContent').addChild(node);
    this.view.bindBtn(node, () => cell !== this.chosen && this.choose(cell));
    return cell;
  }

  choose(cell: pre_roleSkinHead): void {
    this.chosen?.setSelected(false);
    this.chosen = cell;
    cell.setSelected(true);
    this.show(cell);
  }
}

/** Sets the text of the button. If the player doesn't own the skin or pet, `from` says how to get it. */
export function showState(view: BaseView, button: Node, text: string, from = ''): void {
  setButtonText(button, text);
  setAvailableLook(button, !from);
  view.find('lbl_getTip', Label).text = from;
}
