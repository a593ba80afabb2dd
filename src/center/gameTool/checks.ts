import type { EventName } from '../../configs';
import type { EventPayloads, UnitEventPayloads } from '../../libs/payloads';
import type { GameMgr } from '../gameMgr/GameMgr';
import { toolPart } from './part';

export type RedDot = { [Field in keyof GameMgr]: GameMgr[Field] extends boolean ? Field : never }[keyof GameMgr];

/** Events that carry nothing. */
export type DotEvent = Exclude<EventName, keyof EventPayloads | keyof UnitEventPayloads>;

/** Merges take three pieces of one quality; the best can't be merged. */
const MERGED_QUALITIES = [1, 2, 3, 4, 5];

/** Red dots that follow from the record alone. */
export const checks = toolPart({
  isHaveFreeGachaRed_equip(): void {
    const { blueKey, purpleKey } = this.gd.netData;
    this.lightDot('isShowCampRed_weapon', blueKey > 0 || purpleKey > 0, 'onUpdateUpFreeGachaRed_equip');
  },

  isHaveFreeGachaRed_role(): void {
    this.lightDot('isShowCampRed_role', this.gd.netData.talkPhone > 0, 'onUpdateUpFreeGachaRed_role');
  },

  updateEquipCrystalTypeNum(): void {
    const canMerge = MERGED_QUALITIES.some((quality) => this.isCanComposeCrytsal(quality));
    if (!this.lightDot('isHaveComposeCrystal', canMerge, 'onShowCrystalComposeRedPoint')) return;
    this.emit('onUpdateCrystalBuildRed_crystal');
  },

  /** Stores a dot and tells whoever shows it: when it has changed, or every time. Answers whether it has. */
  lightDot(dot: RedDot, isOn: boolean, event: DotEvent, always = false): boolean {
    const { mgr_game } = this.gd;
    const hasChanged = mgr_game[dot] !== isOn;
    mgr_game[dot] = isOn;
    if (hasChanged || always) this.emit(event);
    return hasChanged;
  },
});
