import { Component, env, Node, Sprite } from '../../engine';
import { randomAreaNum } from '../../libs/tool/values';

/** Number of drops that are queued every `BATCH_INTERVAL` seconds. */
const BATCH_SIZE = 40;
const BATCH_INTERVAL = 0.5;

interface Drop {
  node: Node;
  /** Speed in units per second. */
  speed: number;
}

/** Rain that falls within the bounds of the node. */
export class ui_effect_rain extends Component {
  private readonly drops: Drop[] = [];
  /** Number of drops in the queue. In each frame, one of them starts to fall. */
  private pending = 0;

  /** Starts or stops the rain. Drops that are already falling continue to the ground. */
  setIsRainning(isRaining: boolean): void {
    this.pending = 0;
    if (isRaining) this.schedule(this.addDrops, BATCH_INTERVAL, Infinity, 0);
    else this.unschedule(this.addDrops);
  }

  private addDrops(): void {
    this.pending += BATCH_SIZE;
  }

  override update(dt: number): void {
    const { node } = this;
    if (this.pending > 0) {
      this.pending--;
      this.startDrop(this.drops.find((drop) => !drop.node.active) ?? this.createDrop());
    }
    const bottom = -node.anchorY * node.height;
    for (const drop of this.drops) {
      if (!drop.node.active) continue;
      drop.node.y -= drop.speed * dt;
      if (drop.node.y < bottom) drop.node.active = false;
    }
  }

  private createDrop(): Drop {
    const node = new Node('drop');
    node.setSize(4, 90);
    node.anchorY = 0;
    node.color = 0xcfe4f2;
    node.addComponent(Sprite).picture = 'img/ui/color_default';
    this.node.addChild(node);
    const drop = { node, speed: 0 };
    this.drops.push(drop);
    return drop;
  }

  private startDrop(drop: Drop): void {
    const { width, height, anchorX, anchorY } = this.node;
    drop.speed = randomAreaNum(900, 1899);
    drop.node.setPosition((env.random() - anchorX) * width, (1 - anchorY) * height);
    drop.node.scale = 0.2 + env.random();
    drop.node.opacity = randomAreaNum(30, 220);
    drop.node.active = true;
  }
}
