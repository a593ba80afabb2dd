import type { Node, ScrollView } from '../../engine';

/** Lists up to this length are always drawn completely. */
const MAX_UNCULLED_CELLS = 12;
/** How far a cell and its name extend from the middle of the cell. */
const CELL_EXTENT = { up: 60, down: 116 };

/** Hides the cells of a long list that are scrolled out of view. */
export function cullCells({ view, content }: ScrollView, cells: readonly Node[]): void {
  if (cells.length <= MAX_UNCULLED_CELLS) return;
  const lowest = -view.height - CELL_EXTENT.up;
  for (const cell of cells) {
    const y = cell.y + content.y;
    cell.opacity = y > CELL_EXTENT.down || y < lowest ? 0 : 255;
  }
}
