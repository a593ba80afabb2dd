/*
 * Builds screen classes on demand for events that need no code of their own. Each call returns a
 * new class, and its `prefab` is created at once from the given name.
 */
import type { SignEventId, TaskEventId } from '../../center/events/table';
import { popup } from '../../ui';
import { BaseView } from '../host/baseView';
import { EventShop, eventShop } from './eventShop';
import { EventSign, eventSign } from './eventSign';
import { EventTasks, eventTasks } from './eventTasks';

/** Creates the shop, task and check-in screens, which have the same layout in several events. */
export const panels = {
  // `id` goes into both the layout and `event`, so the two can't differ.
  Shop: (name: string, id: TaskEventId) =>
    class extends EventShop {
      static readonly prefab = eventShop(name, id);
      protected readonly event = id;
    },
  Task: (name: string, id: TaskEventId) =>
    class extends EventTasks {
      static readonly prefab = eventTasks(name, id);
      protected readonly event = id;
    },
  Sign: (name: string, id: TaskEventId) =>
    class extends BaseView {
      static readonly prefab = popup({ name, w: 712, title: '签到' }, [eventSign('n_sign', 680)]);

      override onLoad(): void {
        this.bindBtn(this.find('btn_close'), () => {
          this.emit('upDateOpenBoxSignStatus');
          this.closeSelf();
        });
      }
      override start(): void {
        // The cast has no effect at run time, so callers must pass the id of an event that has
        // check-in days.
        this.find('n_sign', EventSign).show(id as SignEventId);
      }
    },
};
