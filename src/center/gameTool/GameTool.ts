import { defines } from '../../configs';
import { BaseData } from '../baseData';

/** What a hero can do without gear. */
export interface RoleStats {
  hp: number;
  work: number;
}

/** Rules that the hub, screens and units share. */
export class GameTool extends BaseData {
  getRoleInfoByLevelAndStar(id: number, level: number, quality: number, star: number, _skin = 0): RoleStats {
    const row = this.gd.mgr_table.getT_roleConfig()[id];
    const grown = this.gd.mgr_table.getT_roleQualityConfig()[quality];
    if (!row || !grown) return { hp: 0, work: 0 };
    return {
      hp: row.hp[level - 1] * grown.hp[row.quality - 1][star - 1],
      work: row.work[level - 1] * grown.work[star - 1],
    };
  }

  getBuildWorkByRoleWord(work: number, output: number): number {
    return Math.ceil(0.005 * work * output);
  }

  /** Gold in a small, middle or large purse (1 to 3). */
  getMoneyBoxByDay(day: number, size: number): number {
    const share = this.gd.mgr_table.getT_otherConfig()[14]?.data[size - 1] ?? 0;
    return Math.ceil((Math.floor(Math.min(day, 700) / 10) + 1) * share * 1000);
  }

  isHaveRoleInMyself(id: number): boolean {
    const { playerInfo, friendInfo } = this.gd.netData;
    return playerInfo.id === id || Object.values(friendInfo).some((hero) => hero.id === id);
  }

  isHavePetInMyself(id: number): boolean {
    return Object.values(this.gd.netData.petBag).some((pet) => pet.id === id);
  }

  /** Work skill of a companion in that kind of building, in percent. */
  getWorkBuffBySkill(_building: number, _uid: number): number {
    return 0;
  }

  /** A hero whose shards come out of that box. */
  getRoleSuiPianByBox(_box: number): number {
    return defines.selfChooseRoleId[0];
  }

  // What is worked out again after a change
  updateRoleEquipDt(_uid: number): void {}
  initAllSelfPropInfo(): void {}
  initSlupList(): void {}
  upDateAllCanUpLevelEquipRole(): void {}
  updateEquipCrystalTypeNum(): void {}
  changeMinLevelRole(): void {}

  // Red dots
  isHaveFreeGachaRed_equip(): void {}
  isHaveFreeGachaRed_role(): void {}
  isHaveSpecialFundRed_point(): void {}
  isHaveRoleCanUpLevel(): void {}
  isHaveRoleCanbreak(): void {}
  isHaveRoleCanUpStar(): void {}
  isHaveRoleTitleRed(): void {}
}
