/*
 * Draws the figure again in white, shifted diagonally by `WIDE` in four directions, so that a thin
 * rim shows around it.
 */
import { component, drawAgain, Visual, type NodeSpec, type Pen } from '../../../engine';

const WHITE = 0xffffff;
const STRENGTH = 0.9;
const WIDE = 2;
const CORNERS: readonly (readonly [x: number, y: number])[] = [
  [WIDE, WIDE],
  [-WIDE, WIDE],
  [-WIDE, -WIDE],
  [WIDE, -WIDE],
];

/** The bright edge of the player's own hero, behind his figure. */
class Edge extends Visual {
  override draw(pen: Pen): void {
    // This node must be a sibling of `sp_body`, because the lookup goes through the parent.
    const figure = this.node.parent!.getChildByName('sp_body')!;
    for (const [x, y] of CORNERS) drawAgain(figure, pen, STRENGTH, WHITE, x, y);
  }
}

export const edge: NodeSpec = { name: 'n_edge', zIndex: -1, components: [component(Edge)] };
