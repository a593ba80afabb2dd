import type { GD } from '../../center/GD';
import type { Node } from '../../engine';
import { Edges } from '../../ui';

function moveDown(node: Node, by: number): void {
  const edges = node.getComponent(Edges);
  // Nodes at a distance from the upper edge move down or become shorter. Bands directly at the edge become taller.
  // Backgrounds, which reach both edges, don't change.
  if (edges?.top) edges.top += by;
  else if (edges?.top === 0 && edges.bottom === null) node.height += by;
  for (const child of node.children) moveDown(child, by);
}

/** Makes room for the phone's status bar if it covers the top of the game. Call this before the node is shown. */
export function avoidNotch(gd: GD, node: Node): void {
  if (gd.ad.isStatusBar()) moveDown(node, gd.defines.liuHaiPosY);
}
