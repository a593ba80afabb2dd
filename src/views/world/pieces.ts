import type { ColPiece, DecPiece, FloorPiece } from '../../../content/world/layout';
import { GD } from '../../center/GD';
import type { MapType } from '../../configs';
import type { Node, Point } from '../../engine';
import { pre_col } from './pre_col';
import { pre_dec } from './pre_dec';
import { pre_floor } from './pre_floor';

/*
 * Functions that place the static objects of a layout on a layer. The nodes come from pools. `at` is the position of
 * the building that an object belongs to.
 */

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

/** `nextId` is called for each object and returns its id. */
export function putDecs(
  layer: Node,
  decs: Readonly<Record<string, DecPiece>>,
  mapType: MapType,
  nextId: () => string,
  at = ORIGIN,
): void {
  for (const dec of Object.values(decs)) putDec(layer, dec, mapType, nextId(), at);
}

/** If `hp` is 0, the container has already been searched. */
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
 * Creates jobs that return the floor tiles of a layer to their pool, one tile per job. There are hundreds of tiles, but
 * they are already hidden, so this can take several frames.
 */
export const jobsToClearFloors = (layer: Node): (() => void)[] =>
  [...layer.children].reverse().map((floor) => () => {
    if (floor.parent === layer) floor.getComponent(pre_floor)!.delSelf();
  });

/** Returns all floor tiles of a layer to their pool immediately. */
export function clearFloors(layer: Node): void {
  for (const { children } = layer; children.length;) children[children.length - 1].getComponent(pre_floor)!.delSelf();
}
