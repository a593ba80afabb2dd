import type { ColPiece, DecPiece, FloorPiece } from '../../../content/world/layout';
import { GD } from '../../center/GD';
import type { MapType } from '../../configs';
import type { Node, Point } from '../../engine';
import { pre_col } from './pre_col';
import { pre_dec } from './pre_dec';
import { pre_floor } from './pre_floor';

/* Puts the passive pieces of a layout on a layer, from their pools. `at` is the origin of a building's own pieces. */

const ORIGIN: Point = { x: 0, y: 0 };

function put(node: Node, layer: Node, { x, y, w, h, sX = 1, sY = 1 }: FloorPiece | DecPiece, at: Point): void {
  layer.addChild(node);
  node.setPosition(at.x + x, at.y + y);
  node.setSize(w, h);
  node.scaleX = sX;
  node.scaleY = sY;
}

export function putFloor(layer: Node, floor: FloorPiece, at = ORIGIN): void {
  const node = GD.instance.mgr_pool.createN_floor();
  put(node, layer, floor, at);
  node.getComponent(pre_floor)!.initInfo(floor.id);
}

export function putFloors(layer: Node, floors: Readonly<Record<string, FloorPiece>>, at = ORIGIN): void {
  for (const floor of Object.values(floors)) putFloor(layer, floor, at);
}

export function putDec(layer: Node, dec: DecPiece, mapType: MapType, id: string, at = ORIGIN): void {
  const node = GD.instance.mgr_pool.createN_dec();
  put(node, layer, dec, at);
  node.getComponent(pre_dec)!.initInfo(dec.type, id, mapType, dec);
}

/** `nextId` names each piece. */
export function putDecs(
  layer: Node,
  decs: Readonly<Record<string, DecPiece>>,
  mapType: MapType,
  nextId: () => string,
  at = ORIGIN,
): void {
  for (const dec of Object.values(decs)) putDec(layer, dec, mapType, nextId(), at);
}

/** With 0 `hp` it has been searched. */
export function putCol(
  layer: Node,
  { type, x, y, scaleX = 1, scaleY = 1 }: ColPiece,
  id: string,
  mapId: string,
  hp?: number,
): void {
  const node = GD.instance.mgr_pool.createN_col();
  layer.addChild(node);
  node.setPosition(x, y);
  node.scaleX = scaleX;
  node.scaleY = scaleY;
  node.getComponent(pre_col)!.initInfo(type, id, mapId, hp);
}

/**
 * Jobs that return the ground of a layer to its pool, a piece each: there are hundreds, and nobody sees them any more.
 */
export const jobsToClearFloors = (layer: Node): (() => void)[] =>
  [...layer.children].reverse().map((floor) => () => {
    if (floor.parent === layer) floor.getComponent(pre_floor)!.delSelf();
  });

/** The same at once. */
export function clearFloors(layer: Node): void {
  for (const { children } = layer; children.length;) children[children.length - 1].getComponent(pre_floor)!.delSelf();
}
