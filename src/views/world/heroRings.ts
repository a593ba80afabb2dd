import { GD } from '../../center/GD';
import { enums } from '../../configs';
import { assets, Visual, type Frame, type Node, type Batcher } from '../../engine';

/** Size of a ring on the ground, and the height of its centre above the unit's feet. */
const RING_SIZE = { x: 104, y: 46 };
const RING_Y = 4;
const HERO = { color: 0x5fe0ff, opacity: 0.85 };
const FRIEND = { color: 0x7dff8a, opacity: 0.5 };

/**
 * Draws rings of light under the player's hero and companions, so that the player can distinguish them from zombies in
 * a crowd.
 */
export class HeroRings extends Visual {
  private picture: Frame | null = null;

  override onLoad(): void {
    assets.whenAvailable('img/atkWarnTip/img_ring', (frame) => (this.picture = frame));
  }

  override draw(batcher: Batcher): void {
    const { picture } = this;
    if (!picture) return;
    const { playerTs, allloadFriend } = GD.instance.mgr_game;
    for (const { ts } of allloadFriend.values()) this.drawRing(batcher, picture, ts.node, FRIEND);
    if (playerTs && playerTs.roleState !== enums.roleState.die) this.drawRing(batcher, picture, playerTs.node, HERO);
  }

  private drawRing(batcher: Batcher, picture: Frame, who: Node, { color, opacity }: typeof HERO): void {
    // Each map draws only the rings of its own units.
    if (!who.live || who.parent?.parent !== this.node.parent) return;
    batcher.setColor(color, opacity);
    if (!batcher.useTexture(picture.texture)) return;
    quad[0] = who.x - RING_SIZE.x / 2;
    quad[1] = who.y + RING_Y - RING_SIZE.y / 2;
    batcher.drawQuad(quad, 0, picture);
  }
}

const quad = new Float32Array([0, 0, RING_SIZE.x, 0, 0, RING_SIZE.y]);
