import { gameMixin } from './mixin';

/**
 * The hero whose gear is shown, and the party's active skill and bandages. Methods with "PvP" in their name are for the
 * rival's team.
 */
export const party = gameMixin({
  setCurEquipRole(uid: number): void {
    this.curEquipRole = uid;
  },

  // Active skill

  setRoleUseSkillDt(id: number, factor: number, charges: number): void {
    this.roleSkillDt0 = id;
    this.roleSkillDt1 = factor;
    this.roleSkillDt2 = charges;
  },
  setRoleUseSkillDt2(charges: number): void {
    this.roleSkillDt2 = charges;
  },
  resetRoleUseSkillDt(): void {
    this.setRoleUseSkillDt(0, 0, 0);
  },
  setPvPRoleUseSkillDt(id: number, factor: number, charges: number): void {
    this.rolePvPSkillDt0 = id;
    this.rolePvPSkillDt1 = factor;
    this.rolePvPSkillDt2 = charges;
  },
  setPvPRoleUseSkillDt2(charges: number): void {
    this.rolePvPSkillDt2 = charges;
  },
  resetPvPRoleUseSkillDt(): void {
    this.setPvPRoleUseSkillDt(0, 0, 0);
  },

  // Bandages

  resetUseBandage(): void {
    this.useBandage = [];
    this.useBandageRefine = 0;
  },
  resetPvPUseBandage(): void {
    this.useBandagePvP = [];
    this.useBandageRefinePvP = 0;
  },
  setBandageSkillList(id: number, num: number): void {
    this.bandageSkillList = { id, num };
  },
  resetBandageSkillList(): void {
    this.setBandageSkillList(0, 0);
    this.emit('onSetBandageSkill', true);
  },
  /** Sets the healing skill of the rival's pet, and how often it can be used. */
  setPvPBandageSkillList(id: number, num: number): void {
    this.bandageSkillListPvP = { id, num };
  },
  resetPvPBandageSkillList(): void {
    this.setPvPBandageSkillList(0, 0);
  },
});
