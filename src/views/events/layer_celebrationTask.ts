/*
 * Binds the shared daily task pop-up to the celebration event, with one id for layout and data.
 */
import { EventTasks, eventTasks } from './eventTasks';

export class layer_celebrationTask extends EventTasks {
  static readonly prefab = eventTasks('layer_celebrationTask', 'celebration');
  protected readonly event = 'celebration';
}
