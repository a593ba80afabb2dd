import type { EquipType } from '../../../configs';
import type { GD } from '../../../center/GD';
import { Label, Sprite, type Node, type NodeSpec } from '../../../engine';
import { cell, showLevel, type CellOptions } from '../../../ui';

/** A cell for a piece of gear or a chip. Use `PieceCellView` to fill it. */
export const pieceCell = (name: string, options: CellOptions = {}): NodeSpec =>
  cell(name, { frame: 'img_frame', icon: 'img_icon', reinforcedMark: 'img_stub', level: 'lbl_level', ...options });

const part = (cell: Node, name: string): Node => {
  const node = cell.findDeep(name);
  if (!node) throw new Error(`no "${name}" in "${cell.name}"`);
  return node;
};

/** Fills the cell of a piece with its frame, icon and level. Reinforced gear also gets a mark. */
export class PieceCellView {
  private readonly frame: Sprite;
  private readonly icon: Sprite;
  private readonly reinforcedMark: Node;
  private readonly level: Label;

  constructor(
    private readonly gd: GD,
    readonly cell: Node,
  ) {
    this.frame = part(cell, 'img_frame').getComponent(Sprite)!;
    this.icon = part(cell, 'img_icon').getComponent(Sprite)!;
    this.reinforcedMark = part(cell, 'img_stub');
    this.level = part(cell, 'lbl_level').getComponent(Label)!;
  }

  /** If `level` is 0, no level is shown. */
  show(kind: EquipType, type: number, level = 0): void {
    const { gameTool } = this.gd;
    const info = gameTool.getRewardInfo(kind, type);
    gameTool.showRewardImg(kind, info, this.icon, this.frame);
    this.reinforcedMark.opacity = info.firmLevel > 1 ? 255 : 0;
    showLevel(this.level, level);
  }

  /** Shows an empty frame of the lowest quality. */
  clear(): void {
    this.icon.frame = null;
    this.reinforcedMark.opacity = 0;
    showLevel(this.level, 0);
    this.gd.gameTool.getFrameImg_ui(1, this.frame);
  }
}
