/** References to pieces of gear, as pools and choices list them: the letter of the table and the row, "w_12". */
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
/** The table that holds the piece. */
export const tableOf = (ref: string): Table<GearRow> => TABLES[ref[0]];

/** References such as "w_12" to all pieces of a quality and firm level. */
export const gearRefs = (quality: number, firmLevel: number): string[] =>
  Object.entries(TABLES).flatMap(([letter, { rows }]) =>
    Object.values(rows)
      .filter((r) => r.id > 0 && r.quality === quality && r.firmLevel === firmLevel)
      .map((r) => `${letter}_${r.id}`),
  );

const KIND_OF_LETTER: Record<string, number> = { a: 3, b: 4, h: 5, o: 6 };

/** The same piece as a reward: "2_12_1", since "w_12" is a gun. */
export function rewardOfGearRef(ref: string): string {
  const [letter, id] = ref.split('_');
  const kind = letter === 'w' ? (weaponInfo.rows[id] as WeaponRow).type : KIND_OF_LETTER[letter];
  return `${kind}_${id}_1`;
}
