import { stopTweens, type Node } from '../engine';

/** Ends what still moves a node when its view goes. */
export class ActionMgr {
  destroyTargetAct(node: Node): void {
    stopTweens(node);
  }
}
