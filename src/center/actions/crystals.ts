import { enums } from '../../configs';
import type { CommonGetDt } from '../../libs/payloads';
import type { GD } from '../GD';
import type { CrystalCell, CrystalPiece } from '../record';
import { spend, failure, type ActionResult } from './result';

const { commonType, tipStr, topValueType: item } = enums;
/** Players who own this many crystals must merge some before they can draw more. */
const MAX_CRYSTALS = 1000;

interface NewCrystals {
  crystals: CommonGetDt[];
}

function crystalResult(keys: readonly number[]): ActionResult<NewCrystals> {
  return { ok: true, crystals: keys.map((cId) => ({ cType: commonType.crystal, cId, cNum: 1 })) };
}

export function drawCrystals(gd: GD, n: number): ActionResult<NewCrystals> {
  if (Object.keys(gd.netData.crystalDt).length >= MAX_CRYSTALS) return failure(tipStr.moreCrystal);
  if (!spend(gd, [[item.crystalGachaPoint, n]])) return failure(tipStr.crystalPointNotEnough);
  const keys = gd.drawCrystals(n);
  gd.sendSpecialSave();
  return crystalResult(keys);
}

/** Merges three unused crystals of the same quality into one of the next quality. */
export function mergeCrystals(gd: GD, keys: readonly number[]): ActionResult<NewCrystals> {
  const made = gd.composeCrystals(keys);
  return made ? finishMerge(gd, [made]) : failure(tipStr.notEnough);
}

/** Merges all unused crystals up to quality 3, including the results of these merges. */
export function mergeAllCrystals(gd: GD): ActionResult<NewCrystals> {
  const made = gd.composeAllCrystals();
  return made.length ? finishMerge(gd, made) : failure(tipStr.notEnoughCrystal);
}

function finishMerge(gd: GD, keys: readonly number[]): ActionResult<NewCrystals> {
  gd.gameTool.updateEquipCrystalTypeNum();
  gd.emit('startSpecialStorage');
  return crystalResult(keys);
}

// Boards: each hero has three, numbered 1 to 3

/** Coordinate of the centre of a piece's 3 x 3 frame. The frame's cells have the coordinates -0.5, 0.5 and 1.5. */
const CENTER_COORDINATE = 0.5;

export type Grid = readonly (readonly number[])[];
/** Row and column on the board, from the top left. For a piece, this is the position of the centre of its frame. */
export interface GridPosition {
  row: number;
  column: number;
}

export const gridPosition = ({ x, y }: CrystalCell, { row, column }: GridPosition): GridPosition => ({
  row: row + y - CENTER_COORDINATE,
  column: column - x + CENTER_COORDINATE,
});

/** Positions of a piece's cells if the centre of its frame is at `at`. */
export const gridPositions = (piece: CrystalPiece, at: GridPosition): GridPosition[] =>
  piece.crystalDt.map((cell) => gridPosition(cell, at));

/** The board with the piece moved to `at`, or null if it doesn't fit. */
export function gridWithPiece(grid: Grid, piece: CrystalPiece, at: GridPosition): number[][] | null {
  const next = gridWithoutPiece(grid, piece.id);
  for (const { row, column } of gridPositions(piece, at)) {
    if (next[row]?.[column] !== 0) return null;
    next[row][column] = piece.id;
  }
  return next;
}
export const gridWithoutPiece = (grid: Grid, key: number): number[][] =>
  grid.map((row) => row.map((cell) => (cell === key ? 0 : cell)));

/** Places a piece on a hero's board, or moves a piece that is already on the board. */
export function placeCrystal(
  gd: GD,
  uid: number,
  boardNumber: number,
  { id }: CrystalPiece,
  at: GridPosition,
): ActionResult {
  const { embedDt } = gd.crystalBoardOf(boardNumber, uid)!;
  const piece = gd.netData.crystalDt[id];
  const isNew = !embedDt.flat().includes(id);
  const grid = piece && gridWithPiece(embedDt, piece, at);
  if (!grid || (isNew && piece.isEquip)) return failure();
  gd.useCrystal(piece, grid, boardNumber, id, isNew, uid);
  return { ok: true };
}

export function removeCrystal(gd: GD, uid: number, boardNumber: number, piece: CrystalPiece): ActionResult {
  const { embedDt } = gd.crystalBoardOf(boardNumber, uid)!;
  if (!embedDt.flat().includes(piece.id)) return failure();
  gd.unEquipCrystal(piece, gridWithoutPiece(embedDt, piece.id), boardNumber, piece.id, uid);
  return { ok: true };
}

export const clearBoard = (gd: GD, uid: number, boardNumber: number): void => gd.clearEquipCrystal(boardNumber, uid);
export const selectBoard = (gd: GD, uid: number, boardNumber: number): void => gd.setCrystalPlan(uid, boardNumber);
