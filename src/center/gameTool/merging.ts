import { enums, type EquipType } from '../../configs';
import { GEAR_BAGS } from '../hub/gear';
import type { Bag, HeroRecord } from '../record';
import { toolPart } from './part';

const { meleeW, lrW, armor, belt, helmet, ornament, slug } = enums.equipType;

/** Pieces of one type that make a better one. */
const MERGE = 3;
/** Chips of the best quality can't be merged. */
const BEST_CHIP = 6;

const SLOTS: Partial<Record<EquipType, (hero: HeroRecord) => readonly number[]>> = {
  [meleeW]: (hero) => [hero.weapon_melee, hero.weapon_lr],
  [armor]: (hero) => [hero.armor],
  [belt]: (hero) => [hero.belt],
  [helmet]: (hero) => [hero.helmet],
  [ornament]: (hero) => [hero.ornaments],
  [slug]: (hero) => [hero.slug1, hero.slug2],
};
const GEAR = [meleeW, armor, belt, helmet, ornament] as const;

/** Melee and ranged weapons lie in one bag. */
const bagOf = (kind: EquipType): EquipType => (kind === lrW ? meleeW : kind);

/** Which gear and chips can be merged: three of one type that nobody wears. Counted anew when bags or heroes change. */
export const merging = toolPart({
  updateEquipTypeNum(): void {
    for (const kind of GEAR) {
      this.countTypes(kind, this.gd.netData[GEAR_BAGS[kind]!], (type) => !!this.getGearRow(kind, type)?.nextEquip);
    }
    this.lightDot(
      'isHaveComposeEquip',
      GEAR.some((kind) => this.hasMerge(kind)),
      'onUpdateCanCompose',
    );
  },

  updateEquipSlugTypeNum(): void {
    const rows = this.gd.mgr_table.getT_slugInfoConfig();
    this.countTypes(slug, this.gd.netData.slugsBag, (type) => rows[type]?.quality < BEST_CHIP);
    this.lightDot('isHaveComposeSlug', this.hasMerge(slug), 'onUpdateCanComposeSlug');
  },

  /** What can't be merged counts once, however many there are. */
  countTypes(kind: EquipType, bag: Bag<{ type: number }>, canMerge: (type: number) => boolean): void {
    const worn = new Set(this.allHeroes().flatMap((hero) => SLOTS[kind]!(hero)));
    const counts: Record<number, number> = {};
    for (const [key, { type }] of Object.entries(bag)) {
      if (worn.has(Number(key))) continue;
      counts[type] = counts[type] && !canMerge(type) ? 1 : (counts[type] ?? 0) + 1;
    }
    this.typeNumList[kind] = counts;
  },

  hasMerge(kind: EquipType): boolean {
    return Object.values(this.typeNumList[kind] ?? {}).some((count) => count >= MERGE);
  },

  isCanCompose(kind: EquipType, type: number): boolean {
    return (this.typeNumList[bagOf(kind)]?.[type] ?? 0) >= MERGE;
  },
});
