import {
  gridPosition,
  gridPositions,
  gridWithPiece,
  type Grid,
  type GridPosition,
} from '../../../center/actions/crystals';
import type { GD } from '../../../center/GD';
import type { CrystalPiece, CrystalBoard } from '../../../center/record/heroes';
import { defines, enums } from '../../../configs';
import type { Node } from '../../../engine';
import { pre_crystal } from './pre_crystal';

/** Width and height of a cell. */
export const PITCH = defines.crystalCentrlPointx;
export const CELLS_PER_SIDE = defines.floorPointList2.length;
const [LEFT, TOP] = enums.floorPointList[0][0];
/** Maximum distance at which a crystal snaps to a position on the board. */
const SNAP_DISTANCE = PITCH * 0.72;

export const pointOf = ({ row, column }: GridPosition): { x: number; y: number } => ({
  x: LEFT + column * PITCH,
  y: TOP - row * PITCH,
});
export const gridPositionAt = (x: number, y: number): GridPosition => ({
  row: Math.round((TOP - y) / PITCH),
  column: Math.round((x - LEFT) / PITCH),
});
/** Returns the nearest position at which the crystal fits, or null if there is none close to (x, y). */
export function nearestFit(grid: Grid, piece: CrystalPiece, x: number, y: number): GridPosition | null {
  const near = gridPositionAt(x, y);
  let best: GridPosition | null = null;
  let nearest = SNAP_DISTANCE;
  for (const row of [near.row - 1, near.row, near.row + 1]) {
    for (const column of [near.column - 1, near.column, near.column + 1]) {
      const at = { row, column };
      const point = pointOf(at);
      const distance = Math.hypot(point.x - x, point.y - y);
      if (distance >= nearest || !gridWithPiece(grid, piece, at)) continue;
      best = at;
      nearest = distance;
    }
  }
  return best;
}

/**
 * Finds a crystal and its position on the board. A crystal's cells are stored row by row, so the first match is
 * `crystalDt[0]`.
 */
export function findPiece({ crystalDt }: GD['netData'], grid: Grid, key: number): [CrystalPiece, GridPosition] | null {
  const piece = crystalDt[key];
  const row = grid.findIndex((cells) => cells.includes(key));
  if (!piece || row < 0) return null;
  const from = gridPosition(piece.crystalDt[0], { row: 0, column: 0 });
  return [piece, { row: row - from.row, column: grid[row].indexOf(key) - from.column }];
}

/** Shows all crystals of a board, and returns each crystal's cells by its key. */
export function showCrystals(gd: GD, { embedDt }: CrystalBoard, parent: Node): Map<number, pre_crystal[]> {
  const shown = new Map<number, pre_crystal[]>();
  for (const key of new Set(embedDt.flat())) {
    const found = key ? findPiece(gd.netData, embedDt, key) : null;
    if (!found) continue;
    const [piece, at] = found;
    const cells = gridPositions(piece, at).map((spot, i) => {
      const cell = gd.mgr_pool.createN_crystal().getComponent(pre_crystal)!;
      const { x, y } = pointOf(spot);
      cell.node.setPosition(x, y);
      cell.show(piece.crystalDt[i]);
      parent.addChild(cell.node);
      return cell;
    });
    shown.set(key, cells);
  }
  return shown;
}

export function clearCrystals(shown: Map<number, pre_crystal[]>): void {
  for (const cells of shown.values()) for (const cell of cells) cell.clearSelf();
  shown.clear();
}
