import type { GD } from '../../center/GD';
import { defines, enums, type LinkTarget } from '../../configs';

const { topValueType, uiWindowType: windowType } = enums;

interface TaskLink {
  open(gd: GD): void;
  /** Returns the game day on which the target becomes available. By default, this is the first day. */
  fromDay?(gd: GD): number;
}

const unlockDayOf =
  (type: number) =>
  (gd: GD): number =>
    gd.mgr_table.getT_campBuildConfig()[type].unLockDay ?? 1;

/** Screens that a task's button can open from the camp. */
const TASK_LINKS: Readonly<Record<LinkTarget, TaskLink>> = {
  streets: { open: (gd) => gd.emit('openMainTab', windowType.map) },
  modes: { open: (gd) => gd.emit('openMainTab', windowType.map), fromDay: () => defines.challengeUnLockDay },
  hard: { open: (gd) => gd.emit('openMainTab', windowType.map), fromDay: () => defines.hardModUnLockDay },
  gear: { open: (gd) => gd.emit('openMainTab', windowType.equip) },
  heroes: { open: (gd) => gd.emit('openMainTab', windowType.role) },
  party: { open: (gd) => gd.open('layer_roleFollow', enums.team.party) },
  shop: { open: (gd) => gd.emit('openMainTab', windowType.shop) },
  props: { open: (gd) => gd.open('ui_propDraw'), fromDay: () => defines.propUnLockDay },
  recruits: { open: (gd) => gd.open('layer_roleGacha'), fromDay: unlockDayOf(1) },
  crates: { open: (gd) => gd.open('ui_weaponWorkshop'), fromDay: unlockDayOf(2) },
  medical: { open: (gd) => gd.open('layer_clinic') },
  lab: { open: (gd) => gd.open('ui_institute'), fromDay: unlockDayOf(8) },
  oil: { open: (gd) => gd.open('layer_addRes', topValueType.oil) },
};

/** Whether the player can open the target today. */
export function canOpenTaskLink(gd: GD, target?: LinkTarget): boolean {
  return !!target && gd.mgr_game.curDay >= (TASK_LINKS[target].fromDay?.(gd) ?? 1);
}

/** Closes all pop-ups and opens the target. */
export function openTaskLink(gd: GD, target: LinkTarget): void {
  gd.emit('onCloseLayers');
  TASK_LINKS[target].open(gd);
}
