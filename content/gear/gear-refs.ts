/**
 * References to pieces of gear, used in reward pools and choices. In "w_12", "w" is the weapon table and 12 is the row.
 */
import type { Table } from '../table';
import { armorInfo } from './armor';
import { beltInfo } from './belts';
import { helmetInfo } from './helmets';
import type { GearRow } from './families';
import { ornamentInfo } from './ornaments';
import { weaponInfo, type WeaponRow } from './weapons';

const TABLES: Readonly<Record<string, Table<GearRow>>> = {
  w: weaponInfo,
  a: armorInfo,
  b: beltInfo,
  h: helmetInfo,
  o: ornamentInfo,
};
export const tableOf = (ref: string): Table<GearRow> => TABLES[ref[0]];

/** Returns references, such as "w_12", to all pieces with the given quality and firm level. */
export const gearRefs = (quality: number, firmLevel: number): string[] =>
  Object.entries(TABLES).flatMap(([letter, { rows }]) =>
    Object.values(rows)
      .filter((r) => r.id > 0 && r.quality === quality && r.firmLevel === firmLevel)
      .map((r) => `${letter}_${r.id}`),
  );

const KIND_OF_LETTER: Record<string, number> = { a: 3, b: 4, h: 5, o: 6 };

/** Converts a reference to a reward. For example, "w_12" is a gun and becomes "2_12_1". */
export function rewardOfGearRef(ref: string): string {
  const [letter, id] = ref.split('_');
  const kind = letter === 'w' ? (weaponInfo.rows[id] as WeaponRow).type : KIND_OF_LETTER[letter];
  return `${kind}_${id}_1`;
}
