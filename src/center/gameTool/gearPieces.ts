import { defines, enums, type EquipType } from '../../configs';
import { BAG_BY_KIND, GEAR_BAG_BY_KIND, ONE_KIND_PER_GEAR_BAG, GEAR_FIELDS, type GearKind } from '../hub/gear';
import type { Dict, GearBagEntry, HeroRecord } from '../record';
import type { Price } from './heroGrowth';
import { toolMixin } from './mixin';

const { all, meleeW, lrW, armor, belt, helmet, ornament, slug, prop } = enums.equipType;
const { topValueType, weaponType } = enums;

export const GEAR_KINDS = [meleeW, lrW, armor, belt, helmet, ornament] as const;

/** Order of the kinds among pieces of equal quality. Kinds with higher numbers are listed first. */
const KIND_SORT_WEIGHT: Partial<Record<EquipType, number>> = {
  [slug]: 7,
  [meleeW]: 6,
  [lrW]: 5,
  [armor]: 4,
  [belt]: 3,
  [helmet]: 2,
  [ornament]: 1,
};

export interface OwnedPiece {
  kind: EquipType;
  /** Key of the piece in its bag. */
  key: number;
}

/** An owned piece as shown in lists. */
export interface GearPiece extends OwnedPiece {
  /** Id of the piece's row in the table of its kind. */
  rowId: number;
  level: number;
  /** Sort key. Larger keys are listed first. */
  sort: number;
}

/** An owned piece that has levels. */
export interface LevelInfo extends OwnedPiece {
  quality: number;
  level: number;
  /** Maximum level of the piece. */
  cap: number;
}

/** A set of level-ups: the total price by resource, and the number of levels that each piece gains. */
export interface LevelAllPlan {
  price: Record<number, number>;
  gains: { kind: EquipType; key: number; levels: number }[];
}

/** Owned pieces: their sort order, wearers and upgrade costs. */
export const gearPieces = toolMixin({
  /** Number of pieces of this type that the player owns, including equipped ones. 0 for kinds other than gear. */
  countPieces(kind: number, rowId: number): number {
    const bag = GEAR_BAG_BY_KIND[kind as EquipType];
    return bag ? Object.values<GearBagEntry>(this.gd.netData[bag]).filter((piece) => piece.type === rowId).length : 0;
  },

  kindOfWeapon(rowId: number): typeof meleeW | typeof lrW {
    return this.gd.mgr_table.getT_weaponConfig()[rowId]?.type === weaponType.ranged ? lrW : meleeW;
  },

  // Sort order

  /** `grade` is the quality, with `firmLevel` as the first decimal. */
  getSortNumByEquip(grade: number, kind: EquipType, level: number, rowId: number): number {
    const [perLevel, perWeight, perGrade] = defines.equipSortNum;
    return Math.round(grade * perGrade) + (KIND_SORT_WEIGHT[kind] ?? 0) * perWeight + level * perLevel + rowId;
  },
  getSortNumOf(kind: EquipType, rowId: number, level: number): number {
    if (kind === slug) {
      return this.getSortNumByEquip(this.gd.mgr_table.getT_slugInfoConfig()[rowId].quality, kind, 1, rowId);
    }
    const { quality, firmLevel } = this.getGearRow(kind, rowId)!;
    return this.getSortNumByEquip(quality + firmLevel / 10, kind, level, rowId);
  },

  /** Returns the unequipped pieces of a kind, best first. By default, includes all gear. */
  getUnwornPieces(wanted: EquipType = all): GearPiece[] {
    const pieces: GearPiece[] = [];
    const isWeapon = wanted === meleeW || wanted === lrW;
    for (const bagKind of wanted === all ? ONE_KIND_PER_GEAR_BAG : [wanted]) {
      const bag: Dict<GearBagEntry> = this.gd.netData[BAG_BY_KIND[bagKind]!];
      const worn = this.getWornKeys(bagKind);
      for (const { id: key, type: rowId, level } of Object.values(bag)) {
        const kind = bagKind === meleeW || bagKind === lrW ? this.kindOfWeapon(rowId) : bagKind;
        if (worn.has(key) || (isWeapon && kind !== wanted)) continue;
        pieces.push({ kind, key, rowId, level, sort: this.getSortNumOf(kind, rowId, level) });
      }
    }
    return pieces.sort((a, b) => b.sort - a.sort);
  },
  /** Key of the best unequipped piece of a kind, or 0 if there is none. */
  findMaxSortWeapon(kind: EquipType): number {
    return kind in GEAR_FIELDS ? (this.getUnwornPieces(kind)[0]?.key ?? 0) : 0;
  },

  // Equipped pieces

  /** Keys of the pieces in a hero's six slots. 0 is an empty slot. */
  getHeroGearKeys(uid: number): number[] {
    const hero = this.gd.heroOf(uid);
    return GEAR_KINDS.map((kind) => hero[GEAR_FIELDS[kind]]);
  },

  /** The pieces in a hero's six slots. Undefined for an empty slot. */
  getWornPieces(hero: HeroRecord): (GearBagEntry | undefined)[] {
    return GEAR_KINDS.map((kind) => this.gd.pieceOf(kind, hero[GEAR_FIELDS[kind]]));
  },

  /**
   * Keys of the pieces of this kind that the hero wears. For weapons, returns the keys of both weapon slots. 0 is an
   * empty slot.
   */
  getKeysWornBy(hero: HeroRecord, kind: EquipType): number[] {
    if (kind === slug) return [hero.slug1, hero.slug2];
    if (kind === meleeW || kind === lrW) return [hero.weapon_melee, hero.weapon_lr];
    return [hero[GEAR_FIELDS[kind as GearKind]]];
  },
  /** Keys of the pieces of this kind that any hero wears. */
  getWornKeys(kind: EquipType): Set<number> {
    return new Set(this.allHeroes().flatMap((hero) => this.getKeysWornBy(hero, kind)));
  },

  /**
   * Whether the player owns gear of at least the given quality. A `minQuality` of 4.5 requires a reinforced piece of
   * quality 4, or any piece of quality 5.
   */
  isWellQualityEquip(minQuality: number): boolean {
    return ONE_KIND_PER_GEAR_BAG.some((kind) =>
      Object.values<GearBagEntry>(this.gd.netData[GEAR_BAG_BY_KIND[kind]!]).some(({ type }) => {
        const { quality, firmLevel } = this.getGearRow(kind, type)!;
        return quality + (firmLevel > 1 ? 0.5 : 0) >= minQuality;
      }),
    );
  },

  // Levels, including those of props

  /** Level and maximum level of a piece. Null for an empty slot and for kinds without levels. */
  levelInfoOf(kind: EquipType, key: number): LevelInfo | null {
    const { propBag } = this.gd.netData;
    if (kind === prop) {
      const quality = propBag[key] && this.gd.mgr_table.getT_propInfoConfig()[key]?.quality;
      return quality ? { kind, key, quality, level: propBag[key].level, cap: defines.propMaxLevel[quality - 1] } : null;
    }
    const piece = this.gd.pieceOf(kind, key);
    const quality = piece && this.getGearRow(kind, piece.type)?.quality;
    return quality ? { kind, key, quality, level: piece.level, cap: this.getMaxLevelByQuality(quality) } : null;
  },
  /** Whether the piece has a higher quality than the one in the hero's slot. */
  isBetterFor(uid: number, kind: EquipType, key: number): boolean {
    const quality = (one: number): number => this.levelInfoOf(kind, one)?.quality ?? 0;
    return kind in GEAR_FIELDS && quality(key) > quality(this.gd.heroOf(uid)[GEAR_FIELDS[kind as GearKind]]);
  },
  /** Price for raising the piece from `level` to the next level. */
  getLevelUpPrice({ kind, quality }: LevelInfo, level: number): Price {
    if (kind === prop) return [[topValueType.propUpLevelItem, defines.propUpLevelCost[level - 1]]];
    const amounts = this.getEquipUpLevelCost(level, quality);
    const { costItem } = this.gd.mgr_table.getT_equipLevelUpCostConfig()[level];
    return costItem[quality - 1].map((item, i) => [item, amounts[i]]);
  },
  /** The total upgrade costs of the pieces, by resource. This is the refund for a reset. */
  getLevelsRefund(pieces: readonly LevelInfo[]): Record<number, number> {
    const refund: Record<number, number> = {};
    for (const piece of pieces) {
      for (let level = 1; level < piece.level; level++) {
        for (const [item, amount] of this.getLevelUpPrice(piece, level)) refund[item] = (refund[item] ?? 0) + amount;
      }
    }
    return refund;
  },
  /** The level that a new piece would reach with the refund from resetting the equipped one. */
  getLevelByRefund(worn: LevelInfo, piece: LevelInfo): number {
    const left = this.getLevelsRefund([worn]);
    const canPay = (price: Price): boolean => price.every(([item, amount]) => (left[item] ?? 0) >= amount);
    let { level } = piece;
    for (let price: Price; level < piece.cap && canPay((price = this.getLevelUpPrice(piece, level))); level++) {
      for (const [item, amount] of price) left[item] -= amount;
    }
    return level;
  },

  /**
   * Plans level-ups until the player can't afford any more. The piece with the lowest level always comes first. Spends
   * nothing.
   */
  planLevels(pieces: readonly LevelInfo[]): LevelAllPlan {
    const price: Record<number, number> = {};
    const all = pieces.map((piece) => ({ ...piece }));
    let rising = all;
    let floor = Math.min(...all.map(({ level }) => level));
    while (rising.length) {
      floor++;
      rising = rising.filter((piece) => {
        if (piece.level >= piece.cap) return false;
        if (piece.level >= floor) return true;
        const step = this.getLevelUpPrice(piece, piece.level);
        const total = step.map(([item, amount]) => [item, (price[item] ?? 0) + amount] as const);
        if (!this.canAfford(total)) return false;
        for (const [item, amount] of total) price[item] = amount;
        piece.level++;
        return true;
      });
    }
    const gains = all.map(({ kind, key, level }, i) => ({ kind, key, levels: level - pieces[i].level }));
    return { price, gains: gains.filter(({ levels }) => levels > 0) };
  },

  wornLevels(uid: number): LevelInfo[] {
    const keys = this.getHeroGearKeys(uid);
    return GEAR_KINDS.map((kind, i) => this.levelInfoOf(kind, keys[i])).filter((piece) => piece !== null);
  },
  /** Plans level-ups for all pieces that the hero wears. */
  getCurEquipUpLevelAndCost_ave(uid: number): LevelAllPlan {
    return this.planLevels(this.wornLevels(uid));
  },
  /** Whether all gear of the player's hero and the party has reached its maximum level. */
  isWornGearMaxed(): boolean {
    const { followFriends, loadfollowFriends } = this.gd.netData;
    const worn = [...new Set([0, ...followFriends, ...loadfollowFriends])].flatMap((uid) => this.wornLevels(uid));
    return worn.length > 0 && worn.every(({ level, cap }) => level >= cap);
  },
});
