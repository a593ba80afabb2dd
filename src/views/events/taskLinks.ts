import type { GD } from '../../center/GD';
import { defines, enums, type LinkTarget } from '../../configs';

const { topValueType, uiWindowType: tab } = enums;

/** Of the line-up windows. */
const PARTY_WINDOW = 1;

interface TaskLink {
  open(gd: GD): void;
  /** Game day from which it is open. */
  day?(gd: GD): number;
}

const building =
  (type: number) =>
  (gd: GD): number =>
    gd.mgr_table.getT_campBuildConfig()[type].unLockDay ?? 1;

/** How to get there from the camp. */
const TASK_LINKS: Readonly<Record<LinkTarget, TaskLink>> = {
  streets: { open: (gd) => gd.emit('onPickWindow', tab.map) },
  modes: { open: (gd) => gd.emit('onPickWindow', tab.map), day: () => defines.challengeUnLockDay },
  hard: { open: (gd) => gd.emit('onPickWindow', tab.map), day: () => defines.hardModUnLockDay },
  gear: { open: (gd) => gd.emit('onPickWindow', tab.equip) },
  heroes: { open: (gd) => gd.emit('onPickWindow', tab.role) },
  party: { open: (gd) => gd.open('layer_roleFollow', PARTY_WINDOW) },
  shop: { open: (gd) => gd.emit('onPickWindow', tab.shop) },
  props: { open: (gd) => gd.open('ui_propDraw'), day: () => defines.propUnLockDay },
  recruits: { open: (gd) => gd.open('layer_roleGacha'), day: building(1) },
  crates: { open: (gd) => gd.open('ui_weaponWorkshop'), day: building(2) },
  medical: { open: (gd) => gd.open('layer_clinic') },
  lab: { open: (gd) => gd.open('ui_institute'), day: building(8) },
  oil: { open: (gd) => gd.open('layer_addRes', topValueType.oil) },
};

/** The player can go there today. */
export function hasTaskLink(gd: GD, target?: LinkTarget): boolean {
  return !!target && gd.mgr_game.curDay >= (TASK_LINKS[target].day?.(gd) ?? 1);
}

/** Closes whatever is open, and goes there. */
export function openTaskLink(gd: GD, target: LinkTarget): void {
  gd.emit('onCloseLayers');
  TASK_LINKS[target].open(gd);
}
