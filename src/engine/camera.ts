import { Component } from './component';
import type { Point } from './node';

/** What part of the world the screen shows: its node stands in the middle. Group "ui" is drawn without it. */
export class Camera extends Component {
  /** Larger is closer. */
  zoom = 1;

  private static current: Camera | null = null;

  /** The one that draws the running scene's world. */
  static get main(): Camera | null {
    const c = Camera.current;
    return c && c.valid && c.node.live ? c : null;
  }

  override onLoad(): void {
    Camera.current = this;
  }

  /** @internal */
  static copyViewTo(view: { x: number; y: number; zoom: number }): void {
    const c = Camera.main;
    view.x = c ? c.node.worldX : 0;
    view.y = c ? c.node.worldY : 0;
    view.zoom = c ? c.zoom : 1;
  }

  /** The point of the world that shows at a point of the screen. */
  static toWorld(x: number, y: number, out: Point = { x: 0, y: 0 }): Point {
    const c = Camera.main;
    out.x = c ? c.node.worldX + x / c.zoom : x;
    out.y = c ? c.node.worldY + y / c.zoom : y;
    return out;
  }

  /** Where on the screen a point of the world shows. */
  static toScreen(x: number, y: number, out: Point = { x: 0, y: 0 }): Point {
    const c = Camera.main;
    out.x = c ? (x - c.node.worldX) * c.zoom : x;
    out.y = c ? (y - c.node.worldY) * c.zoom : y;
    return out;
  }
}
