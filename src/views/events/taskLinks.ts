import type { GD } from '../../center/GD';
import { defines, enums, type LinkTarget } from '../../configs';

const { topValueType, uiWindowType: tab } = enums;

/** Of the line-up windows. */
const PARTY = 1;

interface Way {
  go(gd: GD): void;
  /** Game day from which it is open. */
  day?(gd: GD): number;
}

const building =
  (type: number) =>
  (gd: GD): number =>
    gd.mgr_table.getT_campBuildConfig()[type].unLockDay ?? 1;

/** How to get there from the camp. */
const WAYS: Readonly<Record<LinkTarget, Way>> = {
  streets: { go: (gd) => gd.emit('onPickWindow', tab.map) },
  modes: { go: (gd) => gd.emit('onPickWindow', tab.map), day: () => defines.challengeUnLockDay },
  hard: { go: (gd) => gd.emit('onPickWindow', tab.map), day: () => defines.hardModUnLockDay },
  gear: { go: (gd) => gd.emit('onPickWindow', tab.equip) },
  heroes: { go: (gd) => gd.emit('onPickWindow', tab.role) },
  party: { go: (gd) => gd.open('layer_roleFollow', PARTY) },
  shop: { go: (gd) => gd.emit('onPickWindow', tab.shop) },
  props: { go: (gd) => gd.open('ui_propDraw'), day: () => defines.propUnLockDay },
  recruits: { go: (gd) => gd.open('layer_roleGacha'), day: building(1) },
  crates: { go: (gd) => gd.open('ui_weaponWorkshop'), day: building(2) },
  medical: { go: (gd) => gd.open('layer_clinic') },
  lab: { go: (gd) => gd.open('ui_institute'), day: building(8) },
  oil: { go: (gd) => gd.open('layer_addRes', topValueType.oil) },
};

/** The player can go there today. */
export function hasTaskLink(gd: GD, target?: LinkTarget): boolean {
  return !!target && gd.mgr_game.curDay >= (WAYS[target].day?.(gd) ?? 1);
}

/** Closes whatever is open, and goes there. */
export function openTaskLink(gd: GD, target: LinkTarget): void {
  gd.emit('onCloseLayers');
  WAYS[target].go(gd);
}
