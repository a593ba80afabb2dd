import { Component } from './component';
import type { Point } from './node';

/**
 * Determines which part of the world is visible. The camera's node is at the centre of the screen. Cameras don't affect
 * nodes of group "ui".
 */
export class Camera extends Component {
  /** Magnification. Larger values show a smaller part of the world. */
  zoom = 1;

  private static current: Camera | null = null;

  /** The camera that shows the world of the running scene. */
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

  /** Converts a point on the screen to world coordinates. */
  static toWorld(x: number, y: number, out: Point = { x: 0, y: 0 }): Point {
    const c = Camera.main;
    out.x = c ? c.node.worldX + x / c.zoom : x;
    out.y = c ? c.node.worldY + y / c.zoom : y;
    return out;
  }

  /** Converts a point in the world to screen coordinates. */
  static toScreen(x: number, y: number, out: Point = { x: 0, y: 0 }): Point {
    const c = Camera.main;
    out.x = c ? (x - c.node.worldX) * c.zoom : x;
    out.y = c ? (y - c.node.worldY) * c.zoom : y;
    return out;
  }
}
