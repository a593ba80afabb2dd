/** Gear, chips, props, refining, items and crates. */
import type { Table } from '../table';
import { armorInfo } from './armor';
import { beltInfo } from './belts';
import { slugInfo } from './chips';
import { gachaInfo } from './crates';
import { equipLevelInfo, equipLevelUpCostInfo } from './growth';
import { helmetInfo } from './helmets';
import { itemInfo } from './items';
import { ornamentInfo } from './ornaments';
import { propInfo } from './props';
import { refine, refineSkill } from './refine';
import { equipSkillInfo } from './skills';
import { weaponInfo } from './weapons';

/**
 * The cast gives tables with different row types one element type. Entries depend on each other:
 * `checkGear` looks up a piece's `eMode` in `gameCfg_equipSkillInfo` and its quality in
 * `gameCfg_equipLevelInfo`, so a new family or quality needs a row there too.
 */
export const tables: Table[] = [
  weaponInfo,
  armorInfo,
  beltInfo,
  helmetInfo,
  ornamentInfo,
  slugInfo,
  equipSkillInfo,
  equipLevelInfo,
  equipLevelUpCostInfo,
  propInfo,
  refine,
  refineSkill,
  itemInfo,
  gachaInfo,
] as Table[];

export { crateOdds } from './crates';
export { gearRefs } from './gear-refs';
