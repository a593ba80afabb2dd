import { defines } from '../../configs';
import { env } from '../../engine';
import { randomAreaNum, randomInArray, simpleCopyObj } from '../../libs/tool/values';
import type { ComposeTriple } from '../gameTool/merging';
import { newCrystalBoard, type CrystalPiece, type CrystalBoard } from '../record';
import { freeKey } from './bags';
import { MERGE_COUNT } from './gear';
import { hubMixin } from './mixin';

/** Quality of the best crystals, which have a single cell. */
const TOP_QUALITY = 6;
/** Maximum level of a board. A board filled with the best crystals reaches it. */
const MAX_LEVEL = 150;
/** Percentage of draws with quality 1. The others have quality 2. */
const LOWEST_QUALITY_PERCENT = 90;
/** Quality of the guaranteed crystal. It is drawn when the number of draws reaches `defines.crystalGachaMaxReward`. */
const GUARANTEED_QUALITY = 4;
/** Fields of a hero's record that contain the three boards. */
export const BOARD_FIELDS = ['crystalBag', 'crystalBag2', 'crystalBag3'] as const;

/**
 * Possible shapes of high-quality crystals. Lower qualities get a random shape: the lower the quality, the more cells.
 */
const SHAPES: Record<number, readonly (readonly number[])[]> = {
  5: defines.crystalPostionList2,
  4: defines.crystalPostionList3,
};

/** Points that a crystal adds to the level of its board. */
const levelPoints = ({ quality, crystalDt }: CrystalPiece): number => quality * crystalDt.length;

/** Owned crystals, and the crystal boards. Each hero has three boards, numbered from 1. */
export const crystals = hubMixin({
  /**
   * Adds a random crystal and returns its key. With `isNoted`, also stores the key in `crystalComposeUID`, which is
   * currently unused.
   */
  addCrystal(quality: number, isNoted = false): number {
    const { crystalDt } = this.netData;
    const id = freeKey(crystalDt);
    const attribute = (): number => randomAreaNum(1, 4);
    const cells =
      quality === TOP_QUALITY
        ? [{ id: 1, attribute: attribute(), x: 0.5, y: 0.5 }]
        : (randomInArray(SHAPES[quality] ?? []) ?? this.getRandomCrystalPosition(7 - quality)).map((cell, i) => {
            const [x, y] = defines.floorPointList[cell - 1];
            return { id: i, attribute: attribute(), x, y };
          });
    crystalDt[id] = { quality, id, isEquip: false, crystalDt: cells };
    if (isNoted) this.mgr_game.crystalComposeUID = [id];
    this.sendNetData();
    return id;
  },

  /** Cell numbers of a connected shape in a 3 x 3 grid. Only the first cell is chosen at random. */
  getRandomCrystalPosition(count: number): number[] {
    let at = Math.floor(env.random() * 9) + 1;
    const shape = [at];
    while (shape.length < count) {
      const column = (at - 1) % 3;
      const next = [at + 3, column < 2 ? at + 1 : 0, at - 3, column > 0 ? at - 1 : 0].find(
        (cell) => cell > 0 && defines.floorPointList3.includes(cell) && !shape.includes(cell),
      );
      if (!next) break;
      shape.push(next);
      at = next;
    }
    return shape.sort((a, b) => a - b);
  },

  crystalBoardOf(boardNumber: number, uid = 0): CrystalBoard | undefined {
    const name = BOARD_FIELDS[boardNumber - 1];
    return name && this.heroOf(uid)[name];
  },

  /** Saves a board after a crystal has been added (`isNew`) or moved. `grid` is the board after the change. */
  useCrystal(piece: CrystalPiece, grid: number[][], boardNumber: number, key: number, isNew: boolean, uid = 0): void {
    const crystalBoard = this.crystalBoardOf(boardNumber, uid);
    if (crystalBoard) {
      crystalBoard.embedDt = simpleCopyObj(grid);
      crystalBoard.isFullCharge = grid.every((row) => !row.includes(0));
      if (isNew) {
        crystalBoard.equipCrystal.push(simpleCopyObj(piece));
        crystalBoard.level = Math.min(crystalBoard.level + levelPoints(piece), MAX_LEVEL);
      }
    }
    const owned = this.netData.crystalDt[key];
    if (isNew && owned) owned.isEquip = true;
    this.applyCrystalChange(uid);
  },

  unEquipCrystal(piece: CrystalPiece, grid: number[][], boardNumber: number, key: number, uid = 0): void {
    const crystalBoard = this.crystalBoardOf(boardNumber, uid);
    if (crystalBoard) {
      const at = crystalBoard.equipCrystal.findIndex(({ id }) => id === piece.id);
      if (at >= 0) crystalBoard.equipCrystal.splice(at, 1);
      crystalBoard.embedDt = simpleCopyObj(grid);
      crystalBoard.isFullCharge = false;
      crystalBoard.level = Math.max(crystalBoard.level - levelPoints(piece), 0);
    }
    if (this.netData.crystalDt[key]) this.changeCrystalState(false, key);
    this.applyCrystalChange(uid);
  },

  clearEquipCrystal(boardNumber: number, uid = 0): void {
    const crystalBoard = this.crystalBoardOf(boardNumber, uid);
    if (crystalBoard) {
      const pieces = new Set(crystalBoard.embedDt.flat());
      Object.assign(crystalBoard, newCrystalBoard());
      for (const key of pieces) if (this.netData.crystalDt[key]) this.netData.crystalDt[key].isEquip = false;
    }
    this.applyCrystalChange(uid);
  },

  /** Updates the hero's stats, both in the save and on the map. */
  applyCrystalChange(uid: number): void {
    this.gameTool.updateRoleEquipDt(uid);
    this.emit('onEquipChange', uid || undefined);
    this.gameTool.updateEquipCrystalTypeNum();
    this.sendNetData();
  },

  /** Selects the active board. */
  setCrystalPlan(uid: number, boardNumber: number): void {
    if (BOARD_FIELDS[boardNumber - 1]) this.heroOf(uid).curSelectCrystalBag = boardNumber;
    this.gameTool.updateRoleEquipDt(uid);
    this.emit('onEquipChange', uid || undefined);
    this.sendNetData();
  },

  changeCrystalState(isEquip: boolean, key: number): void {
    const owned = this.netData.crystalDt[key];
    if (!owned) return;
    owned.isEquip = isEquip;
    this.sendNetData();
  },

  delCrystal(key: number): void {
    if (!this.netData.crystalDt[key]) return;
    env.log('消耗一件晶块:', key);
    delete this.netData.crystalDt[key];
    this.sendNetData();
  },

  /**
   * Merges three unused crystals of the same quality into one of the next quality. Returns its key, or 0 if they can't
   * be merged.
   */
  composeCrystals(keys: readonly number[], isNoted = true): number {
    const pieces = [...new Set(keys)].map((key) => this.netData.crystalDt[key]);
    const quality = pieces[0]?.quality ?? TOP_QUALITY;
    const isMatch = pieces.every((piece) => piece && !piece.isEquip && piece.quality === quality);
    if (pieces.length !== MERGE_COUNT || !isMatch || quality >= TOP_QUALITY) return 0;
    for (const key of keys) this.delCrystal(key);
    return this.addCrystal(quality + 1, isNoted);
  },

  /**
   * Merges all unused crystals up to quality 3, starting with the lowest quality. Returns the keys of the new crystals
   * that weren't merged again.
   */
  composeAllCrystals(): number[] {
    const made = new Set<number>();
    for (const quality of [1, 2, 3]) {
      const triples: ComposeTriple[] = [];
      this.gameTool.autoComposeCrytsal(this.gameTool.getAllComposeCrystalAuto().composeList[quality], quality, triples);
      for (const [first, second, third] of triples) {
        const keys = [first, second, third];
        for (const key of keys) made.delete(key);
        made.add(this.composeCrystals(keys, false));
      }
    }
    return [...made];
  },

  /** Draws crystals and returns their keys. */
  drawCrystals(n: number): number[] {
    return Array.from({ length: n }, () => {
      const isGuaranteed = this.netData.crystalGacha.gachaNum + 1 >= defines.crystalGachaMaxReward;
      const quality = Math.ceil(env.random() * 100) > LOWEST_QUALITY_PERCENT ? 2 : 1;
      this.setCrystalGachaNum(isGuaranteed ? 0 : 1);
      return this.addCrystal(isGuaranteed ? GUARANTEED_QUALITY : quality);
    });
  },

  /** Adds `n` to the number of draws since the last guaranteed crystal. 0 resets this number. */
  setCrystalGachaNum(n: number): void {
    const { crystalGacha } = this.netData;
    crystalGacha.gachaNum = n > 0 ? crystalGacha.gachaNum + n : n;
    this.sendNetData();
  },
});
