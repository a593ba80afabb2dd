import type { EquipType } from '../../../configs';
import type { GD } from '../../../center/GD';
import { Label, Sprite, type Node, type NodeSpec } from '../../../engine';
import { cell, showLevel, type CellOptions } from '../../../ui';

/** A cell for one piece of gear, or a chip: fill it through `PieceCellView`. */
export const pieceCell = (name: string, options: CellOptions = {}): NodeSpec =>
  cell(name, { frame: 'img_frame', icon: 'img_icon', reinforcedMark: 'img_stub', level: 'lbl_level', ...options });

const part = (cell: Node, name: string): Node => {
  const node = cell.findDeep(name);
  if (!node) throw new Error(`no "${name}" in "${cell.name}"`);
  return node;
};

/** What a piece looks like on its cell: frame, icon, level, and a mark on reinforced gear. */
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

  /** Level 0 hides the level. */
  show(kind: EquipType, type: number, level = 0): void {
    const { gameTool } = this.gd;
    const info = gameTool.getRewardInfo(kind, type);
    gameTool.showRewardImg(kind, info, this.icon, this.frame);
    this.reinforcedMark.opacity = info.firmLevel > 1 ? 255 : 0;
    showLevel(this.level, level);
  }

  /** An empty frame of the plainest quality. */
  clear(): void {
    this.icon.frame = null;
    this.reinforcedMark.opacity = 0;
    showLevel(this.level, 0);
    this.gd.gameTool.getFrameImg_ui(1, this.frame);
  }
}
