/*
 * Binds the shared task screen to `keyDraw`, not to `openBox`.
 */
import { EventTasks, eventTasks } from './eventTasks';

export class layer_openBoxTask extends EventTasks {
  static readonly prefab = eventTasks('layer_openBoxTask', 'keyDraw');
  protected readonly event = 'keyDraw';
}
