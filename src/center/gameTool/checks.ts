import type { GameMgr } from '../gameMgr/GameMgr';
import { toolPart } from './part';

type RedDot = { [Field in keyof GameMgr]: GameMgr[Field] extends boolean ? Field : never }[keyof GameMgr];

/** Merges take three pieces of one quality; the best can't be merged. */
const MERGED_QUALITIES = [1, 2, 3, 4, 5];

/** Red dots that follow from the record alone. */
export const checks = toolPart({
  isHaveFreeGachaRed_equip(): void {
    const { blueKey, purpleKey } = this.gd.netData;
    if (this.setDot('isShowCampRed_weapon', blueKey > 0 || purpleKey > 0)) this.emit('onUpdateUpFreeGachaRed_equip');
  },

  isHaveFreeGachaRed_role(): void {
    if (this.setDot('isShowCampRed_role', this.gd.netData.talkPhone > 0)) this.emit('onUpdateUpFreeGachaRed_role');
  },

  updateEquipCrystalTypeNum(): void {
    const canMerge = MERGED_QUALITIES.some((quality) => this.isCanComposeCrytsal(quality));
    if (!this.setDot('isHaveComposeCrystal', canMerge)) return;
    this.emit('onShowCrystalComposeRedPoint');
    this.emit('onUpdateCrystalBuildRed_crystal');
  },

  /** Answers whether the dot has changed. */
  setDot(dot: RedDot, isOn: boolean): boolean {
    const { mgr_game } = this.gd;
    if (mgr_game[dot] === isOn) return false;
    mgr_game[dot] = isOn;
    return true;
  },
});
