import { Component } from '../component';
import type { Point } from '../node';
import { collisions, type Contact } from './system';

let ids = 0;

/**
 * The shape of a collider in world coordinates. Each collider reuses one such object, and updates it whenever
 * `Collider.world` is read.
 */
export interface WorldShape {
  center: Point;
  /** Radius of a circle, or 0 for a polygon. */
  radius: number;
  /** Corners of a polygon. Empty for a circle. */
  points: Point[];
  /** Lower left corner and size of the bounding box. */
  box: { x: number; y: number; width: number; height: number };
}

export abstract class Collider extends Component {
  /** A unique number. Newer colliders have higher ids. */
  readonly id = ++ids;
  offsetX = 0;
  offsetY = 0;
  /** @internal The shape at the last update. */ readonly _shape: WorldShape = {
    center: { x: 0, y: 0 },
    radius: 0,
    points: [],
    box: { x: 0, y: 0, width: 0, height: 0 },
  };
  /** The current shape in world coordinates. */
  get world(): WorldShape {
    this._refresh();
    return this._shape;
  }

  /** @internal Incremented when the node returns to the scene, so that a reused node starts with new contacts. */ _generation = 0;
  /** @internal Whether a component of the node handles contacts. */ _hasListener = false;
  /** @internal Whether a component of the node defines `onCollisionStay`. */ _hasStayListener = false;
  /** @internal The node's number of components when they were last checked for contact handlers. */ _componentCount = 0;
  /** @internal Contacts in which this collider is `a`, the older one. */ readonly _contacts: Contact[] = [];
  /** @internal */ _version = -1;

  override _setLive(live: boolean): void {
    const before = this._live;
    super._setLive(live);
    if (live && !before && this._live) {
      this._generation++;
      collisions._add(this);
    }
  }

  /** Call this after changing the collider's size, offset or points. */
  invalidateShape(): void {
    this._version = -1;
  }

  /** @internal Updates the world shape if the node or the collider has changed. */
  _refresh(): void {
    const node = this.node;
    node._updateWorld();
    if (this._version === node._worldVersion) return;
    this._version = node._worldVersion;
    this.computeShape(this._shape);
  }

  protected abstract computeShape(shape: WorldShape): void;
}

export class CircleCollider extends Collider {
  radius = 0;

  protected computeShape(shape: WorldShape): void {
    const { center, box } = shape;
    this.node.toWorld(this.offsetX, this.offsetY, center);
    const r = (shape.radius = this.radius * this.node.worldScale);
    box.x = center.x - r;
    box.y = center.y - r;
    box.width = box.height = 2 * r;
  }
}

export class PolygonCollider extends Collider {
  /**
   * Corners relative to the node's anchor point. Without corners, the collider touches nothing. Call `invalidateShape`
   * after each change.
   */
  points: Point[] = [];

  protected computeShape({ points, center, box }: WorldShape): void {
    const { node, offsetX, offsetY } = this;
    const count = this.points.length;
    while (points.length < count) points.push({ x: 0, y: 0 });
    points.length = count;
    let minX = count ? Infinity : node.worldX;
    let minY = count ? Infinity : node.worldY;
    let maxX = count ? -Infinity : minX;
    let maxY = count ? -Infinity : minY;
    for (let i = 0; i < count; i++) {
      const p = node.toWorld(this.points[i].x + offsetX, this.points[i].y + offsetY, points[i]);
      if (p.x < minX) minX = p.x;
      if (p.x > maxX) maxX = p.x;
      if (p.y < minY) minY = p.y;
      if (p.y > maxY) maxY = p.y;
    }
    box.x = minX;
    box.y = minY;
    box.width = maxX - minX;
    box.height = maxY - minY;
    center.x = minX + box.width / 2;
    center.y = minY + box.height / 2;
  }
}

/** A rectangle that rotates with its node. */
export class BoxCollider extends PolygonCollider {
  width = 0;
  height = 0;
  override readonly points = Array.from({ length: 4 }, (): Point => ({ x: 0, y: 0 }));

  protected override computeShape(shape: WorldShape): void {
    const [a, b, c, d] = this.points;
    b.x = c.x = this.width / 2;
    a.x = d.x = -b.x;
    c.y = d.y = this.height / 2;
    a.y = b.y = -c.y;
    super.computeShape(shape);
  }
}
