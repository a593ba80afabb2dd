/** The players whose screens are looked at. */
import type { GD } from '../../../src/center/GD';
import { GEAR_KINDS } from '../../../src/center/gameTool/gearPieces';
import { enums } from '../../../src/configs';
import { rich } from '../shots/rich';

/** Puts on the best that there is. Gear screens show the player's own hero. */
function wear(gd: GD): void {
  gd.mgr_game.setCurEquipRole(0);
  for (const kind of GEAR_KINDS) {
    const best = gd.gameTool.findMaxSortWeapon(kind);
    if (best) gd.useGear(kind, best);
  }
  const rows = gd.mgr_table.getT_slugInfoConfig();
  const chips = gd.gameTool.getFreePieces(enums.equipType.slug);
  const other = chips.find(({ type }) => rows[type].eMode !== rows[chips[0].type].eMode);
  if (other) [chips[0], other].forEach(({ key }, i) => gd.useSlug(key, i ? 2 : 1));
}

/** Some weeks in: a few of most things, nothing of the finest. */
function middle(gd: GD): void {
  Object.assign(gd.netData, { isNew: false, surviveDay: 12, gold: 8400, material: 310, gem: 260, blueKey: 3 });
  for (const id of [1, 1, 1, 2, 12, 13]) gd.addWeapon(id, 1 + (id % 4));
  for (const id of [1, 1, 2]) gd.addArmor(id, id);
  gd.addHelmet(1);
  gd.addFriend(2, 6);
  gd.addFriend(4, 3);
  wear(gd);
  gd.mgr_game.updateDay();
}

/** Hints lie over what is to be seen. */
function knowAll(gd: GD): void {
  gd.doneAllGuide();
  for (const hint of Object.values(enums.responseGuide)) if (typeof hint === 'number') gd.doneResponseGuide(hint);
}

export const saves: Readonly<Record<string, (gd: GD) => void>> = {
  new: knowAll,
  middle(gd) {
    knowAll(gd);
    middle(gd);
  },
  rich(gd) {
    knowAll(gd);
    rich(gd);
    wear(gd);
  },
};
