import type { SlugRow } from '../../../content/gear/chips';
import type { EquipLevelRow } from '../../../content/gear/growth';
import type { GearRow } from '../../../content/gear/families';
import { enums, otherRow, type EquipType } from '../../configs';
import type { SkillEntry } from '../../libs/payloads';
import type { TableMgr } from '../../libs/TableMgr';
import type { HeroRecord } from '../record';
import { GEAR_KINDS } from './gearPieces';
import { toolMixin } from './mixin';

const { equipType } = enums;

/** A mutable copy of a table row. */
type RowCopy<R> = { -readonly [Key in keyof R]: R[Key] };
type Row<Getter extends keyof TableMgr> = TableMgr[Getter] extends () => Readonly<Record<string, infer R>>
  ? RowCopy<R>
  : never;

/**
 * `firmLevel` of plain and reinforced masterpieces. Masterpieces count towards the gold suit from `GOLD_QUALITY` up,
 * and towards the red suit from the next quality up.
 */
const MASTERPIECE_FIRM_LEVELS = [1, 3];
const GOLD_QUALITY = 5;

/** Quality that unlocks the first skill of a piece. Each higher quality unlocks another one. */
const FIRST_SKILL_QUALITY = 3;
const GEAR_SKILLS = ['super', 'epic', 'legend', 'myth', 'inherit'] as const;

/**
 * The stat that a column of the level table raises. For example, "hp_zs" raises health. For weapons, both attack
 * columns raise "atk".
 */
function statOf(key: string, isWeapon: boolean): string {
  const [stat, suffix] = key.split('_');
  return isWeapon && (stat === 'lrAtk' || (stat === 'mAtk' && suffix)) ? 'atk' : stat;
}

/** Returns a copy of the row with the stats at the given level. */
function rowAtLevel<R extends GearRow>(row: R, level: number, levelRow: EquipLevelRow, isWeapon = false): RowCopy<R> {
  const copy = { ...row };
  const stats = copy as unknown as Record<string, number>;
  for (const key of level > 1 ? row.levelList : []) {
    const stat = statOf(key, isWeapon);
    if (typeof stats[stat] === 'number') stats[stat] += levelRow[key] * (level - 1);
  }
  return copy;
}

/** Parses a skill from a table, such as "mAtk_10_0". Missing numbers are 0. */
export function parseSkill(text: string): SkillEntry {
  const [skillId, sB = 0, sG = 0, sO = 0] = text.split('_');
  return { skillId, sB: Number(sB), sG: Number(sG), sO: Number(sO) };
}

export interface SuitTiers {
  gold: number;
  red: number;
}

/**
 * The highest tier that the gear reaches in each suit. Tiers start at 0, and -1 means none. Each tier requires two more
 * pieces.
 */
export function suitTiersOf(gear: readonly Pick<GearRow, 'firmLevel' | 'quality'>[]): SuitTiers {
  const pieces = gear.filter(({ firmLevel }) => MASTERPIECE_FIRM_LEVELS.includes(firmLevel));
  const tier = (minQuality: number): number =>
    Math.floor(pieces.filter(({ quality }) => quality >= minQuality).length / 2) - 1;
  return { gold: tier(GOLD_QUALITY), red: tier(GOLD_QUALITY + 1) };
}

/** Stats and skills of gear. Row 0 is an empty slot. */
export const gearRules = toolMixin({
  getWeaponInfoByLevel(id: number, level: number): Row<'getT_weaponConfig'> {
    const row = this.gd.mgr_table.getT_weaponConfig()[id];
    return rowAtLevel(row, level, this.gd.mgr_table.getT_equipLevelConfig()[row.quality], true);
  },
  getArmorInfoByLevel(id: number, level: number): Row<'getT_armorConfig'> {
    const row = this.gd.mgr_table.getT_armorConfig()[id];
    return rowAtLevel(row, level, this.gd.mgr_table.getT_equipLevelConfig()[row.quality]);
  },
  getBeltInfoByLevel(id: number, level: number): Row<'getT_beltConfig'> {
    const row = this.gd.mgr_table.getT_beltConfig()[id];
    return rowAtLevel(row, level, this.gd.mgr_table.getT_equipLevelConfig()[row.quality]);
  },
  getHelmetInfoByLevel(id: number, level: number): Row<'getT_helmetConfig'> {
    const row = this.gd.mgr_table.getT_helmetConfig()[id];
    return rowAtLevel(row, level, this.gd.mgr_table.getT_equipLevelConfig()[row.quality]);
  },
  getOrnamentInfoByLevel(id: number, level: number): Row<'getT_ornamentConfig'> {
    const row = this.gd.mgr_table.getT_ornamentConfig()[id];
    return rowAtLevel(row, level, this.gd.mgr_table.getT_equipLevelConfig()[row.quality]);
  },

  /** The row of a piece of gear, with its stats at the given level. Works for every kind of gear. */
  getGearByLevel(kind: EquipType, id: number, level: number): GearRow {
    const row = this.getGearRow(kind, id)!;
    const isWeapon = kind === equipType.meleeW || kind === equipType.lrW;
    return rowAtLevel(row, level, this.gd.mgr_table.getT_equipLevelConfig()[row.quality], isWeapon);
  },

  /** The skill that this quality unlocks for a family of gear. */
  getGearSkill(family: number, quality: number): string | undefined {
    return this.gd.mgr_table.getT_equipSkillConfig()[family]?.[GEAR_SKILLS[quality - FIRST_SKILL_QUALITY]] || undefined;
  },
  /** All unlocked skills of a piece of this family and quality. */
  getCurSkillNum(family: number, quality: number): SkillEntry[] {
    const unlocked = Array.from(
      { length: Math.max(quality - FIRST_SKILL_QUALITY + 1, 0) },
      (_, i) => FIRST_SKILL_QUALITY + i,
    );
    return unlocked.flatMap((one) => this.getGearSkill(family, one) ?? []).map(parseSkill);
  },

  /** The row of a piece. Undefined for chips and props. */
  getGearRow(kind: EquipType, id: number): GearRow | undefined {
    const tables = this.gd.mgr_table;
    switch (kind) {
      case equipType.meleeW:
      case equipType.lrW:
        return tables.getT_weaponConfig()[id];
      case equipType.armor:
        return tables.getT_armorConfig()[id];
      case equipType.belt:
        return tables.getT_beltConfig()[id];
      case equipType.helmet:
        return tables.getT_helmetConfig()[id];
      case equipType.ornament:
        return tables.getT_ornamentConfig()[id];
      default:
        return undefined;
    }
  },

  /** The row of a piece of gear or of a chip. Undefined for props. */
  getGearOrChipRow(kind: EquipType, id: number): GearRow | SlugRow | undefined {
    return kind === equipType.slug ? this.gd.mgr_table.getT_slugInfoConfig()[id] : this.getGearRow(kind, id);
  },

  /** Rows of a hero's equipped gear, without chips. */
  getWornGear(hero: HeroRecord): GearRow[] {
    const rows = this.getWornPieces(hero).map((piece, i) => piece && this.getGearRow(GEAR_KINDS[i], piece.type));
    return rows.filter((row) => row !== undefined);
  },

  /** Whether the piece counts towards at least one of the suits. */
  isSuitPiece({ firmLevel, quality }: Pick<GearRow, 'firmLevel' | 'quality'>): boolean {
    return MASTERPIECE_FIRM_LEVELS.includes(firmLevel) && quality >= GOLD_QUALITY;
  },
  /** The skills of the gold suit and of the red suit, one for each tier. */
  getSuitTexts(): string[][] {
    const other = this.gd.mgr_table.getT_otherConfig();
    return [otherRow.goldSuit, otherRow.redSuit].map((row) => other[row]?.data ?? []);
  },

  /** The highest tier that a hero's gear reaches in each suit. */
  getSuitTiers(uid: number, hero?: HeroRecord): SuitTiers {
    return suitTiersOf(this.getWornGear(hero ?? this.gd.heroOf(uid)));
  },
  getSuitSkillByRole(uid: number, hero?: HeroRecord): SkillEntry[] {
    return this.getSuitSkills(this.getSuitTiers(uid, hero));
  },
  getSuitSkills({ gold, red }: SuitTiers): SkillEntry[] {
    const [goldTexts, redTexts] = this.getSuitTexts();
    return [goldTexts[gold], redTexts[red]].filter((text) => text !== undefined).map(parseSkill);
  },
});
