import { Camera, PolygonCollider, Sprite, viewport, Visual, type Node, type Batcher, type Point } from '../../engine';
import { viewCenter } from './drawing';

/**
 * Horizontal and vertical length of a shadow, as fractions of the object's height. The sun is on the left and slightly
 * in front of the objects.
 */
const SHADOW_X = 0.5;
const SHADOW_Y = 0.27;
const SHADOW_ALPHA = 0.3;
/** Height of the empty margin at the bottom of a picture, in pixels. */
const FOOT_MARGIN = 9;

/** Draws the shadows of houses, trees and cars. A shadow is the object's own picture, projected onto the ground. */
export class Shadows extends Visual {
  private readonly pieces: Sprite[] = [];

  /** Collects the objects that cast shadows: those that block the way. Call this method after placing the objects. */
  collect(layer: Node): void {
    this.clear();
    for (const child of layer.children) {
      const sprite = child.getComponent(Sprite);
      if (sprite && child.getComponent(PolygonCollider)?.enabled) this.pieces.push(sprite);
    }
  }

  clear(): void {
    this.pieces.length = 0;
  }

  override draw(batcher: Batcher): void {
    const zoom = Camera.main?.zoom ?? 1;
    viewCenter(this.node, eye);
    const halfW = viewport.width / 2 / zoom;
    const halfH = viewport.height / 2 / zoom;
    batcher.setColor(0x141a2c, SHADOW_ALPHA);
    for (const { node, frame } of this.pieces) {
      if (!frame) continue;
      const { width, height, x, y } = node;
      if (x - width / 2 > eye.x + halfW || x + width / 2 + height * SHADOW_X < eye.x - halfW) continue;
      if (y > eye.y + halfH || y + height * SHADOW_Y < eye.y - halfH || !batcher.useTexture(frame.texture)) continue;
      const scaleX = (width / frame.width) * node.scaleX;
      const scaleY = height / frame.height;
      const rise = frame.bottom * scaleY - FOOT_MARGIN;
      const high = (frame.top - frame.bottom) * scaleY;
      quad[0] = x + (frame.left - frame.width * node.anchorX) * scaleX + rise * SHADOW_X;
      quad[1] = y + FOOT_MARGIN + rise * SHADOW_Y;
      quad[2] = (frame.right - frame.left) * scaleX;
      quad[4] = high * SHADOW_X;
      quad[5] = high * SHADOW_Y;
      batcher.drawQuad(quad, 0, frame);
    }
  }
}

const quad = new Float32Array(6);
const eye: Point = { x: 0, y: 0 };
