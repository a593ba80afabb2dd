import { Component } from '../component';
import type { Point } from '../node';
import { collisions, type Contact } from './system';

let ids = 0;

/** Where a collider lies in the world. One object per collider, written anew whenever its `world` is read. */
export interface WorldShape {
  center: Point;
  /** 0 for outlines. */
  radius: number;
  /** Corners; empty for circles. */
  points: Point[];
  /** Lower left corner and size of the bounding box. */
  box: { x: number; y: number; width: number; height: number };
}

export abstract class Collider extends Component {
  /** Unique among all colliders. */
  readonly id = ++ids;
  offsetX = 0;
  offsetY = 0;
  /** @internal As it was when somebody last needed it. */ readonly _shape: WorldShape = {
    center: { x: 0, y: 0 },
    radius: 0,
    points: [],
    box: { x: 0, y: 0, width: 0, height: 0 },
  };
  /** As it is now. */
  get world(): WorldShape {
    this._refresh();
    return this._shape;
  }

  /** @internal Rises when the node comes back, so that a reused node begins its contacts anew. */ _generation = 0;
  /** @internal A component of the node wants to hear of contacts. */ _hasListener = false;
  /** @internal In every frame that they last, too. */ _hasStayListener = false;
  /** @internal How many components the node had when that was last looked up. */ _componentCount = 0;
  /** @internal Contacts of which it is `a`, the older of the two. */ readonly _contacts: Contact[] = [];
  /** @internal */ _version = -1;

  override _setLive(live: boolean): void {
    const before = this._live;
    super._setLive(live);
    if (live && !before && this._live) {
      this._generation++;
      collisions._add(this);
    }
  }

  /** To be called when its own shape has changed: size, offset or points. */
  invalidateShape(): void {
    this._version = -1;
  }

  /** @internal Brings the world shape up to date when anything has moved. */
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
  /** Relative to the node's anchor point. Empty: it meets nothing. After each change call `invalidateShape`. */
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

/** A rectangle round the node's anchor point; it turns with the node. */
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
