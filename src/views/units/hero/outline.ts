import { component, redraw, Visual, type NodeSpec, type Batcher } from '../../../engine';

const STRENGTH = 0.9;
const WIDTH = 2;
const CORNERS: readonly (readonly [x: number, y: number])[] = [
  [WIDTH, WIDTH],
  [-WIDTH, WIDTH],
  [-WIDTH, -WIDTH],
  [WIDTH, -WIDTH],
];

/** A bright outline behind the figure: white for the player's own hero, and the team's colour in duels. */
class Outline extends Visual {
  override draw(batcher: Batcher): void {
    const figure = this.node.parent!.getChildByName('sp_body')!;
    for (const [x, y] of CORNERS) redraw(figure, batcher, STRENGTH, this.node.color, x, y);
  }
}

export const outline: NodeSpec = { name: 'n_edge', zIndex: -1, components: [component(Outline)] };
