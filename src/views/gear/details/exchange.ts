import type { GD } from '../../../center/GD';
import { GEAR_FIELDS, type GearKind } from '../../../center/hub/gear';
import { enums } from '../../../configs';
import { component, Label, Layout, type Node, type NodeSpec } from '../../../engine';
import { roundUp } from '../../../libs/tool/values';
import { COLOR, node } from '../../../ui';
import { statsOfHero } from '../equip/heroStats';
import { statCell, statLabelName, STATS, statText } from '../shared/stats';

/** A grid that shows how a hero's stats would change if the player equipped another piece. */
export const exchange = (name: string, w: number): NodeSpec =>
  node(
    name,
    { w },
    STATS.map((stat) => statCell(stat, { w: w / 2 - 8 })),
    [component(Layout, { type: 'grid', spacingX: 12 })],
  );

/** Fills the grid. Returns false if the hero wears no other piece of this kind, or if nothing would change. */
export function showExchange(gd: GD, cells: Node, uid: number, kind: GearKind, key: number): boolean {
  const hero = gd.heroOf(uid);
  const worn = hero[GEAR_FIELDS[kind]];
  if (!worn || worn === key) return false;
  const before = statsOfHero(gd, uid);
  const after = statsOfHero(gd, uid, { ...hero, [GEAR_FIELDS[kind]]: key });
  return STATS.map(({ key: stat }, i) => {
    const scale = stat === 'critDamage' ? 100 : 1;
    // Use the same rounding as the hero's stats panel.
    const change = (roundUp(after[stat] * scale) - roundUp(before[stat] * scale)) / scale;
    const cell = cells.children[i];
    cell.active = change !== 0;
    const text = cell.getChildByName(statLabelName(stat))!;
    text.getComponent(Label)!.text = `${change < 0 ? '-' : '+'}${statText(stat, Math.abs(change))}`;
    text.color = change < 0 ? COLOR.bad : COLOR.good;
    return cell.active;
  }).includes(true);
}

/**
 * Compares how often the hero would attack with his own weapon and with another one. A weapon with a lower attack can be
 * the stronger one. Returns "" for the same speed, and for other gear.
 */
export function attackRateText(gd: GD, uid: number, kind: GearKind, key: number): string {
  const isWeapon = kind === enums.equipType.meleeW || kind === enums.equipType.lrW;
  const [worn, other] = [gd.heroOf(uid)[GEAR_FIELDS[kind]], key].map((one) => {
    const weapon = isWeapon ? gd.mgr_table.getT_weaponConfig()[gd.pieceOf(kind, one)!.type] : null;
    return weapon ? Number((1 / weapon.atkSpeed).toFixed(1)) : 0;
  });
  return worn === other ? '' : `每秒出手${worn}次，变成${other}次`;
}
