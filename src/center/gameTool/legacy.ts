import { enums, type EquipType } from '../../configs';
import type { Sprite } from '../../engine';
import type { SkillEntry } from '../../libs/payloads';
import { GEAR_FIELDS, type GearKind } from '../hub/gear';
import { containerName, type PictureCallback, type Id } from './assets';
import { parseSkill } from './gearRules';
import { toolMixin } from './mixin';

/** Currently unused: old names of other methods, and methods of disabled features. */
export const toolLegacy = toolMixin({
  // Pictures

  /** Picture of a container. A searched container looks different. */
  getImgByCol(type: Id, full: boolean, sprite: Sprite): void {
    this.gd.mgr_res.getImg(containerName(type, full), sprite);
  },
  getMeleeWeaponImg_cb(weapon: Id, done: PictureCallback): void {
    const row = this.gd.mgr_table.getT_weaponConfig()[weapon];
    if (row) this.gd.mgr_res.getImgByCb(`meleeWeapon_${row.imgId}`, done, 'weapon/');
  },

  // Gear and its skills

  /** Type of a piece, or 0 for chips. */
  getEIdBtEUId(key: number, kind: EquipType): number {
    return this.gd.pieceOf(kind, key)?.type ?? 0;
  },
  /** Whether any hero wears the piece. */
  isRoleEquip(kind: EquipType, key: number): boolean {
    if (kind === enums.equipType.slug) return this.getWornKeys(kind).has(key);
    return kind in GEAR_FIELDS && this.allHeroes().some((hero) => hero[GEAR_FIELDS[kind as GearKind]] === key);
  },
  getCurSkillDt(text: string): SkillEntry {
    return parseSkill(text);
  },
  getSkillDtListByStr(texts: readonly string[]): SkillEntry[] {
    return texts.map(parseSkill);
  },
  /** `rePropInfo` for the rival's props in a duel. `reOwnPvPPropInfo` uses the player's props. */
  rePvPPropInfo(skill: string, prop: number, ratio: number): number {
    return this.rePropInfo(skill, prop, ratio, this.allPvPPropEquipInfo);
  },
  reOwnPvPPropInfo(skill: string, prop: number, ratio: number): number {
    return this.rePropInfo(skill, prop, ratio, this.allPvPOwnPropEquipInfo);
  },
  /** A bonus that starts at `step` and grows by `step` every `days` days, up to `max`. */
  getBuffNumByDay(days: number, step: number, max: number): number {
    return this.getPvPBuffNumByDay(Math.floor(this.gd.netData.surviveDay), days, step, max);
  },
});
