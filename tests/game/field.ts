import type { GD } from '../../src/center/GD';
import type { FieldHero } from '../../src/center/gameMgr/state';
import { enums } from '../../src/configs';
import { Node, type Point } from '../../src/engine';
import { TestGame } from '../../headless/harness';

/** Returns a hub that contains only the given tables. */
export function createHub(tables: object = {}): GD {
  const { gd } = new TestGame({});
  gd.mgr_table.loadAll([{ name: 'gameCfg', json: tables }], () => {});
  return gd;
}

/** Returns a unit at the given position. Shots aim at a point 50 px above it. */
export function createUnit(x: number, y: number, changes: Partial<FieldHero> = {}): FieldHero {
  const node = new Node();
  node.setPosition(x, y);
  const circlePos: Point = { x, y };
  const bodyPos: Point = { x, y: y + 50 };
  return { node, id: 1, roleState: enums.roleState.standby, isInitFinish: true, circlePos, bodyPos, ...changes };
}
