import type { Node } from '../../../engine';
import { Edges } from '../../../ui';
import type { BaseView } from '../../host/baseView';

function lower(node: Node, by: number): void {
  const edges = node.getComponent(Edges);
  if (edges && edges.top !== null && edges.bottom === null) edges.top += by;
  for (const child of node.children) lower(child, by);
}

/** Where the phone's status bar lies over the game, all that hangs from the upper edge moves down. Before it is shown. */
export function makeRoom({ gd, node }: BaseView): void {
  if (gd.ad.isStatusBar()) lower(node, gd.defines.liuHaiPosY);
}
