import { enums } from '../../../configs';
import type { GD } from '../../../center/GD';
import type { GearPiece } from '../../../center/gameTool/gearPieces';
import type { Node, ScrollView } from '../../../engine';
import { virtualList, type VirtualList } from '../../../ui';
import { pre_equipInfoBtn } from '../pre_equipInfoBtn';
import { pre_slugInfoBtn } from '../pre_slugInfoBtn';
import type { PieceButton, PieceMode } from './pieceButton';

const { slug } = enums.equipType;

const buttonOf = (cell: Node): pre_equipInfoBtn | pre_slugInfoBtn =>
  (cell.getComponent(pre_equipInfoBtn) ?? cell.getComponent(pre_slugInfoBtn))!;

/** A list of owned gear or chips. Its cells are pooled, and all screens share the pools. */
export class PieceList {
  private readonly list: VirtualList<GearPiece>;

  constructor(
    private readonly gd: GD,
    readonly scroll: ScrollView,
    private readonly mode: PieceMode,
    /** Adds screen-specific details to a cell. */
    private readonly fillCell: (button: PieceButton) => void = () => {},
  ) {
    this.list = virtualList<GearPiece>(scroll, {
      create: (piece) => this.createCell(piece),
      release: (cell) => buttonOf(cell).clearMySelf(),
    });
  }

  private createCell({ kind, key }: GearPiece): Node {
    const { mgr_pool } = this.gd;
    const cell = kind === slug ? mgr_pool.createN_slugInfoBtn() : mgr_pool.createN_equipInfoBtn();
    const button = buttonOf(cell);
    if (button instanceof pre_slugInfoBtn) button.show(key, this.mode);
    else button.show(kind, key, this.mode);
    this.fillCell(button);
    return cell;
  }

  show(pieces: readonly GearPiece[]): void {
    this.list.show(pieces);
  }
  /** Calls `fillCell` for all cells again. The pieces themselves aren't updated. */
  refillAll(): void {
    for (const cell of this.scroll.content.children) this.fillCell(buttonOf(cell));
  }
  clear(): void {
    this.list.clear();
  }

  /** World position of the cell with this index. */
  cellPosition(index: number): { x: number; y: number } {
    const { x, y } = this.list.placeOf(index);
    return this.scroll.content.toWorld(x, y);
  }
}
