/** Prepares the saves for screenshots of screens. */
import type { GD } from '../../../src/center/GD';
import { GEAR_KINDS } from '../../../src/center/gameTool/gearPieces';
import { enums } from '../../../src/configs';
import { fillSave } from '../shots/rich';

/** Equips the player's own hero with the best gear. */
function equipBest(gd: GD): void {
  gd.mgr_game.setCurEquipRole(0);
  for (const kind of GEAR_KINDS) {
    const best = gd.gameTool.findMaxSortWeapon(kind);
    if (best) gd.useGear(kind, best);
  }
  const rows = gd.mgr_table.getT_slugInfoConfig();
  const chips = gd.gameTool.getUnwornPieces(enums.equipType.slug);
  const other = chips.find(({ rowId }) => rows[rowId].eMode !== rows[chips[0].rowId].eMode);
  if (other) [chips[0], other].forEach(({ key }, i) => gd.useSlug(key, i ? 2 : 1));
}

/** Prepares a save from day 12 with some gear and two companions. It contains no items of high quality. */
function fillMiddleSave(gd: GD): void {
  Object.assign(gd.netData, { isNew: false, surviveDay: 12, gold: 8400, material: 310, gem: 260, blueKey: 3 });
  for (const id of [1, 1, 1, 2, 12, 13]) gd.addWeapon(id, 1 + (id % 4));
  for (const id of [1, 1, 2]) gd.addArmor(id, id);
  gd.addHelmet(1);
  gd.addFriend(2, 6);
  gd.addFriend(4, 3);
  equipBest(gd);
  gd.mgr_game.updateDay();
}

/** Completes the tutorials. Otherwise, their hints would cover the screens. */
function finishTutorials(gd: GD): void {
  gd.doneAllGuide();
  for (const hint of Object.values(enums.responseGuide)) if (typeof hint === 'number') gd.doneResponseGuide(hint);
}

export const prepareSave: Readonly<Record<string, (gd: GD) => void>> = {
  new: finishTutorials,
  middle(gd) {
    finishTutorials(gd);
    fillMiddleSave(gd);
  },
  rich(gd) {
    finishTutorials(gd);
    fillSave(gd);
    equipBest(gd);
  },
};
