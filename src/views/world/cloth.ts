import { director, Sprite, type Pen } from '../../engine';

/** Strips in which a flag is drawn, and how high its free end flies. */
const STRIPS = 16;
const REACH = 9;

/** A picture that can fly in the wind: its left edge is held. */
export class Cloth extends Sprite {
  isFlying = false;

  override draw(pen: Pen): void {
    const { frame, node } = this;
    if (!this.isFlying || !frame) {
      super.draw(pen);
      return;
    }
    pen.ink(node.color);
    if (!pen.use(frame.texture)) return;
    const { u0, v0, u1, v1, left, right, bottom, top } = frame;
    const x = -node.anchorX * node.width;
    const y = -node.anchorY * node.height;
    for (let i = 0; i < STRIPS; i++) {
      const from = i / STRIPS;
      const to = (i + 1) / STRIPS;
      const fly = REACH * from * Math.sin(from * 5.4 - director.time * 5.2) - 3 * from;
      pen.rect(
        x + left + (right - left) * from,
        y + bottom + fly,
        x + left + (right - left) * to,
        y + top + fly,
        u0 + (u1 - u0) * from,
        v0,
        u0 + (u1 - u0) * to,
        v1,
      );
    }
  }
}
