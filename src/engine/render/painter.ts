import { Camera } from '../camera';
import type { Node } from '../node';
import { Pen, type View } from './pen';

const SCREEN: View = { x: 0, y: 0, zoom: 1 };

/**
 * Walks the scene in draw order and lets every visible node draw itself. First the world as its camera sees it, then
 * what belongs to group "ui". What is hidden costs one test.
 */
export class Painter {
  readonly pen = new Pen();
  private readonly world: View = { x: 0, y: 0, zoom: 1 };
  /** Nodes of group "ui" met on the way, with the opacity of their ancestors. */
  private readonly screen: Node[] = [];
  private readonly alphas: number[] = [];

  paint(scene: Node | null): void {
    const { pen, world, screen, alphas } = this;
    pen.begin();
    if (scene) {
      Camera.look(world);
      pen.look(world);
      screen.length = alphas.length = 0;
      this.walk(scene, 1, false);
      pen.look(SCREEN);
      for (let i = 0; i < screen.length; i++) this.walk(screen[i], alphas[i], true);
    }
    pen.end();
  }

  private walk(node: Node, alpha: number, onScreen: boolean): void {
    if (!node.active || node.opacity === 0) return;
    if (!onScreen && node.group === 'ui') {
      this.screen.push(node);
      this.alphas.push(alpha);
      return;
    }
    alpha *= node.opacity / 255;
    const pen = this.pen;
    const visual = node._visual;
    if (visual !== null) {
      pen.alpha = alpha;
      pen.place(node);
      if (visual.reach === Infinity || pen.sees(node, visual.reach)) visual.draw(pen);
    }
    const children = node.children;
    if (children.length === 0) return;
    node.sortChildren();
    const mask = node._mask;
    if (mask !== null && mask.enabled) {
      for (let part = 0; part < mask.parts; part++) {
        if (!mask.clip(pen, part)) continue;
        for (let i = 0; i < children.length; i++) this.walk(children[i], alpha, onScreen);
        pen.unclip();
      }
      return;
    }
    for (let i = 0; i < children.length; i++) this.walk(children[i], alpha, onScreen);
  }
}
