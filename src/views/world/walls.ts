import type { Outline } from '../../../content/world/layout';
import type { Area } from '../../center/gameMgr/area';
import { PolygonCollider, type Node, type Point } from '../../engine';

/**
 * Returns the bounds of an object in world coordinates. The position of its map is added, because rooms aren't at the
 * origin.
 */
export function boundsOf(node: Node): Area {
  const layer = node.parent?.parent;
  const x = node.x + (layer?.x ?? 0);
  const y = node.y + (layer?.y ?? 0);
  const w = node.width * Math.abs(node.scaleX);
  const h = node.height * Math.abs(node.scaleY);
  return {
    minX: x - w * node.anchorX,
    maxX: x + w * (1 - node.anchorX),
    minY: y - h * node.anchorY,
    maxY: y + h * (1 - node.anchorY),
  };
}

/** Applies the anchor and the walls from a layout to an object. Returns the walls in the layer's coordinates. */
export function buildWalls(node: Node, { arrPoint, offsetX = 0, offsetY = 0, anchorX, anchorY }: Outline): Point[] {
  if (anchorX !== undefined) node.anchorX = anchorX;
  if (anchorY) node.anchorY = anchorY;
  const collider = node.getComponent(PolygonCollider);
  if (!collider || !arrPoint?.length) return [];
  collider.offsetX = offsetX;
  collider.offsetY = offsetY;
  collider.points = arrPoint;
  collider.enabled = true;
  collider.invalidateShape();
  return arrPoint.map((p) => ({
    x: node.x + (p.x + offsetX) * node.scaleX,
    y: node.y + (p.y + offsetY) * node.scaleY,
  }));
}

export function clearWalls(node: Node): void {
  const collider = node.getComponent(PolygonCollider);
  if (!collider) return;
  collider.enabled = false;
  collider.points = [];
  collider.offsetX = collider.offsetY = 0;
  collider.invalidateShape();
}
