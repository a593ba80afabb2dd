import type { GD } from '../../../src/center/GD';
import type { CrystalPiece } from '../../../src/center/record';
import { cellPositions, gridWithPiece, type GridPosition } from '../../../src/center/actions/crystals';
import { SIDE } from '../../../src/views/gear/crystals/grid';
import type { Diary } from './diary';

/** So many tries at a full board, and he takes what he has got. */
const MAX_TRIES = 4000;
/** Cells that shapes leave over: with fewer to spare a board can't be filled. */
const SPARE = 1.2;
const MERGE = 3;
/** What can be merged no further. */
const FINEST = 6;

interface Laid {
  piece: CrystalPiece;
  at: GridPosition;
}

const places: readonly GridPosition[] = Array.from({ length: SIDE * SIDE }, (_, i) => ({
  row: Math.floor(i / SIDE),
  column: i % SIDE,
}));
const finestFirst = (a: CrystalPiece, b: CrystalPiece): number => b.quality - a.quality;

/** Fills one cell after the other, with the finest piece that fits; null when that takes too long. */
function cover(pieces: readonly CrystalPiece[]): Laid[] | null {
  const laid: Laid[] = [];
  const taken = new Set<number>();
  const empty = Array.from({ length: SIDE }, () => Array<number>(SIDE).fill(0));
  let left = MAX_TRIES;
  const fill = (grid: number[][]): boolean => {
    const gap = places.find(({ row, column }) => !grid[row][column]);
    if (!gap) return true;
    const tried = new Set<string>();
    for (const piece of pieces) {
      const shape = cellPositions(piece, { row: 0, column: 0 });
      const sort = `${piece.quality} ${shape.map(({ row, column }) => `${row},${column}`).join(' ')}`;
      if (taken.has(piece.id) || tried.has(sort)) continue;
      tried.add(sort);
      for (const cell of shape) {
        const at = { row: gap.row - cell.row, column: gap.column - cell.column };
        const next = gridWithPiece(grid, piece, at);
        if (!next) continue;
        if (!left--) return false;
        taken.add(piece.id);
        laid.push({ piece, at });
        if (fill(next)) return true;
        laid.pop();
        taken.delete(piece.id);
        if (left < 0) return false;
      }
    }
    return false;
  };
  return fill(empty) ? laid : null;
}

/** The finest wherever they fit. */
function strew(pieces: readonly CrystalPiece[]): Laid[] {
  let grid: number[][] = Array.from({ length: SIDE }, () => Array<number>(SIDE).fill(0));
  return pieces.flatMap((piece) => {
    const at = places.find((place) => gridWithPiece(grid, piece, place));
    if (!at) return [];
    grid = gridWithPiece(grid, piece, at)!;
    return [{ piece, at }];
  });
}

/**
 * With new crystals he takes all boards apart, merges what he can spare, and lays them anew: a full board counts twice, and
 * his own comes first.
 */
export function layCrystals(gd: GD, uids: readonly number[], diary: Diary): void {
  const { crystalDt } = gd.netData;
  for (const uid of gd.gameTool.getHeroUids()) gd.clearEquipCrystal(gd.heroOf(uid).curSelectCrystalBag, uid);
  const cells = (): number => Object.values(crystalDt).reduce((sum, piece) => sum + piece.crystalDt.length, 0);
  const needed = SIDE * SIDE * uids.length * SPARE;
  for (let quality = 1; quality < FINEST; quality++) {
    for (;;) {
      const alike = Object.values(crystalDt).filter((piece) => piece.quality === quality);
      const three = alike.slice(0, MERGE);
      if (alike.length < MERGE + uids.length || cells() - MERGE * three[0].crystalDt.length < needed) break;
      gd.composeCrystals(
        three.map(({ id }) => id),
        false,
      );
      diary.bought('crystal merge');
    }
  }
  for (const uid of uids) {
    const plan = gd.heroOf(uid).curSelectCrystalBag;
    const free = Object.values(crystalDt).filter(({ isEquip }) => !isEquip);
    free.sort(finestFirst);
    for (const { piece, at } of cover(free) ?? strew(free)) {
      const grid = gridWithPiece(gd.crystalPlanOf(plan, uid)!.embedDt, piece, at)!;
      gd.useCrystal(piece, grid, plan, piece.id, true, uid);
    }
  }
}
