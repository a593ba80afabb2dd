import type { BusEventName } from '../../configs';
import type { EventPayloads, UnitEventPayloads } from '../../libs/payloads';
import type { GameMgr } from '../gameMgr/GameMgr';
import { toolMixin } from './mixin';

export type BadgeFlag = { [Field in keyof GameMgr]: GameMgr[Field] extends boolean ? Field : never }[keyof GameMgr];

export type BusEventWithoutArgs = Exclude<BusEventName, keyof EventPayloads | keyof UnitEventPayloads>;

/** Qualities of crystals that can be merged: all except the best. */
const MERGED_QUALITIES = [1, 2, 3, 4, 5];

/** Badges for items that can be used now: blue and purple keys, phones for recruiting heroes, crystals to merge. */
export const itemBadges = toolMixin({
  isHaveFreeGachaRed_equip(): void {
    const { blueKey, purpleKey } = this.gd.netData;
    this.updateBadge('isShowCampRed_weapon', blueKey > 0 || purpleKey > 0, 'onUpdateUpFreeGachaRed_equip');
  },

  isHaveFreeGachaRed_role(): void {
    this.updateBadge('isShowCampRed_role', this.gd.netData.talkPhone > 0, 'onUpdateUpFreeGachaRed_role');
  },

  /** Updates the badge for mergeable crystals. */
  updateEquipCrystalTypeNum(): void {
    const canMerge = MERGED_QUALITIES.some((quality) => this.isCanComposeCrytsal(quality));
    if (!this.updateBadge('isHaveComposeCrystal', canMerge, 'onShowCrystalComposeRedPoint')) return;
    this.emit('onUpdateCrystalBuildRed_crystal');
  },

  /**
   * Sets the state of a badge and emits `event` if the state has changed. With `always`, the event is emitted every
   * time. Returns whether the state has changed.
   */
  updateBadge(flag: BadgeFlag, isOn: boolean, event: BusEventWithoutArgs, always = false): boolean {
    const { mgr_game } = this.gd;
    const hasChanged = mgr_game[flag] !== isOn;
    mgr_game[flag] = isOn;
    if (hasChanged || always) this.emit(event);
    return hasChanged;
  },
});
