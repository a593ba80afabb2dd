import { enums, type EquipType } from '../../configs';
import { BAG_BY_KIND, GEAR_BAG_BY_KIND, MERGE_COUNT, ONE_KIND_PER_GEAR_BAG } from '../hub/gear';
import type { Dict, GearBagEntry, HeroRecord } from '../record';
import { toolMixin } from './mixin';

const { meleeW, lrW, slug } = enums.equipType;

/**
 * Pieces of this quality or better aren't merged automatically. For gear, the player can raise this limit by one
 * quality.
 */
const MANUAL_MERGE_QUALITY = 4;
/** Qualities of crystals that are merged automatically. */
const CRYSTAL_QUALITIES = [1, 2, 3] as const;

/** Melee and ranged weapons share one bag. */
const bagOf = (kind: EquipType): EquipType => (kind === lrW ? meleeW : kind);

/**
 * One merge: the keys of the three merged pieces, and the type of the new piece. For crystals, the last number is the
 * new quality.
 */
export type ComposeTriple = [first: number, second: number, third: number, result: number];

/** The possible automatic merges, and whether there are any. */
export interface AutoCompose<List> {
  isCanAutoCompose: boolean;
  composeList: List;
}

/**
 * Finds gear, chips and crystals that can be merged. A merge needs three identical, unequipped pieces. Gear and chips
 * are counted when their screens open and after each change there, not when the player receives new pieces.
 */
export const merging = toolMixin({
  /** The type that results from merging three pieces of this type, or 0 if they can't be merged. */
  getMergedType(kind: EquipType, type: number): number {
    if (kind === slug) return this.gd.mgr_table.getT_slugInfoConfig()[type]?.nextSlug ?? 0;
    return this.getGearRow(kind, type)?.nextEquip ?? 0;
  },

  /** Updates the badge for mergeable gear. */
  updateEquipTypeNum(): void {
    for (const kind of ONE_KIND_PER_GEAR_BAG) this.countUnworn(kind);
    const canMerge = ONE_KIND_PER_GEAR_BAG.some((kind) => this.getMergeable(kind).length > 0);
    this.updateBadge('isHaveComposeEquip', canMerge, 'onUpdateCanCompose');
  },
  /** Updates the badge for mergeable chips. */
  updateEquipSlugTypeNum(): void {
    this.countUnworn(slug);
    this.updateBadge('isHaveComposeSlug', this.getMergeable(slug).length > 0, 'onUpdateCanComposeSlug');
  },
  /**
   * Counts the unequipped pieces of each type. Types that can't be merged count as one piece, which is never enough for
   * a merge.
   */
  countUnworn(kind: EquipType): void {
    const bag: Dict<GearBagEntry> = this.gd.netData[BAG_BY_KIND[kind]!];
    const worn = this.getWornKeys(kind);
    const counts: Record<number, number> = {};
    for (const { id, type } of Object.values(bag)) {
      if (worn.has(id)) continue;
      counts[type] = counts[type] && !this.getMergedType(kind, type) ? 1 : (counts[type] ?? 0) + 1;
    }
    this.unwornCounts[kind] = counts;
  },

  isCanCompose(kind: EquipType, type: number): boolean {
    return (this.unwornCounts[bagOf(kind)]?.[type] ?? 0) >= MERGE_COUNT;
  },
  /** Types with enough unequipped pieces for a merge. */
  getMergeable(kind: EquipType): number[] {
    const counts = this.unwornCounts[kind] ?? {};
    return Object.keys(counts)
      .map(Number)
      .filter((type) => counts[type] >= MERGE_COUNT);
  },

  /**
   * Returns the best type of piece that could be merged if some heroes took theirs off, or null if there is none.
   * `wearers` contains as few of these heroes as possible. Excludes types that are merged automatically.
   */
  getMergeOfWorn(isChips: boolean): { kind: EquipType; type: number; wearers: HeroRecord[] } | null {
    const qualityOf = (kind: EquipType, type: number): number => this.getGearOrChipRow(kind, type)!.quality;
    const found = (isChips ? [slug] : ONE_KIND_PER_GEAR_BAG).flatMap((kind) => {
      const bag: Dict<GearBagEntry> = this.gd.netData[BAG_BY_KIND[kind]!];
      const types = new Set(Object.values(bag).map(({ type }) => type));
      return [...types].flatMap((type) => {
        if (!this.getMergedType(kind, type) || qualityOf(kind, type) < MANUAL_MERGE_QUALITY) return [];
        const owned = Object.values(bag).filter((piece) => piece.type === type).length;
        if (owned < MERGE_COUNT || this.isCanCompose(kind, type)) return [];
        const wears = (hero: HeroRecord): boolean =>
          this.getKeysWornBy(hero, kind).some((key) => bag[key]?.type === type);
        const missing = MERGE_COUNT - (this.unwornCounts[kind]?.[type] ?? 0);
        // The player's own hero is first in the list. Selecting heroes from the end lets him keep his piece if
        // possible.
        return [{ kind, type, wearers: this.allHeroes().filter(wears).slice(-missing) }];
      });
    });
    return found.sort((a, b) => qualityOf(b.kind, b.type) - qualityOf(a.kind, a.type))[0] ?? null;
  },

  // Automatic merging

  /**
   * The merges that the player can make with one tap. For gear, these are all merges below the quality that the player
   * has chosen.
   */
  getAutoMerges(isChips: boolean): AutoCompose<number[][]> {
    return isChips ? this.getAllComposeSlugAuto() : this.getAllComposeAuto(this.gd.netData.autoComposeNum || undefined);
  },
  getAllComposeAuto(below = MANUAL_MERGE_QUALITY): AutoCompose<number[][]> {
    const composeList = ONE_KIND_PER_GEAR_BAG.map((kind) =>
      this.getMergeable(kind).filter((type) => this.getGearRow(kind, type)!.quality < below),
    );
    return { isCanAutoCompose: composeList.some((types) => types.length > 0), composeList };
  },
  getAllComposeSlugAuto(): AutoCompose<number[][]> {
    const rows = this.gd.mgr_table.getT_slugInfoConfig();
    const types = this.getMergeable(slug).filter((type) => rows[type].quality < MANUAL_MERGE_QUALITY);
    return { isCanAutoCompose: types.length > 0, composeList: [types] };
  },
  /** Keys of the unequipped crystals that can be merged automatically, by quality. */
  getAllComposeCrystalAuto(): AutoCompose<Record<number, number[]>> {
    const crystals = Object.entries(this.gd.netData.crystalDt);
    const free = (quality: number): number[] =>
      crystals.filter(([, piece]) => piece.quality === quality && !piece.isEquip).map(([key]) => Number(key));
    const composeList = Object.fromEntries(CRYSTAL_QUALITIES.map((quality) => [quality, free(quality)]));
    return { isCanAutoCompose: Object.values(composeList).some((keys) => keys.length >= MERGE_COUNT), composeList };
  },

  /** Adds the possible merges of these types to `plans`, and the upgrade costs of the merged pieces to `refund`. */
  autoCompose(types: readonly number[], kind: EquipType, refund: Record<number, number>, plans: ComposeTriple[]): void {
    const bagName = BAG_BY_KIND[kind];
    if (!types.length || !bagName) return;
    const worn = this.getWornKeys(kind);
    const groups = new Map(types.map((type) => [type, [] as GearBagEntry[]]));
    for (const piece of Object.values<GearBagEntry>(this.gd.netData[bagName])) {
      const group = groups.get(piece.type);
      const merged = this.getMergedType(kind, piece.type);
      if (!group || !merged || worn.has(piece.id)) continue;
      if (group.push(piece) < MERGE_COUNT) continue;
      const [first, second, third] = group.splice(0);
      plans.push([first.id, second.id, third.id, merged]);
      this.addComposeRefund(kind, [first, second, third], refund);
    }
  },
  /** Adds the upgrade costs of the pieces to `refund`. Chips have no levels. */
  addComposeRefund(kind: EquipType, pieces: readonly GearBagEntry[], refund: Record<number, number>): void {
    if (!GEAR_BAG_BY_KIND[kind]) return;
    const { quality } = this.getGearRow(kind, pieces[0].type)!;
    this.getComposeRes(
      pieces.map(({ level }) => level),
      quality,
      refund,
    );
  },

  autoComposeCrytsal(keys: readonly number[], quality: number, plans: ComposeTriple[]): void {
    if (!CRYSTAL_QUALITIES.some((one) => one === quality)) return;
    for (let i = 0; i + MERGE_COUNT <= keys.length; i += MERGE_COUNT)
      plans.push([keys[i], keys[i + 1], keys[i + 2], quality + 1]);
  },
});
