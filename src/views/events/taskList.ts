import { claimTask } from '../../center/actions/tasks';
import { tasksOf, type Task, type TaskListId } from '../../center/events/taskLists';
import { component, instantiate, NodePool, ScrollView, type NodeSpec } from '../../engine';
import { list, longList, type ListOptions } from '../../ui';
import { BaseView } from '../host/baseView';
import { TASK_ROW, TaskRow } from './taskRow';

/** Seconds for the joy of a claim, before its row makes room for the next. */
const JOY = 0.45;

/** A list of tasks, by its name: `this.find('n_tasks', TaskList).show('turnTable')`. */
export class TaskList extends BaseView {
  private readonly scroll = this.node.getComponent(ScrollView)!;
  private readonly free = new NodePool();
  private readonly rows = new Map<number, TaskRow>();
  private readonly list = longList<number>(this.scroll, {
    ...TASK_ROW,
    take: (id) => {
      const node = this.free.get() ?? instantiate(TaskRow.prefab, TaskRow);
      const row = node.getComponent(TaskRow)!;
      this.rows.set(id, row);
      this.fill(row, id);
      return node;
    },
    give: (node) => {
      for (const [id, row] of this.rows) if (row.node === node) this.rows.delete(id);
      this.free.put(node);
    },
  });
  private id: TaskListId = 'daily';
  private tasks = new Map<number, Task>();

  override onLoad(): void {
    this.on('onUpdateDayTime', this.refresh);
  }

  override onDestroy(): void {
    this.free.clear();
    super.onDestroy();
  }

  show(id: TaskListId): void {
    this.id = id;
    this.refresh();
    this.scroll.scrollToTop();
  }

  private read(): number[] {
    const tasks = tasksOf(this.gd, this.id);
    this.tasks = new Map(tasks.map((task) => [task.id, task]));
    return [...this.tasks.keys()];
  }

  private refresh(): void {
    const order = this.read();
    for (const [id, row] of this.rows) if (this.tasks.has(id)) this.fill(row, id);
    this.list.show(order);
  }

  private fill(row: TaskRow, id: number): void {
    row.show(this.tasks.get(id)!, (task) => this.claim(row, task));
  }

  private claim(row: TaskRow, { id }: Task): boolean {
    if (!claimTask(this.gd, this.id, id).ok) return false;
    this.read();
    this.fill(row, id);
    this.unschedule(this.refresh);
    this.scheduleOnce(this.refresh, JOY);
    return true;
  }
}

/** A line of a pop-up, so high; or with `top` and `bottom` a part of a screen. */
export const taskList = (name: string, place: Partial<ListOptions>): NodeSpec =>
  list(name, {
    y: -(place.h ?? 0) / 2,
    w: TASK_ROW.w + 12,
    columns: 1,
    cell: TASK_ROW.w,
    gap: 10,
    pad: 6,
    ...place,
    with: [component(TaskList)],
  });
