/**
 * A gear family has up to fourteen grades, each with a quality and a firm level: six common grades, three masterpieces,
 * the final grade, and four reinforced copies.
 */
import type { Check } from '../table';
import { equipLevelInfo } from './growth';

export interface GearRow {
  id: number;
  name: string;
  intro: string;
  quality: number;
  /**
   * 0 plain, 1 masterpiece, 2 reinforced, 3 reinforced masterpiece. Masterpieces of gold quality or higher count
   * towards suit bonuses.
   */
  firmLevel: number;
  imgId: number;
  eMode: number;
  /** Columns of `equipLevelInfo` that are added to the stats with each level. */
  levelList: string[];
  nextEquip: number;
}

export interface GearGrade {
  quality: number;
  firmLevel: 0 | 1 | 2 | 3;
  /** Index of the grade that three identical pieces merge into. */
  next?: number;
  /**
   * Index of the grade that a reinforced copy is based on. The copy has the same picture, and its name only adds "·强化".
   */
  copyOf?: number;
}

export const GEAR_GRADES: readonly GearGrade[] = [
  { quality: 1, firmLevel: 0, next: 1 },
  { quality: 2, firmLevel: 0, next: 2 },
  { quality: 3, firmLevel: 0, next: 3 },
  { quality: 4, firmLevel: 0, next: 4 },
  { quality: 5, firmLevel: 0, next: 5 },
  { quality: 6, firmLevel: 0, next: 9 },
  { quality: 4, firmLevel: 1, next: 7 },
  { quality: 5, firmLevel: 1, next: 8 },
  { quality: 6, firmLevel: 1, next: 9 },
  { quality: 7, firmLevel: 3 },
  { quality: 4, firmLevel: 2, next: 11, copyOf: 3 },
  { quality: 5, firmLevel: 2, next: 13, copyOf: 4 },
  { quality: 5, firmLevel: 3, next: 13, copyOf: 7 },
  { quality: 6, firmLevel: 3, next: 9, copyOf: 8 },
];

/** Factor by firm level. It applies to the attack of weapons and to all bonuses of other gear. */
export const FIRM_FACTOR = [1, 1.25, 1.5, 1.75] as const;

export type NameAndIntro = readonly [name: string, intro: string];

/** Names and intros of the first ten grades. Entries are undefined for grades that a family doesn't have. */
export type GradeNames = readonly (NameAndIntro | undefined)[];

/**
 * Creates the rows of one family. `idOf` returns the row id of a grade. `stats` returns the values that differ between
 * the tables.
 */
export function gearFamily<Stats extends { levelList: string[] }>(
  eMode: number,
  names: GradeNames,
  idOf: (gradeIndex: number) => number,
  stats: (grade: GearGrade) => Stats,
): (GearRow & Stats)[] {
  return GEAR_GRADES.flatMap((grade, i) => {
    const named = names[grade.copyOf ?? i];
    if (!named) return [];
    return [
      {
        id: idOf(i),
        name: grade.copyOf === undefined ? named[0] : `${named[0]}·强化`,
        intro: named[1],
        quality: grade.quality,
        firmLevel: grade.firmLevel,
        imgId: idOf(grade.copyOf ?? i),
        eMode,
        nextEquip: grade.next === undefined ? 0 : idOf(grade.next),
        ...stats(grade),
      },
    ];
  });
}

export const EMPTY_SLOT: GearRow = {
  id: 0,
  name: '',
  intro: '',
  quality: 1,
  firmLevel: 0,
  imgId: 0,
  eMode: 0,
  levelList: [],
  nextEquip: 0,
};

/** Stats that merging mustn't reduce. */
const NEVER_LOWER = ['atk', 'hp', 'def', 'mAtk', 'lrAtk'];

/** Checks that apply to every row of the five gear tables. */
export function checkGear<Row extends GearRow>(
  rows: Record<number, Row>,
  growthKeys: readonly string[],
  icon: (row: Row) => string,
) {
  return (row: Row, check: Check, id: number): void => {
    const value = (r: Row, key: string): number => (r as unknown as Record<string, number>)[key] ?? 0;
    check.assert(row.id === id && id < 1000, 'the id must equal the key and be below 1000');
    check.row('gameCfg_equipSkillInfo', row.eMode);
    check.row('gameCfg_equipLevelInfo', row.quality);
    if (id === 0) return;
    check.picture('async', icon(row));
    check.picture('async', `ui_frame/frame_${row.quality}${row.firmLevel ? `_${row.firmLevel}` : ''}`);
    for (const key of row.levelList) {
      check.assert(growthKeys.includes(key), `pieces in this table can't use the growth key ${key}`);
      check.assert(
        equipLevelInfo.rows[row.quality][key] > 0,
        `growth key ${key} has no effect at quality ${row.quality}`,
      );
    }
    if (row.nextEquip === 0) return;
    const next = rows[row.nextEquip];
    check.assert(next !== undefined, `merges into row ${row.nextEquip}, which does not exist`);
    check.assert(next.quality > row.quality, `merges into ${next.name}, which doesn't have a higher quality`);
    check.assert(next.eMode === row.eMode, `merges into ${next.name}, which belongs to another family`);
    for (const key of NEVER_LOWER)
      check.assert(value(next, key) >= value(row, key), `loses ${key} when merged into ${next.name}`);
  };
}
