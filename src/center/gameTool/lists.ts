import { defines, type EquipType } from '../../configs';
import type { Point } from '../../engine';
import { MERGE_COUNT } from '../hub/gear';
import { toolMixin } from './mixin';

/** Positions of companions 1 to 6 relative to the hero. */
const PARTY_OFFSETS: Point[] = [
  { x: 25, y: -10 },
  { x: -25, y: -10 },
  { x: 0, y: -30 },
  { x: 25, y: 10 },
  { x: -25, y: 10 },
  { x: 0, y: 30 },
];

/** Sort keys of lists, level prices, party positions and ownership. */
export const lists = toolMixin({
  /** `quality` includes the stars as tenths. */
  getSortNumByRole(quality: number, level: number, id: number, extra = 0): number {
    const [perQuality, perLevel] = defines.roleSortNum;
    return quality * perQuality + level * perLevel + id + extra;
  },

  getSortNumByCrystal(quality: number, key: number): number {
    return quality * defines.crystalSortNum[2] + key;
  },

  isCanComposeCrytsal(quality: number): boolean {
    const pieces = Object.values(this.gd.netData.crystalDt);
    return pieces.filter((piece) => !piece.isEquip && piece.quality === quality).length >= MERGE_COUNT;
  },

  /** Added to a piece's sort key so that mergeable pieces are listed first. */
  addSortNumByCompose(kind: EquipType, type: number): number {
    return this.isCanCompose(kind, type) ? defines.equipSortNum[3] : 0;
  },
  /** Added to a crystal's sort key so that mergeable crystals are listed first. */
  addSortNumByComposeCyrstal(quality: number): number {
    return this.isCanComposeCrytsal(quality) ? defines.crystalSortNum[3] : 0;
  },

  /**
   * Price for raising a piece from `level` to the next level. The amounts are in the same order as the resources in
   * `costItem`.
   */
  getEquipUpLevelCost(level: number, quality: number): number[] {
    return this.gd.mgr_table.getT_equipLevelUpCostConfig()[level].costNum[quality - 1].slice();
  },

  /**
   * Adds the upgrade costs of the pieces to `totals`, by resource. `levels` contains the current level of each piece.
   */
  getComposeRes(levels: readonly number[], quality: number, totals: Record<number, number>): Record<number, number> {
    const costs = this.gd.mgr_table.getT_equipLevelUpCostConfig();
    for (const level of levels) {
      for (let step = 1; step < level; step++) {
        const amounts = this.getEquipUpLevelCost(step, quality);
        costs[step].costItem[quality - 1].forEach((item, i) => (totals[item] = (totals[item] ?? 0) + amounts[i]));
      }
    }
    return totals;
  },

  getMaxLevelByQuality(quality: number): number {
    return this.gd.mgr_table.getT_equipLevelConfig()[quality].maxLevel;
  },

  /** Whether the decoration stops shots. `pre_dec` lists further decorations that do. */
  isNeedStopDec(type: number): boolean {
    return defines.decStopList.includes(type);
  },

  /** Whether the decoration is drawn above all units. */
  isMaxZIndexDec(type: number): boolean {
    return defines.decMaxZindexList.includes(type);
  },

  getFriendInitPos({ x, y }: Point, index: number): Point {
    const offset = PARTY_OFFSETS[index - 1] ?? { x: 0, y: 0 };
    return { x: x + offset.x, y: y + offset.y };
  },

  getPetInitPos({ x, y }: Point, index: number): Point {
    return { x, y: index === 1 ? y - 25 : y };
  },

  isHaveRoleInMyself(id: number): boolean {
    const { playerInfo, friendInfo } = this.gd.netData;
    return playerInfo.id === id || Object.values(friendInfo).some((hero) => hero.id === id);
  },

  isHavePetInMyself(id: number): boolean {
    return this.getPetUIDById(id) > 0;
  },

  /** Key of the player's pet of this kind, or 0 if the player has none. */
  getPetUIDById(id: number): number {
    return Number(Object.entries(this.gd.netData.petBag).find(([, pet]) => pet.id === id)?.[0] ?? 0);
  },

  /** Whether the player has enough shards for the prop's next star. */
  isCanUpStar(prop: number): boolean {
    const { star, debris } = this.gd.netData.propBag[prop];
    const cost = defines.propUpStarCost[star - 1];
    return cost !== undefined && debris >= cost;
  },
});
