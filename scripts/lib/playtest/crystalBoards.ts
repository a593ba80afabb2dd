import type { GD } from '../../../src/center/GD';
import type { CrystalPiece } from '../../../src/center/record';
import { gridPositions, gridWithPiece, type GridPosition } from '../../../src/center/actions/crystals';
import { CELLS_PER_SIDE } from '../../../src/views/gear/crystals/grid';
import type { Diary } from './diary';

/** Maximum number of placements to try when filling a board completely. */
const MAX_TRIES = 4000;
/**
 * Merging must leave enough crystals to cover the boards this many times over. Not every shape fits, so filling a board
 * usually requires spare crystals.
 */
const SPARE_FACTOR = 1.2;
const MERGE_COUNT = 3;
/** Crystals of this quality can't be merged further. */
const BEST_QUALITY = 6;

interface PlacedPiece {
  piece: CrystalPiece;
  at: GridPosition;
}

const positions: readonly GridPosition[] = Array.from({ length: CELLS_PER_SIDE * CELLS_PER_SIDE }, (_, i) => ({
  row: Math.floor(i / CELLS_PER_SIDE),
  column: i % CELLS_PER_SIDE,
}));
const byQuality = (a: CrystalPiece, b: CrystalPiece): number => b.quality - a.quality;

/**
 * Fills the whole board, cell by cell, with the best pieces that fit. Returns null if that is impossible or takes too
 * many tries.
 */
function fillBoard(pieces: readonly CrystalPiece[]): PlacedPiece[] | null {
  const placed: PlacedPiece[] = [];
  const usedIds = new Set<number>();
  const empty = Array.from({ length: CELLS_PER_SIDE }, () => Array<number>(CELLS_PER_SIDE).fill(0));
  let triesLeft = MAX_TRIES;
  const fill = (grid: number[][]): boolean => {
    const gap = positions.find(({ row, column }) => !grid[row][column]);
    if (!gap) return true;
    const tried = new Set<string>();
    for (const piece of pieces) {
      const shape = gridPositions(piece, { row: 0, column: 0 });
      const shapeKey = `${piece.quality} ${shape.map(({ row, column }) => `${row},${column}`).join(' ')}`;
      if (usedIds.has(piece.id) || tried.has(shapeKey)) continue;
      tried.add(shapeKey);
      for (const cell of shape) {
        const at = { row: gap.row - cell.row, column: gap.column - cell.column };
        const next = gridWithPiece(grid, piece, at);
        if (!next) continue;
        if (!triesLeft--) return false;
        usedIds.add(piece.id);
        placed.push({ piece, at });
        if (fill(next)) return true;
        placed.pop();
        usedIds.delete(piece.id);
        if (triesLeft < 0) return false;
      }
    }
    return false;
  };
  return fill(empty) ? placed : null;
}

/** Places each piece at the first position that fits, starting with the best piece. */
function placeWhereFits(pieces: readonly CrystalPiece[]): PlacedPiece[] {
  let grid: number[][] = Array.from({ length: CELLS_PER_SIDE }, () => Array<number>(CELLS_PER_SIDE).fill(0));
  return pieces.flatMap((piece) => {
    const at = positions.find((place) => gridWithPiece(grid, piece, place));
    if (!at) return [];
    grid = gridWithPiece(grid, piece, at)!;
    return [{ piece, at }];
  });
}

/**
 * Clears all boards, merges spare crystals, and fills the boards of the given heroes, in this order. The player's own
 * hero should come first, because a full board gives twice the bonuses.
 */
export function arrangeCrystals(gd: GD, uids: readonly number[], diary: Diary): void {
  const { crystalDt } = gd.netData;
  for (const uid of gd.gameTool.getHeroUids()) gd.clearEquipCrystal(gd.heroOf(uid).curSelectCrystalBag, uid);
  const cells = (): number => Object.values(crystalDt).reduce((sum, piece) => sum + piece.crystalDt.length, 0);
  const needed = CELLS_PER_SIDE * CELLS_PER_SIDE * uids.length * SPARE_FACTOR;
  for (let quality = 1; quality < BEST_QUALITY; quality++) {
    for (;;) {
      const alike = Object.values(crystalDt).filter((piece) => piece.quality === quality);
      const three = alike.slice(0, MERGE_COUNT);
      if (alike.length < MERGE_COUNT + uids.length || cells() - MERGE_COUNT * three[0].crystalDt.length < needed) break;
      gd.composeCrystals(three.map(({ id }) => id));
      diary.logRoutineAction('crystal merge');
    }
  }
  for (const uid of uids) {
    const boardNumber = gd.heroOf(uid).curSelectCrystalBag;
    const free = Object.values(crystalDt).filter(({ isEquip }) => !isEquip);
    free.sort(byQuality);
    for (const { piece, at } of fillBoard(free) ?? placeWhereFits(free)) {
      const grid = gridWithPiece(gd.crystalBoardOf(boardNumber, uid)!.embedDt, piece, at)!;
      gd.useCrystal(piece, grid, boardNumber, piece.id, true, uid);
    }
  }
}
