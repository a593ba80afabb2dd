import { director, Sprite, type Batcher } from '../../engine';

/** Number of strips into which a flag is divided, and height of the waves at its free end. */
const STRIPS = 10;
const WAVE_HEIGHT = 9;

/** A picture that can wave in the wind. Its left edge is fixed. */
export class WindSprite extends Sprite {
  isWaving = false;

  override draw(batcher: Batcher): void {
    const { frame, node } = this;
    if (!this.isWaving || !frame) {
      super.draw(batcher);
      return;
    }
    batcher.setColor(node.color);
    if (!batcher.useTexture(frame.texture)) return;
    const { u0, v0, u1, v1, left, right, bottom, top } = frame;
    const x = left - node.anchorX * node.width;
    const y = -node.anchorY * node.height;
    for (let i = 0; i < STRIPS; i++) {
      for (let corner = 0; corner < 4; corner++) {
        // Order of the corners: lower left, lower right, upper right, upper left.
        const along = (i + (corner === 1 || corner === 2 ? 1 : 0)) / STRIPS;
        const fly = WAVE_HEIGHT * along * Math.sin(along * 5.4 - director.time * 5.2) - 3 * along;
        const at = corner * 4;
        strip[at] = x + (right - left) * along;
        strip[at + 1] = y + fly + (corner < 2 ? bottom : top);
        strip[at + 2] = u0 + (u1 - u0) * along;
        strip[at + 3] = corner < 2 ? v1 : v0;
      }
      batcher.drawTriangle(strip);
      strip.copyWithin(4, 8);
      batcher.drawTriangle(strip);
    }
  }
}

const strip = new Float64Array(16);
