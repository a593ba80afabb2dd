/*
 * Binds the shared task screen to `turnTable`, in layout and logic.
 */
import { EventTasks, eventTasks } from './eventTasks';

export class layer_turnTableTask extends EventTasks {
  static readonly prefab = eventTasks('layer_turnTableTask', 'turnTable');
  protected readonly event = 'turnTable';
}
