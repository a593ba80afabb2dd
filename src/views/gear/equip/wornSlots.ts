/*
 * Builds six gear cells around the hero and keeps them in step with the hero's record. `wornSlots`
 * creates the cells and `WornSlots` finds them again by name, so both depend on the same table of
 * kinds and names. Each call of `show` compares the record with the key and level remembered from
 * the previous call. That comparison decides which cells pulse and which replaced piece the caller
 * gets back.
 */
import { enums } from '../../../configs';
import type { OwnedPiece } from '../../../center/gameTool/gearPieces';
import { GEAR_FIELDS, type GearKind } from '../../../center/hub/gear';
import { tween, type NodeSpec } from '../../../engine';
import { image } from '../../../ui';
import type { BaseView } from '../../host/baseView';
import { showButtonBadge } from '../../hud/top/badges';
import { pieceCell, PieceCellView } from '../shared/pieceCell';

const { meleeW, lrW, armor, belt, helmet, ornament } = enums.equipType;

const SLOTS = [
  [meleeW, 'btn_meleeW'],
  [lrW, 'btn_lrW'],
  [armor, 'btn_armor'],
  [belt, 'btn_belt'],
  [helmet, 'btn_helmet'],
  [ornament, 'btn_ornament'],
] as const satisfies readonly (readonly [GearKind, string])[];
/**
 * The order of `SLOTS` decides the position: the first three go left, the rest right, from top to
 * bottom. Index 4 gets x = distance / 2 and y = (1 - 4 % 3) * step = 0, the middle of the right
 * side.
 */
const SLOTS_PER_SIDE = SLOTS.length / 2;

/** Creates three gear slots on each side of the hero. */
export const wornSlots = (distance: number, step: number): NodeSpec[] =>
  SLOTS.map(([, name], i) =>
    pieceCell(name, {
      size: 106,
      x: (i < SLOTS_PER_SIDE ? -distance : distance) / 2,
      y: (1 - (i % SLOTS_PER_SIDE)) * step,
      badge: 'img_hongdian',
      children: [image('img_jiahao', 'plus', { w: 44, h: 44, color: 0xffffff, opacity: 150 })],
    }),
  );

/** Shows the gear that a hero is wearing. */
export class WornSlots {
  private readonly slots;
  private uid = -1;

  constructor(
    private readonly view: BaseView,
    onTap: (kind: GearKind, key: number) => void,
  ) {
    this.slots = SLOTS.map(([kind, name]) => {
      const node = view.find(name);
      const slot = {
        kind,
        key: 0,
        level: 0,
        cellView: new PieceCellView(view.gd, node),
        plus: node.findDeep('img_jiahao')!,
      };
      view.bindBtn(node, () => {
        // The key is read when the player taps, so the handler follows later changes of gear. An
        // empty slot has key 0 and ignores taps.
        if (slot.key) onTap(kind, slot.key);
      });
      return slot;
    });
  }

  /**
   * Shows a hero's gear. If the previous call was for the same hero, also animates pieces that are new or have a
   * different level. Returns the piece that was replaced, if any.
   */
  show(uid: number): OwnedPiece | undefined {
    const { gd } = this.view;
    const hero = gd.heroOf(uid);
    const isSame = uid === this.uid;
    this.uid = uid;
    let exchanged: OwnedPiece | undefined;
    for (const slot of this.slots) {
      const { kind, cellView, plus } = slot;
      const key = hero[GEAR_FIELDS[kind]];
      const piece = gd.pieceOf(kind, key);
      if (piece) cellView.show(kind, piece.type, piece.level);
      else cellView.clear();
      plus.active = !piece;
      showButtonBadge(cellView.cell, !!piece && gd.gameTool.isCanUpLevelEquip(key, kind), 'minor');
      const level = piece?.level ?? 0;
      // This line and the next need the old key and level, so they must run before the slot is
      // updated below.
      if (isSame && piece && (key !== slot.key || level !== slot.level)) pulse(cellView);
      // Taking a piece off isn't an exchange, because `piece` is missing then. If several slots
      // changed since the last call, the last one in `SLOTS` order is returned.
      if (isSame && piece && slot.key && key !== slot.key) exchanged = { kind, key: slot.key };
      slot.key = piece ? key : 0;
      slot.level = level;
    }
    return exchanged;
  }
}

const pulse = ({ cell }: PieceCellView): void => {
  tween(cell).to(0.08, { scale: 1.14 }).to(0.16, { scale: 1 }).start();
};
