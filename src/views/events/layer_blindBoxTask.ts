/*
 * Binds the shared daily task pop-up to the blind box event, with the same id for layout and data.
 */
import { EventTasks, eventTasks } from './eventTasks';

export class layer_blindBoxTask extends EventTasks {
  static readonly prefab = eventTasks('layer_blindBoxTask', 'blindBox');
  protected readonly event = 'blindBox';
}
