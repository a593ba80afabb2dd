import { director, preloadTextures, type Node } from '../../../engine';
import type { BaseView } from '../../host/baseView';

/** Seconds. */
const TIMEOUT = 2;

/** Calls `then` when all textures of the node are loaded, or after the timeout: some may never come. */
export function whenLoaded(view: BaseView, node: Node, then: () => void): void {
  const deadline = director.time + TIMEOUT;
  const check = (): void => {
    if (preloadTextures(node) || director.time > deadline) then();
    else view.scheduleOnce(check, 0.02);
  };
  check();
}
