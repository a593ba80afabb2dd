import { director, preloadTextures, type Node } from '../../../engine';
import type { BaseView } from '../../host/baseView';

/** Seconds. */
const TIMEOUT = 2;

/** Runs it as soon as all pictures of the node are there: nothing begins in the dark. Some may never come. */
export function whenLoaded(view: BaseView, node: Node, then: () => void): void {
  const until = director.time + TIMEOUT;
  const look = (): void => {
    if (preloadTextures(node) || director.time > until) then();
    else view.scheduleOnce(look, 0.02);
  };
  look();
}
