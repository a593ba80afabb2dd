import { director, preloadTextures, type Node } from '../../../engine';
import type { BaseView } from '../../host/baseView';

/** Maximum wait in seconds. */
const TIMEOUT = 2;

/** Calls `then` when all textures of the node are loaded. If some fail to load, it is called after the timeout. */
export function whenLoaded(view: BaseView, node: Node, then: () => void): void {
  const deadline = director.time + TIMEOUT;
  const check = (): void => {
    if (preloadTextures(node) || director.time > deadline) then();
    else view.scheduleOnce(check, 0.02);
  };
  check();
}
