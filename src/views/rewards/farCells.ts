import type { Node, ScrollView } from '../../engine';

/** From here on cells out of sight are not drawn. */
const MIN_CELLS = 12;
/** How far a cell and its name reach from its middle. */
const CELL_EXTENT = { up: 60, down: 116 };

/** Hides what has been rolled out of a long list's window. */
export function hideFarCells({ view, content }: ScrollView, cells: readonly Node[]): void {
  if (cells.length <= MIN_CELLS) return;
  const lowest = -view.height - CELL_EXTENT.up;
  for (const cell of cells) {
    const y = cell.y + content.y;
    cell.opacity = y > CELL_EXTENT.down || y < lowest ? 0 : 255;
  }
}
