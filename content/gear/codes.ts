/** Pieces of gear as pools and choices name them: a letter and a row, "w_12". */
import { armorInfo } from './armor';
import { beltInfo } from './belts';
import { helmetInfo } from './helmets';
import type { GearRow } from './ladder';
import { ornamentInfo } from './ornaments';
import { weaponInfo, type WeaponRow } from './weapons';

const TABLES: [letter: string, rows: Readonly<Record<string, GearRow>>][] = [
  ['w', weaponInfo.rows],
  ['a', armorInfo.rows],
  ['b', beltInfo.rows],
  ['h', helmetInfo.rows],
  ['o', ornamentInfo.rows],
];

/** All pieces of a quality and firm level; `letters` narrows them down, "w" to weapons. */
export const gearCodes = (quality: number, firm: number, letters = 'wabho'): string[] =>
  TABLES.filter(([letter]) => letters.includes(letter)).flatMap(([letter, rows]) =>
    Object.values(rows)
      .filter((r) => r.id > 0 && r.quality === quality && r.firmLevel === firm)
      .map((r) => `${letter}_${r.id}`),
  );

const KIND: Record<string, number> = { a: 3, b: 4, h: 5, o: 6 };

/** The same piece as a reward: "1_12_1". */
export function codeReward(code: string): string {
  const [letter, id] = code.split('_');
  const kind = letter === 'w' ? (weaponInfo.rows[id] as WeaponRow).type : KIND[letter];
  return `${kind}_${id}_1`;
}
