import { Skeleton, type Node } from '../../engine';
import type { GD } from '../../center/GD';

/** The light behind something good. It may lie below all cells of a list, so that it covers none of them. */
export class Shine {
  private readonly ownParent: Node;

  constructor(private readonly light: Skeleton) {
    this.ownParent = light.node.parent!;
  }

  /** 2 green to 7 cyan; none below. */
  load(gd: GD, quality: number, isBig: boolean): void {
    const { light } = this;
    light.data = null;
    light.node.scale = isBig ? 1 : 0.7;
    if (quality < 2) return;
    gd.gameTool.getSpineByHappyGet_cb(quality, (data) => {
      if (!data || !light.node.valid) return;
      light.data = data;
      light.play('animation', true);
    });
  }

  moveTo(parent: Node): void {
    parent.addChild(this.light.node, 0);
    this.light.node.active = false;
  }

  /** At its cell, which has found its place by now. */
  show(): void {
    const { light, ownParent } = this;
    const parent = light.node.parent!;
    if (parent !== ownParent) {
      const at = ownParent.toWorld(0, 0);
      const { x, y } = parent.toLocal(at.x, at.y);
      light.node.setPosition(x, y);
    }
    light.node.active = true;
  }

  back(): void {
    const { light, ownParent } = this;
    if (light.node.parent !== ownParent) ownParent.addChild(light.node, -1);
    light.node.setPosition(0, 0);
    light.node.active = true;
  }

  clear(): void {
    this.back();
    this.light.data = null;
  }
}
