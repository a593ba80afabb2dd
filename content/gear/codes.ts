/** Codes for pieces of gear in pools and choices: the letter of the table and the row, "w_12". */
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
/** The table of a code's piece. */
export const tableOf = (code: string): Table<GearRow> => TABLES[code[0]];

/** All pieces of a quality and firm level. */
export const gearCodes = (quality: number, firmLevel: number): string[] =>
  Object.entries(TABLES).flatMap(([letter, { rows }]) =>
    Object.values(rows)
      .filter((r) => r.id > 0 && r.quality === quality && r.firmLevel === firmLevel)
      .map((r) => `${letter}_${r.id}`),
  );

const KIND_OF_LETTER: Record<string, number> = { a: 3, b: 4, h: 5, o: 6 };

/** The same piece as a reward: "1_12_1". */
export function rewardOfCode(code: string): string {
  const [letter, id] = code.split('_');
  const kind = letter === 'w' ? (weaponInfo.rows[id] as WeaponRow).type : KIND_OF_LETTER[letter];
  return `${kind}_${id}_1`;
}
