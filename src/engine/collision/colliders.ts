import { Component } from '../component';
import type { Point } from '../node';
import { collisions, type Contact } from './system';

let ids = 0;

/** Where a collider lies in the world. One object per collider, kept up to date in place: units may hold on to it. */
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
  /** @internal As it was when contacts were last looked for. */ readonly _shape: WorldShape = {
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

  /** @internal Rises when the node comes back, so that a reused node begins its contacts anew. */ _life = 0;
  /** @internal A component of the node wants to hear of contacts. */ _listens = false;
  /** @internal How many components the node had when that was last looked up. */ _heard = 0;
  /** @internal Those in which it is `a`. */ readonly _contacts: Contact[] = [];
  /** @internal */ _version = -1;
  /** @internal */ _minX = 0;
  /** @internal */ _minY = 0;
  /** @internal */ _maxX = 0;
  /** @internal */ _maxY = 0;

  override _setLive(live: boolean): void {
    const before = this._live;
    super._setLive(live);
    if (live && !before && this._live) {
      this._life++;
      collisions._add(this);
    }
  }

  /** Its own shape was changed in place: size, offset or points. */
  reshape(): void {
    this._version = -1;
  }

  /** @internal Brings the world shape up to date when anything has moved. */
  _refresh(): void {
    const node = this.node;
    void node.worldX;
    if (this._version === node._worldVersion) return;
    this._version = node._worldVersion;
    this.place();
    const box = this._shape.box;
    box.x = this._minX;
    box.y = this._minY;
    box.width = this._maxX - this._minX;
    box.height = this._maxY - this._minY;
  }

  protected abstract place(): void;

  protected placeCorners(corners: readonly Point[]): void {
    const { points, center } = this._shape;
    const count = corners.length;
    while (points.length < count) points.push({ x: 0, y: 0 });
    points.length = count;
    let minX = Infinity;
    let minY = Infinity;
    let maxX = -Infinity;
    let maxY = -Infinity;
    for (let i = 0; i < count; i++) {
      const p = points[i];
      this.node.toWorld(corners[i].x + this.offsetX, corners[i].y + this.offsetY, p);
      if (p.x < minX) minX = p.x;
      if (p.x > maxX) maxX = p.x;
      if (p.y < minY) minY = p.y;
      if (p.y > maxY) maxY = p.y;
    }
    this._minX = minX;
    this._minY = minY;
    this._maxX = maxX;
    this._maxY = maxY;
    center.x = (minX + maxX) / 2;
    center.y = (minY + maxY) / 2;
  }
}

export class CircleCollider extends Collider {
  radius = 0;

  protected place(): void {
    const { center } = this._shape;
    this.node.toWorld(this.offsetX, this.offsetY, center);
    const r = (this._shape.radius = this.radius * this.node.worldScale);
    this._minX = center.x - r;
    this._maxX = center.x + r;
    this._minY = center.y - r;
    this._maxY = center.y + r;
  }
}

export class PolygonCollider extends Collider {
  /** Relative to the node's anchor point. Empty: it meets nothing. After changes in place call `reshape`. */
  points: Point[] = [];

  protected place(): void {
    this.placeCorners(this.points);
  }
}

export class BoxCollider extends Collider {
  width = 0;
  height = 0;

  protected place(): void {
    const x = this.width / 2;
    const y = this.height / 2;
    this.placeCorners([
      { x: -x, y: -y },
      { x, y: -y },
      { x, y },
      { x: -x, y },
    ]);
  }
}
