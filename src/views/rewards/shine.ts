import { Skeleton, type Node } from '../../engine';
import type { GD } from '../../center/GD';

/** The light behind a valuable reward. It can be moved below all cells of a list, so that it covers none of them. */
export class Shine {
  private readonly cell: Node;

  constructor(private readonly light: Skeleton) {
    this.cell = light.node.parent!;
  }

  /** Loads the light for a quality from 2 (green) to 7 (cyan). Quality 1 has no light. */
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

  /** Shows the light behind its cell. Call this method after the list has placed the cell. */
  show(): void {
    const { light, cell } = this;
    const parent = light.node.parent!;
    if (parent !== cell) {
      const at = cell.toWorld(0, 0);
      const { x, y } = parent.toLocal(at.x, at.y);
      light.node.setPosition(x, y);
    }
    light.node.active = true;
  }

  returnToCell(): void {
    const { light, cell } = this;
    if (light.node.parent !== cell) cell.addChild(light.node, -1);
    light.node.setPosition(0, 0);
    light.node.active = true;
  }

  clear(): void {
    this.returnToCell();
    this.light.data = null;
  }
}
